/*
 * Casts a row of rays down onto the yard to find the bodies on top, and publishes the yard's areas
 * through the game instance. OnStep only marks the hits as outdated; the first question after it
 * casts the rays, and later ones share that answer. EntityBuried combines the hits with the height
 * of the playable area.
 */
#include "game/yard/TopDogDetector.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/common/Locator.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

void TopDogDetector::OnCreate()
{
    // A second detector removes itself and leaves the first one's areas in place.
    if (instance_ && instance_ != this) {
        Object().Destroy();
        return;
    }
    instance_ = this;
    TellAreas();
}

Vector3 TopDogDetector::Origin() const
{
    return Object().Position() + offset;
}

void TopDogDetector::OnStep(float)
{
    outdated_ = true;
}

const std::vector<Ref<YardEntity>>& TopDogDetector::HitEntities() const
{
    if (!outdated_)
        return hitEntities_;
    outdated_ = false;
    hitEntities_.clear();
    const Vector2 origin = Origin().XY();
    const Vector2 right = (Object().Rotation() * Vector3{1, 0, 0}).XY();
    // Spread evenly around the origin: 5 rays over a width of 1.5 stand 0.375 apart, from -0.75 to
    // 0.75. A single ray gets 0, as the division would have no gap to share.
    const float spacing = resolution > 1 ? width / float(resolution - 1) : 0;
    for (int i = 0; i < resolution; ++i) {
        const Vector2 from = origin + right * (spacing * float(i) - width / 2);
        const auto hit = engine::Physics::Raycast(from, {0, -1}, rayLength, yardLayerMask);
        YardEntity* entity = hit ? hit.collider->Object().GetInParents<YardEntity>() : nullptr;
        // A wide body can be hit by several rays but is listed once.
        if (entity && std::ranges::find(hitEntities_, Ref<YardEntity>(entity)) == hitEntities_.end())
            hitEntities_.emplace_back(entity);
    }
    return hitEntities_;
}

void TopDogDetector::OnFrame(float)
{
    TellAreas();
}

void TopDogDetector::TellAreas()
{
    Scrumble::Instance().BucketTransform = bucketArea;
    Scrumble::Instance().DropTransform = dropArea;
    Scrumble::Instance().PlayableTransform = playableArea;
}

bool TopDogDetector::IsHit(const YardEntity& entity) const
{
    return std::ranges::any_of(HitEntities(), [&](const Ref<YardEntity>& hit) { return hit == &entity; });
}

bool TopDogDetector::EntityBuried(const YardEntity& entity)
{
    const TopDogDetector* detector = Instance();
    if (!detector)
        return false;
    const SceneObject* area = detector->playableArea.Get();
    // Both must hold: not above the area's height, and missed by every ray. Without an area the
    // rays alone decide.
    return (!area || entity.Object().Position().y <= area->Position().y) && !detector->IsHit(entity);
}

}  // namespace Scrumble
