/*
 * Plays a whole match through its devices: touches, mouse, keys and gamepad events go into the
 * runtime's queue, and the tests look at what InputManager makes of them. Objects in the world are
 * turned into window places by the main camera, so the tests hold wherever the yard puts a dog or
 * a card. Places are pixels counted from the lower left corner, so a larger y is higher up. Tests
 * that need a hand of cards wait for it first, since it is not there when the match begins.
 */
#include <gmock/gmock.h>

#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/common/GameEvents.h"
#include "game/common/ShopType.h"
#include "game/interface/Build.h"
#include "game/interface/HighlightedPanel.h"
#include "game/interface/InputManager.h"
#include "game/interface/InteractionLocks.h"
#include "game/interface/MouseKeyboardInput.h"
#include "game/shops/Shop.h"
#include "game/yard/Spawning.h"
#include "game/yard/YardEntity.h"
#include "support/Listening.h"

namespace Scrumble {

namespace {

class Input : public testing::Test {
protected:
    Input()
    {
        engine::Screen::SetSize(1920, 1080);
        match.Frame();
    }
    void Touch(engine::InputEvent::Kind kind, Vector2 screen)
    {
        match.runtime.devices.Push(engine::InputEvent::Touch(kind, 1, screen));
        match.Frame();
    }
    void Down(Vector2 screen) { Touch(engine::InputEvent::Kind::TouchBegan, screen); }
    void Move(Vector2 screen) { Touch(engine::InputEvent::Kind::TouchMoved, screen); }
    void Up(Vector2 screen) { Touch(engine::InputEvent::Kind::TouchEnded, screen); }
    // Both events are queued before a single frame, so the key goes down and up within that frame.
    void Press(engine::Key key)
    {
        match.runtime.devices.Push(engine::InputEvent::KeyPress(key, true));
        match.runtime.devices.Push(engine::InputEvent::KeyPress(key, false));
        match.Frame();
    }
    // Asks the camera anew at each call, so a place taken before a change of window size or a move
    // of the object is out of date afterwards.
    static Vector2 ScreenOf(const Component& component)
    {
        return engine::Camera::Main()->WorldToScreen(component.Object().Position());
    }
    // Spawns the dog in the yard at (0, -1) and lets the match go on before handing it out. The
    // reference is to an object of the match and must not outlive it.
    YardEntity& AddDog()
    {
        YardEntity* dog = Spawning::SpawnEntity(std::make_shared<CardData>(1, "7", "Dog-x7"), Vector3(0, -1));
        match.Advance(2);
        return *dog;
    }
    HighlightedPanel& OpenPanel()
    {
        SceneObject& object = match.runtime.world.Create("panel");
        auto& panel = object.Add<HighlightedPanel>();
        match.Frame(3);
        return panel;
    }

    TestMatch match;
    // Has to stay below match, which must exist before the instance is looked up.
    InputManager& input = *InputManager::Instance();
};

}  // namespace

TEST_F(Input, ATouchSelectsTheDogBelow)
{
    const YardEntity& dog = AddDog();
    int selected = 0;
    auto listening =
        GameEvents::AddListener<InputEvents::OnYardEntitySelect>([&](InputEvents::OnYardEntitySelect& event) {
            // Adds 1 for this dog and 0 for another, so a wrong target would show as a missing
            // selection.
            selected += event.entity == &dog;
            return ListenerResponse::Continue;
        });
    const Vector2 place = ScreenOf(dog);
    Down(place);
    EXPECT_EQ(InputManager::onYardEntityHover.ActiveTarget, &dog);
    match.Frame();
    EXPECT_EQ(selected, 1) << "once, however long the finger stays";
    match.Advance(1);
    // The second finger comes and goes while the first is still down on the same dog.
    for (const auto kind : {engine::InputEvent::Kind::TouchBegan, engine::InputEvent::Kind::TouchEnded}) {
        match.runtime.devices.Push(engine::InputEvent::Touch(kind, 2, place));
        match.Frame();
    }
    EXPECT_EQ(selected, 1) << "and a second one beside it selects nothing";
    Up(place);
    match.Frame();
    EXPECT_FALSE(InputManager::onYardEntityHover.ActiveTarget);

    // The whole tap is repeated with a panel open, and the count has to stay at 1.
    HighlightedPanel& panel = OpenPanel();
    Down(place);
    Up(place);
    EXPECT_EQ(selected, 1) << "not below a panel";
    panel.SetActive(false);
    // The callback refers to locals of this test, so it must not stay on the bus.
    listening.End();
}

TEST_F(Input, EscapeClosesThePanelInFront)
{
    HighlightedPanel& panel = OpenPanel();
    // The first press has a panel to close, the second finds none in front.
    Press(engine::Key::Escape);
    EXPECT_FALSE(panel.Active());
    Press(engine::Key::Escape);  // and opens the settings if there are any, without an error if not
    match.Advance(0.5);
}

TEST_F(Input, APanelThatChangesGivesTheFocusToThePanelInFrontAndAShopToTheShop)
{
    match.manager().LoadShop(ShopType::PetShop);
    // The shop does not open at once. If it never came, the lines below would use an empty
    // reference, so the test stops here.
    ASSERT_TRUE(match.WaitFor([] { return bool(GameEvents::ActiveShop.Current()); }));
    match.Advance(1);
    const Ref<Shop> shop = GameEvents::ActiveShop.Current();
    const HighlightedPanel& panel = OpenPanel();
    EXPECT_EQ(input.Focus(), &panel.Object());
    // The shop is announced again while the panel is still open: the focus then goes to the first
    // card of the shop's hand, not to the panel.
    GameEvents::ActiveShop(shop);
    EXPECT_EQ(input.Focus(), &shop->Hand().front()->Object());
}

TEST_F(Input, AShopLeavesTheButtonsInTheCorner)
{
    int clicks = 0;
    auto* button = match.runtime.world.FindObject("GlossaryButton")->Get<UIButton>();
    // The button's own calls are removed, so a tap counts and does nothing else.
    button->onClick.Clear();
    button->onClick.Add([&] { ++clicks; });
    const auto tap = [&] {
        Down(ScreenOf(*button));
        Up(ScreenOf(*button));
    };
    // The first set leaves the corner button usable. The second adds deck and ui, and the tap is
    // lost. After the release the count goes on from 1 to 2.
    InteractionLocks shop({"gameplay", "physics"});
    tap();
    EXPECT_EQ(clicks, 1);
    shop = InteractionLocks({"gameplay", "deck", "ui", "physics"});  // the guide speaks
    tap();
    EXPECT_EQ(clicks, 1);
    shop.Release();
    tap();
    EXPECT_EQ(clicks, 2);
}

TEST_F(Input, OtherWindowsShowMoreSkyOrMoreGarden)
{
    ASSERT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
    match.Advance(2);
    engine::Screen::SetSize(1440, 1080);
    match.Frame();
    // The target lies 10 pixels below the upper edge of the 1080 high window.
    const Vector2 from = ScreenOf(*match.player().Hand().at(1)), top{from.x, 1070};
    Down(from);
    // Five moves: 0.2, 0.4, 0.6, 0.8 and 1. The bound is 1.1 because repeated adding of 0.2f need
    // not give exactly 1, and the last step must not be lost.
    for (float way = 0.2f; way < 1.1f; way += 0.2f)
        Move(from + (top - from) * way);
    EXPECT_TRUE(InputManager::DropZone()) << "a dog that is taken up into the sky";
    Up(top);

    engine::Screen::SetSize(2400, 1080);
    match.Frame();
    constexpr float kHalfACard = 1;
    // The start point plus half a card is the card's right edge, and it has to lie left of the
    // visible area.
    EXPECT_LT(NonPlayerCardManager::Instance()->DefaultCardStart->Position().x + kHalfACard,
              engine::Camera::Main()->ViewRect().x)
        << "cards fly in from outside";
}

TEST_F(Input, ADraggedCardKnowsItsDropZone)
{
    ASSERT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
    match.Advance(2);
    const Ref<Card> card = match.player().Hand().at(1);
    const Vector2 from = ScreenOf(*card);
    Down(from);
    EXPECT_EQ(InputManager::onCardHover.ActiveTarget, card);
    // Ten steps of 50 pixels take the card 500 pixels up, with a frame after each.
    for (int i = 1; i <= 10; ++i)
        Move(from + Vector2{0, 50} * float(i));
    EXPECT_EQ(InputManager::DraggingCard(), card.Get());
    EXPECT_TRUE(InputManager::DropZone());
    match.Advance(0.3);

    // The player leaves in the middle of it: the dog is dropped where it is, once.
    match.runtime.devices.Push(engine::InputEvent::Focus(false));
    // The drag needs some time to end after the focus is lost. The hand going from 3 to 2 shows
    // that one card was dropped and no more.
    EXPECT_TRUE(match.WaitFor([] { return !InputManager::DraggingCard(); }, 2));
    match.runtime.devices.Push(engine::InputEvent::Focus(true));
    match.Advance(1);
    EXPECT_FALSE(InputManager::DropZone());
    EXPECT_EQ(match.player().HandCount(), 2);
}

TEST_F(Input, AThumbThatRestsOnACardHoldsNoOtherUp)
{
    ASSERT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
    match.Advance(2);
    // Finger 2 lands on the middle card and is not lifted in this test; all that follows is done
    // by finger 1.
    match.runtime.devices.Push(
        engine::InputEvent::Touch(engine::InputEvent::Kind::TouchBegan, 2, ScreenOf(*match.player().Hand().at(1))));
    match.Frame();
    const Ref<Card> card = match.player().Hand().front();
    // The way goes sideways too, so that the check of x below can tell a card that follows the
    // finger from one that only rises.
    const Vector2 from = ScreenOf(*card), over = from + Vector2{200, 250};
    Down(from);
    for (float way = 0.2f; way < 1.1f; way += 0.2f)
        Move(from + (over - from) * way);
    EXPECT_EQ(InputManager::DraggingCard(), card.Get());
    EXPECT_NEAR(ScreenOf(*card).x, over.x, 5);
    match.Advance(0.3);
    Up(over);
    match.Advance(0.5);
    EXPECT_EQ(match.player().HandCount(), 2);
}

TEST_F(Input, AGamepadCanGoOnAfterTheWindowWasLeftWithACardInTheAir)
{
    ASSERT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
    match.Advance(2);
    // Down and up get a frame each, and the pause afterwards lets the hand settle before the next
    // button.
    const auto press = [this](engine::PadButton button) {
        for (const bool down : {true, false}) {
            match.runtime.devices.Push(engine::InputEvent::Pad(button, down));
            match.Frame();
        }
        match.Advance(0.7);
    };
    // Up brings the focus to a card, and South picks it up without a finger or mouse holding it.
    press(engine::PadButton::Up);
    press(engine::PadButton::South);
    ASSERT_TRUE(InputManager::DragOnSelectCard());
    for (const bool focused : {false, true}) {
        match.runtime.devices.Push(engine::InputEvent::Focus(focused));
        match.Advance(0.5);
    }
    EXPECT_FALSE(InputManager::DragOnSelectCard());
    EXPECT_EQ(match.player().HandCount(), 2) << "it is dropped over the yard";
    // Moving on to the second of the two remaining cards proves that the focus was not lost with
    // the dropped one.
    press(engine::PadButton::Right);
    EXPECT_EQ(InputManager::onCardHover.ActiveTarget, match.player().Hand().at(1));
}

TEST_F(Input, OnlyOneSchemeIsActive)
{
    EXPECT_FALSE(input.IsControllerScheme());
    std::vector<const char*> told;
    const Listening listening =
        InputManager::onInputSchemeChanged.Add([&](Tamsel::IInputScheme*) { told.push_back("changed"); });
    // Each device takes over with its first event, and each change is told once: gamepad, then
    // keyboard, makes 2.
    match.runtime.devices.Push(engine::InputEvent::Pad(engine::PadButton::South, true));
    match.Frame();
    EXPECT_EQ(input.CurrentInputDevice(), engine::DeviceKind::Gamepad);
    EXPECT_TRUE(input.IsControllerScheme());
    match.runtime.devices.Push(engine::InputEvent::KeyPress(engine::Key::A, true));
    match.Frame();
    EXPECT_EQ(input.CurrentInputDevice(), engine::DeviceKind::Keyboard);
    EXPECT_EQ(told.size(), 2u);
    EXPECT_FALSE(input.IsControllerScheme());
}

TEST_F(Input, AMouseOfItsOwnHoversAndDrags)
{
    match.Advance(2);
    const Ref<Card> card = match.player().Hand().front();
    const Vector2 place = ScreenOf(*card);
    Vector2 at;
    const auto mouse = [&](Vector2 to) {
        at = to;
        match.runtime.devices.Push(engine::InputEvent::MouseMove(to));
        match.Frame();
    };
    // A button event carries a place too, so the last one the mouse moved to is used again.
    const auto button = [&](bool down) {
        match.runtime.devices.Push(engine::InputEvent::Mouse(engine::MouseButton::Left, down, at));
        match.Frame();
    };
    // The mouse starts in a corner, away from the card, so that hovering comes from the move and
    // not from where it stood.
    mouse({5, 5});
    input.SetInputScheme(input.mouseKeyboardInputInstance.Get());
    match.Frame();
    mouse(place);
    match.Frame();
    EXPECT_TRUE(card->IsHovering());
    button(true);
    mouse(place + Vector2{0, 200});
    mouse(place + Vector2{0, 400});
    EXPECT_EQ(InputManager::DraggingCard(), card.Get());
    button(false);
    EXPECT_FALSE(InputManager::DraggingCard()) << "the mouse is free at once";
    // The card may be gone by the time it is looked at, so the reference is tested before played
    // is read.
    EXPECT_TRUE(match.WaitFor([&] { return !card || card->played; }, 1));
}

}  // namespace Scrumble
