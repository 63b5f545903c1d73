#pragma once

#include <memory>

namespace Sonwick {

class SoundBank;

/// The hub of everything that is heard.
class AudioManager {
public:
    /// Always there; without a bank the game is silent.
    static AudioManager* Instance();
    static void ResetStatics();

    /// Never null, perhaps empty.
    std::shared_ptr<SoundBank> GloablSoundBank;

private:
    AudioManager();
};

}  // namespace Sonwick
