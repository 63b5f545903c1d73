#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/events/Event.h"

namespace engine {

class SoundClip;
class SoundFilter;
class SoundMixer;
struct SoundCommand;

using SoundFilters = std::vector<std::shared_ptr<SoundFilter>>;

/// A bus: sources and other groups play through it. Small, to be copied; does nothing once its mixer has gone.
class SoundGroup {
public:
    SoundGroup() = default;

    explicit operator bool() const;
    bool operator==(const SoundGroup& other) const { return mixer_ == other.mixer_ && index_ == other.index_; }

    std::string Name() const;
    void SetVolume(float volume) const;
    float Volume() const;
    /// Lets only what is below `hertz` pass; 0 lets everything pass.
    void SetLowPass(float hertz) const;
    float LowPass() const;
    /// Run in this order after the low-pass.
    void SetFilters(SoundFilters filters) const;

private:
    friend class SoundMixer;
    friend class SoundSource;
    std::shared_ptr<SoundMixer*> mixer_;
    int index_ = -1;
};

/// How a sound starts. All of it but `start` can be changed later through the source.
struct SoundSettings {
    SoundGroup group;     ///< the master group when empty
    double start = 0;     ///< time of the audio clock in seconds; at once when it has passed
    double end = 0;       ///< cut off at this time; 0 lets the sound end by itself
    double position = 0;  ///< seconds into the clip
    float volume = 1;
    float pitch = 1;     ///< speed: 2 is an octave higher and half as long
    float pan = 0;       ///< -1 is left, 1 is right
    int priority = 128;  ///< 0 is the most important, 255 gives way first
    bool loop = false;
    bool whilePaused = false;  ///< goes on while the mixer is paused
    float lowPass = 0;         ///< hertz; 0 lets everything pass
    SoundFilters filters;
};

/// One play of a clip. Once that play has ended or was stopped, the handle is dead for good: it answers 0 and does
/// nothing, whoever is heard in its place.
class SoundSource {
public:
    SoundSource() = default;

    bool IsAlive() const;    ///< waiting for its start, or playing
    bool IsPlaying() const;  ///< its start has passed and it has not ended
    explicit operator bool() const { return IsAlive(); }
    bool operator==(const SoundSource& other) const { return mixer_ == other.mixer_ && play_ == other.play_; }

    void Stop() const;  ///< fades within 5 ms
    /// Moves a start that has not come yet.
    void StartAt(double time) const;
    /// Ends exactly then; 0 takes the end back.
    void EndAt(double time) const;

    double Position() const;  ///< seconds into the clip
    void SetPosition(double seconds) const;
    std::shared_ptr<SoundClip> Clip() const;

    float Volume() const;
    void SetVolume(float volume) const;
    float Pitch() const;
    void SetPitch(float pitch) const;
    float Pan() const;
    void SetPan(float pan) const;
    bool Loop() const;
    void SetLoop(bool loop) const;
    int Priority() const;
    void SetPriority(int priority) const;
    bool WhilePaused() const;
    void SetWhilePaused(bool on) const;
    SoundGroup Group() const;
    void SetGroup(SoundGroup group) const;
    float LowPass() const;
    void SetLowPass(float hertz) const;
    void SetFilters(SoundFilters filters) const;

private:
    friend class SoundMixer;
    SoundSettings* Get() const;  ///< null when dead
    void Tell(const SoundCommand& command) const;

    std::shared_ptr<SoundMixer*> mixer_;
    int slot_ = -1;
    std::uint32_t play_ = 0;
};

/// What the sound is made for. Beyond two speakers it stays stereo.
enum class SpeakerMode { Mono = 1, Stereo, Quad, Surround, FivePointOne, SevenPointOne, ProLogic };

/// Mixes everything that is heard, with a clock that is exact to the sample. The game thread gives orders; the device's
/// thread, or `Update` when there is no device, carries them out.
class SoundMixer {
public:
    static constexpr int kRate = 48000;       ///< samples per second, stereo
    static constexpr int kBlock = 256;        ///< the clock advances by at most so many samples at once
    static constexpr int kMostSources = 128;  ///< beyond these the least important ones give way

    SoundMixer();
    ~SoundMixer();
    SoundMixer(const SoundMixer&) = delete;
    SoundMixer& operator=(const SoundMixer&) = delete;

    /// Plays through the speaker from now on. False when there is none: the clock then runs with `Update`.
    bool OpenDevice();
    void CloseDevice();
    bool HasDevice() const;

    /// Once a frame. Starts sounds whose clips have been loaded, frees what has ended and announces another device.
    /// Without a device it also plays on by so many seconds, and mixes only what is recorded.
    void Update(double seconds);
    /// Without a device: plays on and gives what is heard, left and right by turns.
    std::vector<float> Render(int frames);
    /// Without a device: everything that is played is also added here, until set back to null.
    void Record(std::vector<float>* into);

    double Time() const;  ///< of the audio clock, in seconds
    std::int64_t SampleTime() const;

    /// No clip, no sound: gives a dead source. A clip that isn't loaded is loaded first.
    SoundSource Play(std::shared_ptr<SoundClip> clip, SoundSettings settings = {});
    /// Waiting and playing sources.
    int CountSources() const;
    void StopAll();

    SoundGroup Master();
    /// Adds a group, or gives the one that has this name already. An empty parent is the master group.
    SoundGroup AddGroup(std::string_view name, SoundGroup parent = {});
    /// An empty group when there is none of this name.
    SoundGroup FindGroup(std::string_view name);

    /// Values by name ("Room", "DecayTime") for whoever listens to them. False, and 0, for a name never added.
    void AddValue(std::string name, float value);
    bool SetValue(std::string_view name, float value);
    float Value(std::string_view name) const;
    Event<const std::string&, float> onValueChanged;

    /// Holds every source but those that go on while paused. Their starts and ends wait as well, so that they keep
    /// their distances; the clock goes on.
    void SetPaused(bool paused);
    bool IsPaused() const;

    /// Mono plays both sides together on each: for a single speaker, or a single ear.
    void SetSpeakers(SpeakerMode mode);
    SpeakerMode Speakers() const;

    /// With true, called by `Update`, after the speaker has changed (headphones pulled out); with false after its mode.
    Event<bool> onDeviceChanged;

private:
    friend class SoundSource;
    friend class SoundGroup;
    struct Game;

    std::shared_ptr<SoundMixer*> self_;
    std::unique_ptr<Game> game_;
};

/// Writes 16-bit stereo samples at 48 kHz; false when the file can't be written.
bool WriteWav(const std::string& path, const std::vector<float>& stereo);

}  // namespace engine
