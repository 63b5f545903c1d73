/*
 * Works the menus and the screens over a match with one finger or a gamepad: deck choice, options,
 * shops, unlocks and the eye. Tap turns a canvas place, or the place of a named object, into a
 * touch and lets time pass, so a test is largely a row of taps with checks of the front panel and
 * the stored settings. The match does not start by itself; tests that need a run start it. Waiting
 * times carry meaning, because two presses close together count as a double click. The last test
 * needs none of this and tries the incrementer alone.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/base/Time.h"
#include "engine/objects/World.h"
#include "engine/view/Screen.h"
#include "game/TestMatch.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/ShopType.h"
#include "game/interface/Build.h"
#include "game/interface/HighlightedPanel.h"
#include "game/interface/LocalisedText.h"
#include "game/screens/DeckChoiceInstance.h"
#include "game/screens/DeckChoicePanel.h"
#include "game/screens/SettingsPanel.h"
#include "game/screens/UIDifficultyButton.h"
#include "game/screens/UnlockPanel.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"
#include "game/screens/widgets/ButtonIncrementer.h"
#include "game/shops/Shop.h"
#include "game/unlocks/Decks.h"

using namespace Scrumble;
using engine::InputEvent;
using Difficulty = IDeck::Difficulty;

namespace {

/// Plays with one finger; places are canvas units.
class MenuScreens : public testing::Test {
protected:
    MenuScreens() { engine::Screen::SetSize(1920, 1080); }

    // Canvas places count from the top and touches from the bottom, so y is turned over: 485
    // becomes 595. Down and up get a frame of their own.
    void Tap(Vector2 place)
    {
        for (const InputEvent::Kind kind : {InputEvent::Kind::TouchBegan, InputEvent::Kind::TouchEnded}) {
            match.runtime.devices.Push(InputEvent::Touch(kind, 1, {place.x, 1080 - place.y}));
            match.Frame();
        }
        match.Advance(0.2);
    }
    /// The middle of an object on the screen of 1920 x 1080.
    void Tap(const char* name)
    {
        SceneObject* object = World::Current().FindObject(name);
        ASSERT_TRUE(object) << name;
        // The position is measured from the centre with y upwards, and divided by the canvas unit.
        // An object 100 right of the middle and 50 above it is tapped at {1060, 490}.
        const Vector2 world = object->Position().XY() / engine::kCanvasUnit;
        Tap(Vector2{960 + world.x, 540 - world.y});
    }
    void Unlock(std::string id) { match.manager().settings->AddUnlock(std::move(id)); }
    SettingsAsset& settings() { return *match.manager().settings; }
    DeckChoicePanel& OpenDeckChoice()
    {
        Tap("Play");
        EXPECT_EQ(FrontPanel(), "DeckChoicePanel");
        return *UIPanel::GetPanel<DeckChoicePanel>();
    }
    /// Those in the row; a locked one in brackets.
    static std::string Row(const DeckChoicePanel& panel)
    {
        std::string row;
        // Slots with an alpha of 0 cannot be seen and are left out. The space after each entry
        // belongs to the result, also after the last.
        for (const Ref<DeckChoiceInstance>& slot : panel.deckInstances)
            if (slot->canvasGroup->alpha > 0) {
                const std::string order = std::to_string(slot->Deck->Order());
                row += (slot->Deck->IsUnlocked() ? order : "(" + order + ")") + " ";
            }
        return row;
    }

    TestMatch match{{.starts = false}};
};

}  // namespace

TEST_F(MenuScreens, ANewPlayerHasOneDeck)
{
    DeckChoicePanel& panel = OpenDeckChoice();
    EXPECT_EQ(Row(panel), "1 (2) (3) (4) (5) (6) ");
    EXPECT_FALSE(panel.arrowLeft->IsActive());
    // Six decks fit on a page. With 14 decks the loop would run for 6 and 12, and expect the pages
    // to begin with (7) and (13).
    for (std::size_t shown = 6; shown < Decks::All().size(); shown += 6) {
        ASSERT_TRUE(panel.arrowRight->IsActive());
        Tap("PageOn");
        EXPECT_THAT(Row(panel), testing::StartsWith(fmt::format("({}) ", shown + 1)));
    }
    EXPECT_FALSE(panel.arrowRight->IsActive());

    // On the last page Deck0 stands for a locked deck. Tapping it must not choose it, so the
    // screen opens at the first page again.
    Tap("Deck0");  // locked
    Tap("DeckChoiceClose");
    EXPECT_EQ(FrontPanel(), "MenuPanel");
    OpenDeckChoice();
    EXPECT_EQ(Row(panel), "1 (2) (3) (4) (5) (6) ");
}

TEST_F(MenuScreens, EachDeckHasDifficultiesOfItsOwn)
{
    Unlock("unlock.play1");
    // Easy was won with the second deck, which opens Medium there and leaves its Hard and the
    // first deck's Medium locked.
    Unlock("Deck.02.MallDogs.complete.easy");
    DeckChoicePanel& panel = OpenDeckChoice();
    Tap("Deck0");
    Tap("Medium");
    EXPECT_TRUE(panel.mediumDiff->locked);
    EXPECT_EQ(match.player().targetDifficulty, Difficulty::Easy);
    Tap("Deck1");
    EXPECT_FALSE(panel.mediumDiff->locked);
    EXPECT_TRUE(panel.hardDiff->locked);
    Tap("Medium");
    EXPECT_EQ(settings().local.SelectedDifficultyIndex, int(Difficulty::Medium));
    Tap("DogsOn");
    Tap("DeckChoiceClose");

    // Everything is remembered, and the run has it all.
    OpenDeckChoice();
    EXPECT_EQ(panel.mediumDiff->LockedState(), UIButton::ButtonState::Pressed);
    Tap("StartRun");
    ASSERT_TRUE(match.WaitFor([&] { return match.player().IsActive(); }));
    EXPECT_EQ(match.player().startingDeckID, "Deck.02.MallDogs");
    EXPECT_EQ(match.player().targetDifficulty, Difficulty::Medium);
    EXPECT_EQ(match.player().activeGroup, "group2");
    for (const char* dog : {"entity.2", "entity.2.group2"})
        EXPECT_TRUE(settings().HasUnlock(dog)) << "the glossary knows the cards of the deck, and the dogs on them";

    match.player().activeGroup = "group1";  // as in an older run that goes on
    match.Leave();
    EXPECT_EQ(match.player().activeGroup, "group2") << "the glossary begins with what was chosen";
}

TEST_F(MenuScreens, AControllerStepsFromDeckToDeckUntilOneIsLocked)
{
    Unlock("unlock.play1");
    Unlock("unlock.win1");
    Unlock("Deck.01.FirstLitter.complete.easy");
    DeckChoicePanel& panel = OpenDeckChoice();
    Tap("Deck0");
    Tap("Medium");
    EXPECT_EQ(Row(panel), "1 2 (3) (4) 5 (6) ");
    for (int step = 0; step < 2; ++step) {
        // The first step goes to Mall Dogs; the second stays there, because the third deck is
        // locked. The steps are not stored: SelectedDeckIndex remains 0.
        panel.IncrementTargetDeck(1);
        EXPECT_EQ(panel.targetDeckTitle->GetText(), "Mall Dogs");
    }
    EXPECT_EQ(settings().local.SelectedDeckIndex, 0);
    for (int turn = 0; turn < 2; ++turn) {  // a look at the options changes nothing
        SettingsPanel::Toggle();
        match.Advance(0.5);
    }
    // Medium was chosen for the first deck, but the buttons now stand for Mall Dogs, where it is
    // still locked, so the run begins on Easy.
    Tap("StartRun");  // with what the buttons show
    ASSERT_TRUE(match.WaitFor([&] { return match.player().IsActive(); }));
    EXPECT_EQ(settings().local.SelectedDeckIndex, 0);
    EXPECT_EQ(match.player().targetDifficulty, Difficulty::Easy);
}

TEST_F(MenuScreens, TimeStandsStillBehindTheOptions)
{
    match.Start();
    match.Advance(1);
    Tap("SettingsButton");
    ASSERT_EQ(FrontPanel(), "SettingsPanel");
    EXPECT_TRUE(engine::Time::IsPaused());
    engine::Time::SetScale(1);  // a hit-stop ends
    EXPECT_EQ(engine::Time::Scale(), 0);

    Tap({1160, 485});  // the next garden
    EXPECT_EQ(EnvironmentIndexVariable::Palette().Value(), 1);
    Tap({760, 821});  // the collar before the first
    EXPECT_EQ(settings().collars.Value(), settings().collars.ItemCount() - 1);
    // This place is the middle of the slider for the effects volume, hence a value near 0.5.
    Tap({424, 430});
    EXPECT_NEAR(settings().sfxVolume, 0.5f, 0.01f);
    Tap("Credits");
    // The credits lie over the options. Closing them leads back to the options and must not let
    // time run on.
    EXPECT_EQ(FrontPanel(), "credits");
    EXPECT_TRUE(UIPanel::ExitActivePanel());
    EXPECT_EQ(FrontPanel(), "SettingsPanel");
    EXPECT_TRUE(engine::Time::IsPaused());

    Tap("SettingsClose");
    EXPECT_EQ(FrontPanel(), "");
    EXPECT_FALSE(engine::Time::IsPaused());
    EXPECT_EQ(Locks(), 0);

    Tap("SettingsButton");
    Tap("Leave");
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "MenuPanel"; }));
    // Three seconds pass in the menu before the check; a pause or a lock carried over from the
    // options would show here.
    match.Advance(3);
    EXPECT_FALSE(engine::Time::IsPaused());
    EXPECT_EQ(Locks(), 0);
}

TEST_F(MenuScreens, AGamepadPressesTwiceForOneScreen)
{
    const auto press = [this](engine::PadButton button, double rest) {
        for (const bool down : {true, false}) {
            match.runtime.devices.Push(InputEvent::Pad(button, down));
            match.Frame();
        }
        match.Advance(rest);
    };
    press(engine::PadButton::North, 0.5);  // takes up the gamepad
    press(engine::PadButton::Down, 0.5);
    // Opens the options, and the next press follows 0.1 seconds later. Such a quick second press
    // does not close them; the one after a rest of 0.5 does.
    press(engine::PadButton::South, 0.1);
    ASSERT_EQ(FrontPanel(), "SettingsPanel");
    press(engine::PadButton::South, 0.5);
    EXPECT_EQ(FrontPanel(), "SettingsPanel") << "its way out has the focus by now";
    press(engine::PadButton::South, 0.5);
    EXPECT_EQ(FrontPanel(), "MenuPanel");

    // Like a key, the way back leaves no shop that has only just come to the front again.
    match.Start();
    match.manager().LoadShop(ShopType::PetShop);
    ASSERT_TRUE(match.WaitFor([] { return bool(GameEvents::ActiveShop.Current()); }));
    match.Advance(1);
    SettingsPanel::Toggle();
    match.Advance(1);
    // Closes the options and brings the shop to the front. The press 0.1 seconds later does not
    // leave it; the next, after 0.5, does.
    press(engine::PadButton::East, 0.1);
    EXPECT_EQ(FrontPanel(), "petshop");
    press(engine::PadButton::East, 0.5);
    EXPECT_EQ(FrontPanel(), "petshop");
    press(engine::PadButton::East, 0.5);
    EXPECT_NE(FrontPanel(), "petshop");
}

TEST_F(MenuScreens, AShopSleepsBehindTheOptions)
{
    match.Start();
    for (const ShopType type : {ShopType::PetShop, ShopType::DogWash, ShopType::Discipline}) {
        match.manager().LoadShop(type);
        ASSERT_TRUE(match.WaitFor([] { return bool(GameEvents::ActiveShop.Current()); }));
        // Kept for comparison: the same shop has to be active again afterwards, not a new one of
        // the same kind.
        const Ref<Shop> shop = GameEvents::ActiveShop.Current();
        const std::string panel = FrontPanel();
        for (const auto& [button, opened] :
             {std::pair{"SettingsButton", "SettingsPanel"}, {"GlossaryButton", "glossary"}}) {
            Tap(button);
            EXPECT_EQ(FrontPanel(), opened);
            EXPECT_TRUE(UIPanel::ExitActivePanel());
            match.Advance(0.2);
            EXPECT_EQ(FrontPanel(), panel);
            EXPECT_EQ(GameEvents::ActiveShop.Current(), shop);
        }
        shop->Close();
        match.Advance(0.2);
    }

    // Also if they open just before it is ready: the yard behind it is dark when they have gone.
    match.manager().LoadShop(ShopType::PetShop);
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "petshop"; }));
    // The panel is in front but its shop is not active yet; the options are opened in just this
    // short time.
    EXPECT_FALSE(GameEvents::ActiveShop.Current());
    SettingsPanel::Toggle();
    match.Advance(0.5);
    EXPECT_EQ(World::Current().FindObject("Eye")->Get<engine::CanvasGroup>()->alpha, 0);
    SettingsPanel::Toggle();
    match.Advance(0.5);
    EXPECT_TRUE(UIHighlight::ActiveHighlight().Enabled());
    GameEvents::ActiveShop.Current()->Close();
    match.Advance(0.2);

    Tap("SettingsButton");
    Tap("Letter");
    EXPECT_EQ(FrontPanel(), "feedback");
}

TEST_F(MenuScreens, TheEyeLooksThroughWhatIsOpen)
{
    engine::Assets::AddTemplate("uipanel/popup", {}, [](SceneObject& root) {
        Build::Screen(root, {.lock = "ui", .layer = "Shop"});
        root.Add<HighlightedPanel>();
    });
    match.Start();
    match.Advance(1);
    // Sends one half of a touch, so the finger stays down between two calls and the eye is held.
    const auto touchEye = [&](InputEvent::Kind kind) {
        match.runtime.devices.Push(InputEvent::Touch(kind, 1, {1832, 1080 - 218}));
        match.Advance(0.1);
    };
    touchEye(InputEvent::Kind::TouchBegan);  // nothing is open, and there is no eye
    touchEye(InputEvent::Kind::TouchEnded);
    UIPanel::ShowPanel<UIPanel>("popup");
    match.Advance(0.2);
    UIPanel* popup = UIPanel::ActivePanel();
    ASSERT_TRUE(popup);
    // Held, the eye hides the popup and switches the highlight off; lifting the finger brings both
    // back.
    touchEye(InputEvent::Kind::TouchBegan);
    EXPECT_FALSE(popup->Object().IsActive());
    EXPECT_FALSE(UIHighlight::ActiveHighlight().Enabled());
    touchEye(InputEvent::Kind::TouchEnded);
    EXPECT_TRUE(popup->Object().IsActive());
    EXPECT_TRUE(popup->Active());
    EXPECT_TRUE(UIHighlight::ActiveHighlight().Enabled());
}

TEST_F(MenuScreens, UnlocksAreShownOneAfterTheOther)
{
    match.Start();
    Instance().TriggerGameOver(GameOverCause::Victory);
    match.Advance(3);
    Tap("MainMenu");
    // The menu can be in front while the scene is still changing, so the end of both is waited for
    // before the tap.
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "MenuPanel" && !SceneUtility::IsChanging(); }));
    Tap("Play");  // opens nothing over them
    std::vector<std::string> titles;
    // Closing one unlock brings the next; the loop ends when none comes within four seconds. Which
    // of the two comes first is left open below.
    while (match.WaitFor([] { return FrontPanel() == "unlocks"; }, 4)) {
        const auto* panel = UIPanel::GetPanel<UnlockPanel>();
        titles.push_back(panel->buttonTitle->GetInChildren<LocalisedText>()->localisationKey);
        EXPECT_TRUE(panel->deckRenderer->Object().IsActive());
        Tap("UnlockClose");
        match.Advance(0.3);  // or it would be a double click
    }
    EXPECT_THAT(titles, testing::UnorderedElementsAre("unlock.win1.title", "unlock.play1.title"));
    EXPECT_EQ(Row(OpenDeckChoice()), "1 2 (3) (4) 5 (6) ");
}

TEST(ButtonIncrementer, StaysInTheListOrGoesRound)
{
    struct Case {
        int value, step;
        bool wraps;
        int expected;
    };
    // Ten values give the indices 0 to 9. One step up from 9 stays at 9 without wrapping and goes
    // to 0 with it; one step down from 0 gives 0 or 9; 4 becomes 5.
    for (const Case& c :
         {Case{9, 1, false, 9}, {9, 1, true, 0}, {0, -1, true, 9}, {0, -1, false, 0}, {4, 1, false, 5}}) {
        Shared<int> cell;
        const auto option = std::make_shared<StringIndexVariable>(cell);
        option->values.resize(10);
        option->SetValue(c.value);
        ButtonIncrementer button;
        button.toIncrement = option;
        button.incrementBy = c.step;
        button.incrementMax = 9;
        button.Wrap = c.wraps;
        button.DoIncrement();
        EXPECT_EQ(cell.Get(), c.expected) << c.value << " " << c.step << " " << c.wraps;
    }
}
