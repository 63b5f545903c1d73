#pragma once

#include "game/Engine.h"

namespace Scrumble {

/// What is missing of the hand that the player waits for. A run that is left meanwhile deals it when it goes on.
struct HandToCome {
    static constexpr int kAll = -1;

    int cards = 0;          ///< still to be dealt; `kAll` before the first one
    bool isCounted = true;  ///< false after a discipline

    void Describe(Fields& f);
};

}  // namespace Scrumble
