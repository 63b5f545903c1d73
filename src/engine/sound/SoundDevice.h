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

    /// Whether the open speaker has gone, or one has come while none was open; once for each time.
    bool TakeChange();

private:
    Callback callback_;
    unsigned device_ = 0;
};

}  // namespace engine
