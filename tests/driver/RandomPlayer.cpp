/*
 * Plays the game at random through the driver, one frame at a time: fingers, keys, things dropped
 * in and matches left or begun, then a frame of the game and a look at the cards. Every 1200
 * frames, and after the last one, the random input stops and a card has to be played within 120
 * rounds, or the run ends with an exception. All its choices are drawn from one seeded source, so
 * adding, removing or reordering a draw changes what a seed plays from there on.
 */
#include "RandomPlayer.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "Driver.h"
#include "engine/base/Log.h"
#include "engine/objects/SceneObject.h"
#include "game/cards/Card.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/DeckAsset.h"
#include "game/interface/IRaycaster.h"
#include "game/interface/TransitionManager.h"
#include "game/run/GameManager.h"
#include "game/run/GameSnapshot.h"
#include "game/run/SceneUtility.h"
#include "game/tags/DogTag.h"
#include "game/unlocks/Decks.h"
#include "game/yard/Spawning.h"

using namespace Scrumble;
using engine::InputEvent;
using engine::JsonValue;
using engine::Vector2;

namespace {

constexpr int kFramesPerSecond = 60;
constexpr Vector2 kCanvas{1920, 1080}, kOverYard{960, 500};

// Counts a missing manager as on the way too, so PlayOn may use GameManager::Instance() without a
// check once this is false.
bool IsOnTheWay()
{
    return !GameManager::Instance() || GameManager::IsLoading() || SceneUtility::IsChanging() ||
           TransitionManager::TransitionActive();
}

}  // namespace

void RandomPlayer::Play(double seconds)
{
    driver_.Start();
    constexpr int kCheck = 20 * kFramesPerSecond;
    // Seconds are counted as sixtieths here even while another frame length is set, and a broken
    // frame is dropped: 2.51 seconds make 150 frames.
    const int frames = int(seconds * kFramesPerSecond);
    for (int frame = 1; frame <= frames; ++frame) {
        Touch();
        TypeOrTurnAway();
        DropSomethingIn();
        LeaveOrReturn();
        driver_.Frame();
        CountCards();
        // The last frame is checked as well, so a run shorter than twenty seconds still has to
        // prove that a card can be played.
        if (frame % kCheck == 0 || frame == frames)
            PlayOn();
    }
}

void RandomPlayer::CountCards()
{
    const GameManager* manager = GameManager::Instance();
    if (const std::string fault = manager ? cards_.Look(*manager->Player()) : std::string(); !fault.empty())
        engine::Log::Error("cards: " + fault);
}

void RandomPlayer::Touch()
{
    // A finger with frames left moves and counts down; one without may come down anew. With frames
    // at 2, the next call sends a move and the one after it lifts the finger, which is a cancel
    // instead of an end one time in eight. Touch ids start at 1, so finger 0 has id 1.
    for (std::size_t i = 0; i < fingers_.size(); ++i) {
        Finger& finger = fingers_[i];
        const auto send = [&](InputEvent::Kind kind) {
            driver_.Send(InputEvent::Touch(kind, int(i) + 1, driver_.ToScreen(finger.place)));
        };
        if (finger.frames > 0) {
            // Covers up to 40 percent of the remaining way, so the finger slows down as it nears
            // its target and may be lifted short of it.
            finger.place += (finger.target - finger.place) * float(random_.NextDouble() * 0.4);
            send(--finger.frames > 0   ? InputEvent::Kind::TouchMoved
                 : random_.Next(8) > 0 ? InputEvent::Kind::TouchEnded
                                       : InputEvent::Kind::TouchCancelled);
        } else if (Chance(i == 0 ? 3 : 0.7)) {
            finger.place = SomePlace();
            // Of five kinds, 0 and 1 are taps that stay where they began, 2 and 3 drag to some
            // other place, and 4 drags to the middle of the yard, where a card can be played.
            const int kind = random_.Next(5);
            finger.target = kind < 2 ? finger.place : kind < 4 ? SomePlace() : kOverYard;
            finger.frames = random_.Next(2, kind < 2 ? 8 : 50);
            send(InputEvent::Kind::TouchBegan);
        }
    }
}

void RandomPlayer::LetGo()
{
    // The exchange clears the count before anything is sent, so a finger that is down gets one
    // end, and one that is up gets none.
    for (std::size_t i = 0; i < fingers_.size(); ++i)
        if (std::exchange(fingers_[i].frames, 0) > 0)
            driver_.Send(
                InputEvent::Touch(InputEvent::Kind::TouchEnded, int(i) + 1, driver_.ToScreen(fingers_[i].place)));
}

Vector2 RandomPlayer::SomePlace()
{
    const GameManager* manager = GameManager::Instance();
    // Kinds 0 to 4 aim at a card in the hand, 5 at a tag, 6 to 8 at a button and 9 anywhere. An
    // empty list or an empty card falls through to the buttons, and a screen without buttons falls
    // through to any point of the canvas.
    const int kind = random_.Next(10);
    if (manager && kind < 6) {
        const auto& cards = kind < 5 ? manager->Player()->Hand() : manager->Player()->TagCards();
        if (!cards.empty())
            if (const Ref<Card>& card = OneOf(cards))
                return driver_.ToCanvas(card->Object().Position()) + Vector2{float(random_.Next(-70, 70)), 0};
    }
    if (kind < 9) {
        const JsonValue state = driver_.State();
        const JsonValue& buttons = state["buttons"];
        if (buttons.Size() > 0) {
            const JsonValue& button = buttons[std::size_t(random_.Next(int(buttons.Size())))];
            return {float(button["x"].AsNumber()), float(button["y"].AsNumber())};
        }
    }
    return {float(random_.NextDouble()) * kCanvas.x, float(random_.NextDouble()) * kCanvas.y};
}

void RandomPlayer::TypeOrTurnAway()
{
    if (Chance(0.5)) {
        // A third of the presses are Escape on purpose, besides those that the draw over the other
        // keys may give.
        const auto key =
            random_.Next(3) == 0 ? engine::Key::Escape : engine::Key(random_.Next(1, int(engine::Key::Count)));
        driver_.Send(InputEvent::KeyPress(key, true));
        driver_.Send(InputEvent::KeyPress(key, false));
    }
    if (Chance(0.1))
        driver_.Send(InputEvent::Wheel({0, float(random_.Next(-3, 4))}));
    if (Chance(0.05)) {
        driver_.Send(InputEvent::Focus(false));
        // One frame passes between losing and regaining focus, so the game really runs without it.
        driver_.Frame();
        driver_.Send(InputEvent::Focus(true));
    }
    // A sixtieth is listed twice and so comes up two times in five. The chosen length stays until
    // the next draw or until PlayOn sets it back.
    if (Chance(0.05))
        driver_.SetFrameLength(OneOf(std::array{1.0 / 60, 1.0 / 60, 1.0 / 144, 1.0 / 25, 0.3}));
}

void RandomPlayer::DropSomethingIn()
{
    GameManager* manager = GameManager::Instance();
    if (!manager || !manager->Player()->IsActive() || SceneUtility::IsChanging())
        return;
    if (Chance(0.5)) {
        const std::vector<std::string>& traits = Constants::Traits::AllBehaviourKeys();
        std::vector<std::string> some;
        // Up to three draws; a trait drawn twice is taken once, so a dog may have fewer traits
        // than draws, or none.
        for (int i = random_.Next(4); i > 0; --i)
            if (const std::string& trait = OneOf(traits); std::ranges::find(some, trait) == some.end())
                some.push_back(trait);
        constexpr const char* kItems[] = {"Leish", "Bone",  "Cheese",  "Doorbell", "Shampoo",
                                          "Stick", "Treat", "Trimmer", "Trophy"};
        const bool isItem = random_.Next(4) == 0;
        const CardDataPtr record =
            isItem ? std::make_shared<CardData>(1, "", OneOf(kItems), std::vector<std::string>{"Trainer"})
                   : CardData::ForDog(random_.Next(1, 10), some);
        Spawning::SpawnEntity(record, engine::Vector3{float(random_.NextDouble() * 8 - 4), 4, 0});
    }
    const auto& collar = manager->Player()->tagHolder;
    // Stops at five tags, so the collar isn't filled without end in a long run.
    if (Chance(0.1) && collar && collar->HandCount() < 5)
        collar->AddCardToHand(CardData::ForTag(OneOf(Constants::GetComponentsOfType<DogTag>())));
}

void RandomPlayer::LeaveOrReturn()
{
    GameManager* manager = GameManager::Instance();
    if (!manager || GameManager::IsLoading())
        return;
    // The two chances below are drawn apart, so a match may be asked to quit and to restart in the
    // same frame.
    if (manager->State() != GameState::Inactive) {
        if (Chance(0.04))
            manager->QuitMatch();
        if (Chance(0.04))
            GameEvents::OnMatchRestartRequested.Raise();
    } else if (Chance(0.6)) {
        std::string save;
        // Two times in three a saved match goes on, if there is one. Without an autosave this
        // falls to the other branch and begins a new match with a random difficulty and deck.
        if (random_.Next(3) > 0 && GameSnapshot::TryFindLatestAutosave(save)) {
            manager->SetTargetSnapshot(save + ".json");
            manager->ContinueGame();
        } else {
            manager->SetDifficulty(IDeck::Difficulty(random_.Next(3)));
            manager->NewMatchWithDeck(*OneOf(Decks::All()));
        }
    }
}

void RandomPlayer::PlayOn()
{
    // Random play may have left another frame length and fingers still down. Both are put right
    // first, since the touches below are meant to be the only ones. The time spent here isn't part
    // of the frames that Play counts, and CountCards doesn't look on meanwhile.
    driver_.SetFrameLength(1.0 / kFramesPerSecond);
    LetGo();
    // Rounds spent on loading or changing scenes count towards the 120 too, so a change that never
    // ends also leads to the exception.
    for (int second = 0; second < 120; ++second) {
        driver_.Wait(1);
        if (IsOnTheWay())
            continue;
        GameManager& manager = *GameManager::Instance();
        if (manager.State() == GameState::Inactive) {
            manager.NewMatchWithDeck(*Decks::All().front());
        } else if (TryToPlayCard()) {
            return;
        } else if (second > 10) {
            // An open shop, a postcard, a panel: something on the screen leads on.
            for (int frame = 0; frame < kFramesPerSecond; ++frame) {
                // A second of random touches may close what lies in the way, and the fingers are
                // lifted before a button is pressed on purpose.
                Touch();
                driver_.Frame();
            }
            LetGo();
            const JsonValue state = driver_.State();
            const JsonValue& buttons = state["buttons"];
            if (buttons.Size() == 0)
                continue;
            // Goes round the buttons as the seconds pass: with three of them, second 11 presses
            // the one at index 2 and second 12 the one at index 0.
            const JsonValue& button = buttons[std::size_t(second) % buttons.Size()];
            driver_.Touch({float(button["x"].AsNumber()), float(button["y"].AsNumber())});
            driver_.Release();
        }
    }
    // The state is printed before the throw, so the output shows where play got stuck.
    driver_.Print(driver_.State());
    throw std::runtime_error("no card can be played any more");
}

bool RandomPlayer::TryToPlayCard()
{
    const Player& player = *GameManager::Instance()->Player();
    if (!player.IsActive() || Instance().IsPaused() || player.Hand().empty())
        return false;
    const Ref<Card> card = player.Hand().front();
    // Others may lie on its right half.
    const Vector2 from = driver_.ToCanvas(card->Object().Position()) - Vector2{70, 0};
    driver_.Touch(from);
    constexpr int kFrames = 20;
    // Moves in twenty even steps instead of one jump, so the game sees a drag that ends over the
    // yard.
    for (int i = 1; i <= kFrames; ++i)
        driver_.Move(from + (kOverYard - from) * (float(i) / kFrames));
    driver_.Wait(0.3);
    driver_.Release();
    driver_.Wait(0.3);
    // The Ref may have become empty while the card was being played; that counts as success too.
    return !card || card->played;
}
