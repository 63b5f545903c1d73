#pragma once

#include <vector>

#include "game/shops/Shop.h"

namespace Scrumble {

/// Opens when the hands run out before the goal is met. The player has to choose a discipline, which is then thrown
/// beside the yard.
class DisciplinePopup final : public Shop {
public:
    /// How many the player has to choose; a rule of a deck makes it two.
    static inline int AmountToChoose = 1;

    /// The later ones are for those who miss goals again and again.
    std::vector<DeckAssetPtr> DisciplineTierDecks;
    Ref<SceneObject> sign;  ///< says how many are still to be chosen

    std::string ID() const override { return "disciplineShop"; }
    bool AllowCloseShop() const override { return false; }
    void EnterHighlight(UIHighlight::HighlightData& data) override;

    /// These instead of those that lie there.
    void Deal(const std::vector<CardDataPtr>& disciplines);
    void OnSelectCard(Card& selectedCard);
    void SelectCardIndex(int index);

    using Shop::DrawCard;
    Card* DrawCard(CardDataPtr cardToAdd) override;

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    /// Nobody can choose more than there are.
    int CountLeftToChoose() const;
    void PlayQueuedCards();

    std::vector<CardDataPtr> chosen_;
};

void BuildDisciplinePopup(SceneObject& root);

}  // namespace Scrumble
