#pragma once

#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "game/Engine.h"
#include "game/unlocks/Unlocks.h"

namespace Scrumble {

/// Things that are unlocked together, and how the unlock panel shows it.
class UnlockAsset final : public engine::Asset, public IUnlockableGroup, public IUnlockableWithBark {
public:
    std::string id;
    std::vector<std::string> unlockedIds;
    std::vector<Color> wheelColors;
    Color backgroundColor;
    std::string localisedStringKey;
    std::string unlockBarkID;  ///< the tip that the flea gives with it

    std::string ID() const override { return id; }
    std::string UnlockID() const override { return id; }
    std::vector<std::string> SubUnlocks() const override { return unlockedIds; }
    std::string GuideEventID() const override { return unlockBarkID; }
    void Describe(Fields& f) override;
};

}  // namespace Scrumble
