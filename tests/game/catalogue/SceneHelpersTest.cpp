/*
 * Exercises helpers for components in a scene: delayed calls, filling in missing references,
 * singletons, slot widths and dictionaries in JSON. Time moves just when a test calls Frame, so
 * what happens at once and what waits can be told apart. The delayed calls write to a string whose
 * order is the order of execution.
 */
#include <gtest/gtest.h>

#include "engine/interface/Layout.h"
#include "engine/json/Json.h"
#include "game/catalogue/ComponentSingleton.h"
#include "game/catalogue/ConstantsUI.h"
#include "game/catalogue/SceneComponentExtensions.h"
#include "game/catalogue/SerializedDictionary.h"

using namespace Scrumble;
namespace Helpers = SceneComponentExtensions;

namespace {

class Whistle final : public ComponentSingleton<Whistle> {};

}  // namespace

TEST(SceneHelpers, DelaysCountFramesAndEndWithTheirComponent)
{
    World world;
    Component& dog = world.Create("Dog").Add<Component>();
    std::string heard;
    // A delay of 0 frames runs inside the call, before it returns.
    Helpers::EasyDelayFrame(
        dog, [&] { heard += '0'; }, 0);
    EXPECT_EQ(heard, "0");
    Helpers::EasyDelayFrame(dog, [&] { heard += '1'; });
    Helpers::EasyDelayFrame(
        dog, [&] { heard += '3'; }, 3);
    // A delay of 0 seconds is different: it still waits for the next frame, where it runs after
    // the one-frame delay that was asked for earlier.
    Helpers::EasyDelay(dog, 0, [&] { heard += 's'; });
    EXPECT_EQ(heard, "0");
    world.Frame(0.02);
    EXPECT_EQ(heard, "01s");
    world.Frame(0.02);
    EXPECT_EQ(heard, "01s");
    world.Frame(0.02);
    EXPECT_EQ(heard, "01s3");

    Helpers::EasyDelay(dog, 0.05, [&] { heard += '!'; });
    // Two ways to lose a delay: the first is cleared and the second goes with its object. Five
    // frames make 0.1 seconds, long enough for both to have fired.
    Helpers::EasyDelayClear(dog);
    Helpers::EasyDelay(dog, 0.05, [&] { heard += '!'; });
    dog.Object().Destroy();
    for (int i = 0; i < 5; ++i)
        world.Frame(0.02);
    EXPECT_EQ(heard, "01s3");
}

TEST(SceneHelpers, FillWhatIsMissing)
{
    World world;
    SceneObject& row = world.Create("Row");
    Component& self = row.Add<Component>();
    Whistle& whistle = row.AddChild("Slot").Add<Whistle>();
    Ref<Whistle> found;
    // The whistle hangs on a child, which is outside the component and its parents, so the
    // reference stays empty.
    Helpers::FillNullComponent(self, found, Helpers::SelfAndParent);
    EXPECT_FALSE(found);
    Helpers::FillNullComponent(self, found, Helpers::Any);
    EXPECT_EQ(found, &whistle);
    EXPECT_EQ(Helpers::GetComponentsInImmediateChildren<Whistle>(row).size(), 1u);
    EXPECT_EQ(&Whistle::Instance(), &whistle);

    SceneObject& second = world.Create("Second");
    second.Add<Whistle>();
    // A second singleton takes its whole object with it, and the first stays in charge.
    EXPECT_TRUE(second.IsDestroyed());
    Whistle::DestroySingleton();
    EXPECT_FALSE(Whistle::Exists());
    // Asking for the instance when there is none creates an object named after the class.
    EXPECT_EQ(Whistle::Instance().Object().Name(), "Whistle");

    // 62.5 goes down and 187.5 goes up, because halves are rounded to the even number. Both inputs
    // are exact as floats, so these really are halves.
    EXPECT_EQ(Helpers::SecondsToMilliseconds(0.0625f), 62);
    EXPECT_EQ(Helpers::SecondsToMilliseconds(0.1875f), 188);
}

TEST(SceneHelpers, SlotsGrowUnderThePointer)
{
    World world;
    SceneObject& row = world.Create("Row");
    auto& slot = row.AddChild("Slot").Add<engine::LayoutElement>();
    auto& last = row.AddChild("Slot").Add<engine::LayoutElement>();
    slot.minimum.x = last.minimum.x = 196;
    world.Frame(1.0 / 60);
    Constants::UI::UpdateCardLayoutWidth(&slot, true);
    // The last slot of the row does not grow, and a null slot is ignored.
    Constants::UI::UpdateCardLayoutWidth(&last, true);
    Constants::UI::UpdateCardLayoutWidth(nullptr, true);
    EXPECT_NEAR(slot.minimum.x, 222, 0.01f);
    EXPECT_EQ(last.minimum.x, 196);
    // A long frame shows that shrinking stops at the original 196 and does not overshoot.
    world.Frame(0.1);
    Constants::UI::UpdateCardLayoutWidth(&slot, false);
    EXPECT_EQ(slot.minimum.x, 196);
}

TEST(SceneHelpers, DictionariesComeBackFromTheirTwoLists)
{
    SerializedDictionary<std::string, int> bones, read;
    bones.dictionary = {{"Ace", 1}, {"Two", 2}};
    ASSERT_TRUE(engine::ReadJson(engine::WriteJson(bones), read, "bones"));
    EXPECT_EQ(read.dictionary, bones.dictionary);
    // The second key has no value and is dropped. The earlier Ace and Two must vanish as well,
    // since reading replaces the contents.
    ASSERT_TRUE(engine::ReadJson(R"({"m_Values": [3], "m_Keys": ["Three", "Four"]})", read, "bones"));
    EXPECT_EQ(read.dictionary, (std::map<std::string, int>{{"Three", 3}}));
}
