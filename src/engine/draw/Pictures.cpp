/*
 * Turns sprites and textures into quads and triangle fans for the renderer. The functions take
 * their own copy of the draw state, put the texture in, work out rectangles in canvas units with
 * the matching parts of the texture page, and write the corners straight into the memory that the
 * renderer hands out. Positions count upwards and texture coordinates downwards, so the mapping
 * between them turns y around. A sprite's page holds only the trimmed part of the drawing, so an
 * area meant for the whole drawing is first narrowed to that part.
 */
#include "engine/draw/Pictures.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Clip.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"

namespace engine {
namespace {

/// Far more tiles than any screen shows; a mistaken size must not eat the memory.
constexpr int kMostTiles = 4096;

// Areas that don't overlap give a width or height of zero, not a negative one: 0 to 4 and 6 to 9
// give x = 6 and width 0.
Rect Intersection(const Rect& a, const Rect& b)
{
    const Vector2 min{std::max(a.x, b.x), std::max(a.y, b.y)},
        max{std::min(a.XMax(), b.XMax()), std::min(a.YMax(), b.YMax())};
    return {min.x, min.y, std::max(max.x - min.x, 0.0f), std::max(max.y - min.y, 0.0f)};
}

/// `uv` counts from above, `area` from below.
void WriteQuad(Vertex* corners, const Matrix4& place, const Rect& area, const Rect& uv, std::uint32_t color)
{
    // Lower left, upper left, upper right, lower right. The renderer makes the triangles 0 1 2 and
    // 0 2 3 of them, so both lists have to keep this order around the edge; the lower corners take
    // the larger v.
    const Vector2 positions[] = {area.Min(), {area.x, area.YMax()}, area.Max(), {area.XMax(), area.y}};
    const Vector2 uvs[] = {{uv.x, uv.YMax()}, {uv.x, uv.y}, {uv.XMax(), uv.y}, {uv.XMax(), uv.YMax()}};
    for (int i = 0; i < 4; ++i) {
        // The matrix is applied here, not by the driver, so things with different places can still
        // share one call.
        corners[i].position = place.Point(positions[i]).XY();
        corners[i].uv = uvs[i];
        corners[i].color = color;
    }
}

/// The trimmed part of a drawing that is stretched over `area`.
Rect StretchedPart(const Sprite& sprite, const Rect& area)
{
    // Units per pixel of the untrimmed drawing. A drawing without size gives 0 instead of a
    // division by zero.
    const float x = sprite.full.x > 0 ? area.width / sprite.full.x : 0,
                y = sprite.full.y > 0 ? area.height / sprite.full.y : 0;
    // The trim counts from the upper edge. With a full height of 100, a trim of 10 and 60 rows of
    // pixels, an area from 0 to 50 has scale 0.5: the lower edge is at 50 - 70 * 0.5 = 15 and the
    // height is 30.
    return {area.x + sprite.trim.x * x, area.YMax() - (sprite.trim.y + sprite.pixels.height) * y,
            sprite.pixels.width * x, sprite.pixels.height * y};
}

/// Its middle, at most that wide.
Rect NarrowedX(const Rect& cell, float width)
{
    // A cell of 40 narrowed to 10 has 30 to spare and begins 15 later. A cell that is already
    // narrower stays as it is.
    const float spare = std::max(cell.width - width, 0.0f);
    return {cell.x + spare / 2, cell.y, cell.width - spare, cell.height};
}

Rect NarrowedY(const Rect& cell, float height)
{
    const float spare = std::max(cell.height - height, 0.0f);
    return {cell.x, cell.y + spare / 2, cell.width, cell.height - spare};
}

}  // namespace

void DrawSprite(Renderer& renderer, DrawState state, const Sprite& sprite, const Matrix4& place, Color color,
                bool flipX, bool flipY)
{
    state.texture = sprite.page.get();
    Rect area = sprite.TrimmedBounds();
    Rect uv = sprite.UV();
    // Mirrors around the pivot at 0: an area from -2 to 6 becomes one from -6 to 2. The texture is
    // then read from its far edge with a negative size, while the corners keep their order.
    if (flipX) {
        area.x = -area.XMax();
        uv = {uv.XMax(), uv.y, -uv.width, uv.height};
    }
    if (flipY) {
        area.y = -area.YMax();
        uv = {uv.x, uv.YMax(), uv.width, -uv.height};
    }
    WriteQuad(renderer.AddQuads(state, 1).data(), place, area, uv, PackColor(color));
}

void DrawTexture(Renderer& renderer, DrawState state, const Texture& texture, const Matrix4& place, Rect area, Rect uv,
                 Color color)
{
    state.texture = &texture;
    WriteQuad(renderer.AddQuads(state, 1).data(), place, area, uv, PackColor(color));
}

void DrawStretched(Renderer& renderer, DrawState state, const Sprite& sprite, const Matrix4& place, Rect area,
                   Color color)
{
    state.texture = sprite.page.get();
    WriteQuad(renderer.AddQuads(state, 1).data(), place, StretchedPart(sprite, area), sprite.UV(), PackColor(color));
}

void DrawSliced(Renderer& renderer, DrawState state, const Sprite& sprite, const Matrix4& place, Rect area, Color color,
                float scale, bool fillCenter)
{
    const Vector4 border = sprite.border;
    if (border == Vector4{}) {
        DrawStretched(renderer, state, sprite, place, area, color);
        return;
    }
    state.texture = sprite.page.get();

    // Borders that don't fit side by side shrink together.
    const float unit = scale / sprite.density;
    // Each axis is limited on its own. Two borders of 20 pixels at unit 1 in an area 30 wide get
    // 30 / 40 = 0.75, so each is shown 15 wide and nothing is left for the middle. An axis without
    // borders keeps the unit and avoids dividing by zero.
    const float unitX = std::min(unit, border.x + border.z > 0 ? area.width / (border.x + border.z) : unit);
    const float unitY = std::min(unit, border.y + border.w > 0 ? area.height / (border.y + border.w) : unit);

    // The part that has pixels, in pixels of the whole drawing but counted from the lower left
    // like the cuts below.
    const Rect drawn{sprite.trim.x, sprite.full.y - sprite.trim.y - sprite.pixels.height, sprite.pixels.width,
                     sprite.pixels.height};
    // Cuts through the whole drawing, from the lower left: where they are in its pixels, and where they are shown. A
    // soft edge may reach out of it.
    const float sourceX[] = {std::min(drawn.x, 0.0f), border.x, sprite.full.x - border.z,
                             std::max(drawn.XMax(), sprite.full.x)};
    const float sourceY[] = {std::min(drawn.y, 0.0f), border.y, sprite.full.y - border.w,
                             std::max(drawn.YMax(), sprite.full.y)};
    // The inner cuts lie a border away from the edges of the area. The outer ones are on its
    // edges, unless the drawing reaches out: 4 pixels beyond the left at unit 0.5 begin 2 units
    // before the area.
    const float shownX[] = {area.x + sourceX[0] * unitX, area.x + border.x * unitX, area.XMax() - border.z * unitX,
                            area.XMax() + (sourceX[3] - sprite.full.x) * unitX};
    const float shownY[] = {area.y + sourceY[0] * unitY, area.y + border.y * unitY, area.YMax() - border.w * unitY,
                            area.YMax() + (sourceY[3] - sprite.full.y) * unitY};

    const Rect page = sprite.UV();
    struct Piece {
        Rect area, uv;
    } pieces[9];
    // The pieces are collected first because the renderer must be told their number before it
    // gives out the corners.
    int count = 0;
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            if (row == 1 && column == 1 && !fillCenter)
                continue;
            const float width = shownX[column + 1] - shownX[column], height = shownY[row + 1] - shownY[row];
            Rect cell = Rect::MinMax({sourceX[column], sourceY[row]}, {sourceX[column + 1], sourceY[row + 1]});
            // Squeezed into a narrow gap, the middle would be a blurred line.
            if (column == 1)
                cell = NarrowedX(cell, width / unitX);
            // Dividing the shown size by the unit gives the source pixels that fit at the scale of
            // the borders. A middle of 60 pixels shown 10 wide at unit 0.5 uses only its central
            // 20; a wider gap than the middle needs stretches all of it.
            if (row == 1)
                cell = NarrowedY(cell, height / unitY);
            const Rect part = Intersection(cell, drawn);
            // A cell may lie wholly in the trimmed edge, or have no room. Leaving it out here also
            // keeps zero out of the divisions below.
            if (part.width <= 0 || part.height <= 0 || width <= 0 || height <= 0)
                continue;
            const float x = width / cell.width, y = height / cell.height;
            // The part keeps its relative place within the cell. On the page v runs down from the
            // upper edge: in a drawing from 0 to 40, a part from 10 to 30 begins a quarter of the
            // way down and takes half of the height.
            pieces[count++] = {{shownX[column] + (part.x - cell.x) * x, shownY[row] + (part.y - cell.y) * y,
                                part.width * x, part.height * y},
                               {page.x + (part.x - drawn.x) / drawn.width * page.width,
                                page.y + (drawn.YMax() - part.YMax()) / drawn.height * page.height,
                                part.width / drawn.width * page.width, part.height / drawn.height * page.height}};
        }
    }
    Vertex* corners = renderer.AddQuads(state, count).data();
    for (int i = 0; i < count; ++i)
        WriteQuad(corners + i * 4, place, pieces[i].area, pieces[i].uv, PackColor(color));
}

void DrawTiled(Renderer& renderer, DrawState state, const Sprite& sprite, const Matrix4& place, Rect area, Color color,
               float scale, Vector2 offset)
{
    state.texture = sprite.page.get();
    const Vector2 tile = sprite.NativeSize() * scale;
    if (tile.x <= 0 || tile.y <= 0 || area.width <= 0 || area.height <= 0)
        return;
    // The first tile may begin before the area and is cut below: an offset of 0.25 with tiles 40
    // wide begins 10 to the left.
    const Vector2 start{area.x - Repeat(offset.x, 1) * tile.x, area.y - Repeat(offset.y, 1) * tile.y};
    // The small allowance keeps rounding from adding an empty column: 5.0001 tiles give 5, while
    // 5.3 give 6.
    const float columns = std::ceil((area.XMax() - start.x) / tile.x - 0.001f);
    const float rows = std::ceil((area.YMax() - start.y) / tile.y - 0.001f);
    // Compared as floats, since a huge count wouldn't fit an int. Put as a negation, the test also
    // sends a count that is not a number to the stretched drawing.
    if (!(columns * rows <= float(kMostTiles))) {
        DrawStretched(renderer, state, sprite, place, area, color);
        return;
    }
    const Rect page = sprite.UV();
    const int count = int(columns) * int(rows);
    Vertex* corners = renderer.AddQuads(state, count).data();
    // Row by row from below: with 5 columns, tile 7 is in column 2 of row 1. When there are no
    // columns the count is 0 and nothing is divided.
    for (int i = 0; i < count; ++i) {
        const Rect cell{start.x + float(i % int(columns)) * tile.x, start.y + float(i / int(columns)) * tile.y, tile.x,
                        tile.y};
        const Rect drawn = StretchedPart(sprite, cell);
        // A tile whose pixels all fall outside becomes a quad without area. It still has to be
        // written, because its corners are already reserved.
        const Rect part = Intersection(drawn, area);
        const Rect uv{page.x + (part.x - drawn.x) / drawn.width * page.width,
                      page.y + (drawn.YMax() - part.YMax()) / drawn.height * page.height,
                      part.width / drawn.width * page.width, part.height / drawn.height * page.height};
        WriteQuad(corners + i * 4, place, part, uv, PackColor(color));
    }
}

void DrawFilled(Renderer& renderer, DrawState state, const Sprite& sprite, const Matrix4& place, Rect area, Color color,
                const Fill& fill)
{
    const float amount = Clamp01(fill.amount);
    if (amount <= 0)
        return;
    // A full amount needs no cutting, and the code below can count on a value strictly between 0
    // and 1.
    if (amount >= 1) {
        DrawStretched(renderer, state, sprite, place, area, color);
        return;
    }
    state.texture = sprite.page.get();
    const Rect drawn = StretchedPart(sprite, area);
    const Rect page = sprite.UV();
    const std::uint32_t packed = PackColor(color);
    const auto uvAt = [&](Vector2 p) {
        return Vector2{page.x + (p.x - drawn.x) / drawn.width * page.width,
                       page.y + (drawn.YMax() - p.y) / drawn.height * page.height};
    };

    if (fill.method == FillMethod::Horizontal || fill.method == FillMethod::Vertical) {
        Rect shown = area;
        if (fill.method == FillMethod::Horizontal) {
            // An area 200 wide at 0.25 shows 50; from the right it is moved by 150. The amount
            // refers to the whole area, so a small one may show only the trimmed edge and end up
            // with nothing to draw.
            shown.width *= amount;
            shown.x += fill.origin == 1 ? area.width - shown.width : 0;
        } else {
            shown.height *= amount;
            shown.y += fill.origin == 1 ? area.height - shown.height : 0;
        }
        const Rect part = Intersection(drawn, shown);
        if (part.width <= 0 || part.height <= 0)
            return;
        // The upper left corner and the way from there to the lower right one, which makes both
        // sizes positive on the page.
        const Vector2 corner = uvAt({part.x, part.YMax()});
        const Vector2 size = uvAt({part.XMax(), part.y}) - corner;
        WriteQuad(renderer.AddQuads(state, 1).data(), place, part, {corner.x, corner.y, size.x, size.y}, packed);
        return;
    }

    // A fan around the center: to where the swept angle begins, to the corners in between, to where it ends. Angles
    // count clockwise from the top in a square, so that half of the amount always ends on a diagonal or an axis.
    Vector2 center;     // 0 to 1 in the area
    float from, sweep;  // degrees
    // Keeps the index within the tables of four below, whatever number is passed.
    const int origin = fill.origin & 3;
    switch (fill.method) {
        case FillMethod::Radial90: {
            const Vector2 corners[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
            center = corners[origin];
            from = float(origin) * 90;
            sweep = 90;
            break;
        }
        case FillMethod::Radial180: {
            // The center lies on an edge and the half turn covers the area: from the bottom it
            // sweeps from -90 (left) over the top to 90 (right).
            const Vector2 edges[] = {{0.5f, 0}, {0, 0.5f}, {0.5f, 1}, {1, 0.5f}};
            center = edges[origin];
            from = float(origin) * 90 - 90;
            sweep = 180;
            break;
        }
        default: {
            const float starts[] = {180, 90, 0, 270};
            center = {0.5f, 0.5f};
            from = starts[origin];
            sweep = 360;
            break;
        }
    }
    // The end is worked out first, while the start is still unchanged. A quarter of a full turn
    // from 0 covers 0 to 90 clockwise, and 270 to 360 the other way.
    const float to = fill.clockwise ? from + sweep * amount : from + sweep;
    from = fill.clockwise ? from : from + sweep * (1 - amount);

    // The square around the center that is seen under these angles; its far edges are those of the area.
    const Vector2 reach{center.x == 0.5f ? 0.5f : 1.0f, center.y == 0.5f ? 0.5f : 1.0f};
    const auto rim = [&](float degrees) {
        // Dividing by the longer side moves the point from the circle to the edge of the square:
        // 45 degrees lead to the corner (1, 1), 30 degrees to about (0.58, 1).
        const Vector2 direction{std::sin(degrees * kRadians), std::cos(degrees * kRadians)};
        const float longest = std::max(std::abs(direction.x), std::abs(direction.y));
        const Vector2 p = center + direction / longest * reach;
        return Vector2{area.x + Clamp01(p.x) * area.width, area.y + Clamp01(p.y) * area.height};
    };
    Vector2 points[8] = {{area.x + center.x * area.width, area.y + center.y * area.height}, rim(from)};
    int count = 2;
    // Begins at the first diagonal after the start: 0 gives 45, and 45 gives 135. Corners that
    // coincide with either end are left out, as they would make empty triangles. The limit of 7
    // keeps the last place for the end.
    for (float corner = std::floor((from - 45) / 90 + 1) * 90 + 45; corner < to - 0.001f && count < 7; corner += 90)
        if (corner > from + 0.001f)
            points[count++] = rim(corner);
    points[count++] = rim(to);

    // The page holds other drawings where the empty edges of this one were cut off.
    for (int i = 1; i + 1 < count; ++i) {
        // Each triangle is cut on its own, by four lines through the corners of the drawn part
        // with directions that point inwards. What lies wholly in the trimmed edge is left with
        // fewer than three corners.
        ConvexArea part{{points[0], points[i], points[i + 1]}, 3};
        part.Cut(drawn.Min(), {1, 0});
        part.Cut(drawn.Min(), {0, 1});
        part.Cut(drawn.Max(), {-1, 0});
        part.Cut(drawn.Max(), {0, -1});
        if (part.count < 3)
            continue;
        const auto [vertices, indices] = renderer.AddTriangles(state, part.count, (part.count - 2) * 3);
        for (int k = 0; k < part.count; ++k) {
            vertices[std::size_t(k)].position = place.Point(part.points[k]).XY();
            vertices[std::size_t(k)].uv = uvAt(part.points[k]);
            vertices[std::size_t(k)].color = packed;
        }
        // A fan around its first corner: five corners give 0 1 2, 0 2 3, 0 3 4.
        for (std::size_t k = 0; k < indices.size(); ++k)
            indices[k] = k % 3 == 0 ? 0 : std::uint32_t(k / 3 + k % 3);
    }
}

}  // namespace engine
