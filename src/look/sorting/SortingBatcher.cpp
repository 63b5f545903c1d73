/*
 * Collects the groups below an object once, when it is created, and sorts them in batches from
 * then on. A collected group knows its batcher and leaves its own frame update idle until the
 * batcher is destroyed.
 */
#include "look/sorting/SortingBatcher.h"

#include "engine/objects/SceneObject.h"

namespace Tamsel {

namespace Sorting {

BatchingBehaviour::BatchingBehaviour(Items items, int batchSize) : Batcher(std::move(items), batchSize)
{
    for (const auto& item : AllItems())
        if (item)
            item->SetBatcher(this);
}

BatchingBehaviour::~BatchingBehaviour()
{
    // A group may have gone, or have been given to another batcher since; that link must stay.
    for (const auto& item : AllItems())
        if (item && item->Batcher() == this)
            item->SetBatcher(nullptr);
}

void BatchingBehaviour::UpdateItem(engine::Ref<UpdateSorting>& item)
{
    if (item && item->Object().IsActiveSelf())
        item->Sort();
}

}  // namespace Sorting

void SortingBatcher::OnCreate()
{
    auto targets = std::make_shared<std::vector<engine::Ref<UpdateSorting>>>();
    // The rate must be exactly Always: one joined with OnTick doesn't match.
    for (UpdateSorting* group : Object().GetAllInChildren<UpdateSorting>())
        if (group->RequestUpdateRate() == SortingUpdate::Always &&
            (group->Object().IsActiveSelf() || includeInactiveObjects))
            targets->emplace_back(group);
    batcher_ = std::make_unique<Sorting::BatchingBehaviour>(std::move(targets), batchSize);
}

void SortingBatcher::OnFrame(float)
{
    batcher_->UpdateBatcher();
}

}  // namespace Tamsel
