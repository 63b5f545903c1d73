/*
 * Keeps the game's side of the mixer: slots for sources, groups, named values and the state of the
 * device. Play fills a slot and starts it at once if its clip is loaded; otherwise Update starts
 * it in a later frame. Changes reach the core as orders, which the device's callback carries out
 * through Render, or Update and Render here when no device is open. Handles share self_ with the
 * mixer and so notice when it has gone. WriteWav stands apart and turns recorded samples into a
 * file.
 */
#include "engine/sound/SoundMixer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/sound/SoundMixerGame.h"

namespace engine {

using namespace detail;

SoundMixer::SoundMixer() : self_(std::make_shared<SoundMixer*>(this)), game_(std::make_unique<Game>()) {}

SoundMixer::~SoundMixer()
{
    *self_ = nullptr;
    // The device's callback holds a bare pointer to the core, so the device has to be closed while
    // game_ still exists.
    game_->device.Close();
}

bool SoundMixer::OpenDevice()
{
    // Set before the outcome is known: after a failure Update goes on trying, and the wait between
    // tries counts from here.
    game_->wantsDevice = true;
    game_->sinceTry = 0;
    return game_->device.Open([core = &game_->core](float* stereo, int frames) { core->Render(stereo, frames); });
}

void SoundMixer::CloseDevice()
{
    // Without this, Update would open the device again.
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
                // Failed clips come here too, not only loaded ones.
                game.Start(i);
        }
    }
    game.Flush();
    if (HasDevice())
        game.DecodeAhead();
    if (!HasDevice() && seconds > 0) {
        game.owed += seconds * kRate;
        // Only whole frames can be played, and the rounding error is carried on: steps of 0.0101
        // seconds are 484.8 frames each, played as 485, 485 and 484. At most 60 seconds are played
        // at once; of 100 owed, 40 stay for later updates.
        const auto frames = static_cast<int>(std::llround(std::min(game.owed, 60.0 * kRate)));
        game.owed -= frames;
        if (game.record) {
            // Two floats a frame; the buffer only grows, so steady frame times don't allocate
            // again.
            game.unheard.resize(std::max<std::size_t>(game.unheard.size(), 2 * static_cast<std::size_t>(frames)));
            game.Play(game.unheard.data(), frames);
        } else {
            game.Play(nullptr, frames);
        }
    }
    // Comes after playing, so that a sound which ended in this step can be freed in the same
    // update.
    game.FreeEnded();

    constexpr double kBetweenTries = 5;  // to look for a speaker costs a frame or more
    game.sinceTry += seconds;
    if (!game.wantsDevice)
        return;
    if (game.device.HasGone()) {
        // The result isn't looked at: listeners hear of the change even when no other speaker
        // could be opened.
        OpenDevice();  // another one takes over
        onDeviceChanged.Raise(true);
    } else if (!HasDevice() && game.sinceTry > kBetweenTries && OpenDevice()) {
        onDeviceChanged.Raise(true);  // it came later, or another program has let go of it
    }
}

std::vector<float> SoundMixer::Render(int frames)
{
    std::vector<float> heard(2 * static_cast<std::size_t>(std::max(frames, 0)));
    // With a device open the clock belongs to its thread, so nothing is played here and the answer
    // is silence of the length asked for.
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

    // The same limits as in the setters of the source, since these settings come straight from the
    // caller.
    settings.volume = Sane(settings.volume, 0, kLoudest);
    settings.pitch = Sane(settings.pitch, 0, kFastest);
    settings.pan = std::isfinite(settings.pan) ? std::clamp(settings.pan, -1.0f, 1.0f) : 0;
    settings.lowPass = Sane(settings.lowPass, 0, kHighest);
    if (settings.group.mixer_ != self_)
        settings.group = Master();
    Game::Slot& slot = game_->slots[index];
    slot.used = true;
    // A new number for each play is what makes older handles to this slot dead.
    slot.play = ++game_->lastPlay;
    // Filters are taken out before the settings are moved into the slot as a whole; the slot's own
    // list is the one that counts from here on.
    slot.filters = Keep(std::move(settings.filters));
    slot.clip = std::move(clip);
    slot.settings = std::move(settings);
    slot.loading = true;

    SoundSource source;
    source.mixer_ = self_;
    source.slot_ = index;
    source.play_ = slot.play;
    // If the clip isn't loaded yet, the slot stays marked as loading: setters then change only
    // what is stored, and Update calls Start later.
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
    // A known name wins: its group comes back as it is, and the parent given here is ignored.
    if (SoundGroup group = FindGroup(name))
        return group;
    SoundGroup group = Master();
    // When all groups are taken, the caller gets the master, so its sounds are still heard.
    if (game_->groups.size() == SoundCore::kGroups) {
        Log::Error(fmt::format("No room for the sound group \"{}\"", name));
        return group;
    }
    group.index_ = static_cast<int>(game_->groups.size());
    game_->groups.push_back({std::string(name), 1, 0, nullptr});
    // The index is the group's place in the list, and 0 is the master, which also stands in for a
    // parent that is empty or of another mixer.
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
    // Replaces a value of the same name without telling the listeners, unlike SetValue.
    game_->values.insert_or_assign(std::move(name), value);
}

bool SoundMixer::SetValue(std::string_view name, float value)
{
    const auto found = game_->values.find(name);
    if (found == game_->values.end())
        return false;
    found->second = value;
    // Raised even when the value is the same as before.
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

void SoundMixer::SetSpeakers(SpeakerMode mode)
{
    if (std::exchange(game_->speakers, mode) == mode)
        return;
    // Only mono changes the mix; the other modes share the full width of 1.
    game_->Send({.type = Type::Width, .left = mode == SpeakerMode::Mono ? 0.0f : 1.0f});
    onDeviceChanged.Raise(false);
}

SpeakerMode SoundMixer::Speakers() const
{
    return game_->speakers;
}

// --- Recording

bool WriteWav(const std::string& path, const std::vector<float>& stereo)
{
    // Two bytes a sample: one second is 96000 floats and so 192000 bytes.
    const auto size = static_cast<std::uint32_t>(stereo.size() * 2);
    std::string bytes;
    bytes.reserve(44 + size);
    // Writes the lowest byte first, as WAV wants it: 48000 in four bytes is 80 BB 00 00 in hex.
    const auto number = [&](std::uint32_t value, int count) {
        for (int i = 0; i < count; ++i)
            bytes += static_cast<char>(value >> (8 * i) & 255);
    };
    bytes += "RIFF";
    // Counts what follows this field: 36 more bytes of header, then the samples.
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
