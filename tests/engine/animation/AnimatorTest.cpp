/*
 * Plays animation clips on a small dog made of scene objects and checks what becomes of its parts.
 * The fixture builds a tail, eyes and four clips, and notes the events it hears; the tests start
 * clips, advance the world in steps of a hundredth of a second and read the parts, the state and
 * the progress. Together they pin down that clips work relative to the parts' own places, how
 * states follow each other, how layers mix and what listeners may do. The last test reads a set
 * from JSON without a world.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/base/Time.h"
#include "engine/draw/Sprite.h"
#include "engine/json/Json.h"
#include "engine/objects/World.h"
#include "engine/view/SpriteRenderer.h"

using namespace engine;
using testing::ElementsAre;
using Property = AnimationTrack::Property;

namespace {

std::shared_ptr<const Sprite> MakePicture(const char* name)
{
    auto sprite = std::make_shared<Sprite>();
    sprite->name = name;
    return sprite;
}

struct Animators : testing::Test {
    Animators()
    {
        Animator::AddTo(world);
        // The place is off the origin and the scale uneven and flipped, so a clip that overwrote
        // these values instead of building on them would show.
        eyes.SetLocalPosition({2, 3, 0});
        eyes.SetLocalScale({2, -1, 1});
        eyes.Add<SpriteRenderer>().sprite = open;

        AnimationState wag{"WAG", 1};
        wag.loops = true;
        wag.tracks = {{"tail", Property::Angle, {{0, 0}, {0.5f, 40}, {1, 0}}}};
        AnimationState bark{"BARK", 0.5f};
        // BARK covers the special cases: a part named by its path or by its name alone, a picture
        // track without keys, and a part that doesn't exist, which mustn't disturb the rest.
        bark.tracks = {{"head/eyes", Property::Y, {{0, 0}, {0.5f, 10}}},
                       {"eyes", Property::Scale, {{0, 1}, {0.5f, 0.5f}}},
                       {"eyes", Property::Picture, {}, {open, shut}},
                       {"nobody", Property::X, {{0, 1}}}};
        // Events at the very first and the very last moment have to be told as well.
        bark.events = {{0, "breath"}, {0.25f, "woof"}, {0.5f, "over"}};
        AnimationState sit{"SIT", 0.2f};
        sit.next = "WAG";
        sit.tracks = {{"tail", Property::Visible, {{0, 0}}}};
        AnimationState glow{"GLOW", 1};
        glow.tracks = {{"eyes", Property::Alpha, {{0, 0}}}, {"tail", Property::Angle, {{0, 100}}}};
        set->states = {wag, bark, sit, glow};
        animator = &dog.Add<Animator>(set);
        animator->onEvent.Add([this](const std::string& name) { notes.push_back(name); });
    }
    void Play(double seconds)
    {
        // Rounded, because a product such as 0.29 * 100 comes out just below 29 and would lose a
        // step if it were cut off.
        for (long i = std::lround(seconds * 100); i > 0; --i)
            world.Frame(0.01);
    }

    // Stands before the objects, because members are initialised in this order and the objects
    // below are created in it.
    World world;
    SceneObject& dog = world.Create("Dog");
    SceneObject& tail = dog.AddChild("tail");
    SceneObject& eyes = dog.AddChild("head").AddChild("eyes");
    std::shared_ptr<const Sprite> open = MakePicture("open"), shut = MakePicture("shut");
    std::shared_ptr<AnimationSet> set = std::make_shared<AnimationSet>();
    Animator* animator;
    std::vector<std::string> notes;
};

}  // namespace

TEST_F(Animators, MovePartsAroundTheirOwnPlaces)
{
    EXPECT_TRUE(animator->Play("BARK"));
    EXPECT_EQ(animator->CurrentState(), "BARK");
    Play(0.01);
    // The first frame after Play shows the start of the clip and doesn't advance it yet, so the
    // eyes are still at home.
    EXPECT_EQ(eyes.LocalPosition(), Vector3(2, 3, 0));
    Play(0.3);
    // Now 0.3 of 0.5 seconds have passed. At an even pace the offset would be 6 and the height 9;
    // the test only asks for more than 7.
    EXPECT_GT(eyes.LocalPosition().y, 7);
    EXPECT_EQ(eyes.Get<SpriteRenderer>()->sprite, shut);
    Play(0.3);
    // The clip is over and holds its last moment: 3 + 10 gives a height of 13, and half of the
    // scale (2, -1, 1) is (1, -0.5, 1).
    EXPECT_EQ(eyes.LocalPosition(), Vector3(2, 13, 0));
    EXPECT_EQ(eyes.LocalScale(), Vector3(1, -0.5f, 1));
    EXPECT_THAT(notes, ElementsAre("breath", "woof", "over"));
    EXPECT_EQ(animator->Progress(), 1);

    // What the next clip doesn't move goes home.
    animator->Play("WAG");
    // 51 frames, the first of which stands still, lead to 0.5 seconds, where the tail's key is 40.
    // One more second is a whole loop and leads to the same angle.
    Play(0.51);
    EXPECT_EQ(eyes.LocalPosition(), Vector3(2, 3, 0));
    EXPECT_EQ(eyes.LocalScale(), Vector3(2, -1, 1));
    EXPECT_EQ(eyes.Get<SpriteRenderer>()->sprite, open);
    EXPECT_NEAR(tail.LocalAngle(), 40, 1);
    Play(1);
    EXPECT_NEAR(tail.LocalAngle(), 40, 1);
    // Switching the animator off puts the parts back at once, without another frame. DeltaAngle
    // makes an angle just below 360 count as near 0.
    animator->SetEnabled(false);
    EXPECT_NEAR(DeltaAngle(tail.LocalAngle(), 0), 0, 1e-3f);
}

TEST_F(Animators, StartAgainOnlyIfTold)
{
    // An unknown name is refused and leaves the state as it was, here empty.
    EXPECT_FALSE(animator->Play("FLY"));
    EXPECT_EQ(animator->CurrentState(), "");
    animator->Play("WAG");
    Play(0.3);
    animator->Play("WAG");
    // The second Play of the running clip changed nothing: 30 frames, less the first that stands
    // still, make 0.29 of one second. Only a given start time, as in the next call, sets it back.
    EXPECT_NEAR(animator->Progress(), 0.29f, 0.001f);
    animator->Play("WAG", 0.0f);
    EXPECT_EQ(animator->Progress(), 0);

    // Eyes shut and held: the last moment of a clip, and no further.
    animator->Play("BARK", 1.0f);
    // With no speed the clip stays where Play put it, yet the frame still applies its pose.
    animator->speed = 0;
    Play(0.5);
    EXPECT_EQ(animator->Progress(), 1);
    EXPECT_EQ(eyes.Get<SpriteRenderer>()->sprite, shut);
    animator->speed = 1;

    // SIT hides the tail for 0.2 seconds and then leads to WAG. WAG has no track for visibility,
    // so the tail has to come back by itself.
    animator->Play("SIT");
    Play(0.02);
    EXPECT_FALSE(tail.IsActive());
    Play(0.3);
    EXPECT_EQ(animator->CurrentState(), "WAG");
    EXPECT_TRUE(tail.IsActive());
}

TEST_F(Animators, LayersAreWeighted)
{
    animator->Play("GLOW");
    // BARK runs on layer 1 above GLOW on layer 0. They move different properties of the eyes, so
    // both must show at once.
    animator->Play("BARK", {}, 1);
    Play(0.1);
    EXPECT_EQ(eyes.Get<SpriteRenderer>()->color.a, 0);
    EXPECT_GT(eyes.LocalPosition().y, 3);
    // At half weight the values lie midway between the part's own and the clip's: alpha between 1
    // and 0 is 0.5, and the angle between 0 and 100 is 50.
    animator->SetLayerWeight(0, 0.5f);
    Play(0.1);
    EXPECT_EQ(eyes.Get<SpriteRenderer>()->color.a, 0.5f);
    EXPECT_NEAR(tail.LocalAngle(), 50, 0.01f);
}

TEST_F(Animators, RulesAnswerParametersAndTriggers)
{
    AnimationState common{"Common"}, rare{"Rare"}, shine{"Shine", 0.1f};
    shine.next = "Common";
    auto tag = std::make_shared<AnimationSet>();
    tag->states = {common, rare, shine};
    // The last rule names no state to come from and gives no test: it answers a trigger from
    // whatever state is current, here Rare.
    tag->rules = {{"Common", "Rare", "rarity", AnimationRule::Test::Above, 1},
                  {"Rare", "Common", "rarity", AnimationRule::Test::Below, 2},
                  {"", "Shine", "shine"}};
    tag->start = "Common";
    animator->SetClips(tag);
    std::vector<std::string> entered;
    animator->onEnter.Add([&](const AnimationState& state) { entered.push_back(state.name); });
    animator->onLeave.Add([&](const AnimationState& state) { entered.push_back("-" + state.name); });
    EXPECT_EQ(animator->CurrentState(), "Common");
    animator->SetParameter("rarity", 3);
    Play(0.02);
    EXPECT_EQ(animator->CurrentState(), "Rare");
    animator->SetTrigger("shine");
    Play(0.02);
    EXPECT_EQ(animator->CurrentState(), "Shine");
    Play(0.2);
    EXPECT_EQ(animator->CurrentState(), "Rare");
    // Shine leads to Common, but the rarity is still 3, so the first rule leads straight on to
    // Rare. The listeners see that short visit to Common; entries with a minus are states being
    // left.
    EXPECT_THAT(entered, ElementsAre("-Common", "Rare", "-Rare", "Shine", "-Shine", "Common", "-Common", "Rare"));
}

TEST_F(Animators, ListenersMayPlayExchangeAndDestroy)
{
    // Exchanges the clips while one of their events is being told, and drops the fixture's own
    // hold on the old set. The animator mustn't go on reading the old clip, so "over" is never
    // heard.
    animator->onEvent.Add([this](const std::string& name) {
        if (name == "woof") {
            auto other = std::make_shared<AnimationSet>();
            other->states = {{"OTHER"}};
            animator->SetClips(other);
            set = nullptr;
        }
    });
    animator->Play("BARK");
    Play(0.4);
    EXPECT_THAT(notes, ElementsAre("breath", "woof"));
    // The new set names no start, so no state is current, and the parts are back home.
    EXPECT_EQ(animator->CurrentState(), "");
    EXPECT_EQ(eyes.LocalPosition(), Vector3(2, 3, 0));
    // The dog and its animator end inside the animator's own call. The pointer is dead afterwards,
    // so nothing may be read through it from here on.
    animator->onEnter.Add([this](const AnimationState&) { dog.DestroyNow(); });
    animator->Play("OTHER");
    Play(0.1);
}

TEST(AnimationSets, AreReadFromFiles)
{
    AnimationSet set;
    ASSERT_TRUE(ReadJson(R"({"start": "A", "rules": [{"to": "B", "parameter": "shine", "test": "above", "value": 2}],
        "states": [{"name": "A", "length": 2, "events": [{"seconds": 1, "name": "bark"}],
                    "tracks": [{"part": "tail", "property": "angle", "keys": [[0, 0], [2, 10]]}]}]})",
                         set, "test"));
    ASSERT_TRUE(set.Find("A"));
    EXPECT_EQ(set.Find("A")->tracks[0].property, Property::Angle);
    // Halfway in time between the keys (0, 0) and (2, 10).
    EXPECT_FLOAT_EQ(set.Find("A")->tracks[0].Evaluate(1, 2), 5);
    EXPECT_EQ(set.rules[0].test, AnimationRule::Test::Above);
    // A rule may name a state that the set doesn't have; finding it gives null.
    EXPECT_FALSE(set.Find("B"));
}
