/*
 * Draws a line along the inner edge of a sprite with a shader of its own. Thickness, its space and
 * the colour go into the renderer's properties, next to the part of the texture that the sprite
 * covers. The shader looks around each pixel at half and at full reach and takes the lowest alpha
 * it finds: an opaque pixel with a transparent one in reach becomes all line.
 */
#include "look/strokes/StrokeMesh.h"

#include "engine/objects/SceneObject.h"
#include "engine/view/Camera.h"

namespace Tamsel {
namespace {

const engine::PropertyId kArea = "_StrokeArea";
const engine::PropertyId kUnit = "_StrokeUnit";

// A pixel belongs to the line when something transparent lies within reach. Beyond the picture's own area lie its
// neighbours on the page, which count as transparent.
constexpr const char* kStroke = R"(
uniform float _Thickness;
uniform int _ThicknessSpace;
uniform vec4 _StrokeColor;
uniform vec4 _StrokeArea;
uniform vec2 _StrokeUnit;
void main()
{
    vec4 picture = texture(_MainTex, uv);
    vec2 pixel = vec2(length(vec2(dFdx(uv.x), dFdy(uv.x))), length(vec2(dFdx(uv.y), dFdy(uv.y))));
    vec2 reach = _Thickness * (_ThicknessSpace == 1 ? pixel : _StrokeUnit);
    float inside = picture.a;
    for (int ring = 1; ring <= 2; ++ring) {
        for (int i = 0; i < 16; ++i) {
            float angle = float(i) * 0.3926991;
            vec2 place = uv + vec2(cos(angle), sin(angle)) * reach * float(ring) * 0.5;
            bool within = all(greaterThanEqual(place, _StrokeArea.xy)) && all(lessThanEqual(place, _StrokeArea.zw));
            inside = min(inside, within ? textureLod(_MainTex, place, 0.0).a : 0.0);
        }
    }
    float line = _Thickness > 0.0 ? picture.a - inside : 0.0;
    vec4 stroke = vec4(_StrokeColor.rgb * _StrokeColor.a, _StrokeColor.a) * color.a;
    result = Dim(mix(picture * color, stroke * picture.a, line / max(picture.a, 0.001)));
}
)";

}  // namespace

const engine::Shader& StrokeMesh::StrokeShader()
{
    // The lambda runs once, so the shader is defined a single time and shared by all strokes.
    static const engine::Shader& shader = []() -> const engine::Shader& {
        engine::ShaderValues defaults;
        defaults.SetColor(propColor, engine::Color::White());
        return engine::Shader::Define("stroke", kStroke, defaults);
    }();
    return shader;
}

void StrokeMesh::OnCreate()
{
    if (!renderer)
        renderer = Object().Get<engine::SpriteRenderer>();
    // A material that was set beforehand is kept.
    if (renderer && !renderer->sharedMaterial)
        renderer->sharedMaterial = std::make_shared<engine::Material>(StrokeShader());
    Write();
}

void StrokeMesh::OnLateFrame(float)
{
    // Repeated late in each frame so that a change of sprite brings its new area along.
    Write();
}

void StrokeMesh::SetThickness(float thickness)
{
    // Negative values become 0, for which the shader draws no line.
    thickness_ = std::max(thickness, 0.0f);
    Write();
}

void StrokeMesh::SetThicknessSpace(ThicknessSpace space)
{
    space_ = space;
    Write();
}

void StrokeMesh::SetColor(engine::Color color)
{
    // The colour isn't stored here, so it needs a renderer at the time of the call.
    if (renderer)
        renderer->properties.SetColor(propColor, color);
}

void StrokeMesh::Write()
{
    if (!renderer)
        return;
    engine::PropertyBlock& values = renderer->properties;
    values.SetInt(propThicknessSpace, int(space_));
    values.SetFloat(propThickness, thickness_);
    if (!renderer->sprite)
        return;
    const engine::Rect area = renderer->sprite->UV();
    const engine::Vector2 size = renderer->sprite->TrimmedBounds().Size() * engine::kCanvasUnit;
    values.SetVector(kArea, {area.XMin(), area.YMin(), area.XMax(), area.YMax()});
    // Texture units for each canvas unit: an area 0.25 wide on a sprite 50 wide gives 0.005, so a
    // thickness of 4 reaches 0.02 across.
    values.SetVector(kUnit, {area.width / size.x, area.height / size.y, 0, 0});
}

}  // namespace Tamsel
