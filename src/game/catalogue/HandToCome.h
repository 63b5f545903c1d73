#pragma once

#include "game/Engine.h"

namespace Scrumble {

/// What is missing of the hand that the player waits for. The routine that draws it holds it, so that it ends with it;
/// who is asked before (`CardEvents::BeforeNewHand`) may keep it from counting. A run that is left meanwhile deals the
/// rest when it goes on.
struct HandToCome {
    static constexpr int kAll = -1;

    int cards = 0;                   ///< still to be dealt; `kAll` until everybody was asked
    bool incrementHandCount = true;  ///< false after a discipline
    bool isShuffled = false;         ///< for the next card, which may not come even so

    void Describe(Fields& f);
};

}  // namespace Scrumble
