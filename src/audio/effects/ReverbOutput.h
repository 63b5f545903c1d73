#pragma once

#include <memory>
#include <string_view>

#include "engine/sound/SoundEffects.h"

namespace Sonwick {

/// The room around everything that is heard: the values by name, as the mixer offers them, and the effects on its
/// master group that follow them.
class ReverbOutput {
public:
    ReverbOutput();
    ~ReverbOutput();
    void Set(std::string_view name, float value);

private:
    std::shared_ptr<engine::ReverbFilter> reverb_ = std::make_shared<engine::ReverbFilter>();
    std::shared_ptr<engine::EchoFilter> echo_ = std::make_shared<engine::EchoFilter>();
};

}  // namespace Sonwick
