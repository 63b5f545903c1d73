/*
 * Reports the room that children need in a row, for the layout that asks, and moves none of them.
 */
#include "look/helpers/ContentSizeHorizontalGroup.h"

#include <algorithm>

#include "engine/objects/RectTransform.h"

namespace Tamsel {

engine::SizeWish ContentSizeHorizontalGroup::Wish(int axis) const
{
    const auto children = Children();
    engine::SizeWish sum, widest;
    for (const engine::RectTransform* child : children) {
        const engine::SizeWish one = engine::Layout::Wish(child->Object(), axis);
        sum = {sum.minimum + one.minimum, sum.preferred + one.preferred, sum.flexible + one.flexible};
        widest = {std::max(widest.minimum, one.minimum), std::max(widest.preferred, one.preferred),
                  std::max(widest.flexible, one.flexible)};
    }
    engine::SizeWish wish = axis == 0 ? sum : widest;
    float extra = axis == 0 ? padding.left + padding.right : padding.top + padding.bottom;
    // Spacing lies only between children: three of width 20 with a spacing of 5 wish for 70 before
    // padding. The check also keeps the unsigned size from wrapping when there are none.
    if (axis == 0 && children.size() > 1)
        extra += spacing * float(children.size() - 1);
    // Padding and spacing are fixed lengths, so the flexible share stays as it is.
    wish.minimum += extra;
    wish.preferred += extra;
    return wish;
}

}  // namespace Tamsel
