#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/cards/IEntityHolder.h"

namespace Scrumble {

class Card;
class Holder;

/// A component beside a holder that arranges or links its cards, once a frame.
class IHolderBehaviour {
public:
    virtual ~IHolderBehaviour() = default;
    virtual void UpdateBehaviour(Holder& holder) = 0;
};

/// Base of everything that holds cards on the screen.
class Holder : public engine::Component, public IEntityHolder {
public:
    enum class OrientationType { Horizontal = 0, Vertical = 1 };

    OrientationType orientation = OrientationType::Horizontal;
    /// In the order of their slots. A card on its way out is gone from here, yet lives on until the end of the frame.
    std::vector<Ref<Card>> cardsInHand;

    OrientationType Orientation() const { return orientation; }
    const std::vector<Ref<Card>>& CardsInHand() const { return cardsInHand; }
    const std::vector<Ref<Card>>& Hand() const { return cardsInHand; }
    bool OutOfCards() const { return cardsInHand.empty(); }
    int HandCount() const { return int(cardsInHand.size()); }
    int ValidHandCount() const;  ///< without those that were played already

protected:
    void OnCreate() override;
    void OnLateFrame(float seconds) override;

private:
    std::vector<IHolderBehaviour*> holderBehaviours_;  // components of the same object
};

}  // namespace Scrumble
