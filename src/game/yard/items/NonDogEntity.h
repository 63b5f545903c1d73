#pragma once

#include <string>
#include <vector>

#include "game/catalogue/ICardComponent.h"
#include "game/catalogue/ITooltipItem.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

/// Tells which keywords a card of this kind carries.
class ICardEntityBehaviours {
public:
    virtual ~ICardEntityBehaviours() = default;
    virtual std::vector<std::string> CardKeywords() const = 0;
};

/// A body of the yard that is no dog and never merges: a trainer item, a challenge, a discipline.
class NonDogEntity : public YardEntity,
                     public virtual ICardComponent,
                     public virtual ITooltipItem,
                     public ITooltipSprite,
                     public ITooltipPriority,
                     public ITooltipColours,
                     public ITooltipBackgroundSprite,
                     public ICardEntityBehaviours {
public:
    bool Triggered = false;  ///< has done what it is for

    std::string ID() const override = 0;
    std::vector<std::string> CardKeywords() const override { return {"Trainer", ID()}; }
    std::string UnlockID() const override;
    std::string Title() const override { return "entities." + ID() + ".title"; }
    std::string Description() const override { return "entities." + ID() + ".description"; }
    int Priority() const override { return 100; }
    SpritePtr Sprite() const override { return {}; }
    Color TooltipBackgroundColour() const override;
    Color TooltipTextColour() const override;
    Color TooltipBorderColour() const override { return Color::Clear(); }
    SpritePtr TooltipInner() const override;
    SpritePtr TooltipOuter() const override;
};

}  // namespace Scrumble
