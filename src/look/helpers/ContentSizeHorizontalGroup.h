#pragma once

#include "engine/interface/Layout.h"

namespace Tamsel {

/// As wide as its children side by side and as high as the highest one, for whoever fits to it. The children stay where
/// they are.
class ContentSizeHorizontalGroup final : public engine::LayoutGroup {
public:
    float spacing = 0;

    engine::SizeWish Wish(int axis) const override;
    void Arrange() override {}
};

}  // namespace Tamsel
