/*
 * Holds the yard's switch for natural merges from the start of the challenge, which has a target
 * of ten cards.
 */
#include "game/rules/Challenge.h"

namespace Scrumble {

/// Only equals merge.
class QueueEtiquette final : public Challenge, public ICardComponentKeywords {
public:
    int CardTarget() const override { return 10; }
    std::vector<std::string> Keywords() const override { return {"Merge Order"}; }

protected:
    void OnChallengeStart() override { Hold(YardEntity::NaturalMergesOnly); }
};

DEFINE_CLASS(QueueEtiquette)

}  // namespace Scrumble
