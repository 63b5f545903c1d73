#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// What dogs let fly, as templates that a scene brings along.
class DogFXPrefabHolder final : public Component {
public:
    Ref<Template> BarkParticleFXPrefab;
};

}  // namespace Scrumble
