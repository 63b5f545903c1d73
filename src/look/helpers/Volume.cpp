/*
 * Draws random places inside a collider by trying points in its bounding box until one lies within
 * the outline. The collider is looked up on creation, and again on switching if it is unset.
 */
#include "look/helpers/Volume.h"

#include "engine/base/Random.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"

namespace Tamsel {

engine::Vector2 RandomBoundsPoint(const engine::Collider& collider, int maxAttempts)
{
    const engine::Rect area = collider.Bounds();
    for (int attempt = 0; attempt < maxAttempts; ++attempt) {
        const float x = engine::Sparkle::RandomFloat(area.XMin(), area.XMax());
        const float y = engine::Sparkle::RandomFloat(area.YMin(), area.YMax());
        if (collider.Contains({x, y}))
            return {x, y};
    }
    // For a ring or another hollow outline, this middle may lie outside it.
    return area.Center();
}

void Volume::OnCreate()
{
    if (!bounds)
        bounds = Object().GetInChildren<engine::Collider>();
}

engine::Vector3 Volume::GetPositionInVolume() const
{
    return bounds ? engine::Vector3(RandomBoundsPoint(*bounds, 100)) : Object().Position();
}

void Volume::SetActive(std::optional<bool> active)
{
    OnCreate();
    // Without a value, the collider switches to its opposite state.
    if (bounds)
        bounds->SetEnabled(active.value_or(!bounds->IsEnabled()));
}

}  // namespace Tamsel
