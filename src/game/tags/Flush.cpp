#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// A shuffle with 5 dogs of one trait in the yard puts them in your deck, Fostered. Works once.
class Flush final : public DogTag {
    static constexpr std::size_t kDogs = 5;

    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &Flush::OnShuffle); }

    void OnShuffle()
    {
        if (done_)
            return;
        // In the order in which the traits are met first.
        std::vector<std::pair<std::string, Selection<Ref<YardEntity>>>> groups;
        for (const Ref<YardEntity>& dog : Dogs())
            for (const std::string& keyword : dog->EntityData()->Behaviours()) {
                auto group = std::ranges::find(groups, keyword, [](const auto& one) { return one.first; });
                if (group == groups.end())
                    group = groups.insert(group, {keyword, {}});
                group->second.push_back(dog);
            }
        const auto flush = std::ranges::find_if(groups, [](const auto& one) { return one.second.size() >= kDogs; });
        if (flush == groups.end())
            return;
        done_ = true;
        Jangle();
        for (const Ref<YardEntity>& dog : flush->second.First(kDogs))
            PutIntoDeck(*dog);
    }
    static void PutIntoDeck(YardEntity& dog)
    {
        const CardDataPtr record = dog.CreateCopy();
        record->AddBehaviour(Constants::Traits::Fostered);
        NonPlayerCardManager::Instance()->ShowCardAndAddToDeck(record, dog.Object().Position());
        YardEntity::DestroyYardEntity(&dog);
    }

    bool done_ = false;
};

DEFINE_TAG(Flush)

}  // namespace Scrumble::DogTags
