#pragma once

#include <string>

#include "game/catalogue/ComponentFamily.h"
#include "game/catalogue/ICardComponent.h"
#include "game/catalogue/ITooltipItem.h"
#include "game/unlocks/IUnlockable.h"

namespace Scrumble {

/// Explains one size of dogs, and is what the player discovers of it: once for each group of pictures.
class DogKeyword : public virtual ITooltipItem, public virtual ICardImageResource, public virtual IUnlockable {
public:
    virtual int Size() const = 0;
    /// "group1" or "group2"; its pictures are always those of the group that is played with.
    virtual std::string Group() const = 0;

    std::string ID() const override;
    std::string UnlockID() const override;
    std::string Title() const override;
    std::string Description() const override;
    virtual float Width() const { return 236; }
    float TooltipWidth() const override { return Width(); }

    std::string InnerImage() const override;
    std::string Yard() const override;
    std::string Corner() const override;
    SpritePtr TabAppendedSprite() const;
    SpritePtr TabSoloSprite() const;
};

/// Ace to King of the first group, then of the second one. They are named by their rank.
ComponentFamily DogKeywordFamily();

}  // namespace Scrumble
