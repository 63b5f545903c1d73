#pragma once

#include <memory>

namespace engine {
class AnimationSet;
}

namespace Scrumble {

/// What dogs do, by the names that `YardDogAnimator` plays. Lengths are shares of the dog's diameter, so that all dogs
/// share them.
std::shared_ptr<const engine::AnimationSet> DogClips();
/// "KingMergeAppear": the rays behind a King who has just come.
std::shared_ptr<const engine::AnimationSet> KingClips();
/// The hand that pets a dog comes, pats twice and goes.
std::shared_ptr<const engine::AnimationSet> HandClips();

}  // namespace Scrumble
