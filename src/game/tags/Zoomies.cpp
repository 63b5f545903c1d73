/*
 * On a shuffle, takes each dog out of the physics and sends it along a random path of circles that
 * ends far off, where it is destroyed. Each run is a task of its own that the shuffle doesn't wait
 * for.
 */
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle, every dog runs out of the yard.
class Zoomies final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &Zoomies::OnShuffle); }

    void OnShuffle()
    {
        for (const Ref<YardEntity>& dog : Dogs()) {
            if (engine::Rigidbody* body = dog->Body()) {
                body->SetVelocity({});
                // From here the tween moves the dog, not forces.
                body->SetKinematic(true);
            }
            for (engine::Collider* collider : dog->Object().GetAllInChildren<engine::Collider>(true))
                collider->SetEnabled(false);
            RunAway(dog, Way(dog->Object().Position()));
        }
    }
    /// Some rounds, and off.
    static std::vector<Vector3> Way(Vector3 start)
    {
        // About three in ten run several tight rounds; the others run one wide one.
        const bool isTight = engine::Sparkle::RandomFloat(0, 1) > 0.7f;
        const float radius = isTight ? 1.5f : Instance().RandomFloat(3, 6);
        const int loops = isTight ? Instance().RandomInt(2, 4) : 1;
        const float phase = Instance().RandomFloat(0, 360);
        std::vector<Vector3> way;
        // Steps of 36 degrees make 10 points a round, so a single round gives 11 with the exit.
        for (float angle = 0; angle < 360 * float(loops); angle += 36) {
            const float turn = (phase + angle) * engine::kRadians;
            // Swells and shrinks by 0.2 twice a round, so the circle isn't perfect.
            const float distance = radius + 0.2f * std::sin(2 * angle * engine::kRadians);
            way.push_back(start + Vector3{std::cos(turn), std::sin(turn)} * distance);
        }
        const float x = Instance().RandomFloat(-14, 14);
        const float y = Instance().RandomFloat(12, 18);
        way.push_back(start + Vector3{x, engine::Sparkle::RandomFloat(0, 1) > 0.5f ? y : -y});
        return way;
    }
    // Takes its arguments by value, since they must outlive the caller's loop.
    static Task<> RunAway(Ref<YardEntity> dog, std::vector<Vector3> way)
    {
        const float delay = Instance().RandomFloat(0, 0.5f);
        co_await GameEvents::GameplayMilliseconds(1000 * delay);
        // The dog may have gone during the delay.
        if (!dog)
            co_return;
        co_await engine::Tween::MoveAlong(dog->Object(), way, 2.5f).SetEase(engine::Ease::InQuad).Finished();
        YardEntity::DestroyYardEntity(dog.Get());
    }
};

DEFINE_TAG(Zoomies)

}  // namespace Scrumble::DogTags
