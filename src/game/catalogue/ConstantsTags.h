#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/tasks/Task.h"
#include "game/catalogue/TooltipItem.h"

namespace Tamsel {
struct Rarity;
}

namespace Scrumble {

/// The pictures of Dog Tags' shapes, and an older list of tags by title. No screen shows that list, and its words no
/// longer say what the tags do: what players read stands in assets/words/tags.json.
namespace Constants::Tags {

enum class Rarity { Common = 0, Uncommon = 1, Rare = 2, Legendary = 3 };
enum Flags : unsigned { NoFlags = 0, Points = 1, Goal = 2, Barky = 4 };

class TagTooltip final : public TooltipItem {
public:
    TagTooltip(std::string title, std::string description, std::string sprite, Tags::Flags flags, Tags::Rarity rarity);

    Tags::Flags Flags;
    Tags::Rarity Rarity;

    Task<void> LoadAssets() override;  ///< there is nothing to load
    float Width() const override { return 310; }
};

void InitialiseBehaviours();
/// The tag of exactly this title, or null. It need not match the tag's id in every letter.
const TagTooltip* GetTooltip(std::string_view title);
/// All titles.
const std::vector<std::string>& All();
/// The titles of the tags with all of these flags.
std::vector<std::string> WithFlag(Flags flag);

/// The picture of a tag's shape. What isn't common, uncommon or rare looks legendary.
std::string RarityShapeAddress(Tamsel::Rarity rarity);
std::string RarityShapeAddressLocked(Tamsel::Rarity rarity);
/// In the player's language.
std::string GetTitle(const IComponentID& tag);
std::string GetDescription(const IComponentID& tag);

}  // namespace Constants::Tags
}  // namespace Scrumble
