/*
 * Runs callbacks after a delay in time or frames, and makes random bright colours. The delays are
 * coroutines run by the component, so stopping its routines also drops callbacks that are still
 * waiting.
 */
#include "game/catalogue/SceneComponentExtensions.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/tasks/Task.h"

namespace Scrumble::SceneComponentExtensions {

Task<void> EasyDelayRoutine(double delayTime, std::function<void()> onDelayComplete)
{
    co_await engine::Seconds(delayTime);
    if (onDelayComplete)
        onDelayComplete();
}

Task<void> EasyDelayFrameRoutine(std::function<void()> onDelayComplete, int frameCount)
{
    // With a count of 0 or less nothing is awaited, and the callback runs without a suspension.
    for (; frameCount > 0; --frameCount)
        co_await engine::NextFrame();
    if (onDelayComplete)
        onDelayComplete();
}

Routine EasyDelay(Component& self, double delayTime, std::function<void()> onDelayComplete)
{
    return self.Run(EasyDelayRoutine(delayTime, std::move(onDelayComplete)));
}

void EasyDelayFrame(Component& self, std::function<void()> onDelayComplete, int frameCount)
{
    Log::Info("Easy Delay Frame");
    self.Run(EasyDelayFrameRoutine(std::move(onDelayComplete), frameCount));
}

void EasyDelayClear(Component& self)
{
    self.StopRoutines();
}

Color GetUniqueColor()
{
    // Turns a hue into red, green and blue with full brightness; no part falls below 1 - 0.7 =
    // 0.3. For hue 0.5 the distances are 0, 2 and 2, which gives (0.3, 1, 1), a cyan.
    constexpr float saturation = 0.7f;
    const float hue = engine::Sparkle::RandomFloat(0.05f, 0.95f);
    const auto part = [hue](float offset) {
        const float distance = std::fabs(std::fmod(hue * 6 + offset, 6.0f) - 3);
        return 1 - saturation + saturation * std::clamp(distance - 1, 0.0f, 1.0f);
    };
    return {part(0), part(4), part(2), 1};
}

}  // namespace Scrumble::SceneComponentExtensions
