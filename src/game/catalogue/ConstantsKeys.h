#pragma once

#include <string>

namespace Scrumble {

class IComponentID;

/// Keys of texts and assets that several places ask for.
namespace Constants::Keys {

/// The atlas with the icons of traits and dog-wash actions.
inline constexpr char TraitAtlasKey[] = "trait_atlas_latest";

inline constexpr char CutActionTitleKey[] = "panel.deckpeek.actiontitle.cut";
inline constexpr char PromoteActionTitleKey[] = "panel.deckpeek.actiontitle.promote";

namespace Traits {
std::string Title(const IComponentID& trait);
std::string Description(const IComponentID& trait);
}  // namespace Traits

namespace Difficulty {
inline constexpr char EasyTitle[] = "difficulty.easy";
inline constexpr char MediumTitle[] = "difficulty.medium";
inline constexpr char HardTitle[] = "difficulty.hard";
inline constexpr char EasyDescription[] = "difficulty.easy.description";
inline constexpr char MediumDescription[] = "difficulty.medium.description";
inline constexpr char HardDescription[] = "difficulty.hard.description";
}  // namespace Difficulty

namespace UI {
inline constexpr char PriceTagDiscount[] = "ui.pricetag.discount";
inline constexpr char PriceTagPaid[] = "ui.pricetag.paid";
inline constexpr char PriceTagFree[] = "ui.pricetag.free";
}  // namespace UI

}  // namespace Constants::Keys
}  // namespace Scrumble
