/*
 * Turns a live component into a plain description that the catalogue can keep, and compares such
 * descriptions with cards and keywords. `FromComponent` asks the component which tooltip
 * interfaces it has and copies what each offers; what it lacks keeps its initial value or gets the
 * common default. The comparisons accept the class name as well as the id.
 */
#include "game/catalogue/CardComponentData.h"

#include "engine/base/TypeName.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentFamily.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsUI.h"
#include "game/catalogue/ICardComponent.h"

namespace Scrumble {

// `family` and `componentClass` aren't filled in here. Until the latter is set, `TypeName` answers
// with the name taken from the instance.
CardComponentData CardComponentData::FromComponent(const IComponentID& component)
{
    CardComponentData data;
    // Through the reference this gives the class of the actual object, not the interface.
    data.type = typeid(component);
    data.typeName_ = engine::TypeName(component);
    if (const auto* item = dynamic_cast<const ITooltipItem*>(&component)) {
        data.id = item->ID();
        data.title = item->Title();
        data.description = item->Description();
        data.tabSize = item->TabSize();
        data.tabText = item->TabText();
        data.tabColor = item->TabColor();
        data.tabTextColor = item->TabTextColor();
        data.width = item->TooltipWidth();
    }
    if (const auto* address = dynamic_cast<const ITooltipSpriteAddress*>(&component))
        data.spriteAddress = address->SpriteAddress();
    if (const auto* sprite = dynamic_cast<const ITooltipSprite*>(&component))
        data.sprite = sprite->Sprite();
    if (const auto* priority = dynamic_cast<const ITooltipPriority*>(&component))
        data.priority = priority->Priority();

    const Constants::TooltipColours defaults = Constants::TooltipDefaultColours();
    const auto* own = dynamic_cast<const ITooltipColours*>(&component);
    // Binds without a copy, so `defaults` has to live as long as `colours`.
    const ITooltipColours& colours = own ? *own : defaults;
    data.tooltipBackgroundColour = colours.TooltipBackgroundColour();
    data.tooltipTextColour = colours.TooltipTextColour();
    data.tooltipBorderColour = colours.TooltipBorderColour();

    if (const auto* background = dynamic_cast<const ITooltipBackgroundSprite*>(&component)) {
        data.tooltipInner = background->TooltipInner();
        data.tooltipOuter = background->TooltipOuter();
    } else {
        data.tooltipInner = Constants::UI::TooltipDefaultInner();
        data.tooltipOuter = Constants::UI::TooltipDefaultOuter();
    }
    if (const auto* item = dynamic_cast<const Tamsel::IRarityItem*>(&component))
        data.rarity = item->Rarity();
    if (const auto* keywords = dynamic_cast<const ICardComponentKeywords*>(&component))
        data.keywords = keywords->Keywords();
    return data;
}

const std::string& CardComponentData::TypeName() const
{
    // Classes made from a pattern have another name in the table than in the code.
    return componentClass ? componentClass->name : typeName_;
}

bool CardComponentData::Equals(const CardData& card) const
{
    const std::string base = card.BaseComponent();
    // Without the check for empty, a card with no main component would match a description with no
    // id. The comparison is exact, unlike that for keywords.
    return !base.empty() && (base == TypeName() || base == id);
}

bool CardComponentData::Equals(std::string_view keyword) const
{
    // Both sides are compacted, so "extra good" meets "ExtraGood".
    const std::string compact = CompactID(keyword);
    return !compact.empty() && (compact == CompactID(TypeName()) || compact == CompactID(id));
}

std::string CardComponentData::ToString() const
{
    return title + " - " + rarity.ToString();
}

}  // namespace Scrumble
