#pragma once

#include "audio/AudioEvent.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Punches an element of the interface, with a sound if it has one. One blow at a time.
class Jangle final : public Component {
public:
    Ref<SceneObject> pivot;  ///< what is moved
    Vector3 janglePosition{0, 15, 0};
    float jangleDuration = 0.25f;
    int jangleVibrato = 10;
    float jangleElasticity = 0.5f;
    Ref<Sonwick::AudioAsset> audio;

    bool Active() const { return isJangling_; }
    void PlayEffect(bool withSound = true);

private:
    void OnStart() override;
    void OnEnd();

    Sonwick::AudioEvent audioEvent_;
    bool isJangling_ = false;
};

}  // namespace Scrumble
