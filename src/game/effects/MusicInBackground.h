#pragma once

#include <memory>

#include "audio/assets/AudioBus.h"
#include "audio/assets/VoltageControlledAmplifier.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// The music steps back while the flea speaks, and plays behind the door while the player is in a shop.
class MusicInBackground final : public Component {
    void OnStart() override;
    void OnFrame(float seconds) override;

    std::shared_ptr<Sonwick::AudioBus> music_;
    std::shared_ptr<Sonwick::VoltageControlledAmplifier> flea_;
};

}  // namespace Scrumble
