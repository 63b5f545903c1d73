#pragma once

#include "game/yard/traits/Trait.h"

namespace Scrumble {
/// Merges of the dog pay more money.
class Showdog final : public Trait {
public:
    /// For each parent with this trait; kept in the record of the run.
    static int MergeBonus();
    static void SetMergeBonus(int bonus);
};

}  // namespace Scrumble
