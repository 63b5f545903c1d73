/*
 * Plays effects through an EffectManager and particles through a pool, and checks when they end
 * and whether their objects are used again. Spark counts updates instead of seconds, so the
 * manager's tests need no clock; the particle tests step a Runtime in frames of 0.02 seconds.
 * Where both take part, the frame comes first and the manager's update after it. Effects applied
 * without a container still reach the manager the test has made, so that manager must exist
 * beforehand.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "engine/animation/Animator.h"
#include "engine/app/Runtime.h"
#include "engine/base/Time.h"
#include "engine/objects/SceneObject.h"
#include "foundation/pools/TemplatePools.h"
#include "look/effects/EffectManager.h"
#include "look/effects/EffectObject.h"
#include "look/effects/EffectTrigger.h"
#include "look/effects/ParticleSpawner.h"
#include "look/effects/Paths.h"
#include "look/effects/SceneEffects.h"
#include "look/effects/TimerEvent.h"

using namespace Tamsel;
using engine::SceneObject;

namespace {

/// Lasts for a time of its own, and counts what happens to it.
class Spark final : public IEffectInstance, public IDurationSet, public IManagedDisposableDuration {
public:
    explicit Spark(float seconds) : left(seconds) {}
    IEffectInstanceContainer* Container() const override { return container_; }
    void SetContainer(IEffectInstanceContainer* container) override { container_ = container; }
    void UpdateEffectInstance() override
    {
        // One update takes 1 off, so a Spark of 3 is over at the third.
        left -= 1;
        if (onUpdate)
            onUpdate();
    }
    float Duration() const override { return left; }
    void SetDuration(float seconds) override { left = seconds; }
    // The answer is left to the duration's own rule, so the tests check that rule and not one
    // written here.
    bool QueueForDispose() const override { return IManagedDisposableDuration::QueueForDispose(); }
    // Counted rather than noted as a flag, so that a second call shows up.
    void Dispose() override { ++disposed; }

    float left;
    int disposed = 0;
    std::function<void()> onUpdate;

private:
    IEffectInstanceContainer* container_ = nullptr;
};

struct SparkData final : IEffectData {
    explicit SparkData(float seconds) : seconds(seconds) {}
    using IEffectData::ApplyEffect;
    // Overriding this version hides the others of the same name; the using line above brings back
    // the call without arguments, which the tests need.
    EffectRef ApplyEffect(EffectTrigger*, IEffectInstanceContainer* container) override
    {
        // Kept so that a test can look at the part after the whole has ended. A further call
        // replaces it, and the older Spark lives on only in those who still hold it.
        last = std::make_shared<Spark>(seconds);
        if (container)
            container->RegisterEffectInstance(EffectRef(last));
        return EffectRef(last);
    }
    float seconds;
    std::shared_ptr<Spark> last;
};

struct Animal {
    virtual ~Animal() = default;
};
struct Dog : Animal {};

}  // namespace

TEST(EffectTrigger, FindsValuesByTypeAndId)
{
    EffectTrigger trigger;
    float number = 0;
    EXPECT_FALSE(trigger.GetData(number));
    trigger.SetData(3.0f, "a");
    // The one value there has the id "a", and asking for another id does not fall back to it.
    EXPECT_FALSE(trigger.GetData(number, "b"));
    trigger.SetData(2.0f);
    // A value stored without an id answers for ids that are not found, so "anything" gives 2. An
    // exact match goes first, so "a" still gives 3.
    EXPECT_TRUE(trigger.GetData(number, "anything"));
    EXPECT_EQ(number, 2);
    EXPECT_TRUE(trigger.GetData(number, "a"));
    EXPECT_EQ(number, 3);

    Dog dog;
    trigger.SetData(&dog);
    Animal* animal = nullptr;
    EXPECT_TRUE(trigger.GetData(animal)) << "a dog is an animal";
    EXPECT_EQ(animal, &dog);
    // Pointers are matched by their class, so one of an unrelated type is not found.
    std::string* text = nullptr;
    EXPECT_FALSE(trigger.GetData(text));
}

TEST(EffectManager, KeepsAnEffectUntilItsLastPartIsOver)
{
    EffectManager manager(nullptr);
    const auto brief = std::make_shared<SparkData>(1.0f), lasting = std::make_shared<SparkData>(3.0f);
    EffectObject effect;
    // The gap in the middle has to be passed over without losing the part behind it.
    effect.Effects = {SerInt<IEffectData>(brief), SerInt<IEffectData>(), SerInt<IEffectData>(lasting)};
    effect.ApplyEffect();
    ASSERT_EQ(manager.Active().size(), 1u) << "the parts belong to the whole";
    // The part already belongs to the whole, so the manager refuses to take it a second time.
    EXPECT_FALSE(manager.RegisterEffectInstance(EffectRef(brief->last)));

    manager.Update();
    manager.Update();
    // The brief part ended at the first update, but the whole waits for the one that lasts 3.
    EXPECT_EQ(manager.Active().size(), 1u);
    manager.Update();
    EXPECT_TRUE(manager.Active().empty());
    // Both are disposed once, although the brief one was over two updates before the whole.
    EXPECT_EQ(brief->last->disposed, 1);
    EXPECT_EQ(lasting->last->disposed, 1);

    // Overrides the parts' own times, here 1 becomes 5.
    effect.forceDuration = 5;
    effect.ApplyEffect();
    EXPECT_EQ(brief->last->left, 5);

    // One may start another while it is updated.
    brief->last->onUpdate = [&] { lasting->ApplyEffect(); };
    // The new effect joins the manager's list in the middle of its update, so the update must cope
    // with a list that grows under it.
    manager.Update();
    EXPECT_EQ(manager.Active().size(), 2u);

    // Without this the next update would start yet another effect and the count below would be 3.
    brief->last->onUpdate = {};
    EffectObject nothing;
    // An effect without parts has nothing to wait for and must not stay in the list.
    nothing.ApplyEffect();
    manager.Update();
    EXPECT_EQ(manager.Active().size(), 2u);
}

class ParticleTest : public testing::Test {
protected:
    ParticleTest() { Pooling::manager = &pools; }
    // The pools go with the fixture, so the global pointer must not outlive them.
    ~ParticleTest() override { Pooling::manager = nullptr; }

    void Advance(double seconds)
    {
        // Adding 0.5 rounds to the nearest whole frame; without it a product just below 1 would be
        // cut to 0. 3 seconds make 150 frames.
        for (int frames = int(seconds * 50 + 0.5); frames > 0; --frames)
            runtime.Frame(0.02);
    }
    ParticleSpawner& Spawner(std::function<void(ParticleSpawner&)> prepare)
    {
        SceneObject& object = runtime.world.Create("spawner");
        // The spawner is added while its object is off, so that prepare can set the fields before
        // it is enabled. Switched on earlier, it would start with its defaults.
        object.SetActive(false);
        auto& spawner = object.Add<ParticleSpawner>();
        // The timer gives the particle back when it ends. The reference it holds stays good
        // because both sit on the same object.
        spawner.particlePrefab = std::make_shared<engine::Template>("spark", [](SceneObject& spark) {
            auto& particle = spark.Add<Particle>();
            spark.Add<TimerEvent>().OnTimerEnded.Add([&particle] { particle.Dispose(); });
        });
        spawner.particleParent = &object;
        prepare(spawner);
        object.SetActive(true);
        return spawner;
    }

    engine::Runtime runtime{{.draws = false}};
    TemplatePools pools;
};

TEST_F(ParticleTest, ComeOneByOneAndAreUsedAgain)
{
    ParticleSpawner& spawner = Spawner([](ParticleSpawner& s) {
        s.particleDuration = {1, 1};
        s.particleInterval = {0.25f, 0.25f};
        s.positionOffset = {0, 3, 0};
    });
    Advance(0.02);
    EXPECT_EQ(spawner.Object().ChildCount(), 1) << "the first comes at once";
    EXPECT_EQ(spawner.Object().Child(0).Position().y, 3);
    Advance(3);
    const int objects = spawner.Object().ChildCount();
    // One particle every 0.25 seconds, living for 1 second, makes about four at a time, give or
    // take one at the edges.
    EXPECT_NEAR(objects, 5, 1);
    Advance(30);
    // After 30 more seconds some 120 have come and gone, yet no object has been added.
    EXPECT_EQ(spawner.Object().ChildCount(), objects);

    // Particles still in flight are given back too, not just those whose time is up.
    spawner.Dispose();
    EXPECT_TRUE(pools.GetActiveInstances("spark").empty());
}

TEST_F(ParticleTest, BurstsAndCaps)
{
    // Halves are rounded to the even number: 2.5 gives 2 and 3.5 gives 4. With a cap of 5 there is
    // room for 4.
    const struct {
        float burst;
        int most, expected;
    } cases[] = {{2.5f, 10, 2}, {3.5f, 10, 4}, {8, 5, 4}};  // it counts as one itself
    for (const auto& c : cases) {
        ParticleSpawner& spawner = Spawner([&](ParticleSpawner& s) {
            s.particlesOnEnable = {c.burst, c.burst};
            s.maximumParticleCount = c.most;
        });
        // No frame has run, so the burst comes from being enabled alone.
        EXPECT_EQ(spawner.Object().ChildCount(), c.expected) << c.burst;
    }
}

TEST_F(ParticleTest, EachBeginsElsewhereInItsAnimation)
{
    const auto clips = std::make_shared<engine::AnimationSet>();
    clips->states = {{.name = "glow", .loops = true}, {.name = "fall", .loops = true}};
    clips->start = "glow";
    // With no choice given the particle stays in the start state "glow"; otherwise it plays the
    // one named.
    for (const char* choice : {"", "fall"}) {
        // A set drops equal values, so five entries mean that no two particles began at the same
        // place.
        std::set<float> places;
        for (int i = 0; i < 5; ++i) {
            SceneObject& object = runtime.world.Create("spark");
            auto& animator = object.Add<engine::Animator>(clips);
            auto& particle = object.Add<Particle>();
            particle.animator = &animator;
            if (*choice)
                particle.startingAnimationChoice = {choice};
            runtime.Frame(0.02);
            EXPECT_EQ(animator.CurrentState(), *choice ? choice : "glow");
            places.insert(animator.Progress());
        }
        EXPECT_EQ(places.size(), 5u);
    }
}

TEST_F(ParticleTest, WithoutAPoolTheyAreDestroyed)
{
    SceneObject& object = runtime.world.Create("spark");
    auto& particle = object.Add<Particle>();
    particle.Initialise(1);
    // The first call leaves the object in the world; without a pool to go back to, the second
    // destroys it.
    particle.Dispose();
    EXPECT_FALSE(object.IsDestroyed());
    particle.Dispose();
    EXPECT_TRUE(object.IsDestroyed());
}

TEST_F(ParticleTest, AnEffectOfSeveralObjectsGivesAllBack)
{
    EffectManager manager(&pools);
    const auto spark = [](float seconds) {
        auto data = std::make_shared<SpawnPrefab>();
        // The names come out as "1.000000" and "3.000000", so the two templates can be told apart
        // by name.
        data->prefab = std::make_shared<engine::Template>(std::to_string(seconds), [seconds](SceneObject& object) {
            auto& particle = object.Add<Particle>();
            auto& timer = object.Add<TimerEvent>();
            timer.duration = seconds;
            timer.startOnEnable = true;
            timer.OnTimerEnded.Add([&particle] { particle.Dispose(); });
        });
        return SerInt<IEffectData>(data);
    };
    EffectObject effect;
    effect.Effects = {spark(1), spark(3)};
    EffectTrigger trigger;
    trigger.SetData(engine::Vector2{2, 5}, "position");
    int after[3] = {};
    for (int& objects : after) {
        effect.ApplyEffect(&trigger, &manager);
        // 200 frames are 4 seconds, enough for the part of 3 seconds to end.
        for (int frame = 0; frame < 200; ++frame) {
            runtime.Frame(0.02);
            manager.Update();
            // About 2 seconds in, the part of 1 second is over and the other still runs.
            if (frame == 100) {
                EXPECT_EQ(manager.Active().size(), 1u) << "as long as the longer part";
            }
        }
        EXPECT_TRUE(manager.Active().empty());
        // With true, objects resting in a pool are counted as well; the call below leaves them out
        // and finds none.
        objects = int(runtime.world.FindAll<Particle>(true).size());
        EXPECT_TRUE(runtime.world.FindAll<Particle>().empty());
    }
    // One object for each of the two parts, and no more in the second and third round.
    EXPECT_THAT(after, testing::Each(2)) << "the same objects again";
    EXPECT_EQ(runtime.world.FindAll<Particle>(true)[0]->Object().Position(), engine::Vector3(2, 5, 0));
}

TEST(SetTimeScale, EndsOnThePlayersClockAlsoWhilePaused)
{
    engine::Runtime runtime({.draws = false});
    EffectManager manager(nullptr);
    SetTimeScale slow;
    slow.length = 0.1f;
    slow.timeScale = 0.2f;
    slow.ApplyEffect();
    manager.Update();
    EXPECT_FLOAT_EQ(engine::Time::Scale(), 0.2f);
    // Pausing stops the game's time, so an effect counting that would never end. The ten frames
    // are 0.2 seconds, twice its length.
    engine::Time::SetPaused(true);
    for (int frame = 0; frame < 10; ++frame) {
        runtime.Frame(0.02);
        manager.Update();
    }
    EXPECT_TRUE(manager.Active().empty());
    // The effect is over, but ending it must not lift the pause. The scale of 1 shows once the
    // pause itself ends.
    EXPECT_EQ(engine::Time::Scale(), 0);
    engine::Time::SetPaused(false);
    EXPECT_EQ(engine::Time::Scale(), 1);
}

TEST(Paths, ShowAnObjectWhileItsValuePasses)
{
    engine::Runtime runtime({.draws = false});
    SceneObject& lamp = runtime.world.Create("lamp");
    auto path = std::make_shared<SceneObjectActivePath>();
    path->target = &lamp;
    auto& toggle = runtime.world.Create("switch").Add<EventToggle>();
    toggle.path = SerInt<IPath>(path);
    // Shown above 0 and hidden at 0 itself or below. The cases alternate, so a switch that is
    // stuck one way fails.
    for (const auto& [value, shown] : {std::pair{0.01f, true}, {0.0f, false}, {5.0f, true}, {-1.0f, false}}) {
        toggle.CurrentValue.SetValue(value);
        runtime.Frame(0.02);
        EXPECT_EQ(lamp.IsActive(), shown) << value;
    }
}

TEST(TimerEvent, EndsEarlierByItsOffset)
{
    engine::Runtime runtime({.draws = false});
    auto& timer = runtime.world.Create("timer").Add<TimerEvent>();
    int ended = 0;
    timer.OnTimerEnded.Add([&] { ++ended; });
    timer.durationOffset = 0.5f;
    timer.looping = true;
    timer.SetDuration(2);
    // 2 seconds less the offset of 0.5 are 1.5, or 75 frames; 74 are one too few.
    for (int frame = 0; frame < 74; ++frame)
        runtime.Frame(0.02);
    EXPECT_EQ(ended, 0);
    for (int frame = 0; frame < 80; ++frame)
        runtime.Frame(0.02);
    // After 154 frames, or 3.08 seconds, the loop has ended at 1.5 and at 3.
    EXPECT_EQ(ended, 2);
}
