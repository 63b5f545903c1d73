/*
 * Changes interleaved stereo blocks in place, reckoning with 48000 frames a second. Settings are
 * copied into locals before the sample loop, so a block is computed with one set of them, while
 * filter histories, delay lines and counters carry over to the next block. A send copies its block
 * into a buffer and counts it; each receive that holds the send adds that buffer to its own voice,
 * provided the count has moved since it last looked. SetReceives joins the two, and MakeFilter
 * builds any of the filters from its type.
 */
#include "audio/effects/AudioFilters.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>
#include <utility>

#include "engine/base/Log.h"

namespace Sonwick {

namespace {
constexpr float kRate = 48000;
}

// NaN and infinities fall to the lower bound, since a clamp would let NaN through and it would
// then stay in the filters' histories.
Bounded& Bounded::operator=(float value)
{
    value_ = std::isfinite(value) ? std::clamp(value, low_, high_) : low_;
    return *this;
}

// --- Equaliser

BiquadFilters::Coefficients BiquadFilters::Tune() const
{
    // Frequency ends at 22000, below half the rate, so w stays under pi and the sine above zero. Q
    // is at least 0.3, so alpha is finite.
    const double w = 2 * std::numbers::pi * Frequency / kRate;
    const double c = std::cos(w), alpha = std::sin(w) / (2 * Q);
    // Gain is divided by 40, not 20, because the formulas for shelves and peaks reach a * a. At 20
    // dB a is about 3.16 and the boost is 10, which is 20 dB.
    const double a = std::max(std::pow(10.0, Gain / 40.0), std::numeric_limits<double>::min());
    const double s = 2 * std::sqrt(a) * alpha;
    switch (Type.load()) {
        case FilterType::Allpass:
            return {1 - alpha, -2 * c, 1 + alpha, 1 + alpha, -2 * c, 1 - alpha};
        case FilterType::LowPass:
            return {(1 - c) / 2, 1 - c, (1 - c) / 2, 1 + alpha, -2 * c, 1 - alpha};
        case FilterType::HighPass:
            return {(1 + c) / 2, -(1 + c), (1 + c) / 2, 1 + alpha, -2 * c, 1 - alpha};
        case FilterType::Notch:
            return {1, -2 * c, 1, 1 + alpha, -2 * c, 1 - alpha};
        case FilterType::LowShelf:
            return {a * (a + 1 - (a - 1) * c + s), 2 * a * (a - 1 - (a + 1) * c), a * (a + 1 - (a - 1) * c - s),
                    a + 1 + (a - 1) * c + s,       -2 * (a - 1 + (a + 1) * c),    a + 1 + (a - 1) * c - s};
        case FilterType::HighShelf:
            return {a * (a + 1 + (a - 1) * c + s), -2 * a * (a - 1 + (a + 1) * c), a * (a + 1 + (a - 1) * c - s),
                    a + 1 - (a - 1) * c + s,       2 * (a - 1 - (a + 1) * c),      a + 1 - (a - 1) * c - s};
        case FilterType::PeakingEQ:
            return {1 + alpha * a, -2 * c, 1 - alpha * a, 1 + alpha / a, -2 * c, 1 - alpha / a};
    }
    // A value outside the enum leaves the sound as it is, for y is then x.
    return {1, 0, 0, 1, 0, 0};
}

void BiquadFilters::ProcessSamples(float* stereo, int frames)
{
    const auto [b0, b1, b2, a0, a1, a2] = Tune();
    const double mix = DryWet, volume = Vol;
    for (int i = 0; i < 2 * frames; ++i) {
        // Left and right keep separate histories, as the samples take turns.
        Past& past = past_[std::size_t(i % 2)];
        const double x = stereo[i];
        double y = (b0 * x + b1 * past.in1 + b2 * past.in2 - a1 * past.out1 - a2 * past.out2) / a0;
        // A fading tail ends in a true zero instead of creeping down into denormal numbers, which
        // many processors handle slowly.
        if (std::abs(y) < 1e-30)
            y = 0;
        // The braces are evaluated before the assignment, so the old in1 and out1 move back one
        // place. The history takes y before mix, volume and clamp; otherwise these would feed back
        // into the filter.
        past = {x, past.in1, y, past.out1};
        stereo[i] = float(std::clamp((1 - mix) * x + mix * y * volume, -1.0, 1.0));
    }
}

// --- Echoes

void BasicDelay::ProcessSamples(float* stereo, int frames)
{
    constexpr float kFade = 0.05f * kRate;
    // At least one frame, since the line is read before the current frame is written. 500 ms make
    // 24000 frames.
    const float wanted = std::max(Delay / 1000 * kRate, 1.0f);
    if (now_ < 0)
        now_ = old_ = wanted;
    // A delay changed during a fade waits until a block finds the fade finished. Jumping at once
    // would drop the old echo while it can still be heard.
    if (fade_ <= 0 && wanted != now_) {
        old_ = std::exchange(now_, wanted);
        fade_ = 1;
    }
    const float dry = DryMix, wet = WetMix, decay = DecayRatio;
    for (int i = 0; i < frames; ++i) {
        for (int side = 0; side < 2; ++side) {
            float& sample = stereo[2 * i + side];
            float past = line_.Read(now_, side);
            // With fade_ at 1 this is wholly the old echo, at 0 wholly the new. It falls by 1/2400
            // a frame.
            if (fade_ > 0)
                past += (line_.Read(old_, side) - past) * fade_;
            // The line must take the sample before the mix overwrites it. Thus DryMix and WetMix
            // don't touch the repeats, and a decay of at most 0.99 lets them die away.
            line_.Write(side, sample + decay * past);
            sample = dry * sample + wet * past;
        }
        line_.Advance();
        fade_ = std::max(fade_ - 1 / kFade, 0.0f);
    }
}

void TapeDelay::ProcessSamples(float* stereo, int frames)
{
    const float wanted = std::max(Delay / 1000 * kRate, 1.0f);
    if (now_ < 0)
        now_ = target_ = wanted;
    // A new target in mid-glide starts another glide from wherever now_ is. With blocks of 256
    // frames it takes 188 blocks, or 48128 frames.
    if (wanted != target_) {
        target_ = wanted;
        left_ = frames * int(std::ceil(kRate / float(frames)));  // about a second, in whole blocks
        step_ = (target_ - now_) / float(left_);
    }
    const float dry = DryMix, wet = WetMix, decay = DecayRatio;
    for (int i = 0; i < frames; ++i) {
        // The last step lands on the target itself, because the added steps gather rounding
        // errors.
        if (left_ > 0)
            now_ = --left_ == 0 ? target_ : now_ + step_;
        for (int side = 0; side < 2; ++side) {
            float& sample = stereo[2 * i + side];
            const float past = line_.Read(now_, side);
            line_.Write(side, sample + decay * past);
            sample = dry * sample + wet * past;
        }
        line_.Advance();
    }
}

// --- Coarse sounds

void BitCrusher::ProcessSamples(float* stereo, int frames)
{
    // The bounds keep the shift below within an int. A depth of 1 leaves the steps -1, 0 and 1.
    const int depth = std::clamp(BitDepth.load(), 1, 30), rate = CrushRate;
    const float steps = float(1 << (depth - 1));
    // Coarser sound is made quieter: the gain is about 0.22 at depth 1 and 1 at depth 24. Above 24
    // it exceeds 1, hence the clamp in crush.
    const float gain = std::log(float(depth) + 1) / 3.2188759f;
    // How many frames share one crushed value: a rate of 12000 gives 4. Rates of zero or less, or
    // above 48000, give 1.
    const int hold = rate > 0 ? std::max(int(kRate) / rate, 1) : 1;
    const float mix = DryWet, smooth = Smooth;
    const auto crush = [&](float x) { return std::clamp(gain * std::nearbyint(steps * x) / steps, -1.0f, 1.0f); };
    // Folding to mono comes before the mix, so it works in full even with DryWet at 0.
    if (Mono)
        for (int i = 0; i < frames; ++i)
            stereo[2 * i] = stereo[2 * i + 1] = (stereo[2 * i] + stereo[2 * i + 1]) / 2;
    for (int side = 0; side < 2; ++side)
        for (int from = 0; from < frames; from += hold) {
            const float first = crush(stereo[2 * from + side]);
            const int next = from + hold;
            // The next group's first sample is still untouched here, as groups are written in
            // order. The last group of a block has no successor to lean towards and stays flat.
            const float slope =
                smooth > 0 && next < frames ? (crush(stereo[2 * next + side]) - first) / float(hold) : 0;
            for (int j = 0; j < hold && from + j < frames; ++j) {
                float& sample = stereo[2 * (from + j) + side];
                sample += mix * (first + slope * float(j) * smooth - sample);
            }
        }
}

void Downsampler::ProcessSamples(float* stereo, int frames)
{
    const int factor = std::max(DownsampleFactor.load(), 1);
    // A one-pole low-pass at half the reduced rate dampens what the lower rate can't carry. Factor
    // 2 puts the edge at 12000 Hz and alpha at about 0.61. Factor 1 still smooths a little.
    const float period = 1 / kRate, edge = 1 / (2 * std::numbers::pi_v<float> * kRate / (2 * float(factor)));
    const float alpha = period / (period + edge);
    for (int i = 0; i < frames; ++i) {
        // The counter outlives the block, so the spacing holds across block borders. Factor 3
        // takes one frame and repeats it for the next two.
        const bool takes = counter_ <= 0;
        counter_ = takes ? factor - 1 : counter_ - 1;
        for (std::size_t side = 0; side < 2; ++side) {
            float& sample = stereo[2 * std::size_t(i) + side];
            state_[side] += alpha * (sample - state_[side]);
            if (takes)
                held_[side] = state_[side];
            sample = held_[side];
        }
    }
}

// --- Measuring and sending

void LoudnessMeter::UpdateVariables(float seconds)
{
    // The clamp prevents overshooting after a long frame: at a LerpSpeed of 5, anything from 0.2
    // seconds on goes straight to the level.
    const float share = std::clamp(LerpSpeed * seconds, 0.0f, 1.0f);
    for (std::size_t side = 0; side < 2; ++side)
        ChannelLevelsLerped[side] += (ChannelLevels[side] - ChannelLevelsLerped[side]) * share;
}

void LoudnessMeter::ProcessSamples(float* stereo, int frames)
{
    const bool squares = MeterType == LoudnessMeterType::RMS;
    for (int side = 0; side < 2; ++side) {
        float level = 0;
        for (int i = side; i < 2 * frames; i += 2)
            level = squares ? level + stereo[i] * stereo[i] : std::max(level, std::abs(stereo[i]));
        // Stored once the whole block is measured, so the game's thread doesn't see a half-built
        // level.
        ChannelLevels[std::size_t(side)] = squares ? std::sqrt(level / float(std::max(frames, 1))) : level;
    }
}

void AudioSend::SetReceives(const std::vector<std::shared_ptr<AudioReceive>>& receives)
{
    for (const auto& old : receives_)
        if (const auto receive = old.lock())
            receive->RemoveSends(*this);
    receives_.clear();
    for (const auto& receive : receives)
        if (receive) {
            // Needs this send to be owned by a shared_ptr already, as MakeFilter provides. The
            // receive keeps the send alive, so the send holds the receive weakly; two strong
            // pointers would never let go of each other.
            receive->AssignSends(shared_from_this());
            receives_.push_back(receive);
        }
}

// A bypassed send passes on a block of silence, not its last sound.
void AudioSend::Skip()
{
    cached_.fill(0);
    ++blocks_;
}

void AudioSend::ProcessSamples(float* stereo, int frames)
{
    const float before = VolBeforeSend, after = VolAfterSend;
    const int count = std::min(2 * frames, int(cached_.size()));
    for (int i = 0; i < count; ++i) {
        // Receivers get the sample before VolAfterSend. With 0.5 before and 0 after they hear half
        // the voice, while the voice itself is silent.
        cached_[std::size_t(i)] = stereo[i] * before;
        stereo[i] = cached_[std::size_t(i)] * after;
    }
    ++blocks_;
}

void AudioReceive::AssignSends(const std::shared_ptr<AudioSend>& send)
{
    const auto holds = [](AudioSend* wanted) { return [=](const Heard& heard) { return heard.send == wanted; }; };
    if (!send || std::ranges::any_of(sends_, holds(send.get())))
        return;
    const auto free = std::ranges::find_if(sends_, holds(nullptr));
    if (free == sends_.end()) {
        engine::Log::Warning("An AudioReceive can't hear more than " + std::to_string(kMostSends) + " sends");
        return;
    }
    // Ownership is taken before the slot is filled, so the audio thread can't find a pointer to a
    // send that nobody keeps. RemoveSends empties the slot but leaves kept_ alone.
    if (std::ranges::find(kept_, send) == kept_.end())
        kept_.push_back(send);
    free->send = send.get();
}

void AudioReceive::RemoveSends(const AudioSend& send)
{
    for (Heard& heard : sends_)
        if (heard.send == &send)
            heard.send = nullptr;
}

void AudioReceive::ProcessSamples(float* stereo, int frames)
{
    const int count = std::min(2 * frames, 512);
    std::array<float, 512> mixed{};
    for (Heard& heard : sends_) {
        // Read once, since the game's thread may empty the slot between the test and the use.
        const AudioSend* send = heard.send;
        // What no longer plays would hum its last block for ever.
        if (!send || std::exchange(heard.blocks, send->blocks_) == send->blocks_)
            continue;
        for (int i = 0; i < count; ++i)
            mixed[std::size_t(i)] += send->cached_[std::size_t(i)];
    }
    const float volume = Vol;
    const bool multiply = MultiplyMode;
    for (int i = 0; i < count; ++i) {
        const float sum = mixed[std::size_t(i)] * volume;
        // When multiplying, no fresh send means a sum of 0, which silences the voice.
        stereo[i] = multiply ? stereo[i] * sum : stereo[i] + sum;
    }
}

std::shared_ptr<IAudioFilter> MakeFilter(AudioFilterType type)
{
    switch (type) {
        case AudioFilterType::TapeDelay:
            return std::make_shared<TapeDelay>();
        case AudioFilterType::BitCrusher:
            return std::make_shared<BitCrusher>();
        case AudioFilterType::LoudnessMeter:
            return std::make_shared<LoudnessMeter>();
        case AudioFilterType::Send:
            return std::make_shared<AudioSend>();
        case AudioFilterType::Receive:
            return std::make_shared<AudioReceive>();
        case AudioFilterType::BasicDelay:
            return std::make_shared<BasicDelay>();
        case AudioFilterType::Downsampler:
            return std::make_shared<Downsampler>();
        // The cast relies on the first seven types standing in the same order as FilterType. Any
        // other new type needs its own case.
        default:
            return std::make_shared<BiquadFilters>(BiquadFilters::FilterType(type));
    }
}

}  // namespace Sonwick
