/*
 * Ends a component at each moment at which its code runs, in eight ways, and checks that nothing
 * of it is left or runs on. The dog starts waits, tweens, an animation, particles, contacts and a
 * load, and reports whatever happens to onMoment. A first run only collects the names of the
 * moments; then each name is paired with each way to end, and the yard is played anew for each
 * pair. Afterwards the counts of objects, waits, tweens, listeners and guards must be zero and the
 * log free of errors. onMoment has to be set before a yard is built, since it is called without a
 * check.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "engine/animation/Animator.h"
#include "engine/app/Runtime.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/tweens/Tween.h"

using namespace engine;

namespace {

// Lives longer than any dog, so a listener that a dead dog left behind would still show in its
// count.
Event<int> bell;

/// Called with the name of every moment at which something of a dog runs.
std::function<void(const std::string&)> onMoment;
// The number of Guard objects alive, one for each coroutine of a dog that has begun and not yet
// been destroyed.
int guards = 0;

/// Has everything going at once that an owner can have, and uses itself in all of it.
class BusyDog final : public Component {
public:
    ~BusyDog() override { alive_ = 0; }

private:
    // The callback may end this very dog, so the member is touched both before and after it: the
    // component's memory has to last until the call has returned.
    void At(const std::string& moment)
    {
        ++alive_;  // the sanitizer sees it if this has gone
        onMoment(moment);
        ++alive_;
    }

    // Lies on a coroutine's frame, so its destructor runs when the coroutine finishes and also
    // when it is dropped in the middle of a wait. It uses the dog at that moment, which demands
    // that coroutines go before the memory of their owner.
    struct Guard {
        explicit Guard(BusyDog& dog) : dog(dog) { ++guards; }
        ~Guard()
        {
            --guards;
            dog.At("guard");
        }
        BusyDog& dog;
    };

    void OnCreate() override
    {
        At("create");
        Listen(bell, &BusyDog::HearBell);
        CallAfter(0.05, [this] { At("delayed call"); });
    }
    void OnEnable() override
    {
        At("enable");
        // These begin with enabling and not with the start, so a dog that is switched off and on
        // gets to begin them again.
        Run(&BusyDog::Wait, TimeWait::Kind::Frame, "frame wait");
        Run(&BusyDog::Wait, TimeWait::Kind::GameTime, "delay");
        Run(&BusyDog::AwaitWait);
    }
    void OnStart() override
    {
        At("start");
        // The returned tasks are dropped at once and the coroutines must run on without them:
        // "real delay" is among the moments that the first run has to reach.
        Wait(TimeWait::Kind::Step, "step wait");
        Wait(TimeWait::Kind::EndOfFrame, "wait for the end of the frame");
        Wait(TimeWait::Kind::RealTime, "real delay");
        AwaitTween();
        AwaitAsset();
        AwaitAll();

        Tween::Value(*this, 0.0f, 1.0f, 0.1f, [this](float) {
            At("tween");
        }).OnStart([this] {
              At("start of a tween");
          }).OnEnd([this] { At("end of a tween"); });
        // The sequence is a local that goes out of scope when OnStart returns; its steps play
        // later all the same. Its pause and its tween take 0.05 seconds each, well within the half
        // second of a run.
        Sequence sequence(*this);
        sequence.AppendCall([this] { At("call of a sequence"); }).AppendPause(0.05f);
        sequence.Append(Tween::Scale(Object(), 1.2f, 0.05f)).AppendCall([this] { At("end of a sequence"); });

        // The listeners are added before Play, so that the beginning of WAG can be heard as well.
        auto& animator = *Object().Get<Animator>();
        Listen(animator.onEnter, &BusyDog::SeeBegin);
        Listen(animator.onEvent, &BusyDog::SeeEvent);
        Listen(animator.onLeave, &BusyDog::SeeEnd);
        animator.Play("WAG");
        Listen(Object().Get<ParticleSystem>()->onArrive, &BusyDog::CountCoins);
    }
    void OnStep(float) override { At("step"); }
    void OnFrame(float) override { At("frame"); }
    void OnLateFrame(float) override { At("late frame"); }
    void OnDisable() override { At("disable"); }
    void OnDestroy() override { At("destroy"); }
    void OnContactBegin(const Contact&) override { At("contact begins"); }
    void OnContactStay(const Contact&) override { At("contact"); }
    void OnContactEnd(const Contact&) override { At("contact ends"); }
    void OnFocus(bool) override { At("focus"); }
    void HearBell(int) { At("bell"); }
    void SeeBegin(const AnimationState&) { At("animation begins"); }
    void SeeEvent(const std::string&) { At("animation event"); }
    void SeeEnd(const AnimationState&) { At("animation ends"); }
    void CountCoins(int) { At("arrival"); }

    // The name is taken by value, so that the coroutine owns a copy. A reference to the caller's
    // temporary would be dead after the first co_await.
    Task<void> Wait(TimeWait::Kind kind, std::string moment)
    {
        const Guard guard(*this);
        for (int i = 0; i < 3; ++i) {
            TimeWait wait(kind, 0.03);
            co_await wait;
            At(moment);
        }
    }
    Task<void> AwaitWait()
    {
        const Guard guard(*this);
        // The inner task is kept while the outer coroutine waits for it, so ending the dog has to
        // clear away two coroutines of which one waits for the other.
        const Task<void> wait = Wait(TimeWait::Kind::Frame, "inner wait");
        co_await wait;
        At("awaited wait");
    }
    Task<void> AwaitTween()
    {
        const Guard guard(*this);
        const Task<void> tween = Tween::LocalMoveX(Object(), 0.1f, 0.1f).Finished();
        co_await tween;
        At("awaited tween");
    }
    Task<void> AwaitAsset()
    {
        const Guard guard(*this);
        const AssetLoad<TextAsset> load = Assets::Load<TextAsset>("bark");
        // This callback belongs to the load and not to the dog, so it holds a Ref and does nothing
        // if the dog has gone by the time the asset comes.
        load.Then([self = Ref(this)] {
            if (self)
                self->At("asset");
        });
        co_await load;
        At("awaited asset");
    }
    Task<void> AwaitAll()
    {
        const Guard guard(*this);
        std::vector<Task<void>> all;
        // The two wait for different points of the frame, so WhenAll has to keep count across both
        // before it goes on.
        all.push_back(Wait(TimeWait::Kind::Step, "one of several"));
        all.push_back(Wait(TimeWait::Kind::EndOfFrame, "one of several"));
        const Task<void> both = WhenAll(all);
        co_await both;
        At("several");
    }

    // The number itself is never checked; changing it is what touches the component's memory.
    int alive_ = 1;
};

std::shared_ptr<AnimationSet> MakeClips()
{
    auto clips = std::make_shared<AnimationSet>();
    // WAG lasts 0.1 seconds and leads to SIT, so its beginning, its event and its end all fall
    // within one run. The empty part name means the dog itself, which is moved by the clip while
    // physics has hold of it too.
    AnimationState wag{"WAG", 0.1f};
    wag.next = "SIT";
    wag.tracks = {{"", AnimationTrack::Property::Y, {{0, 0}, {0.1f, 1}}}};
    wag.events = {{0.05f, "woof"}};
    clips->states = {wag, AnimationState{"SIT", 0.1f}};
    return clips;
}

void BuildYard(Scene& scene)
{
    scene.Create("floor").Add<EdgeCollider>(std::vector<Vector2>{{-5, 0}, {5, 0}});
    // The heap is there so that the dog can be ended through its parent. With the floor this makes
    // the three objects that the last test counts.
    SceneObject& heap = scene.Create("heap");
    SceneObject& dog = heap.AddChild("dog");
    // A circle of radius 0.5 at this height just touches the floor at height 0.
    dog.SetPosition({0, 0.5f});
    auto& circle = dog.Add<CircleCollider>(0.5f);
    dog.Add<Rigidbody>();
    dog.Add<Animator>(MakeClips());
    auto& coins = dog.Add<ParticleSystem>();
    coins.paysOut = true;
    coins.end = &circle;
    coins.bursts = {{.count = 1, .cycles = 3}};
    // Its OnStart looks up the animator and the particle system without a check, so both have to
    // be on the dog already.
    dog.Add<BusyDog>();
}

class NothingDangles : public testing::Test {
protected:
    NothingDangles()
    {
        Log::SetEcho(false);
        Assets::Exists("bark");  // reads the catalogue, which this folder may lack
        // Keeps only errors and worse, so ordinary lines don't fail the comparison with an empty
        // log.
        hook = Log::AddHook([this](const LogLine& line) {
            if (line.kind >= LogKind::Error)
                log += line.text + "\n";
        });
    }
    ~NothingDangles() override
    {
        Log::RemoveHook(hook);
        Log::SetEcho(true);
        // The function refers to locals of the test body, which are gone by now, so it is dropped
        // before anything could call it.
        onMoment = nullptr;
    }

    /// Plays a yard with a busy dog for half a second and leaves it. Nothing of it may be left.
    void Play()
    {
        Runtime runtime({.draws = false});
        World& world = runtime.world;
        Assets::Add("bark", {}, std::make_shared<TextAsset>());
        // One system in each phase reports as well, so the dog is also ended from outside its own
        // code, at each phase of the frame.
        for (int phase = 0; phase < int(Phase::Count); ++phase)
            world.AddSystem(Phase(phase), [phase] { onMoment("phase " + std::to_string(phase)); });
        world.RegisterScene("Yard", BuildYard);
        world.RegisterScene("Empty", [](Scene&) {});
        world.LoadScene("Yard");
        // 30 frames of a sixtieth make half a second. The bell rings between frames, and the focus
        // is lost once, after the sixth.
        for (int i = 0; i < 30; ++i) {
            runtime.Frame(1.0 / 60);
            bell(i);
            if (i == 5)
                world.TellFocus(false);
        }
        world.LoadScene("Empty");
        // The scene isn't left inside LoadScene; these frames give the change and the clearing up
        // time to happen before anything is counted.
        runtime.Frame(1.0 / 60);
        runtime.Frame(1.0 / 60);
        ExpectNothing(world);
    }

    static void ExpectNothing(const World& world)
    {
        EXPECT_EQ(world.CountObjects(), 0);
        EXPECT_EQ(Scheduler::CountWaiting(), 0);
        EXPECT_EQ(Tween::CountRunning(), 0);
        EXPECT_EQ(bell.Count(), 0u);
        EXPECT_EQ(guards, 0);
    }

    std::string log;
    int hook;
};

}  // namespace

TEST_F(NothingDangles, WhereverAndHoweverAnOwnerEnds)
{
    std::vector<std::string> moments;
    // Notes each name once, in the order of first appearance, since many come back every frame.
    onMoment = [&](const std::string& moment) {
        if (std::find(moments.begin(), moments.end(), moment) == moments.end())
            moments.push_back(moment);
    };
    Play();
    EXPECT_EQ(log, "");
    // A moment that never came would drop out of the pairs below without a word, so the first run
    // has to show that the rarer ones are reached.
    EXPECT_THAT(moments, testing::IsSupersetOf({"arrival", "contact ends", "animation ends", "end of a tween",
                                                "end of a sequence", "awaited tween", "awaited asset", "several",
                                                "delayed call", "real delay", "focus", "guard"}));

    using End = void (*)(SceneObject& dog);
    // The lambdas capture nothing and so fit a plain function pointer. They cover marking and
    // immediate destruction, of the object, its parent or only the component, as well as switching
    // off and leaving the scene.
    const std::pair<const char*, End> ends[] = {
        {"marked", [](SceneObject& dog) { dog.Destroy(); }},
        {"at once", [](SceneObject& dog) { dog.DestroyNow(); }},
        {"with its parent", [](SceneObject& dog) { dog.Parent()->DestroyNow(); }},
        {"component marked", [](SceneObject& dog) { dog.Get<BusyDog>()->Destroy(); }},
        {"component at once", [](SceneObject& dog) { dog.Get<BusyDog>()->DestroyNow(); }},
        {"switched off", [](SceneObject& dog) { dog.SetActive(false); }},
        {"off and on",
         [](SceneObject& dog) {
             dog.SetActive(false);
             dog.SetActive(true);
         }},
        {"scene left", [](SceneObject&) { World::Current().LoadScene("Empty"); }},
    };
    for (const auto& [how, end] : ends) {
        for (const std::string& wanted : moments) {
            SCOPED_TRACE(wanted + ", " + how);
            bool done = false;
            onMoment = [&, end = end](const std::string& moment) {
                // The dog is looked up anew each time, because the phases keep reporting after it
                // has gone or the scene has changed.
                SceneObject* heap = World::Current().FindObject("heap");
                SceneObject* dog = heap ? heap->FindChild("dog") : nullptr;
                if (done || moment != wanted || !dog || !dog->Get<BusyDog>())
                    return;
                // Set before the dog is ended, because ending it reports further moments, such as
                // "disable" or "guard", and the wanted one may be among them.
                done = true;
                end(*dog);
            };
            Play();
            EXPECT_EQ(log, "");
            // Emptied for each pair, so an error is told under the trace of the pair that caused
            // it.
            log.clear();
        }
    }
}

TEST_F(NothingDangles, WhenTwentyScenesComeAndGo)
{
    onMoment = [](const std::string&) {};
    // Unlike Play, this keeps one runtime for all twenty scenes, so leftovers would add up.
    Runtime runtime({.draws = false});
    World& world = runtime.world;
    Assets::Add("bark", {}, std::make_shared<TextAsset>());
    world.RegisterScene("Yard", BuildYard);
    world.RegisterScene("Empty", [](Scene&) {});
    for (int i = 0; i < 20; ++i) {
        world.LoadScene("Yard");
        runtime.Frame(1.0 / 60);
        EXPECT_EQ(world.CountObjects(), 3);
        EXPECT_EQ(bell.Count(), 1u);
        EXPECT_GT(Scheduler::CountWaiting(), 0);
        // The extra time goes through 0, 0.05, 0.1 and 0.15 seconds, so the yard is left at
        // different stages of tweens and waits that last up to about a tenth of a second.
        runtime.Advance(0.05 * (i % 4));
        world.LoadScene("Empty");
        runtime.Frame(1.0 / 60);
        runtime.Frame(1.0 / 60);
        ExpectNothing(world);
    }
    EXPECT_EQ(log, "");
}
