#pragma once

#include <span>

#include "engine/draw/Renderer.h"

namespace engine {

/// Draw lines and areas with smooth edges at any size. Points and widths are in the space that `place` leads out of.

struct LinePoint {
    Vector2 position;
    Color color;
    float width = 1;
};

/// A line with round ends and corners. A closed one leads back to its start.
void DrawPolyline(Renderer& renderer, const DrawState& state, const Matrix4& place, std::span<const LinePoint> points,
                  bool closed = false);
void DrawPolyline(Renderer& renderer, const DrawState& state, const Matrix4& place, std::span<const Vector2> points,
                  float width, Color color, bool closed = false);
void DrawLine(Renderer& renderer, const DrawState& state, const Matrix4& place, Vector2 from, Vector2 to, float width,
              Color color);

void DrawDisc(Renderer& renderer, const DrawState& state, const Matrix4& place, Vector2 center, float radius,
              Color color);
void DrawRing(Renderer& renderer, const DrawState& state, const Matrix4& place, Vector2 center, float radius,
              float width, Color color);
void DrawRectangle(Renderer& renderer, const DrawState& state, const Matrix4& place, Rect area, Color color,
                   float cornerRadius = 0);
/// Any outline that doesn't cross itself.
void DrawPolygon(Renderer& renderer, const DrawState& state, const Matrix4& place, std::span<const Vector2> outline,
                 Color color);

}  // namespace engine
