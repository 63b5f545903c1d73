#pragma once

#include "engine/draw/Sprite.h"
#include "engine/view/Visual.h"

namespace engine {

/// Shows a picture in the world, in its native size around its pivot.
class SpriteRenderer : public Visual {
public:
    std::shared_ptr<const Sprite> sprite;
    Color color;
    bool flipX = false, flipY = false;
    int sortingLayer = 0;
    int sortingOrder = 0;
    /// Above 0 the picture is sliced or tiled to this size in canvas units.
    Vector2 size;
    bool tiled = false;

    /// Of the picture, in world units.
    Rect LocalBounds() const;
    void Draw(const ViewContext& context) override;
};

/// Cuts everything below it in the tree by the shape of a picture.
class SpriteMask : public Visual {
public:
    std::shared_ptr<const Sprite> sprite;
    void Enter(ViewContext& context) override;
};

}  // namespace engine
