#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <vector>

#include "engine/sound/LowPass.h"
#include "engine/sound/SoundMixer.h"

namespace engine {

struct SoundSamples;

/// An order of the game thread. Plain data: whatever a pointer leads to is kept by the game thread until the order has
/// been carried out and nothing uses it any more.
struct SoundCommand {
    enum class Type : std::uint8_t {
        Start,
        Stop,
        StartAt,
        EndAt,
        Position,
        Gains,
        Pitch,
        Loop,
        WhilePaused,
        Group,
        LowPass,
        Filters,
        AddGroup,
        GroupVolume,
        GroupLowPass,
        GroupFilters,
        Pause,
        Width
    };

    Type type{};
    int target = 0;          ///< slot or group
    std::uint32_t play = 0;  ///< of the source meant; the slot may have another one by now
    double number = 0;
    float left = 0, right = 0;
    const void* pointer = nullptr;
};

/// What a source starts with.
struct SoundStart {
    const SoundSamples* samples = nullptr;
    const SoundFilters* filters = nullptr;
    std::int64_t start = 0, end = 0;  ///< samples of the clock; 0: at once, never
    double position = 0;              ///< samples of the clip
    float left = 1, right = 1, pitch = 1, lowPass = 0;
    int group = 0;
    bool loop = false, whilePaused = false;
};

/// The half of the mixer that runs on the audio thread. It takes orders from a ring and reports through atomics; it
/// never allocates and never waits.
class SoundCore {
public:
    // More than may be heard at once, so that one that gives way can fade out beside its successor.
    static constexpr int kSlots = SoundMixer::kMostSources + 64;
    static constexpr int kGroups = 64;

    SoundCore();

    /// Game thread. False when the ring is full.
    bool Push(const SoundCommand& command);
    /// How many orders have been carried out since the beginning.
    std::uint64_t Consumed() const { return read_.load(std::memory_order_acquire); }
    std::int64_t Clock() const { return clock_.load(std::memory_order_acquire); }

    struct Report {
        std::atomic<std::uint32_t> ended = 0;    ///< the last play that ended in this slot
        std::atomic<std::uint32_t> started = 0;  ///< the last play that could be heard
        std::atomic<double> position = 0;        ///< samples of the clip
    };
    const Report& ReportOf(int slot) const { return reports_[slot]; }

    /// Audio thread, or the game thread while there is no device. With null, time passes and nothing is mixed.
    void Render(float* stereo, int frames);

private:
    static constexpr int kBlock = SoundMixer::kBlock;
    static constexpr std::uint64_t kRing = 4096;

    /// A value that reaches its target over a few milliseconds.
    struct Glide {
        float value = 1, target = 1, step = 0;
        int left = 0;

        void Jump(float to) { *this = {to, to, 0, 0}; }
        void To(float to, int frames = kBlock);
        float Next();
        void Skip(int frames);
    };

    struct Voice {
        std::uint32_t play = 0;
        bool active = false, started = false, stopping = false;
        SoundStart now;
        double at = 0, step = 1;  ///< samples of the clip, for each sample of the clock
        Glide left, right, fade;
        LowPass lowPass;
        std::array<float, 2> last{}, jump{};  ///< what a leap in the clip would make click, fading away
        bool leapt = false;
    };

    struct Group {
        int parent = 0;
        Glide volume;
        LowPass lowPass;
        const SoundFilters* filters = nullptr;
        std::array<float, 2 * kBlock> mix{};
    };

    void Obey(const SoundCommand& command);
    void RenderBlock(float* stereo, int frames);
    void Narrow(float* stereo, int frames);
    void RenderVoice(int slot, int frames, bool isHeard);
    /// Adds what it plays between `begin` and `end` of this block to its group.
    void MixVoice(Voice& voice, int begin, int end, int frames);
    /// Gives the number of frames up to the end of the clip.
    int ReadClip(Voice& voice, float* stereo, int frames);
    /// The same without reading it.
    static int SkipClip(Voice& voice, int frames);
    void End(int slot);

    std::array<SoundCommand, kRing> ring_;
    std::atomic<std::uint64_t> written_ = 0, read_ = 0;
    std::atomic<std::int64_t> clock_ = 0;
    std::int64_t now_ = 0;
    std::array<Voice, kSlots> voices_;
    std::array<Report, kSlots> reports_;
    std::vector<Group> groups_;
    int groupCount_ = 1;
    Glide running_;  ///< 0 while paused
    Glide width_;    ///< of the stereo picture; 0 is mono
    bool frozen_ = false, pausing_ = false;
    std::array<float, kBlock> pause_{};
    std::array<float, 2 * kBlock> scratch_{};
};

}  // namespace engine
