#include "game/tags/DogTag.h"
#include "game/yard/traits/Friendly.h"

namespace Scrumble::DogTags {

/// Friendly dogs jump twice as high.
class Excitable final : public DogTag {
    static constexpr float kHigher = 2;

    void OnTagStart() override
    {
        for (const Ref<YardEntity>& dog : Dogs())
            Excite(*dog);
        Listen(&Excitable::OnSpawn);
        Listen(GameEvents::OnMerge, &Excitable::OnMerge);
    }
    void OnTagDestroy() override
    {
        for (const Ref<Friendly>& friendly : excited_)
            if (friendly)
                friendly->jumpForce /= kHigher;
    }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (IsDog(spawn.Entity.Get()) && Excite(*spawn.Entity))
            Jangle();
    }
    void OnMerge(const MergeEventPtr& merge)
    {
        if (Dog* dog = merge->ResultingDog(); dog && Excite(*dog))
            Jangle();
    }
    /// Its own jump depends on its size, and it has that again once the tag has left.
    bool Excite(YardEntity& dog)
    {
        auto* friendly = dog.TryGetTrait<Friendly>();
        if (!friendly || std::ranges::count(excited_, Ref(friendly)) > 0)
            return false;
        friendly->jumpForce *= kHigher;
        excited_.emplace_back(friendly);
        return true;
    }

    std::vector<Ref<Friendly>> excited_;
};

DEFINE_TAG(Excitable)

}  // namespace Scrumble::DogTags
