#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundMixer.h"

namespace engine {
namespace {

const char* const kBeep = "tests/engine/sound/data/beep.ogg";  // 0.2 s of 440 Hz, stereo at 44.1 kHz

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
    mixer.Render(8000);
    EXPECT_FALSE(source);
}

TEST(SoundClip, LoadsInTheBackground)
{
    struct Background {
        Background() { SoundClip::LoadInBackground(true); }
        ~Background() { SoundClip::LoadInBackground(false); }
    } background;
    SoundMixer mixer;
    std::vector<std::shared_ptr<SoundClip>> clips;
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
    for (int i = 0; i < 5000 && !source.IsPlaying(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        mixer.Update(0.001);
    }
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_EQ(source.Volume(), 0.5f);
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
