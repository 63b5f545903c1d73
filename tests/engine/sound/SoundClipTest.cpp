/*
 * Checks sound clips from the file to the mixer's output: what they know before decoding, how they
 * are loaded and freed, and how broken files are reported. The short beep is decoded whole, while
 * the long sweep is decoded in pieces that come and go as playback moves on, so it is compared
 * with a copy decoded in one go. Clips are heard through SoundMixer::Render, which returns
 * interleaved stereo at 48 kHz without a speaker. Loading in the background is a switch shared by
 * the clips, turned on for a test by Background.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <functional>
#include <thread>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/VorbisFile.h"

namespace engine {
namespace {

const char* const kBeep = "tests/engine/sound/data/beep.ogg";    // 0.2 s of 440 Hz, stereo at 44.1 kHz
const char* const kSweep = "tests/engine/sound/data/sweep.ogg";  // 11 s, each moment unlike any other

// The destructor turns the switch off even when a failed ASSERT leaves the test early. Declared
// first in a test, it is destroyed after the mixer and the clips.
struct Background {
    Background() { SoundClip::LoadInBackground(true); }
    ~Background() { SoundClip::LoadInBackground(false); }
};

TEST(SoundClip, KnowsItsLengthBeforeItIsLoaded)
{
    const auto clip = SoundClip::FromFile(kBeep, "beep");
    EXPECT_DOUBLE_EQ(clip->Length(), 0.2);
    EXPECT_EQ(clip->Samples(), 8820);
    EXPECT_EQ(clip->Channels(), 2);
    EXPECT_EQ(clip->Rate(), 44100);
    EXPECT_EQ(clip->LoadState(), SoundClip::State::Unloaded);
    EXPECT_FALSE(clip->Data());

    ASSERT_TRUE(clip->LoadNow());
    const auto data = clip->Data();
    ASSERT_EQ(data->Frames(), 8820);
    // Compares the left channel, every second value, and leaves out both ends of the 8820 frames.
    // The tolerance is wide because Vorbis is lossy.
    for (int i = 1000; i < 8000; ++i)
        ASSERT_NEAR(float(data->values[std::size_t(2 * i)]) / 32767,
                    0.5f * std::sin(6.2831853f * 440 * float(i) / 44100), 0.05f)
            << i;
}

TEST(SoundClip, CanBeFreedWhileItPlays)
{
    SoundMixer mixer;
    const auto clip = SoundClip::FromFile(kBeep);
    SoundSource source = mixer.Play(clip);
    mixer.Render(1000);
    clip->Unload();
    EXPECT_FALSE(clip->IsLoaded());
    const std::vector<float> heard = mixer.Render(1000);
    EXPECT_GT(*std::max_element(heard.begin(), heard.end()), 0.4f);
    // 8820 frames at 44.1 kHz last 9600 frames at 48 kHz. With this call 10000 have been rendered,
    // so the source must have ended by itself.
    mixer.Render(8000);
    EXPECT_FALSE(source);
}

TEST(SoundClip, LoadsInTheBackground)
{
    const Background background;
    SoundMixer mixer;
    std::vector<std::shared_ptr<SoundClip>> clips;
    // Every third clip is unloaded right after its load was ordered, every third is also loaded on
    // this thread, which may meet the background load halfway, and the rest are left alone.
    for (int i = 0; i < 30; ++i) {
        clips.push_back(SoundClip::FromFile(kBeep));
        clips.back()->Load();
        if (i % 3 == 0)
            clips.back()->Unload();
        if (i % 3 == 1)
            EXPECT_TRUE(clips.back()->LoadNow());
    }
    SoundSource source = mixer.Play(clips[0]);
    source.SetVolume(0.5f);
    EXPECT_TRUE(source) << "waits for its clip";
    // Gives up after 5000 turns. Each turn moves the mixer by 1 ms, far less than the 0.2 s of the
    // clip, so the loop can't step over the time in which it plays.
    for (int i = 0; i < 5000 && !source.IsPlaying(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        mixer.Update(0.001);
    }
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_EQ(source.Volume(), 0.5f);
}

/// The whole sound, decoded at once, as a clip.
std::shared_ptr<SoundClip> Whole(const char* path)
{
    VorbisFile file(Files::Read(path));
    std::vector<std::int16_t> values(std::size_t(file.Frames() * file.Channels()));
    // EXPECT rather than ASSERT, because ASSERT needs a function that returns void.
    EXPECT_EQ(file.Read(0, file.Frames(), values.data()), file.Frames());
    std::vector<float> samples;
    for (const std::int16_t value : values)
        samples.push_back(float(value) / 32767);
    return SoundClip::FromSamples("whole", samples, file.Channels(), file.Rate());
}

TEST(SoundClip, LongOnesSoundAsIfTheyWereWhole)
{
    struct Case {
        const char* name;
        double position;
        float pitch;
        std::function<void(SoundSource&, int)> change;  ///< in each of 60 turns
    };
    for (const Case& c :
         {Case{"over its loop", 0, 1, {}}, Case{"from the middle, faster than it is made", 7.25, 3.3f, {}},
          Case{"with leaps", 3, 1, [](SoundSource&source, int turn) {
                   // The subtraction keeps the leap inside the 11 s: turn 7 gives 28.7 - 2 * 11 =
                   // 6.7.
                   if (turn % 7 == 0)
                       source.SetPosition(turn * 4.1 - int(turn * 4.1 / 11) * 11);
               }}}) {
        SCOPED_TRACE(c.name);
        std::vector<std::vector<float>> heard;
        for (const auto& clip : {Whole(kSweep), SoundClip::FromFile(kSweep)}) {
            SoundMixer mixer;
            SoundSource source = mixer.Play(clip, {.position = c.position, .pitch = c.pitch, .loop = true});
            // For the first clip nothing has been heard yet, so it must have no pieces; for the
            // second one there is an entry, so it must have them. This has to come before
            // emplace_back.
            ASSERT_EQ(clip->Data()->pieces == nullptr, heard.empty());
            std::vector<float>& all = heard.emplace_back();
            // 60 turns of 10000 frames are 12.5 s, so even at normal pitch the 11 s sound passes
            // its end and loops.
            for (int turn = 0; turn < 60; ++turn) {
                if (c.change)
                    c.change(source, turn);
                const std::vector<float> part = mixer.Render(10000);
                all.insert(all.end(), part.begin(), part.end());
            }
        }
        // Two silent results would be equal too, so the first one must be audible.
        EXPECT_GT(*std::ranges::max_element(heard[0]), 0.2f);
        // The values must match exactly. On failure the number reported is the index of the first
        // value that differs, which is twice its frame.
        const auto [first, second] = std::ranges::mismatch(heard[0], heard[1]);
        EXPECT_EQ(first - heard[0].begin(), std::ssize(heard[0]));
    }
}

/// As with a speaker: one thread listens while the game says what is played and another one decodes.
TEST(SoundClip, PiecesComeAndGoWhileAnotherThreadListens)
{
    const Background background;
    VorbisFile file(Files::Read(kSweep));
    std::vector<std::int16_t> whole(std::size_t(file.Frames() * 2));
    file.Read(0, file.Frames(), whole.data());
    const auto pieces = std::make_shared<SoundPieces>(std::make_unique<VorbisFile>(Files::Read(kSweep)));

    constexpr std::int64_t kBlock = 256, kBlocks = 6000;
    // The clock counts the frames heard and never goes back, while the place wraps around with the
    // file.
    std::atomic<std::int64_t> clock = 0, place = 0;
    pieces->Want(0, 0);
    // Needs no atomic: the listener alone writes it, and it is read after the join.
    long wrong = 0;
    std::jthread listener([&] {
        for (std::int64_t block = 0; block < kBlocks; ++block) {
            for (std::int64_t i = 0; i < kBlock; ++i) {
                const std::int64_t frame = (block * kBlock + i) % file.Frames();
                const std::int16_t* values = pieces->At(frame);
                for (; !values; values = pieces->At(frame))  // faster than it sounds, it overtakes who decodes
                    std::this_thread::yield();
                wrong += !std::equal(values, values + 2, &whole[std::size_t(2 * frame)]);
            }
            place = (block + 1) * kBlock % file.Frames();
            clock = (block + 1) * kBlock;
        }
    });
    while (clock < kBlocks * kBlock) {
        pieces->Want(place, clock);
        pieces->Tidy(clock);
        std::this_thread::yield();
    }
    listener.join();
    EXPECT_EQ(wrong, 0);

    // Nothing is wanted any more, so moving the clock on lets the pieces grow old until Tidy
    // reports that it is done.
    while (!pieces->Tidy(clock += 100000))
        std::this_thread::yield();
    int left = 0;
    // One frame from each piece is enough to count the pieces still in memory.
    for (std::int64_t frame = 0; frame < file.Frames(); frame += SoundPieces::kPiece)
        left += pieces->At(frame) != nullptr;
    EXPECT_EQ(left, 1) << "only the beginning stays";
}

TEST(SoundClip, BrokenFilesFailWithTheirName)
{
    const std::string folder = testing::TempDir() + "clips";
    Files::MakeFolder(folder);
    const std::string whole = Files::Read(kBeep);
    std::string scratched = whole;
    for (std::size_t i = whole.size() / 2; i < whole.size() / 2 + 100; ++i)
        scratched[i] = 'x';

    struct Case {
        const char* name;
        std::string content;
    };
    for (const Case& c : {Case{"empty", ""}, Case{"text", std::string(9000, 'a')},
                          Case{"header-only", whole.substr(0, 3000)}, Case{"scratched", scratched}}) {
        SCOPED_TRACE(c.name);
        const std::string path = folder + "/" + c.name;
        Files::Delete(path);
        Files::WriteNew(path, c.content);
        std::string said;
        Log::SetEcho(false);
        // The hook refers to a local string, so it must be removed before the string goes. It is
        // added before FromFile, so messages from opening the file count as well as those from
        // loading.
        const int hook = Log::AddHook([&](const LogLine& line) { said += line.text; });
        const auto clip = SoundClip::FromFile(path);
        EXPECT_FALSE(clip->LoadNow());
        Log::RemoveHook(hook);
        Log::SetEcho(true);
        EXPECT_NE(said.find(path), std::string::npos) << said;
    }
}

}  // namespace
}  // namespace engine
