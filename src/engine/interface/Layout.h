#pragma once

#include "engine/base/Math.h"
#include "engine/objects/Component.h"

namespace engine {

class RectTransform;

/// What an element asks for along one axis (0 horizontal, 1 vertical).
struct SizeWish {
    float minimum = 0;
    float preferred = 0;
    float flexible = 0;  ///< its share of the room left over
};

/// Wishes set by hand. Negative values leave the wish to the other components of the object.
class LayoutElement : public Component {
public:
    Vector2 minimum{-1, -1}, preferred{-1, -1}, flexible{-1, -1};
    bool ignoreLayout = false;
};

/// Places the children of its object whenever one of them, or the room for them, changed.
class LayoutGroup : public Component {
public:
    struct Padding {
        float left = 0, right = 0, top = 0, bottom = 0;
    };
    Padding padding;
    Vector2 alignment{0, 1};  ///< 0, 0 is the lower left corner

    virtual SizeWish Wish(int axis) const = 0;
    virtual void Arrange() = 0;

protected:
    std::vector<RectTransform*> Children() const;
    static void Place(RectTransform& child, const Rect& parent, Vector2 upperLeft, Vector2 size);
};

/// A row or a column.
class LinearLayout : public LayoutGroup {
public:
    explicit LinearLayout(bool vertical = false) : vertical(vertical) {}

    bool vertical;
    float spacing = 0;                                 ///< negative ones make children overlap
    bool controlWidth = false, controlHeight = false;  ///< gives children the size they wish for
    bool expandWidth = false, expandHeight = false;    ///< shares out the room left over
    bool reversed = false;

    SizeWish Wish(int axis) const override;
    void Arrange() override;
};

class GridLayout : public LayoutGroup {
public:
    Vector2 cellSize{100, 100};
    Vector2 spacing;
    int columns = 0;  ///< 0: as many as fit
    int rows = 0;     ///< above 0 it fills column by column, so many in each

    SizeWish Wish(int axis) const override;
    void Arrange() override;

private:
    Vector2 Cells(int count, float width) const;
};

/// Makes its object as big as its content.
class FitToContent : public Component {
public:
    bool width = true, height = true;
};

class Layout {
public:
    /// Of an object's text, picture, layout group and `LayoutElement` together.
    static SizeWish Wish(const SceneObject& object, int axis);
    /// Arranges the tree below an object now, inactive children of it included: for who needs sizes in this very call.
    static void Rebuild(SceneObject& object);
    /// What the engine does once a frame: arranges what changed.
    static void Update();
};

}  // namespace engine
