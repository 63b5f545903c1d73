#pragma once

#include "game/yard/traits/Trait.h"

namespace Scrumble {
/// The card leaves the run when it is played. In the yard it does nothing.
class Fostered final : public Trait {};

}  // namespace Scrumble
