#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Meeting a goal turns Extra Good dogs up to 5 in the yard into 6s.
class NewDogNewTrick final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnGoalCompleted, &NewDogNewTrick::OnGoal); }

    void OnGoal()
    {
        const auto young = Dogs().Sized(Constants::ACE_SIZE, 5).With(Constants::Traits::ExtraGood);
        if (young.empty())
            return;
        Jangle();
        PromoteAfterwards(young, 6);
    }
};

DEFINE_TAG(NewDogNewTrick)

}  // namespace Scrumble::DogTags
