#pragma once

#include <functional>
#include <vector>

#include "game/cards/HorizontalCardHolder.h"

namespace engine {
class GridLayout;
class Text;
}  // namespace engine

namespace Scrumble {

/// One pile of the player, as a field of cards. They show the run's own records.
class DeckPeekHand final : public HorizontalCardHolder {
public:
    // -- set by the template
    Ref<engine::GridLayout> grid;
    Ref<engine::Text> count;
    bool showDiscards = false;  ///< or else the draw pile

    /// Shows what may be picked now.
    void RedrawHand();
    Card* AddCardToHand(CardDataPtr cardData) override;
    void SelectPeekCard(Card& card) override;
    bool SetAsInputTarget() override;

protected:
    void OnStart() override {}
    void OnFrame(float) override {}
    void OnLateFrame(float seconds) override;

private:
    const std::vector<CardDataPtr>& Pile() const;
    void TakeAway(const std::function<bool(const CardDataPtr&)>& isMeant);
    /// Cards come and go while the player looks: a hand is dealt, others arrive.
    void FollowPile();
    void Arrange();

    std::vector<CardDataPtr> known_;  ///< the pile, as it is shown
    bool isFresh_ = false;            ///< pictures come a frame after their cards
};

}  // namespace Scrumble
