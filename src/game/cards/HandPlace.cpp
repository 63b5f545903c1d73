#include "game/cards/HandPlace.h"

#include "engine/objects/SceneObject.h"
#include "engine/tweens/Tween.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"

namespace Scrumble {

void HandPlace::OnFrame(float)
{
    constexpr float kWayDown = 600;  // out of a squarish picture too
    const Player* player = Instance().Player();
    const bool away = player && player->InShop();
    if (away == isAway_)
        return;
    isAway_ = away;
    engine::Tween::StopAll(Object());
    engine::Tween::LocalMoveY(Object(), away ? -kWayDown : 0, 0.25f);
}

}  // namespace Scrumble
