#pragma once

#include "game/cards/CardVisual.h"

namespace Scrumble {

/// The picture of a tool, with the trait that it gives.
class DogWashVisual final : public CardVisual {
public:
    Ref<engine::Image> pamperIcon;

    void InitialiseVisuals(Card& card) override;
};

}  // namespace Scrumble
