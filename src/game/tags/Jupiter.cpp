/*
 * Switches gravity off for bodies at or below a stored line and back on above it, anew on each
 * unpaused step. The start stores the line and registers the cleanup together; without an overflow
 * zone it does neither, and the steps stay idle.
 */
#include <optional>

#include "engine/objects/World.h"
#include "game/catalogue/ScrumbleExtensions.h"
#include "game/tags/DogTag.h"
#include "game/yard/overflow/DogOverflowingZone.h"

namespace Scrumble::DogTags {

/// Everything in the yard floats.
class Jupiter final : public DogTag {
    void OnTagStart() override
    {
        if (!World::Current().Find<DogOverflowingZone>())
            return;
        line_ = PlayLine();
        AtEnd([] {
            for (const Ref<engine::Rigidbody>& body : YardEntity::ActiveEntityBodies())
                if (body)
                    SetWeight(*body, Spawning::kThrownGravity);
        });
    }

    void OnStep(float) override
    {
        if (!line_ || Instance().IsPaused())
            return;
        // Only the first working step pushes, so bodies that come later float without a shove.
        const bool push = std::exchange(isNew_, false);
        for (const Ref<engine::Rigidbody>& body : YardEntity::ActiveEntityBodies()) {
            if (!body)
                continue;
            // A body exactly on the line still floats.
            const bool floats = body->Object().Position().y <= *line_;
            if (push && floats)
                Push(*body);
            SetWeight(*body, floats ? 0 : Spawning::kThrownGravity);
        }
    }
    static void Push(engine::Rigidbody& body)
    {
        // Normalizing leaves just the direction to chance: (0.3, 0.4) and (0.6, 0.8) both give a
        // push along (0.6, 0.8).
        const float x = Instance().RandomFloat(-1, 1);
        const float y = Instance().RandomFloat(0, 1);
        AddScaledForce(&body, Vector2{x, y}.Normalized() * 0.3f, engine::ForceMode::Impulse);
    }
    /// All fall alike, Sleepy ones too, also when the tag has left.
    static void SetWeight(engine::Rigidbody& body, float gravity)
    {
        if (body.GravityScale() != gravity)  // or nobody could come to rest
            body.SetGravityScale(gravity);
    }

    std::optional<float> line_;
    bool isNew_ = true;
};

DEFINE_TAG(Jupiter)

}  // namespace Scrumble::DogTags
