/*
 * Ties a slider and a pair of on and off objects to shared values, shown once at creation and
 * again at changes.
 */
#include "game/screens/widgets/OptionControls.h"

#include "engine/objects/SceneObject.h"

namespace Scrumble {

void SharedSlider::OnCreate()
{
    Listen(value_, &SharedSlider::Show);
    Listen(slider_->onValueChanged, &SharedSlider::Choose);
    Show(value_);
}

void SharedSwitch::OnCreate()
{
    Listen(value_, &SharedSwitch::Show);
    Show(value_);
}

void SharedSwitch::Show(bool on)
{
    on_->SetActive(on);
    off_->SetActive(!on);
}

}  // namespace Scrumble
