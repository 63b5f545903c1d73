/*
 * Reacts to opened crates that held a dog by handing out a random trainer card.
 */
#include "game/tags/DogTag.h"
#include "game/yard/traits/Crated.h"

namespace Scrumble::DogTags {

/// Each crate that opens gives you a Fostered trainer card.
class WellTrained final : public DogTag {
    void OnTagStart() override { Listen(&WellTrained::OnUncrated); }

    void OnUncrated(Crated::Event::OnUncrated& crate)
    {
        if (!IsDog(crate.YardEntity.Get()))
            return;
        Jangle();
        // The pick can come back empty; the jangle has sounded by then.
        const CardDataPtr trainer = TrainerCards().Random();
        if (!trainer)
            return;
        // Fostered goes on a copy, not on the picked trainer's record.
        const CardDataPtr reward = trainer->Copy();
        reward->AddBehaviour(Constants::Traits::Fostered);
        GiveCard(reward);
    }
};

DEFINE_TAG(WellTrained)

}  // namespace Scrumble::DogTags
