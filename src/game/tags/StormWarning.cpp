/*
 * Gathers the bad traits of a merge's parents, then gives them all to one randomly chosen dog.
 * Nothing jangles if there is no such trait or no dog to take it.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging hands the bad traits of both dogs to another dog.
class StormWarning final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &StormWarning::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        // A trait that both parents have is listed twice and added twice.
        std::vector<std::string> badTraits;
        for (const Ref<YardEntity>& parent : merge->Parents())
            for (const std::string& trait : parent->TraitKeywords())
                if (Constants::Traits::IsBad(trait))
                    badTraits.push_back(trait);
        // The dog that comes out of this merge can't be the one chosen.
        const auto others = Dogs().Where([&](const YardEntity& dog) { return &dog != merge->ResultingDog(); });
        const Ref<YardEntity> dog = badTraits.empty() ? nullptr : others.Random();
        if (!dog)
            return;
        Jangle();
        for (const std::string& trait : badTraits)
            dog->AddTrait(trait);
    }
};

DEFINE_TAG(StormWarning)

}  // namespace Scrumble::DogTags
