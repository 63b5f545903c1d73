#pragma once

#include <memory>

namespace Sonwick {

class SoundBank;

/// The hub of everything that is heard.
class AudioManager {
public:
    /// Always there; until it is initialised the game is silent.
    static AudioManager* Instance();
    static void ResetStatics();

    /// Takes the global bank ("SoundBank") from the assets.
    void Initialize();

    /// Never null, perhaps empty.
    std::shared_ptr<SoundBank> GloablSoundBank;

private:
    AudioManager();
};

}  // namespace Sonwick
