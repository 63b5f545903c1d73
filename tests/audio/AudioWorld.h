/*
 * Runs the audio engine in a runtime that draws nothing, so that a test can start sounds, let time
 * pass frame by frame and then look at the voices or the samples. Random numbers are seeded and
 * the log is hooked before the manager is built, so its start-up is covered too. Error and
 * exception lines gather in one list, which has to be empty at the end, so a test that provokes
 * some must clear it.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <memory>
#include <string>
#include <vector>

#include "audio/AudioManager.h"
#include "audio/assets/AudioConfig.h"
#include "audio/assets/SoundCue.h"
#include "audio/assets/VoltageControlledAmplifier.h"
#include "audio/voices/AudioPool.h"
#include "audio/voices/AudioReferenceManager.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/sound/SoundClip.h"

namespace Sonwick {

/// The audio engine without a game. Errors in the log fail the test unless it expects them.
class AudioWorld : public testing::Test {
protected:
    AudioWorld() : runtime({.draws = false})
    {
        engine::Sparkle::Seed(1);
        engine::Log::SetEcho(false);
        hook_ = engine::Log::AddHook([this](const engine::LogLine& line) {
            if (line.kind == engine::LogKind::Error || line.kind == engine::LogKind::Exception)
                errors.push_back(line.text);
        });
        bus->MixerGroup = "SFX";
        AudioManager::ResetStatics();
        AudioManager::Initialize(std::make_shared<AudioConfig>());
        Frames(1);
    }
    ~AudioWorld() override
    {
        EXPECT_THAT(errors, testing::IsEmpty());
        // The hook holds the address of this fixture, so it has to go before the list of errors
        // does.
        engine::Log::RemoveHook(hook_);
        engine::Log::SetEcho(true);
        engine::Time::SetPaused(false);
    }

    static std::shared_ptr<engine::SoundClip> Clip(double seconds, float value = 0.1f)
    {
        // One second is 48000 samples, so 0.02 s gives 960.
        return engine::SoundClip::FromSamples("clip",
                                              std::vector<float>(std::size_t(std::lround(seconds * 48000)), value));
    }
    std::shared_ptr<SoundCue> Cue(double seconds, const std::string& name = "cue") const
    {
        auto cue = std::make_shared<SoundCue>();
        cue->SetName(name);
        cue->Clip = Clip(seconds);
        cue->Bus = bus;
        return cue;
    }

    void Frames(int count, double seconds = 1.0 / 60)
    {
        for (int i = 0; i < count; ++i)
            runtime.Frame(seconds);
    }
    // Time is rounded to whole frames: 0.55 s gives 33 of them.
    void Advance(double seconds) { Frames(int(std::lround(seconds * 60))); }
    /// The samples of the left side, while time passes.
    std::vector<float> Listen(double seconds)
    {
        std::vector<float> tape, left;
        runtime.mixer.Record(&tape);
        Advance(seconds);
        runtime.mixer.Record(nullptr);
        // Left and right alternate on the tape, so every second sample is taken.
        for (std::size_t i = 0; i < tape.size(); i += 2)
            left.push_back(tape[i]);
        return left;
    }
    int Heard() const { return int(AudioManager::Instance()->Pool().ActuallyPlayingControllers().size()); }

    engine::Runtime runtime;
    std::vector<std::string> errors;
    const std::shared_ptr<AudioBus> bus = std::make_shared<AudioBus>();

private:
    int hook_ = 0;
};

}  // namespace Sonwick
