/*
 * Gathers the objects of a group and has a sorting request place them. The request runs when the
 * group is enabled, when its level becomes active, or in frames where its rate makes it due; Init
 * runs it at once. Without a batcher the group calls Sort itself in each frame, otherwise it waits
 * for the batcher to do so. The gathered lists stay as they are until they are rebuilt, so objects
 * added later don't take part before that.
 */
#include "look/sorting/UpdateSorting.h"

#include "engine/objects/SceneObject.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/SpriteRenderer.h"
#include "look/palette/Values.h"

namespace Tamsel {

using engine::SceneObject;

namespace {

template <class T>
std::vector<engine::Ref<T>> Gather(const SceneObject& root, bool nested)
{
    std::vector<engine::Ref<T>> found;
    if (nested) {
        for (T* one : root.GetAllInChildren<T>())
            found.emplace_back(one);
        return found;
    }
    for (int i = 0; i < root.ChildCount(); ++i)
        if (T* one = root.Child(i).Get<T>())
            found.emplace_back(one);
    return found;
}

void GatherObjects(SceneObject& root, bool nested, std::vector<engine::Ref<SceneObject>>& found)
{
    // An inactive object ends the search here, so active objects below it are left out too. A
    // parent goes into the list ahead of its children, which decides who gets the earlier step.
    if (nested) {
        if (!root.IsActive())
            return;
        found.emplace_back(&root);
    }
    for (int i = 0; i < root.ChildCount(); ++i) {
        // Direct children are taken whether they are active or not.
        if (nested)
            GatherObjects(root.Child(i), true, found);
        else
            found.emplace_back(&root.Child(i));
    }
}

}  // namespace

void SortedObjectContainer::BuildFromTransform(SceneObject* transform)
{
    // Without a root the earlier lists stay.
    if (!transform)
        return;
    if (SortedTypes & Transforms) {
        // Emptied first because GatherObjects appends; the other lists are replaced whole.
        objects.clear();
        GatherObjects(*transform, Nested, objects);
    }
    if (SortedTypes & Renderers)
        renderers = Gather<engine::SpriteRenderer>(*transform, Nested);
    if (SortedTypes & ShapeRenderers)
        shapeRenderers = Gather<engine::LineRenderer>(*transform, Nested);
}

std::vector<engine::Tracked*> SortedObjectContainer::All() const
{
    std::vector<engine::Tracked*> all;
    const auto add = [&](SortedObjectTypes type, const auto& list) {
        // A list that was gathered for an earlier choice of types may still be filled, hence the
        // check of the type as well.
        for (const auto& one : list)
            if (one && (SortedTypes & type))
                all.push_back(one.Get());
    };
    add(Transforms, objects);
    add(Renderers, renderers);
    add(ShapeRenderers, shapeRenderers);
    return all;
}

void UpdateSorting::OnCreate()
{
    sorted.SortedTypes = SortedObjectContainer::Transforms;
    if (activeSortingRequest)
        return;
    auto request = std::make_shared<SortingRequestZDepth>();
    request->updateRate = SortingUpdate::OnEnable | SortingUpdate::OnTick;
    activeRequest_ = activeSortingRequest = std::move(request);
}

void UpdateSorting::OnEnable()
{
    if (!activeSortingRequest)
        return;
    // From here on the rate of this request counts, even if another was in use before.
    activeRequest_ = activeSortingRequest;
    if (Has(activeRequest_->UpdateRate(), SortingUpdate::OnEnable))
        activeRequest_->UpdateRenderers(*this);
}

void UpdateSorting::OnFrame(float)
{
    if (!batcher_)
        Sort();
}

void UpdateSorting::Sort()
{
    if (!activeRequest_)
        activeRequest_ = activeSortingRequest;
    // The rate is read from activeRequest_ but the work is done by activeSortingRequest; OnEnable
    // and Init make the two the same.
    const SortingUpdate rate = RequestUpdateRate();
    // The timer is asked only for requests that have OnTick and not Always.
    const bool due = Has(rate, SortingUpdate::Always) ||
                     (Has(rate, SortingUpdate::OnTick) && Values::OnTimerInterval(SpriteSortingMode_Tick));
    if (due && activeSortingRequest)
        activeSortingRequest->UpdateRenderers(*this);
}

void UpdateSorting::SetActive(std::optional<bool> active)
{
    // An unset value counts like false, and nothing is sorted.
    if (active.value_or(false) && activeSortingRequest &&
        Has(activeSortingRequest->UpdateRate(), SortingUpdate::OnLevelActive))
        activeSortingRequest->UpdateRenderers(*this);
}

SortingUpdate UpdateSorting::RequestUpdateRate() const
{
    return activeRequest_ ? activeRequest_->UpdateRate() : SortingUpdate::Never;
}

void UpdateSorting::Init(SortingUpdate sortingMode, std::shared_ptr<ISortingRequest> request)
{
    // Sort goes by the rate of the request, not by this one.
    updateRate_ = sortingMode;
    targetTransform = &Object();
    RebuildSortedContainer();
    // Passing no request keeps the one that is already there; the default style is used only if
    // there is none.
    if (request)
        activeSortingRequest = std::move(request);
    if (!activeSortingRequest)
        activeSortingRequest = BuildSortingRequest(DefaultSortingStyle);
    activeRequest_ = activeSortingRequest;
    // Runs whatever the rate is, so a request with Never is still applied once.
    activeRequest_->UpdateRenderers(*this);
}

void UpdateSorting::RebuildSortedContainer(unsigned types)
{
    sorted.SortedTypes = types;
    sorted.BuildFromTransform(targetTransform.Get());
}

std::shared_ptr<ISortingRequest> UpdateSorting::BuildSortingRequest(SortingStyle style)
{
    // Groups with this request share one object: changing its offset or rate changes it for all of
    // them.
    static const std::shared_ptr<ISortingRequest> shared = BuildSortingRequestByStyle(DefaultSortingStyle);
    return style == DefaultSortingStyle ? shared : BuildSortingRequestByStyle(style);
}

std::shared_ptr<ISortingRequest> UpdateSorting::BuildSortingRequestByStyle(SortingStyle style)
{
    if (style == SortingStyle::SortingOrder)
        return std::make_shared<SortingRequestSortingOrder>();
    // A new request has the rate Never, so Sort leaves it alone until a rate is set.
    return std::make_shared<SortingRequestZDepth>();
}

}  // namespace Tamsel
