#pragma once

#include <memory>
#include <set>
#include <unordered_map>
#include <vector>

#include "audio/assets/IVirtualizable.h"

namespace engine {
class SoundClip;
}

namespace Sonwick {

class AudioSourceController;
class SoundBank;

/// Keeps account of what plays: how many voices each asset has, when it last began, and which clips are needed.
class AudioReferenceManager {
public:
    using Voices = std::vector<AudioSourceController*>;

    // -- voices

    void RegisterVoice(const AudioAsset& asset, AudioSourceController& voice);
    void DeregisterVoice(const AudioAsset& asset, AudioSourceController& voice);
    const Voices& GetVoices(const AudioAsset& asset) const;
    int GetVoiceCount(const AudioAsset& asset) const { return int(GetVoices(asset).size()); }

    /// Whether its last start is long enough ago.
    bool CheckIfCooldown(const IVirtualizable& asset, double now) const;
    /// Whether another voice may begin that would be heard at this level, from 0 to 1; others may have to end for it.
    /// `behavior` becomes what the voice itself has to heed.
    void VoiceLimitingTest(const IVirtualizable& asset, float attenuation, bool& mayPlay,
                           VoiceLimitBehaviorType& behavior, bool testOnly = false);
    /// Whether a voice of this level would not be among the loudest that may be heard.
    bool VirtualizeTest(const IVirtualizable& asset, float attenuation);

    // -- clips

    void AddClipPlaying(const std::shared_ptr<engine::SoundClip>& clip);
    void RemoveClipPlaying(const std::shared_ptr<engine::SoundClip>& clip);
    bool CheckIfClipInUse(const std::shared_ptr<engine::SoundClip>& clip) const;
    void LoadSoundBank(SoundBank& bank);
    void UnloadSoundBank(SoundBank& bank);
    const std::set<const SoundBank*>& LoadedSoundBanks() const { return banks_; }
    /// Seconds of game time after which a clip that nobody plays is unloaded; 0 for the usual minute.
    static void ChangeUnloadTimerThreshold(float seconds);

    void AudioLateUpdate();

private:
    struct Asset {
        Voices voices;
        double played = 0;
        bool hasPlayed = false;
    };
    struct Clip {
        std::shared_ptr<engine::SoundClip> clip;
        int playing = 0;
        int banks = 0;
        float idle = 0;        ///< seconds
        bool watched = false;  ///< has been played since it was loaded
    };
    Clip& Watch(const std::shared_ptr<engine::SoundClip>& clip);
    void UnloadIdleClips();
    void RankVoices();
    bool IsRanked(const IVirtualizable& asset) const;

    std::unordered_map<int, Asset> assets_;  ///< by id: another asset may take the place of one that has gone
    std::vector<engine::Ref<const IVirtualizable>> ranked_;
    std::unordered_map<const engine::SoundClip*, Clip> clips_;
    std::set<const SoundBank*> banks_;
    Voices sorted_, toWake_, toHibernate_;  // reused, so that a frame allocates nothing
};

}  // namespace Sonwick
