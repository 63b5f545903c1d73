#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundCore.h"
#include "engine/sound/SoundDevice.h"
#include "engine/sound/SoundMixer.h"

namespace engine {

namespace detail {

using Type = SoundCommand::Type;
using FilterList = std::shared_ptr<const SoundFilters>;

/// A number that isn't one would stay in the mix for ever.
inline float Sane(float value, float low, float high)
{
    return std::isfinite(value) ? std::clamp(value, low, high) : low;
}

inline constexpr float kLoudest = 8, kFastest = 8, kHighest = 24000;

inline std::int64_t ToSamples(double seconds)
{
    return std::isfinite(seconds) && seconds > 0 ? std::llround(std::min(seconds, 1e9) * SoundMixer::kRate) : 0;
}

inline FilterList Keep(SoundFilters filters)
{
    std::erase(filters, nullptr);
    return filters.empty() ? nullptr : std::make_shared<const SoundFilters>(std::move(filters));
}

}  // namespace detail

/// What the mixer knows on the thread of the game. The handles of sources and groups look things up here.
struct SoundMixer::Game {
    struct Slot {
        bool used = false;
        bool stopped = false;  ///< dead to the game, perhaps still fading
        bool loading = false;  ///< nothing sent yet
        std::uint32_t play = 0;
        std::shared_ptr<SoundClip> clip;
        std::shared_ptr<const SoundSamples> samples;
        detail::FilterList filters;
        SoundSettings settings;
        SoundStart start;
        std::uint64_t moved = 0;  ///< the order that set the position last
    };
    struct Group {
        std::string name;
        float volume = 1, lowPass = 0;
        detail::FilterList filters;
    };

    SoundCore core;
    std::vector<Slot> slots{std::size_t(SoundCore::kSlots)};
    std::vector<Group> groups{{"Master", 1, 0, nullptr}};
    std::map<std::string, float, std::less<>> values;
    std::deque<SoundCommand> waiting;  ///< orders that found the ring full
    std::uint64_t sent = 0;
    /// Filters replaced by the order of this number, which may be in use until it has been carried out.
    std::deque<std::pair<std::uint64_t, detail::FilterList>> retired;
    std::uint32_t lastPlay = 0;
    bool paused = false, wantsDevice = false;
    double sinceTry = 0;  ///< seconds since it tried to open the speaker
    SpeakerMode speakers = SpeakerMode::Stereo;
    std::vector<std::shared_ptr<SoundPieces>> inPieces;  ///< long sounds that have been played
    double owed = 0;                                     ///< samples that time without a device has not yet made up
    std::vector<float>* record = nullptr;
    std::vector<float> unheard;
    SoundDevice device;  // last: its thread ends before what it uses

    std::uint64_t Send(const SoundCommand& command)
    {
        Flush();
        if (!waiting.empty() || !core.Push(command))
            waiting.push_back(command);
        return ++sent;
    }

    void Flush()
    {
        while (!waiting.empty() && core.Push(waiting.front()))
            waiting.pop_front();
    }

    bool IsOver(int slot) const
    {
        return core.ReportOf(slot).ended.load(std::memory_order_acquire) == slots[slot].play;
    }
    bool IsAlive(int slot) const { return slots[slot].used && !slots[slot].stopped && !IsOver(slot); }

    void Free(int slot)
    {
        // An order for the old play may still be under way, but it leads nowhere: the number of the play doesn't match.
        slots[slot] = Slot();
    }

    void FreeEnded()
    {
        for (int i = 0; i < SoundCore::kSlots; ++i)
            if (slots[i].used && !slots[i].loading && IsOver(i))
                Free(i);
        while (!retired.empty() && retired.front().first <= core.Consumed())
            retired.pop_front();
    }

    void Stop(int index)
    {
        Slot& slot = slots[index];
        if (slot.loading)
            return Free(index);
        slot.stopped = true;
        Send({detail::Type::Stop, index, slot.play});
    }

    /// A free slot, taken from a less important source if need be; -1 when all others matter more.
    int FindSlot(int priority)
    {
        FreeEnded();
        int free = -1, worst = -1, alive = 0;
        for (int i = 0; i < SoundCore::kSlots; ++i) {
            const Slot& slot = slots[i];
            if (!slot.used) {
                free = free < 0 ? i : free;
            } else if (!slot.stopped) {
                ++alive;
                // Of equals the oldest gives way.
                if (worst < 0 || slot.settings.priority > slots[worst].settings.priority ||
                    (slot.settings.priority == slots[worst].settings.priority &&
                     static_cast<std::int32_t>(slot.play - slots[worst].play) < 0))
                    worst = i;
            }
        }
        if (free < 0 || alive < kMostSources)
            return free;
        if (slots[worst].settings.priority < priority)
            return -1;
        Stop(worst);
        return free;
    }

    static std::pair<float, float> Gains(const SoundSettings& s)
    {
        return {s.volume * std::min(1.0f, 1 - s.pan), s.volume * std::min(1.0f, 1 + s.pan)};
    }

    void Start(int index)
    {
        Slot& slot = slots[index];
        slot.loading = false;
        slot.samples = slot.clip->Data();
        if (!slot.samples || slot.samples->Frames() == 0)
            return Free(index);
        SoundStart& start = slot.start;
        start.samples = slot.samples.get();
        start.filters = slot.filters.get();
        start.start = detail::ToSamples(slot.settings.start);
        start.end = detail::ToSamples(slot.settings.end);
        start.position = InClip(slot, slot.settings.position);
        std::tie(start.left, start.right) = Gains(slot.settings);
        start.pitch = slot.settings.pitch;
        start.lowPass = slot.settings.lowPass;
        start.group = std::max(slot.settings.group.index_, 0);
        start.loop = slot.settings.loop;
        start.whilePaused = slot.settings.whilePaused;
        if (device.IsOpen() && slot.samples->pieces)
            Want(index, start.position);
        slot.moved = Send({detail::Type::Start, index, slot.play, 0, 0, 0, &start});
    }

    /// Where in its clip it is, in samples.
    double Place(int index) const
    {
        const Slot& slot = slots[index];
        return core.Consumed() < slot.moved ? InClip(slot, slot.settings.position)
                                            : core.ReportOf(index).position.load(std::memory_order_relaxed);
    }

    /// Long sounds need their next pieces.
    void DecodeAhead()
    {
        const std::int64_t clock = core.Clock();
        for (int i = 0; i < SoundCore::kSlots; ++i)
            if (slots[i].samples && slots[i].samples->pieces)
                Want(i, Place(i));
        std::erase_if(inPieces, [clock](const auto& pieces) { return pieces->Tidy(clock); });
    }

    void Want(int index, double place)
    {
        const std::shared_ptr<SoundPieces>& pieces = slots[index].samples->pieces;
        pieces->Want(std::min(static_cast<std::int64_t>(place), pieces->Frames() - 1), core.Clock());
        if (std::ranges::find(inPieces, pieces) == inPieces.end())
            inPieces.push_back(pieces);
    }

    static double InClip(const Slot& slot, double seconds)
    {
        const double length = static_cast<double>(slot.samples->Frames());
        const double at = std::isfinite(seconds) ? seconds * slot.samples->rate : 0;
        // Whole samples, or rounding errors would blur the sound of an ordinary play.
        return std::clamp(std::round(at), 0.0, length);
    }

    /// Null: nobody listens.
    void Play(float* into, int frames)
    {
        for (int done = 0; done < frames; done += kBlock) {
            Flush();
            if (into && done % SoundPieces::kPiece == 0)
                DecodeAhead();
            core.Render(into ? into + 2 * done : nullptr, std::min(kBlock, frames - done));
        }
        if (record && into)
            record->insert(record->end(), into, into + 2 * frames);
    }
};

}  // namespace engine
