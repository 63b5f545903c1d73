#pragma once

#include <optional>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/ShapePiece.h"

namespace engine {

class Rigidbody;
struct PhysicsShape;

/// An outline that others bump into, or that notices who is inside if it is a trigger. It is part of the nearest
/// `Rigidbody` on its object or above; without one it is scenery. It follows the scale of its object.
class Collider : public Component {
public:
    bool IsTrigger() const { return trigger_; }
    void SetTrigger(bool trigger);
    Vector2 Offset() const { return offset_; }
    void SetOffset(Vector2 offset);
    /// None means that of the body.
    const std::optional<PhysicsMaterial>& Material() const { return material_; }
    void SetMaterial(std::optional<PhysicsMaterial> material);

    /// The body that it is part of, or null.
    Rigidbody* Body() const;
    /// The object of that body, or its own without one.
    SceneObject& BodyObject() const;

    /// In world units; empty while it is not part of the simulation.
    Rect Bounds() const;
    bool Contains(Vector2 point) const;
    /// Who touched it in the last step, triggers included.
    std::vector<Collider*> Touching() const;
    bool IsTouching(const Collider& other) const;

protected:
    Collider() = default;

    /// The outline around the offset, scaled, but neither moved nor turned.
    virtual void Outline(Vector2 scale, std::vector<ShapePiece>& pieces) const = 0;
    /// To be called when the outline is another one. Whoever touches the collider goes on touching it.
    void Reshape();

private:
    friend class PhysicsSystem;
    friend class Rigidbody;

    struct Place {
        Vector3 position, scale;
        Quaternion rotation;
        bool operator==(const Place&) const = default;
    };

    void OnEnable() override;
    void OnDisable() override;
    void Join();
    void Leave();
    /// Takes in what has changed around it; false if it may belong to another body now.
    bool Sync();
    void FindPlace();
    bool IsReady() const;
    Rigidbody* FindBody() const;
    std::vector<ShapePiece> OwnPieces() const;
    std::vector<ShapePiece> PiecesFor(const SceneObject& bodyObject);
    PhysicsMaterial EffectiveMaterial() const;

    Vector2 offset_;
    std::optional<PhysicsMaterial> material_;
    bool trigger_ = false;

    PhysicsShape* shape_ = nullptr;
    const SceneObject* parent_ = nullptr;
    std::vector<Place> places_;  // from its object up to that of the body, as they were when the shape was made
};

}  // namespace engine
