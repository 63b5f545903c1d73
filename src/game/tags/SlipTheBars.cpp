#include "game/tags/DogTag.h"
#include "game/yard/traits/Crated.h"

namespace Scrumble::DogTags {

/// When a crate opens, all dogs of that size become Miniature.
class SlipTheBars final : public DogTag {
    void OnTagStart() override { Listen(&SlipTheBars::OnUncrated); }

    void OnUncrated(Crated::Event::OnUncrated& crate)
    {
        YardEntity* freed = crate.YardEntity.Get();
        if (!IsDog(freed) || freed->Size() <= 0)
            return;
        Jangle();
        freed->AddTrait(Constants::Traits::Miniature);
        for (const Ref<YardEntity>& dog : Dogs().Sized(freed->Size()))
            dog->AddTrait(Constants::Traits::Miniature);
    }
};

DEFINE_TAG(SlipTheBars)

}  // namespace Scrumble::DogTags
