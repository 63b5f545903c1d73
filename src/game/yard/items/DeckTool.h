#pragma once

#include "game/yard/items/Trainer.h"

namespace Scrumble {

/// Lets the player choose a card of the deck, in its first frame in the yard. Dogs don't mind it.
class DeckTool : public Trainer {
public:
    Color TooltipBackgroundColour() const override;
    Color TooltipBorderColour() const override;
    SpritePtr TooltipOuter() const override { return NonDogEntity::TooltipOuter(); }
    void OnDogCollisionEnter(YardEntity& dog) final {}

protected:
    /// Ends when the player has chosen, or doesn't want to.
    virtual Task<> Choose() = 0;
    virtual const char* BackgroundKey() const = 0;
    virtual const char* BorderKey() const = 0;
    void OnStart() final;
    void OnContactBegin(const engine::Contact&) final {}

private:
    Task<> Work();
};

}  // namespace Scrumble
