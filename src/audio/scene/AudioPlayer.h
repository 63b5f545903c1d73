#pragma once

#include "audio/AudioEvent.h"
#include "engine/objects/Component.h"

namespace Sonwick {

/// Plays one sound from where its object is.
class AudioPlayer final : public engine::Component {
public:
    engine::Ref<AudioAsset> Asset;
    bool PlayOnEnable = false;
    bool StopOnDisable = true;
    bool FollowTransform = true;  ///< or else it sounds from where it began
    bool Static = false;          ///< never moves, so it can be switched off by its distance

    void Play();
    void Stop() { event_.Stop(); }
    const class AudioEvent& Event() const { return event_; }

    /// The listener came near, or went away.
    void SetHeard(bool heard);

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void Register();

    class AudioEvent event_;
    bool heard_ = true;
};

}  // namespace Sonwick
