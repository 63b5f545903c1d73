#pragma once

#include "game/catalogue/DeckAsset.h"
#include "game/common/GameEvents.h"

namespace Scrumble {

/// The deck of a first run. It hears when a run begins, and leaves the cards as they are.
class FTUEDeckAsset final : public DeckAsset {
public:
    using DeckAsset::DeckAsset;

    void Initialise() override
    {
        loaded_ =
            GameEvents::PlayerDeckLoaded.AddListener([this](const DeckAssetPtr& deck) { OnPlayerDeckLoaded(deck); });
    }
    ~FTUEDeckAsset() override { loaded_.End(); }

private:
    void OnPlayerDeckLoaded(const DeckAssetPtr&) {}

    engine::Subscription loaded_;
};

}  // namespace Scrumble
