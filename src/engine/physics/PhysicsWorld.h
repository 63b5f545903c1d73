#pragma once

// Only for the sources of this folder and their tests: everybody else uses Rigidbody, Collider and Physics, whose
// headers know nothing of Box2D.

#include <box2d/box2d.h>

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Math.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/Pressure.h"
#include "engine/physics/ShapePiece.h"

namespace engine {

inline b2Vec2 ToBox(Vector2 v)
{
    return {v.x, v.y};
}
inline Vector2 FromBox(b2Vec2 v)
{
    return {v.x, v.y};
}

class Rigidbody;
class SceneObject;
struct PhysicsBody;

/// What two shapes are to each other for as long as they touch.
struct PhysicsPair {
    struct PhysicsShape* shapes[2] = {};  ///< the older one first; null in a free slot
    bool trigger = false;
    bool touching = false;
    bool told[2] = {};         ///< who has heard of the beginning, and must hear of the end
    std::uint32_t seen = 0;    ///< the last step that found them together
    std::uint32_t serial = 0;  ///< tells a pair from the next one in the same slot
    Vector2 point;             ///< the first point of contact
    Vector2 normal;            ///< from the first shape to the second
    Vector2 relativeVelocity;  ///< of the second seen from the first, before the collision changed it
};

struct PhysicsShape {
    struct Neighbour {
        PhysicsShape* shape;
        int pair;
    };

    int id = 0;
    PhysicsBody* body = nullptr;
    void* owner = nullptr;
    bool trigger = false;
    int layer = 0;
    PhysicsMaterial material;
    std::vector<b2Fixture*> fixtures;
    std::vector<Neighbour> neighbours;  ///< in the order in which they were met
};

struct PhysicsBody {
    int id = 0;                       ///< younger ones have larger ids
    std::vector<Pressure> pressures;  ///< from when it was frozen, as Box2D forgets them
    b2Body* box = nullptr;
    bool fixed = false;  ///< part of the scenery: two of these never meet
    float mass = 0;      ///< 0: from the area of its shapes
    std::uint32_t includeLayers = 0;
    std::uint32_t excludeLayers = 0;
    std::vector<PhysicsShape*> shapes;

    bool moved = true;     ///< by hand, or in its outline, since the last step
    bool stepped = false;  ///< was awake in the last step
    bool rests = false;    ///< slept when it was frozen, or made anew in its old place: `Settle` puts it back to sleep
    b2Transform before{b2Vec2_zero, b2Rot(0)};  ///< where it was before the last step in which it was awake
    float angleBefore = 0;
    b2Vec2 velocityBefore = b2Vec2_zero;

    // For PhysicsSystem, which ties it to the object that moves with it.
    SceneObject* object = nullptr;
    Rigidbody* rigidbody = nullptr;  ///< null for scenery
    std::array<float, 6> place{};    ///< of the object's matrix, when the two last agreed
    Vector2 scale;
    bool corrected = false;  ///< drawn elsewhere than it is

    bool IsDynamic() const { return box->GetType() == b2_dynamicBody; }
};

/// Moves the bodies and knows who touches whom.
///
/// Box2D forgets a pair as soon as neither body is dynamic, and while a shape is made anew. The game must not notice:
/// a dog that is frozen while a shop is open still lies in its heap. So this class keeps its own book of pairs and
/// compares it with Box2D's list after every step. Pairs that Box2D does not judge keep their last answer until one of
/// the two moves.
class PhysicsWorld {
public:
    static constexpr float kStep = 0.02f;

    enum class Touch { Begin, Stay, End };

    /// Hears of every pair, once for each side.
    class Listener {
    public:
        virtual ~Listener() = default;
        /// `side` says which of the two shapes is being told.
        virtual void OnTouch(Touch touch, const PhysicsPair& pair, int side) = 0;
    };

    /// While one stands, nobody is told of ends. Whoever changes several things at once holds the news until all is in
    /// order again, as listeners may do anything.
    class Hold {
    public:
        explicit Hold(PhysicsWorld& world) : world_(world) { ++world_.holds_; }
        ~Hold()
        {
            if (--world_.holds_ == 0)
                world_.TellEnds();
        }
        Hold(const Hold&) = delete;

    private:
        PhysicsWorld& world_;
    };

    explicit PhysicsWorld(Listener* listener = nullptr);
    ~PhysicsWorld();

    PhysicsBody* AddBody(b2BodyType type, Vector2 position, float degrees);
    /// A body for scenery without one of its own. It may be moved by hand all the same.
    PhysicsBody* AddFixedBody(Vector2 position, float degrees);
    /// Shapes that are left go with it. Whoever touched them hears of the end within this call.
    void RemoveBody(PhysicsBody* body);

    PhysicsShape* AddShape(PhysicsBody* body, std::span<const ShapePiece> pieces, bool trigger = false, int layer = 0,
                           PhysicsMaterial material = {}, void* owner = nullptr);
    void RemoveShape(PhysicsShape* shape);
    /// Another outline for the same shape: whoever touches it goes on touching it.
    void Reshape(PhysicsShape* shape, std::span<const ShapePiece> pieces);
    void SetLayer(PhysicsShape* shape, int layer);
    void SetMaterial(PhysicsShape* shape, PhysicsMaterial material);

    void SetType(PhysicsBody* body, b2BodyType type);
    void SetSimulated(PhysicsBody* body, bool simulated);
    void SetPose(PhysicsBody* body, Vector2 position, float degrees);
    void SetFixedRotation(PhysicsBody* body, bool fixedRotation);
    /// 0 takes it from the area of the shapes again.
    void SetMass(PhysicsBody* body, float mass);
    void SetLayers(PhysicsBody* body, std::uint32_t include, std::uint32_t exclude);
    /// Whether two layers meet at all; they do unless told otherwise.
    void SetLayersMeet(int a, int b, bool meet);
    bool LayersMeet(int a, int b) const { return layers_[a] >> b & 1; }

    /// Moves everything on by 0.02 s and brings the book up to date. Nobody is told yet.
    void Step();
    /// Lets the solver work until it knows the forces between those who touch, and puts everybody back each time.
    void Settle();
    /// Where bodies press against each other, also those that are frozen.
    std::vector<Pressure> Pressures() const;
    /// For `Settle`, which begins with these and with what frozen bodies know.
    void SetPressures(std::vector<Pressure> pressures) { pressures_ = std::move(pressures); }
    /// Tells of contacts, then of triggers, always in the same order. Listeners may add, change and remove anything.
    void TellTouches();

    void SetGravity(Vector2 gravity);
    Vector2 Gravity() const { return FromBox(box_.GetGravity()); }

    const std::vector<std::unique_ptr<PhysicsBody>>& Bodies() const { return bodies_; }
    const PhysicsPair& Pair(int index) const { return pairs_[index]; }
    b2World& Box() { return box_; }

    static PhysicsShape* ShapeOf(const b2Fixture* fixture)
    {
        return reinterpret_cast<PhysicsShape*>(const_cast<b2Fixture*>(fixture)->GetUserData().pointer);
    }
    /// What a body of these pieces weighs.
    static float MassOf(std::span<const ShapePiece> pieces);
    /// Whether the two are closer than the margin. `point` becomes the place between them.
    static bool Near(const PhysicsShape& a, const PhysicsShape& b, float margin, Vector2* point = nullptr);

private:
    class Filter : public b2ContactFilter {
    public:
        explicit Filter(const PhysicsWorld& world) : world_(world) {}
        bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;

        int asked = 0;  ///< at most so many contacts are new

    private:
        const PhysicsWorld& world_;
    };

    /// Bodies are round as a whole, but cut into convex pieces. Where two lie deep inside each other, each piece seeks
    /// its own way out, and together they would hold the two for ever. So none may push them further in.
    struct Solver : b2ContactListener {
        void PreSolve(b2Contact* contact, const b2Manifold* before) override;
    };

    bool MayMeet(const PhysicsShape& a, const PhysicsShape& b) const;
    void MakeFixture(PhysicsShape& shape, const b2Shape& form, float density);
    void Changed(PhysicsBody& body);
    void UpdateMass(PhysicsBody& body);
    /// Gives those who touch now what is known of the same places.
    void TakePressures();
    /// Box2D looks at the two of a contact in the order in which it came to know their outlines, and where both would
    /// do, it takes the side of the first one. The older one comes first, so that a heap made anew is the same.
    void SortNewContacts();
    bool Prepare();
    void ReadContacts();
    void MeetNeighbours(PhysicsBody& body);
    PhysicsPair* Find(PhysicsShape& a, PhysicsShape& b);
    PhysicsPair& Meet(PhysicsShape& a, PhysicsShape& b);
    void Describe(PhysicsPair& pair, b2Contact& contact);
    void Part(int index);
    void PartAll(PhysicsShape& shape);
    void TellEnds();
    void Tell(bool triggers);

    Listener* listener_;
    Filter filter_{*this};
    Solver solver_;
    b2World box_;
    std::uint32_t layers_[32];
    std::vector<std::unique_ptr<PhysicsBody>> bodies_;
    std::vector<PhysicsPair> pairs_;
    std::vector<int> freePairs_;
    /// Removed, but perhaps still spoken of further up in the same call.
    std::vector<std::unique_ptr<PhysicsShape>> removedShapes_;
    std::vector<std::unique_ptr<PhysicsBody>> removedBodies_;
    std::vector<Pressure> pressures_;  // told for a heap that is made anew
    std::vector<PhysicsPair> ended_;   // nobody has been told yet
    int holds_ = 0;
    bool tellingEnds_ = false;
    std::vector<b2Fixture*> found_;
    bool changed_ = false;
    std::uint32_t step_ = 0;
    std::uint32_t serial_ = 0;
    int lastId_ = 0;
};

}  // namespace engine
