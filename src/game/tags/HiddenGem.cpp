#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// When a Rock leaves the yard, a Cool dog with every good trait joins your deck.
class HiddenGem final : public DogTag {
    void OnStep(float) override
    {
        if (Instance().IsPaused())
            return;
        NoteWhoLeft();
        rocks_ = Rocks();
        if (std::exchange(isDue_, false))
            GiveGem();
    }
    /// The run may be saved before the next step.
    void Remember(Memory& memory) override
    {
        NoteWhoLeft();
        memory("Hidden Gem", isDue_);
    }
    void NoteWhoLeft()
    {
        isDue_ = isDue_ || std::ranges::any_of(rocks_, [](const auto& rock) { return !rock || rock->IsDestroyed(); });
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
    bool isDue_ = false;
};

DEFINE_TAG(HiddenGem)

}  // namespace Scrumble::DogTags
