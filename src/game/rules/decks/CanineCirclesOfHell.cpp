#include "game/common/Locator.h"
#include "game/rules/ChallengeManager.h"
#include "game/rules/DeckBehaviour.h"

namespace Scrumble {

/// One challenge after another, from the first card on.
class CanineCirclesOfHell final : public DeckBehaviour {
public:
    void OnGameContinue() override
    {
        if (ChallengeManager* challenges = ChallengeManager::Instance())
            challenges->PlayRandomChallenge();
    }
};

DEFINE_CLASS(CanineCirclesOfHell)

}  // namespace Scrumble
