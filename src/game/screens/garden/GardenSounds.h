#pragma once

#include "audio/AudioEvent.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Birds by day and crickets by night.
class GardenSounds final : public Component {
private:
    void OnStart() override;
    void OnFrame(float seconds) override;
    void OnDestroy() override { place_.Stop(); }
    void PlayPlace();

    bool plays_ = false;
    Sonwick::AudioEvent place_;
};

}  // namespace Scrumble
