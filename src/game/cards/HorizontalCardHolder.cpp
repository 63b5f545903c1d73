/*
 * Runs a row of cards on top of a deck: it loads records into a draw pile, turns drawn records
 * into cards in slots, and lets the player drag those cards past each other. Additions go on to
 * the deck without raising its update, and when the deck does raise one, whatever it no longer has
 * is dropped from hand and pile. Cards report pointer and drag events to the row that created
 * them, and selectedCard ties dragging, swapping and touch handling together. Removing a card also
 * frees the finger that holds it.
 */
#include "game/cards/HorizontalCardHolder.h"

#include <algorithm>

#include "audio/AudioPlayHelper.h"
#include "audio/scene/AudioClickableCanvasElement.h"
#include "engine/app/Runtime.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/Layout.h"
#include "engine/objects/World.h"
#include "engine/tweens/Tween.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/CardVisual.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/CardEvents.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/InputManager.h"
#include "game/run/Player.h"
#include "game/shops/Shop.h"
#include "game/unlocks/Achievements.h"

namespace Scrumble {

using Tamsel::Attempt;

namespace {

constexpr float kReturnSeconds = 0.15f;

// Null if no record has the id. The list must not contain null records.
CardDataPtr FindByID(const std::vector<CardDataPtr>& cards, int id)
{
    const auto found = std::ranges::find_if(cards, [id](const CardDataPtr& card) { return card->IDName() == id; });
    return found == cards.end() ? nullptr : *found;
}

}  // namespace

SceneObject& HorizontalCardHolder::CardParent() const
{
    return cardParent ? *cardParent : Object();
}

void HorizontalCardHolder::SetCardDropZone(Scrumble::CardDropZone* zone)
{
    cardDropZone = zone;
}

// -- loading and drawing

void HorizontalCardHolder::OnStart()
{
    LoadDeck(BaseDeckAsset);
    DrawToHandSize();
}

// Hand and pile are emptied before the new deck comes in, and the old subscription ends first, so
// that the row follows one deck at a time. The records are copied into the pile; drawing leaves
// the deck as it is. Without an asset the row keeps what it has.
void HorizontalCardHolder::LoadDeck(DeckAssetPtr asset)
{
    if (!asset)
        return;
    ClearDeck();
    BaseDeckAsset = std::move(asset);
    deckSubscription_.End();
    deckSubscription_ = BaseDeckAsset->OnDeckUpdate.Add([this] { OnDeckAssetUpdate(); }, {}, this);
    const std::vector<CardDataPtr>& cards = BaseDeckAsset->Cards().Items();
    DrawPile.insert(DrawPile.end(), cards.begin(), cards.end());
}

// Tries handSize times whatever is in the hand already, so a row holding 2 cards with a handSize
// of 3 can end up with 5. Once the pile is empty, each further try posts a failure.
void HorizontalCardHolder::DrawHand()
{
    for (int i = 0; i < handSize; ++i)
        DrawCard(-1);
}

Task<void> HorizontalCardHolder::DrawToHandSize()
{
    // The count is tested first, so a full hand posts no draw failure. An empty pile posts one and
    // ends the loop.
    while (HandCount() < handSize && AttemptDraw())
        DrawCard(-1);
    co_return;
}

Task<void> HorizontalCardHolder::DrawCardAmount(int amount)
{
    for (; amount > 0 && AttemptDraw(); --amount)
        DrawCard(-1);
    co_return;
}

bool HorizontalCardHolder::AttemptDraw(const std::vector<CardDataPtr>* drawPile, IEventOrigin* origin)
{
    if (!(drawPile ? *drawPile : DrawPile).empty())
        return true;
    GameEvents::Post(CardEvents::DrawFailure(origin ? origin : this, this));
    return false;
}

Card* HorizontalCardHolder::DrawCard(int drawIndex)
{
    if (!AttemptDraw())
        return nullptr;
    if (drawIndex == -1)
        drawIndex = Scrumble::Instance().RandomInt(0, int(DrawPile.size()));
    // An index outside the pile, or a negative one other than -1, draws nothing and posts no
    // failure.
    if (drawIndex < 0 || drawIndex >= int(DrawPile.size()))
        return nullptr;
    // Passed by value, so the record stays alive while the other overload erases it from the pile.
    return DrawCard(DrawPile[std::size_t(drawIndex)]);
}

Card* HorizontalCardHolder::DrawCard(CardDataPtr cardToAdd)
{
    Card* card = AddCardToHand(cardToAdd);
    Attempt("OnCardDrawn", [&] { GameEvents::OnCardDrawn({Ref<Card>(card), Ref<HorizontalCardHolder>(this)}); });
    GameEvents::Post(CardEvents::DrawSuccess(this, card));
    // Looked up only now and by pointer, because listeners to the events above may have changed
    // the pile. A record that was never in it leaves the pile alone, and of several equal entries
    // one goes. This also happens when no card could be made.
    if (const auto drawn = std::ranges::find(DrawPile, cardToAdd); drawn != DrawPile.end())
        DrawPile.erase(drawn);
    return card;
}

// An empty pile posts a failure, an id that isn't in the pile just gives null.
Card* HorizontalCardHolder::DrawCardByID(int id)
{
    if (!AttemptDraw())
        return nullptr;
    const CardDataPtr card = FindByID(DrawPile, id);
    return card ? DrawCard(card) : nullptr;
}

// -- adding

Card* HorizontalCardHolder::CreateCard(CardDataPtr cardToAdd)
{
    if (!slotTemplate || !cardToAdd)
        return nullptr;
    SceneObject& slot = engine::World::Current().Spawn(*slotTemplate, &CardParent());
    if (Object().Name() == "Hand")
        if (auto* sounds = slot.GetInChildren<Sonwick::AudioClickableCanvasElement>(true))
            sounds->hoverSFX = Sonwick::AudioPlayHelper::Find("ui_card_handHover_random");
    Card* card = slot.GetInChildren<Card>(true);
    if (!card)
        return nullptr;
    card->VisualHandler = visualCardsHandler;
    card->holder = this;
    card->SetData(std::move(cardToAdd));
    Listen(card->PointerEnterEvent, &HorizontalCardHolder::CardPointerEnter);
    Listen(card->PointerExitEvent, &HorizontalCardHolder::CardPointerExit);
    Listen(card->BeginDragEvent, &HorizontalCardHolder::BeginDrag);
    Listen(card->EndDragEvent, &HorizontalCardHolder::EndDrag);
    return card;
}

// The card is in the list before the event goes out, so listeners find it in the hand. CreateCard
// refuses null data, which is why the deck step can rely on a record.
Card* HorizontalCardHolder::AddCardToHand(CardDataPtr cardData)
{
    Card* card = CreateCard(cardData);
    if (!card)
        return nullptr;
    cardsInHand.push_back(card);
    GameEvents::Post(CardEvents::AddCard(this, Ref<ICardEntity>(card), CardEvents::PileType::Hand));
    AddCardToDeckAsset(cardData);
    return card;
}

void HorizontalCardHolder::AddCardToDraw(CardDataPtr cardData)
{
    if (!cardData)
        return;
    DrawPile.push_back(cardData);
    GameEvents::Post(CardEvents::AddCard(this, Ref<ICardEntity>(cardData.get()), CardEvents::PileType::Draw));
    AddCardToDeckAsset(cardData);
}

void HorizontalCardHolder::AddCardToDiscard(Card* card, IEventOrigin*)
{
    if (card)
        AddCardToDiscard(card->Data(), nullptr);
}

// The row keeps no discard pile. The record ends up in the deck alone, and TryFindEntity takes
// just that as the sign of a discarded card.
void HorizontalCardHolder::AddCardToDiscard(CardDataPtr cardData, IEventOrigin*)
{
    if (!cardData)
        return;
    GameEvents::Post(CardEvents::AddCard(this, Ref<ICardEntity>(cardData.get()), CardEvents::PileType::Discard));
    AddCardToDeckAsset(cardData);
}

void HorizontalCardHolder::AddToPile(Card* card, Pile pile)
{
    if (!card)
        return;
    // Goes through the overload for cards, so that a derived row which overrides it gets the card
    // itself and not just its record.
    if (pile == Pile::Discard)
        AddCardToDiscard(card, this);
    else
        AddToPile(card->Data(), pile);
}

void HorizontalCardHolder::AddToPile(CardDataPtr cardData, Pile pile)
{
    switch (pile) {
        case Pile::Discard:
            AddCardToDiscard(std::move(cardData), nullptr);
            break;
        case Pile::Draw:
            AddCardToDraw(std::move(cardData));
            break;
        case Pile::Hand:
            AddCardToHand(std::move(cardData));
            break;
    }
}

void HorizontalCardHolder::AddEntity(ICardEntity& entity)
{
    AddCardToHand(entity.EntityData());
    // AddCardToDeckAsset is silent, so the update is raised here. The row hears it too, and by
    // then the deck has the new record, so the card isn't thrown out again.
    if (BaseDeckAsset)
        BaseDeckAsset->OnDeckUpdate();
}

// The record must not be null; the callers in this class have checked it. The achievement is
// tested even if the deck had the record before or there is no deck.
void HorizontalCardHolder::AddCardToDeckAsset(const CardDataPtr& cardData)
{
    if (BaseDeckAsset && !BaseDeckAsset->ContainsID(*cardData))
        BaseDeckAsset->Cards().Add(cardData);
    if (IsDog(cardData.get()) && cardData->Size() == Constants::QUEEN_SIZE &&
        !cardData->HasTrait(Constants::Traits::Fostered))
        Achievements::Unlock(Achievements::ACH_SHORTCUT_QUEEN);
}

bool HorizontalCardHolder::IsInDeckAsset(const CardData& record) const
{
    return BaseDeckAsset && BaseDeckAsset->ContainsExactly(record);
}

// -- finding

bool HorizontalCardHolder::TryFindCard(int id, Card*& card) const
{
    const auto found = std::ranges::find_if(cardsInHand, [id](const Ref<Card>& c) { return c && c->ID() == id; });
    card = found == cardsInHand.end() ? nullptr : found->Get();
    // A destroyed card may still have been written to card, so callers must go by the result and
    // not by the pointer.
    return card && !card->IsDestroyed();
}

bool HorizontalCardHolder::TryFindCardData(int id, CardDataPtr& cardData) const
{
    Card* card = nullptr;
    // The hand goes before the draw pile. The rest of the deck isn't searched, so a discarded
    // record isn't found here, though TryFindEntity finds it.
    cardData = TryFindCard(id, card) ? card->Data() : FindByID(DrawPile, id);
    return cardData != nullptr;
}

bool HorizontalCardHolder::TryFindEntity(int id, Ref<ICardEntity>& entity, Pile& pile) const
{
    entity = nullptr;
    // Stands for a record that only the deck knows, and also remains when nothing is found, so the
    // pile means something only if the result is true.
    pile = Pile::Discard;
    if (Card* card = nullptr; TryFindCard(id, card)) {
        entity = card;
        pile = Pile::Hand;
    } else if (const CardDataPtr drawn = FindByID(DrawPile, id)) {
        entity = drawn.get();
        pile = Pile::Draw;
    } else if (BaseDeckAsset) {
        if (const CardDataPtr other = FindByID(BaseDeckAsset->Cards().Items(), id))
            entity = other.get();
    }
    return bool(entity);
}

bool HorizontalCardHolder::InHand(const Card* card) const
{
    return card && std::ranges::any_of(cardsInHand, [card](const Ref<Card>& c) { return c.Get() == card; });
}

// -- removing

void HorizontalCardHolder::RemoveCardFromHand(Card* cardToRemove)
{
    if (!cardToRemove)
        return;
    // Marked even if it isn't in this hand. In that case nothing else happens, which also makes a
    // second removal of the same card harmless to the row.
    cardToRemove->flagAsDestroyed = true;
    const auto found =
        std::ranges::find_if(cardsInHand, [&](const Ref<Card>& card) { return card.Get() == cardToRemove; });
    if (found == cardsInHand.end())
        return;
    // Out of the list before the finger is freed and the event posted, so listeners already see
    // the hand without it.
    cardsInHand.erase(found);
    FreeFinger(*cardToRemove);
    CardEvents::RemoveCard event(this);
    event.card = Ref<ICardEntity>(cardToRemove);
    event.pile = Pile::Hand;
    GameEvents::Post(std::move(event));
    SceneObject* parent = cardToRemove->Object().Parent();
    // Normally the card goes together with the slot around it. If it lies directly in the card
    // parent, its own object counts as the slot, as destroying the parent would take the whole row
    // along.
    SceneObject& slot = parent && parent != &CardParent() ? *parent : cardToRemove->Object();
    // Cards that come in the same frame take its place.
    if (auto* element = slot.Get<engine::LayoutElement>())
        element->ignoreLayout = true;
    slot.Destroy();
}

void HorizontalCardHolder::RemoveFromPile(ICardEntity& entity, Pile pile)
{
    // Holds a share of the record, since the deck step at the end needs it after the draw pile has
    // let go of its own.
    const CardDataPtr record = entity.EntityData();
    if (pile == Pile::Hand) {
        // An entity that isn't a Card becomes null here and is ignored. Its card then leaves
        // through OnDeckAssetUpdate, once the deck has lost the record and RemoveEntity raises the
        // update.
        RemoveCardFromHand(dynamic_cast<Card*>(&entity));
    } else if (pile == Pile::Draw) {
        const int id = entity.EntityID();
        const auto found =
            std::ranges::find_if(DrawPile, [id](const CardDataPtr& card) { return card->IDName() == id; });
        if (found != DrawPile.end()) {
            DrawPile.erase(found);
            CardEvents::RemoveCard event(this);
            event.card = Ref<ICardEntity>(&entity);
            event.pile = Pile::Draw;
            GameEvents::Post(std::move(event));
        }
    }
    // Runs for each pile, and for a discarded entity it is the whole removal.
    if (BaseDeckAsset && record)
        BaseDeckAsset->Cards().Remove(record.get());
}

void HorizontalCardHolder::RemoveEntity(ICardEntity& entity)
{
    Ref<ICardEntity> found;
    Pile pile;
    // An entity the row can't find changes nothing, and the deck isn't told to update.
    if (!TryFindEntity(entity.EntityID(), found, pile))
        return;
    RemoveFromPile(entity, pile);
    if (BaseDeckAsset)
        BaseDeckAsset->OnDeckUpdate();
}

void HorizontalCardHolder::ClearDeck()
{
    ClearHand();
    ClearDraw();
}

void HorizontalCardHolder::ClearHand()
{
    // Works on a copy, because RemoveCardFromHand erases from cardsInHand.
    const std::vector<Ref<Card>> cards = cardsInHand;
    for (auto card = cards.rbegin(); card != cards.rend(); ++card)
        RemoveCardFromHand(card->Get());
    // References that have become null are skipped by RemoveCardFromHand, so they are dropped
    // here.
    cardsInHand.clear();
}

// Brings the row back in line with the deck by id. Cards leave through RemoveCardFromHand, with
// event and slot, while records vanish from the draw pile without an event. Nothing is added: a
// record new to the deck doesn't enter the pile here.
void HorizontalCardHolder::OnDeckAssetUpdate()
{
    if (!BaseDeckAsset)
        return;
    const std::vector<Ref<Card>> cards = cardsInHand;
    for (auto card = cards.rbegin(); card != cards.rend(); ++card)
        if (*card && !BaseDeckAsset->ContainsID((*card)->ID()))
            RemoveCardFromHand(card->Get());
    std::erase_if(DrawPile, [this](const CardDataPtr& card) { return !BaseDeckAsset->ContainsID(*card); });
}

// -- dragging

void HorizontalCardHolder::OnFrame(float)
{
    // The right button deselects the whole hand. The loop runs over a copy, so it stays valid if
    // deselecting changes the hand.
    if (engine::Runtime::Exists() && engine::Runtime::Current().devices.Pressed(engine::MouseButton::Right))
        for (const Ref<Card>& card : std::vector(cardsInHand))
            if (card)
                card->Deselect();
    UpdateSwapping();
}

// Has to follow each change of selectedCard, as in BeginDrag and FreeFinger; otherwise cards would
// go on ignoring touches after a drag, or block them during one.
void HorizontalCardHolder::UpdateTouches()
{
    for (const Ref<Card>& card : cardsInHand)
        if (card && card->ImageComponent)
            card->ImageComponent->catchesTouches = !selectedCard;
}

void HorizontalCardHolder::FreeFinger(Card& card)
{
    // Removing some other card must not interrupt the drag.
    if (selectedCard != &card)
        return;
    if (InputManager::onCardDrag.ActiveTarget == &card)
        InputManager::onCardDrag.Exit();
    selectedCard = nullptr;
    UpdateTouches();
}

void HorizontalCardHolder::RebuildLayout()
{
    engine::Layout::Rebuild(CardParent());
}

void HorizontalCardHolder::BeginDrag(Card& card)
{
    selectedCard = &card;
    UpdateTouches();
}

void HorizontalCardHolder::EndDrag(Card& card, bool isPutDown)
{
    // A card that left the hand during the drag has had its finger freed by RemoveCardFromHand,
    // and has no place to go back to.
    if (!InHand(&card))
        return;
    const bool isOver = Scrumble::Instance().GameOver() || GameEvents::AbortGameplayToken().IsCancelled();
    bool isUsed = isPutDown && !isOver && !IsLocked();
    if (isUsed)
        Attempt("PutDown", [&] { isUsed = PutDown(card); });
    // If PutDown says the card was used, selectedCard isn't touched here. An override that leaves
    // the card in the hand then has to call FreeFinger itself.
    if (!isUsed)
        GoBack(card);
}

void HorizontalCardHolder::GoBack(Card& card)
{
    FreeFinger(card);
    // The card is a child of its slot, so a local position of zero is its place, even if swapping
    // has given it another slot meanwhile. Without the tween it takes no time.
    engine::Tween::LocalMove(card.Object(), {}, tweenCardReturn ? kReturnSeconds : 0).SetEase(engine::Ease::OutBack);
    RebuildLayout();
}

void HorizontalCardHolder::UpdateSwapping()
{
    if (!selectedCard)
        return;
    const Card& dragged = *selectedCard;
    for (int i = 0; i < HandCount() && cardsInHand[std::size_t(i)]; ++i) {
        const Card& other = *cardsInHand[std::size_t(i)];
        const Vector2 way = (dragged.Object().Position() - other.Object().Position()).XY();
        // Positive when the dragged card lies on the far side of the other one. Going right from
        // slot 1, at x 350 against a card in slot 2 at x 300, gives 50 * 1; going left, at 80
        // against slot 0 at 100, gives -20 * -1. Against itself it is 0.
        if (Dot(way, Direction()) * float(other.ParentIndex() - dragged.ParentIndex()) > 0) {  // it has passed it
            Swap(i);
            // One exchange per call, since Swap sorts the list that this loop walks.
            return;
        }
    }
}

void HorizontalCardHolder::Swap(int index)
{
    if (DisableSwapping) {
        for (const Ref<Card>& card : cardsInHand)
            if (card && card->cardVisual)
                card->cardVisual->ForceCanvasNotOverride();
        return;
    }
    if (!selectedCard || index < 0 || index >= HandCount() || !cardsInHand[std::size_t(index)])
        return;
    Card& other = *cardsInHand[std::size_t(index)];
    // The cards change slots while the slots keep their order.
    SceneObject* slot = selectedCard->Object().Parent();
    SceneObject* otherSlot = other.Object().Parent();
    if (!slot || !otherSlot || slot == otherSlot)
        return;
    other.Object().SetParent(slot, false);
    other.Object().SetLocalPosition({});
    selectedCard->Object().SetParent(otherSlot, true);  // it goes on following the finger

    // Both cards have their new slots by now. If the dragged one went from slot 1 to 2, the other
    // is in 1 and gets 1; the opposite way it gets -1.
    if (other.cardVisual)
        other.cardVisual->Swap(other.ParentIndex() > selectedCard->ParentIndex() ? -1 : 1);
    // Restores the order by slots that Holder promises, and it has to come before the pictures
    // update their index.
    std::ranges::sort(cardsInHand, {}, [](const Ref<Card>& card) { return card ? card->ParentIndex() : 0; });
    for (const Ref<Card>& card : cardsInHand)
        if (card && card->cardVisual)
            card->cardVisual->UpdateIndex();
}

void HorizontalCardHolder::CardPointerEnter(Card& card)
{
    hoveredCard = &card;
}

void HorizontalCardHolder::CardPointerExit(Card&)
{
    hoveredCard = nullptr;
}

// -- interface

engine::RectTransform* HorizontalCardHolder::UITransform() const
{
    return CardParent().Rect();
}

void HorizontalCardHolder::OnPointerEnter(engine::PointerEvent&)
{
    InputManager::onUIElementHover.Enter(this);
}

void HorizontalCardHolder::OnPointerExit(engine::PointerEvent&)
{
    InputManager::onUIElementHover.Exit(this);
}

bool HorizontalCardHolder::SetAsInputTarget()
{
    const Ref<Shop>& shop = GameEvents::ActiveShop.Current();
    // While a shop is open, no row but the shop itself may take the pointer.
    if (shop && dynamic_cast<const HorizontalCardHolder*>(shop.Get()) != this)
        return false;
    InputManager* input = InputManager::Instance();
    if (!input)
        return false;
    const auto isThere = [](const Ref<Card>& card) { return card && card->VerifyMove(); };  // not sold or chosen
    if (const auto first = std::ranges::find_if(cardsInHand, isThere); first != cardsInHand.end())
        return input->MovePointerTo(&(*first)->Object());
    // With no card left to point at, the pointer goes to the player's card holder, if there is
    // one.
    const Player* player = Scrumble::Instance().Player();
    return player && player->cardHolder && input->MovePointerTo(player->cardHolder.Get());
}

}  // namespace Scrumble
