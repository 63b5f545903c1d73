#pragma once

#include "game/yard/traits/Trait.h"

namespace Scrumble {

/// Merges of the dog pay more money.
class Showdog final : public Trait {
public:
    /// For each parent with this trait; kept in the record of the run.
    static int MergeBonus();
    static void SetMergeBonus(int bonus);

    std::string Keyword() const override { return "Showdog"; }
    std::string VFXKey() const override { return "Ribbon"; }

protected:
    const char* ColourKey() const override { return "global/l_pink"; }
};

}  // namespace Scrumble
