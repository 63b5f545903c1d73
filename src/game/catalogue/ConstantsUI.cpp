#include "game/catalogue/ConstantsUI.h"

#include <algorithm>
#include <array>

#include "engine/base/Time.h"
#include "engine/interface/Layout.h"
#include "engine/objects/SceneObject.h"
#include "game/catalogue/Tooltips.h"

namespace Scrumble::Constants::UI {

namespace {

// By the number of cards in the hand.
constexpr std::array<float, 10> kCardSpacingValues{12, 12, 12, 12, -48, -86, -111, -122, -133, -144};
constexpr std::array<float, 10> kSpacerWidthValues{0, 0, 0, 0, 100, 120, 190, 215, 248, 276};

float AtCount(const std::array<float, 10>& values, int count)
{
    return values[std::size_t(std::clamp(count, 0, int(values.size()) - 1))];
}

}  // namespace

SpritePtr TooltipDefaultInner()
{
    return Tooltips::GetSprite("tooltip_bordered_inner");
}

SpritePtr TooltipDefaultOuter()
{
    return Tooltips::GetSprite("tooltip_bordered_outer");
}

float PlayerCardSpacing(int handCount)
{
    return AtCount(kCardSpacingValues, handCount);
}

float PlayerCardSpacerSize(int handCount)
{
    return AtCount(kSpacerWidthValues, handCount);
}

void UpdateCardLayoutWidth(engine::LayoutElement* slot, bool isHovering)
{
    if (!slot)
        return;
    const SceneObject* row = slot->Object().Parent();
    if (row && slot->Object().SiblingIndex() == row->ChildCount() - 1)
        return;
    const float target = isHovering ? CardLayoutHoveredWidth : CardLayoutDefaultWidth;
    slot->minimum.x = engine::Lerp(slot->minimum.x, target, std::clamp(engine::Time::Delta() * 15, 0.0f, 1.0f));
}

}  // namespace Scrumble::Constants::UI
