#pragma once

#include <memory>
#include <vector>

#include "audio/PlaySettings.h"
#include "audio/VoiceRef.h"

namespace Sonwick {

class SoundCue;

/// Plays one of its cues, a little louder or higher each time, and never the same twice in a row.
class AudioRandomContainer : public IVirtualizable, public ISoundCueProvider, public ISoundBankable {
public:
    float MinVolume = 1, MaxVolume = 1;
    float MinPitch = 1, MaxPitch = 1;
    float Delay = 0, Offset = 0;  ///< seconds; as authored again whenever the asset is enabled
    bool Deterministic = false;   ///< the owner decides the cue
    std::vector<std::shared_ptr<SoundCue>> Cues;
    SoundCue* NextCue = nullptr;  ///< what the next play starts

    VoiceRef Play(PlaySettings settings);

    SoundCue* GetCue() override { return GetCue(-1); }
    /// That one, or the next one if there is none of this number; then another is drawn to come next.
    SoundCue* GetCue(int index);
    std::vector<SoundCue*> GetAllCues() const override;
    float GetVolume() const;
    float GetPitch() const;
    /// The same for the same owner, always.
    int GetDeterministicIndex(const engine::Tracked& owner) const;

    void Describe(engine::Fields& f) override;
    void OnAssetEnabled() override;

private:
    int lastIndex_ = 0;
    float delay_ = 0, offset_ = 0;
};

/// One voice at a time, at random places around a centre. Runs through an `AudioEvent`.
class AudioScatterContainer final : public AudioRandomContainer {
public:
    enum class ScatterShape { Sphere, Hemisphere, RoundPlane, Custom };

    float MinInterval = 5, MaxInterval = 10;  ///< seconds between two voices
    float MinDistance = 0, MaxDistance = 0;
    ScatterShape Shape = ScatterShape::Sphere;
    float MinHorizontalAngle = -180, MaxHorizontalAngle = 180;
    float MinVerticalAngle = -180, MaxVerticalAngle = 180;
    float HibernationDistance = 0;

    float GetNextInterval() const;
    engine::Vector3 GetNextPosition(const engine::SceneObject& center) const;

    void Describe(engine::Fields& f) override;
    void OnAssetEnabled() override {}
};

/// Voices that start around a centre and fly to targets ahead of it. Runs through an `AudioEvent`.
class AudioMinigunContainer final : public AudioRandomContainer {
public:
    float MinSourceRadius = 0, MaxSourceRadius = 1;
    float TargetRadius = 1, TargetDistance = 2;
    float MinInterval = 1, MaxInterval = 2;  ///< seconds between two voices
    float Duration = 2;                      ///< seconds for `TargetDistance`
    float LerpSpeed = 5;
    bool StopOnHit = false;
    bool LookAtCamera = false;
    float HibernationDistance = 0;

    float GetNextInterval() const;
    engine::Vector3 GetNextSourcePosition(const engine::SceneObject& center, engine::Vector3& target) const;
    static bool Approximately(engine::Vector3 a, engine::Vector3 b, float allowedDifference);

    void Describe(engine::Fields& f) override;
    void OnAssetEnabled() override {}
};

}  // namespace Sonwick
