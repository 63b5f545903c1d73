#include "game/yard/DropLine.h"

#include "engine/interface/Graphic.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Physics.h"
#include "engine/view/Camera.h"
#include "engine/view/LineRenderer.h"
#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/interface/InputManager.h"

namespace Scrumble {

void DropLine::OnLateFrame(float)
{
    auto* line = Object().Get<engine::LineRenderer>();
    if (!line)
        return;
    line->points.clear();
    const Card* card = InputManager::DraggingCard();
    const CardVisual* visual = card ? card->cardVisual.Get() : nullptr;
    if (!visual || card->visualState != EntityVisualState::Yard || !visual->yardImage)
        return;
    constexpr float kMargin = 0.12f;
    const Vector2 dog = visual->GetSpawnPosition().XY();
    const float radius = visual->yardImage->GetRect().Size().y / 2 * engine::kCanvasUnit;
    const engine::Physics::Hit hit = engine::Physics::Raycast(dog, {0, -1});
    if (hit && hit.distance > radius + 2 * kMargin)
        line->points = {{dog.x, dog.y - radius - kMargin}, {dog.x, hit.point.y + kMargin}};
}

}  // namespace Scrumble
