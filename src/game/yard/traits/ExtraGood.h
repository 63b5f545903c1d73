#pragma once

#include "game/yard/traits/Trait.h"

namespace Scrumble {
/// Merges of the dog pay more points.
class ExtraGood final : public Trait {};

}  // namespace Scrumble
