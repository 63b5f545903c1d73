#pragma once

#include <memory>

#include "engine/base/Math.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/objects/Component.h"

namespace engine {

class Canvas;

/// What a visual inherits from the objects above it while the scene is walked, for drawing or for a hit test.
struct ViewContext {
    Renderer* renderer = nullptr;  ///< null during a hit test
    const Matrix4* correction = nullptr;
    Canvas* canvas = nullptr;
    int layer = 0;
    int order = 0;
    float z = 0;
    int mask = 0;
    float alpha = 1;
    bool touchable = true;  ///< hit tests reach this part of the tree ...
    bool open = true;       ///< ... and its canvas lets them in
    bool interactable = true;
    Vector2 hitPoint;  ///< in the world; for masks, which hide what lies outside from hit tests too

    Matrix4 Place(const SceneObject& object) const;
};

/// A component with a part in the picture. The scene is walked in the order of its tree.
class Visual : public Component {
public:
    /// Changes what this object and those below it inherit.
    virtual void Enter(ViewContext& context) {}
    virtual void Draw(const ViewContext& context) {}

    /// The material as it was given, shared with others.
    std::shared_ptr<Material> sharedMaterial;
    /// A copy that belongs to this visual alone; made at the first call.
    Material& OwnMaterial();
    /// Values of this visual alone, which win over those of its material.
    PropertyBlock properties;

protected:
    DrawState MakeState(const ViewContext& context) const;

private:
    bool ownsMaterial_ = false;
};

}  // namespace engine
