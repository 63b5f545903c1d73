#pragma once

#include "game/catalogue/Switch.h"
#include "game/yard/items/TrainerCard.h"

namespace Sonwick {
class AudioAsset;
}

namespace Scrumble {

/// A trainer item that does something to the first dog it touches, and is used up. See `TrainerItems.h`.
class Trainer : public TrainerCard {
public:
    Ref<Sonwick::AudioAsset> trainerSFX;  ///< set by the template

    /// While it is set, they vanish without an effect.
    static inline Switch BlockTrainers;

    /// What it does, once.
    virtual void OnDogCollisionEnter(YardEntity& dog) = 0;

protected:
    void OnContactBegin(const engine::Contact& contact) override;

private:
    /// Leaves a picture that has a moment longer than the body.
    void ShowUse();
};

}  // namespace Scrumble
