/*
 * Keeps the tree of scene objects: who owns whom, who is active, where each one stands and when it
 * ends. An object is owned by its parent's list of children or by its scene's list of roots, and
 * moves between them through `Detach`. The active state is cached and pushed down the tree,
 * running component hooks on the way, while world matrices are only marked as outdated and rebuilt
 * when read. Hooks may change the tree in the middle of a call, so flags are set before hooks run
 * and lists are copied before they are walked.
 */
#include "engine/objects/SceneObject.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "engine/view/Visual.h"

namespace engine {

namespace {
int correctedObjects = 0;  // almost always 0 outside a moving yard, which saves the walk up the tree

/// Visits those that are there now: hooks may add, remove and reorder. What they remove stays in memory.
template <class T, class Visit>
void ForEachPresent(const std::vector<std::unique_ptr<T>>& list, Visit visit)
{
    // A stack, as one visit may lead to others. It is kept, so that blinking eyes ask for no memory.
    static std::vector<T*> present;
    // Each visit uses its own stretch of the stack: if an outer one holds entries 0 to 2, a nested
    // one starts at 3 and cuts back to 3 when done. Indices are used because a nested push may
    // move the storage.
    const std::size_t first = present.size(), end = first + list.size();
    for (const auto& one : list)
        present.push_back(one.get());
    for (std::size_t i = first; i < end; ++i)
        visit(*present[i]);
    present.resize(first);
}

}  // namespace

SceneObject::SceneObject(std::string name, Scene& scene, SceneObject* parent)
    : name_(std::move(name)), scene_(&scene), parent_(parent)
{
    if (parent)
        layer = parent->layer;
    // Set directly, without `RefreshActive`: a new object has no components yet that would need a
    // hook.
    active_ = parent ? parent->active_ : !scene.asleep_;
}

SceneObject::~SceneObject()
{
    // Keeps `correctedObjects` right when an object goes while it still has a correction.
    SetDrawCorrection(nullptr);
}

void SceneObject::Destroy()
{
    if (IsRetired() || destroyAsked_)
        return;
    // The flag also keeps the object from being queued twice. Children need none of their own, as
    // `IsDestroyed` looks up the tree.
    destroyAsked_ = true;
    World::Current().doomedObjects_.push_back(this);
}

void SceneObject::DestroyNow()
{
    if (IsRetired() || ending_)  // one of its last hooks may ask for the end again
        return;
    // Set before the last hooks run, so that these already see the object and its children as
    // destroyed and ending.
    destroyAsked_ = ending_ = true;
    std::vector<std::unique_ptr<SceneObject>> one;
    World& world = World::Current();
    world.EndTree(*this);
    // Only now does it leave the tree; during `EndTree` its parent and siblings can still be
    // reached. Ownership then passes to the world.
    one.push_back(Detach());
    world.Bury(std::move(one));
}

bool SceneObject::IsDestroyed() const
{
    for (const SceneObject* object = this; object; object = object->parent_)
        if (object->destroyAsked_)
            return true;
    return false;
}

bool SceneObject::IsEnding() const
{
    for (const SceneObject* object = this; object; object = object->parent_)
        if (object->ending_)
            return true;
    return false;
}

void SceneObject::SetActive(bool active)
{
    activeSelf_ = active;
    RefreshActive();
}

void SceneObject::RefreshActive()
{
    // Reads the parent's cached state, so a parent has to be refreshed before its children.
    const bool active = activeSelf_ && !held_ && (parent_ ? parent_->active_ : !scene_->asleep_);
    if (active == active_)
        return;
    active_ = active;
    ForEachPresent(components_, [&](Component& component) {
        if (active_ == active)  // a hook may switch this very object again
            component.Refresh();
    });
    // If a hook switched the object back, the nested call has already dealt with the children.
    // Otherwise each child decides for itself, and one that is switched off by its own flag stops
    // the walk there.
    if (active_ == active)
        RefreshAll(children_);
}

void SceneObject::RefreshAll(const std::vector<std::unique_ptr<SceneObject>>& siblings)
{
    ForEachPresent(siblings, [](SceneObject& object) { object.RefreshActive(); });
}

SceneObject& SceneObject::AddChild(std::string name)
{
    children_.push_back(std::unique_ptr<SceneObject>(new SceneObject(std::move(name), *scene_, this)));
    return *children_.back();
}

std::vector<std::unique_ptr<SceneObject>>& SceneObject::Siblings() const
{
    return parent_ ? parent_->children_ : scene_->roots_;
}

std::unique_ptr<SceneObject> SceneObject::Detach()
{
    auto& siblings = Siblings();
    // The object must still be in its list. `parent_` is left as it was, so the caller has to find
    // the object a new owner.
    const auto place = siblings.begin() + SiblingIndex();
    std::unique_ptr<SceneObject> self = std::move(*place);
    siblings.erase(place);
    return self;
}

void SceneObject::SetSceneOfTree(Scene& scene)
{
    scene_ = &scene;
    for (const auto& child : children_)
        child->SetSceneOfTree(scene);
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorldPlace)
{
    if (parent == parent_ || IsRetired())
        return;
    // An object counts as its own child, so this also refuses to make it its own parent.
    if (parent && parent->IsChildOf(*this)) {
        Log::Error("An object can't become a child of its own child: " + name_, Id());
        return;
    }
    // Read before the move, because afterwards the same calls would go through the new parent.
    const Vector3 position = Position(), scale = WorldScale();
    const Quaternion rotation = Rotation();

    std::unique_ptr<SceneObject> self = Detach();
    parent_ = parent;
    if (parent && parent->scene_ != scene_)
        SetSceneOfTree(*parent->scene_);
    // `parent_` must be set by now, since `Siblings` chooses the list by it. The object becomes
    // the last in its new list.
    Siblings().push_back(std::move(self));
    MarkMoved();

    if (keepWorldPlace) {
        const Vector3 outer = parent ? parent->WorldScale() : Vector3{1, 1, 1};
        // A world scale of 2 under a parent of scale 4 becomes 0.5 locally. Under a parent
        // flattened to 0 no scale could restore it, so 0 is stored.
        const auto part = [](float whole, float by) { return by != 0 ? whole / by : 0; };
        SetLocalScale({part(scale.x, outer.x), part(scale.y, outer.y), part(scale.z, outer.z)});
        SetRotation(rotation);
        SetPosition(position);
    }
    // Comes last, so that hooks woken or silenced by the new parent find the object in its final
    // place.
    RefreshActive();
}

SceneObject* SceneObject::FindChild(std::string_view path) const
{
    const std::size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    // For "a/b" the first child named "a" is searched for "b". A later sibling also named "a" is
    // not tried if that fails.
    for (const auto& child : children_)
        if (child->name_ == first)
            return slash == std::string_view::npos ? child.get() : child->FindChild(path.substr(slash + 1));
    return nullptr;
}

SceneObject* SceneObject::FindDescendant(std::string_view name) const
{
    // Goes down before it goes on: everything below the first child comes before the second child.
    for (const auto& child : children_) {
        if (child->name_ == name)
            return child.get();
        if (SceneObject* found = child->FindDescendant(name))
            return found;
    }
    return nullptr;
}

int SceneObject::SiblingIndex() const
{
    const auto& siblings = Siblings();
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [this](const auto& o) { return o.get() == this; });
    return int(place - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index)
{
    auto& siblings = Siblings();
    // Moving index 1 to 3 turns A B C D into A C D B; the others keep their order. An index out of
    // range goes to the nearest end.
    const int from = SiblingIndex(), to = std::clamp(index, 0, int(siblings.size()) - 1);
    if (from < to)
        std::rotate(siblings.begin() + from, siblings.begin() + from + 1, siblings.begin() + to + 1);
    else if (to < from)
        std::rotate(siblings.begin() + to, siblings.begin() + from, siblings.begin() + from + 1);
}

bool SceneObject::IsChildOf(const SceneObject& other) const
{
    for (const SceneObject* object = this; object; object = object->parent_)
        if (object == &other)
            return true;
    return false;
}

Component& SceneObject::Add(std::unique_ptr<Component> component, bool enabled)
{
    Component& added = *component;
    added.object_ = this;
    added.enabled_ = enabled;
    components_.push_back(std::move(component));
    if (Visual* visual = dynamic_cast<Visual*>(&added))
        visuals_.push_back(visual);
    // Runs once the component is in the lists, so its first hooks can already find it through the
    // object's look-ups.
    added.Refresh();
    return added;
}

/// Takes a component off the object; null if it isn't there.
std::unique_ptr<Component> SceneObject::Release(Component& component)
{
    // `visuals_` holds plain pointers, so the entry must go before the new owner can delete the
    // component.
    std::erase_if(visuals_, [&](const Visual* visual) { return visual == &component; });
    const auto place = std::find_if(components_.begin(), components_.end(),
                                    [&](const auto& candidate) { return candidate.get() == &component; });
    if (place == components_.end())
        return nullptr;
    std::unique_ptr<Component> released = std::move(*place);
    components_.erase(place);
    return released;
}

void SceneObject::MarkMoved() const
{
    if (moved_)
        return;  // then all children are marked too
    moved_ = true;
    for (const auto& child : children_)
        child->MarkMoved();
}

const Matrix4& SceneObject::WorldMatrix() const
{
    if (moved_) {
        worldMatrix_ = Matrix4::Place(LocalPosition(), localRotation_, localScale_);
        // Brings the parents up to date first, so a current object never hangs below an outdated
        // one. `MarkMoved` relies on this when it stops at an object already marked.
        if (parent_)
            worldMatrix_ = parent_->WorldMatrix() * worldMatrix_;
        moved_ = false;
    }
    return worldMatrix_;
}

Vector3 SceneObject::Position() const
{
    const Matrix4& world = WorldMatrix();
    return {world.m[12], world.m[13], world.m[14]};
}

void SceneObject::SetPosition(Vector3 position)
{
    SetLocalPosition(parent_ ? parent_->ToLocal(position) : position);
}

Quaternion SceneObject::Rotation() const
{
    Quaternion rotation = localRotation_;
    for (const SceneObject* object = parent_; object; object = object->parent_)
        rotation = object->localRotation_ * rotation;
    return rotation;
}

void SceneObject::SetRotation(Quaternion rotation)
{
    // Takes the parents' turn off first: 90 degrees wanted under a parent at 30 leaves 60 locally.
    SetLocalRotation(parent_ ? parent_->Rotation().Inverse() * rotation : rotation);
}

Vector3 SceneObject::WorldScale() const
{
    Vector3 scale = localScale_;
    for (const SceneObject* object = parent_; object; object = object->parent_)
        scale = scale * object->localScale_;
    return scale;
}

Vector3 SceneObject::LocalPosition() const
{
    if (!rect_)
        return localPosition_;
    // With a rectangle, x and y follow from the anchors, so they change with the parent's size;
    // only z comes from the stored position.
    return Vector3(rect_->AnchorPoint() + rect_->anchoredPosition_, localPosition_.z);
}

void SceneObject::SetLocalPosition(Vector3 position)
{
    if (rect_) {
        // At an anchor point of 50, 0 the position 70, 10 is stored as 20, 10. This call marks the
        // move itself, so only a changed z needs the rest.
        rect_->SetAnchoredPosition(position.XY() - rect_->AnchorPoint());
        if (position.z == localPosition_.z)
            return;
    } else if (position == localPosition_) {
        return;
    }
    localPosition_ = position;
    MarkMoved();
}

void SceneObject::SetLocalRotation(Quaternion rotation)
{
    if (rotation == localRotation_)
        return;
    localRotation_ = rotation;
    MarkMoved();
}

void SceneObject::SetLocalScale(Vector3 scale)
{
    if (scale == localScale_)
        return;
    localScale_ = scale;
    MarkMoved();
}

Matrix4 SceneObject::DrawMatrix() const
{
    // The nearest correction up the tree wins, so children are drawn along with the body they hang
    // on. It is applied on the left, in world space.
    if (correctedObjects > 0)
        for (const SceneObject* object = this; object; object = object->parent_)
            if (object->drawCorrection_)
                return *object->drawCorrection_ * WorldMatrix();
    return WorldMatrix();
}

void SceneObject::SetDrawCorrection(const Matrix4* correction)
{
    if (!correction) {
        // Takes off 1 only if there was a correction, so clearing twice does no harm to the count.
        correctedObjects -= drawCorrection_ != nullptr;
        drawCorrection_.reset();
    } else if (drawCorrection_) {
        *drawCorrection_ = *correction;
    } else {
        drawCorrection_ = std::make_unique<Matrix4>(*correction);
        ++correctedObjects;
    }
}

RectTransform& SceneObject::MakeRect()
{
    if (!rect_) {
        rect_ = std::make_unique<RectTransform>(*this);
        // From here on the rectangle supplies x and y in place of the stored position, so the old
        // matrix no longer holds.
        MarkMoved();
    }
    return *rect_;
}

}  // namespace engine
