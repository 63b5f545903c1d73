#pragma once

#include <string>

#include "audio/AudioEvent.h"
#include "engine/objects/Component.h"
#include "foundation/Game.h"
#include "game/Engine.h"

namespace Scrumble {

/// The song of a scene, and birds or crickets behind it. Endless mode has a song of its own.
class GardenSounds final : public Component {
public:
    std::string song;

private:
    void OnStart() override;
    void OnFrame(float seconds) override;
    void OnDestroy() override;
    void PlaySong();
    void PlayPlace();
    void OnEndlessModeStarted(Tamsel::Game::Event::EndlessModeStarted&) { PlaySong(); }

    bool plays_ = false;
    Sonwick::AudioEvent place_;
};

}  // namespace Scrumble
