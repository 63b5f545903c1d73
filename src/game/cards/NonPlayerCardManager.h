#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "foundation/Events.h"
#include "game/Engine.h"
#include "game/interface/IRaycaster.h"
#include "game/run/Promise.h"

namespace engine {
class Sequence;
}

namespace Scrumble {

class Card;
class CardData;
class TemporaryCardData;
class VisualCardsHandler;
class YardEntity;
enum class Pile;
using CardDataPtr = std::shared_ptr<CardData>;

/// Moves cards that are in no row: thrown into the yard by a tag, shown and put into a pile, taken from the hand and
/// given back. Each gets a temporary card, which ends with its move.
///
///     NonPlayerCardManager::Instance()->PlayTemporaryCard(record, this);            // flies in and becomes a dog
///     NonPlayerCardManager::Instance()->CenterAndAddToDeck(record, {}, false, 0.5f);  // shown, then on the draw pile
///
/// Every call returns at once. `end` calls come when the card has arrived.
class NonPlayerCardManager : public engine::Component, public Tamsel::IEventOrigin, public IRaycaster {
public:
    using CardCall = std::function<void(Card&)>;
    using OriginCall = std::function<void(Card&, Tamsel::IEventOrigin*)>;
    using Place = std::optional<Vector3>;

    // -- set by the scene
    Ref<Template> slotTemplate;
    Ref<VisualCardsHandler> visualCardsHandler;
    Ref<SceneObject> DefaultCardStart, DefaultCardEnd;
    Ref<SceneObject> SideCardPosition, ChallengeCardPosition, CenterFocusTransform;
    Ref<SceneObject> Deck, DeckRevealNear, DeckRevealFar;
    /// Each frame: the first temporary card that a gamepad may choose, or null.
    Event<SceneObject*> onFocusableTempCards;

    static NonPlayerCardManager* Instance() { return instance_.Get(); }
    static inline bool SecretTunnelActive = false;
    static void ResetStatics();

    static Vector3 DeckPosition();
    static Vector3 DeckRevealPositionFar();
    static Vector3 DeckRevealPositionClose();
    Vector3 CenterFocusPosition() const;
    /// Somewhere around this place, so that several cards don't hide each other.
    static Vector3 Near(const Ref<SceneObject>& place);
    /// The card stays beside the yard, where it can be asked what it does.
    static void KeepInView(Card& card);
    /// Whatever flies by itself is seen in front of an open shop, too.
    static void ShowInFront(Card& card);

    /// A card that was in the air when the run was saved, thrown by a trait like the one of then.
    void LandAgain(const CardDataPtr& record, Vector3 place, std::string_view sender, bool isFromPile);

    using RecordCall = std::function<void(const CardDataPtr&)>;
    /// Several things with a pause between them. Each call begins one, which has a promise of its own from then on.
    static Task<void> OneByOne(std::vector<PromisePtr> promises, double seconds, RecordCall begin);
    /// The same for cards that come into the run.
    void BringOneByOne(const std::vector<CardDataPtr>& records, Pile pile, double seconds, RecordCall bring);

    // -- temporary cards
    /// Finds the one that shows this record, or makes it; true for a new one, which starts there.
    bool GetTemporaryCard(CardDataPtr record, Card*& card, Place start = {});
    Card* GetTemporaryCard(CardDataPtr record, Place start);
    bool DestroyTemporaryCard(Card* card);
    bool IsTemporaryCard(const Card* card) const;
    bool TryFindTemporaryCard(const std::function<bool(const Card&)>& predicate, Card*& card) const;
    void FindTemporaryCards(const std::function<bool(const Card&)>& predicate, std::vector<Ref<Card>>& cards) const;
    /// For a little play with the card of this id, wherever it is: the one on the screen, or a new one for a record in
    /// a pile, which the play has to remove. Null if there is no such card.
    TemporaryCardData* GetTempCard(int id);
    /// The gamepad's focus: the next of them, or the hand.
    void SetAsInputTarget();

    // -- into the yard
    /// A copy of the record.
    Card* PlayCard(CardDataPtr record, Vector3 start, Vector3 end, Tamsel::IEventOrigin* origin);
    /// A card of the draw pile: it lands, and is discarded as if the player had played it.
    Card* PlayFromPile(const CardDataPtr& record, Vector3 end, Tamsel::IEventOrigin* origin);
    /// The record itself. What it does on arrival is `DefaultCardCallback`, unless told otherwise.
    Card* PlayTemporaryCard(CardDataPtr record, Tamsel::IEventOrigin* origin = nullptr, Place start = {},
                            Place end = {}, OriginCall callback = {}, float duration = 1, bool appearRevealed = true);
    /// Becomes the body that the card stands for.
    void DefaultCardCallback(Card& card, Tamsel::IEventOrigin* origin);
    /// A body without a card, at once. `usingPack` is handed on, and nobody reads it.
    YardEntity* PlayEntity(CardDataPtr record, Vector3 start, bool usingPack = false);

    // -- shown. Without an end call of its own a shown card is played too.
    Card* ShowCard(CardDataPtr record, Tamsel::IEventOrigin* origin, Place start = {}, Place end = {},
                   float duration = 1, CardCall callback = {});
    void MoveCardTo(Card& card, Vector3 end, CardCall callback, float duration);
    /// Without a call it is played.
    void MoveCardTo(Card& card, Vector3 end, Tamsel::IEventOrigin* origin, OriginCall callback, float duration);
    void MoveCardSequence(Card& card, Vector3 end, CardCall callback, float duration, float delay, bool reveal);
    // Copies of cards, turned over beside the deck.
    Card* RevealFromDeck(CardDataPtr record, float duration, float delay, CardCall callback);
    Card* RevealFromDeckClose(CardDataPtr record, float duration, float delay, CardCall callback);
    std::vector<Ref<Card>> RevealFromDeckClose(const std::vector<CardDataPtr>& records, float duration, float delay,
                                               CardCall callback);

    // -- into a pile
    void ShowCardAndAddToDeck(CardDataPtr record, Place start = {});
    void CenterAndAddToDeck(CardDataPtr record, CardCall callback, bool discardPile, float duration);
    /// This card itself flies straight onto the pile.
    void AddCardToDeck(Card* card, CardCall callback, Pile pile, float duration);
    /// A card of this record starts here and shows itself in the middle first.
    void AddCardToDeck(Vector3 from, CardDataPtr record, CardCall callback, bool discardPile, float duration);
    /// So does a temporary card that starts where this one is, which stays.
    void AddCardToDeck(Card* existingCard, CardCall callback, bool discardPile, float duration);
    /// And out of the run.
    Task<void> VisuallyRemoveCardFromDeck(CardDataPtr record);

    // -- changes of a card in the deck, shown: out, changed there, and back to the start, some 3 s in all. They last
    // for the rest of the run. Traits that change at a time share a picture of the card; a new size has its own.

    /// One keyword after the other; then comes the callback.
    Task<void> AddTraitToCardInDeckEffect(CardDataPtr record, Vector3 start, Vector3 end,
                                          std::vector<std::string> keywords, std::function<void()> callback = {});
    Task<void> RemoveTraitToCardInDeckEffect(CardDataPtr record, Vector3 start, Vector3 end, std::string keyword);
    /// To the next size, but not beyond `largest`.
    Task<void> PromoteCardInDeckEffect(CardDataPtr record, Vector3 start, Vector3 end, int largest);
    /// Looks, body and keywords of another card. The one in the deck changes when it is back.
    Task<void> ConvertToCardDeckEffect(CardDataPtr record, Vector3 start, Vector3 end, CardDataPtr newRecord);
    /// For whoever sends a card off from deck or hand: what others are just changing about it has changed now. One that
    /// is drawn changes in the hand when its time comes.
    static void EndEdits(const CardDataPtr& record);

    // -- with a card of the hand; nothing for null
    void AutoPlayFromHand(Card* cardInHand, Tamsel::IEventOrigin* origin, float duration);
    /// Nothing for one that is leaving already, and the callback won't come.
    void DiscardCardFromHand(Card* cardInHand, Tamsel::IEventOrigin* origin, Vector3 end, CardCall callback,
                             float duration);
    /// Changed beside the hand, and given back. What else happens when it changes is for `then`.
    Task<void> ModifyCardDataInHand(Ref<Card> cardInHand, Promise::Change change, std::function<void()> then = {});
    void ModifyCardInHand(Card* cardInHand, CardCall callback, float moveDuration);

protected:
    void OnCreate() override;
    void OnFrame(float seconds) override;

private:
    static Task<void> Fly(Ref<Card> card, Vector3 place);
    Task<void> CenterThenDeck(Ref<Card> card, CardCall callback, bool discardPile, float duration);
    Card* Reveal(CardDataPtr record, Vector3 place, float duration, float delay, CardCall callback);
    Card* MakeCard(CardDataPtr record);

    /// `meanwhile` runs while the card is out of the deck. So does the change, unless it comes at the end.
    Task<void> ShowDeckEdit(Ref<Card> card, Vector3 start, Vector3 end, PromisePtr edit,
                            std::function<void()> meanwhile = {}, bool atEnd = false);

    struct DeckEdit {
        Ref<Card> shown;
        CardDataPtr record;
    };
    std::vector<DeckEdit> deckEdits_;
    std::vector<Ref<Card>> temporaryCards_;
    std::vector<std::shared_ptr<TemporaryCardData>> plays_;  ///< also those to be used again
    static inline Ref<NonPlayerCardManager> instance_;
};

/// Steps for the sequences that move cards.
namespace SequenceExtensions {
engine::Sequence& MoveCardTo(engine::Sequence& sequence, Card& card, Vector3 position, float duration);
engine::Sequence& FlipCard(engine::Sequence& sequence, Card& card);
}  // namespace SequenceExtensions

}  // namespace Scrumble
