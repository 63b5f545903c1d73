/*
 * Runs the targeting code on a hound made of plain fields, so that positions can be set by hand
 * and results computed in the head. A behaviour looks for a target when its update fits, lets
 * modifiers move that target, aims the entity and reports its state; the modifiers are also called
 * directly. The last test takes matrices apart into position, rotation and scale and blends them.
 */
#include <gmock/gmock.h>

#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"
#include "foundation/targeting/MatrixExtensions.h"
#include "foundation/targeting/Targeting.h"

using namespace Tamsel;
using engine::Matrix4;
using engine::Quaternion;
using engine::Vector2;
using engine::Vector3;

namespace {

// The targets are borrowed pointers: whoever sets them keeps them alive, and a clone points to the
// same ones.
struct Hound final : IEntity {
    Vector2 position, aim;
    ITarget *target = nullptr, *last = nullptr;

    Vector2 Position() const override { return position; }
    void SetPosition(Vector2 to) override { position = to; }
    std::unique_ptr<ITarget> Clone() const override { return std::make_unique<Hound>(*this); }
    ITarget* ActiveTarget() const override { return target; }
    void SetActiveTarget(ITarget* to) override { target = to; }
    ITarget* LastTarget() const override { return last; }
    Vector2 Aim() const override { return aim; }
    void SetAim(Vector2 to) override { aim = to; }
};

// Looks for its prey at OnStart alone; other updates go on with the target it has. A null prey is
// passed on too and leaves the hound without a target.
struct Chase final : IEntityTargetingBehaviourReached, IEntityTargetingModifierBy<IEntity> {
    ITarget* prey = nullptr;

    TargetingUpdate UpdateOn() const override { return TargetingUpdate::OnStart; }
    bool ClearTarget() const override { return true; }
    bool GetNewTarget(IEntity& entity) override
    {
        entity.SetActiveTarget(prey);
        return true;
    }
};

// The limit holds for the length of the difference, not for one coordinate.
void ExpectNear(Vector3 a, Vector3 b)
{
    EXPECT_LT((a - b).Length(), 1e-4f) << a.x << " " << a.y << " " << a.z;
}

}  // namespace

TEST(Targeting, AHoundRunsUntilItIsThere)
{
    Hound hound;
    Chase chase;
    // Without a target an ordinary update is a search, while None doesn't run the behaviour.
    EXPECT_EQ(chase.Update(TargetingUpdate::OnUpdate, hound), TargetingState::Searching);
    EXPECT_EQ(chase.Update(TargetingUpdate::None, hound), TargetingState::Inactive);
    TargetPoint prey;
    prey.position = {5, 0};
    chase.prey = &prey;
    EXPECT_EQ(chase.Update(TargetingUpdate::OnStart, hound), TargetingState::Found);
    EXPECT_EQ(hound.aim, Vector2(1, 0));
    // Half a unit away is still too far; at 4.51 the distance is 0.49 and the prey is reached.
    hound.position = {4.5f, 0};
    EXPECT_EQ(chase.Update(TargetingUpdate::OnUpdate, hound), TargetingState::Found);
    hound.position = {4.51f, 0};
    EXPECT_EQ(chase.Update(TargetingUpdate::OnUpdate, hound), TargetingState::Reached);
    // ClearTarget has let go of the prey when it was reached, so the next update has nothing to
    // follow.
    EXPECT_EQ(chase.Update(TargetingUpdate::OnUpdate, hound), TargetingState::Searching);

    // A modifier for any target also serves an entity.
    const auto keep = std::make_shared<Modifiers::KeepDistanceFromTarget>();
    keep->distance = {1, 3};
    chase.Modifiers = {keep};
    // Back at the origin the prey is 5 away. The modifier allows 1 to 3 and moves the prey itself
    // to 3.
    hound.position = {0, 0};
    chase.Update(TargetingUpdate::OnStart, hound);
    EXPECT_EQ(prey.position, Vector2(3, 0));
}

TEST(Targeting, APreyThatIsFoundAgainIsComparedWithWhereItWas)
{
    struct Guess final : IEntityTargetingModifier {
        TargetingUpdate UpdateOn() const override { return TargetingUpdate::OnStart; }
        bool GetNewTarget(IEntity&) override { return true; }
    } guess;
    const auto ahead = std::make_shared<Vector2ValueMods::OffsetValue>();
    ahead->offset = {10, 0};
    const auto near = std::make_shared<Modifiers::KeepDistanceFromTarget>();
    near->distance = {1, 3};
    guess.NewTargetModifiers = {ahead};
    guess.PreviousTargetModifiers = {near};

    TargetPoint prey;
    prey.position = {5, 0};
    Hound hound;
    // Both pointers name the same point, so its old place must be remembered before it moves.
    hound.target = hound.last = &prey;
    guess.Update(TargetingUpdate::OnStart, hound);
    // The offset carries the prey from 5 to 15. That is 10 from its old place, and 3 are allowed,
    // so it ends at 5 + 3 = 8. Compared with its new place the distance would be 0.
    EXPECT_EQ(prey.position, Vector2(8, 0));
}

TEST(Targeting, DistancesAreKept)
{
    Hound hound;
    Modifiers::KeepDistanceFromTarget keep;
    keep.distance = {1, 3};
    EXPECT_EQ(keep.CompareValue({5, 0}, hound), Vector2(3, 0));
    EXPECT_EQ(keep.CompareValue({0, 0.2f}, hound), Vector2(0, 1));
    // A target right on the hound gives no direction, so the distance alone is certain.
    EXPECT_NEAR(keep.CompareValue({}, hound).Length(), 1, 1e-5f) << "somewhere";

    Modifiers::KeepDistanceFromActiveTarget turn;
    turn.distance = {1, 3};
    // With crossAngle a target that is too far keeps its distance of 4 and is turned aside by 40
    // degrees instead of being pulled closer.
    turn.crossAngle = true;
    EXPECT_EQ(turn.CompareValue({2, 0}, hound), Vector2(2, 0));
    const Vector2 aside = turn.CompareValue({4, 0}, hound);
    EXPECT_NEAR(aside.Length(), 4, 1e-4f);
    EXPECT_NEAR(std::atan2(aside.y, aside.x) * engine::kDegrees, 40, 0.01f);
}

TEST(Targeting, MatricesKeepAPlace)
{
    engine::World world;
    engine::SceneObject& object = world.Create("dog");
    // Half turns and a pitch of 90 degrees, where several sets of angles mean the same rotation.
    // That is why a turned vector is compared and not the angles.
    for (const Vector3 angles : {Vector3{0, 0, 30}, Vector3{0, 0, 180}, Vector3{20, 170, 200}, Vector3{90, 0, 0}}) {
        const Quaternion rotation = Quaternion::Euler(angles);
        const Matrix4 matrix = Matrix4::Place({1, 2, 3}, rotation, {2, 3, 1});
        MatrixExtensions::MatrixToTransform(matrix, object);
        ExpectNear(object.Position(), {1, 2, 3});
        ExpectNear(object.LocalScale(), {2, 3, 1});
        ExpectNear(object.Rotation() * Vector3{1, 2, 3}, rotation * Vector3{1, 2, 3});

        // A mirrored axis could also be read as another axis with another rotation. The minus sign
        // has to come back on x.
        MatrixExtensions::MatrixToTransform(Matrix4::Place({}, rotation, {-2, 3, 1}), object);
        ExpectNear(object.LocalScale(), {-2, 3, 1});
        ExpectNear(object.Rotation() * Vector3{1, 2, 3}, rotation * Vector3{1, 2, 3});
    }
    const Matrix4 from = Matrix4::Place({0, 0, 0}, {}, {1, 1, 1});
    const Matrix4 to = Matrix4::Place({4, 0, 0}, Quaternion::Euler(0, 0, 90), {3, 3, 3});
    // Halfway means position 2, scale 2 and 45 degrees, which turns (1, 0) to two equal parts of
    // the root of one half.
    const Matrix4 half = MatrixExtensions::Lerp(from, to, 0.5f);
    ExpectNear(MatrixExtensions::GetPosition(half), {2, 0, 0});
    ExpectNear(MatrixExtensions::GetScale(half), {2, 2, 2});
    ExpectNear(MatrixExtensions::GetRotation(half) * Vector3{1, 0, 0}, {std::sqrt(0.5f), std::sqrt(0.5f), 0});
    // Blending stops at the end: 1.5 gives 4, not 6.
    ExpectNear(MatrixExtensions::GetPosition(MatrixExtensions::Lerp(from, to, 1.5f)), {4, 0, 0});

    EXPECT_EQ(MatrixExtensions::MapToCardinal(Vector2(3, -4)), Vector2(0, -4));
    // On a tie x is kept. With false the shorter axis stays instead of the longer one.
    EXPECT_EQ(MatrixExtensions::MapToCardinal(Vector2(4, 4)), Vector2(4, 0));
    EXPECT_EQ(MatrixExtensions::MapToCardinal(Vector2(5, 1), false), Vector2(0, 1));
}
