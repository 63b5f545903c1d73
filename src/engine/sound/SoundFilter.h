#pragma once

#include <atomic>

namespace engine {

/// Changes the sound of a source or a group as it passes. Runs on the audio thread: it must not allocate, wait or log.
/// Values that the game turns meanwhile are atomics of the filter.
class SoundFilter {
public:
    virtual ~SoundFilter() = default;
    std::atomic<bool> enabled = true;  ///< off: the sound passes as it is
    /// Left and right samples by turns, at 48 kHz; never more than 256 frames.
    virtual void Process(float* stereo, int frames) = 0;
};

}  // namespace engine
