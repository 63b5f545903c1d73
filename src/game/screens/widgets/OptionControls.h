#pragma once

#include "engine/interface/Selectable.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Lets a slider show and set a shared number: a volume.
class SharedSlider final : public Component {
public:
    SharedSlider(engine::Slider& slider, Shared<float>& value) : slider_(&slider), value_(value) {}

private:
    void OnCreate() override;
    void Show(float value) { slider_->SetValue(value, false); }
    void Choose(float value) { value_ = value; }

    Ref<engine::Slider> slider_;
    Shared<float>& value_;
};

/// Shows whether an option is on, and turns it over.
class SharedSwitch final : public Component {
public:
    SharedSwitch(SceneObject& on, SceneObject& off, Shared<bool>& value) : on_(&on), off_(&off), value_(value) {}

    void TurnOver() { value_ = !value_; }

private:
    void OnCreate() override;
    void Show(bool on);

    Ref<SceneObject> on_, off_;
    Shared<bool>& value_;
};

}  // namespace Scrumble
