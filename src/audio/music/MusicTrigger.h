#pragma once

#include <memory>

#include "engine/objects/Component.h"

namespace Sonwick {

class MusicSection;

/// Asks for a piece of music when its scene starts, or when it is told to.
class MusicTrigger final : public engine::Component {
public:
    std::shared_ptr<MusicSection> music;
    bool playOnStart = true;
    bool stopMusic = false;  ///< silence instead

    /// Asks until the music is taken, since requests are ignored while another change is coming. Whoever asks later
    /// wins.
    void PlaySong();

private:
    void OnStart() override;
    static engine::Task<void> Ask(std::shared_ptr<MusicSection> music);
};

}  // namespace Sonwick
