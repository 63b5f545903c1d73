/*
 * Builds the parts that a game runs on and hooks them into the phases of the world, so that one
 * call of `Frame` plays input, game and picture, and then the sound. The systems capture `this`,
 * so the object must stay where it was made. One pointer, set while the first member is built and
 * cleared after the others are gone, lets code find the runtime.
 */
#include "engine/app/Runtime.h"

#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/base/Time.h"
#include "engine/interface/EventSystem.h"
#include "engine/interface/Layout.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/tweens/Tween.h"

namespace engine {

namespace {
Runtime* current = nullptr;
}

Runtime::Runtime(Options options)
{
    if (options.draws)
        view = std::make_unique<View>();
    devices.onFocusChanged.Add([this](bool gained) { world.TellFocus(gained); });
    world.AddSystem(Phase::Devices, [this] {
        devices.Update();
        actions.Update(devices, Time::UnscaledDelta());
    });
    world.AddSystem(Phase::Interface, [] { EventSystem::UpdateCurrent(); });
    Assets::AddTo(world);
    Tween::AddTo(world);
    Animator::AddTo(world);
    ParticleSystem::AddTo(world);
    world.AddSystem(Phase::Layout, [] { Layout::Update(); });
    world.AddSystem(Phase::Draw, [this] {
        if (view)
            view->DrawFrame();
    });
}

Runtime::~Runtime() = default;

Runtime::Registration::Registration(Runtime& runtime)
{
    current = &runtime;
}
Runtime::Registration::~Registration()
{
    current = nullptr;
}

Runtime& Runtime::Current()
{
    return *current;
}
bool Runtime::Exists()
{
    return current;
}

void Runtime::Frame(double seconds)
{
    world.Frame(seconds);
    mixer.Update(seconds);
}

void Runtime::Advance(double seconds)
{
    // Rounds to whole frames: 0.02 s is 1.2 and plays one, 0.008 s is 0.48 and plays none.
    for (long i = std::lround(seconds * 60); i > 0; --i)
        Frame(1.0 / 60);
}

}  // namespace engine
