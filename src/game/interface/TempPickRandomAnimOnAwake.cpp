/*
 * Picks one of the named animation states at random and plays it, once on creation and again
 * whenever RandomiseAnim is called.
 */
#include "game/interface/TempPickRandomAnimOnAwake.h"

#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/SceneObject.h"

namespace Scrumble {

void TempPickRandomAnimOnAwake::RandomiseAnim()
{
    // The pick is kept in randomState even if there is no animator to play it. The same state may
    // come up twice running.
    if (!animationStates.empty())
        randomState = animationStates[std::size_t(engine::Sparkle::RandomInt(0, int(animationStates.size())))];
    auto* animator = Object().Get<engine::Animator>();
    if (!animator) {
        engine::Log::Warning("No Animator found on " + Object().Name());
    } else if (animationStates.empty()) {
        engine::Log::Info("No animation states assigned to " + Object().Name());
    } else {
        animator->Play(randomState, 0.0f);
        if (auto* image = Object().Get<engine::Image>())
            image->SetNativeSize();
    }
}

}  // namespace Scrumble
