#pragma once

#include "game/catalogue/ComponentFamily.h"
#include "game/catalogue/Switch.h"
#include "game/yard/items/TrainerCard.h"

namespace Sonwick {
class AudioAsset;
}

namespace Scrumble {

/// All trainer items.
ComponentFamily TrainerItemFamily();

/// A trainer item that does something to the first dog it touches, and is used up. Each is a card and a body. A new one
/// is a file in `game/yard/trainers`, and its texts, pictures and sound go by its name.
class Trainer : public TrainerCard {
public:
    Ref<Sonwick::AudioAsset> trainerSFX;  ///< set by the template

    /// While it is set, they vanish without an effect.
    static inline Switch BlockTrainers;

    /// Its class, in small letters.
    std::string ID() const override;
    /// What it does, once.
    virtual void OnDogCollisionEnter(YardEntity& dog) = 0;

protected:
    void OnContactBegin(const engine::Contact& contact) override;

private:
    /// Leaves a picture that has a moment longer than the body.
    void ShowUse();
};

}  // namespace Scrumble
