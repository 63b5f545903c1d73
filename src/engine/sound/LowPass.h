#pragma once

#include <array>

namespace engine {

/// Takes the edge off a sound: 12 dB an octave above a frequency that glides when it is changed.
class LowPass {
public:
    /// As the sound begins; 0 hertz is off.
    void Reset(float hertz);
    void Set(float hertz);
    void Process(float* stereo, int frames);

private:
    void Tune();

    struct Channel {
        float band = 0, low = 0;
    };
    std::array<Channel, 2> channels_;
    float hertz_ = 0, target_ = 0;  ///< 0: off
    float a1_ = 0, a2_ = 0, a3_ = 0;
};

}  // namespace engine
