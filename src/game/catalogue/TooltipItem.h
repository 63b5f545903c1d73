#pragma once

#include <string>
#include <string_view>

#include "game/catalogue/ITooltipItem.h"

namespace Scrumble {

/// A stored tooltip: a row of the tables of traits, Dog Tags and dog-wash actions.
class TooltipItem : public ITooltipItem, public ITooltipSprite, public ITooltipSpriteAddress {
public:
    /// The title is the id too. The picture is given by its address and comes with `LoadAssets`.
    TooltipItem(std::string title, std::string description, std::string spriteAddress);
    ~TooltipItem() override;

    std::string id;
    std::string title;
    std::string description;
    std::string spriteAddress;
    SpritePtr sprite;

    std::string ID() const override { return id; }
    std::string Title() const override { return title; }
    std::string Description() const override { return description; }
    SpritePtr Sprite() const override { return sprite; }
    std::string SpriteAddress() const override { return spriteAddress; }
    virtual Task<void> LoadAssets() = 0;
    virtual float Width() const { return 236; }
    float TooltipWidth() const override { return Width(); }

    friend bool operator==(const TooltipItem& a, const TooltipItem& b) { return a.id == b.id; }
    friend bool operator==(const TooltipItem& a, std::string_view id) { return !a.id.empty() && a.id == id; }
};

}  // namespace Scrumble
