#include "engine/base/Time.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

struct Clock {
    double now = 0;
    double real = 0;
    long long steps = 0;  // steps made; their number times the length gives the time of a step without rounding drift
    double delta = 0;
    double unscaledDelta = 0;
    double smoothDelta = 0;
    double scale = 1;
    int frame = 0;
    int targetFrameRate = 60;
    bool paused = false;
    bool inStep = false;
};

Clock clock;
constexpr double kStepLength = 0.02;

}  // namespace

double Time::Now()
{
    // The last step of a frame may be early by a rounding error.
    return clock.inStep ? std::min(clock.steps * kStepLength, clock.now) : clock.now;
}
float Time::Delta()
{
    return clock.inStep ? kStep : float(clock.delta);
}
float Time::UnscaledDelta()
{
    return clock.inStep ? kStep : float(clock.unscaledDelta);
}
float Time::SmoothDelta()
{
    return float(clock.smoothDelta);
}
double Time::Real()
{
    return clock.real;
}
int Time::Frame()
{
    return clock.frame;
}
bool Time::InStep()
{
    return clock.inStep;
}
void Time::SetPaused(bool paused)
{
    clock.paused = paused;
}
bool Time::IsPaused()
{
    return clock.paused;
}
void Time::SetScale(float factor)
{
    clock.scale = std::max(0.0f, factor);
}
float Time::Scale()
{
    return clock.paused ? 0 : float(clock.scale);
}
void Time::SetTargetFrameRate(int frames)
{
    clock.targetFrameRate = frames;
}
int Time::TargetFrameRate()
{
    return clock.targetFrameRate;
}

bool Time::Tick(double period)
{
    return period <= 0 || Delta() >= std::fmod(Now(), period);
}

void Time::Reset()
{
    clock = Clock{};
}

void Time::BeginFrame(double realSeconds)
{
    if (!(realSeconds > 0))
        realSeconds = 0;  // the clock of the system was set back
    ++clock.frame;
    clock.real += realSeconds;
    clock.unscaledDelta = realSeconds;
    clock.delta = std::min(realSeconds * Scale(), double(kLongestFrame));
    clock.smoothDelta = clock.frame == 1 ? clock.delta : clock.smoothDelta + (clock.delta - clock.smoothDelta) * 0.2;
    clock.now += clock.delta;
}

bool Time::BeginStep()
{
    // The tolerance keeps a frame of exactly five steps from losing its last one to rounding.
    if ((clock.steps + 1) * kStepLength > clock.now + 1e-7)
        return false;
    ++clock.steps;
    clock.inStep = true;
    return true;
}

void Time::EndSteps()
{
    clock.inStep = false;
}

}  // namespace engine
