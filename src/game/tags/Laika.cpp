#include "game/interface/ScrumbleCamera.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs thrown off the top of the screen are promoted.
class Laika final : public DogTag {
    void OnStep(float seconds) override
    {
        if (Instance().IsPaused())
            return;
        std::erase_if(resting_, [&](auto& dog) { return !dog.first || (dog.second -= seconds) <= 0; });
        const ScrumbleCamera& camera = *Instance().Camera();
        const float line = camera.Object().Position().y + camera.OrthoSize() + 1;
        for (const Ref<YardEntity>& dog : BornDogs()) {
            const auto isSame = [&](const auto& other) { return other.first == dog; };
            if (dog->Object().Position().y <= line || std::ranges::any_of(resting_, isSame))
                continue;
            if (YardEntity* promoted = Promote(*dog))
                resting_.emplace_back(promoted, 4.0f);
            Jangle();
        }
    }

    std::vector<std::pair<Ref<YardEntity>, float>> resting_;  // for so many seconds, before the next promotion
};

DEFINE_TAG(Laika)

}  // namespace Scrumble::DogTags
