#pragma once

#include "game/Engine.h"

namespace engine {
class LayoutElement;
}

namespace Scrumble {

/// Sizes of the player's hand and of tooltips, in canvas units.
namespace Constants::UI {

inline constexpr float TooltipItemSpacing = 5;
inline constexpr int TooltipDefaultPadding = 8;
inline constexpr int TooltipTabbedPadding = 28;
/// The frame of a tooltip row; empty while its atlas is not loaded.
SpritePtr TooltipDefaultInner();
SpritePtr TooltipDefaultOuter();

inline constexpr float PlayerCardSpacerMinThreshold = 4;
inline constexpr float PlayerCardSpacerMaxThreshold = 9;
inline constexpr float PlayerCardSpacerMin = 0;
inline constexpr float PlayerCardSpacerMax = 240;
inline constexpr float CardLayoutDefaultWidth = 196;
inline constexpr float CardLayoutHoveredWidth = 300;

/// Between the cards of a hand of so many. Below 0 they overlap.
float PlayerCardSpacing(int handCount);
/// The gap beside a card that is pointed at; 0 for none.
float PlayerCardSpacerSize(int handCount);
/// One frame of a slot that grows while its card is pointed at. The last slot of a row keeps its width.
void UpdateCardLayoutWidth(engine::LayoutElement* slot, bool isHovering);

}  // namespace Constants::UI
}  // namespace Scrumble
