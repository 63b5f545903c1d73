#pragma once

#include <vector>

#include "audio/AudioEvent.h"
#include "engine/objects/Component.h"

namespace Sonwick {

/// A sound that is as strong as a map says for the place of the player. The map lies on the ground (x and z).
class AudioAmbienceZone final : public engine::Component, public IAudioRTPCXProvider {
public:
    engine::Ref<AudioAsset> Sound;
    std::vector<float> FalloffMap;  ///< from 0 to 1, row by row from the corner at the bottom left
    int MapWidth = 0;
    engine::Ref<engine::SceneObject> PlayCenter, BottomLeft, TopRight;
    bool DebugMode = false;  ///< logs every value

    float GetValue(engine::Vector3 place) const;
    std::string XProviderIdentifier() const override { return "Ambience Zone"; }
    bool GetX(XAxisType type, float& x) override;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { event_.Stop(); }
    void OnFrame(float seconds) override;

    AudioEvent event_;
    float now_ = 0;
};

}  // namespace Sonwick
