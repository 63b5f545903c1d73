#pragma once

#include "engine/draw/Renderer.h"

namespace engine {

struct Sprite;

/// Draw sprites. `place` leads from the drawing's own canvas units into the space of the view; `DrawState::texture` is
/// filled in from the sprite.

/// In its native size around its pivot.
void DrawSprite(Renderer& renderer, DrawState state, const Sprite& sprite, const Matrix4& place, Color color,
                bool flipX = false, bool flipY = false);

/// The whole drawing stretched over `area`.
void DrawStretched(Renderer& renderer, DrawState state, const Sprite& sprite, const Matrix4& place, Rect area,
                   Color color);

/// Corners keep their size, edges stretch along, the middle both ways. `scale` makes the borders thicker or thinner.
/// Without a border it is stretched.
void DrawSliced(Renderer& renderer, DrawState state, const Sprite& sprite, const Matrix4& place, Rect area, Color color,
                float scale = 1, bool fillCenter = true);

/// Repeated in its native size times `scale` from the lower left corner, cut at the edges. An offset (in tiles) moves
/// the pattern.
void DrawTiled(Renderer& renderer, DrawState state, const Sprite& sprite, const Matrix4& place, Rect area, Color color,
               float scale = 1, Vector2 offset = {});

enum class FillMethod { Horizontal, Vertical, Radial90, Radial180, Radial360 };

/// The part of a picture that shows how full something is.
struct Fill {
    FillMethod method = FillMethod::Radial360;
    float amount = 1;  ///< 0 to 1
    /// Where it starts. Horizontal: 0 left, 1 right. Vertical: 0 bottom, 1 top. Radial90: the corner, from the lower
    /// left clockwise. Radial180 and Radial360: the edge; 0 bottom, 1 left (Radial360: right), 2 top, 3 right (left).
    int origin = 2;
    bool clockwise = true;
};
void DrawFilled(Renderer& renderer, DrawState state, const Sprite& sprite, const Matrix4& place, Rect area, Color color,
                const Fill& fill);

/// A part of any texture (0 to 1, from its upper left corner; beyond that it repeats if the texture does), stretched
/// over `area`.
void DrawTexture(Renderer& renderer, DrawState state, const Texture& texture, const Matrix4& place, Rect area, Rect uv,
                 Color color);

}  // namespace engine
