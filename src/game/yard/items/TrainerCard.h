#pragma once

#include <string>
#include <vector>

#include "game/yard/items/NonDogEntity.h"

namespace Scrumble {

/// What all trainer items have in common: their looks.
class TrainerCard : public NonDogEntity, public virtual ICardImageResource, public ICardComponentKeywords {
public:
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
};

}  // namespace Scrumble
