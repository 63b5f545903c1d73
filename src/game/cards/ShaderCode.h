#pragma once

#include "engine/interface/Graphic.h"
#include "game/Engine.h"

namespace engine {
class Shader;
}

namespace Scrumble {

class CardVisual;

/// Gives the picture on its object one of the special finishes by chance; half of all stay regular. A polychrome one
/// changes its colours as the card leans.
class ShaderCode final : public Component {
public:
    static const engine::Shader& EditionShader();

private:
    void OnStart() override;
    void OnFrame(float seconds) override;

    Ref<engine::Image> image_;
    Ref<CardVisual> visual_;
};

}  // namespace Scrumble
