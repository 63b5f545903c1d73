#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs without traits become Timid and Extra Good. It looks at them when all others have given theirs.
class Cautious final : public DogTag {
    void OnTagStart() override
    {
        if (!IsContinued())  // who was washed since must not get them back
            Frighten(Dogs());
        Listen(&Cautious::BeforeSpawn);
        Listen(GameEvents::OnMerge, &Cautious::OnMerge, ToPromote);
    }
    void BeforeSpawn(Spawning::PreSpawnLateEvent& spawn)
    {
        if (!IsDog(spawn.CardData.get()) || !IsPlain(*spawn.CardData))
            return;
        Jangle();
        spawn.CardData->AddBehaviour(Traits());
    }
    void OnMerge(const MergeEventPtr& merge) { Frighten(merge->Results().Dogs()); }

    void Frighten(const Selection<Ref<YardEntity>>& dogs)
    {
        for (const Ref<YardEntity>& dog : dogs.Where(IsPlain)) {
            Jangle();
            for (const std::string& trait : Traits())
                dog->AddTrait(trait);
        }
    }
    static bool IsPlain(const ICardEntity& dog) { return dog.EntityData()->Behaviours().empty(); }
    static std::vector<std::string> Traits() { return {Constants::Traits::Timid, Constants::Traits::ExtraGood}; }
};

DEFINE_TAG(Cautious)

}  // namespace Scrumble::DogTags
