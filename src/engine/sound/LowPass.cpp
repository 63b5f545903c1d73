#include "engine/sound/LowPass.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Math.h"

namespace engine {
namespace {

constexpr float kRate = 48000;
constexpr float kOpen = 20000;  // hertz; changes nothing that can be heard
constexpr int kStep = 32;       // frames between two settings of a gliding filter

}  // namespace

void LowPass::Reset(float hertz)
{
    channels_ = {};
    hertz_ = target_ = hertz > 0 ? std::clamp(hertz, 10.0f, kOpen) : 0;
    if (hertz_ > 0)
        Tune();
}

void LowPass::Set(float hertz)
{
    target_ = hertz > 0 ? std::clamp(hertz, 10.0f, kOpen) : 0;
}

void LowPass::Tune()
{
    const float g = std::tan(kPi * hertz_ / kRate);
    a1_ = 1 / (1 + g * (g + 1.41421356f));
    a2_ = g * a1_;
    a3_ = g * a2_;
}

void LowPass::Process(float* stereo, int frames)
{
    if (hertz_ == 0) {
        if (target_ == 0 || frames == 0)
            return;
        // As if it had always been there, or its start would click.
        hertz_ = kOpen;
        channels_[0] = {0, stereo[0]};
        channels_[1] = {0, stereo[1]};
        Tune();
    }
    for (int at = 0; at < frames; at += kStep) {
        const float goal = target_ > 0 ? target_ : kOpen;
        if (hertz_ != goal) {
            hertz_ = std::abs(hertz_ - goal) < goal * 0.01f ? goal : hertz_ * std::pow(goal / hertz_, 0.15f);
            Tune();
        }
        const int end = std::min(at + kStep, frames);
        // Both sides in one go: each has to wait for its own last result, so together they take half the time.
        std::array<Channel, 2> now = channels_;
        for (int i = at; i < end; ++i)
            for (int side = 0; side < 2; ++side) {
                auto& [band, low] = now[side];
                const float v3 = stereo[2 * i + side] - low;
                const float v1 = a1_ * band + a2_ * v3;
                const float v2 = low + a2_ * band + a3_ * v3;
                band = 2 * v1 - band;
                low = 2 * v2 - low;
                stereo[2 * i + side] = v2;
            }
        // Numbers this small would make the processor crawl.
        for (int side = 0; side < 2; ++side)
            channels_[side] = {std::abs(now[side].band) < 1e-15f ? 0 : now[side].band,
                               std::abs(now[side].low) < 1e-15f ? 0 : now[side].low};
    }
    if (target_ == 0 && hertz_ == kOpen)
        hertz_ = 0;
}

}  // namespace engine
