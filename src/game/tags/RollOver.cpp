#include <algorithm>

#include "audio/AudioPlayHelper.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "game/cards/KennelVisual.h"
#include "game/interface/InteractionLocks.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle turns the yard upside down.
class RollOver final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &RollOver::RollTheYard); }

    void RollTheYard()
    {
        const KennelVisual* middle = World::Current().Find<KennelVisual>();
        if (!middle || YardEntity::ActiveEntityBodies().empty())
            return;
        Jangle();
        Sonwick::AudioPlayHelper::Play("sfx_tag_rollOver_cue", middle->Object().Position());
        FlipDogs(middle->Object().Position());
    }

    /// Half a turn around the middle of the yard; it comes to its end when the tag is sold on the way.
    static Task<> FlipDogs(Vector3 middle)
    {
        constexpr float kSeconds = 0.5f;
        const InteractionLocks locks({"gameplay", "deck", "physics"});
        const float floor = Instance().BucketArea().y;
        for (const Ref<engine::Rigidbody>& body : YardEntity::ActiveEntityBodies()) {
            SceneObject& object = body->Object();
            const auto* shape = object.GetInChildren<engine::Collider>();
            const float half = shape ? shape->Bounds().height / 2 : 0;
            const Vector3 way = object.Position() - middle;
            Vector3 end = middle - way;
            end.y = std::max(end.y, floor + half);  // who was above the yard doesn't end in the ground
            engine::Tween::MoveAlong(object, {middle + Vector3{-way.y, way.x}, end}, kSeconds)
                .SetEase(engine::Ease::InOutQuad);
            engine::Tween::RotateBy(object, 180, kSeconds).SetEase(engine::Ease::InOutQuad);
        }
        co_await GameEvents::GameplaySeconds(kSeconds);
        co_await GameEvents::GameplayYield();
    }
};

DEFINE_TAG(RollOver)

}  // namespace Scrumble::DogTags
