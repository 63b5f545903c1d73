#pragma once

#include <vector>

#include "foundation/Events.h"
#include "game/yard/traits/Trait.h"

namespace Scrumble {
class Dog;

/// Merges with nobody until the player has drawn some new hands.
class Crated final : public Trait {
public:
    struct Event : Tamsel::IEvent {
        struct OnCrated;
        struct OnUncrated;
        Ref<Scrumble::YardEntity> YardEntity;
    };

    int unlocksAfterHandPlayed = 2;  ///< hands still to be drawn

    int UnlocksAfterHandsPlayed() const { return unlocksAfterHandPlayed; }
    /// Who touches that crate now, also while it opens.
    static std::vector<Dog*> TouchingDogs(const Scrumble::YardEntity& entity);
    /// No more than so many hands from now on.
    void SetCratedCountdownMax(int countdown);
    void ForceUnlocked();

    void OnTraitAdded() override;

protected:
    void Remember(Memory& memory) override;
    void OnStart() override;
    void OnDisable() override;

private:
    void CountHand();
    bool restored_ = false;
};

struct Crated::Event::OnCrated : Crated::Event {};
struct Crated::Event::OnUncrated : Crated::Event {};

}  // namespace Scrumble
