#pragma once

#include <vector>

#include "game/cards/Holder.h"

namespace engine {
class LayoutGroup;
class RectTransform;
}  // namespace engine

namespace Scrumble {

/// Spaces the cards of a holder so that they fill its rectangle. In a line they overlap when there are too many; a grid
/// also chooses its number of rows.
class HolderSpacingOverride final : public engine::Component, public IHolderBehaviour {
public:
    enum class GridPreference { PreferColumns = 0, PreferRows = 1 };

    Ref<engine::LayoutGroup> layoutGroup;  ///< none: the one beside the holder
    std::vector<float> cardSpacingXValues{12, 12, 12, 12, -48, -86, -111, -122, -133, -144};
    std::vector<float> cardSpacingYValues{0, -100, -150, -170};
    int maxCardPerRow = 32;
    int minimumRows = 2;
    int maximumRows = 8;
    Vector2 overlapThresholdMin{-40, 0};  ///< cards of a grid come no closer
    Vector2 paddingMax{10, 10};           ///< and stand no further apart
    GridPreference gridPreference = GridPreference::PreferColumns;

    void UpdateBehaviour(Holder& holder) override;
    void UpdateSpacingForRect(engine::RectTransform* container, Holder* holder, int minGridRows, int maxGridRows);
    float SpacingX(int handCount) const;
    float SpacingY(int index) const;
};

}  // namespace Scrumble
