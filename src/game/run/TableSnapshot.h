#pragma once

#include <vector>

#include "engine/physics/Pressure.h"
#include "game/catalogue/HandToCome.h"
#include "game/run/EntitySnapshot.h"

namespace Scrumble {

class Player;

/// How cards and dogs lie in a saved run. The records of the cards stand in its deck; here are their ids.
struct TableSnapshot {
    std::vector<int> hand;
    HandToCome handToCome;
    std::vector<int> leaving;  ///< of the hand: those on their way to the discard pile
    std::vector<int> discard;
    std::vector<EntitySnapshot> entities;
    std::vector<engine::Pressure> pressures;  ///< of the heap in which they lie
    std::vector<MergeSnapshot> merges;

    static TableSnapshot Of(const Player& player);
    void DealCards(const Player& player) const;
    void FillYard() const;
    void Describe(Fields& f);
};

}  // namespace Scrumble
