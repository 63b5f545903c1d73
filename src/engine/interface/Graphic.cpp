/*
 * Draws images, textures and texts inside the rectangle of their object, and cuts off what lies
 * outside a mask. Each Draw takes its colour from ShownColor and stops early if nothing would be
 * seen. Mask works through Enter instead, because it has to change the context before the objects
 * below it are reached, in drawing as well as in hit tests.
 */
#include "engine/interface/Graphic.h"

#include "engine/base/Time.h"
#include "engine/draw/Shapes.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"

namespace engine {

void Graphic::OnCreate()
{
    Object().MakeRect();
}

RectTransform& Graphic::GetRect() const
{
    return Object().MakeRect();
}

bool Graphic::Catches(Vector2 p) const
{
    const Rect area = GetRect().LocalRect();
    // Left and lower edges count as inside, right and upper ones don't, so neighbours without a
    // margin never both catch a point on their common edge. A width from 0 to 100 with a margin of
    // 10 catches from -10 up to just below 110.
    return p.x >= area.x - touchMargin && p.x < area.XMax() + touchMargin && p.y >= area.y - touchMargin &&
           p.y < area.YMax() + touchMargin;
}

void Graphic::CrossFade(Color target, float seconds)
{
    // Counted for an immediate change too, or a running Fade would overwrite it in the next frame.
    ++fades_;
    if (seconds <= 0)
        fade_ = target;
    else
        Fade(target, seconds);
}

Task<void> Graphic::Fade(Color target, float seconds)
{
    const int mine = fades_;
    // Starts from the colour reached so far, so a fade that replaces another doesn't jump.
    const Color start = fade_;
    for (float passed = 0; passed < seconds;) {
        co_await NextFrame();
        if (mine != fades_)
            co_return;  // a newer one took over
        passed += Time::UnscaledDelta();
        fade_ = Lerp(start, target, Clamp01(passed / seconds));
    }
}

void Image::SetNativeSize()
{
    if (sprite)
        GetRect().SetSize(sprite->NativeSize());
}

Rect Image::Area() const
{
    Rect area = GetRect().LocalRect();
    if (!preserveAspect || !sprite || sprite->full.x <= 0 || sprite->full.y <= 0)
        return area;
    // The smaller scale fits both ways: a sprite of 200 by 100 in an area of 100 by 100 gets 0.5
    // and fills 100 by 50, centred.
    const float scale = std::min(area.width / sprite->full.x, area.height / sprite->full.y);
    const Vector2 size = sprite->full * scale, center = area.Center();
    return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
}

void Image::Draw(const ViewContext& context)
{
    const Color shown = ShownColor(context);
    if (shown.a <= 0)
        return;
    const DrawState state = MakeState(context);
    // A copy, so flipping changes the picture only and not where touches are caught.
    Matrix4 place = context.Place(Object());
    if (flipX)
        for (int i = 0; i < 4; ++i)
            place.m[std::size_t(i)] = -place.m[std::size_t(i)];
    const Rect area = Area();
    if (!sprite)
        DrawRectangle(*context.renderer, state, place, area, shown, cornerRadius);
    else if (kind == Kind::Sliced)
        DrawSliced(*context.renderer, state, *sprite, place, area, shown, borderScale);
    else if (kind == Kind::Tiled)
        DrawTiled(*context.renderer, state, *sprite, place, area, shown, borderScale);
    else if (kind == Kind::Filled)
        DrawFilled(*context.renderer, state, *sprite, place, area, shown, fill);
    else
        DrawStretched(*context.renderer, state, *sprite, place, area, shown);
}

void TextureImage::Draw(const ViewContext& context)
{
    const Color shown = ShownColor(context);
    if (texture && shown.a > 0)
        DrawTexture(*context.renderer, MakeState(context), *texture, context.Place(Object()), GetRect().LocalRect(), uv,
                    shown);
}

Vector2 Text::PreferredSize(float width) const
{
    return width > 0 ? TextLayout::Measure(text_, style, width) : TextLayout::Measure(text_, style);
}

const TextLayout& Text::Layout() const
{
    // Set at each call, so changes of text, style or rectangle need no notice. The result is
    // shared and holds until the next call.
    layout_.Set(text_, style, GetRect().LocalRect());
    return layout_;
}

void Text::Draw(const ViewContext& context)
{
    const Color shown = ShownColor(context);
    if (text_.empty() || !style.font || shown.a <= 0)
        return;
    // The outline fades with the letters: 0.5 of its own at a shown alpha of 0.4 gives 0.2.
    const TextPaint paint{shown, outline, outlineColor.WithAlpha(outlineColor.a * shown.a)};
    Layout().Draw(*context.renderer, MakeState(context), context.Place(Object()), paint, visibleLetters);
}

void Mask::Enter(ViewContext& context)
{
    if (!Object().Rect())
        return;
    Image* image = Object().Get<Image>();
    // A walk without a renderer is a hit test, where the rectangle alone decides, not the shape of
    // the sprite.
    if (!context.renderer) {
        const bool inside = Object().Rect()->LocalRect().Contains(Object().ToLocal(context.hitPoint).XY());
        context.touchable = context.touchable && inside;
        return;
    }
    const int mask = context.renderer->BeginMask(context.mask);
    if (image && image->sprite) {
        ViewContext shape = context;
        // A faded group must not weaken the mask; at zero the image would draw nothing at all.
        // Only the copy changes, so the objects below keep their alpha.
        shape.alpha = 1;
        image->Draw(shape);
    } else {
        DrawRectangle(*context.renderer, {}, context.Place(Object()), Object().Rect()->LocalRect(), Color::White(),
                      image ? image->cornerRadius : 0);
    }
    context.renderer->EndMask();
    // Set last, so that the shape itself is still drawn under the outer mask.
    context.mask = mask;
}

}  // namespace engine
