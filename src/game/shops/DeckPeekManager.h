#pragma once

#include <string>

#include "game/interface/InteractionLocks.h"
#include "game/interface/UIPanel.h"

namespace engine {
class Selectable;
}

namespace Scrumble {

class Card;
class DeckPeekHand;

/// Shows the draw pile and the discarded cards, to look at or to choose one from: for the scissors, which cut it out of
/// the run, or for the ribbon, which promotes it.
class DeckPeekManager final : public UIPanel {
public:
    enum class DeckPeekState { Default = 0, CutCard = 1, PromoteDog = 2 };

    static constexpr char kID[] = "deckpeek";
    static constexpr int kFieldMask = 1;  ///< what is drawn on the fields only
    static inline DeckPeekState CurrentDeckPeekState = DeckPeekState::Default;
    static bool IsCutting() { return CurrentDeckPeekState == DeckPeekState::CutCard; }
    static bool IsPromoting() { return CurrentDeckPeekState == DeckPeekState::PromoteDog; }

    // -- set by the template
    Ref<DeckPeekHand> drawPeekHand, discardPeekHand;
    Ref<SceneObject> actionTitleObject;
    Ref<engine::Selectable> exitButton;

    /// These wait for a choice that is under way. An open panel changes over.
    static Task<> OpenForCutSelect();
    static Task<> OpenForPromoteSelect();

    /// One for each opening.
    void Pick(Card& card);

    std::string ID() const override { return kID; }
    bool EnableHighlight() const override { return true; }
    void EnterHighlight(UIHighlight::HighlightData& data) override;
    bool Locked() const override { return CurrentDeckPeekState != DeckPeekState::Default || keepOnTop; }
    bool KeepsShopOpen() const override { return true; }
    bool ComesUnasked() const override { return CurrentDeckPeekState != DeckPeekState::Default; }
    bool SetAsInputTarget() override;

    void OnActivated() override;
    void OnDeactivated() override;
    void OnWake() override { Reveal(true); }
    void OnSleep() override { Reveal(false); }

protected:
    void OnLateFrame(float seconds) override;

private:
    static Task<> OpenForSelect(DeckPeekState state, std::string title);
    void Reveal(bool shown);
    void Cut(Card& card);
    void Promote(Card& card);
    /// The sound of a tool of the dog wash, and out.
    void Finish(const char* sound);

    InteractionLocks locks_;
    bool isStale_ = false;  ///< the cards have to be dealt anew
    bool peekCardChosen_ = false;
};

void BuildDeckPeek(SceneObject& root);

}  // namespace Scrumble
