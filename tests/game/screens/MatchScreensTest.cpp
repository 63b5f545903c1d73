/*
 * Checks the screens around a running match: the postcards at its end, the best dog drawn on one
 * of them, and the gamepad's way around the gameplay panel. A run is ended with TriggerGameOver,
 * and the cause together with endless mode decides which postcard comes. Screens open and close
 * over time, so the tests wait for the front panel before they press a button by name, and check
 * afterwards that no locks remain.
 */
#include <gtest/gtest.h>

#include "engine/objects/World.h"
#include "game/TestMatch.h"
#include "game/cards/DeckVisuals.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/Locator.h"
#include "game/interface/InputManager.h"
#include "game/interface/UIButton.h"
#include "game/screens/GameplayPanel.h"
#include "game/screens/widgets/FillBarGoalPoints.h"
#include "game/screens/widgets/PlayerMoney.h"
#include "game/yard/YardEntity.h"

using namespace Scrumble;

namespace {

// Raises the button's click directly, without a touch. The ASSERT leaves only this helper, so with
// a missing object the failure is noted and the test itself goes on.
void Press(const char* name)
{
    SceneObject* button = World::Current().FindObject(name);
    ASSERT_TRUE(button) << name;
    button->Get<UIButton>()->onClick.Raise();
}

}  // namespace

TEST(Postcards, LeadOnFromTheEndOfARun)
{
    TestMatch match;
    Instance().TriggerGameOver(GameOverCause::Victory);
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "postcard_win"; }));
    Press("PlayOn");
    ASSERT_TRUE(match.WaitFor([] { return !UIPanel::ActivePanel(); }));
    EXPECT_TRUE(match.player().EndlessMode);
    match.Advance(1);
    EXPECT_EQ(Locks(), 0);

    // The same cause gives another card here than further down: endless mode is on now, and off
    // once Again has started a new run.
    Instance().TriggerGameOver(GameOverCause::Overflow);
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "postcard_endless"; }));
    Press("Again");
    ASSERT_TRUE(match.WaitFor([&] { return match.player().IsActive() && !match.player().EndlessMode; }));
    match.Advance(3);
    EXPECT_EQ(Locks(), 0);

    Instance().TriggerGameOver(GameOverCause::Overflow);
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "postcard_lose"; }));
    Press("MainMenu");
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "MenuPanel"; }));
    match.Advance(1);
    EXPECT_EQ(Locks(), 0);
}

TEST(Postcards, ShowTheBestDogOfTheRunAsItLooksInTheYard)
{
    // The second dog has three traits, of which only Fleas may be drawn.
    const std::pair<std::vector<std::string>, std::string> kDogs[] = {
        {{Constants::Traits::Cool}, "Cool"},
        {{Constants::Traits::Cool, Constants::Traits::Crated, Constants::Traits::Fleas}, "Fleas"},
    };
    for (const auto& [traits, expected] : kDogs) {
        TestMatch match;
        ASSERT_TRUE(
            YardEntity::SpawnEntity(CardData::ForDog(Constants::NINE_SIZE, traits), nullptr, Vector3{0, -2, 0}));
        match.Advance(2);
        Instance().TriggerGameOver(GameOverCause::Overflow);
        ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "postcard_lose"; }));
        match.Advance(1);

        const auto& dog = *World::Current().FindObject("BestDog")->Child(0).Get<engine::Image>();
        const auto picture = engine::Assets::LoadNow<Sprite>("entities/dogs/group1/yard/9/standard");
        EXPECT_TRUE(dog.IsEnabled());
        EXPECT_EQ(dog.sprite, picture);
        // The names of the visible images are joined, so a second trait drawn at the same time
        // would give a longer string and fail.
        std::string worn;
        for (int i = 0; i < dog.Object().ChildCount(); ++i)
            if (dog.Object().Child(i).Get<engine::Image>()->IsActiveAndEnabled())
                worn += dog.Object().Child(i).Name();
        EXPECT_EQ(worn, expected);
    }
}

TEST(GameplayPanel, LeadsAGamepadAroundTheScreen)
{
    TestMatch match;
    match.Advance(1);
    InputManager& input = *InputManager::Instance();
    World& world = World::Current();
    auto* panel = world.Find<GameplayPanel>();
    const auto isAt = [&](auto* target) { return input.IsInputTarget(target); };

    // From no target, three steps lead to the money, the goal bar and the deck; a fourth has to
    // leave the deck.
    input.SetInputTarget(nullptr);
    panel->CycleInputTargets();
    EXPECT_TRUE(isAt(world.Find<PlayerMoney>()));
    panel->CycleInputTargets();
    EXPECT_TRUE(isAt(world.Find<FillBarGoalPoints>()));
    panel->CycleInputTargets();
    EXPECT_TRUE(isAt(world.Find<DeckVisuals>()));
    panel->CycleInputTargets();
    EXPECT_FALSE(isAt(world.Find<DeckVisuals>()));
}
