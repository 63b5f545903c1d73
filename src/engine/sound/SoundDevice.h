#pragma once

#include <functional>

namespace engine {

/// The speaker.
class SoundDevice {
public:
    using Callback = std::function<void(float* stereo, int frames)>;

    SoundDevice();
    ~SoundDevice();
    SoundDevice(const SoundDevice&) = delete;
    SoundDevice& operator=(const SoundDevice&) = delete;

    /// The callback runs on a thread of its own until `Close` returns.
    bool Open(Callback callback);
    void Close();
    bool IsOpen() const { return device_ != 0; }
    /// It was pulled out while it was open.
    bool HasGone() const;

private:
    Callback callback_;
    unsigned device_ = 0;
};

}  // namespace engine
