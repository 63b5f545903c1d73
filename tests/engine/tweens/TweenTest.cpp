/*
 * Checks tweens by playing them in a World frame by frame and reading the objects they change.
 * Callbacks collect notes whose order is compared, and Await turns the end of a tween into a word,
 * "finished" or "cancelled". Most tests share a fixture with one card; those about the end of a
 * world or the reuse of records build their own. Tween::AddTo has to be called for a world before
 * its frames can move anything.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Time.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "engine/tweens/Tween.h"

using namespace engine;
using testing::ElementsAre;

namespace {

struct Tweens : testing::Test {
    Tweens() { Tween::AddTo(world); }
    // Rounds to whole frames of 1/60: 0.25 seconds are 15 frames, and 0.02 are 1.2 and so a single
    // one.
    void Play(double seconds)
    {
        for (long i = std::lround(seconds * 60); i > 0; --i)
            world.Frame(1.0 / 60);
    }
    // Declared before the card, whose initializer creates it in this world.
    World world;
    SceneObject& card = world.Create("Card");
    std::vector<std::string> notes;
    // The returned call keeps its own copy of the text but points to the fixture, so it must not
    // outlive it.
    auto Note(std::string note)
    {
        return [this, note] { notes.push_back(note); };
    }
};

// The answer stays empty while the tween runs. It is written when the tween ends, so the string
// must still exist by then.
Task<void> Await(Tween tween, std::string* answer)
{
    try {
        const Task<void> finished = tween.Finished();
        co_await finished;
        *answer = "finished";
    } catch (const Cancelled&) {
        *answer = "cancelled";
    }
}

}  // namespace

TEST_F(Tweens, ReachTheirPlacesInEverySpace)
{
    SceneObject& table = world.Create("Table");
    table.SetPosition({10, 0, 0});
    // Keeps the local position, which puts the card at x = 10 in the world. Halfway to 20 is 15;
    // at 30 frames for 10 units, a tolerance of 0.4 is little more than one frame.
    card.SetParent(&table, false);
    const Tween move = Tween::Move(card, {20, 4, 0}, 0.5f).SetEase(Ease::Linear);
    Play(0.25);
    EXPECT_NEAR(card.Position().x, 15, 0.4f);
    Play(0.3);
    // The target was given in world space: 20 less the 10 of the table leaves a local 10.
    EXPECT_EQ(card.LocalPosition(), Vector3(10, 4, 0));
    EXPECT_FALSE(move.IsRunning());

    // Two axes are two tweens that don't disturb each other.
    Tween::LocalMoveX(card, 1, 0.2f);
    Tween::LocalMoveY(card, 2, 0.4f);
    Play(0.5);
    EXPECT_EQ(card.LocalPosition(), Vector3(1, 2, 0));

    SceneObject& label = table.AddChild("Label");
    label.MakeRect();
    Tween::AnchoredMove(label, {30, 40}, 0.1f);
    Play(0.2);
    EXPECT_EQ(label.Rect()->AnchoredPosition(), Vector2(30, 40));

    card.SetLocalPosition({});
    // Both legs are 10 long, so at constant speed the corner is reached at half time.
    Tween::LocalMoveAlong(card, {{0, 10, 0}, {10, 10, 0}}, 1).SetEase(Ease::Linear);
    Play(0.5);
    EXPECT_NEAR(card.LocalPosition().x, 0, 1.5f);
    EXPECT_NEAR(card.LocalPosition().y, 10, 1.5f);
    Play(0.6);
    EXPECT_EQ(card.LocalPosition(), Vector3(10, 10, 0));
}

TEST_F(Tweens, TurnAsFarAsTold)
{
    struct Case {
        float start, by, halfway;
    };
    // Halfway is start + by / 2, taken round the circle: 30 - 90 = -60, which is 300. The
    // tolerance of 7 covers one frame of the fastest turn, 360 / 60 = 6 degrees.
    for (const Case& c : {Case{0, 180, 90}, Case{0, -360, 180}, Case{30, -180, 300}}) {
        SCOPED_TRACE(c.by);
        card.SetLocalAngle(c.start);
        Tween::RotateBy(card, c.by, 1).SetEase(Ease::Linear);
        Play(0.5);
        EXPECT_NEAR(DeltaAngle(card.LocalAngle(), c.halfway), 0, 7);
        Play(0.6);
        EXPECT_NEAR(DeltaAngle(card.LocalAngle(), c.start + c.by), 0, 0.01f);
    }
    // A card that leans to the right gets upright without a somersault.
    card.SetLocalAngle(-10);
    Tween::Rotate(card, 0, 1);
    // 70 frames outlast the 60 of the tween. Looking after each one catches a detour the long way
    // round, which the end value alone would hide.
    for (int i = 0; i < 70; ++i) {
        Play(1.0 / 60);
        EXPECT_LT(std::abs(DeltaAngle(0, card.LocalAngle())), 10.1f);
    }
}

TEST_F(Tweens, ChangeAnyValue)
{
    int money = 0;
    Color color;
    // Nothing on the card changes; the values go to the callbacks alone. The int must end exactly
    // on its target despite its size.
    Tween::Value(card, 5, -2'000'000, 0.2f, [&](int value) { money = value; });
    Tween::Value(card, Color::White(), Color::Clear(), 0.2f, [&](Color value) { color = value; });
    Play(0.1);
    EXPECT_LT(money, 5);
    Play(0.15);
    EXPECT_EQ(money, -2'000'000);
    EXPECT_EQ(color, Color::Clear());
}

TEST_F(Tweens, OfNoLengthCountAtOnce)
{
    Tween::Scale(card, 3, 0).OnEnd(Note("end"));
    // The value is there before any frame. The end call has come after one frame, even though the
    // game is paused.
    EXPECT_EQ(card.LocalScale().x, 3);
    Time::SetPaused(true);
    Play(0.02);
    EXPECT_THAT(notes, ElementsAre("end"));
    Time::SetPaused(false);

    // Unless they are to wait, or are part of something longer.
    Tween::Scale(card, 1, 0).SetDelay(0.1f);
    EXPECT_EQ(card.LocalScale().x, 3);
    Play(0.2);
    EXPECT_EQ(card.LocalScale().x, 1);
    Sequence late(card);
    // The tween exists before Append sees it, yet its value must not show until the pause is over.
    late.AppendPause(0.1f).Append(Tween::Scale(card, 2, 0));
    EXPECT_EQ(card.LocalScale().x, 1);
    Play(0.2);
    EXPECT_EQ(card.LocalScale().x, 2);
}

TEST_F(Tweens, BlowsLeaveNothingBehind)
{
    // A pose away from zero, so that falling back to zero can't pass for falling back to where the
    // card was.
    card.SetLocalPosition({1, 2, 3});
    card.SetLocalAngle(20);
    // Each lambda has a type of its own; std::function gives them the common one that the list
    // needs.
    const auto blows = {
        std::function([&] { return Tween::PunchPosition(card, {0, 15, 0}, 0.25f, 10, 0.5f); }),
        std::function([&] { return Tween::PunchRotation(card, {0, 0, 30}, 0.25f, 20); }),
        std::function([&] { return Tween::PunchScale(card, {0.5f, 0.5f, 0}, 0.25f); }),
        std::function([&] { return Tween::ShakePosition(card, {5, 5, 0}, 0.5f, 20); }),
        std::function([&] { return Tween::ShakeRotation(card, {0, 0, 20}, 0.5f, 20); }),
    };
    const Matrix4 before = card.WorldMatrix();
    for (const auto& blow : blows) {
        const Tween tween = blow();
        Play(0.1);
        EXPECT_NE(card.WorldMatrix(), before);
        // Cut off by the next blow.
        tween.Stop(true);
        blow();
        // Longer than the longest blow, 0.5, so the second one has died down before the
        // comparison.
        Play(0.6);
        for (std::size_t i = 0; i < 16; ++i)
            EXPECT_NEAR(card.WorldMatrix().m[i], before.m[i], 1e-4f);
    }
    float highest = 0, lowest = 0;
    Tween::PunchPosition(card, {0, 10, 0}, 0.5f, 10, 0.5f).OnUpdate([&] {
        // The card rests at y = 2, so taking that off leaves the swing itself: up to about 10
        // first, then between 2 and 5 below.
        highest = std::max(highest, card.LocalPosition().y - 2);
        lowest = std::min(lowest, card.LocalPosition().y - 2);
    });
    Play(0.6);
    EXPECT_NEAR(highest, 10, 0.5f);
    EXPECT_LT(lowest, -2);
    EXPECT_GT(lowest, -5);
}

TEST_F(Tweens, StopWithAndWithoutCompletion)
{
    SceneObject& other = world.Create("Other");
    Tween::Scale(card, 2, 1).SetId(888).OnEnd(Note("card"));
    Tween::Scale(other, 2, 1).SetId(888).OnEnd(Note("other"));
    const Tween third = Tween::MoveX(other, 5, 1).OnEnd(Note("third"));
    Play(0.1);
    // Without completion the scale stays where it was and the end call is left out; "card" is
    // missing from the notes.
    Tween::StopAll(card);
    EXPECT_LT(card.LocalScale().x, 2);
    // The id reaches only the tween that carries it; the third, on the same object, goes on.
    Tween::StopAll(888, true);
    EXPECT_EQ(other.LocalScale().x, 2);
    EXPECT_TRUE(third.IsRunning());
    third.Stop(true);
    // Stopping again does nothing, so "third" is noted just once.
    third.Stop(true);
    EXPECT_EQ(other.Position().x, 5);
    EXPECT_THAT(notes, ElementsAre("other", "third"));
    Play(1);
    EXPECT_EQ(notes.size(), 2u);
    EXPECT_EQ(Tween::CountRunning(), 0);

    // The record is used again by now; the old handle must not reach its new owner.
    const Tween next = Tween::Scale(card, 1, 1);
    third.Stop();
    EXPECT_TRUE(next.IsRunning());
}

// Three ways to end: the target is destroyed, the tween is stopped, or it plays through. Only the
// last counts as finished, and a destroyed target also silences the end call.
TEST_F(Tweens, EndWithTheirTarget)
{
    std::string answer, stopped, whole;
    Await(Tween::Scale(card, 2, 1).OnEnd(Note("end")), &answer);
    SceneObject& other = world.Create("Other");
    const Tween slide = Tween::MoveX(other, 1, 1);
    Await(slide, &stopped);
    Await(Tween::MoveY(other, 1, 0.3f), &whole);
    Play(0.1);
    card.Destroy();
    slide.Stop();
    // The awaiter of a stopped tween hears of it inside Stop, without another frame.
    EXPECT_EQ(stopped, "cancelled");
    Play(0.1);
    EXPECT_EQ(answer, "cancelled");
    EXPECT_TRUE(notes.empty());
    Play(0.2);
    EXPECT_EQ(whole, "finished");
}

TEST_F(Tweens, EndCallsMayStartAndStopOthers)
{
    const Tween victim = Tween::MoveX(card, 1, 0.1f).OnEnd(Note("never"));
    // Runs in the middle of an update, at half the time of the victim, whose end call must then
    // never come.
    Tween::Rotate(card, {0, 90, 0}, 0.05f).OnEnd([&] {
        victim.Stop();
        Tween::Rotate(card, {0, 0, 0}, 0.05f).OnEnd(Note("flipped"));
        // So many new tweens at once that whatever holds them has to stand growing while it is
        // being gone through.
        for (int i = 0; i < 100; ++i)
            Tween::Value(card, 0.0f, 1.0f, 0.01f, [](float) {});
    });
    Play(0.2);
    EXPECT_THAT(notes, ElementsAre("flipped"));
    // A w of 1 means no rotation: the card has turned back.
    EXPECT_NEAR(card.LocalRotation().w, 1, 1e-4f);
}

TEST_F(Tweens, GoOnWhilePausedIfAsked)
{
    Tween::MoveX(card, 1, 0.1f);
    Tween::MoveY(card, 1, 0.1f).SetUnscaled();
    Time::SetPaused(true);
    Play(0.3);
    EXPECT_EQ(card.Position(), Vector3(0, 1, 0));
    Time::SetPaused(false);
    // The first tween still has its whole length ahead, as it didn't move during the pause.
    Play(0.2);
    EXPECT_EQ(card.Position(), Vector3(1, 1, 0));
}

TEST_F(Tweens, RepeatAndComeBack)
{
    // Out in 0.1 and back in 0.1. The end call comes once, after both loops.
    Tween::MoveX(card, 10, 0.1f).SetLoops(2, true).OnEnd(Note("back"));
    Play(0.1);
    EXPECT_GT(card.Position().x, 8);
    Play(0.15);
    EXPECT_EQ(card.Position().x, 0);
    EXPECT_THAT(notes, ElementsAre("back"));
    const Tween spin = Tween::RotateBy(card, -360, 0.5f).SetLoops(-1);
    Play(5);
    EXPECT_TRUE(spin.IsRunning());
    // An endless tween can be completed too; it lands at the end of a turn, and -360 degrees is
    // the same as 0.
    spin.Stop(true);
    EXPECT_NEAR(DeltaAngle(card.LocalAngle(), 0), 0, 0.01f);
}

TEST_F(Tweens, SequencesKeepTheirOrder)
{
    // The call inserted at 0.15 falls after the first move, which ends at 0.1, and before the end
    // of the second.
    Sequence show(card);
    show.Append(Tween::MoveX(card, 1, 0.1f).OnStart(Note("start")).OnEnd(Note("there")))
        .AppendCall(Note("call"))
        .Join(Tween::Scale(card, 2, 0.1f))
        .AppendPause(0.1f)
        .Append(Tween::MoveX(card, 5, 0.1f).OnEnd(Note("further")))
        .InsertCall(0.15f, Note("pause"))
        .OnEnd(Note("end"));
    // However long the frames are.
    for (const double frame : {1.0 / 60, 0.1}) {
        SCOPED_TRACE(frame);
        for (int i = 0; i < 30; ++i)
            world.Frame(frame);
        EXPECT_THAT(notes, ElementsAre("start", "there", "call", "pause", "further", "end"));
        EXPECT_EQ(card.Position().x, 5);
        EXPECT_EQ(card.LocalScale().x, 2);
        // The second pass uses frames of 0.1, in which several entries can fall due at once and
        // must still come in order.
        if (frame == 0.1)
            break;
        notes.clear();
        card.SetPosition({});
        // The handle goes at the end of this pass, but the sequence plays on in the next. It has
        // no scale, so the 2 checked there is left over from the first.
        Sequence again(card);
        again.Append(Tween::MoveX(card, 1, 0.1f).OnStart(Note("start")).OnEnd(Note("there")))
            .AppendCall(Note("call"))
            .AppendPause(0.1f)
            .Append(Tween::MoveX(card, 5, 0.1f).OnEnd(Note("further")))
            .InsertCall(0.15f, Note("pause"))
            .OnEnd(Note("end"));
    }
    notes.clear();
    Sequence cut(card);
    cut.Append(Tween::MoveX(card, 1, 1).OnEnd(Note("one"))).Append(Tween::MoveX(card, 9, 1)).OnEnd(Note("end"));
    Play(0.1);
    // Completes every part in order, including the second move, which hadn't begun: its target 9
    // wins, and "one" is still called.
    cut.Stop(true);
    EXPECT_EQ(card.Position().x, 9);
    EXPECT_THAT(notes, ElementsAre("one", "end"));
}

TEST_F(Tweens, SequencesRepeat)
{
    Sequence hop(card);
    hop.Append(Tween::LocalMoveY(card, 1, 0.1f)).AppendCall(Note("up")).Append(Tween::LocalMoveY(card, 0, 0.1f));
    hop.SetLoops(3);
    // Three loops of 0.2 take 0.6, so all have ended.
    Play(0.7);
    EXPECT_THAT(notes, ElementsAre("up", "up", "up"));
    EXPECT_EQ(card.LocalPosition().y, 0);
    EXPECT_EQ(Tween::CountRunning(), 0);

    Sequence sway(card);
    sway.Append(Tween::LocalMoveX(card, 1, 0.1f)).Append(Tween::LocalMoveY(card, 1, 0.1f));
    sway.SetLoops(2, true);
    // The turning point: x is exactly 1 because its part is over, y only nearly. On the way back
    // the parts run in reverse order.
    Play(0.2);
    EXPECT_NEAR(card.LocalPosition().y, 1, 0.1f);
    EXPECT_EQ(card.LocalPosition().x, 1);
    Play(0.3);
    EXPECT_EQ(card.LocalPosition(), Vector3(0, 0, 0));
}

TEST(TweensAtTheEnd, LeaveNobodyWaiting)
{
    // Stands outside the block because the waiting coroutine writes to it while the world is being
    // torn down.
    std::string answer;
    {
        World world;
        Tween::AddTo(world);
        SceneObject& card = world.Create("Card");
        Sequence show(card);
        const Tween inner = Tween::MoveX(card, 1, 1);
        show.Append(inner);
        Await(inner, &answer);
        world.Frame(0.1);
    }
    EXPECT_EQ(answer, "cancelled");
    EXPECT_EQ(Tween::CountRunning(), 0);
}

TEST(TweensAtTheEnd, AreUsedAgainOnlyOnce)
{
    World world;
    Tween::AddTo(world);
    SceneObject& card = world.Create("Card");
    Sequence hasty(card);
    hasty.Append(Tween::MoveX(card, 1, 1));
    hasty.Stop();  // in the very frame in which it was made
    world.Frame(0.1);

    std::vector<SceneObject*> dogs;
    for (int i = 0; i < 4; ++i) {
        dogs.push_back(&world.Create("Dog"));
        Tween::MoveX(*dogs.back(), 1, 0.1f);
    }
    world.Frame(0.1);
    world.Frame(0.1);
    // If a record were handed out twice, two dogs would share it and one of them would not arrive.
    for (const SceneObject* dog : dogs)
        EXPECT_EQ(dog->Position().x, 1);
}

TEST(Eases, RunFromStartToEnd)
{
    // Relies on InOutBounce being the last ease and on values without gaps; one added after it
    // would go untested.
    for (int i = 0; i <= int(Ease::InOutBounce); ++i) {
        SCOPED_TRACE(i);
        const Ease ease = Ease(i);
        EXPECT_EQ(Evaluate(ease, 0), 0);
        EXPECT_EQ(Evaluate(ease, 1), 1);
        // No jumps, at the seams of the pieces neither.
        for (int t = 0; t < 2000; ++t)
            EXPECT_LT(std::abs(Evaluate(ease, float(t + 1) / 2000) - Evaluate(ease, float(t) / 2000)), 0.035f) << t;
    }
    EXPECT_FLOAT_EQ(Evaluate(Ease::OutQuad, 0.5f), 0.75f);
    // Beyond 1 on purpose, as this ease overshoots. The quadratic one gives 1 - 0.5 * 0.5 = 0.75
    // and the cubic 1 - 0.125 = 0.875.
    EXPECT_NEAR(Evaluate(Ease::OutBack, 0.5f), 1.0876975f, 1e-5f);
    EXPECT_FLOAT_EQ(Evaluate(Ease::OutCubic, 0.5f), 0.875f);
}
