#pragma once

#include "foundation/Events.h"
#include "game/catalogue/HandToCome.h"
#include "game/catalogue/ICardEntity.h"

namespace Scrumble {

class Card;
class HorizontalCardHolder;

/// The piles of a row of cards.
enum class Pile { Discard = 0, Draw = 1, Hand = 2 };

/// What a row of cards tells of its cards. Each kind is posted on the bus as a class of its own.
class CardEvents : public Tamsel::IEvent {
public:
    using Row = Ref<HorizontalCardHolder>;
    using Cause = Ref<Tamsel::IEventOrigin>;

    /// Numbered otherwise than `Pile`.
    enum class PileType { Draw = 0, Hand = 1, Discard = 2 };

    class DrawSuccess;
    class DrawFailure;
    class AddCard;
    class BeforeNewHand;
    class RemoveCard;
    class DiscardCard;

    Cause origin;  ///< what caused it; the row itself if nothing else did
    Row cardHolder;

    /// Whether it is about the player's own hand.
    bool PlayerDeck() const;

protected:
    explicit CardEvents(Row row) : CardEvents({}, std::move(row)) {}
    CardEvents(Cause origin, Row row);
};

/// A card came from the draw pile into the hand. The pile still holds it.
class CardEvents::DrawSuccess final : public CardEvents {
public:
    DrawSuccess(Row row, Ref<Card> card) : CardEvents(std::move(row)), card(std::move(card)) {}
    DrawSuccess(Cause origin, Row row, Ref<Card> card)
        : CardEvents(std::move(origin), std::move(row)), card(std::move(card))
    {
    }
    Ref<Card> card;
};

/// A card should be drawn, and the draw pile is empty.
class CardEvents::DrawFailure final : public CardEvents {
public:
    explicit DrawFailure(Row row) : CardEvents(std::move(row)) {}
    DrawFailure(Cause origin, Row row) : CardEvents(std::move(origin), std::move(row)) {}
};

class CardEvents::AddCard final : public CardEvents {
public:
    AddCard(Row row, Ref<ICardEntity> card, PileType pile)
        : CardEvents(std::move(row)), card(std::move(card)), pile(pile)
    {
    }
    AddCard(Cause origin, Row row, Ref<ICardEntity> card, PileType pile)
        : CardEvents(std::move(origin), std::move(row)), card(std::move(card)), pile(pile)
    {
    }
    Ref<ICardEntity> card;  ///< a `Card` in a hand, a record in a pile
    PileType pile;
};

/// Whoever posts it waits for all listeners before drawing. They can keep the hand from counting.
class CardEvents::BeforeNewHand final : public CardEvents, public HandToCome {
public:
    explicit BeforeNewHand(Row row, HandToCome hand = {kAll}) : BeforeNewHand({}, std::move(row), hand) {}
    BeforeNewHand(Cause origin, Row row, HandToCome hand = {kAll})
        : CardEvents(std::move(origin), std::move(row)), HandToCome(hand)
    {
    }
};

class CardEvents::RemoveCard final : public CardEvents {
public:
    explicit RemoveCard(Row row) : CardEvents(std::move(row)) {}
    RemoveCard(Cause origin, Row row) : CardEvents(std::move(origin), std::move(row)) {}
    Ref<ICardEntity> card;
    Pile pile = Pile::Discard;
};

class CardEvents::DiscardCard final : public CardEvents {
public:
    DiscardCard(Row row, Ref<ICardEntity> card) : CardEvents(std::move(row)), card(std::move(card)) {}
    DiscardCard(Cause origin, Row row, Ref<ICardEntity> card)
        : CardEvents(std::move(origin), std::move(row)), card(std::move(card))
    {
    }
    Ref<ICardEntity> card;
    bool aborted = false;  ///< a listener that sets it keeps the card where it is
};

}  // namespace Scrumble
