#pragma once

#include <string>

#include "game/yard/NonDogEntity.h"

namespace Sonwick {
class AudioAsset;
}

namespace Scrumble {

/// A trainer item that does something to the first dog it touches.
class Trainer : public NonDogEntity, public virtual ICardImageResource {
public:
    Ref<Sonwick::AudioAsset> trainerSFX;  ///< set by the template

    /// While it is set, they vanish without an effect.
    static inline bool BlockTrainers = false;

    /// What it does, once.
    virtual void OnDogCollisionEnter(YardEntity& dog) = 0;

    std::string OuterFill() const override = 0;
    std::string InnerImage() const override = 0;
    std::string Yard() const override = 0;
    std::string InnerBorder() const override { return {}; }
    std::string OuterBorder() const override { return {}; }

protected:
    void OnContactBegin(const engine::Contact& contact) override;
};

}  // namespace Scrumble
