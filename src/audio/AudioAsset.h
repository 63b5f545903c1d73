#pragma once

#include <span>
#include <vector>

#include "engine/assets/Asset.h"

namespace engine {
template <class Base>
struct Kind;
}

namespace Sonwick {

class SoundCue;

/// A sound as the game knows it (a cue, or a container of cues), and everything else that is authored for the ear.
class AudioAsset : public engine::Asset {
public:
    /// The kinds that a sound bank can hold.
    static std::span<const engine::Kind<AudioAsset>> Kinds();

    /// The cue that the next play will start. Null, with a warning, for what doesn't provide one.
    SoundCue* TryGetCue();
    /// Every cue that it can play, each once.
    std::vector<SoundCue*> TryGetAllCues() const;
    bool EqualsOrContainsCue(const SoundCue* cue) const;
    bool ContainsCue(const SoundCue* cue) const;

    void Describe(engine::Fields& f) override;
};

/// What can be played by itself.
class ISoundCueProvider {
public:
    virtual ~ISoundCueProvider() = default;
    virtual SoundCue* GetCue() = 0;
    virtual std::vector<SoundCue*> GetAllCues() const = 0;
};

/// Marks what a sound bank may hold.
class ISoundBankable {
public:
    virtual ~ISoundBankable() = default;
};

}  // namespace Sonwick
