/*
 * Draws where the carried dog would fall. Each late frame smooths the throw velocity into `push_`,
 * and `WayOf` then steps through the fall from there until a ray meets the ground or 2.5 seconds
 * are over.
 */
#include "game/yard/DropLine.h"

#include <cmath>

#include "engine/interface/Graphic.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Physics.h"
#include "engine/view/Camera.h"
#include "engine/view/LineRenderer.h"
#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/interface/InputManager.h"
#include "game/yard/Spawning.h"

namespace Scrumble {

using engine::Physics;

void DropLine::OnLateFrame(float seconds)
{
    auto* line = Object().Get<engine::LineRenderer>();
    if (!line)
        return;
    // Emptied before any return, so that no old line stays when nothing is carried.
    line->points.clear();
    const Card* card = InputManager::DraggingCard();
    const CardVisual* visual = card ? card->cardVisual.Get() : nullptr;
    const bool wasShown = isShown_;
    isShown_ = visual && card->visualState == EntityVisualState::Yard && visual->yardImage;
    if (!isShown_)
        return;

    constexpr float kHalfLife = 0.08f;
    // Half of the difference is left after 0.08 seconds, whatever the frame rate. The first frame
    // takes the velocity as it is, or the push of the last drag would show.
    const float share = wasShown ? 1 - std::exp2(-seconds / kHalfLife) : 1;
    push_ += (Spawning::ThrowVelocity() - push_) * share;
    line->points =
        WayOf(visual->GetSpawnPosition().XY(), visual->yardImage->GetRect().Size().y / 2 * engine::kCanvasUnit);
}

std::vector<Vector2> DropLine::WayOf(Vector2 dog, float radius) const
{
    constexpr float kMargin = 0.12f, kStep = 0.04f, kLongest = 2.5f;
    const float fall = Physics::Gravity().y * Spawning::kThrownGravity;
    std::vector<Vector2> way;
    Vector2 speed = push_;
    for (float time = 0; time < kLongest; time += kStep) {
        // Whatever stands at its side ends the throw; it goes on straight down.
        if (speed.x != 0 && Physics::Raycast(dog, {speed.x, 0}, radius + std::abs(speed.x) * kStep))
            speed.x = 0;
        speed.y += fall * kStep;
        const Vector2 next = dog + speed * kStep;
        for (const float side : {0.0f, -0.6f, 0.6f}) {
            const Vector2 paw{dog.x + side * radius, dog.y};
            // How far the round body reaches down at this side: 0.8 of the radius at 0.6 from the
            // middle.
            const float reach = radius * std::sqrt(1 - side * side);
            const Physics::Hit ground = Physics::Raycast(paw, {0, -1}, reach + dog.y - next.y);
            if (!ground)
                continue;
            // The height of the body's underside on landing, plus the margin. With dog.y 5, radius
            // 1, reach 0.8 and a hit at 2.8, it falls 2 more and the line ends at 2.12.
            const float end = dog.y - radius - (ground.distance - reach) + kMargin;
            if (way.empty() || way.front().y - end < kMargin)
                return {};
            way.push_back({dog.x, end});
            return way;
        }
        if (way.empty())
            way.push_back({dog.x, dog.y - radius - kMargin});
        dog = next;
        // Only points below the last one count, so a throw upwards adds none until it has come
        // down again.
        if (dog.y - radius < way.back().y)
            way.push_back({dog.x, dog.y - radius});
    }
    return way;
}

}  // namespace Scrumble
