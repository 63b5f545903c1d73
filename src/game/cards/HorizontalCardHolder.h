#pragma once

#include <vector>

#include "engine/interface/PointerEvent.h"
#include "engine/tasks/Task.h"
#include "foundation/Events.h"
#include "foundation/input/IInputTarget.h"
#include "game/cards/Holder.h"
#include "game/interface/IUIElement.h"

namespace Scrumble {

class CardData;
class CardDropZone;
class DeckAsset;
class ICardEntity;
class VisualCardsHandler;
enum class Pile;
using CardDataPtr = std::shared_ptr<CardData>;
using DeckAssetPtr = std::shared_ptr<DeckAsset>;

/// A row of cards: the player's hand, the tags, the offers of a shop.
///
/// It mirrors a deck. Every record of the row is in the deck as well, and what leaves the deck leaves the row. Whoever
/// derives from it changes how cards are drawn, added and let go of. The usual hooks are the row's own steps, which run
/// only where a derived class calls them: `OnStart` loads the deck and fills the hand, `OnFrame` lets a dragged card
/// change places with its neighbours, `OnLateFrame` runs the behaviours beside the row.
class HorizontalCardHolder : public Holder,
                             public engine::IPointerEnter,
                             public engine::IPointerExit,
                             public IUIElement,
                             public Tamsel::IInputTarget,
                             public Tamsel::IEventOrigin {
public:
    // -- set by the scene
    DeckAssetPtr BaseDeckAsset;
    Ref<Template> slotTemplate;
    Ref<VisualCardsHandler> visualCardsHandler;
    Ref<SceneObject> cardParent;  ///< where slots are made; none: here
    Ref<Scrumble::CardDropZone> cardDropZone;
    Ref<SceneObject> DrawTransform;  ///< where a drawn card comes into view
    int handSize = 3;
    bool tweenCardReturn = true;
    bool DisableSwapping = false;

    // -- state
    Ref<Card> selectedCard;  ///< the one that is dragged
    Ref<Card> hoveredCard;
    std::vector<CardDataPtr> DrawPile;

    bool EmptyDraw() const { return DrawPile.empty(); }
    virtual bool HandIsFull() const { return false; }
    /// Its cards can't be touched for now.
    virtual bool IsLocked() const { return false; }
    SceneObject& CardParent() const;
    Scrumble::CardDropZone* CardDropZone() const { return cardDropZone.Get(); }
    void SetCardDropZone(Scrumble::CardDropZone* zone);

    // -- loading and drawing
    void LoadDeck(DeckAssetPtr asset);
    virtual void DrawHand();
    virtual Task<void> DrawToHandSize();
    virtual Task<void> DrawCardAmount(int amount);
    /// -1 for a random one. Null if the pile is empty.
    virtual Card* DrawCard(int drawIndex);
    virtual Card* DrawCard(CardDataPtr cardToAdd);
    Card* DrawCardByID(int id);
    /// Whether there is something to draw; tells the failure if not. Null stands for the row's own draw pile.
    virtual bool AttemptDraw(const std::vector<CardDataPtr>* drawPile = nullptr,
                             Tamsel::IEventOrigin* origin = nullptr);

    // -- adding
    virtual Card* AddCardToHand(CardDataPtr cardData);
    virtual void AddCardToDraw(CardDataPtr cardData);
    virtual void AddCardToDiscard(Card* card, Tamsel::IEventOrigin* origin);
    virtual void AddCardToDiscard(CardDataPtr cardData, Tamsel::IEventOrigin* origin);
    virtual void AddToPile(Card* card, Pile pile);
    virtual void AddToPile(CardDataPtr cardData, Pile pile);
    void AddEntity(ICardEntity& entity) override;
    /// Without a word, if it isn't there yet.
    void AddCardToDeckAsset(const CardDataPtr& cardData);
    /// A card on its way can have left the deck by the time it arrives.
    bool IsInDeckAsset(const CardData& record) const;

    // -- finding, by the id of the record
    virtual bool TryFindCard(int id, Card*& card) const;
    virtual bool TryFindCardData(int id, CardDataPtr& cardData) const;
    /// Also says which pile has it. Whatever only the deck knows counts as discarded.
    virtual bool TryFindEntity(int id, Ref<ICardEntity>& entity, Pile& pile) const;
    bool InHand(const Card* card) const;

    // -- removing
    /// The card lives on until the end of the frame, marked by `flagAsDestroyed`.
    virtual void RemoveCardFromHand(Card* cardToRemove);
    virtual void RemoveFromPile(ICardEntity& entity, Pile pile);
    void RemoveEntity(ICardEntity& entity) override;
    /// If the card is held, the finger is free for another one from now on. The card itself stays where it is.
    void FreeFinger(Card& card);
    virtual void ClearDeck();
    void ClearHand();
    void ClearDraw() { DrawPile.clear(); }

    /// What it looks like, and how it is held, may depend on where it is.
    virtual void UpdateLook(Card& card) {}

    /// For rows from which the player picks a card by pressing it.
    virtual void SelectPeekCard(Card& card) {}

    // -- interface
    engine::RectTransform* UITransform() const override;
    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;
    bool SetAsInputTarget() override;
    void TriggerAsInputTarget() { SetAsInputTarget(); }

protected:
    void OnStart() override;
    void OnFrame(float seconds) override;

    /// In which its cards lie one after the other.
    virtual Vector2 Direction() const { return {1, 0}; }
    virtual void OnDeckAssetUpdate();
    virtual void BeginDrag(Card& card);
    /// The finger has put the card down. False if that means nothing there: then it goes back to its place, as do all
    /// cards that an interruption takes out of the hand.
    virtual bool PutDown(Card& card) { return false; }
    virtual void GoBack(Card& card);
    virtual void CardPointerEnter(Card& card);
    virtual void CardPointerExit(Card& card);
    /// Exchanges the dragged card with another one.
    virtual void Swap(int index);

    /// A slot with a card in it, which is in no list yet.
    Card* CreateCard(CardDataPtr cardToAdd);
    /// While a card is held, touches reach what lies below the cards.
    void UpdateTouches();
    void RebuildLayout();

private:
    void EndDrag(Card& card, bool isPutDown);
    void UpdateSwapping();

    engine::Subscription deckSubscription_;
};

}  // namespace Scrumble
