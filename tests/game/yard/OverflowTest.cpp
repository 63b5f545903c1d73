/*
 * Checks the countdown that ends the run when a dog rests too high in the yard. A shelf holds a
 * dog above the line, and the tests then step through time and read the timer, the alarm and
 * whether the run is lost. The limits follow from one schedule: two seconds of rest before the
 * timer moves, then five until the loss. Before the loss listeners are asked, and they may take
 * their time to call it off.
 */
#include <algorithm>

#include "audio/AudioManager.h"
#include "audio/assets/SoundCue.h"
#include "audio/voices/AudioPool.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/base/Time.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/screens/SettingsPanel.h"
#include "game/yard/YardTest.h"
#include "game/yard/overflow/DogOverflowingZone.h"

using namespace Scrumble;

namespace {

class Overflow : public YardTest {
protected:
    /// Someone who rests above the line, on a shelf.
    Dog& Rest()
    {
        // The top of the shelf is at 3.5, just below where the dog is put. It has the tag of the
        // floor, so that the dog counts as grounded on it.
        SceneObject& shelf = match.runtime.world.Create("shelf");
        shelf.tag = "YardFloor";
        shelf.SetPosition({0, 3});
        shelf.Add<engine::BoxCollider>(Vector2{4, 1});
        return Put(2, 0, 3.9f);
    }
    DogOverflowingZone& Zone() const { return *match.runtime.world.Find<DogOverflowingZone>(); }
    bool Lost() const { return Instance().GameOver(); }
};

// Calls off the loss, but only a second after it was asked, so the zone has to wait for the
// answer.
class Rescuer : public Component {
public:
    // The event is taken as a shared pointer by value, which keeps it alive while the coroutine is
    // suspended.
    Task<ListenerResponse> OnOverflow(std::shared_ptr<DogOverflowingZone::BeforeOverflow> event)
    {
        ++asked;
        co_await engine::Seconds(1);
        event->overflowIsValid = false;
        co_return ListenerResponse::Continue;
    }
    int asked = 0;
};

}  // namespace

TEST_F(Overflow, LosesSevenSecondsAfterSomebodyHasComeToRest)
{
    const Dog& dog = Rest();
    ASSERT_TRUE(match.WaitFor([&] { return dog.IsGrounded(); }, 2));
    // After 1.9 seconds the timer still stands at 0, and after 4 it shows 2. The run is not lost
    // at 6.9 but is at 7.2, which sets the limit at 2 + 5 = 7.
    match.Advance(1.9);
    EXPECT_EQ(Zone().GameOverTimer(), 0);
    match.Advance(2.1);
    EXPECT_NEAR(Zone().GameOverTimer(), 2, 0.1);
    match.Advance(2.9);
    EXPECT_FALSE(Lost());
    match.Advance(0.3);
    EXPECT_TRUE(Lost()) << "though the dog sleeps";
}

TEST_F(Overflow, GoesOnWhereItWasAfterAPause)
{
    const Dog& dog = Rest();
    ASSERT_TRUE(match.WaitFor([&] { return dog.IsGrounded(); }, 2));
    match.Advance(4);
    const float timer = Zone().GameOverTimer();
    // The 10 seconds in the shop don't count. With 4 before and 2.8 after, it is 6.8 and not yet
    // lost; 0.5 more passes the 7.
    match.player().SetInShop(true);
    match.Advance(10);
    EXPECT_FLOAT_EQ(Zone().GameOverTimer(), timer);
    match.player().SetInShop(false);
    match.Advance(2.8);
    EXPECT_FALSE(Lost());
    match.Advance(0.5);
    EXPECT_TRUE(Lost());
}

TEST_F(Overflow, RingsWhileNothingElseIsShownAndTheRunGoesOn)
{
    // Lets a moment pass first, so that the alarm can start or stop before the playing voices are
    // searched.
    const auto rings = [&] {
        match.Advance(0.2);
        return std::ranges::any_of(Sonwick::AudioManager::Instance()->Pool().PlayingControllers(),
                                   [](const auto* voice) { return voice->Cue()->Name() == "sfx_overflow_alarm_loop"; });
    };
    Rest();
    ASSERT_TRUE(match.WaitFor([&] { return Zone().WarningActive; }, 5));
    EXPECT_TRUE(rings());
    UIPanel::ShowPanel<SettingsPanel>();
    EXPECT_FALSE(rings());
    SettingsPanel::Instance()->SetActive(false);
    EXPECT_TRUE(rings());
    Instance().TriggerGameOver(GameOverCause::Victory);
    EXPECT_FALSE(rings());
    Instance().ActivateEndlessMode();
    EXPECT_EQ(Zone().GameOverTimer(), 0) << "who plays on has all the time again";
    ASSERT_TRUE(match.WaitFor([&] { return Zone().WarningActive; }, 5));
    EXPECT_TRUE(rings());
    // The match is left while the panel covers it, and the alarm must stay silent for both
    // reasons.
    UIPanel::ShowPanel<SettingsPanel>();
    match.manager().ExitMatch();
    EXPECT_FALSE(rings());
}

TEST_F(Overflow, WindsDownWhenThereIsRoomAgain)
{
    Dog& dog = Rest();
    match.Advance(5);
    const float timer = Zone().GameOverTimer();
    ASSERT_GT(timer, 2);
    // Down in the yard and off the shelf. The timer runs back one second per second instead of
    // jumping to 0.
    dog.Object().SetPosition({-4, 0});
    match.Advance(1);
    EXPECT_NEAR(Zone().GameOverTimer(), timer - 1, 0.1);
}

TEST_F(Overflow, CanBeCalledOffAndBeginsAnew)
{
    auto& rescuer = match.runtime.world.Create("rescuer").Add<Rescuer>();
    GameEvents::AddListener(&rescuer, &Rescuer::OnOverflow);
    const Dog& dog = Rest();
    ASSERT_TRUE(match.WaitFor([&] { return dog.IsGrounded(); }, 2));
    // The question comes at 7 seconds and its answer at 8, so at 7.5 the zone is still waiting.
    match.Advance(7.5);
    EXPECT_EQ(rescuer.asked, 1);
    match.Advance(1);
    EXPECT_FALSE(Lost());
    // Half a second after the answer the timer hasn't moved, since the two seconds of rest start
    // over as well.
    EXPECT_LT(Zone().GameOverTimer(), 0.1);
    // Now 7.7 seconds after the first answer, enough for a second full countdown of 7.
    match.Advance(7.2);
    EXPECT_EQ(rescuer.asked, 2) << "the whole countdown again, and it can be called off again";
}

TEST_F(Overflow, ForgetsTheQuestionWhenItsListenerLeaves)
{
    auto& rescuer = match.runtime.world.Create("rescuer").Add<Rescuer>();
    GameEvents::AddListener(&rescuer, &Rescuer::OnOverflow);
    const Dog& dog = Rest();
    ASSERT_TRUE(match.WaitFor([&] { return dog.IsGrounded(); }, 2));
    match.Advance(7.5);
    ASSERT_EQ(rescuer.asked, 1);
    // Goes in the middle of its second of waiting. No answer can come any more, and the run must
    // be lost rather than wait for it.
    rescuer.Object().Destroy();
    match.Advance(0.5);
    EXPECT_TRUE(Lost());
}
