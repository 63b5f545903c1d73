#pragma once

#include <string>
#include <vector>

#include "audio/AudioAsset.h"
#include "audio/VoiceRef.h"
#include "engine/objects/Component.h"

namespace Sonwick {

/// The sounds of one state of an animator. Whoever runs the animator tells it when the state begins, goes on and ends.
class AnimatorSound final : public engine::Component {
public:
    struct AnimatorOneshotSound {
        engine::Ref<AudioAsset> Sound;
        std::string AudioTransformName;  ///< of an object below this one, from where it is heard; this one if empty
    };
    struct AnimatorLoopSound : AnimatorOneshotSound {
        VoiceRef Asc;
    };
    struct AnimatorSoundEvent : AnimatorOneshotSound {
        float Probability = 1;
        float PlayTime = 0, StopTime = 0;  ///< shares of the state; a stop at 0 never comes
        VoiceRef Asc;
        bool Played = false;
    };

    std::vector<AnimatorOneshotSound> soundsOnEnter, soundsOnExit;
    std::vector<AnimatorLoopSound> soundsOnLoop;
    std::vector<AnimatorSoundEvent> soundEvents;
    bool stopAllOnExit = false;

    void OnStateEnter();
    /// `time` counts the rounds of the state: 1.5 is the middle of the second one.
    void OnStateUpdate(float time, bool loops);
    void OnStateExit();

private:
    VoiceRef PlaySound(const AnimatorOneshotSound& sound);

    int loopCount_ = 0;
};

}  // namespace Sonwick
