#pragma once

#include <memory>
#include <string>

#include "audio/AudioAsset.h"
#include "engine/base/Math.h"
#include "engine/sound/SoundMixer.h"

namespace Sonwick {

class AudioRTPCXProvider;
class DynamicReverbConfig;
class SoundBank;
class VoltageControlledAmplifier;

/// The look of what is only written over the picture to find faults.
struct GUIStyle {
    std::string Font = "fonts/text";  ///< address
    engine::Color Background = engine::Color::Clear();
    void Describe(engine::Fields& f);
};

/// What the audio engine starts with.
class AudioConfig final : public AudioAsset {
public:
    enum class OnApplicationFocusBehaviorType { Nothing, Mute, Pause };

    int SourcePoolSize = 32;       ///< so many voices are heard at once
    int ControllerPoolSize = 128;  ///< so many can play
    bool AutoFollowMainCamera = false;
    std::shared_ptr<AudioRTPCXProvider> DefaultRTPCXProvider;
    std::shared_ptr<DynamicReverbConfig> ReverbConfig;  ///< none: no reverb
    std::shared_ptr<SoundBank> GlobalSoundBank;
    int AudioLoggerSize = 150;
    engine::SpeakerMode SpeakerMode = engine::SpeakerMode::Stereo;  ///< of every speaker
    OnApplicationFocusBehaviorType OnApplicationFocusBehavior = OnApplicationFocusBehaviorType::Nothing;
    engine::Vector3 FloorNormal{0, 1, 0};
    float AudioPlayerCullingDistance = 0;  ///< beyond it, players that never move are switched off; 0: none are
    int AudioPlayerCullingSize = 0;
    GUIStyle HelpBoxStyle;
    std::shared_ptr<VoltageControlledAmplifier> flyImpactVCA;  ///< while it has voices, landings are softer

    void Describe(engine::Fields& f) override;
    void OnAssetEnabled() override;
};

}  // namespace Sonwick
