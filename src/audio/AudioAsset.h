#pragma once

#include <vector>

#include "engine/assets/Asset.h"
#include "engine/sound/SoundMixer.h"

namespace Sonwick {

/// A sound as the game knows it: one clip, one of several, or several together. The bank owns them.
class AudioAsset : public engine::Asset {
public:
    /// False while as many of it are heard as an ear can tell apart.
    bool MayPlay();
    void Played(engine::SoundSource source) { heard_.push_back(std::move(source)); }

private:
    std::vector<engine::SoundSource> heard_;
};

}  // namespace Sonwick
