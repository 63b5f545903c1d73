/*
 * Runs the goal bar, the money display and the counter of hands in a ScreenWorld without a match.
 * The tests give each widget its parts by hand, change the values it watches, let time pass and
 * read texts, pictures and positions. The goal bar moves only after GameStarted, so tests of its
 * fill and its hops call Begin first. Tables hold the edges, such as negative amounts, a target of
 * zero and numbers beyond the pictures at hand.
 */
#include <gtest/gtest.h>

#include "engine/interface/Graphic.h"
#include "engine/interface/Selectable.h"
#include "engine/particles/ParticleSystem.h"
#include "foundation/Game.h"
#include "game/screens/ScreenWorld.h"
#include "game/screens/widgets/FillBarGoalPoints.h"
#include "game/screens/widgets/HandsRemainingCounterUI.h"
#include "game/screens/widgets/PlayerMoney.h"

using namespace Scrumble;

namespace {

// Makes a sprite that has a name and no image, which is enough to tell which one a widget has
// chosen.
SpritePtr Named(const char* name)
{
    auto sprite = std::make_shared<Sprite>();
    sprite->name = name;
    return sprite;
}

// Builds a goal bar with a target of 200. The six hand pictures are named after their index, so a
// name tells which entry was taken. The bar belongs to the world inside screen, and the pointer is
// good only as long as that.
class GoalBarTest : public testing::Test {
protected:
    GoalBarTest()
    {
        SceneObject& object = screen.runtime.world.Create("bar");
        bar = &object.Add<FillBarGoalPoints>();
        bar->slider = &object.AddChild("slider").Add<engine::Slider>();
        bar->goalText = &object.AddChild("text").Add<engine::Text>();
        bar->HandImage = &object.AddChild("hands").Add<engine::Image>();
        bar->jangle = &object.Add<Jangle>();
        bar->jangle->pivot = &object.AddChild("pivot");
        bar->progressParticles = &object.AddChild("sparks").Add<engine::ParticleSystem>();
        for (const char* hands : {"0", "1", "2", "3", "4", "5"})
            bar->HandSprites.push_back(Named(hands));
        bar->TargetValue = 200;
        screen.runtime.Advance(0.1);
    }
    void Begin()
    {
        // The event sets the bar going; the second that follows lets the fill settle before a test
        // measures it.
        GameEvents::Post(Tamsel::Game::Event::GameStarted(nullptr));
        screen.runtime.Advance(1);
    }

    ScreenWorld screen;
    FillBarGoalPoints* bar = nullptr;
};

}  // namespace

TEST_F(GoalBarTest, FillsWithThePoints)
{
    struct Case {
        int points, target;
        float fill, sparks;
    };
    // The fill is 0.12 + 0.88 * share and the sparks are 0.3 + 4.7 * share, where share is points
    // / target kept between 0 and 1. For 100 of 400 the share is 0.25, which gives 0.34 and 1.475.
    // A target of 0 counts as a share of 0 and must not lead to a division by it.
    const Case cases[] = {
        {100, 200, 0.56f, 2.65f}, {200, 200, 1, 5},      {900, 200, 1, 5},          {0, 200, 0.12f, 0.3f},
        {-20, 200, 0.12f, 0.3f},  {100, 0, 0.12f, 0.3f}, {100, 400, 0.34f, 1.475f},
    };
    Begin();
    for (const Case& c : cases) {
        SCOPED_TRACE(std::to_string(c.points) + " of " + std::to_string(c.target));
        bar->TargetValue = c.target;
        bar->CurrentValue = c.points;
        screen.runtime.Advance(1);
        EXPECT_NEAR(bar->slider->Value(), c.fill, 1e-4);
        EXPECT_NEAR(bar->progressParticles->rate, c.sparks, 1e-4);
    }
}

TEST_F(GoalBarTest, WaitsForTheMatch)
{
    bar->CurrentValue = 100;
    screen.runtime.Advance(1);
    // Exactly 0, not the 0.12 of an empty bar: before the match starts the slider isn't touched at
    // all.
    EXPECT_EQ(bar->slider->Value(), 0);
    Begin();
    EXPECT_NEAR(bar->slider->Value(), 0.56f, 1e-4);
}

TEST_F(GoalBarTest, HopsOnlyForNewPoints)
{
    Begin();
    // Watches half a second, 30 frames, and tells whether the pivot was ever more than 1 away from
    // its place.
    const auto hops = [&] {
        bool moved = false;
        for (int i = 0; i < 30; ++i) {
            screen.runtime.Frame(1.0 / 60);
            moved = moved || std::abs(bar->jangle->pivot->LocalPosition().y) > 1;
        }
        return moved;
    };
    EXPECT_FALSE(hops());
    for (int points : {10, 20}) {  // the second time, too
        bar->CurrentValue = points;
        EXPECT_TRUE(hops());
        // The hop has to be over by now. An offset that stayed would make the next call report a
        // movement that isn't new.
        EXPECT_NEAR(bar->jangle->pivot->LocalPosition().y, 0, 1e-4);
    }
    // Announce tells the listeners again without a new value, so 20 points that are still 20 must
    // not cause a hop.
    bar->CurrentValue.Announce();
    EXPECT_FALSE(hops());
}

TEST_F(GoalBarTest, TellsPointsAndHandsThatAreNeeded)
{
    struct Case {
        int points, target, hands;
        const char *text, *picture;
    };
    // The text is target - points, but at least 0. 9999 is written out, 12345 is cut to 12K, and
    // two thousand million end at 1M. The picture's index is kept within the list: -1 hands show
    // picture 0 and 7 hands show picture 5.
    const Case cases[] = {
        {0, 9999, 3, "9999", "3"},
        {0, 12345, 0, "12K", "0"},
        {300, 200, -1, "0", "0"},
        {0, 2000000000, 7, "1M", "5"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        bar->CurrentValue = c.points;
        bar->TargetValue = c.target;
        bar->HandsRemaining = c.hands;
        screen.runtime.Frame(1.0 / 60);
        EXPECT_EQ(bar->goalText->GetText(), c.text);
        EXPECT_EQ(bar->HandImage->sprite->name, c.picture);
    }
}

TEST(PlayerMoney, ShowsWhatThePlayerHas)
{
    ScreenWorld screen;
    SceneObject& object = screen.runtime.world.Create("money");
    auto& money = object.Add<PlayerMoney>();
    money.moneyUI = &object.AddChild("text").Add<engine::Text>();
    money.WalletImage = &object.AddChild("purse").Add<engine::Image>();
    money.jangle = &object.Add<Jangle>();
    money.jangle->pivot = &object.AddChild("pivot");
    money.MoneySprite = {Named("none"), Named("some"), Named("more")};
    money.playerMoneyAsset = 10;
    screen.runtime.Frame(1.0 / 60);
    EXPECT_EQ(money.moneyUI->GetText(), "$10");
    // The amount that is there from the beginning is shown without a hop.
    EXPECT_EQ(money.jangle->pivot->LocalPosition(), Vector3());

    struct Case {
        int money;
        const char *text, *picture;
    };
    // The order matters. The purse is none for 0 and below, some for 1 to 15 and more for 16 to
    // 40. Higher amounts have no entry among the three sprites and keep the picture from before,
    // so the 3 ahead of 41 makes that one some instead of more.
    const Case cases[] = {
        {0, "$0", "none"},       {-3, "$-3", "none"},     {1, "$1", "some"}, {15, "$15", "some"},
        {16, "$16", "more"},     {40, "$40", "more"},     {3, "$3", "some"}, {41, "$41", "some"},  // has no picture
        {9999, "$9999", "some"}, {12345, "$12K", "some"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.money);
        money.playerMoneyAsset = c.money;
        EXPECT_EQ(money.moneyUI->GetText(), c.text);
        EXPECT_EQ(money.WalletImage->sprite->name, c.picture);
        money.TickDisplayUp();  // nothing is missing
        EXPECT_EQ(money.moneyUI->GetText(), c.text);
    }
}

TEST(HandsRemainingCounterUI, SlidesOutAndBackWithEachChange)
{
    ScreenWorld screen;
    World& world = screen.runtime.world;
    SceneObject& object = world.Create("counter");
    auto& counter = object.Add<HandsRemainingCounterUI>();
    // Makes a mark at the given height. The tab rests at the one at 0 and slides out to the one at
    // -80.
    const auto place = [&](float y) -> SceneObject& {
        SceneObject& mark = object.AddChild("mark");
        mark.SetLocalPosition({0, y, 0});
        return mark;
    };
    counter.defaultPosition = &place(0);
    counter.expandedPosition = &place(-80);
    SceneObject& tab = object.AddChild("tab");
    counter.longImage = &tab.Add<engine::Image>();
    counter.text = &tab.AddChild("text").Add<engine::Text>();
    counter.blurbText = &tab.AddChild("blurb").Add<engine::Text>();
    counter.UIColors = {Color::Black(), Color::White()};
    screen.runtime.Frame(1.0 / 60);

    // The counter isn't handed this variable. It finds it among the shared ones by name, so the
    // key has to be exactly this.
    Shared<int>& hands = SharedVariables::Int("handsRemaining");
    hands = 1;
    screen.runtime.Advance(0.5);
    EXPECT_NEAR(tab.LocalPosition().y, -80, 1e-3);
    EXPECT_EQ(counter.text->GetText(), "1");
    // This change comes half a second after the first, with the tab already out. Two seconds later
    // the tab is still there, and after a third one it is back at 0. The list has just two
    // colours, so 4 must not be used as an index into it.
    hands = 4;  // while it is out, and without a colour of its own
    screen.runtime.Advance(2);
    EXPECT_NEAR(tab.LocalPosition().y, -80, 1e-3);
    EXPECT_EQ(counter.text->GetText(), "4");
    EXPECT_EQ(counter.longImage->color, Color::White());
    screen.runtime.Advance(1);
    EXPECT_NEAR(tab.LocalPosition().y, 0, 1e-3);

    struct Case {
        int hands;
        const char *number, *words;
    };
    // No hands left has words of its own, and so has exactly one. The other counts take the
    // plural, -1 included. The number stays visible even at 0.
    for (const Case& c : {Case{0, "0", "ui.handscounter.lasthand"},
                          {1, "1", "ui.handscounter.handsleft.one"},
                          {2, "2", "ui.handscounter.handsleft.many"},
                          {-1, "-1", "ui.handscounter.handsleft.many"}}) {
        hands = c.hands;
        screen.runtime.Advance(0.5);
        EXPECT_EQ(counter.text->GetText(), c.number);
        EXPECT_TRUE(counter.text->Object().IsActive()) << c.number;
        EXPECT_EQ(counter.blurbText->GetText(), c.words);
    }
}
