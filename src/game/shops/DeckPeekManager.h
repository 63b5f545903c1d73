#pragma once

#include "game/interface/HighlightedPanel.h"

namespace Scrumble {

/// Shows what is left in the draw pile and what was discarded.
class DeckPeekManager : public HighlightedPanel {};

}  // namespace Scrumble
