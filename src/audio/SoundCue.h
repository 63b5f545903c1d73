#pragma once

#include <memory>
#include <string>
#include <vector>

#include "audio/AudioAsset.h"

namespace engine {
class SoundClip;
}

namespace Sonwick {

/// One clip, and how it is played.
class SoundCue final : public AudioAsset {
public:
    std::string clipAddress;  ///< the clip is read when it is first heard
    std::string bus;
    bool loop = false;
    float Pitch = 1;
    float pitchFrom = 1, pitchTo = 1;  ///< each play takes a factor from this range

    const std::shared_ptr<engine::SoundClip>& Clip();

private:
    std::shared_ptr<engine::SoundClip> clip_;
};

/// One of several cues, never the same twice in a row.
class AudioRandomContainer final : public AudioAsset {
public:
    std::vector<std::shared_ptr<SoundCue>> cues;
    int last = -1;
};

/// Several cues at once.
class AudioLayerContainer final : public AudioAsset {
public:
    std::vector<std::shared_ptr<SoundCue>> cues;
};

}  // namespace Sonwick
