#pragma once

#include <memory>
#include <string>

#include "engine/base/Math.h"

namespace engine {

class Texture;

/// A drawing on a page. Empty edges were cut off when the page was packed; sizes still speak of the whole drawing.
struct Sprite {
    std::string name;
    std::shared_ptr<Texture> page;
    Rect pixels;                ///< on the page, counted from its upper left corner
    Vector2 trim;               ///< where that rectangle starts in the whole drawing, from its upper left corner
    Vector2 full;               ///< size of the whole drawing in pixels
    float density = 1;          ///< pixels per canvas unit
    Vector2 pivot{0.5f, 0.5f};  ///< as a fraction of the whole drawing, from its lower left corner
    Vector4 border;             ///< left, bottom, right and top edge that doesn't stretch, in pixels

    /// A whole texture as one drawing.
    static std::shared_ptr<Sprite> Whole(std::shared_ptr<Texture> texture, float density = 1);

    /// Of the whole drawing, in canvas units.
    Vector2 NativeSize() const { return full / density; }
    /// The whole drawing around its pivot, in canvas units.
    Rect Bounds() const
    {
        return {-pivot.x * full.x / density, -pivot.y * full.y / density, full.x / density, full.y / density};
    }
    /// The part that isn't empty, around the pivot, in canvas units.
    Rect TrimmedBounds() const;
    /// Place on the page from 0 to 1; y is the upper edge, since pages count from above.
    Rect UV() const;
};

}  // namespace engine
