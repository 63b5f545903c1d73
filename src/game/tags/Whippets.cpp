#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// 10s have every good trait.
class Whippets final : public DogTag {
    void OnTagStart() override
    {
        // Without a jangle: nobody has come.
        for (const Ref<YardEntity>& dog : Dogs().Sized(Constants::TEN_SIZE))
            for (const std::string& trait : Constants::Traits::GoodBehaviourKeys())
                dog->AddTrait(trait);
        GiveNewOnes([](const ICardEntity& dog) { return dog.Size() == Constants::TEN_SIZE; },
                    Constants::Traits::GoodBehaviourKeys());
    }
};

DEFINE_TAG(Whippets)

}  // namespace Scrumble::DogTags
