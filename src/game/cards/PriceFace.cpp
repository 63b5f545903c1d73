/*
 * Builds a plate, a smaller face on it and an empty text, and returns them for the caller to fill
 * in and colour. If it can be pressed, it also gets a canvas and a button.
 */
#include "game/cards/PriceFace.h"

#include "engine/interface/Canvas.h"
#include "engine/interface/Graphic.h"
#include "game/interface/Build.h"
#include "game/interface/UIButton.h"

namespace Scrumble {

PriceFace BuildPriceFace(SceneObject& object, bool canBePressed)
{
    constexpr Vector2 kSize{116, 64};
    constexpr float kRim = 3.5f, kSide = 8;
    engine::Image& plate = Build::Plate(object, "price", {-kRim, -kRim, kSize.x + 2 * kRim, kSize.y + 2 * kRim});
    plate.catchesTouches = canBePressed;
    // This gives 109 x 49, so a strip of the plate 8 high stays uncovered as its side.
    const Vector2 faceSize{kSize.x - 2 * kRim, kSize.y - kSide - 2 * kRim};
    engine::Image& face = Build::Plate(object, "shapes/box_16", {kRim, kRim, faceSize.x, faceSize.y});
    face.catchesTouches = false;
    engine::Text& text =
        Build::Text(face.Object(), {4, 2, faceSize.x - 8, faceSize.y}, "", Build::Title(40).ShrinkTo(26));
    if (!canBePressed)
        return {face, text, nullptr, nullptr};
    engine::Canvas& canvas = Build::Layer(object, {});
    canvas.overrideSorting = false;
    canvas.overrideHitTesting = true;  // the picture of a card lets touches through
    // Kept disabled until its face and pressed state are set.
    auto& button = object.AddDisabled<UIButton>();
    button.foregroundImage = &face;
    button.pressedState.position = {0, -3, 0};
    button.SetEnabled(true);
    return {face, text, &canvas, &button};
}

}  // namespace Scrumble
