#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/view/Visual.h"

namespace engine {

class Collider;
class World;
struct Sprite;

/// A number, or any between two.
struct Between {
    float from = 0, to = 0;
    Between(float value) : from(value), to(value) {}
    Between(float from, float to) : from(from), to(to) {}
};

/// Particles that come out together: `count` at a time, `cycles` times.
struct ParticleBurst {
    float seconds = 0;  ///< after the start
    int count = 1;
    int cycles = 1;
    float interval = 0.05f;  ///< seconds from one cycle to the next
    int done = 0;            ///< cycles that have already come
};

/// One of them, while it lives.
struct Particle {
    Vector3 position;  ///< in the world, or from the object if the system is `local`
    Vector3 velocity;
    float age = 0;
    float life = 1;  ///< seconds; it goes when its age gets there
    float size = 1;
    float angle = 0, spin = 0;  ///< degrees, and degrees a second
    Color color;
    std::shared_ptr<const Sprite> sprite;
    Vector3 before;  ///< where it was before the last step
};

/// Sparks, stars, coins. Starts when its object is activated.
///
/// Those that pay out move with the physics and tell who arrives right after the triggers, so that listeners may spawn
/// and destroy. All others are decoration: they move after everything else of a frame.
///
/// Lengths and speeds are in units of the object, whose scale they follow.
class ParticleSystem : public Visual {
public:
    // -- When they come

    float rate = 0;  ///< particles a second
    std::vector<ParticleBurst> bursts;
    float duration = 0;  ///< seconds of one round; 0 has no end
    bool loops = false;  ///< begins anew after each round
    int maximum = 1000;  ///< living at the same time
    bool playsOnEnable = true;

    // -- How they start

    Between life = 1;
    Between speed = 1;
    Between direction = {0, 360};  ///< degrees; 90 is up
    Between size = 1;              ///< length of the longer side
    Between angle = 0, spin = 0;
    float radius = 0;  ///< they appear anywhere in this circle
    Color color;
    std::vector<std::shared_ptr<const Sprite>> sprites;  ///< one by chance; none: a disc

    // -- How they go on

    Vector2 gravity;  ///< change of the speed in a second
    float drag = 0;   ///< share of the speed that is lost in a second, about
    Curve sizeOverLife = Curve::Constant(1);
    Gradient colorOverLife;  ///< multiplied; without keys they stay as they are
    bool local = false;      ///< they move along with their object
    bool unscaled = false;   ///< decoration that goes on while the game is paused

    // -- Where they fly to

    bool paysOut = false;
    /// Whoever gets inside has arrived: it is counted once and gone.
    Ref<Collider> end;
    float flightSeconds = 0.8f;  ///< the latest arrival, wherever they started to
    Event<int> onArrive;         ///< how many, in this step

    // -- Looks

    int sortingLayer = 0;  ///< not used inside a canvas, where they belong to it
    int sortingOrder = 0;

    void Play();
    /// Nothing new comes; the living end by themselves.
    void Stop() { emitting_ = false; }
    void Clear() { particles_.clear(); }
    bool IsEmitting() const { return emitting_; }
    /// Held ones only move by `Simulate`.
    bool held = false;
    void Simulate(float seconds);
    /// At once, in addition to what comes by itself.
    void Emit(int count) { Emit(count, 0); }
    int Count() const { return int(particles_.size()); }
    /// To be moved or ended by hand.
    std::span<Particle> Living() { return particles_; }

    void Draw(const ViewContext& context) override;

    /// Lets the particles run in this world.
    static void AddTo(World& world);

private:
    void OnEnable() override;
    void OnDisable() override;

    static void UpdateAll(bool payOuts);
    void EmitUpTo(float seconds);
    void Emit(int count, float age);
    void Move(Particle& particle, float seconds);
    float Pick(Between range);

    std::vector<Particle> particles_;
    bool emitting_ = false;
    float seconds_ = 0;  // of this round
    float due_ = 0;      // particles that the rate owes
    double steppedAt_ = 0;
    unsigned random_ = 1;
};

}  // namespace engine
