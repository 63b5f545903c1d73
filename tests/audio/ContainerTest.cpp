/*
 * Plays containers, pickers, banks and events, and evaluates the curves that shape their sounds.
 * The container tests build assets in memory, start them directly, through the play helper or
 * through an event, and let frames pass before they look at the voices. Where chance would blur a
 * result, a range gets equal ends or holds a single cue. The curve tests mostly need no voice and
 * ask terms and providers for their values. Tests that expect errors count them and clear the
 * list, since the fixture would fail otherwise.
 */
#include "AudioWorld.h"
#include "audio/AudioEvent.h"
#include "audio/AudioPlayHelper.h"
#include "audio/AudioUtil.h"
#include "audio/SoundBank.h"
#include "audio/assets/AudioLayerContainer.h"
#include "audio/assets/AudioPicker.h"
#include "audio/assets/AudioRandomContainer.h"
#include "audio/voices/AudioListenerController.h"
#include "engine/json/Json.h"
#include "engine/objects/World.h"

namespace Sonwick {

class Containers : public AudioWorld {
protected:
    // Builds a container of equally long cues named "0", "1" and so on. They are all in place
    // before the container is told that it is enabled.
    template <class T = AudioRandomContainer>
    std::shared_ptr<T> Random(int cues, double seconds = 0.02) const
    {
        auto container = std::make_shared<T>();
        for (int i = 0; i < cues; ++i)
            container->Cues.push_back(Cue(seconds, std::to_string(i)));
        container->OnAssetEnabled();
        return container;
    }
};

// With three equally likely cues, five draws all hit the last one in 1 of 243 cases, so 200 rounds
// give about 0.8 repeats. That is why up to three are let through instead of none.
TEST_F(Containers, NeverPlayTheSameTwiceInARow)
{
    const auto container = Random(3);
    container->MinPitch = 0.8f;
    container->MaxPitch = 1.2f;
    for (const auto& cue : container->Cues)
        cue->Pitch = 2;  // doesn't count beside that of the container
    const SoundCue* last = nullptr;
    int repeats = 0;
    for (int i = 0; i < 200; ++i) {
        const VoiceRef voice = container->Play({});
        ASSERT_TRUE(voice);
        repeats += voice->Cue() == last;
        last = voice->Cue();
        EXPECT_GE(voice->ScriptablePitch, 0.8f);
        EXPECT_LE(voice->ScriptablePitch, 1.2f);
        // Four frames are about 67 ms, longer than a cue of 20 ms lasts even at pitch 0.8, which
        // is 25 ms. So each voice has ended before the next begins.
        Frames(4);
    }
    EXPECT_LE(repeats, 3) << "five draws in a row can hit the last one";
}

TEST_F(Containers, TheOwnerCanDecideTheCue)
{
    const auto container = Random(20), alone = Random(1);
    container->Deterministic = true;
    container->Cooldown = 0.1f;
    const engine::SceneObject& owner = runtime.world.Create("owner");
    // Nothing can be heard of the choice itself, so the test compares cues: the same owner has to
    // get this one each time, while a play without an owner takes whatever is next in line.
    const SoundCue* first = container->Play({.owner = &owner})->Cue();
    const SoundCue* next = container->NextCue;
    // No time has passed since the first play, so the cooldown of 0.1 s refuses this one. A
    // refusal must not use up the next cue. The steps of 0.2 s further down are long enough to get
    // past it.
    EXPECT_FALSE(container->Play({})) << "it is too early";
    EXPECT_EQ(container->NextCue, next);
    for (int i = 0; i < 5; ++i) {
        Advance(0.2);
        EXPECT_EQ(container->Play({.owner = &owner})->Cue(), first);
        // A single cue has no other to change with, so it is the next one both before and after
        // the play.
        EXPECT_EQ(alone->Play({})->Cue(), alone->NextCue);
    }
    Advance(0.2);
    next = container->NextCue;
    EXPECT_EQ(container->Play({})->Cue(), next);
}

TEST_F(Containers, ScatteredSoundsKeepTheirDistanceAndShape)
{
    using Shape = AudioScatterContainer::ScatterShape;
    using engine::Vector3;
    engine::SceneObject& center = runtime.world.Create("center");
    // The center lies away from the origin, so a position that left it out would be noticed. The
    // checks below subtract it to get the bare way.
    center.SetPosition({1, 2, 3});
    AudioScatterContainer scatter;
    EXPECT_EQ(scatter.GetNextPosition(center), center.Position());
    // Equal ends take the chance out of distance and angles. The distance is 2 for all shapes, but
    // only the custom one is held to the angles.
    scatter.MinDistance = scatter.MaxDistance = 2;
    scatter.MinHorizontalAngle = scatter.MaxHorizontalAngle = 90;
    scatter.MinVerticalAngle = scatter.MaxVerticalAngle = 30;
    const struct {
        Shape shape;
        std::function<bool(Vector3)> isThere;
    } cases[] = {{Shape::Sphere, [](Vector3) { return true; }},
                 {Shape::Hemisphere, [](Vector3 way) { return way.y > 0; }},
                 {Shape::RoundPlane, [](Vector3 way) { return way.y == 0; }},
                 {Shape::Custom, [](Vector3 way) {
                      // A length of 2 raised by 30 degrees gives a height of 2 * sin 30 = 1 and
                      // leaves 2 * cos 30 = 1.732 on the ground, which the 90 degrees turn onto
                      // the x axis.
                      return Distance(way, {std::sqrt(3.0f), 1, 0}) < 1e-3f;
                  }}};
    for (const auto& c : cases) {
        scatter.Shape = c.shape;
        for (int i = 0; i < 10; ++i) {
            const Vector3 way = scatter.GetNextPosition(center) - center.Position();
            EXPECT_NEAR(way.Length(), 2, 1e-3f);
            EXPECT_TRUE(c.isThere(way)) << int(c.shape);
        }
    }
}

// The play head starts at the sum of both offsets, 0.1 + 0.7 = 0.8 s, which still lies within the
// clip of one second. The cue is a shared asset, so its own 0.1 must be back afterwards, or each
// play would add to it.
TEST_F(Containers, TheOffsetOfACueIsRestored)
{
    const auto container = Random(1, 1);
    container->Cues[0]->Offset = 0.1f;
    container->Offset = 0.7f;
    const VoiceRef voice = container->Play({});
    EXPECT_FLOAT_EQ(voice->PlayHead(), 0.8f);
    EXPECT_EQ(container->Cues[0]->Offset, 0.1f);
}

TEST_F(Containers, AScatteredSoundWaitsAsLongAsItsFileSays)
{
    const auto scatter = Random<AudioScatterContainer>(1);
    engine::JsonValue json;
    ASSERT_TRUE(engine::ParseJsonOrLog(R"({"_delay": 0.5})", json, "test"));
    engine::ReadJsonValue(json, *scatter, "test");
    // The container was already enabled once when it was built, so it is enabled again now that
    // the delay has been read.
    scatter->OnAssetEnabled();
    const VoiceRef voice = scatter->Play({});
    EXPECT_TRUE(voice->IsScheduledToPlay());
    // No frame passes between the two plays, so equal start times mean equal delays. If the 0.1
    // counted, the second would be due 0.4 s before the first.
    scatter->Delay = 0.1f;
    EXPECT_NEAR(scatter->Play({})->ScheduledStartDSPTime(), voice->ScheduledStartDSPTime(), 1e-6);
}

// With no radius to spread over, the source sits in the center and the target lies two units ahead
// of it on the z axis.
TEST_F(Containers, ShotsFlyStraightAheadWithoutARadius)
{
    AudioMinigunContainer minigun;
    minigun.MaxSourceRadius = 0;
    engine::Vector3 target;
    const engine::SceneObject& center = runtime.world.Create("center");
    EXPECT_EQ(minigun.GetNextSourcePosition(center, target), engine::Vector3());
    EXPECT_EQ(target, engine::Vector3(0, 0, 2));
}

TEST_F(Containers, ShotsFlyToTheirTargetsAndEndThere)
{
    // The clips last ten seconds, far longer than the test, so a shot that is gone was ended by
    // its hit and not by its clip.
    const auto minigun = Random<AudioMinigunContainer>(2, 10);
    minigun->MinSourceRadius = 1;
    minigun->TargetDistance = 20;
    minigun->MinInterval = minigun->MaxInterval = 0.5f;
    minigun->Duration = 1;
    minigun->LerpSpeed = 60;
    minigun->StopOnHit = true;
    engine::SceneObject& center = runtime.world.Create("center");
    AudioEvent event(minigun.get());
    event.Play({}, nullptr, &center);
    EXPECT_TRUE(event.IsPlaying());
    Advance(0.55);
    // Shots come half a second apart, the first after about 0.5 s, so this one has only just left.
    // Its distance from the z axis is the radius of 1 that was asked for.
    const VoiceRef first = event.PlayingControllers().at(0);
    const engine::Vector3 begin = first->Object().Position();
    EXPECT_NEAR(std::hypot(begin.x, begin.y), 1, 0.01f);
    Advance(0.5);
    // Ten units in half a second make 20 per second, so the whole way of 20 takes one second. The
    // second shot has started in the meantime.
    EXPECT_NEAR(first->Object().Position().z, begin.z + 10, 0.5f);
    EXPECT_EQ(event.PlayingControllers().size(), 2u);
    Advance(0.5);
    // The shot of 0.5 s has now flown for more than a second and has reached its target. The
    // reference turns false by itself once its voice has ended.
    EXPECT_FALSE(first);
    center.Destroy();
    Frames(2);
    EXPECT_FALSE(event.IsPlaying());
    EXPECT_TRUE(event.PlayingControllers().empty());
}

TEST_F(Containers, PickersKnowTheirRanges)
{
    const auto a = Cue(1, "a"), b = Cue(1, "b"), other = Cue(1, "other");
    AudioPicker picker;
    picker.InputType = AudioPicker::PickerInputType::Float;
    picker.DefaultAsset = other;
    // The ranges meet at 5, where the second item wins, so an upper end does not belong to its
    // item while another goes on from there. The upper end of the last one does belong to it: 10
    // still gives "b".
    picker.Items = {{a, 0, 5}, {b, 5, 10}};
    const struct {
        // Without clamping, an input outside of all ranges gets the default. With it, -1 counts as
        // 0 and 10.5 as 10, so the nearest item answers.
        float input;
        const char *plain, *clamped;
    } cases[] = {{-1, "other", "a"}, {0, "a", "a"}, {5, "b", "b"}, {10, "b", "b"}, {10.5f, "other", "b"}};
    for (const auto& c : cases) {
        picker.ClampInput = false;
        EXPECT_EQ(picker.Pick(c.input)->Name(), c.plain) << c.input;
        picker.ClampInput = true;
        EXPECT_EQ(picker.Pick(c.input)->Name(), c.clamped) << c.input;
    }
    // The picker expects a float and gets an int here. The loop has left clamping on, and even so
    // the default comes back.
    EXPECT_EQ(picker.Pick(3), other.get()) << "wrong kind of number";
    // The second range has no width, so at 5 nothing leads beyond the first item and that one is
    // kept.
    picker.Items = {{a, 0, 5}, {b, 5, 5}};
    EXPECT_EQ(picker.Pick(5.0f), a.get()) << "the first of those that reach so far";
}

TEST_F(Containers, OnlyWhatEndsByItselfIsPlayedWithoutAnEvent)
{
    const auto cue = Cue(1);
    const auto random = Random(3), alone = Random(1);
    const auto scatter = Random<AudioScatterContainer>(2);
    AudioPicker picker;
    picker.Items = {{cue}, {random}};
    // The default is not counted among the cues of the picker: one from the cue and three from the
    // random container make four. The check on its cue below relies on that.
    picker.DefaultAsset = alone;
    AudioLayerContainer heads, loops;
    heads.Heads.resize(2);
    heads.Heads[0].Asset = cue;
    heads.Heads[1].Asset = random;
    // Same heads, but one loop layer more. Though it has no asset, the container is now refused as
    // a whole and not even its heads start.
    loops.Heads = heads.Heads;
    loops.Loops.resize(1);
    const struct {
        const char* what;
        AudioAsset* asset;
        bool answers;
        // The numbers are the voices playing after the call and the cues that the asset can reach.
        // The two heads do start, but no single voice could answer for them, so the answer is
        // false all the same.
        std::size_t voices, cues;
    } cases[] = {{"nothing", nullptr, false, 0, 0},    {"cue", cue.get(), true, 1, 1},
                 {"random", random.get(), true, 1, 3}, {"scatter", scatter.get(), true, 1, 2},
                 {"picker", &picker, false, 0, 4},     {"heads", &heads, false, 2, 4},
                 {"loops", &loops, false, 0, 4}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(bool(AudioPlayHelper::Play(c.asset)), c.answers);
        EXPECT_EQ(AudioManager::Instance()->Pool().PlayingControllers().size(), c.voices);
        if (c.asset) {
            EXPECT_EQ(c.asset->TryGetAllCues().size(), c.cues);
            EXPECT_EQ(c.asset->EqualsOrContainsCue(alone->Cues[0].get()), false);
        }
        // Voices must not pile up over the cases, since each one counts the whole pool.
        AudioPlayHelper::StopAll();
    }
}

TEST_F(Containers, LayersWithinLayersChooseForThemselves)
{
    const auto random = Random(8);
    AudioLayerContainer outer;
    const auto inner = std::make_shared<AudioLayerContainer>();
    outer.SyncRandom = true;
    outer.Heads.resize(1);
    outer.Heads[0].Asset = inner;
    inner->Heads.resize(1);
    inner->Heads[0].Asset = random;
    for (int i = 0; i < 10; ++i) {
        // Read before playing, because a play moves the container on to another cue.
        const SoundCue* next = random->NextCue;
        AudioPlayHelper::Play(&outer);
        // A cue of 20 ms can outlast the single frame between two rounds, so earlier voices may
        // still be in the list. The newest one is at its end.
        EXPECT_EQ(AudioManager::Instance()->Pool().PlayingControllers().back()->Cue(), next);
        Frames(1);
    }
}

TEST_F(Containers, AnEventTellsItsContainerWhatItKnows)
{
    const auto container = Random(1, 1);
    SoundCue& cue = *container->Cues[0];
    cue.RTPCXProvider = std::make_shared<AudioRTPCXProvider>();
    cue.RTPCXProvider->XValues.push_back(std::make_shared<AudioRTPCXProvider::RTPCXData>(XAxisType::Intensity, 0.25f));
    cue.RTPCXProvider->OnAssetEnabled();
    cue.Attenuation.Term = AudioRTPCTerm(TermType::RTPC, YAxisType::Volume);
    // The cast holds only because the term was made with the RTPC type one line above. The two
    // have to be changed together.
    static_cast<AudioRTPCSingle&>(cue.Attenuation.Term.Value()).RTPC.XAxis = XAxisType::Intensity;
    const auto levelOf = [&](GetXFunc getX) {
        AudioEvent event(container.get(), nullptr, nullptr, std::move(getX));
        event.Play();
        return event.PlayingControllers().at(0)->AttenuationVol();
    };
    // The cue's own provider says 0.25. An event takes its place: without a function there is no
    // value, so the volume falls back to 1, and with one its 0.5 is used.
    EXPECT_EQ(container->Play({})->AttenuationVol(), 0.25f) << "without an event the cue's own values count";
    EXPECT_EQ(levelOf({}), 1);
    EXPECT_EQ(levelOf([](XAxisType, float& x) {
                  x = 0.5f;
                  return true;
              }),
              0.5f);
}

TEST_F(Containers, AnEventTurnsAllItsSounds)
{
    const auto cue = Cue(2);
    // The fade makes stopping take half a second. In that time the event is still known as fading
    // out, and the 0.6 s below see it through.
    cue->FadeOut = 0.5f;
    AudioEvent event(cue.get());
    event.SetScriptablePitch(1.5f);
    event.Play();
    // A second play does not replace the first, so the event now has two voices to turn.
    event.Play();
    for (const float pitch : {1.5f, 0.5f}) {
        event.SetScriptablePitch(pitch);
        ASSERT_EQ(event.PlayingControllers().size(), 2u);
        for (const VoiceRef& voice : event.PlayingControllers())
            EXPECT_EQ(voice->ScriptablePitch, pitch);
    }
    Frames(1);
    EXPECT_TRUE(event.IsPlayingAndNotAnyFadingOut());
    event.Stop();
    EXPECT_TRUE(event.IsFadingOut());
    EXPECT_FALSE(event.IsPlayingAndNotAllFadingOut());
    Advance(0.6);
    EXPECT_FALSE(event.IsPlaying());

    AudioPicker picker;
    // One has an asset that events don't take and the other has none at all. Each logs one error
    // when played, and stopping it afterwards must do no harm.
    AudioEvent refused(&picker), empty(nullptr);
    for (AudioEvent* one : {&refused, &empty}) {
        one->Play();
        one->Stop();
        EXPECT_FALSE(one->Initialized() || one->IsPlaying());
    }
    EXPECT_EQ(errors.size(), 2u);
    errors.clear();
}

TEST_F(Containers, AFactorForLaterSoundsCanBeGivenToThoseThatPlay)
{
    const auto cue = Cue(1);
    AudioEvent event(cue.get());
    event.Play();
    const auto half = std::make_shared<AudioVolume>(0.5f);
    const VoiceRef voice = event.PlayingControllers().at(0);
    // With false the factor is kept for later sounds only, so the voice that is already playing
    // stays at 1.
    event.AddVolume(half, false);
    Frames(1);
    EXPECT_EQ(voice->FinalVolume(), 1);
    // By now the event was given the same factor twice. The voice started next still ends up at
    // 0.5 and not at 0.25, so it counts once.
    event.AddVolume(half);
    event.Play();
    Frames(1);
    for (const VoiceRef& one : event.PlayingControllers())
        EXPECT_EQ(one->FinalVolume(), 0.5f);
}

// Head and loop begin together. After 0.5 s the head of 0.2 s has run out, and only the loop,
// which has no end of its own, is left. Stopping exchanges it for the tail, because the tail is
// not cancelled here. The event counts as over from then on, though the tail can still be heard.
TEST_F(Containers, LayersStartLoopAndEndTogether)
{
    const auto container = std::make_shared<AudioLayerContainer>();
    const auto loop = Cue(0.1, "loop");
    loop->Loop = true;
    container->Heads.resize(1);
    container->Heads[0].Asset = Cue(0.2, "head");
    container->Loops.resize(1);
    container->Loops[0].Asset = loop;
    container->Tails.resize(1);
    container->Tails[0].Asset = Cue(0.2, "tail");
    const auto names = [&] {
        std::vector<std::string> all;
        for (const AudioSourceController* voice : AudioManager::Instance()->Pool().PlayingControllers())
            all.push_back(voice->Cue()->Name());
        return all;
    };

    AudioEvent event(container.get());
    event.Play();
    EXPECT_THAT(names(), testing::ElementsAre("head", "loop"));
    Advance(0.5);
    EXPECT_THAT(names(), testing::ElementsAre("loop"));
    EXPECT_TRUE(event.IsPlaying());
    event.Stop({.cancelTail = false});
    EXPECT_FALSE(event.IsPlaying());
    EXPECT_THAT(names(), testing::ElementsAre("tail"));
    Advance(0.5);
    EXPECT_THAT(names(), testing::IsEmpty());
}

TEST_F(Containers, IntensityChoosesTheLayersUntilTheOwnerHasGone)
{
    const auto container = std::make_shared<AudioLayerContainer>();
    container->IntensityDriven = true;
    container->MaxIntensity = 10;
    container->Loops.resize(2);
    for (int i = 0; i < 2; ++i) {
        const auto loop = Cue(0.1, i ? "strong" : "weak");
        loop->Loop = true;
        AudioLayer& layer = container->Loops[std::size_t(i)];
        layer.Asset = loop;
        // The layers split the range from 0 to 1 in the middle: "weak" has 0 to 0.5 and "strong"
        // 0.5 to 1. The container's maximum of 10 scales the event's intensity to that, so 10
        // becomes 1.
        layer.MinIntensity = 0.5f * float(i);
        layer.MaxIntensity = 0.5f + 0.5f * float(i);
    }
    engine::SceneObject& owner = runtime.world.Create("owner");
    float intensity = 0;
    int asked = 0;
    AudioEvent event(container.get(), &owner);
    event.Play({}, nullptr, nullptr, true, -1, [&] {
        ++asked;
        return intensity;
    });
    const auto name = [&] { return event.PlayingControllers().at(0)->Cue()->Name(); };
    Frames(2);
    EXPECT_EQ(name(), "weak");
    intensity = 10;
    Frames(3);
    EXPECT_EQ(name(), "strong");
    owner.Destroy();
    Frames(3);
    // Once the owner has gone, its intensity must not be asked for again, since such a function
    // may well read from the owner. The count has to stand still over five more frames.
    const int before = asked;
    Frames(5);
    EXPECT_EQ(asked, before);
    EXPECT_FALSE(event.IsPlaying());
    EXPECT_EQ(Heard(), 0);
    event.Play({}, nullptr, nullptr, true, -1, [] { return 0.0f; });
    EXPECT_EQ(name(), "weak") << "it belongs to nobody now";
    event.Stop(true);

    container->MaxIntensity = container->MinIntensity;  // nothing to choose by
    // Moves both layers over to the heads and leaves no loops behind. The intensity range has no
    // width now, so neither layer is left out and two voices start.
    container->Heads = std::exchange(container->Loops, {});
    AudioEvent both(container.get());
    both.Play({}, nullptr, nullptr, true, -1, [] { return 0.0f; });
    EXPECT_EQ(both.PlayingControllers().size(), 2u);
}

TEST_F(Containers, ScatteredSoundsComeOneByOneAndOutliveTheField)
{
    const auto scatter = Random<AudioScatterContainer>(2);
    scatter->MinInterval = scatter->MaxInterval = 0.1f;
    engine::SceneObject& center = runtime.world.Create("center");
    // The event is not kept here, so what goes on sounding depends on the center alone.
    EXPECT_TRUE(AudioPlayHelper::CreateEventAndPlay(scatter.get(), {}, nullptr, &center).IsPlaying());
    int heard = 0, last = 0;
    for (int frame = 0; frame < 60; ++frame) {
        Frames(1);
        // A rise in the number of voices counts as one start. The sounds last 20 ms and come every
        // 0.1 s, so the number drops to zero in between. One second has room for about ten, and
        // six are enough.
        heard += Heard() > last;
        last = Heard();
    }
    EXPECT_GE(heard, 6);
    center.Destroy();
    Advance(0.2);
    EXPECT_EQ(Heard(), 0);
    // Nothing may stay behind in the set of things to update, or a finished field would cost time
    // in each later frame.
    EXPECT_TRUE(AudioManager::Instance()->Set(AudioUpdateType::LateUpdate).Members().empty());
}

TEST_F(Containers, APausedEventGoesOnWhereItWas)
{
    const auto scatter = Random<AudioScatterContainer>(2, 10);
    scatter->MinInterval = scatter->MaxInterval = 1;
    const auto cue = Cue(10);
    engine::SceneObject& center = runtime.world.Create("center");
    AudioEvent around(scatter.get()), once(cue.get());
    around.Play({}, nullptr, &center);
    once.Play();
    // Halfway between the first scattered sound at 1 s and the second at 2 s.
    Advance(1.5);
    for (AudioEvent* event : {&around, &once})
        event->Pause();
    EXPECT_FALSE(around.IsPlaying());
    Advance(3);
    EXPECT_EQ(Heard(), 0);
    // A paused event doesn't count as playing and is silent, but it keeps its voices to go on
    // with.
    EXPECT_EQ(around.PlayingControllers().size(), 1u);
    for (AudioEvent* event : {&around, &once})
        event->Resume();
    // Only 1.5 + 0.4 = 1.9 s have passed for the events, because the pause of 3 s doesn't count.
    // So the play head is at 1.9 s and the second scattered sound isn't due yet. It comes within
    // the next 0.2 s.
    Advance(0.4);
    EXPECT_EQ(Heard(), 2);
    EXPECT_NEAR(once.PlayingControllers().at(0)->PlayHead(), 1.9f, 0.05f);
    Advance(0.2);
    EXPECT_EQ(around.PlayingControllers().size(), 2u);
}

TEST_F(Containers, ScatteredSoundsRestWhileTheListenerIsFarAway)
{
    // Sounds of 0.3 s that come every 0.1 s overlap, so a field that is awake has at least one
    // voice whenever it is looked at.
    const auto scatter = Random<AudioScatterContainer>(2, 0.3);
    scatter->MinInterval = scatter->MaxInterval = 0.1f;
    scatter->HibernationDistance = 10;
    engine::SceneObject& center = runtime.world.Create("center");
    const AudioEvent event = AudioPlayHelper::CreateEventAndPlay(scatter.get(), {.follow = &center});
    for (const float distance : {0.0f, 20.0f, 5.0f}) {
        SCOPED_TRACE(distance);
        AudioManager::Instance()->ListenerController().Object().SetPosition({distance, 0, 0});
        // Long enough for the last sounds to run out after falling asleep at 20, and for new ones
        // to start after waking up at 5.
        Advance(1.5);
        EXPECT_EQ(event.Hibernating(), distance > 10);
        EXPECT_EQ(event.PlayingControllers().empty(), distance > 10);
    }
}

TEST_F(Containers, OfTwoEqualNamesTheFirstStays)
{
    SoundBank bank;
    const auto first = Cue(1), second = Cue(1);
    // Only "bark" can be looked up in the end. The entry without an asset and the bus are left
    // out, while the second cue can't be found by name but still adds its clip. The case of a name
    // matters.
    bank.Entries = {{"bark", first}, {"bark", second}, {"nothing", nullptr}, {"bus", bus}};
    bank.OnAssetEnabled();
    EXPECT_EQ(bank.FindAsset("bark"), first.get());
    EXPECT_EQ(bank.RuntimeAssetLookup.size(), 1u);
    EXPECT_EQ(bank.AllClips.size(), 2u);
    EXPECT_EQ(bank.FindAsset("Bark"), nullptr);
    EXPECT_EQ(errors.size(), 1u);
    errors.clear();
}

// --- Curves

class Curves : public AudioWorld {};

TEST_F(Curves, TermsAddMultiplyAndCompare)
{
    // Builds a term from constants on the volume axis and evaluates it without a provider. The
    // extra pitch of 0.3 would show at once if it took part: 0.5 * 0.5 would give 0.075 instead of
    // 0.25.
    const auto node = [](TermType type, std::vector<float> values) {
        AudioRTPCTerm term(type, YAxisType::Volume);
        std::vector<AudioRTPCTerm> parts;
        for (const float value : values)
            parts.emplace_back(TermType::Constant, YAxisType::Volume, value);
        parts.emplace_back(TermType::Constant, YAxisType::Pitch, 0.3f);  // another axis takes no part
        static_cast<AudioRTPCSubTerms&>(term.Value()).SubTerms = parts;
        return term.GetValue(nullptr).Value;
    };
    EXPECT_FLOAT_EQ(node(TermType::Multiply, {0.5f, 0.5f}), 0.25f);
    EXPECT_FLOAT_EQ(node(TermType::Sum, {0.5f, 0.5f, 0.5f}), 1.5f);
    EXPECT_FLOAT_EQ(node(TermType::Subtraction, {0.75f, 0.5f}), 0.25f);
    // There is nothing to subtract from a single value, so the result is the default of 1 and not
    // the value itself.
    EXPECT_FLOAT_EQ(node(TermType::Subtraction, {0.75f}), 1);
    EXPECT_FLOAT_EQ(node(TermType::Max, {0.2f, 0.7f}), 0.7f);
    EXPECT_FLOAT_EQ(node(TermType::Min, {0.2f, 0.7f}), 0.2f);
    // With no part on its axis, the search for the smallest value keeps the number it began with.
    EXPECT_EQ(node(TermType::Min, {}), std::numeric_limits<float>::max());
    // Pitch has a lower bound, so 0.05 is raised to 0.1.
    EXPECT_EQ(AudioRTPCConstant(YAxisType::Pitch, 0.05f).ConstantValue(), 0.1f);
    EXPECT_EQ(AudioRTPC(XAxisType::ListenerDistance, YAxisType::Volume).GetValue({XAxisType::Speed, 0.5f}).Value, 1);
}

TEST_F(Curves, CountForACueIfTheyChangeIt)
{
    const struct {
        CueParameter SoundCue::*which;
        float constant;
        // A constant counts if it differs from the value that changes nothing, which is 1 for
        // volume and 0 for pan. Attenuation doesn't count even at 0.5.
        bool counts;
    } cases[] = {{&SoundCue::VolumeRTPC, 1, false},
                 {&SoundCue::VolumeRTPC, 0.5f, true},
                 {&SoundCue::PanRTPC, 0, false},
                 {&SoundCue::PanRTPC, 0.2f, true},
                 {&SoundCue::Attenuation, 0.5f, false}};
    for (const auto& c : cases) {
        SoundCue cue;
        EXPECT_FALSE(cue.HasRTPC());
        AudioRTPCTerm& term = (cue.*c.which).Term;
        // The axis is taken from the old term, so each parameter keeps the one it was made for.
        term = AudioRTPCTerm(TermType::Constant, term.YAxis(), c.constant);
        EXPECT_EQ(cue.HasRTPC(), c.counts) << c.constant;
        cue.OnAssetEnabled();
    }
    SoundCue cue;
    cue.Attenuation.Term = AudioRTPCTerm(TermType::None);
    cue.OnAssetEnabled();
    EXPECT_EQ(errors.size(), 1u) << "it has to have one";
    errors.clear();
}

TEST_F(Curves, FixedValuesAndSharedCurvesKeepTheirAxes)
{
    AudioRTPCXProvider provider;
    // Two values for one axis: the first, 3, is the one that is found.
    for (const float value : {3.0f, 4.0f})
        provider.XValues.push_back(std::make_shared<AudioRTPCXProvider::RTPCXData>(XAxisType::Speed, value));
    provider.OnAssetEnabled();
    float x = 0;
    EXPECT_TRUE(provider.GetX(XAxisType::Speed, x));
    EXPECT_EQ(x, 3);
    // An axis without an entry can't be set, and trying to must not create one, as the next line
    // checks.
    EXPECT_FALSE(provider.SetX(XAxisType::Distance, 1));
    EXPECT_FALSE(provider.GetX(XAxisType::Distance, x));

    const auto loud = std::make_shared<AudioRTPCAsset>(), high = std::make_shared<AudioRTPCAsset>();
    high->YAxis = YAxisType::Pitch;
    AudioRTPCAssetWrapper wrapper(YAxisType::Volume, loud);
    // The wrapper is bound to volume, so an asset for pitch is turned down and the former one
    // stays.
    wrapper.AssignAsset(high);
    EXPECT_EQ(wrapper.Asset(), loud);
}

TEST_F(Curves, OneThatLeadsBackToItselfGivesTheDefault)
{
    const auto asset = std::make_shared<AudioRTPCAsset>();
    const auto wrapper = std::make_shared<AudioRTPCAssetWrapper>(YAxisType::Volume, asset);
    // Closes the ring: the asset asks its term, the term asks the wrapper and the wrapper asks the
    // asset again. The evaluation has to notice this and give 1 instead of calling itself without
    // end.
    asset->RTPC = AudioRTPCTerm(TermType::RTPCAsset, YAxisType::Volume, 1, wrapper);
    EXPECT_EQ(asset->GetValue(nullptr).Value, 1);
    // Opens the ring again, which shared pointers could otherwise keep alive after the test.
    wrapper->AssignAsset(nullptr);
}

TEST_F(Curves, AreReadWithTheValueThatTheirTypeNeeds)
{
    AudioRTPCTerm term;
    engine::JsonValue json;
    // The curve climbs from -0.5 to 0.5 with a slope of 1 at both ends, which makes it a straight
    // line. At 0.75 it gives -0.5 + 0.75 = 0.25.
    ASSERT_TRUE(engine::ParseJsonOrLog(
        R"({"_type": 1, "_yAxis": 20, "_value": {"_yAxis": 20, "_rtpc": {"XAxis": 80, "YAxis": 20, "Curve": [
            {"time": 0, "value": -0.5, "outTangent": 1}, {"time": 1, "value": 0.5, "inTangent": 1}]}}})",
        json, "test"));
    engine::ReadJsonValue(json, term, "test");
    AudioRTPCXProvider provider;
    provider.XValues.push_back(std::make_shared<AudioRTPCXProvider::RTPCXData>(XAxisType::Intensity, 0.75f));
    provider.OnAssetEnabled();
    EXPECT_FLOAT_EQ(term.GetValue(&provider).Value, 0.25f);
}

TEST(AudioUtilities, GiveKnownNumbers)
{
    EXPECT_NEAR(ConstantTimeRandom::GetRandomNumber(0, 0), 0.8833108, 1e-7);
    EXPECT_EQ(ConstantTimeRandom::GetRandomInt(0, 0, 0, 10), 4);
    EXPECT_THROW(ConstantTimeRandom::GetRandomInt(0, 0, 5, 5), std::invalid_argument);
    // Decibels become a factor by 10^(-6 / 20) = 0.501. The other way round, silence has no finite
    // logarithm and is given as -80.
    EXPECT_NEAR(AudioUtil::DecibelsToLinear(-6), 0.5011872f, 1e-6f);
    EXPECT_EQ(AudioUtil::LinearToDecibels(0), -80);
    // Twelve semitones double the pitch, so 24 give 2 * 2 = 4.
    EXPECT_EQ(AudioUtil::SemitoneToPitch(24), 4);
    EXPECT_EQ(AudioUtil::GetEngineChannels(engine::SpeakerMode::FivePointOne), 6);
    EXPECT_EQ(AudioUtil::GetEngineChannels(engine::SpeakerMode::ProLogic), 2);
    // The result takes the sign of the divisor, unlike that of the % operator, which gives -1
    // here. So it can serve as an index.
    EXPECT_EQ(AudioUtil::Modulo(-1, 4), 3);
    EXPECT_EQ(AudioUtil::Modulo(-1.5f, 4.0f), 2.5f);
    // 0.125 lies exactly between two hundredths and goes to the even one, 0.12.
    EXPECT_EQ(AudioUtil::RoundAndClamp01(0.125f), 0.12f);
    // Angles are counted clockwise: a quarter turn to the left is 270 degrees and one to the right
    // is 90.
    EXPECT_NEAR(AudioUtil::GetAngle360({1, 0}, {0, 1}), 270, 1e-3);
    EXPECT_NEAR(AudioUtil::GetAngle360({1, 0}, {0, -1}), 90, 1e-3);
}

}  // namespace Sonwick
