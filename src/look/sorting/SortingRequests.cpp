/*
 * Turns the place of a group's root into depths or sorting orders for its objects. Two requests go
 * by the root's height and can step from object to object; the third gives one depth to all by
 * sibling index. Objects that are gone are skipped and use up no step.
 */
#include "look/sorting/SortingRequests.h"

#include "engine/objects/SceneObject.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/SpriteRenderer.h"

namespace Tamsel {
namespace {

using engine::SceneObject;

/// Heights become depths at this rate.
constexpr float kDepthPerUnit = 0.1f;

void SetZ(SceneObject& object, float z)
{
    const engine::Vector3 place = object.Position();
    object.SetPosition({place.x, place.y, z});
}

}  // namespace

SortingData::SortingData(SceneObject* transform, std::vector<engine::Ref<SceneObject>> objects)
    : transform_(transform), objects_(std::move(objects))
{
}

void SortingRequestZDepth::UpdateRenderers(const ISortingData& data) const
{
    const SceneObject* root = data.Transform();
    const engine::Vector3 place = root ? root->Position() : engine::Vector3();
    // A root at y 20 and z 1 with offset 0 gives 2 + 1 = 3; with 0.5 per item the next object gets
    // 3.5.
    float z = kDepthPerUnit * place.y + (AddParentZ ? place.z : 0) + offset;
    for (const auto& object : data.SortedObjects()) {
        if (!object)
            continue;
        SetZ(*object, z);
        z += offsetPerItem;
    }
}

void SortingRequestSortingOrder::UpdateRenderers(const ISortingData& data) const
{
    // Without a root the group lies at height 0.
    const SceneObject* root = data.Transform();
    // The sign puts higher roots behind lower ones. The cast drops the fraction: y 2.57 times 10
    // gives 25, so the order is -25.
    int order = root ? -int(root->Position().y * yPositionMultiplier) : 0;
    for (const auto& object : data.SortedObjects()) {
        if (!object)
            continue;
        if (auto* picture = object->Get<engine::SpriteRenderer>())
            picture->sortingOrder = order;
        if (auto* line = object->Get<engine::LineRenderer>())
            line->sortingOrder = order;
        // An object with neither a picture nor a line still takes a step.
        order += offsetPerItem;
    }
}

void SortingRequestPerHeirarchyItem::UpdateRenderers(const ISortingData& data) const
{
    const SceneObject* root = data.Transform();
    // Offset 1, 2 per item and sibling index 3 give 1 + 2 * 0.3 = 1.6.
    const float z = offset + offsetPerItem * (kDepthPerUnit * float(root ? root->SiblingIndex() : 0));
    for (const auto& object : data.SortedObjects())
        if (object)
            SetZ(*object, z);
}

}  // namespace Tamsel
