/*
 * Starts one cue from a list with a random volume and pitch and counts the voice against the
 * container's own limit. Play leads the way: cooldown first, then the choice of a cue, the voice
 * limit, the start, and last the registration that pausing or stopping undoes. GetCue hands out
 * the cue drawn earlier and draws another, so NextCue and lastIndex_ carry over from one play to
 * the next. The scatter and minigun containers add the intervals and positions that a caller needs
 * to place their voices.
 */
#include "audio/assets/AudioRandomContainer.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "audio/AudioManager.h"
#include "audio/AudioUtil.h"
#include "audio/assets/SoundCue.h"
#include "audio/voices/AudioReferenceManager.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/json/Fields.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {

using engine::Quaternion;
using engine::Sparkle;
using engine::Vector3;

VoiceRef AudioRandomContainer::Play(PlaySettings settings)
{
    AudioManager* manager = AudioManager::Instance();
    // This comes before GetCue, so a play refused here does not use up the drawn cue.
    if (!manager || !manager->References().CheckIfCooldown(*this, AudioClock::DSPTime()))
        return {};
    // A chooser in the settings goes before Deterministic. With neither, or without an owner, -1
    // makes GetCue take the drawn cue.
    const int index = settings.chooseCue                ? settings.chooseCue(*this)
                      : Deterministic && settings.owner ? GetDeterministicIndex(*settings.owner)
                                                        : -1;
    SoundCue* cue = GetCue(index);
    if (!cue)
        return {};

    const float attenuation = manager->EstimateAttenuation(*cue, settings);
    bool mayPlay = true;
    // The test weighs the new voice by its attenuation, so a cue has to be chosen first; NextCue
    // has moved on even if the answer is no.
    manager->References().VoiceLimitingTest(*this, attenuation, mayPlay, settings.voiceLimitBehavior);
    if (!mayPlay)
        return {};

    // A caller's delay above 0 replaces the container's, and the cue's own is added: 0.5 from the
    // caller and 0.2 from the cue make 0.7 seconds.
    settings.delay = (settings.delay > 0 ? settings.delay : delay_) + cue->Delay;
    settings.volumes.push_back(std::make_shared<AudioVolumeStruct>(GetVolume()));
    settings.pitch *= GetPitch();
    const float offset = cue->Offset;
    // The container's offset is lent to the cue for this one call. Without putting the old value
    // back, it would add up from play to play.
    cue->Offset += Offset;
    const VoiceRef voice = AudioManager::Play(cue, settings);
    cue->Offset = offset;
    if (!voice)
        return {};

    manager->References().RegisterVoice(*this, *voice);
    // The callback may outlive the container, so it holds a Ref and tests it, and looks the
    // manager up afresh.
    const auto leave = [self = engine::Ref(this)](AudioSourceController& stopped) {
        if (AudioManager* manager = AudioManager::Instance(); manager && self)
            manager->References().DeregisterVoice(*self, stopped);
    };
    // A paused voice gives up its place in the count, just as a stopped one does.
    voice->OnPause.Add(leave);
    voice->OnStop.Add(leave);
    voice->OriginAssets.push_back(this);
    return voice;
}

// The cue to return is settled before the next draw, so NextCue already belongs to the following
// call. With a single cue the index is ignored and nothing is drawn.
SoundCue* AudioRandomContainer::GetCue(int index)
{
    if (Cues.size() < 2)
        return Cues.empty() ? nullptr : Cues.front().get();
    const int count = int(Cues.size());
    // An index out of range, such as -1, falls back to NextCue, and to the first cue if NextCue is
    // null.
    SoundCue* cue = index >= 0 && index < count ? Cues[std::size_t(index)].get() : NextCue ? NextCue : Cues[0].get();
    int next = AudioUtil::RandomInt(0, count);
    // At most four more draws, so the loop ends even with bad luck and then takes the repeat. With
    // two cues and even odds that is 1 in 32.
    for (int draws = 1; next == lastIndex_ && draws < 5; ++draws)
        next = AudioUtil::RandomInt(0, count);
    NextCue = Cues[std::size_t(next)].get();
    // An empty slot leaves lastIndex_ alone, and the next call falls back to the first cue.
    if (NextCue)
        lastIndex_ = next;
    else
        engine::Log::Error(
            fmt::format("AudioRandomContainer {}'s next cue will be null from index {}. Please check!", Name(), next),
            Id());
    return cue;
}

// Empty slots are skipped, and a cue listed several times appears once, at its first place.
std::vector<SoundCue*> AudioRandomContainer::GetAllCues() const
{
    std::vector<SoundCue*> all;
    for (const auto& cue : Cues)
        if (cue && std::ranges::find(all, cue.get()) == all.end())
            all.push_back(cue.get());
    return all;
}

float AudioRandomContainer::GetVolume() const
{
    return engine::Clamp01(Sparkle::RandomFloat(MinVolume, MaxVolume));
}

// Drawn anew at each call. The clamp holds for authored values too: a range of 0 to 0 gives 0.1.
float AudioRandomContainer::GetPitch() const
{
    return std::clamp(Sparkle::RandomFloat(MinPitch, MaxPitch), 0.1f, 3.0f);
}

// Both ids go into the draw, so the result depends on the container as well as the owner. An empty
// list has no range to draw from and gives -1.
int AudioRandomContainer::GetDeterministicIndex(const engine::Tracked& owner) const
{
    return Cues.empty() ? -1 : ConstantTimeRandom::GetRandomInt(owner.Id(), Id(), 0, int(Cues.size()));
}

void AudioRandomContainer::Describe(engine::Fields& f)
{
    AudioAsset::Describe(f);
    f("_minVolume", MinVolume)("_maxVolume", MaxVolume)("_minPitch", MinPitch)("_maxPitch", MaxPitch);
    DescribeLimits(f);
    f("_delay", delay_)("_offset", offset_)("_deterministic", Deterministic)("Cues", Cues, engine::Fields::Replace);
}

void AudioRandomContainer::OnAssetEnabled()
{
    IVirtualizable::OnAssetEnabled();
    // -1 matches no index, so the first draw after this is taken as it comes.
    lastIndex_ = -1;
    NextCue = Cues.empty() ? nullptr : Cues.front().get();
    Delay = delay_;
    Offset = offset_;
}

// --- At random places

float AudioScatterContainer::GetNextInterval() const
{
    return Sparkle::RandomFloat(MinInterval, MaxInterval);
}

Vector3 AudioScatterContainer::GetNextPosition(const engine::SceneObject& center) const
{
    const Vector3 middle = center.Position();
    // Without any distance, as by default, the voice sits on the centre itself.
    if (MinDistance >= MaxDistance && MinDistance <= 0)
        return middle;
    const float distance = Sparkle::RandomFloat(MinDistance, MaxDistance);
    const auto around = [&] { return middle + AudioUtil::RandomInSphere().Normalized() * distance; };
    switch (Shape) {
        case ScatterShape::Hemisphere: {
            Vector3 place = around();
            // "Above" is judged in the centre's own space, so the half sphere tilts with it. After
            // ten more tries the last place is kept, wherever it is.
            for (int draws = 0; draws < 10 && center.ToLocal(place).y <= 0; ++draws)
                place = around();
            return place;
        }
        case ScatterShape::RoundPlane: {
            const engine::Vector2 direction = AudioUtil::RandomInCircle().Normalized();
            // The disc stays level in the world however the centre is turned.
            return middle + Vector3{direction.x, 0, direction.y} * distance;
        }
        case ScatterShape::Custom: {
            const float horizontal = Sparkle::RandomFloat(MinHorizontalAngle, MaxHorizontalAngle);
            const float vertical = Sparkle::RandomFloat(MinVerticalAngle, MaxVerticalAngle);
            const Quaternion rotation = center.Rotation();
            const Quaternion turn = Quaternion::AngleAxis(horizontal, rotation * Vector3{0, 1, 0});
            // Tilts about the right-hand axis after the turn, so the vertical angle counts from
            // the new heading. For an unrotated centre, 90 across and 30 up point to about (0.87,
            // 0.5, 0).
            const Quaternion tilt = Quaternion::AngleAxis(-vertical, turn * (rotation * Vector3{1, 0, 0}));
            return middle + tilt * (turn * (rotation * Vector3{0, 0, 1})) * distance;
        }
        default:
            return around();
    }
}

void AudioScatterContainer::Describe(engine::Fields& f)
{
    AudioRandomContainer::Describe(f);
    f("_minInterval", MinInterval)("_maxInterval", MaxInterval)("_minDistance", MinDistance);
    f("_maxDistance", MaxDistance)("_shape", Shape);
    f("_minHorizontalAngle", MinHorizontalAngle)("_maxHorizontalAngle", MaxHorizontalAngle);
    f("_minVerticalAngle", MinVerticalAngle)("_maxVerticalAngle", MaxVerticalAngle);
    f("_hibernationDistance", HibernationDistance);
}

// --- In flight

float AudioMinigunContainer::GetNextInterval() const
{
    return Sparkle::RandomFloat(MinInterval, MaxInterval);
}

// Source and target lie in the same direction from the centre's forward axis, so a voice flies
// along its own side and does not cross over.
Vector3 AudioMinigunContainer::GetNextSourcePosition(const engine::SceneObject& center, Vector3& target) const
{
    const engine::Vector2 across = AudioUtil::RandomInCircle().Normalized();
    const Vector3 direction = center.Rotation() * Vector3{across.x, across.y, 0};
    const Vector3 ahead = center.Rotation() * Vector3{0, 0, 1};
    const float radius = Sparkle::RandomFloat(MinSourceRadius, MaxSourceRadius);
    // Scales the source ring onto the target ring: with a MaxSourceRadius of 2 and a TargetRadius
    // of 1, a source 1.5 off the axis aims 0.75 off it. A maximum of 0 would divide by zero, so
    // those targets lie on the axis.
    const float spread = MaxSourceRadius > 0 ? TargetRadius / MaxSourceRadius : 0;
    target = center.Position() + direction * (radius * spread) + ahead * TargetDistance;
    return center.Position() + direction * radius;
}

// Compares axis by axis, so the points lie within a box, not a ball.
bool AudioMinigunContainer::Approximately(Vector3 a, Vector3 b, float allowedDifference)
{
    return std::abs(a.x - b.x) <= allowedDifference && std::abs(a.y - b.y) <= allowedDifference &&
           std::abs(a.z - b.z) < allowedDifference;
}

void AudioMinigunContainer::Describe(engine::Fields& f)
{
    AudioRandomContainer::Describe(f);
    f("_minSourceRadius", MinSourceRadius)("_maxSourceRadius", MaxSourceRadius)("_targetRadius", TargetRadius);
    f("_targetDistance", TargetDistance)("_minInterval", MinInterval)("_maxInterval", MaxInterval);
    f("_duration", Duration)("_lerpSpeed", LerpSpeed)("_stopOnHit", StopOnHit)("_lookAtCamera", LookAtCamera);
    f("_hibernationDistance", HibernationDistance);
}

}  // namespace Sonwick
