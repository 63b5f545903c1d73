#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Animator.h"
#include "foundation/Contracts.h"
#include "foundation/modifiers/ValueMods.h"
#include "foundation/pools/UtilityEvents.h"
#include "foundation/references/ID.h"
#include "foundation/references/SerInt.h"

namespace Tamsel {

/// Numbers of the parameters that many animators share.
struct AnimationID {
    static constexpr int Timer = engine::Animator::Hash("timer");
    static constexpr int Duration = engine::Animator::Hash("duration");
    static constexpr int Continue = engine::Animator::Hash("continue");
    static constexpr int Death = engine::Animator::Hash("death");
    static constexpr int Hit = engine::Animator::Hash("hit");
};

/// For animators that may be missing: then nothing happens. A parameter is told by its name or by its number.
struct AnimatorExtensions {
    template <class Id>
    static void SetAnimatorTrigger(const IAnimatorRef& owner, const Id& trigger)
    {
        Set(owner, trigger, 1);
    }
    template <class Id>
    static void SetAnimatorFloat(const IAnimatorRef& owner, const Id& id, float value)
    {
        Set(owner, id, value);
    }
    template <class Id>
    static void SetAnimatorBool(const IAnimatorRef& owner, const Id& id, bool value)
    {
        Set(owner, id, float(value));
    }
    template <class Id>
    static void SetAnimatorInt(const IAnimatorRef& owner, const Id& id, int value)
    {
        Set(owner, id, float(value));
    }

private:
    template <class Id>
    static void Set(const IAnimatorRef& owner, const Id& id, float value)
    {
        if (engine::Animator* animator = owner.Animator())
            animator->SetParameter(id, value);
    }
};

/// Names of parameters that state machines share.
struct Triggers {
    static constexpr const char *Idle = "idle", *Move = "walking", *Enter = "OnEnter", *Exit = "OnExit",
                                *Stay = "OnStay";

    /// A number that says which state is meant, and the trigger that makes the animator go there.
    struct State {
        const char *state, *trigger;

        template <class Enum>
        void SetStateTrigger(const IAnimatorRef& entity, Enum value) const
        {
            AnimatorExtensions::SetAnimatorInt(entity, state, int(value));
            AnimatorExtensions::SetAnimatorTrigger(entity, trigger);
        }
    };
    static constexpr State Action{"action", "action_trigger"}, SuperState{"superstate", "superstate_trigger"};
};

enum class AnimationEventType {
    None = -1,
    Continue = 0,
    Trigger = 1,
    Bool = 2,
    PlayAnimation = 3,
    Int = 4,
    Float = 5,
    LayerBlend = 6,
    LayerSolo = 7
};

/// What animators can be told, as data.
namespace Effects {

/// With its value as text. Text that isn't of the type throws `std::invalid_argument`. States can have it as a step.
struct AnimationEvent final : StateLogic<IStateAnimator>::IEvent, Utility::IEventTriggerOf<IAnimatorRef*> {
    AnimationEvent(std::string id = {}, std::string value = {}, AnimationEventType type = AnimationEventType::Continue)
        : type(type), id(std::move(id)), value(std::move(value))
    {
    }

    AnimationEventType type;
    std::string id;  ///< of a parameter, a state or a layer
    std::string value;

    void Activate(engine::Animator* animator) const;
    void Trigger(IStateAnimator& state) override { Activate(state.Animator()); }
    void Trigger(IAnimatorRef* owner) override { Activate(owner ? owner->Animator() : nullptr); }
};

/// With its value from a modifier; one for another type of value gives 0. `LayerSolo` takes the number of a layer.
struct SetAnimatorValue final : Utility::IEventTriggerOf<IAnimatorRef*> {
    AnimationEventType type = AnimationEventType::Continue;
    std::string id;
    std::shared_ptr<IValueMod> value;  ///< without one nothing happens

    void Activate(engine::Animator* animator) const;
    void Trigger(IAnimatorRef* owner) override { Activate(owner ? owner->Animator() : nullptr); }
};

}  // namespace Effects

/// Groups of such commands, each called by its id.
class AnimatorTrigger final : public engine::Component {
public:
    struct EventTrigger final : IID {
        std::string id;
        std::vector<Effects::AnimationEvent> Event;
        std::vector<SerInt<Utility::IEventTriggerOf<IAnimatorRef*>>> EventReferences;

        std::string ID() const override { return id; }
        void ApplyEvent(engine::Animator* animator);
    };
    struct EventAnimatorContainer final : IAnimatorRef {
        explicit EventAnimatorContainer(engine::Animator* animator) : animator(animator) {}
        engine::Animator* Animator() const override { return animator; }
        engine::Animator* animator;
    };

    std::vector<EventTrigger> Triggers;
    engine::Ref<engine::Animator> animator;  ///< unset: the one on its object

    void ApplyTrigger(std::string_view id);

private:
    void OnCreate() override;
};

/// Lets only some commands through to the animator on its object. What is on the whitelist passes; without one, all
/// that isn't on the blacklist.
class AnimationExtender final : public engine::Component {
public:
    std::vector<std::string> whitelist, blacklist;
    std::vector<std::string> pauseGameOnAnimations;  ///< no animation pauses the game here
    bool ForceAnimation = false;                     ///< everything passes

    bool AllowAnimation(std::string_view id) const { return AllowAnimation(engine::Animator::Hash(id)); }
    bool AllowAnimation(int id) const;
    /// On every layer.
    void PlayAnimation(const std::string& id);
    void PauseOnAnimation(std::string_view) {}
    void PauseOnAnimation(int) {}
    template <class Id>
    void SetAnimatorTrigger(const Id& id)
    {
        Set(id, 1);
    }
    template <class Id>
    void SetAnimatorFloat(const Id& id, float value)
    {
        Set(id, value);
    }
    template <class Id>
    void SetAnimatorBool(const Id& id, bool value)
    {
        Set(id, float(value));
    }
    template <class Id>
    void SetAnimatorInt(const Id& id, int value)
    {
        Set(id, float(value));
    }

private:
    void OnCreate() override;
    template <class Id>
    void Set(const Id& id, float value)
    {
        if (animator_ && AllowAnimation(id))
            animator_->SetParameter(id, value);
    }

    engine::Ref<engine::Animator> animator_;
};

}  // namespace Tamsel
