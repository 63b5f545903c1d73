/*
 * Takes an animated object through its life in a pool: begun at a chosen point of its animation,
 * marked as over, then given back. OnGet starts it anew each time it is taken out, while OnStart
 * starts it only if nothing else has yet. StartAnimation does the same work for both, and does
 * nothing but note the start when there is no animator.
 */
#include "look/effects/Particle.h"

#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/Visual.h"

namespace Tamsel {

namespace {

FloatMod Between(float low, float high)
{
    auto mod = std::make_shared<FloatMods::Mods::RandomisedValue>();
    mod->range = {low, high};
    return mod;
}

}  // namespace

Particle::Particle() : animStartTimer(Between(0.1f, 5)), animSpeed(Between(0.8f, 1.2f)) {}

void Particle::OnStart()
{
    if (!hasBegun_)
        StartAnimation();
}

void Particle::OnGet(IPool&)
{
    isOver_ = false;  // not everybody who takes one out gives it a duration
    StartAnimation();
}

void Particle::StartAnimation()
{
    hasBegun_ = true;
    if (!animator)
        return;
    float start = 0;
    if (animStartTimer)
        start =
            IModExtensions::GetValue<float>(animStartTimer.get(), IModExtensions::Init<float>(animStartTimer.get(), 0));
    if (animSpeed) {
        start = IModExtensions::Init<float>(animSpeed.get(), start);
        animator->speed = IModExtensions::GetValue<float>(animSpeed.get(), start);
    }
    std::string state = animator->CurrentState();
    if (const int choices = int(startingAnimationChoice.size()))
        state = startingAnimationChoice[std::size_t(engine::Sparkle::RandomInt(0, choices))];
    // Whole runs are dropped, since 1 is once through: 3.25 begins at 0.25, and -0.25 at 0.75.
    animator->Play(state, start - std::floor(start));
}

void Particle::Initialise(float duration)
{
    isOver_ = false;
    for (IDurationSet* part : Object().GetAllInChildren<IDurationSet>())
        part->SetDuration(duration);
}

void Particle::Dispose()
{
    // The first call skips this and only sets isOver_, which QueueForDispose reports. The next one
    // releases the object, or destroys it when there is no pool manager or it doesn't take the
    // object.
    if (isOver_ && !Object().IsDestroyed() && !(Pooling::manager && Pooling::manager->Release(Object())))
        Object().Destroy();
    isOver_ = true;
}

std::vector<engine::Visual*> Particle::Renderers() const
{
    return Object().GetAllInChildren<engine::Visual>();
}

void Particle::SetLevelLayer(int layer)
{
    Object().layer = layer;
    for (engine::Visual* renderer : Renderers())
        renderer->Object().layer = layer;
}

}  // namespace Tamsel
