#pragma once

// Only for the sources of this folder: see PhysicsWorld.h.

#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {

class Collider;
class Component;
class Rigidbody;

/// Plays the physics of the current `World`: takes in what the game moved, steps, puts the objects where their bodies
/// are, and tells the components who touched whom. Comes to life with the first collider or body.
class PhysicsSystem final : PhysicsWorld::Listener {
public:
    static PhysicsSystem& Get();

    PhysicsSystem();
    ~PhysicsSystem() override;

    PhysicsWorld& World() { return world_; }

    /// A body at the place of the object; null makes it scenery.
    PhysicsBody* AddBody(SceneObject& object, Rigidbody* rigidbody);
    /// Takes in what the game has done to the object.
    void Sync(PhysicsBody& body);
    void SyncAll();
    void SettleFirst() { mustSettle_ = true; }

private:
    void Solve();
    void PlaceObjects();
    void CorrectDrawing();
    void OnTouch(PhysicsWorld::Touch touch, const PhysicsPair& pair, int side) override;

    PhysicsWorld world_{this};
    std::vector<Component*> listeners_;  // a stack, as telling one may lead to telling others
    std::vector<Ref<Collider>> misplaced_;
    double stepTime_ = 0;
    bool mustSettle_ = false;
};

}  // namespace engine
