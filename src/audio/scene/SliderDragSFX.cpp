#include "audio/scene/SliderDragSFX.h"

#include <cmath>

#include "audio/AudioManager.h"
#include "audio/AudioPlayHelper.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {

void SliderDragSFX::OnStart()
{
    if (slider)
        previousValue_ = slider->Value();
}

void SliderDragSFX::CheckToPlaySliderDragSound()
{
    constexpr float kStep = 0.0999f;  // a gamepad moves it by a tenth, give or take the rounding
    if (!AudioManager::Instance() || !slider || std::abs(slider->Value() - previousValue_) < kStep)
        return;
    if (sliderMoveSFX)
        AudioPlayHelper::Play(sliderMoveSFX.Get(), Object().Position());
    previousValue_ = slider->Value();
}

}  // namespace Sonwick
