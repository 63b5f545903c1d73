/*
 * Sizes the rays of a star to its new dog and writes the points above it, moved up where another
 * star's number is in the way.
 */
#include "game/yard/MergeStar.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"

namespace Scrumble {

void MergeStar::Fit(float diameter, int points)
{
    // Small dogs still get rays at a scale of 0.7.
    if (rays)
        rays->SetLocalScale(std::max(diameter, 0.7f));
    if (text)
        text->SetText(points > 0 ? "+" + std::to_string(points) : "");
    if (number)
        number->SetPosition(FreePlace(Object().Position() + Vector3{0, diameter / 2, 0}));
}

Vector3 MergeStar::FreePlace(Vector3 place) const
{
    constexpr float kWidth = 1.9f, kHeight = 0.75f;  // of a large number with three digits
    std::vector<Vector3> others;
    // Stars with an empty text cover nothing and are ignored.
    for (const MergeStar* star : World::Current().FindAll<MergeStar>())
        if (star != this && star->number && star->text && !star->text->GetText().empty())
            others.push_back(star->number->Position());
    // From the lowest up: above one there may be the next.
    std::ranges::sort(others, {}, &Vector3::y);
    // One pass is enough, since place only ever moves up and the list ascends. With numbers at 0.9
    // and 1.5 in the same column, a place at 1.0 goes to 1.65 and then to 2.25.
    for (const Vector3& other : others)
        if (std::abs(other.x - place.x) < kWidth && std::abs(other.y - place.y) < kHeight)
            place.y = other.y + kHeight;
    return place;
}

}  // namespace Scrumble
