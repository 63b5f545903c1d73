#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/objects/Component.h"
#include "foundation/ILevelObject.h"
#include "foundation/collections/Batcher.h"
#include "look/sorting/SortingRequests.h"

namespace engine {
class LineRenderer;
class SpriteRenderer;
}  // namespace engine

namespace Tamsel {

/// What a group consists of. Gathered once, so that nobody searches the tree while playing.
struct SortedObjectContainer {
    enum SortedObjectTypes : unsigned { None = 0, Transforms = 1, Renderers = 2, ShapeRenderers = 4 };

    unsigned SortedTypes = None;
    bool Nested = false;  ///< all active objects below, with the root itself; else its direct children
    std::vector<engine::Ref<engine::SceneObject>> objects;
    std::vector<engine::Ref<engine::SpriteRenderer>> renderers;
    std::vector<engine::Ref<engine::LineRenderer>> shapeRenderers;

    void BuildFromTransform(engine::SceneObject* transform);
    /// What it has of the types that it is for: first objects, then pictures, then lines.
    std::vector<engine::Tracked*> All() const;
};

/// Sorts a group of objects by the height of one of them: when it appears and twice a second, or as its request says.
class UpdateSorting final : public engine::Component, public ISortingData, public ILevelObject, public IBatchable {
public:
    static inline SortingStyle DefaultSortingStyle = SortingStyle::ZDepth;
    static constexpr float SpriteSortingMode_Tick = 0.5f;  ///< seconds

    engine::Ref<engine::SceneObject> targetTransform;
    std::shared_ptr<ISortingRequest> activeSortingRequest;
    SortedObjectContainer sorted;

    /// Makes a group of its own object's children and sorts them at once.
    void Init(SortingUpdate sortingMode = SortingUpdate::Never, std::shared_ptr<ISortingRequest> request = nullptr);
    void RebuildSortedContainer(unsigned types = SortedObjectContainer::Transforms);
    /// Sorts if it is due in this frame.
    void Sort();
    /// When the request wants to be run; Never without one.
    SortingUpdate RequestUpdateRate() const;

    /// That of the default style is one object for everybody.
    static std::shared_ptr<ISortingRequest> BuildSortingRequest(SortingStyle style);
    static std::shared_ptr<ISortingRequest> BuildSortingRequestByStyle(SortingStyle style);

    SortingUpdate UpdateRate() const override { return updateRate_; }
    void SetUpdateRate(SortingUpdate rate) override { updateRate_ = rate; }
    engine::SceneObject* Transform() const override { return targetTransform.Get(); }
    const std::vector<engine::Ref<engine::SceneObject>>& SortedObjects() const override { return sorted.objects; }

    void SetActive(std::optional<bool> active) override;
    void SetLevelLayer(int layer) override {}

    IBatcher* Batcher() const override { return batcher_; }
    void SetBatcher(IBatcher* batcher) override { batcher_ = batcher; }

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame(float seconds) override;

    SortingUpdate updateRate_ = SortingUpdate::Never;
    std::shared_ptr<ISortingRequest> activeRequest_;
    IBatcher* batcher_ = nullptr;
};

}  // namespace Tamsel
