#pragma once

#include <memory>

namespace Scrumble {

class Card;
class CardData;
class ICardEntity;

/// How a card is drawn: as a card, as the body that it becomes in the yard, or not at all.
enum class EntityVisualState { Card = 0, Yard = 1, Hidden = 2 };

// What a part of a card's picture may be, to hear what happens to the card. `ICardVisual` reaches switched-off objects
// too, the others only active ones.

class ICardVisual {
public:
    virtual ~ICardVisual() = default;
    /// The card was drawn anew: take over whatever it says.
    virtual void VisualiseCard(Card& card) = 0;
    virtual void SetVisualState(EntityVisualState state) = 0;
};

/// Shows a record, whether or not there is a card for it: icons, and what a dog wears.
class ICardDataVisual {
public:
    virtual ~ICardDataVisual() = default;
    virtual void VisualiseData(std::shared_ptr<CardData> cardData) = 0;
};

/// The same for a body in the yard.
class ICardEntityVisual {
public:
    virtual ~ICardEntityVisual() = default;
    virtual void VisualiseEntity(const ICardEntity& entity) = 0;
    virtual void SetVisualState(EntityVisualState state) = 0;
};

class ICardVisualJangle {
public:
    virtual ~ICardVisualJangle() = default;
    virtual void Jangle(Card& card) = 0;
};

class ICardVisualPointer {
public:
    virtual ~ICardVisualPointer() = default;
    virtual void PointerEnter(Card& card) = 0;
    virtual void PointerExit(Card& card) = 0;
};

class ICardVisualSelect {
public:
    virtual ~ICardVisualSelect() = default;
    virtual void PointerUp(Card& card, bool longPress) = 0;
    virtual void PointerDown(Card& card) = 0;
};

class ICardVisualDrag {
public:
    virtual ~ICardVisualDrag() = default;
    virtual void BeginDrag(Card& card) = 0;
    virtual void EndDrag(Card& card) = 0;
};

}  // namespace Scrumble
