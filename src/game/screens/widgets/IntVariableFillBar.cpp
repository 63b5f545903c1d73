/*
 * Draws the ratio of two shared numbers as the length of a line. A change of either calls
 * UpdateFillLevel, which reads both again and moves the line's last point.
 */
#include "game/screens/widgets/IntVariableFillBar.h"

#include <algorithm>

#include "engine/tweens/Tween.h"
#include "game/common/SharedVariables.h"

namespace Scrumble {

void IntVariableFillBar::OnStart()
{
    Listen(SharedVariables::Int(CurrentValue), &IntVariableFillBar::UpdateFillLevel);
    Listen(SharedVariables::Int(TargetValue), &IntVariableFillBar::UpdateFillLevel);
}

void IntVariableFillBar::UpdateFillLevel()
{
    if (!FillLine || FillLine->points.empty())
        return;
    const int current = SharedVariables::Int(CurrentValue), target = SharedVariables::Int(TargetValue);
    // Without a target there is nothing to be on the way to.
    const float length = target == 0 ? 0 : std::min(fillMax * (float(current) / float(target)), fillMax);
    // Starts from where the end now lies. With 30 of 120 and a fillMax of 4 it goes to x 1.
    engine::Tween::Value(*FillLine, FillLine->points.back(), Vector2{length, 0}, 1,
                         [line = FillLine.Get()](Vector2 end) { line->points.back() = end; });
}

}  // namespace Scrumble
