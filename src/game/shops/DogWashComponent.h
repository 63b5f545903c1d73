#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "game/catalogue/ComponentFamily.h"
#include "game/catalogue/ICardComponent.h"
#include "game/catalogue/ITooltipItem.h"

namespace Sonwick {
class AudioClickableCanvasElement;
}

namespace Scrumble {

class Card;

/// All tools, for the registry.
ComponentFamily DogWashFamily();

/// What a tool of the dog wash does to a card. It sits on the card of the tool.
class DogWashComponent : public engine::Component,
                         public virtual ITooltipItem,
                         public ITooltipSprite,
                         public ITooltipPriority,
                         public virtual ICardImageResource {
public:
    virtual void ApplyEffect(Card& recipient) = 0;
    /// The end of the names of its texts, sounds and pictures.
    virtual std::string IconAddress() const = 0;
    virtual std::string SpriteAddress() const = 0;

    SpritePtr Sprite() const override { return sprite_; }
    int Priority() const override { return 100; }
    std::string Title() const override;
    std::string Description() const override;

    // The face fills the whole card.
    std::string OuterFill() const override { return {}; }
    std::string InnerBorder() const override { return {}; }
    std::string OuterBorder() const override { return {}; }
    std::string InnerImage() const override { return "CardArt/Cards/" + SpriteAddress(); }
    std::string Corner() const override { return "CardArt/Cards/card_corner_" + SpriteAddress(); }

protected:
    void OnCreate() override;
    void OnStart() override;
    void PlayApplySound();

private:
    Ref<Sonwick::AudioClickableCanvasElement> soundComponent_;
    SpritePtr sprite_;
};

/// Removes the card from the run.
class DogWashCut final : public DogWashComponent {
public:
    std::string ID() const override { return "Cut"; }
    std::string IconAddress() const override { return "dogwash_icon_cut"; }
    std::string SpriteAddress() const override { return "Card_DW_Cut"; }
    void ApplyEffect(Card& recipient) override;
};

/// Gives the trait that its card carries.
class DogWashPamper final : public DogWashComponent {
public:
    std::string ID() const override { return "Pamper"; }
    std::string IconAddress() const override { return "dogwash_icon_pamper"; }
    std::string SpriteAddress() const override { return "Card_DW_Pamper"; }
    /// Names the trait.
    std::string Description() const override;
    void ApplyEffect(Card& recipient) override;
};

/// Removes all bad traits.
class DogWashSoap final : public DogWashComponent {
public:
    std::string ID() const override { return "Wash"; }
    std::string IconAddress() const override { return "dogwash_icon_wash"; }
    std::string SpriteAddress() const override { return "Card_DW_Wash"; }
    void ApplyEffect(Card& recipient) override;
};

/// Raises a dog by one size, up to a King.
class DogWashStyle final : public DogWashComponent {
public:
    std::string ID() const override { return "Style"; }
    std::string IconAddress() const override { return "dogwash_icon_style"; }
    std::string SpriteAddress() const override { return "Card_DW_Style"; }
    void ApplyEffect(Card& recipient) override;
};

}  // namespace Scrumble
