/*
 * Checks the ways in which events reach an animator's parameters: directly, as a step of state
 * logic, through a filter, and by the name of a trigger group. The tests share a fixture whose
 * animator sits on an object called "dog", and they read the outcome back with Parameter. What is
 * not set reads as 0, which is how a blocked event is told from one that got through.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "engine/objects/SceneObject.h"
#include "foundation/modifiers/FloatMods.h"
#include "look/animation/AnimatorEvents.h"

using namespace Tamsel;
using Type = AnimationEventType;

namespace {

struct AnimatorEventsTest : testing::Test {
    AnimatorEventsTest()
    {
        auto set = std::make_shared<engine::AnimationSet>();
        set->layers = {"body", "face", "tail"};
        set->states = {{"WAG"}};
        animator.SetClips(set);
    }
    // Declared first, as the animator is created in its world and the owner points to that
    // animator.
    engine::Runtime runtime{{.draws = false}};
    engine::Animator& animator = runtime.world.Create("dog").Add<engine::Animator>();
    AnimatorTrigger::EventAnimatorContainer owner{&animator};
};

}  // namespace

TEST_F(AnimatorEventsTest, SetParametersFromText)
{
    // The value is given as text and converted by type: "True" becomes 1 and "0.5" becomes 0.5. A
    // Trigger needs no text, and Continue needs no name either, as it sets "continue".
    const struct {
        Effects::AnimationEvent event;
        const char* parameter;
        float expected;
    } cases[] = {
        {{"go", "", Type::Trigger}, "go", 1},      {{"sits", "True", Type::Bool}, "sits", 1},
        {{"count", "3", Type::Int}, "count", 3},   {{"speed", "0.5", Type::Float}, "speed", 0.5f},
        {{"", "", Type::Continue}, "continue", 1},
    };
    for (const auto& c : cases) {
        c.event.Activate(&animator);
        EXPECT_EQ(animator.Parameter(c.parameter), c.expected) << c.parameter;
    }
    // Text that is no number throws rather than counting as 0.
    EXPECT_THROW(Effects::AnimationEvent("count", "three", Type::Int).Activate(&animator), std::invalid_argument);

    struct Sitting final : IStateAnimator {
        explicit Sitting(engine::Animator& animator) : animator(&animator) {}
        engine::Animator* Animator() const override { return animator; }
        engine::Animator* animator;
    } sitting(animator);
    Effects::AnimationEvent event("count", "4", Type::Int);
    // Used as a step, the event gets its animator from the IStateAnimator it is handed, not from a
    // direct pointer.
    StateLogic<IStateAnimator>::IEvent& step = event;
    step.Trigger(sitting);
    EXPECT_EQ(animator.Parameter("count"), 4);

    std::string logged;
    // The hook writes to a local variable, so it must be removed before that goes out of scope.
    const int hook = engine::Log::AddHook([&](const engine::LogLine& line) { logged = line.text; });
    Effects::AnimationEvent("", "1", Type::Float).Activate(&animator);
    engine::Log::RemoveHook(hook);
    EXPECT_EQ(logged, "EntityState on dog wants to trigger StateMachineEvent Float but has no data!");

    // The value 3 shows that the enum's number is sent, not its position in the list, which would
    // be 0.
    enum class Mood { Happy = 3 };
    Triggers::Action.SetStateTrigger(owner, Mood::Happy);
    EXPECT_EQ(animator.Parameter("action"), 3);
    EXPECT_EQ(animator.Parameter("action_trigger"), 1);
}

TEST_F(AnimatorEventsTest, AreFilteredByLists)
{
    auto& filter = animator.Object().Add<AnimationExtender>();
    // Being on both lists lets "a" through, while "b", on neither, is stopped.
    filter.whitelist = filter.blacklist = {"a"};
    filter.SetAnimatorInt("a", 1);
    filter.SetAnimatorInt("b", 1);
    EXPECT_EQ(animator.Parameter("a"), 1);
    EXPECT_EQ(animator.Parameter("b"), 0);
    // Forcing passes over the lists, also when the parameter is given by its hash.
    filter.ForceAnimation = true;
    filter.SetAnimatorInt(engine::Animator::Hash("b"), 2);
    EXPECT_EQ(animator.Parameter("b"), 2);
    filter.PlayAnimation("WAG");
    // Index 2 is "tail", the last of the three layers.
    EXPECT_EQ(animator.CurrentState(2), "WAG");
}

TEST_F(AnimatorEventsTest, AreCalledInGroups)
{
    auto& trigger = animator.Object().Add<AnimatorTrigger>();
    auto fromMod = std::make_shared<Effects::SetAnimatorValue>();
    fromMod->type = Type::Float;
    fromMod->id = "speed";
    fromMod->value = std::make_shared<FloatMods::Mods::OffsetValue>(2.0f);
    AnimatorTrigger::EventTrigger group;
    group.id = "start";
    group.Event = {Effects::AnimationEvent("go", "", Type::Trigger)};
    // The second reference is left empty and has to be skipped without harm.
    group.EventReferences = {SerInt<Utility::IEventTriggerOf<IAnimatorRef*>>(fromMod), {}};
    trigger.Triggers = {group};
    // Ids are compared with their case, so "Start" does not find "start".
    trigger.ApplyTrigger("Start");
    EXPECT_EQ(animator.Parameter("go"), 0);
    trigger.ApplyTrigger("start");
    EXPECT_EQ(animator.Parameter("go"), 1);
    EXPECT_EQ(animator.Parameter("speed"), 2);
}
