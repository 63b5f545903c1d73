/*
 * Changes interleaved stereo samples in place: a low or high pass, an echo, a chorus, a distortion
 * and a reverb. Each `Process` reads its settings once for the block and then goes through the
 * frames; filter memory and delay lines carry over to the next block, so blocks have to come in
 * order. `DelayLine` serves the echo, the chorus and the reverb: it is read at a distance in
 * frames that may be fractional, and its head moves on once both sides are written.
 */
#include "engine/sound/SoundEffects.h"

#include <algorithm>
#include <bit>
#include <cmath>

#include "engine/base/Math.h"

namespace engine {
namespace {

constexpr float kRate = 48000;

/// From hundredths of a decibel.
float Level(float millibels)
{
    // -2000 gives 0.1; from -10000 down it is silence rather than a tiny remainder.
    return millibels <= -10000 ? 0 : std::pow(10.0f, millibels / 2000);
}

/// How much of the way to a new sample a filter that ends at this frequency goes.
float Share(float hertz)
{
    // 0 hertz gives 0, which stands still, and 5000 hertz gives 1 - exp(-0.654), about 0.48.
    return 1 - std::exp(-2 * kPi * std::clamp(hertz, 0.0f, kRate / 2) / kRate);
}

/// Numbers this small would make the processor crawl.
float Awake(float value)
{
    return std::abs(value) < 1e-15f ? 0 : value;
}

}  // namespace

void PassFilter::Process(float* stereo, int frames)
{
    // The upper limit stays below half the rate, 24000, where the tangent would run off to
    // infinity.
    const float g = std::tan(kPi * std::clamp(frequency.load(), 10.0f, 22000.0f) / kRate);
    const float damping = 1 / std::clamp(resonance.load(), 0.1f, 10.0f);
    const float a1 = 1 / (1 + g * (g + damping)), a2 = g * a1, a3 = g * a2;
    for (int side = 0; side < 2; ++side) {
        auto [band, low] = states_[std::size_t(side)];
        for (int i = side; i < 2 * frames; i += 2) {
            const float v3 = stereo[i] - low;
            const float v1 = a1 * band + a2 * v3;
            const float v2 = low + a2 * band + a3 * v3;
            band = 2 * v1 - band;
            low = 2 * v2 - low;
            stereo[i] = kind_ == Kind::Low ? v2 : stereo[i] - damping * v1 - v2;
        }
        states_[std::size_t(side)] = {Awake(band), Awake(low)};
    }
}

// The size is a power of two, so that a mask can wrap the index: 1 second needs 48002 frames and
// gets 65536.
DelayLine::DelayLine(float longest) : mask_(std::bit_ceil(std::size_t(longest * kRate) + 2) - 1), ring_(2 * (mask_ + 1))
{
}

float DelayLine::Read(float frames, int side) const
{
    frames = std::clamp(frames, 1.0f, float(mask_));
    const auto whole = std::size_t(frames);
    const float between = frames - float(whole);
    const float newer = ring_[2 * ((head_ - whole) & mask_) + std::size_t(side)];
    const float older = ring_[2 * ((head_ - whole - 1) & mask_) + std::size_t(side)];
    // A distance of 2.25 frames takes three quarters of the sample 2 back and one quarter of the
    // one 3 back.
    return newer + (older - newer) * between;
}

void DelayLine::Write(float left, float right)
{
    Write(0, left);
    Write(1, right);
    Advance();
}

void EchoFilter::Process(float* stereo, int frames)
{
    const float goal = std::clamp(delay.load(), 0.001f, 5.0f) * kRate;
    // Below 0 it hasn't played yet and takes the delay at once; later changes glide over the
    // block, so they don't click.
    if (now_ < 0)
        now_ = goal;
    const float step = (goal - now_) / float(std::max(frames, 1));
    // The decay stays below 1, so that the echoes die away.
    const float left = std::clamp(decay.load(), 0.0f, 0.99f), plain = dry, echo = wet;
    for (int i = 0; i < frames; ++i) {
        now_ += step;
        for (int side = 0; side < 2; ++side) {
            float& sample = stereo[2 * i + side];
            const float past = line_.Read(now_, side);
            line_.Write(side, Awake(sample + past * left));
            sample = sample * plain + past * echo;
        }
        line_.Advance();
    }
}

void ChorusFilter::Process(float* stereo, int frames)
{
    const float middle = std::clamp(delay.load(), 0.001f, 0.1f) * kRate;
    // A delay of 0.02 seconds and a depth of 0.5 sway between 480 and 1440 frames.
    const float stray = middle * std::clamp(depth.load(), 0.0f, 1.0f);
    const float step = 2 * kPi * rate / kRate, plain = dry;
    const float levels[] = {wet[0], wet[1], wet[2]};
    for (int i = 0; i < frames; ++i) {
        line_.Write(stereo[2 * i], stereo[2 * i + 1]);
        phase_ = std::fmod(phase_ + step, 2 * kPi);
        float places[3];
        for (int voice = 0; voice < 3; ++voice)
            places[voice] = middle + stray * std::sin(phase_ + float(voice) * 2 * kPi / 3);
        for (int side = 0; side < 2; ++side) {
            float sum = stereo[2 * i + side] * plain;
            for (int voice = 0; voice < 3; ++voice)
                sum += levels[voice] * line_.Read(places[voice], side);
            stereo[2 * i + side] = sum;
        }
    }
}

void DistortionFilter::Process(float* stereo, int frames)
{
    const float bend = std::clamp(level.load(), 0.0f, 0.99f);
    // A level of 0.5 gives 2, which lifts a sample of 0.5 to 0.75 and leaves 1 at 1. The limit of
    // 0.99 avoids a division by 0.
    const float k = 2 * bend / (1 - bend);
    for (int i = 0; i < 2 * frames; ++i)
        stereo[i] = (1 + k) * stereo[i] / (1 + k * std::abs(stereo[i]));
}

void ReverbFilter::Process(float* stereo, int frames)
{
    // Lengths that share no factor, so that their echoes never fall together.
    constexpr float kLengths[kCombs] = {1687, 1601, 2053, 2251, 1789, 1951};
    // The right side's echoes are this many frames longer, so the two sides differ.
    constexpr float kSpread = 37;
    constexpr float kAllpassLengths[kAllpasses] = {347, 113};

    const float plain = Level(dryLevel), all = Level(room);
    const float early = all * Level(reflections), late = all * Level(reverb) / kCombs;
    // A ratio of 1 gives 0, no dulling; 0.5 gives 0.25.
    const float dull = 1 - std::clamp(decayHFRatio.load() / 2 + 0.5f, 0.05f, 1.0f);
    const float bass = Level(roomLF), treble = Level(roomHF);
    const float belowBass = Share(lfReference), belowTreble = Share(hfReference);
    const float smear = 0.7f * std::clamp(diffusion.load() / 100, 0.0f, 1.0f);
    const float size = 0.6f + 0.4f * std::clamp(density.load() / 100, 0.0f, 1.0f);
    const float seconds = std::clamp(decayTime.load(), 0.1f, 20.0f);
    const float first = std::clamp(reflectDelay.load(), 0.0f, 0.3f) * kRate + 1;
    const float second = first + std::clamp(reverbDelay.load(), 0.0f, 0.1f) * kRate;
    float feedback[kCombs];
    // Over the decay time, the passes through a comb multiply to 0.001, which is 60 dB down. The
    // first comb at full size and 1 second gets about 0.78.
    for (int c = 0; c < kCombs; ++c)
        feedback[c] = std::pow(0.001f, kLengths[c] * size / kRate / seconds);

    for (int i = 0; i < frames; ++i) {
        const float in[2] = {stereo[2 * i], stereo[2 * i + 1]};
        float colored[2];
        for (std::size_t side = 0; side < 2; ++side) {
            auto& [low, notHigh] = tones_[side];
            low = Awake(low + (in[side] - low) * belowBass);
            notHigh = Awake(notHigh + (in[side] - notHigh) * belowTreble);
            // With both levels at 1 the three bands add up to the input again.
            colored[side] = low * bass + (notHigh - low) + (in[side] - notHigh) * treble;
        }
        past_.Write(colored[0], colored[1]);
        for (int side = 0; side < 2; ++side) {
            const float fed = past_.Read(second, side);
            float sum = 0;
            for (int c = 0; c < kCombs; ++c) {
                const float echo = combs_[std::size_t(c)].Read(kLengths[c] * size + kSpread * float(side), side);
                float& soft = soft_[std::size_t(c)][std::size_t(side)];
                soft = Awake(echo + (soft - echo) * dull);
                combs_[std::size_t(c)].Write(side, fed + soft * feedback[c]);
                sum += echo;
            }
            for (int a = 0; a < kAllpasses; ++a) {
                const float echo = allpasses_[std::size_t(a)].Read(kAllpassLengths[a] + kSpread * float(side), side);
                // Feeding forward and back by the same amount spreads the echoes in time but keeps
                // the balance of frequencies.
                const float into = Awake(sum + echo * smear);
                allpasses_[std::size_t(a)].Write(side, into);
                sum = echo - into * smear;
            }
            stereo[2 * i + side] = in[side] * plain + past_.Read(first, side) * early + sum * late;
        }
        for (DelayLine& comb : combs_)
            comb.Advance();
        for (DelayLine& allpass : allpasses_)
            allpass.Advance();
    }
}

}  // namespace engine
