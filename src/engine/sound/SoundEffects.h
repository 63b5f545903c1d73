#pragma once

#include <array>
#include <atomic>
#include <vector>

#include "engine/sound/SoundFilter.h"

namespace engine {

/// Cuts off one end of the spectrum, and lifts the edge by the resonance.
class PassFilter : public SoundFilter {
public:
    std::atomic<float> frequency = 1000;  ///< hertz
    std::atomic<float> resonance = 1;     ///< Q

    void Process(float* stereo, int frames) override;

protected:
    enum class Kind { Low, High };
    explicit PassFilter(Kind kind) : kind_(kind) {}

private:
    const Kind kind_;
    struct State {
        float band = 0, low = 0;
    };
    std::array<State, 2> states_;
};

class LowPassFilter final : public PassFilter {
public:
    LowPassFilter() : PassFilter(Kind::Low) {}
};

class HighPassFilter final : public PassFilter {
public:
    HighPassFilter() : PassFilter(Kind::High) {}
};

/// A ring of past samples, left and right by turns. Its memory is taken when it is made.
class DelayLine {
public:
    explicit DelayLine(float longest);  ///< seconds

    /// So many frames ago; between two of them by their weights.
    float Read(float frames, int side) const;
    void Write(float left, float right);
    void Write(int side, float value) { ring_[2 * head_ + std::size_t(side)] = value; }
    void Advance() { head_ = (head_ + 1) & mask_; }

private:
    std::size_t mask_, head_ = 0;
    std::vector<float> ring_;
};

class EchoFilter final : public SoundFilter {
public:
    std::atomic<float> delay = 0.5f;  ///< seconds, up to 5
    std::atomic<float> decay = 0.5f;  ///< what is left at each turn
    std::atomic<float> dry = 1, wet = 1;

    void Process(float* stereo, int frames) override;

private:
    DelayLine line_{5};
    float now_ = -1;  ///< the delay in frames as it glides
};

/// Three voices that are never quite in tune.
class ChorusFilter final : public SoundFilter {
public:
    std::atomic<float> dry = 0.5f;
    std::array<std::atomic<float>, 3> wet{0.5f, 0.5f, 0.5f};
    std::atomic<float> delay = 0.04f;  ///< seconds, up to 0.1
    std::atomic<float> rate = 0.8f;    ///< hertz
    std::atomic<float> depth = 0.03f;  ///< share of the delay by which it strays

    void Process(float* stereo, int frames) override;

private:
    DelayLine line_{0.25f};
    float phase_ = 0;
};

class DistortionFilter final : public SoundFilter {
public:
    std::atomic<float> level = 0.5f;  ///< from 0 to 1

    void Process(float* stereo, int frames) override;
};

/// A room. Levels are in hundredths of a decibel (-10000 is silence), times in seconds, the rest in percent.
class ReverbFilter final : public SoundFilter {
public:
    std::atomic<float> dryLevel = 0, room = -10000;
    std::atomic<float> roomHF = 0, roomLF = 0;  ///< of what lies above and below these, in hertz
    std::atomic<float> hfReference = 5000, lfReference = 250;
    std::atomic<float> decayTime = 1, decayHFRatio = 0.5f;
    std::atomic<float> reflections = -10000, reflectDelay = 0.02f;
    std::atomic<float> reverb = 0, reverbDelay = 0.04f;
    std::atomic<float> diffusion = 100, density = 100;

    void Process(float* stereo, int frames) override;

private:
    static constexpr int kCombs = 6, kAllpasses = 2;

    DelayLine past_{0.5f};
    struct Tone {
        float low = 0, notHigh = 0;
    };
    std::array<Tone, 2> tones_;
    std::array<DelayLine, kCombs> combs_{DelayLine(0.1f), DelayLine(0.1f), DelayLine(0.1f),
                                         DelayLine(0.1f), DelayLine(0.1f), DelayLine(0.1f)};
    std::array<std::array<float, 2>, kCombs> soft_{};
    std::array<DelayLine, kAllpasses> allpasses_{DelayLine(0.05f), DelayLine(0.05f)};
};

}  // namespace engine
