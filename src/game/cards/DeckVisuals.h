#pragma once

#include <string>
#include <vector>

#include "game/cards/HorizontalCardHolder.h"
#include "game/catalogue/CardEvents.h"
#include "game/catalogue/ICardComponent.h"
#include "game/catalogue/ITooltipItem.h"
#include "game/interface/IRaycaster.h"

namespace engine {
class Image;
}
namespace Sonwick {
class AudioAsset;
}

namespace Scrumble {

/// The draw pile beside the yard: the more cards, the higher the stack. Pressed, it shows what is in it.
class DeckVisuals : public HorizontalCardHolder, public ITooltipItem, public ICardComponentKeywords, public IRaycaster {
public:
    std::vector<Ref<engine::Image>> deckImages;  ///< backs, bottom first
    Ref<SceneObject> EmptyDeckVisual;            ///< its first child shakes when somebody wants a card
    Ref<Sonwick::AudioAsset> deckShuffleSFX;
    float refillTimer = 1;  ///< after a shuffle

    void ToggleDeckPeek();
    /// Shakes the empty deck.
    void DrawNoCards(bool unused = true);

    std::string ID() const override { return "deck"; }
    std::string RaycasterID() const override { return "deck"; }
    std::string Title() const override { return "ui.deck.title"; }
    std::string Description() const override;
    float TooltipWidth() const override { return 310; }
    std::vector<std::string> Keywords() const override;
    engine::RectTransform* UITransform() const override;
    bool SetAsInputTarget() override;

protected:
    void OnStart() override;
    void OnStep(float seconds) override;
    void OnFrame(float seconds) override {}
    void OnLateFrame(float seconds) override;

private:
    void OnDeckLoaded(DeckAssetPtr deck);
    void OnPlayerDeckShuffled();
    Tamsel::ListenerResponse OnDrawFailure(CardEvents::DrawFailure& failure);
    void OnAddCardToPlayerDeck(CardDataPtr card);
    void UpdateDeckVisual();

    bool loaded_ = false;
    bool waitingForShuffle_ = false;
    bool shuffleDelayed_ = false;
    bool drawNoCardsActive_ = false;
    std::string maxDraw_;
};

}  // namespace Scrumble
