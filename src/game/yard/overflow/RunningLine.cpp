/*
 * While enabled, shifts the dashes of its line each frame and hides the object called "Line";
 * disabling it shows that object again.
 */
#include "game/yard/overflow/RunningLine.h"

#include <cmath>

#include "engine/objects/World.h"
#include "engine/view/LineRenderer.h"
#include "game/catalogue/Constants.h"

namespace Scrumble {

void RunningLine::OnEnable()
{
    if (auto* line = Object().Get<engine::LineRenderer>())
        line->color = Constants::GetColour("global/d_red");
    calmLine_ = World::Current().FindObject("Line");
    if (calmLine_)
        calmLine_->SetActive(false);
}

void RunningLine::OnFrame(float seconds)
{
    // The pattern repeats after one dash and one gap, so wrapping there isn't seen and keeps the
    // offset small.
    if (auto* line = Object().Get<engine::LineRenderer>())
        line->dashOffset = std::fmod(line->dashOffset + speed * seconds, line->dash + line->gap);
}

void RunningLine::OnDisable()
{
    if (calmLine_)
        calmLine_->SetActive(true);
}

}  // namespace Scrumble
