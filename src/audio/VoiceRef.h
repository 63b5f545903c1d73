#pragma once

#include <cstdint>

#include "engine/objects/Tracked.h"

namespace Sonwick {

class AudioSourceController;

/// One play of a sound. Once that has ended it reads as null for good, though the pooled voice plays something else by
/// then.
class VoiceRef {
public:
    VoiceRef() = default;
    VoiceRef(std::nullptr_t) {}
    explicit VoiceRef(AudioSourceController& voice);

    AudioSourceController* Get() const;
    AudioSourceController* operator->() const { return Get(); }
    AudioSourceController& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    friend bool operator==(const VoiceRef& a, const VoiceRef& b) { return a.voice_ == b.voice_ && a.play_ == b.play_; }

    /// For whoever only wants to know whether it is still heard, or to end it.
    bool IsPlaying() const;
    void Stop() const;

private:
    engine::Ref<AudioSourceController> voice_;
    std::uint32_t play_ = 0;
};

}  // namespace Sonwick
