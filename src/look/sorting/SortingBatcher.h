#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "look/sorting/UpdateSorting.h"

namespace Tamsel {

namespace Sorting {

/// Sorts groups in turn. They stop sorting themselves.
class BatchingBehaviour final : public Batcher<engine::Ref<UpdateSorting>> {
public:
    BatchingBehaviour(Items items, int batchSize);
    ~BatchingBehaviour() override;

private:
    void UpdateItem(engine::Ref<UpdateSorting>& item) override;
};

}  // namespace Sorting

/// Takes over the groups below it that want to be sorted in every frame, and sorts some of them in each.
class SortingBatcher final : public engine::Component {
public:
    explicit SortingBatcher(int batchSize = 50, bool includeInactiveObjects = false)
        : includeInactiveObjects(includeInactiveObjects), batchSize(batchSize)
    {
    }

    // Read when it is created.
    bool includeInactiveObjects;
    int batchSize;

private:
    void OnCreate() override;
    void OnFrame(float seconds) override;

    std::unique_ptr<Sorting::BatchingBehaviour> batcher_;
};

}  // namespace Tamsel
