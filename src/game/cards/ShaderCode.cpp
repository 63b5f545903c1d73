/*
 * Gives an image one edition by chance when it starts, by way of a keyword on the image's own
 * material. From then on each frame passes the lean of the parent object to that material as
 * _Rotation. The edition shader replaces only the plain sprite shader; a material with another
 * shader keeps it.
 */
#include "game/cards/ShaderCode.h"

#include <algorithm>
#include <string>

#include "engine/base/Random.h"
#include "engine/draw/Material.h"
#include "engine/objects/SceneObject.h"
#include "game/cards/CardVisual.h"
#include "game/catalogue/ScrumbleExtensions.h"

namespace Scrumble {

namespace {

constexpr const char* kEdition = R"(
uniform int _EDITION_POLYCHROME;
uniform int _EDITION_NEGATIVE;
void main()
{
    vec4 picture = texture(_MainTex, uv) * color;
    vec3 shown = picture.rgb;
    if (_EDITION_NEGATIVE == 1)
        shown = picture.aaa - picture.rgb;
    if (_EDITION_POLYCHROME == 1) {
        vec3 wave = 0.5 + 0.5 * cos(6.2832 * (uv.x + uv.y + extra.x + extra.y + vec3(0.0, 0.33, 0.67)));
        shown = mix(shown, wave * picture.a, 0.35);
    }
    result = Dim(vec4(shown, picture.a));
}
)";

/// From -180 to 180, and then no steeper than upright.
float Lean(float degrees)
{
    // Angles from 0 to 360 would make a slight lean back look huge: 350 becomes -10 and is mapped
    // to -0.25.
    const float wrapped = degrees > 180 ? degrees - 360 : degrees;
    return Remap(std::clamp(wrapped, -90.0f, 90.0f), -20, 20, -0.5f, 0.5f);
}

}  // namespace

const engine::Shader& ShaderCode::EditionShader()
{
    static const engine::Shader& shader = engine::Shader::Define("card edition", kEdition);
    return shader;
}

void ShaderCode::OnStart()
{
    image_ = Object().Get<engine::Image>();
    visual_ = Object().GetInParents<CardVisual>(true);
    if (!image_)
        return;
    engine::Material& material = image_->OwnMaterial();
    if (&material.Shader() == &engine::Shader::Sprite())
        material.SetShader(EditionShader());
    for (const std::string& keyword : material.EnabledKeywords())
        material.DisableKeyword(keyword);
    constexpr const char* kEditions[] = {"REGULAR", "POLYCHROME", "REGULAR", "NEGATIVE"};
    material.EnableKeyword(std::string("_EDITION_") + kEditions[engine::Sparkle::RandomInt(0, 4)]);
}

void ShaderCode::OnFrame(float)
{
    // The lean is read from the parent, so without one there is nothing to pass on.
    if (!image_ || !Object().Parent())
        return;
    const Vector3 angles = Object().Parent()->LocalRotation().EulerAngles();
    image_->OwnMaterial().SetVector("_Rotation", {Lean(angles.x), Lean(angles.y), 0, 0});
}

}  // namespace Scrumble
