#include "game/tags/DogTag.h"
#include "game/yard/items/Rock.h"

namespace Scrumble {

/// When a Rock leaves the yard, a Cool dog with every good trait joins your deck.
class HiddenGem final : public DogTag {
    void OnStep(float) override
    {
        if (Instance().IsPaused())
            return;
        int rocks = 0, largest = 1;
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities()) {
            if (!entity || entity->IsDestroyed())
                continue;
            rocks += IsType<Rock>(entity.Get());
            largest = std::max(largest, entity->Size());
        }
        if (std::exchange(rocks_, rocks) > rocks)
            GiveGem(largest);
    }
    void GiveGem(int largest)
    {
        const int size = Instance().RandomInt(largest - 3, largest);
        std::vector<std::string> traits = Constants::Traits::GoodBehaviourKeys();
        traits.emplace_back(Constants::Traits::Cool);
        Jangle();
        GrantCards({CardData::ForDog(std::max(size, Constants::ACE_SIZE), traits)});
    }

    int rocks_ = 0;
};

DEFINE_TAG(HiddenGem)

}  // namespace Scrumble
