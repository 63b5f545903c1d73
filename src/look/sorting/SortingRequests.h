#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Tracked.h"
#include "foundation/ISerializableInterface.h"

namespace engine {
class SceneObject;
}

namespace Tamsel {

/// When a group is sorted anew; values can be joined.
enum class SortingUpdate : int { Never = 0, OnEnable = 1, Always = 2, OnTick = 4, OnLevelActive = 8 };

constexpr SortingUpdate operator|(SortingUpdate a, SortingUpdate b)
{
    return SortingUpdate(int(a) | int(b));
}
constexpr bool Has(SortingUpdate all, SortingUpdate one)
{
    return (int(all) & int(one)) != 0;
}

enum class SortingStyle : int { ZDepth, SortingOrder };

/// A group that is sorted by the height of its root: what is lower on the screen lies in front.
class ISortingData : public ISerializableInterface {
public:
    virtual SortingUpdate UpdateRate() const = 0;
    virtual void SetUpdateRate(SortingUpdate rate) = 0;
    virtual engine::SceneObject* Transform() const = 0;  ///< the root; may be null
    virtual const std::vector<engine::Ref<engine::SceneObject>>& SortedObjects() const = 0;
};

/// A way to sort such a group.
class ISortingRequest : public ISerializableInterface {
public:
    virtual SortingUpdate UpdateRate() const = 0;
    virtual void UpdateRenderers(const ISortingData& data) const = 0;
};

/// A group that stands for itself.
struct SortingData final : ISortingData {
    SortingData(engine::SceneObject* transform, std::vector<engine::Ref<engine::SceneObject>> objects);

    SortingUpdate UpdateRate() const override { return rate_; }
    void SetUpdateRate(SortingUpdate rate) override { rate_ = rate; }
    engine::SceneObject* Transform() const override { return transform_.Get(); }
    const std::vector<engine::Ref<engine::SceneObject>>& SortedObjects() const override { return objects_; }

private:
    SortingUpdate rate_ = SortingUpdate::Never;
    engine::Ref<engine::SceneObject> transform_;
    std::vector<engine::Ref<engine::SceneObject>> objects_;
};

/// Moves the objects along z.
struct SortingRequestZDepth final : ISortingRequest {
    float offset = 0;
    float offsetPerItem = 0;
    SortingUpdate updateRate = SortingUpdate::Never;
    bool AddParentZ = true;

    SortingUpdate UpdateRate() const override { return updateRate; }
    void UpdateRenderers(const ISortingData& data) const override;
};

/// Sets the sorting order of the pictures and lines on the objects.
struct SortingRequestSortingOrder final : ISortingRequest {
    SortingUpdate updateRate = SortingUpdate::Never;
    int offsetPerItem = 0;
    float yPositionMultiplier = 10;

    SortingUpdate UpdateRate() const override { return updateRate; }
    void UpdateRenderers(const ISortingData& data) const override;
};

/// One z for all objects, by the place of the root among its siblings.
struct SortingRequestPerHeirarchyItem final : ISortingRequest {
    float offset = 0;
    float offsetPerItem = 0;
    SortingUpdate updateRate = SortingUpdate::Never;

    SortingUpdate UpdateRate() const override { return updateRate; }
    void UpdateRenderers(const ISortingData& data) const override;
};

}  // namespace Tamsel
