/*
 * Places a packed drawing around its pivot and on its page, turning rows counted downwards into
 * canvas units counted upwards.
 */
#include "engine/draw/Sprite.h"

#include "engine/draw/Texture.h"

namespace engine {

std::shared_ptr<Sprite> Sprite::Whole(std::shared_ptr<Texture> texture, float density)
{
    auto sprite = std::make_shared<Sprite>();
    sprite->full = {float(texture->Width()), float(texture->Height())};
    sprite->pixels = {0, 0, sprite->full.x, sprite->full.y};
    sprite->density = density;
    sprite->page = std::move(texture);
    return sprite;
}

Rect Sprite::TrimmedBounds() const
{
    // With full 100 by 80, trim (10, 5), pixels 60 by 40, a central pivot and density 2, left is
    // -40 and top 35: {-20, -2.5, 30, 20}.
    const float left = trim.x - pivot.x * full.x;
    const float top = (1 - pivot.y) * full.y - trim.y;
    return {left / density, (top - pixels.height) / density, pixels.width / density, pixels.height / density};
}

Rect Sprite::UV() const
{
    if (!page)
        return {0, 0, 1, 1};
    const float width = float(page->Width()), height = float(page->Height());
    return {pixels.x / width, pixels.y / height, pixels.width / width, pixels.height / height};
}

}  // namespace engine
