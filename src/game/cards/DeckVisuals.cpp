/*
 * Keeps the picture of the draw pile in step with the hand's `DrawPile`, and answers for its
 * tooltip. The picture is redrawn in each late frame and after deck events, but not before a deck
 * has been loaded. An empty pile is drawn once and then held, until a card is added or the delay
 * after a shuffle has passed. A failed draw by something other than a row shakes the empty place.
 */
#include "game/cards/DeckVisuals.h"

#include "audio/AudioAsset.h"
#include "audio/AudioPlayHelper.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/SceneObject.h"
#include "engine/tweens/Tween.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/InputManager.h"
#include "game/interface/UIPanel.h"
#include "game/run/Player.h"
#include "game/shops/DeckPeekManager.h"

namespace Scrumble {

using engine::Tween;

namespace {

// Shared by both punches, as the end of the rotation alone hides the picture again.
constexpr float kShakeSeconds = 0.4f;

PlayerCardsHand* PlayerHand()
{
    // Null while there is no player; callers show an empty text, zeros or no change then.
    const Player* player = Scrumble::Instance().Player();
    return player ? player->cardHolder.Get() : nullptr;
}

int BacksFor(int cards)
{
    // The stack grows in steps: 1 to 3 cards show one back, 4 to 9 show three, and 10 or more show
    // six. So 7 cards give three backs.
    return cards <= 0 ? 0 : cards <= 3 ? 1 : cards <= 9 ? 3 : 6;
}

}  // namespace

void DeckVisuals::OnStart()
{
    Listen(GameEvents::PlayerDeckLoaded, &DeckVisuals::OnDeckLoaded);
    Listen(GameEvents::OnPlayerDeckShuffle, &DeckVisuals::OnPlayerDeckShuffled);
    Listen(GameEvents::OnAddCardToPlayerDeck, &DeckVisuals::OnAddCardToPlayerDeck);
    GameEvents::AddListener(this, &DeckVisuals::OnDrawFailure);
}

void DeckVisuals::OnLateFrame(float seconds)
{
    HorizontalCardHolder::OnLateFrame(seconds);
    UpdateDeckVisual();
}

void DeckVisuals::OnStep(float)
{
    const PlayerCardsHand* hand = PlayerHand();
    // Kept for `Description`, which appends it as its last value; empty below the limit.
    maxDraw_ = hand && int(hand->DrawPile.size()) >= PlayerCardsHand::DECK_MAX ? "-MAX LIMIT!" : "";
}

void DeckVisuals::OnDeckLoaded(DeckAssetPtr deck)
{
    // Opens the way for `UpdateDeckVisual`, even if the deck is null; the backs keep their sprites
    // then.
    loaded_ = true;
    for (const Ref<engine::Image>& back : deckImages)
        if (back && deck)
            back->sprite = deck->cardIcon;
    UpdateDeckVisual();
}

void DeckVisuals::UpdateDeckVisual()
{
    const PlayerCardsHand* hand = PlayerHand();
    if (!loaded_ || waitingForShuffle_ || !hand)
        return;
    const int shown = BacksFor(int(hand->DrawPile.size()));
    // From here on an empty pile isn't looked at again, so cards that a shuffle puts back don't
    // show before `refillTimer` is over. The rest of this call still draws the empty state.
    waitingForShuffle_ = shown == 0;
    if (EmptyDeckVisual)
        EmptyDeckVisual->SetActive(shown == 0);
    // The backs are ordered from the bottom, so the first ones stay. With three shown, places 0 to
    // 2 are active and the others hidden.
    for (int i = 0; i < int(deckImages.size()); ++i)
        if (const Ref<engine::Image>& back = deckImages[std::size_t(i)])
            back->Object().SetActive(i < shown);
}

void DeckVisuals::OnAddCardToPlayerDeck(CardDataPtr)
{
    // An added card ends the wait at once, unless the pile is still empty.
    if (const PlayerCardsHand* hand = PlayerHand(); hand && !hand->DrawPile.empty())
        waitingForShuffle_ = false;
    UpdateDeckVisual();
}

void DeckVisuals::OnPlayerDeckShuffled()
{
    if (deckShuffleSFX)
        Sonwick::AudioPlayHelper::Play(deckShuffleSFX.Get(), Object().Position());
    // One timer serves all shuffles that come during the wait; a second one neither restarts nor
    // prolongs it.
    if (waitingForShuffle_ && !shuffleDelayed_) {
        shuffleDelayed_ = true;
        CallAfter(refillTimer, [this] {
            // Cleared before the update, which would return early otherwise. If the pile is empty
            // again by now, the update starts a new wait.
            shuffleDelayed_ = waitingForShuffle_ = false;
            UpdateDeckVisual();
        });
    }
    UpdateDeckVisual();
}

ListenerResponse DeckVisuals::OnDrawFailure(CardEvents::DrawFailure& failure)
{
    // Rows, the hand above all, often draw until nothing is left. Only others are told that there is nothing.
    if (!dynamic_cast<HorizontalCardHolder*>(failure.origin.Get()))
        DrawNoCards();
    return ListenerResponse::Continue;
}

void DeckVisuals::DrawNoCards(bool)
{
    // A second failure during the shake is ignored, so that punches don't pile up on the same
    // picture.
    if (drawNoCardsActive_ || !EmptyDeckVisual || EmptyDeckVisual->ChildCount() == 0)
        return;
    SceneObject& picture = EmptyDeckVisual->Child(0);
    drawNoCardsActive_ = true;
    picture.SetActive(true);
    Tween::PunchScale(picture, {0.1f, 0.1f, 0.1f}, kShakeSeconds, 2, 0.5f);
    // The picture may be destroyed before the end, hence the `Ref`. The flag is reset in either
    // case, or no later shake could start.
    Tween::PunchRotation(picture, {0, 0, 5}, kShakeSeconds, 2, 0.5f).OnEnd([this, picture = Ref(&picture)] {
        if (picture)
            picture->SetActive(false);
        drawNoCardsActive_ = false;
    });
}

void DeckVisuals::ToggleDeckPeek()
{
    // A key still asks for it when something more important is open.
    if (UIPanel::ActivePanelPriority() <= kPriorityOfShops)
        UIPanel::TogglePanel<DeckPeekManager>();
}

std::string DeckVisuals::Description() const
{
    const PlayerCardsHand* hand = PlayerHand();
    // Takes sizes of differing types as one, and gives "0" for each number without a hand. The
    // order of the values below has to match the places in the localised text.
    const auto count = [&](auto number) { return std::to_string(hand ? int(number(*hand)) : 0); };
    return Scrumble::Instance().GetLocalisedString(
        "ui.deck.description", {count([](const PlayerCardsHand& h) { return h.DrawPile.size(); }),
                                count([](const PlayerCardsHand& h) { return h.DiscardPile.size(); }),
                                count([](const PlayerCardsHand& h) { return h.HandCount(); }), maxDraw_});
}

std::vector<std::string> DeckVisuals::Keywords() const
{
    const Player* player = Scrumble::Instance().Player();
    // The list has one entry in either case, an empty string without a player.
    return {player ? player->startingDeckID : std::string()};
}

engine::RectTransform* DeckVisuals::UITransform() const
{
    return Object().Rect();
}

bool DeckVisuals::SetAsInputTarget()
{
    InputManager* input = InputManager::Instance();
    if (!input)
        return true;
    // The first request brings the pointer here; a repeated one, when this is already the target,
    // passes the focus to the front.
    if (!input->IsInputTarget(this))
        input->MovePointerTo(&Object());
    else
        input->FocusFront();
    return true;
}

}  // namespace Scrumble
