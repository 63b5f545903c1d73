#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// When a Rock leaves the yard, a Cool dog with every good trait joins your deck.
class HiddenGem final : public DogTag {
    void OnStep(float) override
    {
        if (Instance().IsPaused())
            return;
        const auto hasLeft = [](const Ref<YardEntity>& rock) { return !rock || rock->IsDestroyed(); };
        if (std::ranges::any_of(std::exchange(rocks_, Rocks()), hasLeft))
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

    Selection<Ref<YardEntity>> rocks_;  // at the last step
};

DEFINE_TAG(HiddenGem)

}  // namespace Scrumble::DogTags
