/*
 * Counts a remaining time down frame by frame and raises an event when it reaches 0, once for each
 * run.
 */
#include "look/effects/TimerEvent.h"

#include <algorithm>

namespace Tamsel {

void TimerEvent::StartTimer()
{
    left_ = duration;
    if (durationCalculator)
        left_ = IModExtensions::GetValue<float>(durationCalculator.get(),
                                                IModExtensions::Init<float>(durationCalculator.get(), duration));
}

void TimerEvent::SetDuration(float seconds)
{
    // Told 5 seconds with an offset of 1, it ends after 4.
    duration = seconds - durationOffset;
    StartTimer();
}

void TimerEvent::OnEnable()
{
    if (startOnEnable)
        StartTimer();
}

void TimerEvent::OnFrame(float seconds)
{
    // At 0 the timer rests, so the event isn't repeated until something starts it again.
    if (left_ <= 0)
        return;
    left_ = std::max(left_ - seconds, 0.0f);
    if (left_ > 0)
        return;
    OnTimerEnded();
    if (looping)
        StartTimer();
}

}  // namespace Tamsel
