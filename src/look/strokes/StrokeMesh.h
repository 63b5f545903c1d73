#pragma once

#include <algorithm>

#include "engine/draw/Material.h"
#include "engine/view/SpriteRenderer.h"

namespace Tamsel {

enum class ThicknessSpace : int { World, Pixels };

/// Draws a line along the inner edge of a picture, in "_StrokeColor".
class StrokeMesh final : public engine::Component {
public:
    static inline const engine::PropertyId propThickness = "_Thickness";
    static inline const engine::PropertyId propThicknessSpace = "_ThicknessSpace";
    static inline const engine::PropertyId propColor = "_StrokeColor";

    engine::Ref<engine::SpriteRenderer> renderer;  ///< unset: the one on the same object

    float Thickness() const { return thickness_; }
    void SetThickness(float thickness);
    ThicknessSpace Space() const { return space_; }
    void SetThicknessSpace(ThicknessSpace space);
    void SetColor(engine::Color color);

    /// The shader for pictures with a stroke. A picture without a material gets it by itself.
    static const engine::Shader& StrokeShader();

private:
    void OnCreate() override;
    void OnLateFrame(float seconds) override;
    void Write();

    float thickness_ = 0.5f;
    ThicknessSpace space_ = ThicknessSpace::World;
};

}  // namespace Tamsel
