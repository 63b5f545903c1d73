#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle adds a Fostered trainer card to your deck.
class TreatBag final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &TreatBag::OnShuffle); }

    void OnShuffle()
    {
        const CardDataPtr trainer = TrainerCards().Random();
        if (!trainer)
            return;
        const CardDataPtr treat = trainer->Copy();
        treat->AddBehaviour(Constants::Traits::Fostered);
        Jangle();
        NonPlayerCardManager::Instance()->ShowCardAndAddToDeck(treat, Object().Position());
    }
};

DEFINE_TAG(TreatBag)

}  // namespace Scrumble::DogTags
