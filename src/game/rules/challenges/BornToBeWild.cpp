/*
 * Blocks the trainers by holding their switch from the start of the challenge, so there is no undo
 * to write here.
 */
#include "game/rules/Challenge.h"
#include "game/yard/items/Trainer.h"

namespace Scrumble {

/// Trainer items do nothing.
class BornToBeWild final : public Challenge, public ICardComponentKeywords {
public:
    int CardTarget() const override { return 10; }
    std::vector<std::string> Keywords() const override { return {"Merge Order"}; }

protected:
    void OnChallengeStart() override { Hold(Trainer::BlockTrainers); }
};

DEFINE_CLASS(BornToBeWild)

}  // namespace Scrumble
