#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/tasks/Task.h"
#include "game/catalogue/TooltipItem.h"

namespace engine {
class SpriteAtlas;
}

namespace Scrumble {

class CardData;

/// The traits of dogs: their texts and icons, and which of them are good. `TraitTable` lists them, and what they do is
/// in their classes.
namespace Constants::Traits {

// For whoever names one of these. A new trait does without: half the game is built anew when this header changes.
inline constexpr char Barky[] = "Barky";
inline constexpr char Friendly[] = "Friendly";
inline constexpr char Digs[] = "Digs";
inline constexpr char Miniature[] = "Miniature";
inline constexpr char Showdog[] = "Showdog";
inline constexpr char Pack[] = "Pack";
inline constexpr char ExtraGood[] = "Extra Good";
inline constexpr char Crated[] = "Crated";
inline constexpr char Timid[] = "Timid";
inline constexpr char Fleas[] = "Fleas";
inline constexpr char Royal[] = "Royal";
inline constexpr char Fostered[] = "Fostered";
inline constexpr char Sleepy[] = "Sleepy";
inline constexpr char Cool[] = "Cool";
inline constexpr char Zoomy[] = "Zoomy";
inline constexpr char Stinky[] = "Stinky";

enum BehaviourTags : unsigned { None = 0, Good = 1, Bad = 2 };

class BehaviourTooltip final : public TooltipItem, public ITooltipPriority, public ITooltipValidator {
public:
    BehaviourTooltip(std::string title, std::string description, std::string sprite, BehaviourTags tags,
                     int priority = 0);

    SpritePtr LargeIcon;
    BehaviourTags Tags;

    int Priority() const override { return priority_; }
    /// Fleas disable all other traits shown with them.
    ValidationState Validate(std::span<const ITooltipItem* const> items) const override;
    Task<void> LoadAssets() override;
    void TakeIcons(const engine::SpriteAtlas& atlas);

private:
    int priority_;
};

/// Fills the tables, which is done when this returns, and then loads the icons.
Task<void> InitialiseBehaviours();
/// Forgets the atlas of icons.
void Initialize();

/// The trait of exactly this keyword, or null.
const BehaviourTooltip* GetTooltip(std::string_view id);
const std::vector<std::string>& AllBehaviourKeys();
const std::vector<std::string>& GoodBehaviourKeys();
/// All that aren't good, Fostered too.
const std::vector<std::string>& BadBehaviourKeys();
bool IsGood(std::string_view keyword);
bool IsBad(std::string_view keyword);

/// Different traits with all of the tags, by the run's own chance: one draw for each trait that could be chosen.
std::vector<std::string> GetRandomUniqueBehaviours(int count, BehaviourTags requiredTags = None);

/// The one that most of these cards have, and how many do. Of equals the one that comes first; empty if none has any.
std::pair<std::string, int> MostCommonTrait(const std::vector<std::shared_ptr<CardData>>& cards);

/// As the pictures of the trait are named: "Extra Good" gives "extragood", "Digs" gives "dig".
std::string ParseID(std::string_view id);
SpritePtr GetSmallIcon(const IComponentID& trait);
SpritePtr GetLargeIcon(const IComponentID& trait);
SpritePtr GetLockedIcon(const IComponentID& trait);
SpritePtr GetGlossaryIcon(const IComponentID& trait);
/// In the player's language.
std::string GetTitle(const IComponentID& trait);
std::string GetDescription(const IComponentID& trait);

inline constexpr bool FleasDestroyTraits = false;

}  // namespace Constants::Traits
}  // namespace Scrumble
