#pragma once

#include <string>
#include <string_view>

#include "engine/tasks/Task.h"
#include "foundation/chance/Rarity.h"
#include "game/catalogue/ICardEntity.h"
#include "game/catalogue/TooltipItem.h"

namespace Scrumble {

/// The four things that the dog wash can do to a card.
namespace Constants::DogWash {

inline constexpr char Pamper[] = "Pamper";
inline constexpr char Wash[] = "Wash";
inline constexpr char Cut[] = "Cut";
inline constexpr char Style[] = "Style";

class DogWashTooltip final : public TooltipItem, public ITooltipPriority, public Tamsel::IRarityItem {
public:
    DogWashTooltip(std::string title, std::string description, std::string icon, std::string cardImage,
                   Tamsel::Rarity rarity = Tamsel::Rarity::Custom);

    int Priority() const override { return 100; }
    Tamsel::Rarity Rarity() const override { return rarity_; }
    void SetRarity(Tamsel::Rarity rarity) { rarity_ = rarity; }
    std::string ToString() const { return title; }
    Task<void> LoadAssets() override;
    /// A new card that does this.
    CardDataPtr CreateCardDataInstance() const;

private:
    std::string cardImage_;
    Tamsel::Rarity rarity_;
};

DogWashTooltip& PamperTooltip();
DogWashTooltip& WashTooltip();
DogWashTooltip& CutTooltip();
DogWashTooltip& StyleTooltip();

/// Loads the icons.
Task<void> InitialiseBehaviours();
/// The action of exactly this id, or null.
DogWashTooltip* GetTooltip(std::string_view id);
/// Anything but Pamper. Cut becomes more likely with a large deck.
DogWashTooltip& GetRandomItem();

}  // namespace Constants::DogWash
}  // namespace Scrumble
