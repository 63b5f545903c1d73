/*
 * Checks the mixer by its output: clips of known values are played, Render returns the next frames
 * as interleaved stereo, and single samples, loudness or steps between neighbours are compared
 * with what arithmetic predicts. Rendering also moves the mixer's clock of 48000 frames a second,
 * so most tests are exact to the frame and need no device. Orders given through a SoundSource or
 * SoundGroup are heard in the frames rendered after them, often as a short glide, which is why
 * many tests look at the end of a block. Update(0) after a render lets the mixer clear away what
 * has finished. The last two tests open a device, and there time passes by itself.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <functional>
#include <thread>

#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundFilter.h"
#include "engine/sound/SoundMixer.h"

namespace engine {
namespace {

// A constant signal makes each output sample show the gain directly, and makes any sudden change
// of gain visible as a step.
std::shared_ptr<SoundClip> Steady(int frames, float value = 0.5f, int channels = 1)
{
    return SoundClip::FromSamples("steady", std::vector<float>(std::size_t(frames) * channels, value), channels);
}

std::shared_ptr<SoundClip> Tone(float hertz, int frames, int rate = 48000)
{
    std::vector<float> samples;
    for (int i = 0; i < frames; ++i)
        samples.push_back(0.5f * std::sin(6.2831853f * hertz * float(i) / float(rate)));
    return SoundClip::FromSamples("tone", samples, 1, rate);
}

float Left(const std::vector<float>& heard, int frame)
{
    return heard[std::size_t(2 * frame)];
}
float Right(const std::vector<float>& heard, int frame)
{
    return heard[std::size_t(2 * frame + 1)];
}

// Root mean square of the left channel. A full tone from Tone has 0.5 / sqrt(2), about 0.3535.
float Loudness(const std::vector<float>& heard, int from, int to)
{
    float sum = 0;
    for (int i = from; i < to; ++i)
        sum += Left(heard, i) * Left(heard, i);
    return std::sqrt(sum / float(to - from));
}

/// The largest difference between neighbours: what is heard as a click.
float Steepest(const std::vector<float>& heard, int from, int to)
{
    float steepest = 0;
    for (int i = from + 1; i < to; ++i)
        steepest = std::max(steepest, std::abs(Left(heard, i) - Left(heard, i - 1)));
    return steepest;
}

// The index counts values, two for each frame, so it is halved. The result is -1 for silence.
int FirstHeard(const std::vector<float>& heard)
{
    for (std::size_t i = 0; i < heard.size(); ++i)
        if (heard[i] != 0)
            return int(i / 2);
    return -1;
}

TEST(SoundMixer, StartsAndEndsToTheSample)
{
    for (const int start : {1, 255, 256, 257, 1000, 4801}) {
        SCOPED_TRACE(start);
        SoundMixer mixer;
        mixer.Render(100);  // blocks need not begin at round times
        // The times are absolute on the mixer's clock, which already stands at 100, so a start of
        // 1 means clock frame 101 and index 1 in the next block. The end is exclusive: index start
        // + 699 still sounds and start + 700 is silent.
        SoundSource source =
            mixer.Play(Steady(5000), {.start = (100 + start) / 48000.0, .end = (100 + start + 700) / 48000.0});
        EXPECT_TRUE(source.IsAlive());
        EXPECT_FALSE(source.IsPlaying());
        const std::vector<float> heard = mixer.Render(8000);
        EXPECT_EQ(FirstHeard(heard), start);
        EXPECT_NEAR(Left(heard, start), 0.5f, 1e-3f);
        EXPECT_NEAR(Left(heard, start + 699), 0.5f, 1e-3f);
        EXPECT_EQ(Left(heard, start + 700), 0);
        EXPECT_FALSE(source.IsAlive());
        EXPECT_EQ(mixer.SampleTime(), 8100);
    }
}

TEST(SoundMixer, JoinsSectionsWithoutASeam)
{
    SoundMixer mixer;
    const auto whole = Tone(440, 9600);
    // Two tones of 0.5 add up to 1 on the right. Halving them keeps the sum below the level at
    // which the mixer holds loud output down, which would spoil the comparison.
    mixer.Master().SetVolume(0.5f);
    mixer.Play(whole, {.start = 0.01, .end = 0.11});
    mixer.Play(whole, {.start = 0.11, .position = 0.1});
    mixer.Play(whole, {.start = 0.01, .pan = 1});  // the same in one piece, on the right only
    const std::vector<float> heard = mixer.Render(10000);
    // The left side carries the two sections, the right side the sections and the unbroken tone.
    // If the sections join perfectly, the right is twice the left in each frame; a gap or a frame
    // of overlap at 0.11 s would break that.
    for (int i = 0; i < 10000; ++i)
        ASSERT_NEAR(Right(heard, i), 2 * Left(heard, i), 1e-4f) << i;
}

TEST(SoundMixer, AHandleDiesWithItsPlay)
{
    SoundMixer mixer;
    SoundSource first = mixer.Play(Steady(100));
    mixer.Render(200);
    mixer.Update(0);
    EXPECT_FALSE(first.IsAlive());
    SoundSource second = mixer.Play(Steady(48000));
    // Orders through the old handle must not reach the second sound, even if it has taken the
    // place of the first one in the mixer. Volume 0 would be heard as silence below.
    first.Stop();
    first.SetVolume(0);
    first.SetPosition(0.9);
    EXPECT_TRUE(second.IsAlive());
    EXPECT_NEAR(Left(mixer.Render(400), 399), 0.5f, 1e-3f);
    EXPECT_EQ(first.Position(), 0);

    second.Stop();
    EXPECT_FALSE(second.IsAlive()) << "a stopped sound is dead at once, although it still fades";
    second.Stop();
    const std::vector<float> fading = mixer.Render(400);
    // From 0.5 to silence in steps below 0.01 takes more than 50 frames, so a hard cut fails here.
    // The next check wants the fade finished within 400.
    EXPECT_LT(Steepest(fading, 0, 400), 0.01f);
    EXPECT_EQ(Left(fading, 399), 0);

    // The handle outlives its mixer and must notice that, instead of reaching into it.
    SoundSource orphan;
    {
        SoundMixer gone;
        orphan = gone.Play(Steady(48000), {.group = gone.AddGroup("Music")});
        EXPECT_TRUE(orphan.IsAlive());
    }
    orphan.SetVolume(0.5f);
    EXPECT_FALSE(orphan.IsAlive());
}

TEST(SoundMixer, NoClipNoSoundNoError)
{
    SoundMixer mixer;
    EXPECT_FALSE(mixer.Play(nullptr));
    EXPECT_FALSE(mixer.Play(SoundClip::FromSamples("empty", {})));
    EXPECT_FALSE(mixer.Play(SoundClip::FromFile("/nowhere/bark.ogg")));
    EXPECT_EQ(FirstHeard(mixer.Render(500)), -1);
}

TEST(SoundMixer, PitchChangesSpeedAndLength)
{
    struct Case {
        int rate;
        float pitch;
        float hertz;
    };
    for (const Case& c : {Case{48000, 1, 400}, Case{48000, 2, 800}, Case{48000, 0.5f, 200}, Case{24000, 1, 400},
                          Case{44100, 1.5f, 600}}) {
        SCOPED_TRACE(c.hertz);
        SoundMixer mixer;
        SoundSource source = mixer.Play(Tone(400, c.rate, c.rate), {.pitch = c.pitch});
        // The clip holds one second, so it lasts 48000 / pitch output frames whatever its own
        // rate: at pitch 1.5 that is 32000. The source must live 2 frames before that and be gone
        // 2 frames after it.
        const int length = int(std::lround(48000 / c.pitch));
        const std::vector<float> heard = mixer.Render(length - 2);
        EXPECT_TRUE(source.IsAlive());
        float worst = 0;
        for (int i = 10; i < length - 10; ++i)
            worst =
                std::max(worst, std::abs(Left(heard, i) - 0.5f * std::sin(6.2831853f * c.hertz * float(i) / 48000)));
        EXPECT_LT(worst, 0.005f);
        mixer.Render(4);
        EXPECT_FALSE(source.IsAlive());
    }
}

TEST(SoundMixer, LoopsWithoutAGapAndMayStopLooping)
{
    SoundMixer mixer;
    // A wave of 480 Hz takes 100 frames, so the end of the clip meets its beginning without a step
    // and the loop can be compared with an endless sine.
    SoundSource source = mixer.Play(Tone(480, 1000), {.loop = true});  // ten whole waves
    const std::vector<float> heard = mixer.Render(3500);
    for (int i = 0; i < 3500; ++i)
        ASSERT_NEAR(Left(heard, i), 0.5f * std::sin(6.2831853f * 480 * float(i) / 48000), 1e-3f) << i;
    // 3500 frames are three rounds and 500 frames. Without the loop 500 remain, so 501 more are
    // enough to end it.
    EXPECT_NEAR(source.Position(), 500 / 48000.0, 1e-9);
    source.SetLoop(false);
    mixer.Render(501);
    EXPECT_FALSE(source.IsAlive());
}

TEST(SoundMixer, PositionCanBeReadAndWritten)
{
    SoundMixer mixer;
    SoundSource source = mixer.Play(Tone(100, 48000), {.position = 0.25});
    EXPECT_EQ(source.Position(), 0.25);
    // The tone itself climbs by at most 0.5 * 2 * pi * 100 / 48000, about 0.0065 a frame, so the
    // limit leaves little room for anything else.
    EXPECT_LT(Steepest(mixer.Render(4800), 0, 4800), 0.01f);
    EXPECT_NEAR(source.Position(), 0.35, 1e-6);
    source.SetPosition(0.5025);  // from the middle of a wave to its top
    EXPECT_EQ(source.Position(), 0.5025) << "the answer doesn't wait for the audio thread";
    // A bare jump from the zero crossing to the top would be a step of 0.5, so the old and the new
    // place have to be blended.
    EXPECT_LT(Steepest(mixer.Render(4800), 0, 4800), 0.015f);
    EXPECT_NEAR(source.Position(), 0.6025, 1e-6);
    // Behind the end of a one-second clip, which ends the sound as if it had played through.
    source.SetPosition(7);
    mixer.Render(10);
    EXPECT_FALSE(source.IsAlive());
}

TEST(SoundMixer, VolumeAndPanChangeWithoutClicks)
{
    SoundMixer mixer;
    SoundSource source = mixer.Play(Steady(48000, 0.5f, 2), {.volume = 0.5f});
    EXPECT_NEAR(Left(mixer.Render(10), 0), 0.25f, 1e-3f) << "the first sample is as loud as asked";
    source.SetVolume(1);
    source.SetPan(-1);
    const std::vector<float> heard = mixer.Render(1000);
    // The left side rises from 0.25 to 0.5 and the right one falls from 0.25 to 0. With steps
    // below 0.002 each takes more than 125 frames, and both must have arrived by frame 999.
    EXPECT_LT(Steepest(heard, 0, 1000), 0.002f);
    EXPECT_NEAR(Left(heard, 999), 0.5f, 1e-3f);
    EXPECT_EQ(Right(heard, 999), 0);
    // A NaN that got into the gain would stay in every later sample.
    source.SetVolume(std::nanf(""));
    EXPECT_TRUE(std::isfinite(Left(mixer.Render(1000), 999)));
}

TEST(SoundMixer, GroupsPassTheirVolumeDown)
{
    SoundMixer mixer;
    const SoundGroup dogs = mixer.AddGroup("Dogs", mixer.AddGroup("SFX"));
    // A known name gives back the existing group, here without naming its parent again.
    EXPECT_EQ(mixer.AddGroup("Dogs"), dogs);
    EXPECT_FALSE(mixer.FindGroup("Cats"));
    SoundSource source = mixer.Play(Steady(48000), {.group = dogs});
    mixer.FindGroup("Dogs").SetVolume(0.5f);
    mixer.FindGroup("SFX").SetVolume(0.5f);
    mixer.Master().SetVolume(0.5f);
    // The clip's 0.5 is halved by Dogs, SFX and the master: 0.5 * 0.5 * 0.5 * 0.5 = 0.0625. Moved
    // directly below the master, it is halved once, to 0.25.
    EXPECT_NEAR(Left(mixer.Render(1000), 999), 0.0625f, 1e-3f);
    source.SetGroup(mixer.Master());
    EXPECT_NEAR(Left(mixer.Render(1000), 999), 0.25f, 1e-3f);

    float heard = 0;
    mixer.AddValue("Room", 1);
    mixer.onValueChanged.Add([&](const std::string&, float value) { heard = value; });
    EXPECT_TRUE(mixer.SetValue("Room", -300));
    EXPECT_EQ(heard, -300);
    EXPECT_FALSE(mixer.SetValue("Rom", 1));
}

TEST(SoundMixer, LowPassTakesHighTonesOnly)
{
    struct Case {
        float hertz, least, most;
    };
    // The low tone must pass almost unchanged and the high one almost vanish. The same limits
    // serve for the filter of a group and then for that of a source.
    for (const Case& c : {Case{100, 0.33f, 0.37f}, Case{9000, 0, 0.01f}}) {
        SCOPED_TRACE(c.hertz);
        SoundMixer mixer;
        const SoundGroup shop = mixer.AddGroup("Shop");
        mixer.Play(Tone(c.hertz, 200000), {.group = shop});
        // Silent at first, so that the group's filter is measured alone; later the two swap their
        // volumes.
        SoundSource own = mixer.Play(Tone(c.hertz, 200000), {.volume = 0, .lowPass = 900});
        mixer.Render(4800);
        shop.SetLowPass(900);
        // The 9000 Hz tone has steps of more than 0.5 by nature, so the strict limit for clicks
        // makes sense for the low tone only.
        EXPECT_LT(Steepest(mixer.Render(9600), 0, 9600), c.hertz < 1000 ? 0.01f : 1.0f);
        float loud = Loudness(mixer.Render(9600), 0, 9600);
        EXPECT_GE(loud, c.least);
        EXPECT_LE(loud, c.most);
        shop.SetVolume(0);
        own.SetVolume(1);
        // Rendered and thrown away, so that the change of volumes is over before the loudness is
        // measured.
        mixer.Render(4800);
        loud = Loudness(mixer.Render(9600), 0, 9600);
        EXPECT_GE(loud, c.least);
        EXPECT_LE(loud, c.most);
        own.SetLowPass(0);
        mixer.Render(9600);
        EXPECT_NEAR(Loudness(mixer.Render(9600), 0, 9600), 0.3535f, 0.01f) << "off again";
    }
}

TEST(SoundMixer, PauseHoldsSoundsAndTheirPlans)
{
    SoundMixer mixer;
    SoundSource playing = mixer.Play(Tone(200, 48000));
    SoundSource next = mixer.Play(Steady(100), {.start = 0.1});
    SoundSource button = mixer.Play(Steady(9600, 0.25f), {.whilePaused = true});
    mixer.Render(2400);
    mixer.SetPaused(true);
    mixer.Render(4800);
    // Read after 4800 paused frames, when any fading out is over, so that from here on the
    // position must not move at all.
    const double position = playing.Position();
    EXPECT_NEAR(Left(mixer.Render(480), 479), 0.25f, 1e-3f) << "what goes on is all that is heard";
    mixer.Render(48000);
    EXPECT_EQ(playing.Position(), position);
    EXPECT_TRUE(next.IsAlive());
    EXPECT_FALSE(next.IsPlaying());
    EXPECT_FALSE(button.IsAlive());
    // The mixer's clock runs on during the pause; it is the sounds and their planned starts that
    // wait. The next sound had 2400 frames to go and still has them afterwards.
    EXPECT_EQ(mixer.SampleTime(), 2400 + 4800 + 480 + 48000);

    mixer.SetPaused(false);
    // The second sound still starts when the first one is 0.1 seconds in.
    while (!next.IsPlaying() && next.IsAlive())
        mixer.Render(1);
    // Rendering frame by frame finds the start to within one frame, hence the narrow tolerance.
    EXPECT_NEAR(playing.Position(), 0.1, 2 / 48000.0);
}

TEST(SoundMixer, TheLeastImportantGivesWay)
{
    SoundMixer mixer;
    std::vector<SoundSource> crowd;
    // A higher number means less important. Number 70 is the least important of a full house, and
    // the clips are nearly silent to keep the sum small.
    for (int i = 0; i < SoundMixer::kMostSources; ++i)
        crowd.push_back(mixer.Play(Steady(48000, 0.001f), {.priority = i == 70 ? 200 : 100}));
    // With 201 the newcomer itself matters least, so it is refused and nobody has to go. The next
    // one, with 100, pushes out number 70.
    EXPECT_FALSE(mixer.Play(Steady(48000), {.priority = 201}));
    EXPECT_TRUE(mixer.Play(Steady(48000), {.priority = 100}));
    EXPECT_FALSE(crowd[70]);
    EXPECT_TRUE(crowd[0]);
    EXPECT_TRUE(mixer.Play(Steady(48000), {.priority = 50}));
    EXPECT_FALSE(crowd[0]) << "the oldest of equals";
    EXPECT_EQ(mixer.CountSources(), SoundMixer::kMostSources);
    mixer.StopAll();
    mixer.Render(1000);
    mixer.Update(0);
    EXPECT_EQ(mixer.CountSources(), 0);
}

TEST(SoundMixer, ACrowdIsNeverLouderThanTheSpeaker)
{
    SoundMixer mixer;
    for (int i = 0; i < 40; ++i)
        mixer.Play(Tone(200, 4800));
    // Forty equal tones would reach a peak of 20. The output must stay below 10^(-2/20), about
    // 0.794, yet close to it, so turning everything down too far fails as well.
    const std::vector<float> heard = mixer.Render(4800);
    EXPECT_LE(*std::max_element(heard.begin(), heard.end()), 0.794f) << "2 dB of room";
    EXPECT_GT(*std::max_element(heard.begin(), heard.end()), 0.75f);
}

TEST(SoundMixer, ManyOrdersBetweenTwoBlocksAllCount)
{
    SoundMixer mixer;
    SoundSource source = mixer.Play(Steady(48000));
    // No block is rendered in between, so the orders pile up. The last one must win, however many
    // came before it.
    for (int i = 0; i < 20000; ++i)
        source.SetVolume(float(i % 100) / 100);
    source.SetVolume(0.5f);
    EXPECT_NEAR(Left(mixer.Render(5000), 4999), 0.25f, 1e-3f);
}

// Doubles what passes through, so the gain tells how many filters ran, and counts its living
// instances. The counter is held by reference and must outlive the filters, so the test declares
// it before the mixer.
class Doubler final : public SoundFilter {
public:
    explicit Doubler(std::atomic<int>& alive) : alive_(alive) { ++alive_; }
    ~Doubler() override { --alive_; }
    void Process(float* stereo, int frames) override
    {
        for (int i = 0; i < 2 * frames; ++i)
            stereo[i] *= 2;
    }

private:
    std::atomic<int>& alive_;
};

TEST(SoundMixer, FiltersRunInTurnAndAreFreedOnceUnused)
{
    std::atomic<int> alive = 0;
    SoundMixer mixer;
    SoundSource source = mixer.Play(Steady(4800, 0.05f), {.filters = {std::make_shared<Doubler>(alive)}});
    mixer.Master().SetFilters({std::make_shared<Doubler>(alive), std::make_shared<Doubler>(alive)});
    // One filter on the source and two on the master: 0.05 * 2 * 2 * 2 = 0.4. Without the source's
    // own it is 0.2.
    EXPECT_NEAR(Left(mixer.Render(100), 99), 0.4f, 1e-3f);
    source.SetFilters({});
    EXPECT_EQ(alive, 3) << "the audio thread may still be inside";
    EXPECT_NEAR(Left(mixer.Render(100), 99), 0.2f, 1e-3f);
    mixer.Master().SetFilters({});
    // Filters taken off are freed in two steps: a rendered block shows that the audio side has
    // moved on, then Update lets go of them.
    mixer.Render(100);
    mixer.Update(0);
    EXPECT_EQ(alive, 0);
}

TEST(SoundMixer, WithoutADeviceTheClockRunsWithTheFrames)
{
    SoundMixer mixer;
    std::vector<float> tape;
    mixer.Record(&tape);
    mixer.Play(Steady(48000));
    for (int i = 0; i < 90; ++i)
        mixer.Update(1 / 60.0f);
    // 90 updates of 1/60 s are 1.5 s, or 72000 frames with two values each. The rounding of 1/60
    // must not add up to an extra frame.
    EXPECT_EQ(mixer.SampleTime(), 72000);
    EXPECT_EQ(tape.size(), 144000u);
    EXPECT_NE(Left(tape, 47999), 0);
    EXPECT_EQ(Left(tape, 48000), 0);
}

TEST(SoundMixer, WhatNobodyHearsPlaysOnAllTheSame)
{
    for (const bool loop : {false, true})
        for (const float pitch : {0.7f, 1.0f, 2.0f}) {
            SCOPED_TRACE(testing::Message() << "pitch " << pitch << (loop ? ", looping" : ""));
            // One mixer records and the other has neither tape nor device, so its Update has
            // nobody to mix for. Position, volume and end must come out the same in both.
            SoundMixer heard, unheard;
            std::vector<float> tape;
            heard.Record(&tape);
            SoundSource sources[2];
            int i = 0;
            for (SoundMixer* mixer : {&heard, &unheard}) {
                SoundSource& source = sources[i++] =
                    mixer->Play(Tone(440, 9600), {.start = 0.01, .pitch = pitch, .loop = loop});
                mixer->Update(0.05);
                source.SetVolume(0.5f);
                mixer->Update(0.05);
            }
            EXPECT_NEAR(sources[0].Position(), sources[1].Position(), 1e-6);
            // Together with the 4800 frames of the updates this outlasts the clip even at pitch
            // 0.7, where it takes about 13714 frames, so without a loop both sources must have
            // ended.
            const std::vector<float> one = heard.Render(24000), other = unheard.Render(24000);
            for (int frame = 0; frame < 24000; ++frame)
                ASSERT_NEAR(Left(one, frame), Left(other, frame), 1e-3f) << frame;
            EXPECT_EQ(sources[0].IsAlive(), loop);
            EXPECT_EQ(sources[1].IsAlive(), loop);
        }
}

TEST(SoundMixer, ADevicePlaysWhileTheGameGivesOrders)
{
    SoundMixer mixer;
    ASSERT_TRUE(mixer.OpenDevice());
    const SoundGroup group = mixer.AddGroup("SFX");
    SoundSource last;
    const auto clip = Steady(2000);
    // The device moves the clock here, not Update. The limit on the turns ends the test if the
    // device never plays.
    for (int i = 0; i < 10000 && mixer.Time() < 0.2; ++i) {
        last = mixer.Play(clip, {.group = group});
        last.SetPitch(2);
        last.SetLowPass(500);
        group.SetVolume(0.5f);
        mixer.Update(0.001);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_GE(mixer.Time(), 0.2);
    // Update is not called in this loop, so the handle must learn of the end from the device's
    // side alone.
    for (int i = 0; i < 10000 && last; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_FALSE(last);
    mixer.CloseDevice();
    const auto stopped = mixer.SampleTime();
    mixer.Update(1);
    // Once the device is closed, Update drives the clock again, one second being 48000 frames.
    EXPECT_EQ(mixer.SampleTime(), stopped + 48000);
}

TEST(SoundMixer, ADeviceThatComesLaterIsFoundWithoutLookingForItInEachFrame)
{
    ::setenv("SDL_AUDIODRIVER", "none", 1);
    SoundMixer mixer;
    int told = 0;
    mixer.onDeviceChanged.Add([&](bool) { ++told; });
    // SDL knows no driver called none, so opening fails, while the dummy driver set next needs no
    // hardware.
    EXPECT_FALSE(mixer.OpenDevice());
    ::setenv("SDL_AUDIODRIVER", "dummy", 1);
    // One second after the failure is too early for another try; six seconds after it the device
    // must have been found. The failure itself is not reported to the listener, so it is told
    // once.
    mixer.Update(1);
    EXPECT_FALSE(mixer.HasDevice());
    mixer.Update(5);
    EXPECT_TRUE(mixer.HasDevice());
    EXPECT_EQ(told, 1);
}

}  // namespace
}  // namespace engine
