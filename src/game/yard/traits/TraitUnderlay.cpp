/*
 * Draws the sheets with a shader that splits the picture's width into equal strips, and scales the
 * object as the pointer acts on the card. The number of sheets goes to the material when a card is
 * set or touched, while colours and picture area go there every frame. The pointer methods share
 * one tween, so the latest of them decides the size.
 */
#include "game/yard/traits/TraitUnderlay.h"

#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/SceneObject.h"
#include "game/cards/Card.h"
#include "game/catalogue/ITooltipItem.h"

namespace Scrumble {

namespace {

// These have to match the uniforms in kUnderlay. With _RectCount 3 and _Area (0.25, 0.5), a pixel
// at uv.x 0.5 has place 0.5, and int(1.5) picks _Colors[1], the middle sheet. At the right edge
// place is 1, where the min with count - 1 keeps the index at 2.
const engine::PropertyId kCount = "_RectCount", kColors = "_Colors", kArea = "_Area";

// Sheets side by side, from left to right, cut to the outline of the picture.
constexpr const char* kUnderlay = R"(
uniform int _RectCount;
uniform vec4 _Colors[10];
uniform vec4 _Area;
void main()
{
    int count = clamp(_RectCount, 0, 10);
    float place = clamp((uv.x - _Area.x) / max(_Area.y, 0.0001), 0.0, 1.0);
    vec4 sheet = count > 0 ? _Colors[min(int(place * float(count)), count - 1)] : vec4(0.0);
    result = Dim(vec4(sheet.rgb * sheet.a, sheet.a) * texture(_MainTex, uv).a * color.a);
}
)";

}  // namespace

const engine::Shader& TraitUnderlay::UnderlayShader()
{
    static const engine::Shader& shader = engine::Shader::Define("trait underlay", kUnderlay);
    return shader;
}

void TraitUnderlay::OnStart()
{
    initialScale_ = Object().LocalScale().x;
    if (underlayImage)
        underlayImage->OwnMaterial().SetShader(UnderlayShader());
}

void TraitUnderlay::OnFrame(float)
{
    if (!parentCard_ || !underlayImage)
        return;
    engine::Material& material = underlayImage->OwnMaterial();
    // Sent anew each frame, so a change to the public colours or to the sprite shows without a
    // further call.
    material.SetColors(kColors, colors);
    // Where the picture lies on its page, from the left.
    const Rect area = underlayImage->sprite ? underlayImage->sprite->UV() : Rect{0, 0, 1, 1};
    material.SetVector(kArea, {area.x, area.width, 0, 0});
}

void TraitUnderlay::SetCount(std::size_t count)
{
    if (underlayImage)
        underlayImage->OwnMaterial().SetInt(kCount, int(count));
}

void TraitUnderlay::Grow(float scale)
{
    // The old tween has to stop first, or two would pull at the same scale. The scale is a final
    // size, not a factor on the present one.
    tween_.Stop();
    tween_ = engine::Tween::Scale(Object(), scale, scaleTransition).SetEase(scaleEase);
}

void TraitUnderlay::VisualiseCard(Card& card)
{
    parentCard_ = &card;
    // A card with nothing to explain leaves the earlier count as it is.
    if (const std::size_t count = card.Object().GetAll<ITooltipItem>().size())
        SetCount(count);
}

void TraitUnderlay::SetVisualState(EntityVisualState state)
{
    Object().SetActive(state == EntityVisualState::Card);
}

void TraitUnderlay::PointerEnter(Card&)
{
    if (!scaleAnimations || validTraits.empty())
        return;
    SetCount(validTraits.size());
    Grow(scaleOnHover);
}

void TraitUnderlay::PointerDown(Card&)
{
    if (!scaleAnimations || validTraits.empty())
        return;
    SetCount(validTraits.size());
    Grow(scaleOnSelect);
}

void TraitUnderlay::PointerUp(Card&, bool longPress)
{
    if (!scaleAnimations || validTraits.empty())
        return;
    SetCount(validTraits.size());
    Grow(longPress ? scaleOnHover : scaleOnSelect);
}

void TraitUnderlay::BeginDrag(Card&)
{
    if (!scaleAnimations)
        return;
    SetCount(validTraits.size());
    Grow(scaleOnSelect);
}

void TraitUnderlay::EndDrag(Card&)
{
    Grow(initialScale_);
}

void TraitUnderlay::PointerExit(Card& card)
{
    // After a drag, the way back to the first size is left to EndDrag.
    if (!card.wasDragged)
        Grow(initialScale_);
}

}  // namespace Scrumble
