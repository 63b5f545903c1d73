#pragma once

#include <string>

#include "game/catalogue/ICardComponent.h"
#include "game/catalogue/ITooltipItem.h"
#include "game/yard/YardEntity.h"

namespace Sonwick {
class AudioAsset;
}

namespace Scrumble {

/// The body of a dog, from the Ace (1) to the King (13). Its size follows from its record.
class Dog : public YardEntity,
            public virtual ITooltipItem,
            public ITooltipTabSprite,
            public ITooltipPriority,
            public virtual ICardImageResource {
public:
    // -- set by the template
    Ref<SceneObject> pattingPosition;  ///< where it likes to be petted
    Ref<SceneObject> OutLine;
    Ref<Sonwick::AudioAsset> dogBarkSFX, dogWhineSFX;

    /// Its own place if it has no better one.
    Vector3 PattingPosition() const;

    int SizeInternal() const override;
    std::string ID() const override;
    std::string UnlockID() const override;
    CardDataPtr GetMergeResult() const override;

    std::string Title() const override;
    std::string Description() const override;
    int Priority() const override { return 1000; }
    SpritePtr TabAppendedSprite() const override;
    SpritePtr TabSoloSprite() const override;

    std::string InnerImage() const override;
    std::string Yard() const override;
    std::string Corner() const override;

protected:
    void OnStart() override;
};

}  // namespace Scrumble
