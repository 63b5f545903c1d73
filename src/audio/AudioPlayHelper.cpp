#include "audio/AudioPlayHelper.h"

#include <algorithm>

#include "audio/AudioClickableCanvasElement.h"
#include "audio/AudioEvent.h"
#include "audio/AudioManager.h"
#include "audio/AudioPlayer.h"
#include "audio/SoundBank.h"
#include "audio/SoundCue.h"
#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {
namespace {

engine::SoundSource PlayCue(SoundCue& cue, engine::Vector3 position)
{
    if (!engine::Runtime::Exists())
        return {};
    engine::SoundMixer& mixer = engine::Runtime::Current().mixer;
    engine::SoundSettings settings;
    if (!cue.bus.empty())
        settings.group = mixer.AddGroup(cue.bus);
    settings.loop = cue.loop;
    settings.pitch = cue.Pitch * engine::Sparkle::RandomFloat(cue.pitchFrom, cue.pitchTo);
    // Half to the side at the edge of the screen, so that headphones don't lose one ear.
    settings.pan = std::clamp(position.x / 20, -0.5f, 0.5f);
    return mixer.Play(cue.Clip(), settings);
}

void PlayAll(AudioAsset& asset, engine::Vector3 position, std::vector<engine::SoundSource>& sources)
{
    if (!asset.MayPlay())
        return;
    const std::size_t before = sources.size();
    if (auto* cue = dynamic_cast<SoundCue*>(&asset)) {
        sources.push_back(PlayCue(*cue, position));
    } else if (auto* container = dynamic_cast<AudioRandomContainer*>(&asset)) {
        const int count = int(container->cues.size());
        if (count == 0)
            return;
        int next = engine::Sparkle::RandomInt(0, count);
        if (next == container->last)
            next = (next + 1) % count;
        container->last = next;
        sources.push_back(PlayCue(*container->cues[std::size_t(next)], position));
    } else if (const auto* layers = dynamic_cast<AudioLayerContainer*>(&asset)) {
        for (const auto& layer : layers->cues)
            sources.push_back(PlayCue(*layer, position));
    }
    if (sources.size() > before)
        asset.Played(sources.back());
}

}  // namespace

bool AudioAsset::MayPlay()
{
    // Thirty points that arrive together would only be louder than two.
    constexpr std::size_t kMost = 2;
    std::erase_if(heard_, [](const engine::SoundSource& source) { return !source.IsAlive(); });
    return heard_.size() < kMost;
}

engine::SoundSource AudioPlayHelper::Play(AudioAsset* asset, engine::Vector3 worldPosition,
                                          const engine::Tracked* owner)
{
    if (!asset) {
        engine::Log::Warning("There is no such sound to play", owner ? owner->Id() : 0);
        return {};
    }
    std::vector<engine::SoundSource> sources;
    PlayAll(*asset, worldPosition, sources);
    return sources.empty() ? engine::SoundSource() : sources.front();
}

engine::SoundSource AudioPlayHelper::Play(std::string_view name, engine::Vector3 worldPosition,
                                          const engine::Tracked* owner)
{
    const SoundBank& bank = *AudioManager::Instance()->GloablSoundBank;
    if (bank.RuntimeAssetLookup.empty())
        return {};  // a game without its assets is silent, and no warning is worth its line
    return Play(bank.FindAsset(name), worldPosition, owner);
}

void AudioEvent::Play(engine::Vector3 worldPosition)
{
    std::erase_if(playing_, [](const engine::SoundSource& source) { return !source.IsAlive(); });
    if (asset_)
        PlayAll(*asset_, worldPosition, playing_);
}

void AudioEvent::Stop(bool)
{
    for (const engine::SoundSource& source : playing_)
        source.Stop();
    playing_.clear();
}

bool AudioEvent::IsPlaying() const
{
    return std::ranges::any_of(playing_, &engine::SoundSource::IsAlive);
}

void AudioPlayer::Play()
{
    if (!Asset)
        return;
    if (event_.Asset() != Asset.Get()) {
        event_.Stop();
        event_ = AudioEvent(Asset.Get(), this);
    }
    event_.Play(Object().Position());
}

void AudioPlayer::OnEnable()
{
    if (PlayOnEnable)
        Play();
}

void AudioPlayer::OnDisable()
{
    if (StopOnDisable)
        Stop();
}

void AudioClickableCanvasElement::PlaySound(AudioAsset* asset)
{
    if (asset)
        AudioPlayHelper::Play(asset);
}

}  // namespace Sonwick
