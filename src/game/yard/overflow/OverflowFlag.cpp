/*
 * Registers with the zone at start and is then driven by it: UpdateFlag slides the flag in or out
 * and shows the time left.
 */
#include "game/yard/overflow/OverflowFlag.h"

#include <fmt/core.h>

#include "engine/interface/Graphic.h"
#include "engine/objects/World.h"
#include "game/yard/overflow/DogOverflowingZone.h"

namespace Scrumble {

void OverflowFlag::OnStart()
{
    if (auto* zone = World::Current().Find<DogOverflowingZone>())
        zone->AddOverflowFlag(*this);
    if (flagTransform && hiddenPosition)
        flagTransform->SetPosition(hiddenPosition->Position());
}

void OverflowFlag::UpdateFlag(bool active, float time)
{
    const SceneObject* place = active ? showPosition.Get() : hiddenPosition.Get();
    // The zone calls this in each step of the countdown, so a new move starts only when the state
    // changes.
    if (active != active_ && flagTransform && place) {
        move_.Stop();
        move_ = engine::Tween::Move(*flagTransform, place->Position(), FlagAnimationTime);
        move_.SetEase(active ? engine::Ease::OutQuad : engine::Ease::InQuad);
    }
    active_ = active;
    if (text)
        text->SetEnabled(active);
    if (!active)
        return;
    // 2.34 seconds show as 2.3, and no time left as three exclamation marks.
    flagText_ = time > 0 ? fmt::format("{:.1f}", time) : "!!!";
    if (text)
        text->SetText(flagText_);
}

}  // namespace Scrumble
