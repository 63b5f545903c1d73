/*
 * Gives the deck a lasting version of a Fostered card that gets removed, at most once per goal.
 * freshGoal_ is set at the start and on each completed goal, and the first matching card uses it
 * up.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// The first Fostered card you play each goal joins your deck for good.
class Adopter final : public DogTag {
    void Remember(Memory& memory) override { memory("adopter", freshGoal_); }

    void OnTagStart() override
    {
        freshGoal_ = true;
        Listen(GameEvents::OnGoalCompleted, &Adopter::OnGoal);
        Listen(GameEvents::OnFosteredCardRemoved, &Adopter::OnFosteredCard);
    }
    void OnGoal() { freshGoal_ = true; }
    void OnFosteredCard(Ref<Card> card)
    {
        // The exchange stands last, so a null card or one without Fostered leaves the chance
        // unspent.
        if (!card || !card->Data()->HasTrait(Constants::Traits::Fostered) || !std::exchange(freshGoal_, false))
            return;
        Jangle();
        const CardDataPtr record = card->Data()->Copy();
        record->RemoveBehaviour(Constants::Traits::Fostered);
        NonPlayerCardManager::Instance()->CenterAndAddToDeck(record, {}, true, 0.5f);
    }

    bool freshGoal_ = true;
};

DEFINE_TAG(Adopter)

}  // namespace Scrumble::DogTags
