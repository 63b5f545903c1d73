#pragma once

#include <utility>

#include "game/catalogue/CardData.h"
#include "game/catalogue/Selection.h"
#include "game/run/Promise.h"

namespace Scrumble {

/// A card of the deck, for whoever chooses one. What changes it there takes seconds, and others choose meanwhile: so it
/// reads as it will be when all of them are through with it. Handed on, it is the record itself.
///
///     if (const CardToBe dog = CardToBe::InPiles().Dogs().Without("Sleepy").Random())
///         mover.AddTraitToCardInDeckEffect(dog, ...);
///
/// Null if it is about to leave the deck.
class CardToBe {
public:
    CardToBe() = default;
    explicit CardToBe(CardDataPtr record) : record_(std::move(record)), later_(Promise::AsItWillBe(record_)) {}
    static Selection<CardToBe> InDeck();  ///< wherever they are
    static Selection<CardToBe> InDrawPile();
    static Selection<CardToBe> InPiles();  ///< those of the draw pile, then those of the discard pile

    explicit operator bool() const { return later_ != nullptr; }
    const CardData& operator*() const { return *later_; }
    const CardData* operator->() const { return later_.get(); }
    operator const CardDataPtr&() const { return record_; }

private:
    CardDataPtr record_, later_;
};

}  // namespace Scrumble
