/*
 * Measures interface elements in pixels, in the world or in their parent's space, and cuts,
 * samples and clamps plain rectangles. Horizontal and vertical versions mirror each other.
 * Rectangles come in by value, so the caller's stay as they are; further results go out through
 * `rest` and `bestDistance`.
 */
#include "foundation/helpers/RectExtensions.h"

#include <limits>
#include <vector>

#include "engine/interface/Canvas.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/Screen.h"
#include "foundation/chance/RandomSource.h"

namespace Tamsel {

using engine::Rect;
using engine::RectTransform;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float kUnitsOfHeight = 1080;  // the canvas fills the height of the screen with as many

}  // namespace

engine::Canvas* RectExtensions::GetCanvas(const RectTransform& element)
{
    return element.Object().GetInParents<engine::Canvas>(true);
}

float RectExtensions::GetWidth(const RectTransform& element)
{
    // SizeDelta is scaled by the height even for a width, since the canvas units are tied to the
    // height. On 3840 by 2160 pixels, anchors from 0 to 1 with a SizeDelta of -100 give 3840 - 200
    // = 3640.
    return (element.AnchorMax().x - element.AnchorMin().x) * float(engine::Screen::Width()) +
           element.SizeDelta().x * float(engine::Screen::Height()) / kUnitsOfHeight;
}

float RectExtensions::GetHeight(const RectTransform& element)
{
    return (element.AnchorMax().y - element.AnchorMin().y) * float(engine::Screen::Height()) +
           element.SizeDelta().y * float(engine::Screen::Height()) / kUnitsOfHeight;
}

Vector2 RectExtensions::RealSize(const RectTransform& element)
{
    return {GetHeight(element), GetWidth(element)};
}

Rect RectExtensions::GetWorldRect(const RectTransform& element)
{
    return element.WorldBounds();
}

Rect RectExtensions::GetLocalRect(const RectTransform& element)
{
    const Rect world = GetWorldRect(element);
    const engine::SceneObject* parent = element.Object().Parent();
    if (!parent)
        return world;
    return Rect::MinMax(parent->ToLocal(world.Min()).XY(), parent->ToLocal(world.Max()).XY());
}

bool RectExtensions::IsFullyContained(const RectTransform& child, const RectTransform& parent)
{
    // Rectangles are convex, so with the corners inside, all between them is inside too.
    for (const Vector3 corner : child.WorldCorners())
        if (!parent.ContainsWorldPoint(corner))
            return false;
    return true;
}

Rect RectExtensions::SplitRectV(Rect rect, int many, int start, int length)
{
    // A height of 100 in 4 slices, with start 1 and length 2, gives a part 50 high that begins 25
    // above the lower edge.
    const float unit = rect.height / float(many);
    return {rect.x, rect.y + unit * float(start), rect.width, unit * float(length)};
}

Rect RectExtensions::SplitRectH(Rect rect, int many, int start, int length)
{
    const float unit = rect.width / float(many);
    return {rect.x + unit * float(start), rect.y, unit * float(length), rect.height};
}

Rect RectExtensions::SnipRectH(Rect rect, float range, Rect* rest)
{
    // These values serve a range of 0: the remainder is then empty and lies at the right edge.
    Rect strip = rect, remainder{rect.XMax(), rect.y, 0, rect.height};
    if (range > 0) {
        strip.width = range;
        remainder = {rect.x + range, rect.y, rect.width - range, rect.height};
    } else if (range < 0) {
        // For x from 0 to 100 and a range of -30, the strip runs from 70 to 100 and the remainder
        // from 0 to 70.
        strip = {rect.XMax() + range, rect.y, -range, rect.height};
        remainder = {rect.x, rect.y, rect.width + range, rect.height};
    }
    if (rest)
        *rest = remainder;
    return strip;
}

Rect RectExtensions::SnipRectV(Rect rect, float range, Rect* rest)
{
    // Exchanging the axes makes the lower edge the left one. Doing it twice restores a rectangle,
    // so the same step brings both results back.
    const auto turn = [](Rect r) { return Rect{r.y, r.x, r.height, r.width}; };
    const Rect strip = turn(SnipRectH(turn(rect), range, rest));
    if (rest)
        *rest = turn(*rest);
    return strip;
}

Vector2 RectExtensions::FindSeparatedPoint(Rect bounds, std::span<const Vector2> existing, float& bestDistance,
                                           float step, float edgeBuffer)
{
    std::vector<Vector2> candidates;
    // `step` must be above 0, as nothing else moves the loops on. A margin of more than half a
    // side leaves no candidates.
    for (float u = edgeBuffer; u <= bounds.width - edgeBuffer; u += step)
        for (float v = edgeBuffer; v <= bounds.height - edgeBuffer; v += step)
            candidates.push_back(bounds.Min() + Vector2{u, v});
    // Among equally good ones the first one wins, so their order is left to chance.
    RandomSource random;
    // Going down from the end, each place swaps with one at or before it, so a candidate may also
    // stay where it is.
    for (std::size_t n = candidates.size(); n > 1; --n)
        std::swap(candidates[n - 1], candidates[std::size_t(random.Next(int(n)))]);

    // Without candidates this value and the centre remain. Without existing points each candidate
    // scores the float maximum, so the first in the shuffled order wins.
    bestDistance = std::numeric_limits<float>::lowest();
    Vector2 best = bounds.Center();
    for (const Vector2 candidate : candidates) {
        float nearest = std::numeric_limits<float>::max();
        for (const Vector2 other : existing)
            nearest = std::min(nearest, Distance(candidate, other));
        if (nearest > bestDistance) {
            bestDistance = nearest;
            best = candidate;
        }
    }
    return best;
}

Vector2 RectExtensions::ClosestEdgePoint(Rect box, Vector2 point)
{
    // The lower left corner is repeated so that the fourth edge closes the loop. The order is
    // left, top, right, bottom, and on a tie the earlier edge wins.
    const Vector2 corners[] = {box.Min(), {box.x, box.YMax()}, box.Max(), {box.XMax(), box.y}, box.Min()};
    Vector2 best;
    float bestSquared = std::numeric_limits<float>::max();
    for (int i = 0; i < 4; ++i) {
        const Vector2 way = corners[i + 1] - corners[i];
        const float length = way.LengthSquared();
        // The share of the edge at which the point's perpendicular meets it, held between its
        // ends. An edge without length uses its start, which avoids dividing by 0. In a box from
        // 0, 0 to 10, 10 the point 3, 4 ends up at 0, 4 on the left edge.
        const float t = length > 0 ? engine::Clamp01(Dot(way, point - corners[i]) / length) : 0;
        const Vector2 candidate = corners[i] + way * t;
        const float squared = (candidate - point).LengthSquared();
        if (squared < bestSquared) {
            bestSquared = squared;
            best = candidate;
        }
    }
    return best;
}

Vector2 RectExtensions::Clamp(Vector2 point, Rect rect)
{
    return {point.x < rect.x ? rect.x : std::min(point.x, rect.XMax()),
            point.y < rect.y ? rect.y : std::min(point.y, rect.YMax())};
}

}  // namespace Tamsel
