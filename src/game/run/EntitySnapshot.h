#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/Engine.h"

namespace Scrumble {

class CardData;
class GameManager;
class YardEntity;
using CardDataPtr = std::shared_ptr<CardData>;

/// A body of the yard as it is saved.
struct EntitySnapshot {
    std::string ID;  ///< key of its body; empty for a free place
    std::array<float, 3> Position{};
    std::array<float, 3> Rotation{};  ///< degrees, 0 to 360
    std::map<std::string, float> ScaleModifiers;
    CardDataPtr cardData;
    std::map<std::string, std::string> RecordValues;  ///< what its record remembers, without what the dog does
    // -- a card that flies there
    bool IsLanding = false;
    bool IsFromPile = false;  ///< a card of the run, which is played by landing
    std::string Sender;       ///< the keyword of the trait that threw it, if it was one

    EntitySnapshot() = default;
    explicit EntitySnapshot(YardEntity& entity);
    /// All bodies that lie there now, but for items that have done what they are for, and those that are promised.
    static std::vector<EntitySnapshot> OfYard();
    /// Puts it back into the yard.
    void LoadTo(GameManager& manager) const;
    void Describe(Fields& f);
};

/// Two bodies of a saved yard that were about to merge, by the ids of their records.
struct MergeSnapshot {
    int first = 0, second = 0;
    std::array<float, 2> place{};

    void Describe(Fields& f);
};

}  // namespace Scrumble
