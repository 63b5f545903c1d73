#pragma once

#include <memory>

#include "engine/assets/Asset.h"
#include "engine/objects/Component.h"

namespace Scrumble {

/// The pictures of a gamepad's buttons that a scene brings along.
class Glyphs final : public engine::Component {
public:
    std::shared_ptr<engine::SpriteAtlas> xbox;
};

}  // namespace Scrumble
