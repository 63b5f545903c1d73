/*
 * Checks how the garden takes its colours from the chosen theme and from the highlight. The
 * fixture puts small themes into the palette and creates a garden that shows the current one; the
 * tests then set another index or post a highlight, and read back the colour of the object named
 * Sky. The palette is reached through a static accessor, so a test fills it before it relies on an
 * index. The last test instead loads the real content and looks at the pixels of a captured
 * picture.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/base/Log.h"
#include "engine/draw/Material.h"
#include "engine/draw/Picture.h"
#include "engine/interface/Selectable.h"
#include "engine/view/Screen.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/view/View.h"
#include "game/screens/ScreenWorld.h"
#include "game/screens/garden/EnvironmentManager.h"
#include "game/screens/garden/EnvironmentPrefab.h"
#include "game/screens/widgets/OverlayMask.h"
#include "game/screens/widgets/PaletteImage.h"

using namespace Scrumble;

namespace {

const Color kDay = Color::Hex(0xBDE7E2), kNight = Color::Hex(0x343A72), kDimmed = Color::Hex(0x3F2170);

std::shared_ptr<EnvironmentData> Theme(std::shared_ptr<Template> backdrop, Color sky)
{
    auto theme = std::make_shared<EnvironmentData>();
    theme->prefab = std::move(backdrop);
    theme->sky = sky;
    theme->dimFill = kDimmed;
    return theme;
}

// Makes a drawing with one image named Sky, the name by which Sky() finds it and by which the
// highlight keeps it lit. With the default dimTime of 0 the colour changes at once; a longer time
// makes it fade.
std::shared_ptr<Template> Backdrop(const char* name, float dimTime = 0)
{
    return std::make_shared<Template>(name, [dimTime](SceneObject& root) {
        root.Add<EnvironmentPrefab>();
        SceneObject& sky = root.AddChild("Sky");
        sky.Add<engine::Image>();
        auto& palette = sky.Add<PaletteImage>();
        palette.compareToHighlightEvents = true;
        palette.dimTime = dimTime;
    });
}

void Highlight(bool enabled, std::set<std::string, std::less<>> lit = {})
{
    UIHighlight::HighlightData data;
    data.enabled = enabled;
    data.highlightedComponents = std::move(lit);
    GameEvents::Post(data);
}

class GardenTest : public testing::Test {
protected:
    void Show(std::vector<std::shared_ptr<EnvironmentData>> themes)
    {
        EnvironmentIndexVariable::Palette().environments = std::move(themes);
        screen.runtime.world.Create("garden").Add<EnvironmentManager>();
        screen.runtime.Frame(1.0 / 60);
    }
    Color Sky() { return screen.runtime.world.FindObject("Sky")->Get<engine::Image>()->color; }

    ScreenWorld screen;
};

}  // namespace

TEST_F(GardenTest, ChangesWithTheTheme)
{
    const auto first = Backdrop("first"), other = Backdrop("other");
    // The first two share one template and differ in colour only; the third brings another
    // template. So going from 0 to 1 recolours the drawing, and going from 1 to 2 replaces it.
    Show({Theme(first, kDay), Theme(first, kNight), Theme(other, kDay)});
    EXPECT_EQ(Sky(), kDay);
    const Ref<SceneObject> shown = screen.runtime.world.FindObject("first");

    EnvironmentIndexVariable::Palette().SetValue(1);
    EXPECT_EQ(Sky(), kNight);
    EXPECT_EQ(screen.runtime.world.FindObject("first"), shown.Get()) << "the same drawing only takes other colours";

    EnvironmentIndexVariable::Palette().SetValue(2);
    // Another drawing gets a frame to appear, whereas the new colours above were there without
    // one.
    screen.runtime.Frame(1.0 / 60);
    EXPECT_FALSE(shown);
    EXPECT_TRUE(screen.runtime.world.FindObject("other"));
    EXPECT_EQ(Sky(), kDay);
}

TEST_F(GardenTest, DimsWhatTheHighlightLeavesOut)
{
    Show({Theme(Backdrop("garden"), kDay)});
    Highlight(true);
    EXPECT_EQ(Sky(), kDimmed);
    Highlight(true, {"Sky"});
    EXPECT_EQ(Sky(), kDay);
    Highlight(true, {"Money"});
    EXPECT_EQ(Sky(), kDimmed);
    Highlight(false);
    EXPECT_EQ(Sky(), kDay);
}

TEST_F(GardenTest, CanFadeToTheDimmedColour)
{
    Show({Theme(Backdrop("garden", 0.5f), kDay)});
    Highlight(true);
    // After 0.2 of the 0.5 seconds red lies strictly between 0xBD of the day and 0x3F of the
    // dimmed colour.
    screen.runtime.Advance(0.2);
    EXPECT_LT(Sky().r, kDay.r);
    EXPECT_GT(Sky().r, kDimmed.r);
    screen.runtime.Advance(5);
    EXPECT_NEAR(Sky().r, kDimmed.r, 0.01f);
}

TEST_F(GardenTest, MasksFollowTheHighlightByAnyOfTheirNames)
{
    SceneObject& object = screen.runtime.world.Create("Purse");
    object.Add<engine::SpriteRenderer>();
    auto& mask = object.Add<OverlayMask>("Money");
    mask.name = "coins";
    mask.selectable = &object.AddChild("button").Add<engine::Selectable>();
    screen.runtime.Frame(1.0 / 60);
    // Besides the shader value this checks on each call that the button can be pressed just when
    // the mask is lit.
    const auto isLit = [&] {
        const bool lit = mask.activeMaterial->GetFloat("_Dimmed") == 0;
        EXPECT_EQ(mask.selectable->IsInteractable(), lit);
        return lit;
    };
    EXPECT_TRUE(isLit());
    Highlight(true, {"Deck"});
    EXPECT_FALSE(isLit());
    for (const char* id : {"Money", "coins"}) {
        Highlight(true, {id});
        EXPECT_TRUE(isLit()) << id;
    }
    Highlight(true);
    EXPECT_FALSE(isLit());
    Highlight(false);
    EXPECT_TRUE(isLit());
}

TEST(EnvironmentData, KnowsItsColoursByName)
{
    EnvironmentData theme;
    theme.leafStroke = kDay;
    theme.dimStroke = kNight;
    theme.dimFill = kDimmed;
    EXPECT_EQ(theme.GetColor("LeafStroke"), kDay);
    EXPECT_EQ(theme.GetColor("leafstroke"), kDay);
    // This colour was set in no field: it is black, or white once isDarkMode is set.
    EXPECT_EQ(theme.GetColor("modestroke"), Color::Black());
    theme.isDarkMode = true;
    EXPECT_EQ(theme.GetColor("modestroke"), Color::White());
    EXPECT_EQ(theme.GetDimmedColor("LeafStroke"), kNight);
    EXPECT_EQ(theme.GetDimmedColor("modestroke"), kNight);
    EXPECT_EQ(theme.GetDimmedColor(""), kDimmed);

    std::vector<std::string> errors;
    engine::Log::SetEcho(false);
    // The hook writes into a local vector, so it is removed before that vector goes away, and
    // before the ASSERT below, which may leave the test early.
    const int hook = engine::Log::AddHook([&](const engine::LogLine& line) { errors.push_back(line.text); });
    // All capitals are not accepted, though LeafStroke and leafstroke are, and modestroke is not
    // found as ModeStroke. A miss gives white and one log line, so Fence, the second name, is at
    // index 1.
    for (const char* id : {"LEAFSTROKE", "Fence", "ModeStroke", ""})
        EXPECT_EQ(theme.GetColor(id), Color::White());
    engine::Log::RemoveHook(hook);
    engine::Log::SetEcho(true);
    ASSERT_EQ(errors.size(), 4u);
    EXPECT_EQ(errors[1], "Environment.GetColour: could not find colour with ID Fence");
}

TEST_F(GardenTest, ARandomThemeChoosesAnewWhenItIsLeft)
{
    const auto random = std::make_shared<RandomEnvironmentData>();
    random->environments = {Theme(nullptr, kDay), Theme(nullptr, kNight)};
    EnvironmentIndexVariable& palette = EnvironmentIndexVariable::Palette();
    palette.environments = {Theme(nullptr, kDay), random};
    // Seven lies beyond the two entries and ends at index 1, the random theme. That theme has no
    // target until a colour is asked of it.
    palette.SetValue(7);
    EXPECT_EQ(palette.Value(), 1);
    EXPECT_FALSE(random->TargetRandomData());
    const Color sky = random->GetColor("sky");
    EXPECT_EQ(sky, random->TargetRandomData()->sky);

    std::set<EnvironmentData*> chosen;
    for (int i = 0; i < 50; ++i) {
        // Leaving draws a new target and coming back keeps it. If both are equally likely, 50
        // draws miss one of them with a chance of 2 in 2^50.
        palette.SetValue(-3);
        chosen.insert(random->TargetRandomData());
        palette.SetValue(1);
        EXPECT_TRUE(chosen.contains(random->TargetRandomData())) << "choosing it keeps what it stands for";
    }
    EXPECT_EQ(palette.Value(), 1);
    EXPECT_EQ(chosen.size(), 2u);
}

TEST(Garden, EndsAlikeOnBothSidesOfAVeryWideScreen)
{
    ScreenWorld screen(true);
    screen.LoadContent();
    constexpr int kWidth = 712, kHeight = 200;
    engine::Screen::SetSize(kWidth, kHeight);
    screen.Show("environments/garden");
    screen.runtime.Frame(1.0 / 60);
    const engine::Picture picture = screen.runtime.view->Capture();
    const auto isBlack = [&](int x) {
        for (int y = 0; y < kHeight; ++y)
            if (const std::uint8_t* pixel = picture.At(x, y); pixel[0] + pixel[1] + pixel[2] > 0)
                return false;
        return true;
    };
    // Columns 0, 10 and so on up to 350 are held against their mirror images 711, 701 and so on
    // down to 361.
    for (int x = 0; x < kWidth / 2; x += 10)
        EXPECT_EQ(isBlack(x), isBlack(kWidth - 1 - x)) << x;
    EXPECT_TRUE(isBlack(0));
    EXPECT_FALSE(isBlack(kWidth / 2));
}
