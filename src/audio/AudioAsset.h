#pragma once

#include "engine/assets/Asset.h"

namespace Sonwick {

/// A sound as the game knows it: one clip, one of several, or several together. The bank owns them.
class AudioAsset : public engine::Asset {};

}  // namespace Sonwick
