#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// When a Rock leaves the yard, a Cool dog with every good trait joins your deck.
class HiddenGem final : public DogTag {
    void OnStep(float) override
    {
        if (Instance().IsPaused())
            return;
        const std::size_t rocks = Rocks().size();
        if (std::exchange(rocks_, rocks) > rocks)
            GiveGem();
    }
    void GiveGem()
    {
        int largest = Constants::ACE_SIZE;
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
            if (entity && !entity->IsDestroyed())
                largest = std::max(largest, entity->Size());
        const int size = Instance().RandomInt(largest - 3, largest);
        std::vector<std::string> traits = Constants::Traits::GoodBehaviourKeys();
        traits.emplace_back(Constants::Traits::Cool);
        Jangle();
        GrantCards({CardData::ForDog(std::max(size, Constants::ACE_SIZE), traits)});
    }

    std::size_t rocks_ = 0;
};

DEFINE_TAG(HiddenGem)

}  // namespace Scrumble::DogTags
