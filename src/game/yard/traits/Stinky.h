#pragma once

#include "game/yard/traits/Trait.h"

namespace Scrumble {
/// Merges of the dog pay nothing, unless it has fleas too.
class Stinky final : public Trait {};

}  // namespace Scrumble
