/*
 * Clears the event system's selection on pointer up, but leaves it alone when another object is
 * selected.
 */
#include "game/interface/UIDeselectOnButtonUp.h"

#include "engine/interface/EventSystem.h"

namespace Scrumble {

void UIDeselectOnButtonUp::OnPointerUp(engine::PointerEvent&)
{
    engine::EventSystem* system = engine::EventSystem::Current();
    if (system && system->Selected() == &Object())
        system->SetSelected(nullptr);
}

}  // namespace Scrumble
