#pragma once

#include <string>

#include "game/catalogue/Switch.h"
#include "game/yard/items/NonDogEntity.h"

namespace Sonwick {
class AudioAsset;
}

namespace Scrumble {

/// A trainer item that does something to the first dog it touches, and is used up. See `TrainerItems.h`.
class Trainer : public NonDogEntity, public virtual ICardImageResource, public ICardComponentKeywords {
public:
    Ref<Sonwick::AudioAsset> trainerSFX;  ///< set by the template

    /// While it is set, they vanish without an effect.
    static inline Switch BlockTrainers;

    /// What it does, once.
    virtual void OnDogCollisionEnter(YardEntity& dog) = 0;

    // -- its pictures
    std::string OuterFill() const override { return "CardArt/Trainers/Backs/trainer_blank_" + ArtName(); }
    std::string InnerImage() const override { return "CardArt/Trainers/Icons/trainer_icon_" + ArtName(); }
    std::string Yard() const override { return InnerImage(); }
    std::string Corner() const override { return "CardArt/Cards/card_corner_trainer_" + ArtName(); }
    std::string InnerBorder() const override { return {}; }
    std::string OuterBorder() const override { return {}; }
    SpritePtr TooltipOuter() const override;
    std::vector<std::string> Keywords() const override { return {"keyword.trainer"}; }

protected:
    /// The end of the names of its pictures.
    virtual std::string ArtName() const { return ID(); }

    void OnContactBegin(const engine::Contact& contact) override;

private:
    /// Leaves a picture that has a moment longer than the body.
    void ShowUse();
};

}  // namespace Scrumble
