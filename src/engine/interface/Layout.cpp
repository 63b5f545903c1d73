/*
 * Works out how much room interface objects ask for and places the children of layout groups in
 * it. A change of size or of wishes alters an object's signature, and the update then arranges its
 * group anew; a rebuild does so at once without asking the signature. Both go from the children
 * up, since a group's wish is made of the wishes below it. Fitting an object to its content comes
 * before arranging it, so that the group divides the final size.
 */
#include "engine/interface/Layout.h"

#include <algorithm>
#include <functional>
#include <unordered_map>

#include "engine/interface/Graphic.h"
#include "engine/objects/RectTransform.h"
#include "engine/view/Walk.h"

namespace engine {

namespace {

float Axis(Vector2 v, int axis)
{
    return axis == 0 ? v.x : v.y;
}

/// What a group's arrangement depends on; a change of it calls for a new one. Moving a child by hand does not.
std::size_t Signature(const SceneObject& object)
{
    std::size_t hash = 17;
    const auto mix = [&](float value) { hash = hash * 1000003 ^ std::hash<float>{}(value); };
    const Vector2 own = object.Rect()->Size();
    mix(own.x);
    mix(own.y);
    for (int i = 0; i < object.ChildCount(); ++i) {
        const SceneObject& child = object.Child(i);
        if (!child.IsActiveSelf() || !child.Rect())
            continue;
        // With the id in it, two children of equal size that trade places still change the result,
        // because the mixing depends on order.
        mix(float(child.Id()));
        const Vector2 size = child.Rect()->Size();
        mix(size.x);
        mix(size.y);
        for (int axis = 0; axis < 2; ++axis) {
            const SizeWish wish = Layout::Wish(child, axis);
            mix(wish.preferred);
            mix(wish.flexible);
        }
    }
    return hash;
}

// An object not yet in the map gets the entry 0, so its first pass normally arranges it.
std::unordered_map<int, std::size_t>& Arranged()
{
    static std::unordered_map<int, std::size_t> signatures;  // by the id of the object
    return signatures;
}

// Fits the object to its content and then lets its group place the children. Without `always` the
// group is skipped while its signature is the same as after the last time; the fitting is done in
// either case.
void Arrange(SceneObject& object, bool always)
{
    if (!object.Rect())
        return;
    LayoutGroup* group = object.Get<LayoutGroup>();
    FitToContent* fit = object.Get<FitToContent>();
    if (!group && !fit)
        return;
    // Width goes before height: the height wish of a text is taken at the width the object has by
    // then, so the other order would measure the lines at the old width.
    if (fit && fit->IsEnabled()) {
        if (fit->width)
            object.Rect()->SetWidth(Layout::Wish(object, 0).preferred);
        if (fit->height)
            object.Rect()->SetHeight(Layout::Wish(object, 1).preferred);
    }
    if (!group || !group->IsEnabled())
        return;
    // Taken after the fitting, because the object's own size is part of it.
    const std::size_t signature = Signature(object);
    std::size_t& last = Arranged()[object.Id()];
    if (!always && last == signature)
        return;
    group->Arrange();
    last = Signature(object);  // arranging may have resized the children
}

}  // namespace

// One component gives the base wish: a group goes before a text, a text before a simple picture.
// An enabled `LayoutElement` then overrides single values, where 0 counts as a set value and only
// negative ones are passed over.
SizeWish Layout::Wish(const SceneObject& object, int axis)
{
    SizeWish wish;
    const RectTransform* rect = object.Rect();
    if (const LayoutGroup* group = object.Get<LayoutGroup>()) {
        wish = group->Wish(axis);
    } else if (const Text* text = object.Get<Text>()) {
        wish.preferred = axis == 0 ? text->PreferredSize().x : text->PreferredSize(rect ? rect->Width() : 0).y;
    } else if (const Image* image = object.Get<Image>(); image && image->sprite && image->kind == Image::Kind::Simple) {
        wish.preferred = Axis(image->sprite->NativeSize(), axis);
    }
    if (const LayoutElement* element = object.Get<LayoutElement>(); element && element->IsEnabled()) {
        if (Axis(element->minimum, axis) >= 0)
            wish.minimum = Axis(element->minimum, axis);
        if (Axis(element->preferred, axis) >= 0)
            wish.preferred = Axis(element->preferred, axis);
        if (Axis(element->flexible, axis) >= 0)
            wish.flexible = Axis(element->flexible, axis);
    }
    // A minimum of 50 with a preferred size of 30 gives a preferred size of 50, so callers may use
    // the preferred size alone.
    wish.preferred = std::max(wish.preferred, wish.minimum);
    return wish;
}

void Layout::Rebuild(SceneObject& object)
{
    // Wishes grow upwards and room is handed down, so children come first and then once more after their parent.
    for (int i = 0; i < object.ChildCount(); ++i)
        Rebuild(object.Child(i));
    // Passes true so that a matching signature can't skip the work; the caller reads the sizes
    // right afterwards.
    Arrange(object, true);
    for (int i = 0; i < object.ChildCount(); ++i)
        Arrange(object.Child(i), true);
}

void Layout::Update()
{
    // Children first, as above; what they change reaches their parents in the same pass.
    const auto update = [](auto& self, SceneObject& object) -> void {
        // An inactive object ends the walk here, so nothing below it is arranged until it is
        // active again.
        if (!object.IsActive())
            return;
        for (int i = 0; i < object.ChildCount(); ++i)
            self(self, object.Child(i));
        Arrange(object, false);
    };
    World& world = World::Current();
    for (const Scene* scene : {&world.ActiveScene(), &world.LastingScene()})
        for (const auto& root : scene->Roots())
            update(update, *root);
    // Clearing forgets the living objects too. They find 0 as their last signature in the next
    // pass and are arranged once more, which costs time but loses nothing.
    if (Arranged().size() > 4096)
        Arranged().clear();  // ids of objects long gone
}

std::vector<RectTransform*> LayoutGroup::Children() const
{
    std::vector<RectTransform*> children;
    for (int i = 0; i < Object().ChildCount(); ++i) {
        const SceneObject& child = Object().Child(i);
        const LayoutElement* element = child.Get<LayoutElement>();
        if (child.IsActiveSelf() && child.Rect() && !(element && element->ignoreLayout))
            children.push_back(child.Rect());
    }
    return children;
}

// `upperLeft` is in the local coordinates of the parent, with y upwards, while the position is
// that of the child's pivot from the parent's upper left corner. With a parent starting at x -100,
// a corner at -90, a width of 40 and a pivot of 0.5, x becomes 10 + 20 = 30.
void LayoutGroup::Place(RectTransform& child, const Rect& parent, Vector2 upperLeft, Vector2 size)
{
    child.SetAnchors({0, 1});
    child.SetSizeDelta(size);
    child.SetAnchoredPosition({upperLeft.x - parent.x + child.Pivot().x * size.x,
                               upperLeft.y - parent.YMax() - (1 - child.Pivot().y) * size.y});
}

// Along its direction the wishes add up, across it the biggest one counts. A row of children
// preferring 30 and 50, with spacing 10 and padding 5 on each side, prefers 30 + 50 + 10 + 10 =
// 100.
SizeWish LinearLayout::Wish(int axis) const
{
    const bool along = (axis == 1) == vertical;
    const bool controls = axis == 0 ? controlWidth : controlHeight;
    const float margins = axis == 0 ? padding.left + padding.right : padding.top + padding.bottom;
    SizeWish sum;
    int count = 0;
    for (const RectTransform* child : Children()) {
        SizeWish wish = Layout::Wish(child->Object(), axis);
        // A child whose size isn't controlled keeps the one it has, so that is its minimum and
        // preferred size at once and it takes no share of the rest.
        if (!controls)
            wish = {Axis(child->Size(), axis), Axis(child->Size(), axis), 0};
        if (along) {
            sum.minimum += wish.minimum;
            sum.preferred += wish.preferred;
            sum.flexible += wish.flexible;
        } else {
            sum.minimum = std::max(sum.minimum, wish.minimum);
            sum.preferred = std::max(sum.preferred, wish.preferred);
            sum.flexible = std::max(sum.flexible, wish.flexible);
        }
        ++count;
    }
    const float gaps = along ? spacing * float(std::max(0, count - 1)) : 0;
    sum.minimum += gaps + margins;
    sum.preferred += gaps + margins;
    return sum;
}

// First gives each child its preferred size, then hands out what is left of the room, and only
// then places them one after another from the upper left. Children that need more than the room
// aren't shrunk along the direction.
void LinearLayout::Arrange()
{
    std::vector<RectTransform*> children = Children();
    if (reversed)
        std::reverse(children.begin(), children.end());
    const Rect own = Object().Rect()->LocalRect();
    const Vector2 room{own.width - padding.left - padding.right, own.height - padding.top - padding.bottom};
    const int along = vertical ? 1 : 0;

    std::vector<Vector2> sizes;
    std::vector<float> flexible;
    float used = spacing * float(std::max(0, int(children.size()) - 1)), shares = 0;
    for (const RectTransform* child : children) {
        Vector2 size = child->Size();
        for (int axis = 0; axis < 2; ++axis) {
            const bool controls = axis == 0 ? controlWidth : controlHeight;
            const bool expands = axis == 0 ? expandWidth : expandHeight;
            if (!controls)
                continue;
            const SizeWish wish = Layout::Wish(child->Object(), axis);
            float value = wish.preferred;
            // Across the direction a child fills the room if it expands or is flexible; otherwise
            // it gets what it prefers, cut to the room.
            if (axis != along)
                value = expands || wish.flexible > 0 ? Axis(room, axis) : std::min(value, Axis(room, axis));
            (axis == 0 ? size.x : size.y) = value;
        }
        const bool grows = vertical ? controlHeight : controlWidth;
        const SizeWish wish = Layout::Wish(child->Object(), along);
        // Expanding counts as a share of at least 1. Only controlled children have a share, as the
        // others must keep their size.
        flexible.push_back(grows ? std::max(wish.flexible, (vertical ? expandHeight : expandWidth) ? 1.0f : 0.0f) : 0);
        shares += flexible.back();
        used += Axis(size, along);
        sizes.push_back(size);
    }
    float left = Axis(room, along) - used;
    // With a room of 300, children of 50 and 100 and spacing 10, 140 is left; equal shares make
    // them 120 and 170. Nothing remains for the alignment afterwards, hence the zero.
    if (shares > 0 && left > 0) {
        for (std::size_t i = 0; i < sizes.size(); ++i)
            (vertical ? sizes[i].y : sizes[i].x) += left * flexible[i] / shares;
        left = 0;
    }
    // Children that keep their size but share the room stand in the middle of equal parts.
    const bool spread = (vertical ? expandHeight && !controlHeight : expandWidth && !controlWidth) && left > 0;
    // With 60 left and three children each gets 20 more, half of it before the child and half
    // after.
    const float extra = spread && !children.empty() ? left / float(children.size()) : 0;
    float x = own.x + padding.left, y = own.YMax() - padding.top;
    // A negative rest shifts the start the other way: at an alignment of 0.5 children that are too
    // long stick out equally at both ends.
    if (!spread) {
        x += vertical ? 0 : left * alignment.x;
        y -= vertical ? left * (1 - alignment.y) : 0;
    }
    for (std::size_t i = 0; i < children.size(); ++i) {
        Vector2 corner{x, y};
        if (vertical) {
            corner.x += (room.x - sizes[i].x) * alignment.x;
            corner.y -= extra / 2;
            y -= sizes[i].y + extra + spacing;
        } else {
            corner.x += extra / 2;
            corner.y -= (room.y - sizes[i].y) * (1 - alignment.y);
            x += sizes[i].x + extra + spacing;
        }
        Place(*children[i], own, corner, sizes[i]);
    }
}

// Gives columns in x and rows in y. With `rows` set to 3, seven children need 3 columns; without
// it the columns are set or follow from the width.
Vector2 GridLayout::Cells(int count, float width) const
{
    if (rows > 0)
        return {std::ceil(float(count) / float(rows)), float(std::min(rows, count))};
    int across = columns;
    // The last cell has no gap after it, so one spacing is added to the width: 320 with cells of
    // 100 and gaps of 10 gives 330 / 110 = 3. The small extra keeps rounding from losing a column
    // that just fits.
    if (across <= 0)
        across =
            std::max(1, int((width - padding.left - padding.right + spacing.x + 0.001f) / (cellSize.x + spacing.x)));
    // Never wider than there are children, so that a short single row is aligned by its real
    // width, and at least one column even when empty.
    return {float(std::min(across, std::max(count, 1))), std::ceil(float(count) / float(across))};
}

// Cells have a fixed size, so minimum and preferred are the same. If the columns follow from the
// width, the answer depends on the width the object has now.
SizeWish GridLayout::Wish(int axis) const
{
    const Vector2 cells = Cells(int(Children().size()), Object().Rect()->Width());
    const float count = Axis(cells, axis);
    const float margins = axis == 0 ? padding.left + padding.right : padding.top + padding.bottom;
    const float size = margins + count * Axis(cellSize, axis) + std::max(0.0f, count - 1) * Axis(spacing, axis);
    return {size, size, 0};
}

void GridLayout::Arrange()
{
    const std::vector<RectTransform*> children = Children();
    const Rect own = Object().Rect()->LocalRect();
    const Vector2 cells = Cells(int(children.size()), own.width);
    // Each cell is counted with a gap, and the one after the last is taken off again. Alignment
    // moves this whole block, so an incomplete last row still starts at its left edge.
    const Vector2 used{cells.x * (cellSize.x + spacing.x) - spacing.x, cells.y * (cellSize.y + spacing.y) - spacing.y};
    const float left = own.x + padding.left + (own.width - padding.left - padding.right - used.x) * alignment.x;
    const float top =
        own.YMax() - padding.top - (own.height - padding.top - padding.bottom - used.y) * (1 - alignment.y);
    for (std::size_t i = 0; i < children.size(); ++i) {
        // Child 5 stands in column 1, row 2 when `rows` is 3, but in column 2, row 1 when there
        // are 3 columns.
        const int column = rows > 0 ? int(i) / rows : int(i) % int(cells.x);
        const int row = rows > 0 ? int(i) % rows : int(i) / int(cells.x);
        Place(*children[i], own,
              {left + float(column) * (cellSize.x + spacing.x), top - float(row) * (cellSize.y + spacing.y)}, cellSize);
    }
}

}  // namespace engine
