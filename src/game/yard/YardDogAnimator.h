#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "game/Engine.h"
#include "game/interface/InputEvents.h"

namespace engine {
class AnimationSet;
class Animator;
class Rigidbody;
}  // namespace engine

namespace Scrumble {

class Dog;

/// Picks the animation of a dog from what its body is doing. What the set of the dog doesn't have is left out.
class YardDogAnimator final : public Component {
public:
    static constexpr char Animation_Idle_Panting[] = "IDLE_Panting";
    static constexpr char Animation_Idle_Blink[] = "IDLE_Blink";
    static constexpr char Animation_Idle_LookLeft[] = "IDLE_LookLeft";
    static constexpr char Animation_Idle_LookRight[] = "IDLE_LookRight";
    static constexpr char Animation_Jostle[] = "JOSTLE";
    static constexpr char Animation_Bark[] = "BARK";

    // -- set by the template
    std::shared_ptr<const engine::AnimationSet> DefaultAC;
    std::shared_ptr<const engine::AnimationSet> ThinnerAC;  ///< for an enlarged dog
    std::shared_ptr<const engine::AnimationSet> ThickerAC;  ///< for a shrunk one
    float FastMovement = 1;
    float JostleSpeed = 0.3f;
    float ImpactSpeedThreshold = 1.2f;
    float SettleSpeedThreshold = 0.05f;
    float SettleAngularThreshold = 5;
    float SettleDuration = 0.25f;
    float MinImpactHold = 0.12f;
    float MinIdleTime = 2, MaxIdleTime = 5;
    float MinPantTime = 1, MaxPantTime = 3;

    /// Without `force` a sleepy or barking dog isn't disturbed. From the share `time` of the clip on.
    void PlayAnimation(std::string_view name, bool force = false, float time = 0);
    /// The factor on the size of the dog is another one.
    void ChangeSizeAnimator(float valueChange);
    void Bark();
    /// It has just come out of a merge.
    void Appear();
    void PlayImpact();
    void StartDropTimeout();
    void StartIdleRoutine();
    void StopIdleRoutine();
    void CancelAllStates();

    bool IsBarking() const { return isBarking_; }
    bool IsDropping() const { return dropActive_; }
    bool IsInImpact() const { return isInImpact_; }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnStep(float seconds) override;
    void OnContactBegin(const engine::Contact& contact) override;

private:
    void OnYardEntitySelect(InputEvents::OnYardEntitySelect& event);
    void AimSquash(Vector2 normal);
    void ReadClips();
    bool Has(std::string_view clip) const;
    bool IsPlaying(std::string_view state) const;
    bool IsSleepy() const;
    Task<void> DropTimeout();
    Task<void> Idle();
    Task<void> Impact();
    Task<void> BarkFor();

    Ref<engine::Animator> animator_;
    Ref<engine::Rigidbody> body_;
    Ref<Dog> dog_;
    std::vector<std::string> clipNames_;
    std::vector<std::string> idleClips_;
    bool wasMovingFast_ = false;
    bool dropActive_ = true;
    bool isBarking_ = false;
    bool isInImpact_ = false;
    bool playedJostleOut_ = false;
    engine::Routine idleRoutine_, dropRoutine_, impactRoutine_;
};

}  // namespace Scrumble
