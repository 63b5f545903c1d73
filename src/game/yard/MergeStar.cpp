#include "game/yard/MergeStar.h"

#include <algorithm>

#include "engine/interface/Graphic.h"
#include "engine/objects/SceneObject.h"

namespace Scrumble {

void MergeStar::Fit(float diameter, int points)
{
    if (rays)
        rays->SetLocalScale(std::max(diameter, 0.7f));
    if (number)
        number->SetPosition(Object().Position() + Vector3{0, diameter / 2, 0});
    if (text)
        text->SetText(points > 0 ? "+" + std::to_string(points) : "");
}

}  // namespace Scrumble
