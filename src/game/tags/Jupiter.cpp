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
        AtEnd([weights = weights_] {
            for (const auto& [body, gravity] : *weights)
                if (body)
                    body->SetGravityScale(gravity);
        });
    }

    void OnStep(float) override
    {
        if (!line_ || Instance().IsPaused())
            return;
        const bool push = std::exchange(isNew_, false);
        for (const Ref<engine::Rigidbody>& body : YardEntity::ActiveEntityBodies()) {
            if (!body)
                continue;
            if (body->Object().Position().y > *line_) {
                Land(*body);
                continue;
            }
            if (push)
                Push(*body);
            Float(*body);
        }
    }
    static void Push(engine::Rigidbody& body)
    {
        const float x = Instance().RandomFloat(-1, 1);
        const float y = Instance().RandomFloat(0, 1);
        AddScaledForce(&body, Vector2{x, y}.Normalized() * 0.3f, engine::ForceMode::Impulse);
    }
    /// Each gets its own weight back later, which may have changed meanwhile: it falls asleep, or wakes up.
    void Float(engine::Rigidbody& body)
    {
        if (body.GravityScale() == 0)
            return;
        const auto known = Find(body);
        if (known == weights_->end())
            weights_->emplace_back(&body, body.GravityScale());
        else
            known->second = body.GravityScale();
        body.SetGravityScale(0);
    }
    void Land(engine::Rigidbody& body)
    {
        const auto known = Find(body);
        if (known == weights_->end())
            return;
        if (body.GravityScale() == 0)
            body.SetGravityScale(known->second);
        weights_->erase(known);
    }

    using Weights = std::vector<std::pair<Ref<engine::Rigidbody>, float>>;
    Weights::iterator Find(const engine::Rigidbody& body) const
    {
        std::erase_if(*weights_, [](const auto& one) { return !one.first; });
        return std::ranges::find_if(*weights_, [&](const auto& one) { return one.first.Get() == &body; });
    }

    std::optional<float> line_;
    bool isNew_ = true;
    std::shared_ptr<Weights> weights_ = std::make_shared<Weights>();
};

DEFINE_TAG(Jupiter)

}  // namespace Scrumble::DogTags
