/*
 * Turns lines, discs, rings, rectangles and polygons into corners for the shape shader. Sizes and
 * places stay in the units of the shape, while positions go through the matrix, and Write puts
 * both into a corner. What is drawn reaches about a pixel beyond the shape, as EdgeRoom measures
 * it, so that the soft edge has room. Polylines become stretches that are cut where they meet.
 * Polygons are split into triangles and bring their own fading seam instead of an edge found by
 * the shader. The working lists are kept per thread and reused by later calls.
 */
#include "engine/draw/Shapes.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/draw/Clip.h"
#include "engine/draw/Material.h"

// The shader finds the edge by itself, from the place in the shape (uv) and its size (extra):
//   a line       extra {length, half width}      uv {along it from its start, across it}
//   a ring       extra {-radius, half width}     uv from its center
//   a corner     extra {any, -1 - radius}        uv from the center of its arc, positive outwards
//   all inside   extra {0, kSolid}

namespace engine {
namespace {

// A half width so large that a polygon's corners, whose uv is 0, lie far from any edge.
constexpr float kSolid = 1e6f;

/// Room for the soft edge, in the units that `place` leads out of.
float EdgeRoom(const Renderer& renderer, const Matrix4& place)
{
    // Measures how far the matrix stretches each of the two axes and takes the larger. With a
    // pixel of 0.02 and stretches of 4 and 1 the room is 0.005.
    const float scale = std::max(std::hypot(place.m[0], place.m[1]), std::hypot(place.m[4], place.m[5]));
    return scale > 0 ? renderer.PixelSize() / scale : 0;
}

// Only the position goes through the matrix. The colour has to be packed already, and dimming is
// left to the renderer.
void Write(Vertex& corner, const Matrix4& place, Vector2 position, Vector2 uv, Vector2 extra, std::uint32_t color)
{
    corner.position = place.Point(position).XY();
    corner.uv = uv;
    corner.extra = extra;
    corner.color = color;
}

/// A square around a center, for discs and rings.
void DrawRound(Renderer& renderer, const DrawState& state, const Matrix4& place, Vector2 center, float reach,
               Vector2 extra, Color color)
{
    // Only the square grows; extra keeps the true size, so the shape itself doesn't get larger.
    reach += EdgeRoom(renderer, place);
    Vertex* corners = renderer.AddQuads(state, 1, &Shader::Shape()).data();
    // In the order that AddQuads asks for. The offsets serve as uv too, since that is measured
    // from the center.
    const Vector2 around[] = {{-reach, -reach}, {-reach, reach}, {reach, reach}, {reach, -reach}};
    for (int i = 0; i < 4; ++i)
        Write(corners[i], place, center + around[i], around[i], extra, PackColor(color));
}

/// One stretch of a line. Neighbours meet where the angle between them is halved, so that nothing is drawn twice.
void DrawStretch(Renderer& renderer, const DrawState& state, const Matrix4& place, const LinePoint& from,
                 const LinePoint& to, const Vector2* before, const Vector2* after, float room)
{
    const float length = Distance(from.position, to.position);
    // Ends on the same spot give no direction, so any will do; the result is a round dot.
    const Vector2 along = length > 0 ? (to.position - from.position) / length : Vector2{1, 0},
                  across{-along.y, along.x};
    const float reach = std::max(from.width, to.width) / 2 + room;

    // The rectangle also reaches past both ends, to hold the round caps. From (0, 0) to (10, 0)
    // with width 2 and room 0.5, reach is 1.5 and it spans -1.5 to 11.5 by -1.5 to 1.5.
    ConvexArea area{{from.position - (along + across) * reach, from.position + (across - along) * reach,
                     to.position + (along + across) * reach, to.position + (along - across) * reach},
                    4};
    const auto direction = [](Vector2 a, Vector2 b) { return (b - a) / Distance(a, b); };
    if (before) {
        // The sum of both unit directions stands upright on the line that halves the angle. Coming
        // along (1, 0) and leaving along (0, 1) gives (1, 1). The neighbour finds the same sum and
        // cuts with its negative, so both share one border.
        const Vector2 half = direction(*before, from.position) + along;
        // Where the line turns straight back the sum is almost 0 and names no direction. Neither
        // stretch is cut there, and both keep their round ends.
        if (half.LengthSquared() > 1e-6f)
            area.Cut(from.position, half);
    }
    if (after) {
        const Vector2 half = direction(to.position, *after) + along;
        if (half.LengthSquared() > 1e-6f)
            area.Cut(to.position, -half);
    }
    if (area.count < 3)
        return;
    const auto [vertices, indices] = renderer.AddTriangles(state, area.count, (area.count - 2) * 3, &Shader::Shape());
    for (int i = 0; i < area.count; ++i) {
        const Vector2 p = area.points[i] - from.position;
        const Vector2 uv{Dot(p, along), Dot(p, across)};
        // Beyond the ends the share stays at 0 or 1, so the caps keep the width and colour of
        // their point. On a length of 10, a uv.x of 2.5 gives 0.25; widths 2 and 4 then make a
        // half width of 1.25.
        const float share = length > 0 ? Clamp01(uv.x / length) : 0;
        Write(vertices[std::size_t(i)], place, area.points[i], uv, {length, Lerp(from.width, to.width, share) / 2},
              PackColor(Lerp(from.color, to.color, share)));
    }
    // A fan around the first corner: four corners give 0 1 2, 0 2 3.
    for (std::size_t k = 0; k < indices.size(); ++k)
        indices[k] = k % 3 == 0 ? 0 : std::uint32_t(k / 3 + k % 3);
}

}  // namespace

void DrawPolyline(Renderer& renderer, const DrawState& state, const Matrix4& place, std::span<const LinePoint> points,
                  bool closed)
{
    // Points on the same spot have no direction between them.
    static thread_local std::vector<LinePoint> line;
    line.clear();
    for (const LinePoint& point : points)
        if (line.empty() || !(line.back().position == point.position))
            line.push_back(point);
    // A repeated first point would make the closing stretch have no length.
    if (closed && line.size() > 1 && line.front().position == line.back().position)
        line.pop_back();
    // With two points the closing stretch would only cover the first one again.
    closed = closed && line.size() > 2;
    if (line.empty())
        return;
    if (line.size() == 1) {
        DrawDisc(renderer, state, place, line[0].position, line[0].width / 2, line[0].color);
        return;
    }
    const float room = EdgeRoom(renderer, place);
    const std::size_t count = line.size(), stretches = closed ? count : count - 1;
    for (std::size_t i = 0; i < stretches; ++i) {
        // An open line has no neighbour before its first and after its last stretch; null leaves
        // the round cap there. In a closed one the indices wrap: of three points, the last stretch
        // runs from 2 to 0 and has point 1 on both sides.
        const Vector2* before = closed || i > 0 ? &line[(i + count - 1) % count].position : nullptr;
        const Vector2* after = closed || i + 2 < count ? &line[(i + 2) % count].position : nullptr;
        DrawStretch(renderer, state, place, line[i], line[(i + 1) % count], before, after, room);
    }
}

void DrawPolyline(Renderer& renderer, const DrawState& state, const Matrix4& place, std::span<const Vector2> points,
                  float width, Color color, bool closed)
{
    // A list apart from that of the overload called below, which clears its own while it reads
    // from this one.
    static thread_local std::vector<LinePoint> line;
    line.clear();
    for (const Vector2 point : points)
        line.push_back({point, color, width});
    DrawPolyline(renderer, state, place, std::span<const LinePoint>(line), closed);
}

void DrawLine(Renderer& renderer, const DrawState& state, const Matrix4& place, Vector2 from, Vector2 to, float width,
              Color color)
{
    DrawStretch(renderer, state, place, {from, color, width}, {to, color, width}, nullptr, nullptr,
                EdgeRoom(renderer, place));
}

// To the shader this is a line of length 0, whose half width is the radius.
void DrawDisc(Renderer& renderer, const DrawState& state, const Matrix4& place, Vector2 center, float radius,
              Color color)
{
    DrawRound(renderer, state, place, center, radius, {0, radius}, color);
}

void DrawRing(Renderer& renderer, const DrawState& state, const Matrix4& place, Vector2 center, float radius,
              float width, Color color)
{
    // The sign of the first number marks a ring, so it has to stay below 0 even for a radius of 0.
    // Radius 5 and width 2 give {-5, 1} and cover 4 to 6 from the center.
    DrawRound(renderer, state, place, center, radius + width / 2, {-std::max(radius, 1e-6f), width / 2}, color);
}

void DrawRectangle(Renderer& renderer, const DrawState& state, const Matrix4& place, Rect area, Color color,
                   float cornerRadius)
{
    // Corners can't be rounder than half the shorter side: 10 by 4 limits a radius of 3 to 2. The
    // inner max keeps the upper limit from falling below the lower one when a size is negative,
    // which clamp doesn't allow.
    const float radius = std::clamp(cornerRadius, 0.0f, std::max(std::min(area.width, area.height) / 2, 0.0f));
    const float room = EdgeRoom(renderer, place);
    const Vector2 center = area.Center(), half = area.Size() / 2;
    const Vector2 arc = half - Vector2{radius, radius};  // centers of the corners' arcs, from the middle
    Vertex* corners = renderer.AddQuads(state, 4, &Shader::Shape()).data();
    const Vector2 quarters[] = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
    // Each quarter is the upper right one, mirrored by side. Its uv is taken before mirroring, so
    // the shader only knows one kind of corner. For 10 by 4 with radius 1 the arc's center is (4,
    // 1), and the middle gets the uv (-4, -1).
    for (const Vector2 side : quarters) {
        const Vector2 outer = half + Vector2{room, room};
        const Vector2 places[] = {{0, 0}, {0, outer.y}, outer, {outer.x, 0}};
        for (const Vector2 p : places)
            Write(*corners++, place, center + p * side, p - arc, {0, -1 - radius}, PackColor(color));
    }
}

void DrawPolygon(Renderer& renderer, const DrawState& state, const Matrix4& place, std::span<const Vector2> outline,
                 Color color)
{
    static thread_local std::vector<Vector2> points;
    static thread_local std::vector<std::uint32_t> left, triangles;
    points.clear();
    for (const Vector2 p : outline)
        if (points.empty() || !(points.back() == p))
            points.push_back(p);
    while (points.size() > 1 && points.front() == points.back())
        points.pop_back();
    const std::size_t count = points.size();
    if (count < 3)
        return;
    // Twice the area, with a sign for the direction of the outline. Negative ones are turned
    // round, because both the test for corners that bulge outwards and the seam's direction count
    // on a positive one.
    float area = 0;
    for (std::size_t i = 0; i < count; ++i)
        area += Cross(points[i], points[(i + 1) % count]);
    if (area < 0)
        std::reverse(points.begin(), points.end());

    // Cut off one corner after the other that has no other point inside.
    left.resize(count);
    for (std::size_t i = 0; i < count; ++i)
        left[i] = std::uint32_t(i);
    triangles.clear();
    while (left.size() > 3) {
        const std::size_t size = left.size();
        std::size_t ear = size;
        for (std::size_t i = 0; i < size && ear == size; ++i) {
            const std::uint32_t ia = left[(i + size - 1) % size], ib = left[i], ic = left[(i + 1) % size];
            const Vector2 a = points[ia], b = points[ib], c = points[ic];
            if (Cross(b - a, c - b) <= 0)
                continue;
            // A point right on the border of the triangle counts as inside too.
            const bool isFree = std::none_of(left.begin(), left.end(), [&](std::uint32_t other) {
                const Vector2 p = points[other];
                return other != ia && other != ib && other != ic && Cross(b - a, p - a) >= 0 &&
                       Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0;
            });
            if (isFree)
                ear = i;
        }
        // Crossed or flat outlines may have none; any corner then does.
        if (ear == size)
            ear = 0;
        // These are places in points, not in left, so they stay right while left shrinks.
        triangles.insert(triangles.end(), {left[(ear + size - 1) % size], left[ear], left[(ear + 1) % size]});
        left.erase(left.begin() + std::ptrdiff_t(ear));
    }
    triangles.insert(triangles.end(), left.begin(), left.end());

    // Around it lies a seam of one pixel that fades out.
    const float room = EdgeRoom(renderer, place);
    const std::uint32_t packed = PackColor(color);
    const auto [vertices, indices] =
        renderer.AddTriangles(state, int(count * 2), int(triangles.size() + count * 6), &Shader::Shape());
    std::copy(triangles.begin(), triangles.end(), indices.begin());
    for (std::size_t i = 0; i < count; ++i) {
        const std::size_t next = (i + 1) % count;
        const Vector2 in = (points[i] - points[(i + count - 1) % count]).Normalized(),
                      out = (points[next] - points[i]).Normalized();
        const Vector2 outwards = Vector2{in.y + out.y, -in.x - out.x};
        // Makes the rim lie one room away from both sides, not just from the point. At a right
        // angle the squared length is 2 and the divisor 1; on a straight stretch they are 4 and 2,
        // which halves the doubled normal. The lower limit keeps sharp tips from shooting out: the
        // shift stays below three times the room.
        const float stretch = std::max(outwards.LengthSquared() / 2, 0.25f);
        Write(vertices[i], place, points[i], {}, {0, kSolid}, packed);
        // Colours are premultiplied, so 0 is fully clear and the seam fades without turning dark.
        Write(vertices[count + i], place, points[i] + outwards * (room / stretch), {}, {0, kSolid}, 0);
        const std::uint32_t seam[] = {std::uint32_t(i), std::uint32_t(next),         std::uint32_t(count + next),
                                      std::uint32_t(i), std::uint32_t(count + next), std::uint32_t(count + i)};
        std::copy(std::begin(seam), std::end(seam), indices.begin() + std::ptrdiff_t(triangles.size() + i * 6));
    }
}

}  // namespace engine
