/*
 * Shows both piles of the player and, when asked, lets one card be picked to be cut or promoted.
 * OpenForSelect waits until the panel may open, sets CurrentDeckPeekState, has the piles redrawn
 * and then waits for a pick. Pick hands the card to Cut or Promote, which send a double to the
 * middle, apply the change there and let Finish close the panel. OnDeactivated puts the state back
 * to Default, which also ends the waiting when the player leaves without a choice.
 */
#include "game/shops/DeckPeekManager.h"

#include "audio/AudioPlayHelper.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Layout.h"
#include "engine/interface/ScrollView.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "foundation/helpers/ObjectExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/CardTable.h"
#include "game/cards/CardVisual.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TemporaryCardData.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/Build.h"
#include "game/run/Player.h"
#include "game/screens/guide/GuideManager.h"
#include "game/shops/DeckPeekHand.h"
#include "look/masking/Masking.h"

namespace Scrumble {

namespace {

// Of a card that is picked: to the middle, a moment there, and one more after the change. Seconds.
constexpr float kToMiddle = 0.5f, kRest = 0.2f, kAfterwards = 0.8f;

/// A card like the picked one, in front of everything. Null if it is nowhere in the run any more.
TemporaryCardData* ShowPicked(const Card& picked)
{
    NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
    TemporaryCardData* play = mover ? mover->GetTempCard(picked.ID()) : nullptr;
    if (!play)
        return nullptr;
    Card& shown = *play->Card;
    shown.ignorePositionReset = true;
    shown.isRevealed = true;
    shown.SetEnableInputFocus(false);
    // The double starts exactly where the picked card lies, so it looks as if that card itself set
    // off.
    shown.Object().SetPosition(picked.Object().Position());
    shown.appearAtPosition = picked.Object().Position();
    // The cards of the piles are sorted at 0 in the same layer, so 20 puts this one above them.
    shown.OverrideSorting(true, "DeckPeek", 20);
    // This only queues the way there. The callers append their change and start it; with their
    // last pause, Finish comes 0.5 + 0.2 + 0.8 = 1.5 seconds after the pick.
    play->AppendMove(mover->CenterFocusPosition(), kToMiddle).AppendInterval(kRest);
    return play;
}

void Remove(const Ref<Card>& shown)
{
    if (shown)
        shown->Object().Parent()->Destroy();
}

}  // namespace

// -- opening

Task<> DeckPeekManager::OpenForCutSelect()
{
    return OpenForSelect(DeckPeekState::CutCard, "panel.deckpeek.actiontitle.cut");
}

Task<> DeckPeekManager::OpenForPromoteSelect()
{
    return OpenForSelect(DeckPeekState::PromoteDog, "panel.deckpeek.actiontitle.promote");
}

Task<> DeckPeekManager::OpenForSelect(DeckPeekState state, std::string title)
{
    Ref<DeckPeekManager> panel;
    do {
        // Stays back while the open panel is locked or more important than a shop, or while the
        // guide is busy. If the game ends meanwhile, nothing opens.
        while (ActivePanelLocked() || ActivePanelPriority() > kPriorityOfShops || GuideManager::ActiveGuideEvent())
            co_await GameEvents::GameplayYield();
        if (Scrumble::Instance().GameOver())
            co_return;
        panel = co_await ShowPanel<DeckPeekManager>();
        if (!panel)  // something more important was quicker
            co_await GameEvents::GameplayYield();
    } while (!panel || CurrentDeckPeekState != DeckPeekState::Default);

    CurrentDeckPeekState = state;
    panel->peekCardChosen_ = false;
    // Activation asked for a redraw too, but the piles have to be filtered by the state that was
    // set just now.
    panel->isStale_ = true;
    Build::ChangeWords(*panel->actionTitleObject, title);
    std::string unused;
    // Without a translation the sign stays hidden.
    panel->actionTitleObject->SetActive(Scrumble::Instance().TryGetLocalisedString(title, unused));
    GameEvents::Post(PanelChanged(panel.Get(), true));  // only now it is one that nobody has asked for
    // Its cross lies over the options.
    Tamsel::ObjectExtensions::LetPlayerLook(panel->Object().Get<engine::CanvasGroup>());
    // Ends at the pick, not after the animation. It also ends if the panel is destroyed, or if it
    // closes and the state goes back to Default.
    while (panel && !panel->peekCardChosen_ && CurrentDeckPeekState == state)
        co_await GameEvents::GameplayYield();
}

void DeckPeekManager::OnActivated()
{
    UIPanel::OnActivated();
    locks_ = InteractionLocks({"gameplay", "deck", "physics"});
    // Just looking at the piles needs no title; OpenForSelect shows it when there is something to
    // choose.
    actionTitleObject->SetActive(false);
    // Cut and Promote switch the button off, so a new opening has to switch it on again.
    exitButton->SetInteractable(true);
    isStale_ = true;
    Reveal(true);
}

void DeckPeekManager::OnDeactivated()
{
    locks_.Release();
    CurrentDeckPeekState = DeckPeekState::Default;
    UIPanel::OnDeactivated();
}

void DeckPeekManager::Reveal(bool shown)
{
    Tamsel::ObjectExtensions::EnableGroup(*Object().Get<engine::CanvasGroup>(), shown);
}

void DeckPeekManager::OnLateFrame(float)
{
    // The mark is cleared as it is read, so several requests within a frame cost one redraw.
    // Waiting for the late frame also lets a state that is set right after opening count.
    if (!std::exchange(isStale_, false))
        return;
    drawPeekHand->RedrawHand();
    discardPeekHand->RedrawHand();
}

void DeckPeekManager::EnterHighlight(UIHighlight::HighlightData& data)
{
    // The cards of both piles carry this ID as their highlight.
    data.highlightedComponents.insert(kID);
    data.highlightedComponents.insert(UIHighlight::NPCCards);
}

bool DeckPeekManager::SetAsInputTarget()
{
    // The first that accepts wins: the draw pile, then the discards if that one is empty, then
    // whatever a panel does by default.
    return drawPeekHand->SetAsInputTarget() || discardPeekHand->SetAsInputTarget() || UIPanel::SetAsInputTarget();
}

// -- choosing

void DeckPeekManager::Pick(Card& card)
{
    // One pick per opening. Without a state to choose for, a tap has no effect.
    if (peekCardChosen_ || card.flagAsDestroyed)
        return;
    if (IsCutting())
        Cut(card);
    else if (IsPromoting() && card.Data()->IsRealDog())
        Promote(card);
}

void DeckPeekManager::Cut(Card& card)
{
    peekCardChosen_ = true;
    exitButton->SetInteractable(false);
    TemporaryCardData* play = ShowPicked(card);
    // With no double to show, the panel closes at once.
    if (!play) {
        Finish("ui_dogWash_cut_apply_cue");
        return;
    }
    // The double stands in for it from here on.
    card.SetVisualState(EntityVisualState::Hidden);
    const auto promise = Promise::ToLeave(card.Data());
    // The record is captured and not the card: the field may drop its card before this runs, as
    // soon as the pile changes.
    play->AppendCallback([promise, record = card.Data()](TemporaryCardData& self) {
            promise->Keep();
            Remove(self.Card);
            if (const Ref<PlayerCardsHand>& hand = Scrumble::Instance().Player()->cardHolder)
                hand->RemoveCardFromPlay(record);
        })
        .AppendInterval(kAfterwards)
        .AppendCallback([self = Ref(this)](TemporaryCardData&) {
            // The panel may be gone by the time the animation ends.
            if (self)
                self->Finish("ui_dogWash_cut_apply_cue");
        })
        .PlayAndAutoRecycle();
}

void DeckPeekManager::Promote(Card& card)
{
    peekCardChosen_ = true;
    const int size = Constants::PrefabToSize(card.Data()->BaseDogPrefab());
    if (size == Constants::KING_SIZE || size == -1)
        return;  // nothing is above a King: the player leaves by the button
    // Only after the check above, so that the button still works for a King.
    exitButton->SetInteractable(false);
    TemporaryCardData* play = ShowPicked(card);
    if (!play) {
        Finish("ui_dogWash_style_apply_cue");
        return;
    }
    card.SetVisualState(EntityVisualState::Hidden);
    const auto promise = Promise::ToChange(card.Data(), [](CardData& dog) { dog.Promote(); });
    // The dog changes while its double rests in the middle. Unlike in Cut, the double stays for
    // the pause that follows, so the result can be seen.
    play->AppendCallback([promise](TemporaryCardData&) { promise->Keep(); })
        .AppendInterval(kAfterwards)
        .AppendCallback([self = Ref(this)](TemporaryCardData& play) {
            Remove(play.Card);
            if (self)
                self->Finish("ui_dogWash_style_apply_cue");
        })
        .PlayAndAutoRecycle();
}

void DeckPeekManager::Finish(const char* sound)
{
    Sonwick::AudioPlayHelper::Play(sound);
    SetActive(false);
}

// -- its template

namespace {

constexpr float kCardScale = 0.92f;  // of a card in the hand

DeckPeekHand& AddPile(SceneObject& frame, float x, const char* title, bool showDiscards)
{
    constexpr float kWidth = 764, kTop = 148, kHeight = 856, kHeader = 62;
    constexpr Color kSand = Color::Hex(0xF6D7A6);
    Build::Plate(frame, "shapes/box_28", {x, kTop, kWidth, kHeight}, kSand);
    engine::Image& window =
        Build::Plate(frame, "shapes/plain", {x, kTop + kHeader, kWidth, kHeight - kHeader - 28}, kSand);
    engine::Visual* field = &window;
    // The window marks its area with this number, and DeckPeekHand draws card pictures only where
    // they find it. So rows that are scrolled out don't show beyond the field.
    Tamsel::Masking::SetAsMask({&field, 1}, DeckPeekManager::kFieldMask);
    window.Object().Add<engine::Mask>();  // the same for touches, which don't reach the cards by their pictures
    Build::Label(frame, {x + 28, kTop + 8, 500, 56}, title, Build::Title(44).Left());
    Build::Letters number = Build::Title(44);
    number.align = engine::TextAlign::Right;

    SceneObject& content = Build::Box(window.Object(), "Content", {0, 0, kWidth, kHeight});
    content.Rect()->SetPivot({0.5f, 1});  // or the cards would slip whenever their rows become more
    content.Rect()->SetAnchoredPosition({kWidth / 2, 0});
    auto& view = window.Object().Add<engine::ScrollView>();
    view.content = &content;
    // The first card's middle is that of the first cell.
    constexpr Vector2 kCell{137, 130}, kFirst{110, 136};
    constexpr int kColumns = 5;
    SceneObject& cards = Build::Box(content, "Cards", {});
    cards.Rect()->SetPivot({0, 1});
    cards.Rect()->SetSizeDelta({kCell.x * kColumns / kCardScale + 1, 100});
    // From the middle of the first cell to its corner: 110 - 68.5 = 41.5 to the right and 136 - 65
    // = 71 down.
    cards.Rect()->SetAnchoredPosition({kFirst.x - kCell.x / 2, -(kFirst.y - kCell.y / 2)});
    cards.SetLocalScale(kCardScale);
    auto& grid = cards.Add<engine::GridLayout>();
    // Divided by the scale, so that a cell measures 137 by 130 on the panel.
    grid.cellSize = kCell / kCardScale;
    grid.columns = kColumns;

    auto& hand = cards.Add<DeckPeekHand>();
    hand.grid = &grid;
    hand.count = &Build::Text(frame, {x + kWidth - 228, kTop + 8, 200, 56}, "0", number);
    hand.showDiscards = showDiscards;
    hand.slotTemplate = CardSlotTemplate("CardSlot").get();
    return hand;
}

}  // namespace

void BuildDeckPeek(SceneObject& root)
{
    SceneObject& frame = Build::Screen(root, {.lock = "ui", .layer = "DeckPeek"});
    // Reveal and OpenForSelect use this group without asking whether it exists.
    root.Add<engine::CanvasGroup>();
    auto& panel = root.Add<DeckPeekManager>();
    panel.priority = kPriorityOfShops;
    Build::Plate(frame, "panel_cream", {160, 76, 1600, 966});
    // The fields are 764 wide: this one ends at 948 and the next begins at 972, which leaves 24
    // between them and at both edges of the paper.
    panel.drawPeekHand = &AddPile(frame, 184, "ui.deckpeek.draw", false);
    panel.discardPeekHand = &AddPile(frame, 972, "ui.deckpeek.discard", true);
    SceneObject& pictures = Build::Box(frame, "CardPictures", Build::Area::Around({960, 540}, {}));
    // The same scale as that of the grids, so pictures and cards are equally large. Both piles
    // share this one handler.
    pictures.SetLocalScale(kCardScale);
    auto& handler = pictures.Add<VisualCardsHandler>();
    handler.overlayID = DeckPeekManager::kID;
    panel.drawPeekHand->visualCardsHandler = panel.discardPeekHand->visualCardsHandler = &handler;

    panel.actionTitleObject =
        &Build::Sign(frame, "sign_yellow", {530, 12, 860, 120}, "panel.deckpeek.actiontitle.cut").Object();
    UIButton& exit = Build::IconButton(frame, "Close", {1832, 94}, "cream", "close");
    // Closing resets the state, and so OpenForSelect returns without a pick.
    exit.onClick.Add([&panel] { panel.SetActive(false); });
    panel.exitButton = &exit;
}

}  // namespace Scrumble
