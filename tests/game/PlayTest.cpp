/*
 * Plays whole matches through the same ways a player uses, and checks what is left when everything
 * has settled. Touches are pushed into the devices, frames are run, and the tests wait for a state
 * with a time limit or let a fixed time pass. Dogs can also be put into the yard directly, which
 * leaves hand and piles alone. Many checks are balances: cards in hand and piles add up to the
 * deck, and dogs, points and money agree with the merges. What happens in the middle of a flight,
 * a pause, a restart or a saved run is tested with short waits, so their lengths matter.
 */
#include <algorithm>
#include <set>

#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/view/Camera.h"
#include "engine/view/LineRenderer.h"
#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/effects/ParticleManager.h"
#include "game/interface/UIPanel.h"
#include "game/interface/UITooltipCanvas.h"
#include "game/rules/ChallengeManager.h"
#include "game/run/GoalManager.h"
#include "game/yard/DropLine.h"
#include "game/yard/MergeEvent.h"
#include "game/yard/MergeManager.h"
#include "game/yard/Spawning.h"
#include "game/yard/YardEntity.h"
#include "game/yard/overflow/DogOverflowingZone.h"
#include "support/Listening.h"

using namespace Scrumble;

namespace {

using Traits = std::vector<std::string>;

// Makes the record of a card that belongs to no deck; image and prefab follow from the size.
CardDataPtr Record(int size, Traits traits = {})
{
    return std::make_shared<CardData>(size, Constants::SizeToImage(size), Constants::SizeToPrefab(size),
                                      std::move(traits));
}

// Places a dog without a card being played, so it doesn't appear in the counts of hand and piles.
YardEntity* Put(int size, float x, float y, Traits traits = {})
{
    return Spawning::SpawnEntity(Record(size, std::move(traits)), Vector3{x, y});
}

int InYard()
{
    return int(YardEntity::ActiveEntities().Count());
}

/// A match that is played with a finger.
struct PlayedMatch : TestMatch {
    using TestMatch::TestMatch;

    // Sends one event of finger 1 and runs a frame. Each call therefore takes game time, and the
    // length of a move divided by the frame is the speed of the finger.
    void Finger(engine::InputEvent::Kind kind, Vector2 world)
    {
        runtime.devices.Push(engine::InputEvent::Touch(kind, 1, engine::Camera::Main()->WorldToScreen(Vector3(world))));
        Frame();
    }
    /// Drags a card over the yard; with a swipe it is let go of while the finger moves.
    void Play(Card& card, float x, Vector2 swipe = {})
    {
        // The way starts at the card, since the touch has to hit it, and reaches (x, 0) exactly
        // with the eighth move.
        const Vector2 from = card.Object().Position().XY();
        Finger(engine::InputEvent::Kind::TouchBegan, from);
        constexpr int kMoves = 8;
        for (int i = 1; i <= kMoves; ++i)
            Finger(engine::InputEvent::Kind::TouchMoved, Lerp(from, {x, 0}, float(i) / kMoves));
        // The finger rests, so that the speed of the way there doesn't count as a swipe.
        Advance(0.3);
        Vector2 place{x, 0};
        // The swipe is the distance per frame. Four moves follow each other without a pause, and
        // the finger is lifted at the last place; without a swipe the loop is skipped.
        for (int i = 0; i < 4 && swipe != Vector2(); ++i)
            Finger(engine::InputEvent::Kind::TouchMoved, place += swipe);
        Finger(engine::InputEvent::Kind::TouchEnded, place);
    }
    // Needs a hand that isn't empty.
    Card& FirstCard() const { return *player().Hand().front(); }
};

}  // namespace

/// Whole hands are played, dogs merge and points fly: everything happens once, however long a frame is.
TEST(Play, TheSameGameWithShortAndLongFrames)
{
    for (const double frame : {1.0 / 15, 1.0 / 60, 1.0 / 120}) {
        SCOPED_TRACE(frame);
        PlayedMatch match({.difficulty = IDeck::Difficulty::Hard, .effects = true, .frame = frame});
        Player& player = match.player();
        // Far more than the hands played here, so the goal can't run out during the test.
        player.HandsPerGoal = 100;
        const int cards = int(player.Deck().size());
        int played = 0, points = 0, money = player.Money();
        std::set<int> merged;
        const Listening onPlayed = GameEvents::OnCardPlayed.AddListener([&](const Ref<Card>&) { ++played; });
        const Listening onMerge = GameEvents::OnMerge.AddListener([&](const MergeEventPtr& merge) {
            points += merge->Points;
            money += merge->Money;
            // An id that is already in the set fails here, so a dog can't merge twice unnoticed.
            EXPECT_TRUE(merged.insert(merge->EntityA->Id()).second);
            EXPECT_TRUE(merged.insert(merge->EntityB->Id()).second);
        });
        // A goal that is met opens nothing here.
        const auto onGoal = GameEvents::AddListener<GoalManager::RewardEvent>([](GoalManager::RewardEvent& reward) {
            reward._rewardCallback = [] {};
            return ListenerResponse::Continue;
        });

        constexpr int kHands = 4;
        for (int i = 0; i < 3 * kHands; ++i) {
            // The hand shrinks from 3 to 1 and is then filled again: i = 2 waits for one card, i =
            // 3 for three.
            ASSERT_TRUE(match.WaitFor([&] { return player.HandCount() == 3 - i % 3; }, 5)) << i;
            match.Advance(0.5);
            Card& card = match.FirstCard();
            const auto& alike = YardEntity::GetEntitiesBySize(card.Data()->Size());
            // Aims at a dog of the same size to provoke merges. If there is none, the places run
            // from -2 to 2, so that i = 7 goes to 0.
            const float x = alike.empty() ? float(i % 5) - 2 : alike.front()->Object().Position().x;
            match.Play(card, x);
            match.Advance(0.4);
            EXPECT_EQ(played, i + 1);
            // No card may be lost or doubled on its way between hand and piles.
            EXPECT_EQ(player.HandCount() + player.DrawCount() + player.DiscardCount(), cards);
        }
        ASSERT_TRUE(match.WaitFor([&] { return player.HandCount() == 3; }, 5));
        match.Advance(3);
        // Counted when a hand is dealt, so the fifth one is included although none of it was
        // played.
        EXPECT_EQ(player.Stats().totalHandsPlayed, kHands + 1);
        // Dogs enter the set in pairs, so more than 4 means at least three merges.
        EXPECT_GT(merged.size(), 4u) << "hardly anything was tested";
        // A merge turns two dogs into one. With 12 played and 6 merged that are three merges, and
        // 9 dogs are left.
        EXPECT_EQ(InYard(), played - int(merged.size()) / 2);
        EXPECT_EQ(player.Stats().totalDogsMerged, int(merged.size()) / 2);
        EXPECT_EQ(MergeManager::Instance()->totalPlayerScore, points);
        EXPECT_EQ(player.Money(), money);
        EXPECT_EQ(ParticleManager::ActiveParticlesCount(), 0) << "the next hand could have to wait for them";
    }
}

/// From the last card played to the next hand. After the last hand of a goal the dogs get some time to rest.
TEST(Play, ANewHandTakesAMoment)
{
    TestMatch match({.effects = true});
    Player& player = match.player();
    GoalManager::AbdicateEffectActive = true;  // a missed goal has no consequences
    ASSERT_TRUE(match.WaitFor([&] { return player.HandsPlayed() == 1; }));
    YardEntity& dog = *Put(4, 0, 0);
    struct Case {
        const char* what;
        int handsPlayed;
        double seconds;
    };
    for (const Case& c : {Case{"dogs may still move", 1, 1}, {"until they rest", player.HandsPerGoal, 3}}) {
        SCOPED_TRACE(c.what);
        match.Advance(5);
        player.SetHandsPlayed(c.handsPlayed);
        const int failed = player.Stats().totalGoalsFailed;
        // Discarding takes the card out of the hand, which ends the loop. The hand gets empty
        // without new dogs in the yard.
        while (player.HandCount() > 0)
            player.cardHolder->AddCardToDiscard(player.Hand().front().Get(), nullptr);
        match.Frame();
        double seconds = 0;
        // Counts in steps of 1/60, which has to be the frame of this match.
        for (; player.HandCount() == 0 && seconds < 10; seconds += 1.0 / 60) {
            // The dog is driven to and fro, changing direction every half second, so it doesn't
            // come to rest. The three seconds are thus the longest that the game waits for it.
            dog.Body()->SetVelocity({std::fmod(seconds, 1) < 0.5 ? 2.0f : -2.0f, 0});
            match.Frame();
        }
        EXPECT_NEAR(seconds, c.seconds, 0.1);
        EXPECT_EQ(player.HandCount(), 3);
        // One more failed goal is expected after the last hand, and none after the first.
        EXPECT_EQ(player.Stats().totalGoalsFailed - failed, c.handsPlayed > 1);
    }
}

TEST(Play, PointsOnTheirWayCanStillMeetTheGoal)
{
    TestMatch match({.effects = true});
    Player& player = match.player();
    ASSERT_TRUE(match.WaitFor([&] { return player.HandsPlayed() == 1; }));
    const auto onGoal = GameEvents::AddListener<GoalManager::RewardEvent>([](GoalManager::RewardEvent& reward) {
        reward._rewardCallback = [] {};
        return ListenerResponse::Continue;
    });
    player.SetHandsPlayed(player.HandsPerGoal);
    while (player.HandCount() > 0)
        player.cardHolder->AddCardToDiscard(player.Hand().front().Get(), nullptr);
    // Shortly before the second is over after which a new hand may come. The points are just
    // enough for the goal and still fly when it has passed.
    match.Advance(0.9);
    match.manager().GivePoints(player.CurrentGoal(), Vector3{});
    match.Advance(0.3);
    EXPECT_EQ(player.HandCount(), 0) << "the new hand waits for them";
    ASSERT_TRUE(match.WaitFor([&] { return player.HandCount() == 3; }, 2));
    match.Frame();
    EXPECT_EQ(player.Stats().totalGoalsFinished, 1);
    EXPECT_EQ(player.Stats().totalGoalsFailed, 0);
    // The new hand belongs to the next goal, so the count begins again.
    EXPECT_EQ(player.HandsPlayed(), 1);
}

TEST(Play, ASwipeThrowsTheDog)
{
    struct Case {
        const char* what;
        // The dog's speed isn't a fixed share of the finger's: 1.2 gives 0.42, but 10 gives no
        // more than 1.
        Vector2 finger, dog;  ///< units in a second
    };
    for (const double frame : {1.0 / 15, 1.0 / 60}) {
        SCOPED_TRACE(frame);
        PlayedMatch match({.frame = frame});
        ASSERT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
        match.Advance(1.5);
        Vector2 start;
        // The speed is read in the event, before gravity and collisions have changed it.
        const auto onSpawn = GameEvents::AddListener<Spawning::SpawnEvent>([&](Spawning::SpawnEvent& event) {
            start = event.Entity->Body()->Velocity();
            EXPECT_FLOAT_EQ(event.Entity->Body()->GravityScale(), 0.5f);
            return ListenerResponse::Continue;
        });
        // Three cases for the three cards of the hand, so none has to wait for a new one.
        for (const Case& c : {Case{"a hand that aims", {}, {}},
                              {"fast to the left", {-10, 0}, {-1, 0}},
                              {"slowly upward", {0, 1.2f}, {0, 0.42f}}}) {
            const int before = InYard();
            // Play moves once per frame, so the speed is turned into a distance: 10 a second are
            // 0.67 at 15 frames and 0.17 at 60. The dog must get the same speed from both.
            match.Play(match.FirstCard(), 1, c.finger * float(frame));
            ASSERT_TRUE(match.WaitFor([&] { return InYard() > before; }, 1)) << c.what;
            EXPECT_NEAR(start.x, c.dog.x, 0.02f) << c.what;
            EXPECT_NEAR(start.y, c.dog.y, 0.02f) << c.what;
            match.Advance(1);
        }
    }
}

TEST(Play, TheDottedLineEndsWhereTheDogLands)
{
    using Kind = engine::InputEvent::Kind;
    // Units per frame. The finger goes from -10 to +10 times the speed, for 0.12 from -1.2 to 1.2.
    for (const float speed : {0.0f, -0.05f, 0.12f}) {
        SCOPED_TRACE(speed);
        PlayedMatch match;
        ASSERT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
        match.Advance(1.5);
        const auto& line = *engine::World::Current().Find<DropLine>()->Object().Get<engine::LineRenderer>();
        EXPECT_THAT(line.points, testing::IsEmpty());

        Vector2 finger = match.FirstCard().Object().Position().XY();
        match.Finger(Kind::TouchBegan, finger);
        match.Finger(Kind::TouchMoved, finger = {-10 * speed, 0});
        match.Advance(0.5);
        for (int i = 0; i < 20; ++i)
            match.Finger(Kind::TouchMoved, finger += {speed, 0});
        ASSERT_GT(line.points.size(), 2u);
        // A copy, because the line is emptied once the dog is let go of.
        const Vector2 end = line.points.back();
        // Lifted without a rest, so the end of the line has to allow for the throw too.
        match.Finger(Kind::TouchEnded, finger);
        ASSERT_TRUE(match.WaitFor([] { return InYard() == 1; }, 1));
        EXPECT_THAT(line.points, testing::IsEmpty());
        const Ref<YardEntity> dog = YardEntity::ActiveEntities()[0];
        // A dog that was just let go of is slow as well, so it also has to be below the middle
        // before it counts as landed.
        ASSERT_TRUE(match.WaitFor([&] { return dog->Body()->Velocity().y > -0.1f && dog->Object().Position().y < 0; }));
        EXPECT_NEAR(dog->Object().Position().x, end.x, 0.2f);
        EXPECT_NEAR(end.y, -2.9f, 0.2f) << "the floor";
    }
}

/// Whatever happens to a finger that carries a dog, the dog stays unless it is really let go of.
TEST(Play, ADogIsNotDroppedByAccident)
{
    using Kind = engine::InputEvent::Kind;
    PlayedMatch match;
    ASSERT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
    match.Advance(1.5);
    // For events of a second finger, as Finger speaks for the first one alone.
    const auto push = [&](engine::InputEvent event) {
        match.runtime.devices.Push(event);
        match.Frame();
    };
    struct Case {
        const char* what;
        std::function<void()> happen;
    };
    const Case cases[] = {
        {"the system takes the finger",
         [&] {
             match.Finger(Kind::TouchCancelled, {0, 1});
         }},
        {"the run is paused",
         [&] {
             match.player().SetInShop(true);
             // The finger is lifted while the run is paused, and the card must be back in the hand
             // when play goes on.
             match.Finger(Kind::TouchEnded, {0, 1});
             match.Advance(0.5);
             match.player().SetInShop(false);
         }},
        {"a second finger taps the hand",
         [&] {
             const Vector2 place = engine::Camera::Main()->WorldToScreen(match.player().Hand()[1]->Object().Position());
             push(engine::InputEvent::Touch(Kind::TouchBegan, 2, place));
             push(engine::InputEvent::Touch(Kind::TouchEnded, 2, place));
             // The tap of the second finger must not end the drag of the first, which is then let
             // go of far from the middle of the yard.
             match.Finger(Kind::TouchMoved, {-8, -5});
             match.Finger(Kind::TouchEnded, {-8, -5});
         }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        match.Finger(Kind::TouchBegan, match.FirstCard().Object().Position().XY());
        for (int i = 0; i < 10; ++i)
            match.Finger(Kind::TouchMoved, {0, 0.1f * float(i)});
        match.Advance(0.3);
        // Makes sure that the card is shown as a dog before something happens to it; otherwise the
        // case would prove nothing.
        EXPECT_EQ(match.FirstCard().visualState, EntityVisualState::Yard);
        c.happen();
        match.Advance(1);
        EXPECT_EQ(InYard(), 0);
        EXPECT_EQ(match.player().HandCount(), 3);
        EXPECT_EQ(match.FirstCard().visualState, EntityVisualState::Card);
        // The cards lie in their places in the hand again, none hangs where the finger left it.
        for (const Ref<Card>& card : match.player().Hand())
            EXPECT_LT(card->Object().LocalPosition().Length(), 0.01f);
    }
    match.Play(match.FirstCard(), 0);
    match.Advance(0.5);
    EXPECT_EQ(InYard(), 1) << "and then it goes on";
}

/// They are told only once, and a finger that is elsewhere would take them away.
TEST(Play, TheWordsOfAFirstChallengeWaitForTheFinger)
{
    PlayedMatch match;
    // The finger is down before the challenge starts and stays there for four seconds. The words
    // must still be there after it is lifted.
    match.Finger(engine::InputEvent::Kind::TouchBegan, {-3, 0});
    ChallengeManager::Instance()->PlayChallenge("alleyoop");
    match.Advance(4);
    match.Finger(engine::InputEvent::Kind::TouchEnded, {-3, 0});
    match.Advance(0.5);
    EXPECT_FALSE(Instance().Tooltips->tooltipUIInstances.empty());
}

TEST(Play, AKingWinsOnceWhateverBroughtIt)
{
    // The match isn't started yet, since each case starts a run of its own and leaves it at the
    // end.
    PlayedMatch match({.starts = false});
    struct Case {
        const char* what;
        std::function<void()> bring;
    };
    const Case cases[] = {
        {"from a tag", [] { Put(13, 0, 0); }},
        {"two at once, which merge",
         [] {
             Put(13, 0, 0);
             // Half a unit apart, so the two touch and merge. The win by the first and the one by
             // the merge must not both count.
             Put(13, 0.5f, 0);
         }},
        {"two Queens", [] { Put(12, 0, 0), Put(12, 0.5f, 0); }},
        {"a Queen that is promoted", [] { Spawning::PromoteYardEntity(Put(12, 0, 0), nullptr); }},
        {"from the hand",
         [&] {
             // A fourth card that isn't in the deck. It needs a moment to fly to the hand before
             // it can be taken.
             Card* king = match.player().cardHolder->AddCardToHand(Record(13));
             match.Advance(1.5);
             match.Play(*king, 0);
         }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        match.Start();
        ASSERT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
        // Taken before the win, as the counter goes on from run to run and may grow by one here.
        const int counted = match.manager().settings->unlocks.playCounter;
        int wins = 0;
        engine::Subscription onState =
            GameEvents::OnGameStateChanged.AddListener([&](GameState state) { wins += state == GameState::GameOver; });
        c.bring();
        ASSERT_TRUE(match.WaitFor([&] { return match.player().GameWon; }, 3));
        ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "postcard_win"; }, 3));
        // Time enough for a second win or a second postcard to show up.
        match.Advance(3);
        EXPECT_EQ(wins, 1);
        // Ended before the endless mode, so that wins holds the changes of the first win alone.
        onState.End();
        EXPECT_EQ(UIPanel::ActivePanelStack().size(), 1u);
        EXPECT_EQ(match.manager().settings->unlocks.playCounter, counted + 1);

        Instance().ActivateEndlessMode();
        Put(13, 2, 0);
        match.Advance(1);
        EXPECT_TRUE(match.player().IsActive()) << "won already";
        match.Leave();
        match.Advance(1);
    }
}

TEST(Play, OnHardOnlyAMergedKingWins)
{
    TestMatch match({.difficulty = IDeck::Difficulty::Hard});
    Put(12, 0, 0);
    Put(12, 0.5f, 0);
    match.Advance(1);
    ASSERT_EQ(InYard(), 1);
    EXPECT_FALSE(match.player().GameWon);
    // Dropped from above onto the King that the Queens became, at his own x, so that the two meet.
    Put(13, YardEntity::ActiveEntities()[0]->Object().Position().x, 2);
    ASSERT_TRUE(match.WaitFor([&] { return match.player().GameWon; }, 5));
    // The sum of two merges: the Queens and then the Kings.
    EXPECT_EQ(MergeManager::Instance()->totalPlayerScore, 680 + 2000);
}

/// The whole yard is full and everybody sleeps.
TEST(Play, AFullYardIsLostSevenSecondsAfterItCameToRest)
{
    TestMatch match;
    const auto* zone = match.runtime.world.Find<DogOverflowingZone>();
    // Fills the yard from above until the timer runs, with at most 80 dogs. Sizes repeat after 5
    // and columns after 7, so the same pair comes back after 35 dogs.
    for (int i = 0; i < 80 && zone->GameOverTimer() <= 0; ++i) {
        Put(5 + i % 5, float(i % 7) - 3, 4.5f, {"Crated"});
        match.Advance(0.4);
    }
    ASSERT_GT(zone->GameOverTimer(), 0);
    const float timer = zone->GameOverTimer();
    match.player().SetInShop(true);
    match.Advance(10);
    EXPECT_FLOAT_EQ(zone->GameOverTimer(), timer) << "nothing counts while a shop is open";
    const auto isAwake = [](const Ref<engine::Rigidbody>& body) { return body->IsAwake(); };
    EXPECT_TRUE(std::ranges::none_of(YardEntity::ActiveEntityBodies(), isAwake));
    match.player().SetInShop(false);
    match.Frame();
    // Going on must not wake the dogs, or they would have to come to rest once more.
    EXPECT_TRUE(std::ranges::none_of(YardEntity::ActiveEntityBodies(), isAwake));
    // The timer is brought to about 4.9 and then to 5.2, so the game has to end at about five.
    match.Advance(4.9 - timer);
    EXPECT_FALSE(Instance().GameOver());
    match.Advance(0.3);
    EXPECT_TRUE(Instance().GameOver());
}

/// Again and again, at moments when something is on its way.
TEST(Play, TwentyRestartsLeaveNothingBehind)
{
    TestMatch match({.effects = true});
    const std::function<void()> moments[] = {
        [&] {  // a new hand is waited for
            while (match.player().HandCount() > 0)
                match.player().cardHolder->AddCardToDiscard(match.player().Hand().front().Get(), nullptr);
            match.Advance(0.5);
        },
        [&] {  // points and coins fly, and a merge waits
            match.manager().GivePoints(120, Vector3{});
            match.manager().GiveMoney(7, Vector3{});
            Put(5, 0, 0);
            Put(5, 0.3f, 0);
            // Short enough for the points to be in the air and for the merge not to be finished.
            match.Advance(0.12);
        },
        [&] {  // the postcard is on its way
            Put(13, 0, 0);
            match.Advance(0.7);
        },
        [&] {  // the postcard lies there
            Instance().TriggerGameOver(GameOverCause::Overflow);
            match.Advance(1);
        },
    };
    int objects = 0;
    for (int i = 0; i < 20; ++i) {
        SCOPED_TRACE(i);
        moments[i % 4]();
        GameEvents::OnMatchRestartRequested.Raise();
        // First the old run has to end. It may still be active with three cards right after the
        // request and would pass for the new one.
        ASSERT_TRUE(match.WaitFor([&] { return !match.player().IsActive(); }));
        ASSERT_TRUE(match.WaitFor([&] { return match.player().IsActive() && match.player().HandCount() == 3; }));
        // The postcard that was on its way gets longer, so that one arriving late would be
        // noticed.
        match.Advance(i % 4 == 2 ? 2.5 : 0.5);
        EXPECT_EQ(InYard(), 0);
        EXPECT_EQ(match.player().Score(), 0);
        EXPECT_EQ(MergeManager::Instance()->totalPlayerScore, 0);
        EXPECT_EQ(match.player().Money(), 10);
        EXPECT_EQ(match.player().HandsPlayed(), 1);
        // Six in the pile and three in the hand.
        EXPECT_EQ(match.player().DrawCount(), 6);
        EXPECT_EQ(match.player().DiscardCount(), 0);
        EXPECT_EQ(FrontPanel(), "");
        EXPECT_EQ(Locks(), 0);
        // Measured once each moment has had its turn. The last round, 19, ends with the same
        // moment, so the two counts can be compared; one object left by each of the 16 restarts
        // between them would exceed the 5 allowed.
        if (i == 3)
            objects = match.runtime.world.CountObjects();
    }
    EXPECT_LE(match.runtime.world.CountObjects(), objects + 5) << "something is left of every run";
}

/// Left in the middle of something, a run goes on with every card and every dog.
TEST(Play, ARunGoesOnWhereverItWasLeft)
{
    PlayedMatch match;
    // The run is saved when it is left, so the save holds exactly the moment that the case has
    // brought about.
    match.manager().Autosave = GameManager::OnExit;
    Player& player = match.player();
    const int cards = int(player.Deck().size());
    struct Case {
        const char* moment;
        // One run goes through all the cases, so the numbers add up: the dog of the second case is
        // still there in the last, where two more make 3.
        int dogs;  ///< in the yard afterwards
        std::function<void()> bring;
    };
    const Case cases[] = {
        {"a card hangs on the finger", 0,
         [&] {
             match.Finger(engine::InputEvent::Kind::TouchBegan, match.FirstCard().Object().Position().XY());
             for (int i = 0; i < 20; ++i)
                 match.Finger(engine::InputEvent::Kind::TouchMoved, {0.1f * float(i), 1});
         }},
        {"a dog has just been let go of", 1, [&] { match.Play(match.FirstCard(), 0); }},
        {"the hand is empty", 1,
         [&] {
             while (player.HandCount() > 0)
                 player.cardHolder->AddCardToDiscard(player.Hand().front().Get(), nullptr);
             match.Advance(0.4);
         }},
        {"the piles are shuffled", 1,
         [&] {
             match.Advance(2);
             // With both draw pile and hand discarded, the next hand can't be dealt until the
             // piles are shuffled, and the run is left during that.
             while (player.DrawCount() > 0)
                 player.cardHolder->AddCardToDiscard(player.Draw().front(), nullptr);
             while (player.HandCount() > 0)
                 player.cardHolder->AddCardToDiscard(player.Hand().front().Get(), nullptr);
             match.Advance(1.5);
         }},
        {"two dogs are about to merge", 3,
         [&] {
             Put(9, 0, 3);
             Put(9, 0.1f, 3);
             // Too short for the merge, so both dogs have to be in the save.
             match.Advance(0.05);
         }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.moment);
        // Any card will do, since a hand from which one was played comes back with two.
        ASSERT_TRUE(match.WaitFor([&] { return player.HandCount() > 0; }, 5));
        match.Advance(1.5);
        c.bring();
        match.Leave();
        // Lifts the finger that may still carry a card, after the run was left, so that this can't
        // drop a dog into it.
        match.Finger(engine::InputEvent::Kind::TouchEnded, {});
        match.Advance(1);
        ASSERT_TRUE(match.Continue());
        // Counted right after the run is back, before the two dogs of the last case get the time
        // to merge.
        EXPECT_EQ(InYard(), c.dogs);
        ASSERT_TRUE(match.WaitFor([&] { return player.HandCount() > 0; }, 5));
        match.Advance(2);
        EXPECT_EQ(player.HandCount() + player.DrawCount() + player.DiscardCount(), cards);
        EXPECT_EQ(int(player.Deck().size()), cards);
        EXPECT_EQ(Locks(), 0);
    }
}
