/*
 * Turns a request to play an asset, given directly or by name, into the right call for its kind.
 * Random containers choose for themselves, cue providers go to AudioManager::Play, and layer
 * containers made of heads alone have each head played by a further call of Play. Other assets get
 * a warning and an empty VoiceRef. CreateEventAndPlay builds an AudioEvent instead, for sounds
 * that must be kept going or controlled as a whole.
 */
#include "audio/AudioPlayHelper.h"

#include "audio/AudioManager.h"
#include "audio/SoundBank.h"
#include "audio/assets/AudioLayerContainer.h"
#include "audio/assets/AudioRandomContainer.h"
#include "audio/assets/SoundCue.h"
#include "audio/voices/AudioPool.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"

namespace Sonwick {

namespace {

// Loops, tails and intensity need something that follows the sound over time, which a single call
// of Play doesn't do.
bool IsHeadOnly(const AudioLayerContainer& layers)
{
    return !layers.Heads.empty() && layers.Loops.empty() && layers.Tails.empty() && !layers.IntensityDriven;
}

void PlayHeads(const AudioLayerContainer& layers, const PlaySettings& settings)
{
    for (const AudioLayer& head : layers.Heads) {
        // A fresh copy for each head, so delays and volumes don't add up: with 0.5 s in the
        // settings, heads of 0.25 and 1 start after 0.75 and 1.5 s.
        PlaySettings own = settings;
        own.delay += head.Delay;
        own.volumes.push_back(layers.Volume);
        own.volumes.push_back(head.Volume);
        // A choice made by the caller is dropped; without SyncRandom the random containers choose
        // on their own.
        own.chooseCue = nullptr;
        if (layers.SyncRandom)
            own.chooseCue = [&](const AudioRandomContainer& random) {
                // Heads started in the same frame ask with the same frame number, so containers
                // with equally many cues put the same question.
                return layers.GetDeterministicIndex(engine::Time::Frame(), int(random.Cues.size()));
            };
        AudioPlayHelper::Play(head.Asset.get(), own);
    }
}

}  // namespace

VoiceRef AudioPlayHelper::Play(AudioAsset* asset, engine::Vector3 worldPosition, const engine::Tracked* owner)
{
    return Play(asset, PlaySettings{.position = worldPosition, .owner = owner});
}

VoiceRef AudioPlayHelper::Play(AudioAsset* asset, const PlaySettings& settings)
{
    // The warnings point to the owner if there is one, else to the asset, else to 0.
    const int context = settings.owner ? settings.owner->Id() : asset ? asset->Id() : 0;
    if (auto* container = dynamic_cast<AudioRandomContainer*>(asset)) {
        if (dynamic_cast<AudioScatterContainer*>(asset) || dynamic_cast<AudioMinigunContainer*>(asset))
            engine::Log::Warning(
                "Trying to play an AudioScatterContainer or AudioMinigunContainer as an "
                "AudioRandomContainer! It will play but it loses some functionalities. Try playing "
                "through AudioEvent instead!",
                context);
        return container->Play(settings);
    }
    // A null asset fails every cast, so it ends in the warning below.
    if (auto* provider = dynamic_cast<ISoundCueProvider*>(asset))
        return AudioManager::Play(provider->GetCue(), settings);
    const auto* layers = dynamic_cast<const AudioLayerContainer*>(asset);
    if (layers && IsHeadOnly(*layers))
        PlayHeads(*layers, settings);
    else
        engine::Log::Warning(
            "Trying to play an asset that's not an ISoundCueProvider! Nothing will be played. If "
            "you're playing an AudioLayerContainer, use CreateEventAndPlay() instead.",
            context);
    return {};
}

VoiceRef AudioPlayHelper::Play(std::string_view name, engine::Vector3 worldPosition, const engine::Tracked* owner)
{
    const AudioManager* manager = AudioManager::Instance();
    if (!manager || manager->GloablSoundBank->RuntimeAssetLookup.empty())
        return {};  // a game without its assets is silent, and no warning is worth its line
    return Play(Find(name), worldPosition, owner);
}

AudioEvent AudioPlayHelper::CreateEventAndPlay(AudioAsset* asset, engine::Vector3 worldPosition,
                                               const engine::Tracked* owner, const engine::SceneObject* follow,
                                               std::function<float()> intensity)
{
    return CreateEventAndPlay(asset, {.position = worldPosition, .owner = owner, .follow = follow},
                              std::move(intensity));
}

AudioEvent AudioPlayHelper::CreateEventAndPlay(AudioAsset* asset, const PlaySettings& settings,
                                               std::function<float()> intensity)
{
    // The owner is given twice, as the event's default and as the owner for this Play.
    AudioEvent event(asset, settings.owner, settings.xProvider, settings.getX);
    event.Play(settings.position, settings.owner, settings.follow, settings.rtpc, settings.fadeIn,
               std::move(intensity));
    return event;
}

AudioAsset* AudioPlayHelper::Find(std::string_view name)
{
    const AudioManager* manager = AudioManager::Instance();
    return manager ? manager->GloablSoundBank->FindAsset(name) : nullptr;
}

void AudioPlayHelper::StopAll()
{
    const AudioManager* manager = AudioManager::Instance();
    if (!manager)
        return;
    // A copy, walked from the end, because stopping may change the pool's list. The state is read
    // just before each stop, as an earlier one may have ended this voice too.
    const std::vector<AudioSourceController*> playing = manager->Pool().PlayingControllers();
    for (auto voice = playing.rbegin(); voice != playing.rend(); ++voice)
        if ((*voice)->State() != AudioSourceController::AudioState::Stopped)
            (*voice)->Stop();
}

}  // namespace Sonwick
