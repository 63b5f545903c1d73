#pragma once

#include "audio/assets/AudioPicker.h"
#include "engine/objects/Component.h"

namespace engine {
class Rigidbody;
}

namespace Sonwick {

/// The thump of a body that lands or is bumped into: another sound for each speed and surface.
class PhysicsAudioPlayer final : public engine::Component {
public:
    engine::Ref<AudioPicker> audioPickerDefault;                       ///< on other bodies
    engine::Ref<AudioPicker> audioPickerYard, audioPickerYardReduced;  ///< the ground; below another sound
    engine::Ref<AudioPicker> audioPickerSleepy, audioPickerCrated;
    engine::Ref<engine::SceneObject> sleepyObject, cratedObject;  ///< seen while the body sounds like that
    float pitch = 1;                                              ///< small ones patter

private:
    void OnStart() override;
    void OnContactBegin(const engine::Contact& contact) override;
    bool PlayPicker(const AudioPicker* picker, float speed) const;

    engine::Ref<engine::Rigidbody> body_;
};

}  // namespace Sonwick
