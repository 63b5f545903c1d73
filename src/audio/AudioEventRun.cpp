/*
 * Carries out one sound: it checks the asset, plays it as its kind demands and looks after the
 * voices that come of it. A cue or random container yields one voice per Play, while scatters,
 * miniguns and looping layers go on through AudioLateUpdate, which starts more voices as time or
 * intensity asks. New voices pass through Adopt, which lists them in voices_ until they stop.
 * runs_ says that a scatter or minigun is firing, layersBegan_ holds the clock time at which
 * looping layers began, or a negative value, and hibernates_ that the listener is too far away for
 * frame updates.
 */
#include "audio/AudioEventRun.h"

#include <algorithm>

#include "audio/AudioManager.h"
#include "audio/assets/AudioLayerContainer.h"
#include "audio/assets/AudioRandomContainer.h"
#include "audio/assets/SoundCue.h"
#include "audio/voices/AudioReferenceManager.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/view/Camera.h"

namespace Sonwick {

using engine::Log;
using engine::Vector3;

namespace {

using LayerType = AudioLayerContainer::LayerType;

bool IsLayered(const AudioAsset* asset)
{
    return dynamic_cast<const AudioLayerContainer*>(asset) != nullptr;
}

// An Id of 0 means that no object was ever set, so a sound without an owner doesn't count as
// having lost it. A set reference keeps its Id when the object is gone, and that difference is
// what is tested.
bool HasGone(const engine::Ref<const engine::Tracked>& object)
{
    return object.Id() != 0 && (!object || object->IsDestroyed());
}

}  // namespace

// A refused asset leaves asset_ empty, on which Play, IsPlaying and AudioLateUpdate return early.
AudioEventRun::AudioEventRun(AudioAsset* asset, const engine::Tracked* defaultOwner, IAudioRTPCXProvider* xProvider,
                             GetXFunc getX)
    : defaultOwner_(defaultOwner), getX_(std::move(getX))
{
    const int context = defaultOwner ? defaultOwner->Id() : 0;
    if (!asset) {
        Log::Error("can't create a valid AudioEvent because the asset is null!", context);
        return;
    }
    // Layers get in by a test of their own, as Play asks their parts for cues and not the
    // container itself.
    if (!dynamic_cast<ISoundCueProvider*>(asset) && !IsLayered(asset)) {
        Log::Error("can't create a valid AudioEvent because the asset is not a playable asset", context);
        return;
    }
    asset_ = asset;
    auto* cue = dynamic_cast<SoundCue*>(asset);
    // The cue's own provider is a fallback: an xProvider or a getX from the caller goes before it.
    if (!xProvider && !getX_ && cue)
        xProvider = cue->RTPCXProvider.get();
    xProvider_ = xProvider;
}

bool AudioEventRun::HasLostOwner() const
{
    return HasGone(owner_);
}

bool AudioEventRun::GetX(XAxisType type, float& x)
{
    // Set before anything can fail, so x is 0 whenever getX_ isn't asked. That function is the
    // caller's, and isn't called once the owner or the default owner has gone.
    x = 0;
    return getX_ && !HasLostOwner() && !HasGone(defaultOwner_) && getX_(type, x);
}

// --- Playing

PlaySettings AudioEventRun::Settings() const
{
    // Built anew for each play, so a voice gets the volumes, owner and followed object that hold
    // at that moment.
    PlaySettings settings;
    settings.position = position_;
    settings.owner = owner_.Get();
    // Without a provider the run offers itself, and GetX then answers through getX_. The cast is
    // needed because this method is const.
    settings.xProvider = xProvider_ ? xProvider_.Get() : const_cast<AudioEventRun*>(this);
    settings.rtpc = rtpc_;
    settings.follow = follow_.Get();
    settings.volumes = volumes_;
    return settings;
}

void AudioEventRun::Play(Vector3 position, const engine::Tracked* owner, const engine::SceneObject* follow, bool rtpc,
                         float fadeIn, std::function<float()> intensity)
{
    if (!asset_)
        return;
    const auto* layers = dynamic_cast<const AudioLayerContainer*>(asset_.Get());
    const auto* scatter = dynamic_cast<const AudioScatterContainer*>(asset_.Get());
    const auto* minigun = dynamic_cast<const AudioMinigunContainer*>(asset_.Get());
    // With these settings a restart ends the loops of layers but lets their heads ring out and
    // starts no tails. The registrations for updates are left alone.
    if (layers || scatter || minigun)
        Stop({.stopUpdating = false});

    owner_ = owner ? owner : defaultOwner_.Get();
    position_ = position;
    follow_ = follow;
    rtpc_ = rtpc;
    intensity_ = std::move(intensity);
    if (layers) {
        StartLayers(*layers);
    } else if (scatter) {
        if (!StartAround(follow, "AudioScatterContainer"))
            return;
        interval_ = scatter->GetNextInterval();
        // The first sound comes from the centre itself; UpdateScatter picks another place only
        // after a voice has started.
        nextPosition_ = follow->Position();
    } else if (minigun) {
        if (!StartAround(follow, "AudioMinigunContainer"))
            return;
        interval_ = minigun->GetNextInterval();
        // The first shot waits for a full interval: with 0.1 seconds and frames of 0.04 it comes
        // on the third frame, when 0.12 exceeds it.
        sinceLast_ = 0;
    } else if (auto* container = dynamic_cast<AudioRandomContainer*>(asset_.Get())) {
        Adopt(container->Play(Settings()), false);
    } else if (auto* provider = dynamic_cast<ISoundCueProvider*>(asset_.Get())) {
        PlaySettings settings = Settings();
        settings.fadeIn = fadeIn;
        if (SoundCue* cue = provider->GetCue())
            Adopt(AudioManager::Play(cue, settings), false);
    }
}

/// From now on the voice is this event's, until it stops.
bool AudioEventRun::Adopt(const VoiceRef& voice, bool isPart)
{
    if (!voice)
        return false;
    // Values scripted before this voice existed reach it here.
    for (const auto& [which, value] : scripted_)
        (*voice).*which = value;
    voices_.push_back(voice);
    // The handler owns a share of the run, so the run outlives the last copy of its AudioEvent for
    // as long as a voice still holds this handler.
    voice->OnStop.Add([self = shared_from_this(), voice](AudioSourceController&) { std::erase(self->voices_, voice); });
    // Voices of scatters, miniguns and layers note the container that they belong to; direct plays
    // pass false.
    if (isPart)
        voice->OriginAssets.push_back(asset_.Get());
    return true;
}

void AudioEventRun::End(const VoiceRef& voice, const AudioEvent::StopSettings& settings)
{
    if (!voice)
        return;
    // Done before the fade, during which the voice would otherwise still move with what it
    // followed.
    if (settings.removeTransform)
        voice->ChangeTransformToFollow(nullptr);
    if (settings.immediate)
        voice->Stop();
    else
        voice->FadeOut(settings.fadeOut);
}

void AudioEventRun::Stop(const AudioEvent::StopSettings& settings)
{
    const std::shared_ptr<AudioEventRun> self = shared_from_this();  // its voices may be all that holds it
    if (const auto* layers = dynamic_cast<const AudioLayerContainer*>(asset_.Get())) {
        StopLayers(*layers, settings);
    } else if (settings.stopCurrent) {
        // A copy, because a voice that stops erases itself from voices_ through the handler set in
        // Adopt. The newest voice ends first.
        const std::vector<VoiceRef> voices = voices_;
        for (auto voice = voices.rbegin(); voice != voices.rend(); ++voice)
            End(*voice, settings);
    }
    runs_ = false;
    // Reset only after StopLayers, which reads it to decide whether tails are due. A second Stop
    // then finds it negative and plays no second set of tails.
    layersBegan_ = -1;
    if (!settings.stopUpdating)
        return;
    // While voices remain, the frame update stays registered so that shots in flight keep moving;
    // AudioLateUpdate signs off by itself later.
    if (voices_.empty())
        AudioManager::DeregisterBehaviour(AudioUpdateType::LateUpdate, *this);
    // If it stayed registered, AudioSlowUpdate could sign the ended sound up for frame updates
    // again when the listener comes near.
    AudioManager::DeregisterBehaviour(AudioUpdateType::SlowUpdate, *this);
    hibernates_ = false;
}

void AudioEventRun::Pause()
{
    const std::vector<VoiceRef> voices = voices_;
    for (auto voice = voices.rbegin(); voice != voices.rend(); ++voice)
        if (*voice)
            (*voice)->Pause(true);
    // layersBegan_ is kept, unlike in Stop, as Resume tells by it that looping layers were under
    // way.
    runs_ = false;
    LeaveUpdates();
}

void AudioEventRun::Resume()
{
    const std::vector<VoiceRef> voices = voices_;
    for (const VoiceRef& voice : voices)
        if (voice && voice->State() == AudioSourceController::AudioState::Standby)
            voice->Play();
    if (dynamic_cast<const AudioScatterContainer*>(asset_.Get()) ||
        dynamic_cast<const AudioMinigunContainer*>(asset_.Get())) {
        runs_ = true;
        // This measures the distance afresh, since the listener may have moved during the pause.
        JoinUpdates();
    } else if (layersBegan_ >= 0) {
        JoinUpdates();
    }
}

bool AudioEventRun::IsPlaying() const
{
    if (!asset_)
        return false;
    // Between two shots there may be no voice at all, so runs_ answers here and not voices_.
    if (dynamic_cast<const AudioScatterContainer*>(asset_.Get()) ||
        dynamic_cast<const AudioMinigunContainer*>(asset_.Get()))
        return runs_;
    const auto* layers = dynamic_cast<const AudioLayerContainer*>(asset_.Get());
    // A container with loops plays from StartLayers until Stop, provided it has a voice; tails and
    // fading loops after Stop don't count. Without loops, the voices alone decide.
    return !(layers && !layers->Loops.empty() && layersBegan_ < 0) && !voices_.empty();
}

void AudioEventRun::AddVolume(std::shared_ptr<const IAudioVolume> volume, bool addToExisting)
{
    if (addToExisting)
        for (const VoiceRef& voice : voices_)
            if (voice)
                voice->AddVolume(volume, owner_.Get());
    // Duplicates are told by IsSame, not by address. The list goes into Settings, so later voices
    // get the volume even if addToExisting is false. The pointer is moved from only here, after
    // the present voices have had it.
    if (std::ranges::none_of(volumes_, [&](const auto& one) { return one->IsSame(*volume); }))
        volumes_.push_back(std::move(volume));
}

void AudioEventRun::RemoveVolume(const IAudioVolume& volume, bool removeFromExisting)
{
    if (removeFromExisting)
        for (const VoiceRef& voice : voices_)
            if (voice)
                voice->RemoveVolume(volume, owner_.Get());
    std::erase_if(volumes_, [&](const auto& one) { return one->IsSame(volume); });
}

void AudioEventRun::SetScriptable(float AudioSourceController::*which, float value)
{
    // The old entry goes first, so a field has at most one. A value not above kUnset leaves no
    // entry, and later voices keep their own, yet the present voices are still given that value
    // below.
    std::erase_if(scripted_, [&](const auto& entry) { return entry.first == which; });
    if (value > AudioSourceController::kUnset)
        scripted_.emplace_back(which, value);
    for (const VoiceRef& voice : voices_)
        if (voice)
            (*voice).*which = value;
}

// --- Updates

void AudioEventRun::JoinUpdates()
{
    const std::shared_ptr<IAudioBehaviour> self = shared_from_this();
    // Worked out before registering: out of range, only the slow update is joined, and it waits
    // for the listener to come back.
    hibernates_ = IsOutOfRange();
    if (HibernationDistance() > 0)
        AudioManager::RegisterBehaviour(AudioUpdateType::SlowUpdate, self);
    if (!hibernates_)
        AudioManager::RegisterBehaviour(AudioUpdateType::LateUpdate, self);
}

void AudioEventRun::LeaveUpdates()
{
    AudioManager::DeregisterBehaviour(AudioUpdateType::LateUpdate, *this);
    AudioManager::DeregisterBehaviour(AudioUpdateType::SlowUpdate, *this);
}

void AudioEventRun::AudioLateUpdate(float seconds)
{
    if (!asset_) {
        LeaveUpdates();
        return;
    }
    const auto* layers = dynamic_cast<const AudioLayerContainer*>(asset_.Get());
    const auto* scatter = dynamic_cast<const AudioScatterContainer*>(asset_.Get());
    // The intensity of layers is told by their owner.
    const bool isLost = layers ? HasLostOwner() : !follow_;
    // Stop clears runs_, so no new shot is placed around a centre that no longer exists.
    if (isLost && (runs_ || layersBegan_ >= 0))
        Stop({});
    sinceLast_ += seconds;
    // A scatter can leave as soon as it no longer runs, since its voices need no steering. A
    // minigun stays until its voices are gone, so that MoveShots can carry the last shots on.
    if (!runs_ && layersBegan_ < 0 && (scatter || voices_.empty())) {
        LeaveUpdates();
        return;
    }
    if (layers)
        UpdateLayers(*layers);
    else if (scatter)
        UpdateScatter(*scatter);
    else if (const auto* minigun = dynamic_cast<const AudioMinigunContainer*>(asset_.Get()))
        UpdateMinigun(*minigun);
}

void AudioEventRun::AudioSlowUpdate(float)
{
    const bool hibernates = IsOutOfRange();
    // The new state is stored and compared with the old one, so registrations change only when the
    // border is crossed.
    if (std::exchange(hibernates_, hibernates) == hibernates)
        return;
    if (hibernates)
        AudioManager::DeregisterBehaviour(AudioUpdateType::LateUpdate, *this);
    else
        AudioManager::RegisterBehaviour(AudioUpdateType::LateUpdate, shared_from_this());
}

float AudioEventRun::HibernationDistance() const
{
    if (const auto* scatter = dynamic_cast<const AudioScatterContainer*>(asset_.Get()))
        return scatter->HibernationDistance;
    const auto* minigun = dynamic_cast<const AudioMinigunContainer*>(asset_.Get());
    return minigun ? minigun->HibernationDistance : 0;
}

bool AudioEventRun::IsOutOfRange() const
{
    const float distance = HibernationDistance();
    // A distance of 0 turns hibernation off. A missing centre counts as in range, so a sleeping
    // sound wakes, and AudioLateUpdate then notices the loss and stops it.
    return distance > 0 && follow_ && Distance(follow_->Position(), AudioManager::ListenerPosition()) > distance;
}

// --- Around a centre

bool AudioEventRun::StartAround(const engine::SceneObject* center, const char* kind)
{
    // Later updates dereference follow_ to place each sound, so without a centre runs_ stays false
    // and nothing is registered.
    if (!center) {
        Log::Error(
            std::string(kind) + " " + asset_->Name() + " won't be played because no center transform is defined.",
            owner_.Id());
        return false;
    }
    runs_ = true;
    JoinUpdates();
    return true;
}

void AudioEventRun::UpdateScatter(const AudioScatterContainer& scatter)
{
    if (!runs_ || sinceLast_ <= interval_)
        return;
    // The overshoot is dropped, and at most one sound starts per frame: with an interval of 0.5
    // and frames of 0.2 seconds, one comes every 0.6.
    sinceLast_ = 0;
    const bool staysAtCenter = scatter.MinDistance == 0 && scatter.MaxDistance == 0;
    PlaySettings settings = Settings();
    settings.position = nextPosition_;
    // A sound placed away from the centre stays where it was put; one at the centre moves along
    // with it.
    if (!staysAtCenter)
        settings.follow = nullptr;
    // Without a voice, nextPosition_ and interval_ stay as they are, so the same place is tried
    // again after the same wait.
    if (!Adopt(const_cast<AudioScatterContainer&>(scatter).Play(settings), true))
        return;
    nextPosition_ = scatter.GetNextPosition(*follow_);
    interval_ = scatter.GetNextInterval();
}

void AudioEventRun::UpdateMinigun(const AudioMinigunContainer& minigun)
{
    if (runs_ && sinceLast_ > interval_) {
        sinceLast_ = 0;
        PlaySettings settings = Settings();
        Vector3 target;
        settings.position = minigun.GetNextSourcePosition(*follow_, target);
        // The voice follows nothing because MoveShots sets its position itself.
        settings.follow = nullptr;
        const VoiceRef voice = const_cast<AudioMinigunContainer&>(minigun).Play(settings);
        if (Adopt(voice, true)) {
            shots_.push_back({voice, settings.position, target});
            interval_ = minigun.GetNextInterval();
        }
    }
    // Called outside the condition, so that shots in flight move on in frames without a new shot
    // and after Stop.
    MoveShots(minigun);
}

void AudioEventRun::MoveShots(const AudioMinigunContainer& minigun)
{
    const float seconds = engine::Time::UnscaledDelta();
    const engine::Camera* camera = AudioManager::Instance()->ActiveCamera();
    if (minigun.LookAtCamera && camera && follow_) {
        const Vector3 towards = (camera->Object().Position() - follow_->Position()).Normalized();
        // Turns the centre's z axis towards the camera. The length of the cross product is the
        // sine of the angle and towards.z its cosine: for towards (1, 0, 0) the axis is (0, 1, 0)
        // and atan2(1, 0) gives a quarter turn.
        const Vector3 axis = Cross(Vector3{0, 0, 1}, towards);
        const float angle = std::atan2(axis.Length(), towards.z) * engine::kDegrees;
        const_cast<engine::SceneObject&>(*follow_).SetRotation(
            axis.Length() > 1e-5f ? engine::Quaternion::AngleAxis(angle, axis.Normalized()) : engine::Quaternion());
    }
    // Shots whose voice has ended must go first, since the loop below dereferences each voice.
    std::erase_if(shots_, [](const Shot& shot) { return !shot.voice; });
    // A shot covers TargetDistance in Duration seconds: 50 units in 0.5 seconds make 2 units in a
    // frame of 0.02. Without a duration the step is so long that the target is reached at once.
    const float step = minigun.Duration > 0 ? seconds / minigun.Duration * minigun.TargetDistance : 1e9f;
    const std::vector<VoiceRef> arrived = [&] {
        std::vector<VoiceRef> hit;
        for (Shot& shot : shots_) {
            const Vector3 way = shot.target - shot.progress;
            // The last step is cut to end on the target, so progress doesn't overshoot it.
            shot.progress = way.Length() <= step ? shot.target : shot.progress + way.Normalized() * step;
            engine::SceneObject& object = shot.voice->Object();
            // The object trails progress by this share. Clamping matters in long frames: 0.1
            // seconds at a LerpSpeed of 20 would give 2 and throw it past the goal.
            const float share = engine::Clamp01(seconds * minigun.LerpSpeed);
            object.SetPosition(Lerp(object.Position(), shot.progress, share));
            if (minigun.StopOnHit && !shot.voice->IsFadingOut() &&
                AudioMinigunContainer::Approximately(object.Position(), shot.target, 1))
                hit.push_back(shot.voice);
        }
        return hit;
    }();
    // Fading waits until the walk over shots_ is done, so whatever it sets off doesn't run in the
    // middle of it.
    for (const VoiceRef& voice : arrived)
        if (voice)
            voice->FadeOut();
}

// --- Layers

float AudioEventRun::Intensity() const
{
    return intensity_ && !HasLostOwner() ? intensity_() : 0;
}

void AudioEventRun::StartLayers(const AudioLayerContainer& layers)
{
    if (layers.IntensityDriven && !intensity_) {
        Log::Error("can't play AudioLayerContainer " + (owner_ ? owner_->Name() + " " : std::string()) +
                       "because no intensityFunc is defined!",
                   owner_.Id());
        return;
    }
    if (!layers.Loops.empty()) {
        // Taken before any loop is played, as PlayLayer counts loop delays from it. Without loops
        // it stays negative, and so Stop plays no tails.
        layersBegan_ = AudioClock::DSPTime();
        JoinUpdates();
    }
    const float intensity = layers.IntensityDriven ? Intensity() : 0;
    for (const auto& [list, type] :
         {std::pair(&layers.Heads, LayerType::Head), std::pair(&layers.Loops, LayerType::Loop)})
        for (std::size_t i = 0; i < list->size(); ++i)
            if (layers.InRange(type, int(i), intensity))
                PlayLayer(layers, (*list)[i], type == LayerType::Loop, intensity);
}

void AudioEventRun::PlayLayer(const AudioLayerContainer& layers, const AudioLayer& layer, bool isLoop, float intensity)
{
    auto* provider = dynamic_cast<ISoundCueProvider*>(layer.Asset.get());
    if (!provider) {
        if (layer.Asset)
            Log::Error("AudioLayerContainer " + layers.Name() + "'s " + layer.Asset->Name() +
                           " won't be played because it's not an ISoundCueProvider",
                       layers.Id());
        return;
    }
    PlaySettings settings = Settings();
    // A loop's delay counts from the start of the container, not from now. With LoopDelay 2 and
    // Delay 1, a loop that comes into range after 2.5 seconds waits 0.5 more, and one after 4
    // seconds doesn't wait.
    settings.delay =
        isLoop ? std::max(0.0, layers.LoopDelay + layer.Delay - (AudioClock::DSPTime() - layersBegan_)) : layer.Delay;
    std::shared_ptr<AudioVolume> live;  // follows the intensity while the loop plays
    if (!layers.IntensityDriven) {
        settings.volumes.push_back(layer.Volume);
    } else {
        // The volume starts at the value for the present intensity, so the voice needn't wait for
        // UpdateLayers to set it.
        const float volume = layer.GetIntensityVolume(layers.GetNormalizedIntensity(intensity));
        live = std::make_shared<AudioVolume>();
        live->SetValue(volume);
        settings.volumes.push_back(live);
    }
    settings.volumes.push_back(layers.Volume);

    VoiceRef voice;
    if (auto* random = dynamic_cast<AudioRandomContainer*>(layer.Asset.get())) {
        settings.delay += random->Delay;
        if (layers.SyncRandom)
            settings.chooseCue = [&](const AudioRandomContainer& chosen) {
                // Layers that start in the same frame pass the same frame number, so that their
                // choices can match.
                return layers.GetDeterministicIndex(engine::Time::Frame(), int(chosen.Cues.size()));
            };
        voice = random->Play(settings);
    } else if (SoundCue* cue = provider->GetCue()) {
        settings.delay += cue->Delay;
        voice = AudioManager::Play(cue, settings);
    }
    // A loop that got no voice isn't entered in loops_, so with a driven intensity UpdateLayers
    // tries it again while it is in range.
    if (!Adopt(voice, true))
        return;

    if (isLoop) {
        // The key is the layer's address and is dereferenced in UpdateLayers, so the container's
        // Loops must not be reallocated while a loop is listed.
        loops_[&layer] = {voice, live};
        // A loop that begins to fade makes room for another one.
        const auto forget = [self = shared_from_this(), key = &layer, voice](AudioSourceController&) {
            // The voice is compared because a newer one may have taken the entry by the time the
            // old one stops.
            if (const auto found = self->loops_.find(key); found != self->loops_.end() && found->second.voice == voice)
                self->loops_.erase(found);
        };
        voice->OnStop.Add(forget);
        voice->OnFadeOut.Add(forget);
    }
    // The handlers look up the container and the manager when they run, since either may be gone
    // by then.
    const auto count = [asset = engine::Ref(&layers)](bool joins) {
        return [asset, joins](AudioSourceController& one) {
            AudioManager* manager = AudioManager::Instance();
            if (!asset || !manager)
                return;
            if (joins)
                manager->References().RegisterVoice(*asset, one);
            else
                manager->References().DeregisterVoice(*asset, one);
        };
    };
    // A delayed voice is registered when its OnPlay fires, one without delay right here.
    if (settings.delay > 0)
        voice->OnPlay.Add(count(true));
    else
        count(true)(*voice);
    voice->OnPause.Add(count(false));
    voice->OnStop.Add(count(false));
    if (onLayerPlayed)
        onLayerPlayed(*voice);
}

void AudioEventRun::UpdateLayers(const AudioLayerContainer& layers)
{
    if (!layers.IntensityDriven)
        return;
    const float intensity = Intensity();
    for (const AudioLayer& layer : layers.Loops) {
        const auto playing = loops_.find(&layer);
        const bool inRange = layers.InRange(layer, intensity);
        // The check of layersBegan_ keeps loops from coming back after Stop, while voices that
        // fade still keep the updates going.
        if (layersBegan_ >= 0 && inRange && playing == loops_.end()) {
            PlayLayer(layers, layer, true, intensity);
        } else if (!inRange && playing != loops_.end()) {
            // A copy, because FadeOut can run the handler that erases the entry this iterator
            // points to.
            const VoiceRef voice = playing->second.voice;
            if (voice && (!voice->IsFadingOut() || voice->IsScheduledToPlay()))
                voice->FadeOut();
        }
    }
    const float normalized = layers.GetNormalizedIntensity(intensity);
    for (const auto& [layer, loop] : loops_)
        if (loop.volume)
            loop.volume->SetValue(layer->GetIntensityVolume(normalized));
}

void AudioEventRun::StopLayers(const AudioLayerContainer& layers, const AudioEvent::StopSettings& settings)
{
    // Gathered before anything ends, because ending a voice can erase it from voices_ and loops_.
    std::vector<VoiceRef> ending;
    if (settings.stopHead)
        ending = voices_;
    else
        for (const auto& [layer, loop] : loops_)
            ending.push_back(loop.voice);
    for (auto voice = ending.rbegin(); voice != ending.rend(); ++voice)
        End(*voice, settings);
    if (settings.cancelTail || layersBegan_ < 0 || HasLostOwner())
        return;
    if (settings.removeTransform && follow_) {
        // Tails are played through Settings, so the place is noted and the object let go before
        // they start.
        position_ = follow_->Position();
        follow_ = nullptr;
    }
    // The intensity at the moment of stopping decides which tails are in range.
    const float intensity = Intensity();
    for (std::size_t i = 0; i < layers.Tails.size(); ++i)
        if (layers.InRange(LayerType::Tail, int(i), intensity))
            PlayLayer(layers, layers.Tails[i], false, intensity);
}

}  // namespace Sonwick
