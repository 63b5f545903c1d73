#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "audio/AudioAsset.h"

namespace engine {
class SoundClip;
}

namespace Sonwick {

/// Sounds by name.
class SoundBank final : public AudioAsset {
public:
    struct SoundBankEntry {
        std::string Name;
        std::shared_ptr<AudioAsset> Asset;
        void Describe(engine::Fields& f);
    };

    ~SoundBank() override;

    std::vector<SoundBankEntry> Entries;
    std::map<std::string, std::shared_ptr<AudioAsset>, std::less<>> RuntimeAssetLookup;
    std::set<std::shared_ptr<engine::SoundClip>> AllClips;  ///< that its sounds can play
    static const std::set<SoundBank*>& AllSoundBanks();

    /// Null if there is none of exactly this name.
    AudioAsset* FindAsset(std::string_view name) const;
    const SoundBankEntry* ContainsCue(const SoundCue* cue, bool equalOnly = false) const;
    int GetCueCount(const SoundCue* cue) const;
    bool ContainsBankable(const ISoundBankable* bankable) const;

    /// Keeps its clips in memory for as long as the bank is loaded.
    void LoadBank();
    void UnloadBank();

    void RefreshLookup();
    void RefreshClips();

    void Describe(engine::Fields& f) override;
    void OnAssetEnabled() override;
};

}  // namespace Sonwick
