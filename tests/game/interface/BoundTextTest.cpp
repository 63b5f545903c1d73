/*
 * Checks texts that follow shared variables or the language. A display finds its variable by name,
 * so a test changes the shared number and reads what the text component shows. Counting up takes
 * frames, while exact values and language changes show sooner. The variables are static and
 * outlive a test, hence the names made for tests and the reset.
 */
#include "InterfaceTest.h"
#include "foundation/localisation/Localisation.h"
#include "game/common/Locator.h"
#include "game/common/SharedVariables.h"
#include "game/interface/DisplayIntVariableString.h"
#include "game/interface/DisplayStringVariable.h"
#include "game/interface/LocalisedText.h"

namespace Scrumble {

using BoundTexts = InterfaceTest;

TEST_F(BoundTexts, NumbersAreShortened)
{
    const auto& styles = DisplayIntVariableString::DefaultConditionals();
    struct Case {
        int value;
        const char *plain, *rounded;
    };
    // Without styles a number is shown as it is. The default ones leave 9999 alone and turn 12345
    // into 12.3K, with one decimal that is dropped when it is zero, as in 25K. There is no step
    // for millions: 2500000 becomes 2500K.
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

    // After two frames the count is still under way; the 60 that follow are enough to finish it.
    // The way down from 100 to 50 is checked likewise.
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

TEST_F(BoundTexts, FollowTheLanguage)
{
    // Builds a language with the same two keys, so that switching changes only the words.
    const auto language = [](const char* name, const char* dog, const char* slow) {
        auto result = std::make_shared<Tamsel::LocalisationLanguage>(name);
        result->title = name;
        result->localKeys.Add(std::make_shared<Tamsel::LocalisationKVP>("dog", dog));
        result->localKeys.Add(std::make_shared<Tamsel::LocalisationKVP>("slow", slow));
        return result;
    };
    Tamsel::LocalisationManager languages;
    languages.languages.Add(language("English", "dog", "slow"));
    languages.languages.Add(language("German", "Hund", "langsam"));
    languages.Initialise("English", "English");
    Instance().Localisation = &languages;

    SceneObject& object = runtime.world.Create("dog");  // the name serves as key
    const auto& label = object.Add<engine::Text>();
    object.Add<LocalisedText>();
    SceneObject& option = runtime.world.Create("option");
    const auto& speed = option.Add<engine::Text>();
    auto& display = option.Add<DisplayStringVariable>();
    display.variable = "speed for a test";
    // The shared number is an index into these options. It starts at 0 and shows "slow".
    display.intOptions = {"slow", "no key"};
    Frame();
    EXPECT_EQ(label.GetText(), "dog");
    EXPECT_EQ(speed.GetText(), "slow");

    languages.SetLanguage("German");
    // The texts change while the event is posted; no frame is run before they are read.
    GameEvents::Post(LanguageChanged());
    EXPECT_EQ(label.GetText(), "Hund");
    EXPECT_EQ(speed.GetText(), "langsam");
    // 7 lies beyond the two options and is held at the last index, 1. "no key" has no translation,
    // so the index itself is shown.
    SharedVariables::Int("speed for a test") = 7;
    EXPECT_EQ(speed.GetText(), "1") << "the last option, which has no text";
}

}  // namespace Scrumble
