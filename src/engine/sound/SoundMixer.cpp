#include "engine/sound/SoundMixer.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <deque>
#include <map>
#include <utility>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundCore.h"
#include "engine/sound/SoundDevice.h"

namespace engine {
namespace {

using Type = SoundCommand::Type;
using FilterList = std::shared_ptr<const SoundFilters>;

/// A number that isn't one would stay in the mix for ever.
float Sane(float value, float low, float high)
{
    return std::isfinite(value) ? std::clamp(value, low, high) : low;
}

constexpr float kLoudest = 8, kFastest = 8, kHighest = 24000;

std::int64_t ToSamples(double seconds)
{
    return std::isfinite(seconds) && seconds > 0 ? std::llround(std::min(seconds, 1e9) * SoundMixer::kRate) : 0;
}

FilterList Keep(SoundFilters filters)
{
    std::erase(filters, nullptr);
    return filters.empty() ? nullptr : std::make_shared<const SoundFilters>(std::move(filters));
}

}  // namespace

struct SoundMixer::Game {
    struct Slot {
        bool used = false;
        bool stopped = false;  ///< dead to the game, perhaps still fading
        bool loading = false;  ///< nothing sent yet
        std::uint32_t play = 0;
        std::shared_ptr<SoundClip> clip;
        std::shared_ptr<const SoundSamples> samples;
        FilterList filters;
        SoundSettings settings;
        SoundStart start;
        std::uint64_t moved = 0;  ///< the order that set the position last
    };
    struct Group {
        std::string name;
        float volume = 1, lowPass = 0;
        FilterList filters;
    };

    SoundCore core;
    std::vector<Slot> slots{std::size_t(SoundCore::kSlots)};
    std::vector<Group> groups{{"Master", 1, 0, nullptr}};
    std::map<std::string, float, std::less<>> values;
    std::deque<SoundCommand> waiting;  ///< orders that found the ring full
    std::uint64_t sent = 0;
    /// Filters replaced by the order of this number, which may be in use until it has been carried out.
    std::deque<std::pair<std::uint64_t, FilterList>> retired;
    std::uint32_t lastPlay = 0;
    bool paused = false, wantsDevice = false;
    double owed = 0;  ///< samples that time without a device has not yet made up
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
        Send({Type::Stop, index, slot.play});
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
        start.start = ToSamples(slot.settings.start);
        start.end = ToSamples(slot.settings.end);
        start.position = InClip(slot, slot.settings.position);
        std::tie(start.left, start.right) = Gains(slot.settings);
        start.pitch = slot.settings.pitch;
        start.lowPass = slot.settings.lowPass;
        start.group = std::max(slot.settings.group.index_, 0);
        start.loop = slot.settings.loop;
        start.whilePaused = slot.settings.whilePaused;
        slot.moved = Send({Type::Start, index, slot.play, 0, 0, 0, &start});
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
            core.Render(into ? into + 2 * done : nullptr, std::min(kBlock, frames - done));
        }
        if (record && into)
            record->insert(record->end(), into, into + 2 * frames);
    }
};

SoundMixer::SoundMixer() : self_(std::make_shared<SoundMixer*>(this)), game_(std::make_unique<Game>()) {}

SoundMixer::~SoundMixer()
{
    *self_ = nullptr;
    game_->device.Close();
}

bool SoundMixer::OpenDevice()
{
    game_->wantsDevice = true;
    return game_->device.Open([core = &game_->core](float* stereo, int frames) { core->Render(stereo, frames); });
}

void SoundMixer::CloseDevice()
{
    game_->wantsDevice = false;
    game_->device.Close();
}

bool SoundMixer::HasDevice() const
{
    return game_->device.IsOpen();
}

void SoundMixer::Update(double seconds)
{
    Game& game = *game_;
    for (int i = 0; i < SoundCore::kSlots; ++i) {
        Game::Slot& slot = game.slots[i];
        if (!slot.loading)
            continue;
        switch (slot.clip->LoadState()) {
            case SoundClip::State::Loading:
                break;
            case SoundClip::State::Unloaded:  // somebody freed it before it was ready
                slot.clip->Load();
                break;
            default:
                game.Start(i);
        }
    }
    game.Flush();
    if (!HasDevice() && seconds > 0) {
        game.owed += seconds * kRate;
        const auto frames = static_cast<int>(std::llround(std::min(game.owed, 60.0 * kRate)));
        game.owed -= frames;
        if (game.record) {
            game.unheard.resize(std::max<std::size_t>(game.unheard.size(), 2 * static_cast<std::size_t>(frames)));
            game.Play(game.unheard.data(), frames);
        } else {
            game.Play(nullptr, frames);
        }
    }
    game.FreeEnded();
    if (game.wantsDevice && game.device.TakeChange()) {
        OpenDevice();
        onDeviceChanged.Raise();
    }
}

std::vector<float> SoundMixer::Render(int frames)
{
    std::vector<float> heard(2 * static_cast<std::size_t>(std::max(frames, 0)));
    if (!HasDevice())
        game_->Play(heard.data(), std::max(frames, 0));
    return heard;
}

void SoundMixer::Record(std::vector<float>* into)
{
    game_->record = into;
}

std::int64_t SoundMixer::SampleTime() const
{
    return game_->core.Clock();
}
double SoundMixer::Time() const
{
    return static_cast<double>(SampleTime()) / kRate;
}

SoundSource SoundMixer::Play(std::shared_ptr<SoundClip> clip, SoundSettings settings)
{
    if (!clip)
        return {};
    clip->Load();
    if (clip->LoadState() == SoundClip::State::Failed)
        return {};
    const int index = game_->FindSlot(settings.priority);
    if (index < 0)
        return {};

    settings.volume = Sane(settings.volume, 0, kLoudest);
    settings.pitch = Sane(settings.pitch, 0, kFastest);
    settings.pan = std::isfinite(settings.pan) ? std::clamp(settings.pan, -1.0f, 1.0f) : 0;
    settings.lowPass = Sane(settings.lowPass, 0, kHighest);
    if (settings.group.mixer_ != self_)
        settings.group = Master();
    Game::Slot& slot = game_->slots[index];
    slot.used = true;
    slot.play = ++game_->lastPlay;
    slot.filters = Keep(std::move(settings.filters));
    slot.clip = std::move(clip);
    slot.settings = std::move(settings);
    slot.loading = true;

    SoundSource source;
    source.mixer_ = self_;
    source.slot_ = index;
    source.play_ = slot.play;
    if (slot.clip->IsLoaded())
        game_->Start(index);
    return source;
}

int SoundMixer::CountSources() const
{
    int count = 0;
    for (int i = 0; i < SoundCore::kSlots; ++i)
        count += game_->IsAlive(i);
    return count;
}

void SoundMixer::StopAll()
{
    for (int i = 0; i < SoundCore::kSlots; ++i)
        if (game_->IsAlive(i))
            game_->Stop(i);
}

SoundGroup SoundMixer::Master()
{
    SoundGroup group;
    group.mixer_ = self_;
    group.index_ = 0;
    return group;
}

SoundGroup SoundMixer::AddGroup(std::string_view name, SoundGroup parent)
{
    if (SoundGroup group = FindGroup(name))
        return group;
    SoundGroup group = Master();
    if (game_->groups.size() == SoundCore::kGroups) {
        Log::Error(fmt::format("No room for the sound group \"{}\"", name));
        return group;
    }
    group.index_ = static_cast<int>(game_->groups.size());
    game_->groups.push_back({std::string(name), 1, 0, nullptr});
    const int above = parent.mixer_ == self_ ? parent.index_ : 0;
    game_->Send({Type::AddGroup, group.index_, 0, static_cast<double>(above)});
    return group;
}

SoundGroup SoundMixer::FindGroup(std::string_view name)
{
    for (std::size_t i = 0; i < game_->groups.size(); ++i)
        if (game_->groups[i].name == name) {
            SoundGroup group = Master();
            group.index_ = static_cast<int>(i);
            return group;
        }
    return {};
}

void SoundMixer::AddValue(std::string name, float value)
{
    game_->values.insert_or_assign(std::move(name), value);
}

bool SoundMixer::SetValue(std::string_view name, float value)
{
    const auto found = game_->values.find(name);
    if (found == game_->values.end())
        return false;
    found->second = value;
    onValueChanged.Raise(found->first, value);
    return true;
}

float SoundMixer::Value(std::string_view name) const
{
    const auto found = game_->values.find(name);
    return found == game_->values.end() ? 0 : found->second;
}

void SoundMixer::SetPaused(bool paused)
{
    if (game_->paused == paused)
        return;
    game_->paused = paused;
    game_->Send({Type::Pause, 0, 0, paused ? 1.0 : 0.0});
}

bool SoundMixer::IsPaused() const
{
    return game_->paused;
}

// --- Groups

SoundGroup::operator bool() const
{
    return mixer_ && *mixer_;
}

std::string SoundGroup::Name() const
{
    return *this ? (*mixer_)->game_->groups[index_].name : std::string();
}

void SoundGroup::SetVolume(float volume) const
{
    volume = Sane(volume, 0, kLoudest);
    if (!*this || Volume() == volume)
        return;
    (*mixer_)->game_->groups[index_].volume = volume;
    (*mixer_)->game_->Send({Type::GroupVolume, index_, 0, 0, volume});
}

float SoundGroup::Volume() const
{
    return *this ? (*mixer_)->game_->groups[index_].volume : 0;
}

void SoundGroup::SetLowPass(float hertz) const
{
    hertz = Sane(hertz, 0, kHighest);
    if (!*this || LowPass() == hertz)
        return;
    (*mixer_)->game_->groups[index_].lowPass = hertz;
    (*mixer_)->game_->Send({Type::GroupLowPass, index_, 0, 0, hertz});
}

float SoundGroup::LowPass() const
{
    return *this ? (*mixer_)->game_->groups[index_].lowPass : 0;
}

void SoundGroup::SetFilters(SoundFilters filters) const
{
    if (!*this)
        return;
    SoundMixer::Game& game = *(*mixer_)->game_;
    FilterList old = std::exchange(game.groups[index_].filters, Keep(std::move(filters)));
    const void* now = game.groups[index_].filters.get();
    game.retired.emplace_back(game.Send({Type::GroupFilters, index_, 0, 0, 0, 0, now}), std::move(old));
}

// --- Sources

SoundSettings* SoundSource::Get() const
{
    if (!mixer_ || !*mixer_)
        return nullptr;
    SoundMixer::Game& game = *(*mixer_)->game_;
    return game.slots[slot_].play == play_ && game.IsAlive(slot_) ? &game.slots[slot_].settings : nullptr;
}

/// While the clip is loading there is nobody to tell: the source will start with its settings of that moment.
void SoundSource::Tell(const SoundCommand& command) const
{
    SoundMixer::Game& game = *(*mixer_)->game_;
    if (game.slots[slot_].loading)
        return;
    SoundCommand told = command;
    told.target = slot_;
    told.play = play_;
    const std::uint64_t order = game.Send(told);
    if (told.type == Type::Position)
        game.slots[slot_].moved = order;
}

bool SoundSource::IsAlive() const
{
    return Get();
}

bool SoundSource::IsPlaying() const
{
    return Get() && (*mixer_)->game_->core.ReportOf(slot_).started.load(std::memory_order_acquire) == play_;
}

void SoundSource::Stop() const
{
    if (Get())
        (*mixer_)->game_->Stop(slot_);
}

void SoundSource::StartAt(double time) const
{
    if (SoundSettings* now = Get()) {
        now->start = time;
        Tell({.type = Type::StartAt, .number = static_cast<double>(ToSamples(time))});
    }
}

void SoundSource::EndAt(double time) const
{
    if (SoundSettings* now = Get()) {
        now->end = time;
        Tell({.type = Type::EndAt, .number = static_cast<double>(ToSamples(time))});
    }
}

double SoundSource::Position() const
{
    const SoundSettings* now = Get();
    if (!now)
        return 0;
    const SoundMixer::Game& game = *(*mixer_)->game_;
    const SoundMixer::Game::Slot& slot = game.slots[slot_];
    if (slot.loading || game.core.Consumed() < slot.moved)
        return now->position;
    return game.core.ReportOf(slot_).position.load(std::memory_order_relaxed) / slot.samples->rate;
}

void SoundSource::SetPosition(double seconds) const
{
    if (SoundSettings* now = Get()) {
        now->position = std::isfinite(seconds) ? std::max(seconds, 0.0) : 0;
        const SoundMixer::Game::Slot& slot = (*mixer_)->game_->slots[slot_];
        if (!slot.loading)
            Tell({.type = Type::Position, .number = SoundMixer::Game::InClip(slot, now->position)});
    }
}

std::shared_ptr<SoundClip> SoundSource::Clip() const
{
    return Get() ? (*mixer_)->game_->slots[slot_].clip : nullptr;
}

float SoundSource::Volume() const
{
    return Get() ? Get()->volume : 0;
}

void SoundSource::SetVolume(float volume) const
{
    volume = Sane(volume, 0, kLoudest);
    SoundSettings* now = Get();
    if (!now || now->volume == volume)
        return;
    now->volume = volume;
    const auto [left, right] = SoundMixer::Game::Gains(*now);
    Tell({.type = Type::Gains, .left = left, .right = right});
}

float SoundSource::Pitch() const
{
    return Get() ? Get()->pitch : 0;
}

void SoundSource::SetPitch(float pitch) const
{
    pitch = Sane(pitch, 0, kFastest);
    SoundSettings* now = Get();
    if (!now || now->pitch == pitch)
        return;
    now->pitch = pitch;
    Tell({.type = Type::Pitch, .number = pitch});
}

float SoundSource::Pan() const
{
    return Get() ? Get()->pan : 0;
}

void SoundSource::SetPan(float pan) const
{
    pan = std::isfinite(pan) ? std::clamp(pan, -1.0f, 1.0f) : 0;
    SoundSettings* now = Get();
    if (!now || now->pan == pan)
        return;
    now->pan = pan;
    const auto [left, right] = SoundMixer::Game::Gains(*now);
    Tell({.type = Type::Gains, .left = left, .right = right});
}

bool SoundSource::Loop() const
{
    return Get() && Get()->loop;
}

void SoundSource::SetLoop(bool loop) const
{
    if (SoundSettings* now = Get(); now && now->loop != loop) {
        now->loop = loop;
        Tell({.type = Type::Loop, .number = loop ? 1.0 : 0.0});
    }
}

int SoundSource::Priority() const
{
    return Get() ? Get()->priority : 0;
}

void SoundSource::SetPriority(int priority) const
{
    if (SoundSettings* now = Get())
        now->priority = priority;
}

bool SoundSource::WhilePaused() const
{
    return Get() && Get()->whilePaused;
}

void SoundSource::SetWhilePaused(bool on) const
{
    if (SoundSettings* now = Get(); now && now->whilePaused != on) {
        now->whilePaused = on;
        Tell({.type = Type::WhilePaused, .number = on ? 1.0 : 0.0});
    }
}

SoundGroup SoundSource::Group() const
{
    return Get() ? Get()->group : SoundGroup();
}

void SoundSource::SetGroup(SoundGroup group) const
{
    SoundSettings* now = Get();
    if (!now)
        return;
    now->group = group.mixer_ == mixer_ ? std::move(group) : (*mixer_)->Master();
    Tell({.type = Type::Group, .number = static_cast<double>(now->group.index_)});
}

float SoundSource::LowPass() const
{
    return Get() ? Get()->lowPass : 0;
}

void SoundSource::SetLowPass(float hertz) const
{
    hertz = Sane(hertz, 0, kHighest);
    if (SoundSettings* now = Get(); now && now->lowPass != hertz) {
        now->lowPass = hertz;
        Tell({.type = Type::LowPass, .left = hertz});
    }
}

void SoundSource::SetFilters(SoundFilters filters) const
{
    if (!Get())
        return;
    SoundMixer::Game& game = *(*mixer_)->game_;
    SoundMixer::Game::Slot& slot = game.slots[slot_];
    FilterList old = std::exchange(slot.filters, Keep(std::move(filters)));
    Tell({.type = Type::Filters, .pointer = slot.filters.get()});
    game.retired.emplace_back(game.sent, std::move(old));
}

// --- Recording

bool WriteWav(const std::string& path, const std::vector<float>& stereo)
{
    const auto size = static_cast<std::uint32_t>(stereo.size() * 2);
    std::string bytes;
    bytes.reserve(44 + size);
    const auto number = [&](std::uint32_t value, int count) {
        for (int i = 0; i < count; ++i)
            bytes += static_cast<char>(value >> (8 * i) & 255);
    };
    bytes += "RIFF";
    number(36 + size, 4);
    bytes += "WAVEfmt ";
    number(16, 4);
    number(1, 2);  // whole numbers
    number(2, 2);  // channels
    number(SoundMixer::kRate, 4);
    number(SoundMixer::kRate * 4, 4);
    number(4, 2);  // bytes a frame
    number(16, 2);
    bytes += "data";
    number(size, 4);
    for (const float sample : stereo)
        number(static_cast<std::uint32_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767)), 2);
    try {
        Files::Delete(path);
        Files::WriteNew(path, bytes);
        return true;
    } catch (const FileError& error) {
        Log::Error(error.what());
        return false;
    }
}

}  // namespace engine
