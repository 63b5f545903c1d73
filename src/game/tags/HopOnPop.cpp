#include "engine/physics/Contact.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each 6 you play makes the first dog it touches Miniature.
class HopOnPop final : public DogTag {
    void OnTagStart() override
    {
        Listen(&HopOnPop::OnSpawn);
        for (const Ref<YardEntity>& dog : Dogs())
            if (std::ranges::count(pops_, std::to_string(dog->EntityData()->IDName())) > 0)
                dog->Object().GetOrAdd<IsPop>();
    }
    void Remember(Memory& memory) override
    {
        pops_.clear();
        for (const Ref<YardEntity>& dog : Dogs())
            if (dog->Object().Get<IsPop>())
                pops_.push_back(std::to_string(dog->EntityData()->IDName()));
        memory("Hop On Pop", pops_);
    }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (IsPlayedByHand(spawn) && spawn.Entity->Size() == 6)
            spawn.Entity->Object().Add<IsPop>();
    }

    /// On the 6, until it touches somebody. Stays when the tag has left.
    class IsPop final : public Component {
        void OnContactBegin(const engine::Contact& contact) override
        {
            auto* dog = contact.object.Get<Dog>();
            if (!dog || IsDestroyed())
                return;
            dog->AddTrait(Constants::Traits::Miniature);
            Destroy();
        }
    };

    std::vector<std::string> pops_;  ///< ids of those who had touched nobody yet when the run was saved
};

DEFINE_TAG(HopOnPop)

}  // namespace Scrumble::DogTags
