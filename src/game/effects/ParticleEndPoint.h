#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace engine {
class Collider;
}

namespace Scrumble {

/// A place that particles fly to: "points", "coin" or "discard".
class ParticleEndPoint final : public Component {
public:
    explicit ParticleEndPoint(std::string id = {}) : ID(std::move(id)) {}

    std::string ID;                  ///< empty: the name of the object
    Ref<engine::Collider> Collider;  ///< its own, unless set

private:
    void OnStart() override;
    void OnDestroy() override;
};

}  // namespace Scrumble
