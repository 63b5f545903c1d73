#pragma once

#include <deque>
#include <vector>

#include "engine/objects/Component.h"

namespace Sonwick {

class AudioSourceController;
class AudioSourceRefs;

/// All voices and all sources, made once. A voice can play without a source; it is heard as soon as it gets one.
class AudioPool final : public engine::Component {
public:
    void Initialize(int sourceCount, int voiceCount);

    /// A free voice. With `forceAdd` another one is made if there is none.
    AudioSourceController* GetController(bool forceAdd = false);
    /// One that still plays is stopped, and comes back by that.
    void FreeController(AudioSourceController& voice);
    /// Null when all are in use.
    AudioSourceRefs* GetAudioSource(AudioSourceController& voice);
    /// Takes it from the first of those with a source, if this one matters more, or as much and began later.
    AudioSourceRefs* StealSource(AudioSourceController& voice);
    void FreeAudioSource(AudioSourceRefs& source, AudioSourceController& voice);

    void AudioUpdate();

    const std::vector<AudioSourceController*>& AllControllers() const { return all_; }
    /// In the order in which they were handed out.
    const std::vector<AudioSourceController*>& PlayingControllers() const { return playing_; }
    /// Those with a source. While none is free, each frame puts the least important ones first, and of those the
    /// oldest.
    const std::vector<AudioSourceController*>& ActuallyPlayingControllers() const { return heard_; }
    /// Never plays: with it the manager finds out how loud a sound would be somewhere.
    AudioSourceController& UtilASC() const { return *util_; }

private:
    AudioSourceController& AddVoice();

    std::vector<AudioSourceController*> all_, playing_, heard_;
    std::deque<AudioSourceController*> freeVoices_;
    std::vector<AudioSourceRefs*> sources_;
    std::deque<AudioSourceRefs*> freeSources_;
    engine::SceneObject* voices_ = nullptr;  ///< its own child, as they all are
    AudioSourceController* util_ = nullptr;
};

}  // namespace Sonwick
