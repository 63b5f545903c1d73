#pragma once

#include "game/rules/DeckBehaviour.h"

namespace Scrumble {

/// Everything at the pet shop is free; the door costs more each time.
class GamesAsAService final : public DeckBehaviour {
public:
    int NumberOfShopOpens = 0;

    /// What the next visit costs; false where the door is open to all.
    static bool ShopCostOverride(int& cost);

    void OnGameContinue() override;
    void Describe(Fields& f) override;

private:
    void OnShopOpened(Ref<Shop> shop);
};

}  // namespace Scrumble
