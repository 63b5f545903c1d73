/*
 * Hands the standing rule to GiveEvery at the start: size exactly 2 gets Barky.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// 2s are Barky.
class Yappers final : public DogTag {
    void OnTagStart() override
    {
        GiveEvery([](const ICardEntity& dog) { return dog.Size() == 2; }, {Constants::Traits::Barky});
    }
};

DEFINE_TAG(Yappers)

}  // namespace Scrumble::DogTags
