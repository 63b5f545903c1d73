#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Math.h"
#include "engine/objects/Cast.h"
#include "engine/objects/Component.h"
#include "engine/objects/Tracked.h"

namespace engine {

class RectTransform;
class Scene;
class Visual;

/// A place in the scene with a list of components, which add the behaviour. The tree owns its objects; everybody else
/// keeps a `Ref`.
class SceneObject final : public Tracked {
public:
    ~SceneObject() override;

    const std::string& Name() const override { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }

    std::string tag;  ///< a label that others look for, such as "YardFloor"
    int layer = 0;    ///< 0 to 31, for physics and hit tests
    bool isStatic = false;

    Scene& GetScene() const { return *scene_; }

    // -- life

    /// Ends the object and its children at the end of the frame. Until then they go on living.
    void Destroy();
    /// Ends them at once: hooks run, and no look-up finds them any more.
    void DestroyNow();
    bool IsDestroyed() const override;
    /// Past the point where it still takes part in anything: its last hooks run.
    bool IsEnding() const;

    void SetActive(bool active);
    bool IsActiveSelf() const { return activeSelf_; }
    /// Active, as all its parents are.
    bool IsActive() const { return active_; }

    // -- tree

    SceneObject& AddChild(std::string name);
    SceneObject* Parent() const { return parent_; }
    /// Null makes it a root of its scene. Keeps the place in the world, or else the one relative to the parent.
    void SetParent(SceneObject* parent, bool keepWorldPlace = true);
    int ChildCount() const { return int(children_.size()); }
    SceneObject& Child(int index) const { return *children_[std::size_t(index)]; }
    /// A direct child, or a path of names parted by "/". Inactive ones too.
    SceneObject* FindChild(std::string_view path) const;
    /// The first object of that name below this one, at any depth.
    SceneObject* FindDescendant(std::string_view name) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    bool IsChildOf(const SceneObject& other) const;  ///< at any depth; an object counts as its own child

    // -- components

    /// Its hooks run inside this call if the object is active.
    template <class T, class... Args>
    T& Add(Args&&... args)
    {
        auto component = std::make_unique<T>(std::forward<Args>(args)...);
        T& result = *component;
        Add(std::move(component), true);
        return result;
    }
    /// Added switched off: it stays silent until it is enabled.
    template <class T, class... Args>
    T& AddDisabled(Args&&... args)
    {
        auto component = std::make_unique<T>(std::forward<Args>(args)...);
        T& result = *component;
        Add(std::move(component), false);
        return result;
    }
    Component& Add(std::unique_ptr<Component> component, bool enabled);

    // Look-ups take classes and interfaces, find components that are switched off, and give the first in the order of
    // adding. Those below and above begin with the object itself; inactive objects are left out unless asked for.
    template <class T>
    T* Get() const
    {
        for (const auto& component : components_)
            if (T* found = Cast<T>(component.get()))
                return found;
        return nullptr;
    }
    template <class T>
    T& GetOrAdd()
    {
        T* found = Get<T>();
        return found ? *found : Add<T>();
    }
    template <class T>
    std::vector<T*> GetAll() const
    {
        std::vector<T*> found;
        Collect(found);
        return found;
    }
    template <class T>
    T* GetInChildren(bool includeInactive = false) const
    {
        if (!includeInactive && !active_)
            return nullptr;
        if (T* found = Get<T>())
            return found;
        for (const auto& child : children_)
            if (T* found = child->GetInChildren<T>(includeInactive))
                return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAllInChildren(bool includeInactive = false) const
    {
        std::vector<T*> found;
        CollectInChildren(found, includeInactive);
        return found;
    }
    template <class T>
    T* GetInParents(bool includeInactive = false) const
    {
        for (const SceneObject* object = this; object; object = object->parent_)
            if (includeInactive || object->active_)
                if (T* found = object->Get<T>())
                    return found;
        return nullptr;
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }

    // -- place. Without "Local" in the name, everything is in world units.

    Vector3 Position() const;
    void SetPosition(Vector3 position);
    Quaternion Rotation() const;
    void SetRotation(Quaternion rotation);
    /// Degrees around the z axis, counter-clockwise.
    float Angle() const { return Rotation().EulerAngles().z; }
    void SetAngle(float degrees) { SetRotation(Quaternion::Euler(0, 0, degrees)); }
    /// Along its own axes; skewed parents are not taken into account.
    Vector3 WorldScale() const;

    Vector3 LocalPosition() const;
    void SetLocalPosition(Vector3 position);
    Quaternion LocalRotation() const { return localRotation_; }
    void SetLocalRotation(Quaternion rotation);
    float LocalAngle() const { return localRotation_.EulerAngles().z; }
    void SetLocalAngle(float degrees) { SetLocalRotation(Quaternion::Euler(0, 0, degrees)); }
    Vector3 LocalScale() const { return localScale_; }
    void SetLocalScale(Vector3 scale);
    void SetLocalScale(float scale) { SetLocalScale({scale, scale, scale}); }

    const Matrix4& WorldMatrix() const;
    Vector3 ToWorld(Vector3 local) const { return WorldMatrix().Point(local); }
    Vector3 ToLocal(Vector3 world) const { return WorldMatrix().Inverse().Point(world); }

    /// Where to draw it: a moving body is drawn between its last two poses, while the game reads the exact one.
    Matrix4 DrawMatrix() const;
    /// Set by physics each frame on objects with a body: turns the exact place into the drawn one.
    void SetDrawCorrection(const Matrix4* correction);
    const Matrix4* DrawCorrection() const { return drawCorrection_.get(); }
    /// Its components that have a part in the picture, in the order of adding.
    const std::vector<Visual*>& Visuals() const { return visuals_; }

    /// The rectangle of an interface element, or null for a plain object.
    RectTransform* Rect() const { return rect_.get(); }
    RectTransform& MakeRect();

private:
    friend class Component;
    friend class RectTransform;
    friend class Scene;
    friend class World;

    SceneObject(std::string name, Scene& scene, SceneObject* parent);

    template <class T>
    void Collect(std::vector<T*>& found) const
    {
        for (const auto& component : components_)
            if (T* match = Cast<T>(component.get()))
                found.push_back(match);
    }
    template <class T>
    void CollectInChildren(std::vector<T*>& found, bool includeInactive) const
    {
        if (!includeInactive && !active_)
            return;
        Collect(found);
        for (const auto& child : children_)
            child->CollectInChildren(found, includeInactive);
    }

    void RefreshActive();
    static void RefreshAll(const std::vector<std::unique_ptr<SceneObject>>& siblings);
    std::unique_ptr<Component> Release(Component& component);
    void MarkMoved() const;
    void SetSceneOfTree(Scene& scene);
    std::vector<std::unique_ptr<SceneObject>>& Siblings() const;
    std::unique_ptr<SceneObject> Detach();

    std::string name_;
    Scene* scene_;
    SceneObject* parent_;
    std::vector<std::unique_ptr<SceneObject>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    std::vector<Visual*> visuals_;
    std::unique_ptr<RectTransform> rect_;
    std::unique_ptr<Matrix4> drawCorrection_;

    Vector3 localPosition_;
    Quaternion localRotation_;
    Vector3 localScale_{1, 1, 1};
    mutable Matrix4 worldMatrix_;
    mutable bool moved_ = true;  // the world matrix is out of date, here and in all children

    bool activeSelf_ = true;
    bool active_ = false;
    bool held_ = false;  // a template is still being built: no hooks yet
    bool destroyAsked_ = false;
    bool ending_ = false;
};

}  // namespace engine
