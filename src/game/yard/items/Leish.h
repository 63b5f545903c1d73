#pragma once

#include "game/yard/items/Trainer.h"

namespace Scrumble {

/// Takes the dog back as a card, for one more time.
class Leish final : public Trainer {
public:
    // Written by Dog Tags.
    static inline Switch ShortLeashActive;  ///< the card has no bad traits
    static inline Switch LongLeashActive;   ///< the card goes into the deck instead of the hand

    std::string ID() const override { return "leash"; }
    void OnDogCollisionEnter(YardEntity& dog) override;
};

}  // namespace Scrumble
