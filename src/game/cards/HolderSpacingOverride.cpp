/*
 * Works out the gaps between a holder's cards from the room inside the layout's padding and the
 * size of one card. UpdateBehaviour hands the holder's own rectangle to UpdateSpacingForRect,
 * which writes the result into the layout group. A line gets a single gap, while a grid first
 * tries row counts until one keeps its cards far enough apart. SpacingX and SpacingY stand apart
 * from this and read fixed tables.
 */
#include "game/cards/HolderSpacingOverride.h"

#include <algorithm>

#include "engine/interface/Layout.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"

namespace Scrumble {
namespace {

// Rounds up, for a value of 0 or more and a positive divisor: 10 cards by 3 rows give 12 / 3 = 4
// columns.
int DivideUp(int value, int by)
{
    return (value + by - 1) / by;
}

/// Of the first child that has a size at all.
float ChildLength(const engine::LayoutGroup& layout, int axis)
{
    const auto along = [axis](Vector2 v) { return axis == 0 ? v.x : v.y; };
    const SceneObject& parent = layout.Object();
    for (int i = 0; i < parent.ChildCount(); ++i) {
        const SceneObject& child = parent.Child(i);
        if (!child.Rect() || !child.IsActive())
            continue;
        // A preferred size goes before the size the child has now; a child with neither is passed
        // over for the next one.
        if (const auto* element = child.Get<engine::LayoutElement>(); element && along(element->preferred) > 0)
            return along(element->preferred);
        if (along(child.Rect()->Size()) > 0)
            return along(child.Rect()->Size());
    }
    const auto* grid = dynamic_cast<const engine::GridLayout*>(&layout);
    return grid ? along(grid->cellSize) : 0;
}

// Clamps the index at both ends, so with the ten default X values 12 gives -144 and -1 gives 12.
// The list needs at least one value.
float AtOrLast(const std::vector<float>& values, int index)
{
    return values[std::min(std::size_t(std::max(index, 0)), values.size() - 1)];
}

}  // namespace

void HolderSpacingOverride::UpdateBehaviour(Holder& holder)
{
    UpdateSpacingForRect(holder.Object().Rect(), &holder, minimumRows, maximumRows);
}

void HolderSpacingOverride::UpdateSpacingForRect(engine::RectTransform* container, Holder* holder, int minGridRows,
                                                 int maxGridRows)
{
    if (!container || !holder)
        return;
    if (!layoutGroup)
        layoutGroup = holder->Object().Get<engine::LayoutGroup>();
    if (!layoutGroup)
        return;

    const int count = holder->HandCount();
    const engine::LayoutGroup::Padding& padding = layoutGroup->padding;
    const Vector2 room = container->Size() - Vector2{padding.left + padding.right, padding.top + padding.bottom};

    if (auto* line = dynamic_cast<engine::LinearLayout*>(layoutGroup.Get())) {
        const float length = line->vertical ? room.y : room.x;
        // There is one gap fewer than cards. Six cards of 100 in a length of 500 give (500 - 600)
        // / 5 = -20, an overlap; unlike in a grid, nothing limits it.
        line->spacing =
            count < 2 ? 0 : (length - ChildLength(*line, line->vertical ? 1 : 0) * float(count)) / float(count - 1);
        return;
    }
    auto* grid = dynamic_cast<engine::GridLayout*>(layoutGroup.Get());
    if (!grid)
        return;

    const Vector2 card{ChildLength(*grid, 0), ChildLength(*grid, 1)};
    const auto spacingWith = [&](int rows) {
        const int columns = DivideUp(count, std::max(rows, 1));
        return Vector2{columns < 2 ? 0 : (room.x - card.x * float(columns)) / float(columns - 1),
                       rows < 2 ? 0 : (room.y - card.y * float(rows)) / float(rows - 1)};
    };
    const auto fits = [&](int rows) {
        const Vector2 spacing = spacingWith(rows);
        return spacing.x >= overlapThresholdMin.x && spacing.y >= overlapThresholdMin.y;
    };

    minGridRows = std::max(minGridRows, 1);
    const int most = std::max(maxGridRows, minGridRows);
    // With 40 cards and 32 to a row this is 2. It can exceed most: 300 cards need 10 rows where
    // only 8 are wanted.
    const int fewest = std::max(DivideUp(count, std::max(maxCardPerRow, 1)), minGridRows);
    int rows;
    // Both searches take the first row count that fits, starting from the preferred end. If none
    // does they return to that end, and the clamp below then limits the spacing.
    if (gridPreference == GridPreference::PreferRows) {
        for (rows = most; rows >= fewest && !fits(rows);)
            --rows;
        if (rows < fewest)
            rows = most;
    } else {
        for (rows = fewest; rows <= most && !fits(rows);)
            ++rows;
        if (rows > most)
            rows = fewest;
    }

    const Vector2 spacing = spacingWith(rows);
    grid->cellSize = card;
    grid->rows = rows;
    grid->columns = 0;
    // With the default limits a gap of -60 becomes -40 and one of 25 becomes 10, so a grid may run
    // over its rectangle or leave some of it free.
    grid->spacing = {std::min(std::max(spacing.x, overlapThresholdMin.x), paddingMax.x),
                     std::min(std::max(spacing.y, overlapThresholdMin.y), paddingMax.y)};
}

float HolderSpacingOverride::SpacingX(int handCount) const
{
    return AtOrLast(cardSpacingXValues, handCount);
}

float HolderSpacingOverride::SpacingY(int index) const
{
    return AtOrLast(cardSpacingYValues, index);
}

}  // namespace Scrumble
