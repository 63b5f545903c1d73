#pragma once

#include <array>
#include <atomic>
#include <memory>
#include <vector>

#include "engine/sound/SoundEffects.h"

namespace Sonwick {

/// Changes the samples of one voice. It runs on the audio thread; what the game turns meanwhile are atomics, read once
/// for each block.
class IAudioFilter : public engine::SoundFilter {
public:
    std::atomic<bool> Bypass = false;

    /// Once a frame, on the game's thread.
    virtual void UpdateVariables(float seconds) {}
    void Process(float* stereo, int frames) final
    {
        if (Bypass)
            Skip();
        else
            ProcessSamples(stereo, frames);
    }
    /// Left and right by turns.
    virtual void ProcessSamples(float* stereo, int frames) = 0;

protected:
    virtual void Skip() {}
};

/// A number that stays within its bounds.
class Bounded {
public:
    Bounded(float value, float low, float high) : value_(value), low_(low), high_(high) {}
    Bounded& operator=(float value);
    operator float() const { return value_.load(std::memory_order_relaxed); }

private:
    std::atomic<float> value_;
    const float low_, high_;
};

/// The usual equaliser filters.
class BiquadFilters final : public IAudioFilter {
public:
    enum class FilterType { Allpass, LowPass, HighPass, Notch, LowShelf, HighShelf, PeakingEQ };
    explicit BiquadFilters(FilterType type = FilterType::HighShelf) : Type(type) {}

    std::atomic<FilterType> Type;
    Bounded Q{0.6f, 0.3f, 5}, Frequency{250, 100, 22000};  ///< hertz
    Bounded Gain{0, -30, 30};                              ///< decibels, of shelves and peaks
    Bounded Vol{1, 0, 1}, DryWet{1, 0, 1};

    void ProcessSamples(float* stereo, int frames) override;

private:
    struct Coefficients {
        double b0, b1, b2, a0, a1, a2;
    };
    Coefficients Tune() const;

    struct Past {
        double in1 = 0, in2 = 0, out1 = 0, out2 = 0;
    };
    std::array<Past, 2> past_;
};

/// An echo. A new delay is reached by a cross-fade of 50 ms.
class BasicDelay final : public IAudioFilter {
public:
    Bounded Delay{500, 0, 5000};  ///< milliseconds
    Bounded DecayRatio{0.5f, 0, 0.99f}, DryMix{1, 0, 1}, WetMix{1, 0, 1};

    void ProcessSamples(float* stereo, int frames) override;

private:
    engine::DelayLine line_{5};
    float now_ = -1, old_ = 0, fade_ = 0;  ///< in frames; the fade goes from 1 to 0
};

/// An echo whose delay glides within a second, bending the pitch as tape does.
class TapeDelay final : public IAudioFilter {
public:
    Bounded Delay{500, 0, 5000};  ///< milliseconds
    Bounded DecayRatio{0.5f, 0, 0.99f}, DryMix{1, 0, 1}, WetMix{1, 0, 1};

    void ProcessSamples(float* stereo, int frames) override;

private:
    engine::DelayLine line_{5};
    float now_ = -1, target_ = 0, step_ = 0;
    int left_ = 0;  ///< frames of the glide
};

/// Fewer steps, up and along.
class BitCrusher final : public IAudioFilter {
public:
    std::atomic<int> BitDepth = 24, CrushRate = 48000;
    Bounded DryWet{1, 0, 1}, Smooth{1, 0, 1};
    std::atomic<bool> Mono = false;

    void ProcessSamples(float* stereo, int frames) override;
};

class Downsampler final : public IAudioFilter {
public:
    std::atomic<int> DownsampleFactor = 2;

    void ProcessSamples(float* stereo, int frames) override;

private:
    std::array<float, 2> state_{}, held_{};
    int counter_ = 0;
};

class LoudnessMeter final : public IAudioFilter {
public:
    enum class LoudnessMeterType { Peak, RMS };
    std::atomic<LoudnessMeterType> MeterType = LoudnessMeterType::Peak;
    std::atomic<float> LerpSpeed = 5;

    std::array<std::atomic<float>, 2> ChannelLevels{0.0f, 0.0f};
    std::array<float, 2> ChannelLevelsLerped{};  ///< of the game's thread
    float GetAvg() const { return (ChannelLevels[0] + ChannelLevels[1]) / 2; }

    void UpdateVariables(float seconds) override;
    void ProcessSamples(float* stereo, int frames) override;
};

class AudioReceive;

/// Hands its voice on to others that receive it.
class AudioSend final : public IAudioFilter, public std::enable_shared_from_this<AudioSend> {
public:
    using Receivers = std::vector<std::weak_ptr<AudioReceive>>;

    Bounded VolBeforeSend{1, 0, 1}, VolAfterSend{1, 0, 1};

    const Receivers& Receives() const { return receives_; }
    /// Those it had before hear it no more.
    void SetReceives(const std::vector<std::shared_ptr<AudioReceive>>& receives);

    void ProcessSamples(float* stereo, int frames) override;

private:
    friend class AudioReceive;
    void Skip() override;

    Receivers receives_;
    // Of the audio thread
    std::array<float, 512> cached_{};  ///< one block
    unsigned blocks_ = 0;              ///< so many have passed
};

/// Adds what its senders send, or multiplies with it.
class AudioReceive final : public IAudioFilter {
public:
    static constexpr std::size_t kMostSends = 16;

    Bounded Vol{1, 0, 1};
    std::atomic<bool> MultiplyMode = false;

    /// Beyond the most it can hear, there is a warning.
    void AssignSends(const std::shared_ptr<AudioSend>& send);
    void RemoveSends(const AudioSend& send);

    void ProcessSamples(float* stereo, int frames) override;

private:
    struct Heard {
        std::atomic<AudioSend*> send = nullptr;
        unsigned blocks = 0;  ///< of the audio thread: how many of it had passed the last time
    };
    std::array<Heard, kMostSends> sends_;
    std::vector<std::shared_ptr<AudioSend>> kept_;  ///< all it ever had: the audio thread may still be reading one
};

enum class AudioFilterType {
    AllpassFilter,
    LowPassFilter,
    HighPassFilter,
    NotchFilter,
    LowShelfFilter,
    HighShelfFilter,
    PeakingEQFilter,
    TapeDelay,
    BitCrusher,
    LoudnessMeter,
    Send,
    Receive,
    BasicDelay,
    Downsampler
};
std::shared_ptr<IAudioFilter> MakeFilter(AudioFilterType type);

}  // namespace Sonwick
