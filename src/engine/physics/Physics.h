#pragma once

#include <cstdint>
#include <limits>
#include <vector>

#include "engine/base/Math.h"
#include "engine/physics/Pressure.h"

namespace engine {

class Collider;

/// The physics of the world: what holds for all bodies, and questions about places.
///
/// Answers come in a fixed order and include what was moved or added a moment ago. Inactive objects are not found.
class Physics {
public:
    static constexpr std::uint32_t kAllLayers = ~0u;

    struct Hit {
        Collider* collider = nullptr;
        Vector2 point;
        Vector2 normal;
        float distance = 0;

        explicit operator bool() const { return collider; }
    };

    static Vector2 Gravity();
    static void SetGravity(Vector2 gravity);
    /// Whether colliders of two layers meet; they do unless told otherwise.
    static void SetLayersMeet(int a, int b, bool meet);
    /// To be called when a heap is put together again. Its bodies don't press against each other yet, so it would sink
    /// and slide until they do; before the next step they find these forces without moving. What then rests sleeps.
    /// Bodies that were frozen know how they pressed; of others it has to be told.
    static void Settle(std::vector<Pressure> pressures = {});
    static std::vector<Pressure> Pressures();

    /// The first collider on the way. One that the ray starts in is hit at once, so a ray without a direction asks what
    /// is at a point. Triggers are passed through unless they are asked for.
    static Hit Raycast(Vector2 from, Vector2 direction, float distance = std::numeric_limits<float>::infinity(),
                       std::uint32_t layers = kAllLayers, bool triggers = false);
    /// All of them, the nearest first.
    static std::vector<Hit> RaycastAll(Vector2 from, Vector2 direction,
                                       float distance = std::numeric_limits<float>::infinity(),
                                       std::uint32_t layers = kAllLayers, bool triggers = false);

    // Triggers are found by these, oldest collider first.
    static std::vector<Collider*> OverlapPoint(Vector2 point, std::uint32_t layers = kAllLayers);
    static std::vector<Collider*> OverlapCircle(Vector2 center, float radius, std::uint32_t layers = kAllLayers);
    static std::vector<Collider*> OverlapBox(Vector2 center, Vector2 size, float degrees = 0,
                                             std::uint32_t layers = kAllLayers);
};

}  // namespace engine
