#include <map>

#include "engine/base/Random.h"
#include "game/catalogue/ScrumbleExtensions.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs up to 5 chase their tails.
class ChaseTail final : public DogTag {
    static constexpr float kTorque = 1000, kFastest = 360, kSlowest = 1.5f;  // degrees per second

    void OnTagStart() override { Listen(GameEvents::OnPlayerHandDrawn, &ChaseTail::TurnAround); }
    void TurnAround() { torques_.clear(); }

    void OnStep(float seconds) override
    {
        if (Instance().IsPaused())
            return;
        for (const Ref<YardEntity>& dog : Dogs().Sized(Constants::ACE_SIZE, 5)) {
            engine::Rigidbody* body = dog->Body();
            if (!body)
                continue;
            const float weight = 1 + 0.1f * float(dog->Size());
            if (std::abs(body->AngularVelocity()) < kFastest)
                body->AddTorque(TorqueOf(*dog) / weight * seconds);
            // Stuck: a little jump helps.
            if (std::abs(body->AngularVelocity()) < kSlowest)
                AddScaledForce(body, {0, (IsCombo() ? 2 : 1) / weight}, engine::ForceMode::Impulse);
        }
    }
    /// Each turns its own way until the next hand.
    float TorqueOf(const YardEntity& dog)
    {
        const auto [found, isNew] = torques_.try_emplace(dog.Id());
        if (isNew) {
            const float way = engine::Sparkle::RandomFloat(0, 1) > 0.5f ? 1 : -1;
            found->second = way * engine::Sparkle::RandomFloat(0.5f, 1.5f) * kTorque;
        }
        return found->second;
    }

    std::map<int, float> torques_;  // by the id of the dog
};

DEFINE_TAG(ChaseTail)

}  // namespace Scrumble::DogTags
