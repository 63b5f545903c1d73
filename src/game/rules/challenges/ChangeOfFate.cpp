/*
 * Listens for dogs about to spawn and adds one random trait to the record that the event carries.
 * This happens before the dog is in the yard, so it arrives with the trait.
 */
#include "game/catalogue/CardData.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/rules/Challenge.h"
#include "game/yard/Spawning.h"

namespace Scrumble {

/// Whoever comes into the yard has a new trait.
class ChangeOfFate final : public Challenge, public ICardComponentKeywords {
public:
    int CardTarget() const override { return 10; }
    std::vector<std::string> Keywords() const override { return {"goodtraits", "badtraits"}; }

protected:
    void OnChallengeStart() override { GameEvents::AddListener(this, &ChangeOfFate::GiveRandomTrait); }

private:
    void GiveRandomTrait(Spawning::PreSpawnEvent& event)
    {
        CardData& dog = *event.CardData;
        if (!IsDog(&dog))
            return;
        std::vector<std::string> traits = Constants::Traits::AllBehaviourKeys();
        // Works on a local list. Fostered is never given, and a trait the dog already has is left
        // out so that the new one really is new. A dog that has all the others gets nothing.
        std::erase_if(traits, [&](const std::string& trait) {
            return trait == Constants::Traits::Fostered || dog.HasTrait(trait);
        });
        if (!traits.empty())
            dog.AddBehaviour(Instance().RandomItem(traits));
    }
};

DEFINE_CLASS(ChangeOfFate)

}  // namespace Scrumble
