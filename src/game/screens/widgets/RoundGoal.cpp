/*
 * Writes the shared number named by currentLargestDogGoal into its object's text, at the start and
 * at changes; without a text nothing is shown.
 */
#include "game/screens/widgets/RoundGoal.h"

#include "engine/objects/SceneObject.h"
#include "game/common/SharedVariables.h"

namespace Scrumble {

void RoundGoal::OnStart()
{
    textMesh_ = Object().Get<engine::Text>();
    Shared<int>& goal = SharedVariables::Int(currentLargestDogGoal);
    Listen(goal, &RoundGoal::UpdateTextMesh);
    UpdateTextMesh(goal);
}

void RoundGoal::UpdateTextMesh(int value)
{
    if (textMesh_)
        textMesh_->SetText("goal dog size:" + std::to_string(value));
}

}  // namespace Scrumble
