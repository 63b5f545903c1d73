/*
 * Fills the gaps in a Selectable's explicit navigation. OnCreate copies the neighbours set by hand
 * before the first update overwrites them, and later updates start again from that copy.
 */
#include "game/screens/widgets/FillEmptyNavigation.h"

#include "engine/objects/SceneObject.h"

namespace Scrumble {

void FillEmptyNavigation::OnCreate()
{
    selectable_ = Object().Get<engine::Selectable>();
    if (selectable_)
        initialNavigation_ = selectable_->neighbours;
    UpdateNavigation();
}

void FillEmptyNavigation::OnEnable()
{
    if (updateOnEnable)
        UpdateNavigation();
}

void FillEmptyNavigation::UpdateNavigation(bool force)
{
    if (!selectable_ || selectable_->navigation != engine::Selectable::Navigation::Explicit)
        return;
    for (std::size_t i = 0; i < initialNavigation_.size(); ++i) {
        // Putting the slot back first keeps a neighbour found earlier from passing as one set by
        // hand.
        selectable_->neighbours[i] = force ? nullptr : initialNavigation_[i].Get();
        selectable_->neighbours[i] = selectable_->FindNeighbour(engine::MoveDirection(i));
    }
}

}  // namespace Scrumble
