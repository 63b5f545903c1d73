#include "game/cards/HandPlace.h"

#include "engine/objects/SceneObject.h"
#include "engine/tweens/Tween.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/TagHand.h"
#include "game/common/Locator.h"
#include "game/interface/Build.h"
#include "game/run/Player.h"

namespace Scrumble {

namespace {

/// A tag of the collar is being dragged: where it can be sold lies there.
bool IsSelling(const Player& player)
{
    const CardDropZone* zone = player.tagHolder ? player.tagHolder->CardDropZone() : nullptr;
    return zone && zone->Object().IsActive();
}

}  // namespace

SceneObject& HandPlace::AddToShop(SceneObject& frame)
{
    SceneObject& place = Build::Box(frame, "HandPlace", {0, 0, 1920, 1080});
    place.Add<HandPlace>().isOfShop_ = true;
    return place;
}

void HandPlace::OnFrame(float)
{
    constexpr float kWayDown = 900;  // out of a window that fills half of the screen, too
    const Player* player = Instance().Player();
    const bool away = player && ((player->InShop() && !isOfShop_) || IsSelling(*player));
    if (away == isAway_)
        return;
    isAway_ = away;
    engine::Tween::StopAll(Object());
    engine::Tween::LocalMoveY(Object(), away ? -kWayDown : 0, 0.25f);
}

}  // namespace Scrumble
