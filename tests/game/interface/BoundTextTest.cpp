#include "InterfaceTest.h"
#include "game/flow/SharedVariables.h"
#include "game/interface/DisplayIntVariableString.h"

namespace Scrumble {

using BoundTexts = InterfaceTest;

TEST_F(BoundTexts, NumbersAreShortened)
{
    const auto& styles = DisplayIntVariableString::DefaultConditionals();
    struct Case {
        int value;
        const char *plain, *rounded;
    };
    for (const Case& c : {Case{0, "0", "0"},
                          {9999, "9999", "9999"},
                          {25000, "25000", "25K"},
                          {12345, "12345", "12.3K"},
                          {2500000, "2500000", "2500K"},
                          {-12, "-12", "-12"}}) {
        EXPECT_EQ(DisplayIntVariableString::FormatValue(c.value, {}), c.plain);
        EXPECT_EQ(DisplayIntVariableString::FormatValue(c.value, styles), c.rounded);
    }
}

TEST_F(BoundTexts, CountUpToTheNewValue)
{
    Shared<int>& money = SharedVariables::Int("money for a test");
    money = 100;
    SceneObject& object = runtime.world.Create("text");
    auto& text = object.Add<engine::Text>();
    auto& display = object.Add<DisplayIntVariableString>();
    display.intVariable = "money for a test";
    display.beforeInt = "$";
    display.lerpNumber = true;
    display.ConditionalTexts = {{0, "broke"}};

    Frame(2);
    EXPECT_NE(text.GetText(), "$100");
    Frame(60);
    EXPECT_EQ(text.GetText(), "$100");
    money = 50;
    Frame(20);
    EXPECT_NE(text.GetText(), "$50");
    Frame(45);
    EXPECT_EQ(text.GetText(), "$50");
    money = 0;
    Frame();
    EXPECT_EQ(text.GetText(), "broke") << "exact values don't wait for the count";
    SharedVariables::ResetStatics();
}

}  // namespace Scrumble
