#pragma once

#include "engine/view/Camera.h"
#include "engine/view/Visual.h"

namespace engine {

/// The root of a piece of interface, or a part of one that is sorted on its own.
class Canvas : public Visual {
public:
    enum class Space {
        World,   ///< stays where it is put
        Camera,  ///< fills the camera's view and moves with it
        Overlay  ///< the same, above everything else
    };

    Space space = Space::World;
    Ref<Camera> camera;  ///< null: the main one
    /// A canvas inside another one keeps the other's sorting unless this is set.
    bool overrideSorting = false;
    int sortingLayer = 0;
    int sortingOrder = 0;
    /// Off: touches pass through, as long as a lock is held for instance.
    bool hitTesting = true;
    /// A canvas inside another one is closed together with that, unless this is set: then only its own switch counts.
    bool overrideHitTesting = false;

    /// Whether touches reach the part of the interface that an object stands in.
    static bool TakesTouches(const SceneObject& object);
    bool IsRoot() const;
    /// Gives a root that follows a camera its size and place.
    void Fit();

    void Enter(ViewContext& context) override;

private:
    void OnEnable() override { Fit(); }
};

/// Fades and mutes everything below it.
class CanvasGroup : public Visual {
public:
    float alpha = 1;
    bool interactable = true;   ///< holds only if all groups above agree
    bool blocksTouches = true;  ///< the same
    bool ignoreParents = false;

    void Enter(ViewContext& context) override;
    /// Whether the groups above an object let it be used.
    static bool IsInteractable(const SceneObject& object);
};

}  // namespace engine
