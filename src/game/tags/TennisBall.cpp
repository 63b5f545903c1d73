/*
 * While the card is dragged, each step pulls nearby dogs towards it. Separately, drawn hands are
 * counted until the tag destroys itself; that count is what gets remembered and shown.
 */
#include "game/catalogue/ScrumbleExtensions.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Drag this over the yard and dogs run after it. Lasts 6 hands.
class TennisBall final : public DogTag {
    static constexpr int kHands = 6;
    static constexpr float kReach = 8;

    std::string Description() const override
    {
        // The seventh hand brings the difference to -1, hence the floor at 0.
        return IsEnabled() ? DescriptionWith("dogtag.tennisball.counter", std::max(kHands - hands_, 0))
                           : DogTag::Description();
    }
    void Remember(Memory& memory) override { memory("tennisball", hands_); }

    void OnTagStart() override
    {
        Object().Get<Card>()->DropZoneNeeded = false;
        Listen(GameEvents::OnPlayerHandDrawn, &TennisBall::CountHand);
    }
    void CountHand()
    {
        // Hands 1 to 6 pass; the seventh ends the tag.
        if (++hands_ > kHands)
            DestroyTag();
    }

    void OnStep(float) override
    {
        if (Instance().IsPaused() || !Object().Get<Card>()->IsDragging())
            return;
        const float line = PlayLine();
        for (const Ref<YardEntity>& dog : BornDogs()) {
            const Vector2 way = (Object().Position() - dog->Object().Position()).XY();
            const float distance = way.Length();
            engine::Rigidbody* body = dog->Body();
            // Skipping tiny distances also keeps the division by distance below sound.
            if (!body || distance < 0.05f || distance > kReach || dog->Object().Position().y > line)
                continue;
            // Fades linearly to nothing at kReach: size 5 at distance 4 gives 13 * 1.5 * 0.5 =
            // 9.75 times the mass.
            const float pull = 13 * (1 + 0.1f * float(dog->Size())) * body->Mass() * (1 - distance / kReach);
            AddScaledForce(body, way / distance * pull);
        }
    }

    int hands_ = 0;
};

DEFINE_TAG(TennisBall)

}  // namespace Scrumble::DogTags
