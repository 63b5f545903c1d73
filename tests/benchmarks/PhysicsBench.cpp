/*
 * Times a yard of 150 tumbling bodies stepped through the engine's world against copies of them
 * stepped in a bare Box2D world, so the ratio shows what the engine adds to the solver.
 * MeasureYard fills the yard, copies its bodies before the first frame while both worlds are still
 * alike, and gives both the same kicks. Afterwards it times the engine's yard alone, once asleep
 * and once kinematic.
 */
#include <box2d/box2d.h>

#include <algorithm>
#include <vector>

#include "BareYard.h"
#include "Bench.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/PhysicsSystem.h"
#include "engine/physics/Rigidbody.h"

using namespace engine;

namespace {

constexpr int kDogs = 150;

/// Listens to all that a dog listens to.
class Paws final : public Component {
public:
    int grounded = 0, touching = 0, inside = 0;

private:
    // Counts down from the 4 that OnContactStay sets on a contact with a steep enough normal, so
    // the value outlasts a contact by a few steps.
    void OnStep(float) override { --grounded; }
    void OnContactBegin(const Contact&) override { ++touching; }
    void OnContactStay(const Contact& contact) override { grounded = contact.normal.y > 0.5f ? 4 : grounded; }
    void OnContactEnd(const Contact&) override { --touching; }
    void OnTriggerEnter(Collider&) override { ++inside; }
    void OnTriggerExit(Collider&) override { --inside; }
};

/// Something about a dog that physics does not concern.
class Trait final : public Component {};

std::vector<Rigidbody*> FillYard(World& world)
{
    SceneObject& yard = world.Create("yard");
    const auto wall = [&](Vector2 at, Vector2 size, bool trigger) {
        SceneObject& object = yard.AddChild("wall");
        object.SetPosition(at);
        object.Add<BoxCollider>(size).SetTrigger(trigger);
    };
    wall({0, -1}, {14, 2}, false);
    wall({-6.5f, 10}, {1, 24}, false);
    wall({6.5f, 10}, {1, 24}, false);
    wall({0, 7}, {12, 4}, true);

    std::vector<Rigidbody*> dogs;
    for (int i = 0; i < kDogs; ++i) {
        SceneObject& dog = yard.AddChild("dog");
        // Rows of ten, one unit apart: dog 149 starts at x 4.9 and y 14.5.
        dog.SetPosition({float(i % 10) * 1.1f - 5, 0.5f + float(i / 10)});
        // 37 shares no factor with 360, so no two of the 150 dogs start at the same angle.
        dog.SetAngle(float(i * 37 % 360));
        dog.SetLocalScale(0.5f + float(i % 6) * 0.15f);
        dogs.push_back(&dog.Add<Rigidbody>());
        dog.Add<CapsuleCollider>(Vector2{1, 0.7f});
        dog.Add<Paws>();
        for (int t = 0; t < 4; ++t)
            dog.Add<Trait>();
    }
    return dogs;
}

}  // namespace

void MeasureYard()
{
    World world;
    const std::vector<Rigidbody*> dogs = FillYard(world);
    b2World bare({0, -9.81f});
    // The kicks pair dogs[i] with bareDogs[i], so both lists must have the same order.
    const std::vector<b2Body*> bareDogs = CopyBodies(PhysicsSystem::Get().World().Box(), bare);

    double full = 0, alone = 0;
    for (int step = 0; step < 3000; ++step) {
        if (step % 100 == 0) {
            for (int i = 0; i < kDogs; ++i) {
                // Sideways from -3 to 3 and upwards from 4 to 7: dog 3 gets (3, 7).
                const Vector2 kick{float(i * 7 % 11 - 5) * 0.6f, 4 + float(i % 4)};
                dogs[i]->SetVelocity(kick);
                bareDogs[i]->SetLinearVelocity({kick.x, kick.y});
            }
        }
        const double a = Measure([&] { world.Frame(0.02); });
        const double b = Measure([&] { bare.Step(0.02f, 8, 3); });
        if (step >= 100) {  // once warm
            full += a;
            alone += b;
        }
    }
    // 2900 is the 3000 steps less the 100 warming ones and must change along with them.
    Figure("yard_step_ms", full / 2900 * 1000, "ms");
    Figure("yard_step_ratio", full / alone, "times");

    const auto rest = [&] {
        return Measure([&] {
                   for (int i = 0; i < 500; ++i)
                       world.Frame(0.02);
               }) /
               500 * 1000;
    };
    // Ends as soon as no dog is awake, or after 3000 frames if some never settle.
    for (int i = 0; i < 3000 && std::any_of(dogs.begin(), dogs.end(), [](Rigidbody* d) { return d->IsAwake(); }); ++i)
        world.Frame(0.02);
    const double asleep = rest();
    const long before = Allocations();
    for (int i = 0; i < 600; ++i)
        world.Frame(1 / 60.0);
    Figure("idle_allocations", double(Allocations() - before), "in 600 frames");
    for (Rigidbody* dog : dogs) {
        // A kinematic body keeps moving at the velocity it has, so both velocities are cleared
        // first.
        dog->SetVelocity({});
        dog->SetAngularVelocity(0);
        dog->SetKinematic(true);
    }
    for (int i = 0; i < 50; ++i)
        world.Frame(0.02);
    const double frozen = rest();
    Figure("yard_rest_ms", std::max(asleep, frozen), "ms");
}
