#pragma once

#include <memory>

#include "audio/assets/AudioVolume.h"
#include "engine/objects/Component.h"

namespace Sonwick {

/// Lets landings step back while points and coins arrive.
class GlobalAudioController final : public engine::Component {
public:
    const std::shared_ptr<AudioVolume> FadableVolume = std::make_shared<AudioVolume>();

private:
    void OnFrame(float seconds) override;
};

}  // namespace Sonwick
