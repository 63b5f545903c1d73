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
    constexpr Vector2 kDirections[] = {{-1, 0}, {0, 1}, {1, 0}, {0, -1}};  // as in `MoveDirection`
    for (std::size_t i = 0; i < initialNavigation_.size(); ++i)
        selectable_->neighbours[i] =
            force || !initialNavigation_[i] ? selectable_->FindTowards(kDirections[i]) : initialNavigation_[i].Get();
}

}  // namespace Scrumble
