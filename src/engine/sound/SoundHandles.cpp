/*
 * Carries calls on group and source handles to the mixer that gave them out. A handle reaches it
 * through a shared pointer to a pointer, which the mixer's destructor sets to null; a source also
 * compares its play number with that of its slot. A setter writes the game's own copy first and
 * then, where the core has to know, sends it an order. Getters answer from that copy, while
 * Position and IsPlaying also read what the core reports. Filter lists that are replaced are held
 * back instead of being dropped at once.
 */
#include "engine/sound/SoundMixerGame.h"

namespace engine {

using namespace detail;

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
    // Limits come before the comparison, so that the volume compared, stored and sent is the same
    // one.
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
    // The order carries a bare pointer, so the group must own the new list before the order goes
    // out.
    FilterList old = std::exchange(game.groups[index_].filters, Keep(std::move(filters)));
    const void* now = game.groups[index_].filters.get();
    // The old list waits under the number of the order that replaces it, because the audio thread
    // may run those filters until it gets there.
    game.retired.emplace_back(game.Send({Type::GroupFilters, index_, 0, 0, 0, 0, now}), std::move(old));
}

// --- Sources

SoundSettings* SoundSource::Get() const
{
    if (!mixer_ || !*mixer_)
        return nullptr;
    SoundMixer::Game& game = *(*mixer_)->game_;
    // Slots are used again: when a handle of play 7 finds play 12 in its slot, the numbers differ
    // and it gets null, so it can't touch the newer sound.
    return game.slots[slot_].play == play_ && game.IsAlive(slot_) ? &game.slots[slot_].settings : nullptr;
}

/// While the clip is loading there is nobody to tell: the source will start with its settings of that moment.
void SoundSource::Tell(const SoundCommand& command) const
{
    // Both pointers are followed unchecked, so callers must have had an answer from Get first.
    SoundMixer::Game& game = *(*mixer_)->game_;
    if (game.slots[slot_].loading)
        return;
    SoundCommand told = command;
    told.target = slot_;
    told.play = play_;
    const std::uint64_t order = game.Send(told);
    // Position compares this number with what the core has consumed.
    if (told.type == Type::Position)
        game.slots[slot_].moved = order;
}

bool SoundSource::IsAlive() const
{
    return Get();
}

bool SoundSource::IsPlaying() const
{
    // The report names the play that has started, so one left by the slot's former play doesn't
    // count.
    return Get() && (*mixer_)->game_->core.ReportOf(slot_).started.load(std::memory_order_acquire) == play_;
}

void SoundSource::Stop() const
{
    if (Get())
        (*mixer_)->game_->Stop(slot_);
}

void SoundSource::StartAt(double time) const
{
    // The time goes into the settings even when Tell sends nothing, so a source that is still
    // loading keeps it for its start.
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
    // Until the core has consumed the jump, its report may still be of the old place: after
    // SetPosition(2.5) with moved at 40 and 39 consumed, the answer is 2.5.
    if (slot.loading || game.core.Consumed() < slot.moved)
        return now->position;
    // The report counts samples of the clip, at the clip's own rate: 22050 at a rate of 44100
    // gives 0.5 seconds.
    return game.core.ReportOf(slot_).position.load(std::memory_order_relaxed) / slot.samples->rate;
}

void SoundSource::SetPosition(double seconds) const
{
    if (SoundSettings* now = Get()) {
        // NaN and infinity become 0, as does a time before the beginning; the end of the clip is
        // not looked at here.
        now->position = std::isfinite(seconds) ? std::max(seconds, 0.0) : 0;
        SoundMixer::Game& game = *(*mixer_)->game_;
        const SoundMixer::Game::Slot& slot = game.slots[slot_];
        if (slot.loading)
            return;
        const double place = SoundMixer::Game::InClip(slot, now->position);
        if (game.device.IsOpen() && slot.samples->pieces)
            game.Want(slot_, place);
        Tell({.type = Type::Position, .number = place});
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
    // Gains are worked out from volume and pan together, so SetPan sends the same kind of order.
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
    // No order goes out: the priority changes on the game's side only.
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
    // An empty group, or one of another mixer, gives way to the master, since an index only has
    // meaning within its own mixer.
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
        // This order carries the hertz in left, not in number.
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
    // Tell gives no number back and sends nothing while the clip is loading, so the old list waits
    // under the last order sent, whichever that was.
    game.retired.emplace_back(game.sent, std::move(old));
}

}  // namespace engine
