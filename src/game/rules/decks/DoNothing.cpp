#include "game/rules/DeckBehaviour.h"

namespace Scrumble {

/// A deck to learn with: the game as it is.
class DoNothing final : public DeckBehaviour {};

DEFINE_CLASS(DoNothing)

}  // namespace Scrumble
