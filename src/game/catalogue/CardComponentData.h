#pragma once

#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "foundation/chance/Rarity.h"
#include "game/catalogue/ITooltipItem.h"

namespace Scrumble {

class CardData;
struct ComponentClass;

/// What the catalogue knows of one class that a card can carry: a trait, a Dog Tag, a trainer item, a keyword.
class CardComponentData final : public ITooltipItem,
                                public ITooltipSprite,
                                public ITooltipSpriteAddress,
                                public ITooltipColours,
                                public ITooltipBackgroundSprite,
                                public ITooltipPriority,
                                public Tamsel::IRarityItem {
public:
    std::type_index type = typeid(void);
    std::string family;                              ///< name of the base class: "DogTag", "Trait" …
    const ComponentClass* componentClass = nullptr;  ///< makes new ones; null for a description made by hand
    std::string id;
    std::string title;
    std::string description;
    std::string spriteAddress;
    SpritePtr sprite;
    Tamsel::Rarity rarity;
    Color tooltipBackgroundColour = Color::Clear();
    Color tooltipTextColour = Color::Clear();
    Color tooltipBorderColour = Color::Clear();
    int priority = 0;
    std::vector<std::string> keywords;
    float width = 0;
    SpritePtr tooltipInner, tooltipOuter;
    std::string tabText;
    Vector2 tabSize;
    Color tabColor = Color::White();
    Color tabTextColor = Color::Black();

    /// Describes a class by one of its instances.
    static CardComponentData FromComponent(const IComponentID& component);

    /// The name of the class as keywords have it: "ExtraGood".
    const std::string& TypeName() const;
    /// Whether it is the card's main component.
    bool Equals(const CardData& card) const;
    /// Whether the keyword means this class; blanks and capitals don't matter.
    bool Equals(std::string_view keyword) const;
    std::string ToString() const;

    std::string ID() const override { return id; }
    std::string Title() const override { return title; }
    std::string Description() const override { return description; }
    std::string TabText() const override { return tabText; }
    Vector2 TabSize() const override { return tabSize; }
    Color TabColor() const override { return tabColor; }
    Color TabTextColor() const override { return tabTextColor; }
    float TooltipWidth() const override { return width; }
    SpritePtr Sprite() const override { return sprite; }
    std::string SpriteAddress() const override { return spriteAddress; }
    Color TooltipBackgroundColour() const override { return tooltipBackgroundColour; }
    Color TooltipTextColour() const override { return tooltipTextColour; }
    Color TooltipBorderColour() const override { return tooltipBorderColour; }
    SpritePtr TooltipInner() const override { return tooltipInner; }
    SpritePtr TooltipOuter() const override { return tooltipOuter; }
    int Priority() const override { return priority; }
    Tamsel::Rarity Rarity() const override { return rarity; }

private:
    std::string typeName_;
};

}  // namespace Scrumble
