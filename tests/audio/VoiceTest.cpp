/*
 * Drives single voices through their whole life: starting, waiting, fading, pausing, losing and
 * regaining a source, and ending. The tests play cues through the manager, hold the returned
 * handles and let the world and the speaker run on together, or apart where the two clocks matter.
 * Three limits meet here: the voices in the pool, the 32 sources that can be heard at once, and
 * the limits of cues and their groups. A voice can therefore be alive without being heard, and
 * many checks tell the two apart. The last tests turn to the slow updates and alarms that run
 * beside the voices.
 */
#include "AudioWorld.h"
#include "audio/AudioEvent.h"
#include "audio/AudioPlayHelper.h"
#include "audio/SoundBank.h"
#include "audio/assets/AudioRandomContainer.h"
#include "engine/objects/World.h"
#include "engine/view/Camera.h"

namespace Sonwick {

class Voice : public AudioWorld {
protected:
    /// One that is softer by a tenth with each unit of distance, and of which two may play.
    std::shared_ptr<SoundCue> Distant(VoiceLimitBehaviorType behavior) const
    {
        const auto cue = Cue(30);
        cue->VoiceLimit = 2;
        cue->VoiceLimitBehavior = behavior;
        // The kind of term chosen here decides the type behind Value(), so the cast in the next
        // line holds only for TermType::RTPC.
        cue->Attenuation.Term = AudioRTPCTerm(TermType::RTPC, YAxisType::Volume);
        static_cast<AudioRTPCSingle&>(cue->Attenuation.Term.Value()).RTPC.Curve = engine::Curve::Linear(0, 1, 10, 0);
        return cue;
    }
    static VoiceRef PlayAt(float level, SoundCue& cue)
    {
        // Turns the falling line round: level 0.3 needs a distance of 10 - 3 = 7, where the curve
        // gives 1 - 0.7. This counts on a listener at the origin.
        return AudioManager::Play(&cue, {.position = {10 - 10 * level, 0}});
    }
};

// Each sound of 0.01 s outlasts a frame of 1/120 s, and a new one comes with every frame. World
// and speaker are moved separately, so that the speaker's clock can lag and jump as real blocks
// make it do.
TEST_F(Voice, ShortSoundsInEveryFrameAreAllHeard)
{
    for (const int block : {256, 1024}) {
        SCOPED_TRACE(block);
        const auto cue = Cue(0.01);
        double owed = 0;
        int played = 0;
        for (int frame = 0; frame < 1000; ++frame) {
            const VoiceRef voice = AudioManager::Play(cue.get());
            played += voice && voice->HasSource();
            runtime.world.Frame(1.0 / 120);
            // The clock of a speaker goes on by whole blocks only.
            owed += 48000 / 120.0;
            // A frame is worth 400 samples. With blocks of 1024 the clock stands still for two
            // frames and moves on in the third, at 1200, carrying over 176; with blocks of 256 it
            // moves by one block, then by two.
            const int blocks = int(owed / block);
            owed -= blocks * block;
            runtime.mixer.Update(double(blocks * block) / 48000);
        }
        EXPECT_EQ(played, 1000);
    }
}

// Only the world runs for these 20 frames, a third of a second, while the speaker's clock stands
// still. A short sound is then refused, but a loop is taken, as it can still be heard once the
// speaker goes on.
TEST_F(Voice, ShortSoundsWaitForASpeakerThatStandsStill)
{
    const auto cue = Cue(0.1), loop = Cue(1);
    loop->Loop = true;
    for (int frame = 0; frame < 20; ++frame)
        runtime.world.Frame(1.0 / 60);
    EXPECT_FALSE(AudioManager::Play(cue.get()));
    EXPECT_TRUE(AudioManager::Play(loop.get()));
    Frames(2);
    EXPECT_TRUE(AudioManager::Play(cue.get()));
}

// A hundred voices share 32 sources. The loop and the sound with priority 10 must hold theirs in
// every frame, so a lower number means more important.
TEST_F(Voice, TheImportantOnesKeepTheirSourcesAndTheOthersEndOnTime)
{
    const auto music = Cue(1, "music"), flea = Cue(3, "flea"), crowd = Cue(2, "crowd");
    music->Loop = true;
    music->Priority = 0;
    flea->Priority = 10;
    const VoiceRef song = AudioManager::Play(music.get());
    const VoiceRef speech = AudioManager::Play(flea.get());
    std::vector<VoiceRef> voices;
    for (int i = 0; i < 98; ++i) {
        voices.push_back(AudioManager::Play(crowd.get()));
        ASSERT_TRUE(voices.back());
        // A frame after each tenth start spreads the crowd over ten frames.
        if (i % 10 == 0)
            Frames(1);
    }
    EXPECT_EQ(Heard(), 32);
    for (int frame = 0; frame < 100; ++frame) {
        Frames(1);
        ASSERT_TRUE(song->HasSource());
        ASSERT_TRUE(speech->HasSource());
        ASSERT_EQ(Heard(), 32);
    }
    // At sixty frames a second 1.8 s have gone by, and now it is 2.4 s. The crowd's 2 s are over,
    // also for those that never had a source, while the 3 s sound and the loop remain.
    Advance(0.6);
    EXPECT_EQ(Heard(), 2);
    EXPECT_TRUE(std::ranges::none_of(voices, &VoiceRef::IsPlaying));
    EXPECT_TRUE(song);
}

// The controllers are used again and again, so a handle has to know which play it was given for.
// Once the same controller serves a new play, stopping through the old handle must do nothing.
TEST_F(Voice, AHandleIsOfOnePlayOnly)
{
    const auto cue = Cue(0.05);
    const VoiceRef first = AudioManager::Play(cue.get());
    AudioSourceController* voice = first.Get();
    Advance(0.2);
    EXPECT_FALSE(first);
    VoiceRef again = AudioManager::Play(cue.get());
    // This ends only because the pool hands out its voices in turn; stopping each one keeps the
    // pool from running dry meanwhile.
    while (again.Get() != voice) {  // all others have their turn first
        again.Stop();
        again = AudioManager::Play(cue.get());
    }
    first.Stop();
    EXPECT_TRUE(again);
}

// Half of the 0.5 s fade has passed after 0.25 s, and 0.65 s is beyond its end, though the game's
// time stands still.
TEST_F(Voice, FadesAndStopsGoOnWhilePaused)
{
    const auto cue = Cue(10);
    cue->Loop = true;
    cue->FadeOut = 0.5f;
    const VoiceRef voice = AudioManager::Play(cue.get());
    Frames(2);
    engine::Time::SetPaused(true);
    voice->FadeOut();
    Advance(0.25);
    ASSERT_TRUE(voice);
    EXPECT_NEAR(voice->FadeVol(), 0.5f, 0.05f);
    Advance(0.4);
    EXPECT_FALSE(voice);
}

// The fade of 2 s is cut to the 1 s that the clip has, so half the volume is left at 0.5 s.
// Sinking over the full 2 s would leave 0.75 there, and joining that fade in its middle would give
// 0.25.
TEST_F(Voice, AFadeAtTheEndOfAClipIsAsLongAsTheRest)
{
    const auto cue = Cue(1);
    cue->FadeOut = 2;  // longer than the clip
    const VoiceRef voice = AudioManager::Play(cue.get());
    Advance(0.5);
    ASSERT_TRUE(voice);
    EXPECT_NEAR(voice->FadeVol(), 0.5f, 0.1f) << "and it begins at full volume";
    Advance(0.6);
    EXPECT_FALSE(voice);
}

// Both voices play the same cue of 5 s, so only the lost owner can explain why one of them is gone
// after a few frames.
TEST_F(Voice, ASoundEndsWithItsOwner)
{
    const auto cue = Cue(5);
    engine::SceneObject& owner = runtime.world.Create("owner");
    const VoiceRef owned = AudioManager::Play(cue.get(), {.owner = &owner});
    const VoiceRef free = AudioManager::Play(cue.get());
    Frames(2);
    owner.Destroy();
    Frames(3);
    EXPECT_FALSE(owned);
    EXPECT_TRUE(free);
}

// The delayed sound has 0.5 s to wait when it is paused, and the 2 s of pause must not count.
// After 0.4 s more it is still waiting, and after 0.6 s it has begun.
TEST_F(Voice, APauseHoldsThePlaceAndTheTimeLeft)
{
    const auto cue = Cue(4);
    const VoiceRef playing = AudioManager::Play(cue.get());
    const VoiceRef waiting = AudioManager::Play(cue.get(), {.delay = 1});
    Advance(0.5);
    playing->Pause(true);
    waiting->Pause(true);
    EXPECT_EQ(Heard(), 0);
    Advance(2);
    EXPECT_NEAR(playing->PlayHead(), 0.5f, 0.03f);
    playing->Play();
    waiting->Play();
    Advance(0.4);
    EXPECT_NEAR(playing->PlayHead(), 0.9f, 0.05f);
    EXPECT_FALSE(waiting->IsPlaying());
    Advance(0.2);
    EXPECT_TRUE(waiting->IsPlaying());
}

// The sound stood at 3 s when it was resumed and has played for 1 s since. When its source is
// taken away it must go on at 4 s, neither at the 3 s of the pause nor at the beginning.
TEST_F(Voice, AResumedSoundThatLosesItsSourceGoesOnFromThere)
{
    const auto cue = Cue(10);
    const VoiceRef voice = AudioManager::Play(cue.get());
    Advance(3);
    voice->Pause(true);
    voice->Play();
    Advance(1);
    voice->ResetAudioSource(true);
    Frames(2);
    EXPECT_TRUE(voice->HasSource());
    EXPECT_NEAR(voice->SourceTime(), 4, 0.1);
}

TEST_F(Voice, WhatCantBeHeardGivesItsSourceAwayAndComesBackWhereItWouldBe)
{
    const auto cue = Cue(10);
    float level = 1;
    cue->Attenuation.Term = AudioRTPCTerm(TermType::RTPC, YAxisType::Volume);
    static_cast<AudioRTPCSingle&>(cue->Attenuation.Term.Value()).RTPC.XAxis = XAxisType::Intensity;
    // The level is read through a reference whenever the voice asks for its input, so changing the
    // variable later changes the loudness of the running voice.
    const VoiceRef voice = AudioManager::Play(cue.get(), {.getX = [&](XAxisType, float& x) {
                                                  x = level;
                                                  return true;
                                              }});
    Advance(0.5);
    EXPECT_TRUE(voice->HasSource());
    level = 0;
    Advance(1.5);
    EXPECT_TRUE(voice->IsHibernating());
    level = 1;
    Advance(2.5);
    EXPECT_TRUE(voice->HasSource());
    // 0.5 + 1.5 + 2.5 s have passed, and the silent stretch counts as if it had been played.
    EXPECT_NEAR(voice->SourceTime(), 4.5, 0.05);
}

// A clip fades within its length: 3 s with a fade of 1 s begin to fade at 2 s. A planned end is
// where the fade starts, so an end at 2 s with a fade of 0.5 s falls silent at 2.5 s. A loop does
// neither by itself.
TEST_F(Voice, FadesBeforeTheEndOfItsClipOrAfterAPlannedEnd)
{
    const struct {
        const char* what;
        bool loops;
        float fade;
        double end;
        int heard, faded;  ///< tenths of a second up to the fade, and up to silence
    } cases[] = {{"a clip", false, 1, 0, 20, 30},
                 {"a loop", true, 1, 0, 50, 50},
                 {"a planned end", true, 0.5f, 2, 20, 25},
                 {"one without a fade", true, 0, 2, 20, 20}};
    for (const auto& c : cases) {
        const auto cue = Cue(3);
        cue->Loop = c.loops;
        cue->FadeOut = c.fade;
        const VoiceRef voice = AudioManager::Play(cue.get());
        // Zero in the table means that no end is planned.
        if (c.end > 0)
            voice->SetScheduledEndTime(AudioClock::DSPTime() + c.end, false);
        int heard = 0, faded = 0;
        for (int tenth = 0; tenth < 50; ++tenth) {
            Advance(0.1);
            // A fading voice still counts for the second number but no longer for the first; one
            // tenth of tolerance allows for the frame in which a change falls.
            heard += voice && !voice->IsFadingOut();
            faded += bool(voice);
        }
        EXPECT_NEAR(heard, c.heard, 1) << c.what;
        EXPECT_NEAR(faded, c.faded, 1) << c.what;
        voice.Stop();
    }
}

// The curve maps 0 at the left edge to -1 and 1 at the right edge to 1. Half way to the left is
// 0.25 across the screen and gives -0.5, and places beyond the edges stay at -1 or 1.
TEST_F(Voice, IsHeardFromWhereItIsOnTheScreen)
{
    const auto cue = Cue(1);
    cue->PanRTPC.Term = AudioRTPCTerm(TermType::RTPC, YAxisType::Panning);
    auto& curve = static_cast<AudioRTPCSingle&>(cue->PanRTPC.Term.Value()).RTPC;
    curve.XAxis = XAxisType::ScreenDistanceX;
    curve.Curve = engine::Curve::Linear(0, -1, 1, 1);
    const auto& camera = runtime.world.Create("camera").Add<engine::Camera>();
    Frames(1);
    const float edge = camera.ViewRect().XMax();
    for (const auto& [x, pan] : {std::pair{0.0f, 0.0f}, {-0.5f, -0.5f}, {1.0f, 1.0f}, {3.0f, 1.0f}, {-3.0f, -1.0f}})
        EXPECT_NEAR(AudioManager::Play(cue.get(), {.position = {x * edge, 0}})->Pan(), pan, 1e-3f) << x;
}

// Changing the speaker mode must leave each voice in the state and at the place it had, whether or
// not the old speaker silenced its sounds. After 1 s before and 1 s after the change the playing
// one is at 2 s, the paused one still at 1 s, and the one with a delay of 5 s hasn't begun.
TEST_F(Voice, OnlyWhatEndedWithTheOldSpeakerBeginsAgain)
{
    using Mode = engine::SpeakerMode;
    using State = AudioSourceController::AudioState;
    const auto cue = Cue(10);
    cue->Pan = -1;
    AudioManager& manager = *AudioManager::Instance();
    for (const bool ends : {false, true}) {
        SCOPED_TRACE(ends ? "the old speaker took its sounds along" : "the sounds go on");
        const VoiceRef playing = AudioManager::Play(cue.get()), paused = AudioManager::Play(cue.get());
        const VoiceRef waiting = AudioManager::Play(cue.get(), {.delay = 5});
        Advance(1);
        paused->Pause(false);
        if (ends)
            runtime.mixer.StopAll();
        manager.ChangeSpeakerMode(ends ? Mode::Stereo : Mode::Mono);
        Advance(1);
        const struct {
            const char* what;
            const VoiceRef& voice;
            State state;
            float playHead;
        } cases[] = {{"playing", playing, State::Playing, 2},
                     {"paused", paused, State::Standby, 1},
                     {"waiting", waiting, State::Standby, 0}};
        for (const auto& c : cases) {
            SCOPED_TRACE(c.what);
            ASSERT_TRUE(c.voice);
            EXPECT_EQ(c.voice->State(), c.state);
            EXPECT_NEAR(c.voice->PlayHead(), c.playHead, 0.05f);
        }
        EXPECT_TRUE(playing->HasSource());
        std::vector<float> tape;
        runtime.mixer.Record(&tape);
        Frames(1);
        // The mixer writes into a local vector, so recording has to end before that vector is
        // gone.
        runtime.mixer.Record(nullptr);
        // Samples lie in pairs of left and right, so an odd index is on the right. The cue is
        // panned fully left: stereo leaves the right side silent, while mono puts the same sound
        // on both.
        EXPECT_NEAR(tape[101], ends ? 0 : 0.05f, 1e-3f) << "on the right, of what is on the left";
        for (const VoiceRef& voice : {playing, paused, waiting})
            voice.Stop();
    }
    // Set directly on the mixer, past the manager, so that the raised event finds a mode it has to
    // put right.
    runtime.mixer.SetSpeakers(Mode::Mono);
    runtime.mixer.onDeviceChanged.Raise(true);
    EXPECT_EQ(runtime.mixer.Speakers(), Mode::Stereo) << "another speaker gets the mode of the configuration";
}

// The two cues take turns and share one group, so the limit has to count across cues. Equal
// loudness doesn't push anyone out, which is why the fourth row accepts only two.
TEST_F(Voice, LimitsAndCooldowns)
{
    using Behavior = VoiceLimitBehaviorType;
    const struct {
        const char* what;
        int limit;
        Behavior behavior;
        float cooldown;
        int accepted, alive;  ///< of four in a row, one in each frame
    } cases[] = {
        {"no limit", 0, Behavior::RejectNew, 0, 4, 4},
        {"the first two", 2, Behavior::RejectNew, 0, 2, 2},
        {"the last two", 2, Behavior::StopOldest, 0, 4, 2},
        {"none is louder", 2, Behavior::StopMostAttenuated, 0, 2, 2},
        {"one in three frames", 0, Behavior::RejectNew, 0.04f, 2, 2},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const auto vca = std::make_shared<VoltageControlledAmplifier>();
        vca->VoiceLimit = c.limit;
        vca->VoiceLimitBehavior = c.behavior;
        // At sixty frames a second, 0.04 s are over after the third frame, so of the plays in
        // frames 0 to 3 the first and the last are taken.
        vca->Cooldown = c.cooldown;
        const auto a = Cue(5), b = Cue(5);
        a->VCAs = b->VCAs = {vca};
        int accepted = 0;
        for (int i = 0; i < 4; ++i) {
            accepted += bool(AudioManager::Play((i % 2 ? a : b).get()));
            Frames(1);
        }
        EXPECT_EQ(accepted, c.accepted);
        // Leaves those that were pushed out time to fade before the living are counted.
        Advance(0.6);
        EXPECT_EQ(int(AudioManager::Instance()->Pool().PlayingControllers().size()), c.alive);
        AudioPlayHelper::StopAll();
        // The group's count must return to zero with the voices, or its limit would shrink from
        // one use to the next.
        EXPECT_EQ(AudioManager::Instance()->References().GetVoiceCount(*vca), 0);
    }
}

TEST_F(Voice, ASourceIsTakenFromWhoMattersLess)
{
    const struct {
        int others, own;
        float delay;
        bool heard, heardLater;
    } cases[] = {
        {200, 64, 0, true, true}, {64, 200, 0, false, false}, {128, 128, 0, true, true}, {128, 128, 0.5f, false, true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.own << " after " << c.others << ", waits " << c.delay);
        const auto crowd = Cue(5), newcomer = Cue(5);
        crowd->Priority = c.others;
        newcomer->Priority = c.own;
        for (int i = 0; i < 32; ++i)
            AudioManager::Play(crowd.get());
        Frames(2);
        const VoiceRef voice = AudioManager::Play(newcomer.get(), {.delay = c.delay});
        EXPECT_EQ(voice->HasSource(), c.heard);
        Advance(0.6);
        EXPECT_EQ(voice->HasSource(), c.heardLater);
        // The total stays at 32: a source gained by the newcomer is one lost by the crowd.
        EXPECT_EQ(Heard(), 32);
        AudioPlayHelper::StopAll();
    }
}

// The pool holds 128 voices. A plain sound is refused when all are taken, but a loop gets an
// additional voice. That voice stays in the pool after it stops, so exactly one more plain sound
// fits.
TEST_F(Voice, OnlyLoopsAddToThePool)
{
    const auto cue = Cue(5), loop = Cue(5);
    loop->Loop = true;
    for (int i = 0; i < 128; ++i)
        ASSERT_TRUE(AudioManager::Play(cue.get()));
    EXPECT_FALSE(AudioManager::Play(cue.get()));
    const VoiceRef another = AudioManager::Play(loop.get());
    ASSERT_TRUE(another);
    another.Stop();
    EXPECT_TRUE(AudioManager::Play(cue.get())) << "it stays there";
    EXPECT_FALSE(AudioManager::Play(cue.get()));
}

// Both banks hold the same clip, which has to stay loaded until the last of them lets go.
TEST_F(Voice, ABankKeepsItsClips)
{
    const auto clip = engine::SoundClip::FromFile("tests/engine/sound/data/beep.ogg");
    const auto cue = Cue(1);
    cue->Clip = clip;
    SoundBank banks[2];
    for (SoundBank& bank : banks) {
        bank.Entries = {{"beep", cue}};
        bank.RefreshClips();
        bank.LoadBank();
    }
    ASSERT_TRUE(clip->LoadNow());
    banks[0].UnloadBank();
    EXPECT_TRUE(clip->IsLoaded()) << "the other one needs it";
    banks[1].UnloadBank();
    EXPECT_FALSE(clip->IsLoaded());

    banks[0].LoadBank();
    AudioManager::Play(cue.get());
    // The cue is over after 1 s, so more than a minute passes without a play. The clip is still
    // there only because the bank holds it, and it goes in the first frame after the bank is
    // unloaded.
    Advance(70);
    EXPECT_TRUE(clip->IsLoaded());
    banks[0].UnloadBank();
    Frames(1);
    EXPECT_FALSE(clip->IsLoaded()) << "nobody has played it for a minute";
}

// With two voices allowed at 0.3 and 0.6, a newcomer at 0.29 is softer than both and is refused.
// One at 0.5 takes the place of the voice at 0.3, which fades over 0.5 s and is half way after
// 0.25 s.
TEST_F(Voice, ASofterOneGoesForALouderOne)
{
    const auto cue = Distant(VoiceLimitBehaviorType::StopMostAttenuated);
    const VoiceRef soft = PlayAt(0.3f, *cue), loud = PlayAt(0.6f, *cue);
    Frames(2);
    EXPECT_FALSE(PlayAt(0.29f, *cue));
    EXPECT_TRUE(PlayAt(0.5f, *cue));
    Advance(0.25);
    EXPECT_NEAR(soft->FadeVol(), 0.5f, 0.05f);
    EXPECT_EQ(loud->FadeVol(), 1);
}

// By their own cue's limit of two, the crickets at 0.6 and 0.5 could both be heard. The shared
// group has room for only one, and the bird at 0.9 takes it. Every frame is checked, so a cricket
// that got a source for just one frame would be noticed.
TEST_F(Voice, WhatIsTooSoftForOneOfItsAssetsRests)
{
    const auto behavior = VoiceLimitBehaviorType::VirtualizeMostAttenuated;
    const auto birds = Distant(behavior), crickets = Distant(behavior);
    const auto all = std::make_shared<VoltageControlledAmplifier>();
    all->VoiceLimit = 1;
    all->VoiceLimitBehavior = behavior;
    birds->VCAs = crickets->VCAs = {all};
    const VoiceRef bird = PlayAt(0.9f, *birds);
    const VoiceRef others[] = {PlayAt(0.5f, *crickets), PlayAt(0.6f, *crickets), PlayAt(0.4f, *crickets)};
    for (int frame = 0; frame < 100; ++frame) {
        Frames(1);
        EXPECT_TRUE(bird->HasSource());
        for (const VoiceRef& cricket : others)
            EXPECT_FALSE(cricket->HasSource());
    }
}

// Of the levels 0.5, 0.2, 0.8 and 0.1 the first and the third are the two loudest. No voice is
// ended for being soft, so when the one at 0.8 stops, the one at 0.2 can move up.
TEST_F(Voice, OnlyTheLoudestAreHeardOfAVirtualizedCue)
{
    const auto cue = Distant(VoiceLimitBehaviorType::VirtualizeMostAttenuated);
    std::vector<VoiceRef> voices;
    for (const float level : {0.5f, 0.2f, 0.8f, 0.1f})
        voices.push_back(PlayAt(level, *cue));
    Advance(2.5);
    std::vector<bool> heard;
    for (const VoiceRef& voice : voices)
        heard.push_back(voice->HasSource());
    EXPECT_THAT(heard, testing::ElementsAre(true, false, true, false));
    voices[2].Stop();
    // Longer than a second, because a voice without a source is looked at only about that often.
    Advance(1.5);
    EXPECT_TRUE(voices[1]->HasSource());
}

// The same volume given twice counts once, so the result is 0.5 and not 0.25. A different volume,
// that of the settings, does multiply: 0.5 * 0.5 = 0.25.
TEST_F(Voice, VolumesMultiplyAndCountOnce)
{
    const auto cue = Cue(1);
    const auto half = std::make_shared<AudioVolume>(0.5f);
    const VoiceRef voice = AudioManager::Play(cue.get(), {.volumes = {half, half}});
    EXPECT_EQ(voice->FinalVolume(), 0.5f);
    AudioManager::ChangeAudioSettingsVolume(AudioSettingsGroupType::SFX, 0.5f);
    Frames(1);
    EXPECT_EQ(voice->FinalVolume(), 0.25f);
    EXPECT_EQ(AudioVolumeStruct(0.5f), AudioVolumeStruct(0.5f));
    // Equal values aren't the same volume: IsSame() tells two separate ones apart where ==
    // doesn't.
    EXPECT_FALSE(AudioVolumeStruct(0.5f).IsSame(AudioVolumeStruct(0.5f)));
    // Unlike plain floats, NaN equals itself here and comes before every number tried, so volumes
    // that hold it still have a fixed order.
    EXPECT_EQ(AudioVolumeStruct(NAN), AudioVolumeStruct(NAN));
    EXPECT_LT(AudioVolumeStruct(NAN), AudioVolumeStruct(-1));
}

TEST_F(Voice, SoundsOfAGroupAreNoLouderThanItsBudget)
{
    const struct {
        float budget;
        std::vector<float> levels;
        float volume;
    } cases[] = {{2, {1, 1, 1}, 2 / 3.0f}, {0.5f, {0.8f, 0.4f}, 0.5f / 1.2f}, {0.5f, {1}, 1}, {-1, {1, 1}, 1}};
    for (const auto& c : cases) {
        const auto vca = std::make_shared<VoltageControlledAmplifier>();
        vca->NormalizeAgainstSum = c.budget;
        std::vector<std::shared_ptr<SoundCue>> cues;
        std::vector<VoiceRef> voices;
        for (const float level : c.levels) {
            cues.push_back(Cue(5));
            cues.back()->VCAs = {vca};
            cues.back()->Attenuation.Term = AudioRTPCTerm(TermType::Constant, YAxisType::Volume, level);
            voices.push_back(AudioManager::Play(cues.back().get()));
        }
        // Gives the scaling time to settle before the volumes are compared.
        Advance(3);
        for (std::size_t i = 0; i < voices.size(); ++i)
            EXPECT_NEAR(voices[i]->FinalVolume(), c.levels[i] * c.volume, 1e-3f) << c.budget;
        AudioPlayHelper::StopAll();
    }
}

// A negative time counts from the end, so -1 in a clip of 4 s is 3 s.
TEST_F(Voice, ASoundCanBeSoughtWhetherItIsHeardOrNot)
{
    const auto cue = Cue(4);
    for (const bool heard : {true, false}) {
        SCOPED_TRACE(heard);
        const VoiceRef voice = AudioManager::Play(cue.get());
        voice->SeekTo(-1);
        EXPECT_NEAR(voice->PlayHead(), 3, 1e-3f);
        if (!heard)
            voice->Hibernate_Force(true);
        Advance(0.5);
        // The voice is now at 3.5 s, half a second before its end. Seeking back must move that end
        // too, or the voice would be gone within the next 2 s.
        voice->SeekTo(0.5f);
        Advance(2);
        ASSERT_TRUE(voice) << "its end is far again";
        EXPECT_NEAR(voice->PlayHead(), 2.5f, heard ? 0.05f : 1) << "unheard ones are updated once a second";
        voice.Stop();
    }
}

// A start can be moved only while it is still to come, and only to a time that isn't past. An end
// before the start at 0.5 s is refused as well.
TEST_F(Voice, AStartThatHasNotComeCanBeMoved)
{
    const auto cue = Cue(4);
    const double now = AudioClock::DSPTime();
    const VoiceRef playing = AudioManager::Play(cue.get()), waiting = AudioManager::Play(cue.get(), {.delay = 0.5});
    EXPECT_FALSE(playing->SetScheduledStartTime(now + 1, false, false));
    EXPECT_FALSE(waiting->SetScheduledStartTime(now - 1, false, false));
    // Silences the other voice, so that the recording holds only the one that was moved.
    playing.Stop();
    EXPECT_TRUE(waiting->SetScheduledEndTime(now + 1, true));
    EXPECT_FALSE(waiting->SetScheduledEndTime(now + 0.2, true));
    // The sound was planned from 0.5 s to 1 s. Its end moves along with the start, so it now runs
    // from 1.5 s to 2 s and keeps its length of 0.5 s, as the recording shows below.
    EXPECT_TRUE(waiting->SetScheduledStartTime(now + 1.5, true, true));
    const std::vector<float> heard = Listen(3);
    const auto first = std::ranges::find_if(heard, [](float sample) { return sample != 0; });
    EXPECT_NEAR(double(first - heard.begin()) / 48000, 1.5, 0.02);
    EXPECT_NEAR(double(std::count_if(first, heard.end(), [](float sample) { return sample != 0; })) / 48000, 0.5, 0.02);
    EXPECT_FALSE(waiting);
}

// A setting that is given replaces the one of the cue and isn't added to it: a delay of 1 over
// 0.25 starts at 1 s, not at 1.25 s. A fade of 0 counts as given and cancels the cue's 2 s,
// whereas empty settings leave the cue's values in force.
TEST_F(Voice, ACallerMayChangeHowACueBegins)
{
    const auto clip = Clip(1);
    const struct {
        const char* what;
        float cueDelay, cueFade;
        PlaySettings settings;
        double start;
        float volume;  ///< a tenth of a second later
    } cases[] = {{"as the cue says", 0.25f, 0.2f, {}, 0.25, 0.5f},
                 {"later", 0.25f, 0, {.delay = 1}, 1, 1},
                 {"at full volume", 0, 2, {.fadeIn = 0}, 0, 1},
                 {"slowly", 0, 0, {.fadeIn = 1}, 0, 0.1f},
                 {"another clip", 0, 0, {.clip = clip}, 0, 1}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const auto cue = Cue(2);
        cue->Delay = c.cueDelay;
        cue->FadeIn = c.cueFade;
        if (c.settings.clip)
            cue->Clip = nullptr;
        const VoiceRef voice = AudioManager::Play(cue.get(), c.settings);
        ASSERT_TRUE(voice);
        EXPECT_EQ(voice->IsScheduledToPlay(), c.start > 0);
        Advance(c.start + 0.1);
        EXPECT_TRUE(voice->IsPlaying());
        EXPECT_NEAR(voice->FinalVolume(), c.volume, 0.1f);
        // Changes to the cue reach a voice that is already playing with the next frame.
        cue->Pitch = 3;
        Frames(1);
        EXPECT_EQ(voice->Pitch(), 3);
        voice.Stop();
    }
    const auto silent = Cue(1), astray = Cue(1);
    silent->Clip = nullptr;
    astray->Bus = nullptr;
    EXPECT_FALSE(AudioManager::Play(silent.get()));
    EXPECT_FALSE(AudioManager::Play(astray.get()));
    // Each refused play, the one without a clip and the one without a bus, reports one error.
    EXPECT_EQ(errors.size(), 2u);
    errors.clear();
}

// The handles are checked without a frame in between: a fade of no length and a sound that hasn't
// begun both end within the call itself. Only the third has 0.5 s in which to fade.
TEST_F(Voice, WhatHasNoTimeToFadeStopsAtOnce)
{
    const auto cue = Cue(2);
    cue->FadeOut = 0.5f;
    const VoiceRef playing = AudioManager::Play(cue.get()), waiting = AudioManager::Play(cue.get(), {.delay = 1});
    const VoiceRef fading = AudioManager::Play(cue.get());
    Frames(1);
    playing->FadeOut(0);
    waiting->FadeOut();
    fading->FadeOut();
    EXPECT_FALSE(playing);
    EXPECT_FALSE(waiting);
    EXPECT_TRUE(fading && fading->IsFadingOut());
}

// A stranger and a caller who names nobody are both turned away with an error, and the volume
// stays at 1. The same call with the owner given at the start takes effect.
TEST_F(Voice, OnlyItsOwnerAddsAVolume)
{
    const auto cue = Cue(1);
    const engine::SceneObject &owner = runtime.world.Create("owner"), &other = runtime.world.Create("other");
    const VoiceRef voice = AudioManager::Play(cue.get(), {.owner = &owner});
    const auto half = std::make_shared<AudioVolume>(0.5f);
    voice->AddVolume(half, &other);
    voice->AddVolume(half);
    Frames(1);
    EXPECT_EQ(voice->FinalVolume(), 1);
    EXPECT_EQ(errors.size(), 2u);
    errors.clear();
    voice->AddVolume(half, &owner);
    Frames(1);
    EXPECT_EQ(voice->FinalVolume(), 0.5f);
}

// At 60 frames a second 120 members need 2 turns in each frame to be done in a second. At 10
// frames that would be 12, but no more than 4 are given, so the round takes 30 frames, or three
// seconds.
TEST_F(Voice, TheSlowSetHasItsTurnSpreadOverASecond)
{
    struct Member final : IAudioBehaviour {
        void AudioSlowUpdate(float) override { ++turns; }
        int turns = 0;
    };
    constexpr auto kSlow = AudioUpdateType::SlowUpdate;
    for (const auto& [rate, each] : {std::pair{60, 2}, {10, 4}}) {
        // Members are registered by reference, so the vector gets its full size at once and isn't
        // changed until all of them are deregistered.
        std::vector<Member> members(120);
        for (Member& member : members)
            AudioManager::RegisterBehaviour(kSlow, member);
        Member gone;
        AudioManager::RegisterBehaviour(kSlow, gone);
        AudioManager::DeregisterBehaviour(kSlow, gone);
        int turns = 0, frames = 0;
        for (int frame = 0; frame < rate * 5; ++frame) {
            Frames(1, 1.0 / rate);
            const int before = std::exchange(turns, 0);
            for (const Member& member : members)
                turns += member.turns;
            // More than 120 turns in all means that the second round has begun; leaving here makes
            // the count of frames cover the first round alone.
            if (turns > 120)
                break;
            frames += turns > before;
            EXPECT_TRUE(turns == before || turns == before + each) << rate << ": " << turns - before;
        }
        EXPECT_EQ(frames, 120 / each) << rate;
        EXPECT_EQ(gone.turns, 0);
        for (Member& member : members)
            AudioManager::DeregisterBehaviour(kSlow, member);
        Frames(60, 1.0 / rate);
    }
}

// The behaviour throws in each of the three frames, hence at least three errors, yet the sound of
// 0.1 s still comes to its end.
TEST_F(Voice, AnUpdateThatFailsStopsNobodyElse)
{
    struct Failing final : IAudioBehaviour {
        void AudioLateUpdate(float) override { throw std::runtime_error("no"); }
    } failing;
    AudioManager::RegisterBehaviour(AudioUpdateType::LateUpdate, failing);
    const VoiceRef voice = AudioManager::Play(Cue(0.1).get());
    Frames(3);
    AudioManager::DeregisterBehaviour(AudioUpdateType::LateUpdate, failing);
    Frames(20);
    EXPECT_FALSE(voice);
    EXPECT_GE(errors.size(), 3u);
    errors.clear();
}

// An alarm that throws keeps its place and is tried again in the next frame, and those behind it
// wait. So 'b' is noted three times, failing twice, and 'c' comes only in the frame in which 'b'
// succeeds.
TEST_F(Voice, AlarmsComeInTheirOrderAndWaitForOneThatFails)
{
    std::string order;
    int failures = 2;
    const auto add = [&](double time, char name) {
        // The name is copied because the parameter is gone by the time the alarm comes; the string
        // and the counter are shared on purpose.
        AudioClock::AddAlarm(AudioUpdateType::LateUpdate, AudioClock::DSPTime() + time, [&, name](double now) {
            EXPECT_EQ(now, AudioClock::DSPTime());
            order += name;
            if (name == 'b' && failures-- > 0)
                throw std::runtime_error("no alarm");
        });
    };
    add(0.002, 'c');
    add(5, 'e');
    add(-1, 'a');
    add(0.001, 'b');
    // An alarm added from within another comes in the next frame, even though its time has already
    // passed.
    AudioClock::AddAlarm(AudioUpdateType::LateUpdate, AudioClock::DSPTime() + 0.003, [&](double) { add(-1, 'd'); });
    for (const char* soFar : {"a", "ab", "abb", "abbbc", "abbbcd", "abbbcd"}) {
        // The sixth frame changes nothing, since 'e' isn't due for 5 s.
        Frames(1);
        EXPECT_EQ(order, soFar);
    }
    EXPECT_EQ(errors.size(), 2u);
    errors.clear();
    EXPECT_THROW(AudioClock::AddAlarm(AudioUpdateType(4), 0, [](double) {}), std::invalid_argument);
}

// Times outside the clip, here -0.1 and 4.1 of 4 s, never come. Nor does the alarm of a voice that
// stops at 0.4 s, before its time at 0.5 s.
TEST_F(Voice, AlarmsOfAClipComeWhereItIs)
{
    const auto cue = Cue(4);
    const VoiceRef stays = AudioManager::Play(cue.get()), leaves = AudioManager::Play(cue.get());
    std::vector<double> told;
    const auto tell = [&](double playHead) { told.push_back(playHead); };
    for (const float time : {0.5f, -0.1f, 4.1f})
        AudioClock::AddAlarm(*stays, time, tell);
    AudioClock::AddAlarm(*leaves, 0.5f, tell);
    Advance(0.4);
    leaves.Stop();
    EXPECT_THAT(told, testing::IsEmpty());
    Advance(4);
    // One entry only, and slightly late, because an alarm is noticed in the first frame after its
    // time.
    EXPECT_THAT(told, testing::ElementsAre(testing::DoubleNear(0.51, 0.02)));
}

// Playing at once has to cancel the planned start at 0.5 s. The recording holds about 0.2 * 48000
// = 9600 samples that aren't silent; a second start would double that.
TEST_F(Voice, AWaitingSoundThatIsToldToPlayIsHeardOnce)
{
    const auto cue = Cue(0.2);
    const VoiceRef voice = AudioManager::Play(cue.get(), {.delay = 0.5});
    Frames(2);
    voice->Play();
    const std::vector<float> heard = Listen(1);
    // Sample 2000 lies 0.04 s into the recording, long before the delay would have ended.
    EXPECT_GT(heard[2000], 0);
    EXPECT_NEAR(double(std::ranges::count_if(heard, [](float sample) { return sample != 0; })), 9600, 500);
}

}  // namespace Sonwick
