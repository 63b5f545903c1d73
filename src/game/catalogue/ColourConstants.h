#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Colours that a scene brings along.
class ColourConstants final : public Component {
public:
    Color CommonRarity;
};

}  // namespace Scrumble
