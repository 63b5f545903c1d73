#pragma once

#include "engine/objects/Component.h"
#include "game/catalogue/ITooltipItem.h"
#include "game/interface/IUIElement.h"

namespace Scrumble {

/// Explains the dog that the player gets when there is none left in the deck.
class LostDogTooltip final : public engine::Component, public ITooltipItem, public ITooltipColours, public IUIElement {
public:
    std::string ID() const override { return "Lost Dog"; }
    std::string Title() const override { return "trait.lostdog.title"; }
    std::string Description() const override { return "trait.lostdog.description"; }
    Color TooltipBackgroundColour() const override { return Color::Black(); }
    Color TooltipTextColour() const override { return {1, 254 / 255.0f, 233 / 255.0f, 1}; }
    Color TooltipBorderColour() const override { return TooltipTextColour(); }
    engine::RectTransform* UITransform() const override;
};

}  // namespace Scrumble
