/*
 * Stops the engine's time for a moment through a task that holds a guard object. The first
 * component to be created becomes the shared instance, and a later one destroys its own object.
 */
#include "game/effects/ImpactFrame.h"

#include "engine/base/Time.h"
#include "engine/objects/SceneObject.h"

namespace Scrumble {

namespace {

Ref<ImpactFrame> instance;

/// Time goes on however the hit-stop ends.
struct Standstill {
    Standstill() { engine::Time::SetScale(0); }
    ~Standstill() { engine::Time::SetScale(1); }
};

}  // namespace

ImpactFrame* ImpactFrame::Instance()
{
    return instance.Get();
}

void ImpactFrame::ResetStatics()
{
    instance = nullptr;
}

void ImpactFrame::OnCreate()
{
    if (instance)
        Object().Destroy();
    else
        instance = this;
}

void ImpactFrame::OnDestroy()
{
    // A rejected duplicate must not clear the entry of the one in use.
    if (instance == this)
        instance = nullptr;
}

void ImpactFrame::Trigger(float seconds)
{
    Run(&ImpactFrame::Hold, seconds);
}

Task<void> ImpactFrame::Hold(float seconds)
{
    const Standstill standstill;
    // Waits in real time, since scaled time stands still here; 0.05 seconds become 50
    // milliseconds.
    co_await engine::RealMilliseconds(seconds * 1000);
}

}  // namespace Scrumble
