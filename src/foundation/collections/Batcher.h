/*
 * Spreads the work on a shared list over many calls, each handling the next slice and remembering
 * where to go on. UpdateBatcher first calls PreUpdate once, then UpdateItem for each item of the
 * slice. Because the list is shared, changes made to it elsewhere show up in the next call.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace Tamsel {

class IBatcher {
public:
    virtual ~IBatcher() = default;
};

/// Knows the batcher that deals with it.
class IBatchable {
public:
    virtual ~IBatchable() = default;
    virtual IBatcher* Batcher() const = 0;
    virtual void SetBatcher(IBatcher* batcher) = 0;
};

/// Works through a long list a few items at a time, round and round.
template <class T>
class Batcher : public IBatcher {
public:
    using Items = std::shared_ptr<std::vector<T>>;

    // A batch size below 1 becomes 1, so that the walk still moves forward.
    Batcher(Items items, int batchSize) : items_(std::move(items)), batchSize_(std::max(batchSize, 1))
    {
        if (!items_)
            throw std::invalid_argument("items");
    }

    void UpdateBatcher()
    {
        if (items_->empty())
            return;
        PreUpdate();
        // Ten items in batches of 4 are handled as 0 to 3, 4 to 7, then 8 and 9.
        const std::size_t end = std::min(current_ + std::size_t(batchSize_), items_->size());
        // The size is read again at each step, so an UpdateItem that shortens the list can't lead
        // the index past its end.
        for (std::size_t i = current_; i < end && i < items_->size(); ++i)
            UpdateItem((*items_)[i]);
        // If the list has shrunk below current_ since the last call, this call handles nothing and
        // the next starts at 0.
        current_ = end >= items_->size() ? 0 : end;
    }
    virtual void ForceBatcherState(bool active) {}

protected:
    virtual void PreUpdate() {}
    virtual void UpdateItem(T& item) = 0;
    std::vector<T>& AllItems() { return *items_; }

private:
    Items items_;
    int batchSize_;
    std::size_t current_ = 0;
};

template <class T>
class BatcherCallback final : public Batcher<T> {
public:
    BatcherCallback(typename Batcher<T>::Items items, int batchSize, std::function<void(T&)> action)
        : Batcher<T>(std::move(items), batchSize), action_(std::move(action))
    {
        // Refused here, so that UpdateItem can call the action without a test.
        if (!action_)
            throw std::invalid_argument("action");
    }

private:
    void UpdateItem(T& item) override { action_(item); }
    std::function<void(T&)> action_;
};

/// Switches objects on as long as they are nearer to a target than some distance, whatever their depth.
class BatcherDistanceCheck final : public Batcher<engine::Ref<engine::SceneObject>> {
public:
    BatcherDistanceCheck(Items items, int batchSize, engine::Ref<engine::SceneObject> target, float distance)
        : Batcher(std::move(items), batchSize), target_(std::move(target)), squaredDistance_(distance * distance)
    {
    }
    void ForceBatcherState(bool active) override
    {
        // Covers the whole list at once and leaves current_ alone; later batches decide by
        // distance again.
        for (const auto& item : AllItems())
            if (item)
                item->SetActive(active);
    }

private:
    void PreUpdate() override
    {
        // Read once per batch, so its items are all measured from the same point. Without a target
        // the last position stays in use.
        if (target_)
            targetPosition_ = target_->Position().XY();
    }
    void UpdateItem(engine::Ref<engine::SceneObject>& item) override
    {
        // Comparing squares avoids a root per item. For a distance of 5, an item 3 and 4 away
        // gives 25, which is not below 25, so it is switched off.
        if (item)
            item->SetActive((item->Position().XY() - targetPosition_).LengthSquared() < squaredDistance_);
    }

    engine::Ref<engine::SceneObject> target_;
    float squaredDistance_;
    engine::Vector2 targetPosition_;
};

}  // namespace Tamsel
