#include "audio/AudioPlayHelper.h"
#include "engine/objects/World.h"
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
        for (const Ref<engine::Rigidbody>& body : YardEntity::ActiveEntityBodies()) {
            SceneObject& object = body->Object();
            const Vector3 way = object.Position() - middle;
            engine::Tween::MoveAlong(object, {middle + Vector3{-way.y, way.x}, middle - way}, kSeconds)
                .SetEase(engine::Ease::InOutQuad);
            engine::Tween::RotateBy(object, 180, kSeconds).SetEase(engine::Ease::InOutQuad);
        }
        co_await GameEvents::GameplaySeconds(kSeconds);
        co_await GameEvents::GameplayYield();
    }
};

DEFINE_TAG(RollOver)

}  // namespace Scrumble::DogTags
