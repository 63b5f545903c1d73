/*
 * Draws pictures and lines in the world, and cuts by the shape of a picture. Each Draw leaves
 * early if there is nothing to see, then passes layer, order, depth and faded colour on to the
 * drawing functions. Pictures are scaled from canvas units, while lines keep the object's own.
 */
#include "engine/draw/Pictures.h"
#include "engine/draw/Shapes.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/SpriteRenderer.h"

namespace engine {

namespace {

/// From canvas units, in which pictures are measured, to the world.
Matrix4 InCanvasUnits(const Matrix4& place)
{
    // The first eight numbers are the x and y axes; depth and position, with z at 14, stay as they
    // are.
    Matrix4 scaled = place;
    for (int i = 0; i < 8; ++i)
        scaled.m[std::size_t(i)] *= kCanvasUnit;
    return scaled;
}

}  // namespace

Rect SpriteRenderer::LocalBounds() const
{
    if (!sprite)
        return {};
    Rect area = sprite->Bounds();
    // With the pivot at 0.5, 0.5, a size of 200 by 100 starts at -100, -50.
    if (size.x > 0)
        area = {-sprite->pivot.x * size.x, -sprite->pivot.y * size.y, size.x, size.y};
    return {area.x * kCanvasUnit, area.y * kCanvasUnit, area.width * kCanvasUnit, area.height * kCanvasUnit};
}

void SpriteRenderer::Draw(const ViewContext& context)
{
    if (!sprite || color.a <= 0)
        return;
    DrawState state = MakeState(context);
    state.layer = sortingLayer;
    state.order = sortingOrder;
    const Matrix4 world = context.Place(Object());
    state.z = world.m[14];
    const Color shown = color.WithAlpha(color.a * context.alpha);
    const Matrix4 place = InCanvasUnits(world);
    if (size.x <= 0) {
        DrawSprite(*context.renderer, state, *sprite, place, shown, flipX, flipY);
        return;
    }
    const Rect area{-sprite->pivot.x * size.x, -sprite->pivot.y * size.y, size.x, size.y};
    if (tiled)
        DrawTiled(*context.renderer, state, *sprite, place, area, shown);
    else
        DrawSliced(*context.renderer, state, *sprite, place, area, shown);
}

void SpriteMask::Enter(ViewContext& context)
{
    if (!context.renderer || !sprite)
        return;
    // The outer mask goes in and the new one replaces it in the context, for what is drawn below.
    context.mask = context.renderer->BeginMask(context.mask);
    DrawSprite(*context.renderer, {}, *sprite, InCanvasUnits(context.Place(Object())), Color::White());
    context.renderer->EndMask();
}

void LineRenderer::Draw(const ViewContext& context)
{
    if (points.size() < 2 || color.a <= 0)
        return;
    DrawState state = MakeState(context);
    state.layer = sortingLayer;
    state.order = sortingOrder;
    const Matrix4 place = context.Place(Object());
    state.z = place.m[14];
    const Color shown = color.WithAlpha(color.a * context.alpha);
    // The period must be above 0, or the loop over the dashes would never advance.
    if (dash <= 0 || dash + gap <= 0) {
        DrawPolyline(*context.renderer, state, place, points, width, shown, closed);
        return;
    }
    // Each dash is a line of its own; the pattern runs on around corners.
    const float period = dash + gap;
    float walked = 0;
    // A closed line has one more piece, from the last point to the first.
    for (std::size_t i = 0, count = points.size() - (closed ? 0 : 1); i < count; ++i) {
        const Vector2 from = points[i], to = points[(i + 1) % points.size()];
        const float length = Distance(from, to);
        const Vector2 direction = (to - from).Normalized();
        // The first dash that reaches into this piece may have begun in the one before.
        float start = std::floor((walked - dashOffset) / period) * period + dashOffset - walked;
        // With dash 0.3, gap 0.2, no offset and 0.7 walked, `start` is -0.2: that dash shows from
        // 0 to 0.1, the next from 0.3.
        for (; start < length; start += period) {
            const float a = std::max(start, 0.0f), b = std::min(start + dash, length);
            if (b > a)
                DrawLine(*context.renderer, state, place, from + direction * a, from + direction * b, width, shown);
        }
        walked += length;
    }
}

}  // namespace engine
