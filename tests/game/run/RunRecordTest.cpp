/*
 * Checks the bookkeeping of a run: state changes, money and points, goals and hands, and the
 * shared random numbers. The tests mostly start a TestMatch, act through its manager or player,
 * and read the outcome from the player or from listeners that collect what was told. Listeners are
 * kept in local variables for as long as a test counts events. Flying points, coins and the first
 * deal need time, so those tests let the match run until a condition holds. The PayOut tests cover
 * both ways of paying, the delayed one with effects and the immediate one without.
 */
#include <gtest/gtest.h>

#include "engine/base/System.h"
#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/CardEvents.h"
#include "game/effects/ScrumbleHaptics.h"
#include "game/rules/ChallengeManager.h"
#include "game/run/GoalManager.h"
#include "game/shops/CardShop.h"
#include "game/shops/DisciplinePopup.h"
#include "game/yard/Spawning.h"
#include "game/yard/YardEntity.h"
#include "support/Listening.h"

using namespace Scrumble;

TEST(RunRecord, WhileInactiveOnlyAMatchCanBegin)
{
    TestMatch match({.starts = false});
    std::vector<GameState> told;
    const Listening listener =
        GameEvents::OnGameStateChanged.AddListener([&](GameState state) { told.push_back(state); });
    Player& player = match.player();
    // From Inactive the combination is refused as a whole and not cut down to Active, so nothing
    // is told. After a plain Active the shop flag can be added.
    player.SetState(GameState::Active | GameState::InShop);
    EXPECT_EQ(player.State(), GameState::Inactive);
    player.SetState(GameState::Active);
    player.SetInShop(true);
    // The second call changes nothing and must stay silent, so told ends with two entries.
    player.SetInShop(true);
    EXPECT_EQ(told, (std::vector{GameState::Active, GameState::Active | GameState::InShop}));
}

TEST(RunRecord, MoneyIsToldAndCanBeBlocked)
{
    TestMatch match;
    Player& player = match.player();
    std::vector<int> told;
    const Listening added = GameEvents::OnMoneyAdded.AddListener([&](int n) { told.push_back(n); });
    const Listening spent = GameEvents::OnMoneySpent.AddListener([&](int n) { told.push_back(-n); });
    match.manager().GiveMoney(5);
    match.manager().GiveMoney(0);
    // The hold stops income only. The 7 vanish without being told, while spending goes through and
    // may push the balance below zero: 10 at the start + 5 - 20 = -5.
    Switch::Holder blocked = player.BlockMoney.Hold();
    match.manager().GiveMoney(7);
    player.SpendMoney(20);
    blocked = nullptr;
    EXPECT_EQ(player.Money(), -5);
    EXPECT_EQ(told, (std::vector{5, -20}));
}

TEST(RunRecord, NoRuleReachesTheNextRun)
{
    TestMatch match;
    // Both holds stay alive in these variables until the test ends, so the new run has to drop the
    // blocks although nobody released them.
    const auto money = match.player().BlockMoney.Hold(), points = match.player().BlockPoints.Hold();
    match.player().HandsPerGoal = 9;
    match.player().MergeMoneyBaseline = 0;
    match.player().ShowdogBonusMoney = 7;
    match.player().GameoverCalled = match.player().EndlessMode = true;
    match.player().PedigreeMode = match.player().PauperMode = true;
    match.Leave();
    match.Start();
    const Player& player = match.player();
    EXPECT_EQ(player.HandsPerGoal, 5);
    EXPECT_EQ(player.MergeMoneyBaseline, 1);
    EXPECT_EQ(player.ShowdogBonusMoney, 2);
    EXPECT_FALSE(player.BlockMoney || player.BlockPoints || player.GameoverCalled || player.EndlessMode ||
                 player.PedigreeMode || player.PauperMode);
}

TEST(RunRecord, APromotedKingCountsOnce)
{
    TestMatch match({.difficulty = IDeck::Difficulty::Hard});
    YardEntity* queen = Spawning::SpawnEntity(CardData::ForDog(12), Vector3{0, 0, 0});
    // The promotion makes a king out of a dog that is already in the yard. It must raise the count
    // by exactly one, not once for the change and again for the king that appears.
    Spawning::PromoteYardEntity(queen, nullptr);
    EXPECT_EQ(match.player().KingsPlayed(), 1);
    Spawning::SpawnEntity(CardData::ForDog(13), Vector3{3, 0, 0});
    EXPECT_EQ(match.player().KingsPlayed(), 2);
}

TEST(RunRecord, WhatAShopOffersIsDiscovered)
{
    TestMatch match;
    ASSERT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
    const auto record = std::make_shared<CardData>(901, "", "Dog-x9", std::vector<std::string>{"Fleas"});
    SceneObject& object = match.runtime.world.Create("shop");
    // The shop stays inactive, so announcing it through ActiveShop is what has to make its cards
    // known.
    object.SetActive(false);
    auto& shop = object.Add<CardShop>();
    shop.cardsInHand = {match.player().cardHolder->AddCardToHand(record)};
    const auto isKnown = [&](const char* id) { return match.manager().settings->HasUnlock(id); };
    // The record's Dog-x9 and Fleas turn into the unlock keys entity.9 and trait.fleas. Neither
    // may be known beforehand, or the check after the event would prove nothing.
    EXPECT_FALSE(isKnown("trait.fleas") || isKnown("entity.9"));
    GameEvents::ActiveShop.Invoke(&shop);
    EXPECT_TRUE(isKnown("trait.fleas") && isKnown("entity.9"));
}

TEST(RunRecord, TheRunsChanceIsOneForAll)
{
    TestMatch match;
    match.player().SetRandomState(12345);
    // The number handed in goes through the seeding step and isn't stored as it is, so a different
    // state is read back.
    EXPECT_EQ(match.player().RandomState(), 3336926330u);
    // 77 and 39 are the first two draws after the seed 12345. Two separate generators would both
    // answer with 77 or with numbers of their own.
    EXPECT_EQ(Instance().RandomInt(0, 100), 77);
    EXPECT_EQ(GameManager::RandomInt(0, 100), 39);
}

TEST(Goals, EnoughPointsMeetTheGoalOnce)
{
    TestMatch match;
    // Waits for the first hand, so that the return of HandsPlayed to 0 further down can be seen.
    ASSERT_TRUE(match.WaitFor([&] { return match.player().HandsPlayed() == 1; }));
    std::vector<int> met;
    const Listening listener = GameEvents::OnGoalCompleted.AddListener([&](int n) { met.push_back(n); });
    match.manager().GivePoints(140);
    EXPECT_TRUE(met.empty());
    // 140 stays below the target of 150, and 40 more make 180. The listener is told the target
    // that was met, 150, and the 30 points above it aren't carried over.
    match.manager().GivePoints(40);
    EXPECT_EQ(met, std::vector{150});
    EXPECT_EQ(match.player().Score(), 0) << "what is too much is lost";
    EXPECT_EQ(match.player().HandsPlayed(), 0);
    EXPECT_EQ(match.player().TotalGoalsFinished(), 1);
    // The next target is read after one more frame; the score and the counters above have to be
    // right without it.
    match.Frame();
    EXPECT_EQ(match.player().CurrentPointsTarget(), 600);
}

TEST(Goals, ATagCanGiveAnotherReward)
{
    TestMatch match;
    int given = 0;
    const engine::Subscription tag = GameEvents::AddListener<GoalManager::RewardEvent>([&](auto& event) {
        // The listener only swaps the callback. Running it is left to the goal's own code, which
        // has to do so once for the one goal met.
        event.SetCallback([&] { ++given; });
        return ListenerResponse::EventUpdated;
    });
    match.manager().GivePoints(150);
    EXPECT_EQ(given, 1);
}

TEST(Goals, TooManyHandsArePunished)
{
    TestMatch match;
    ASSERT_TRUE(match.WaitFor([&] { return match.player().HandsPlayed() == 1; }));
    int punished = 0;
    const Listening listener = GameEvents::OnPunished.Add([&] { ++punished; });
    const auto ask = [&] {
        // Posts the question that comes before a new hand and lets the match run until it is
        // answered. If a DisciplinePopup opens meanwhile, its first card is chosen, because the
        // answer can wait for that choice. Returns whether the coming hand is to be counted.
        const auto event = std::make_shared<CardEvents::BeforeNewHand>(match.player().cardHolder.Get());
        const Task<ListenerResponse> answer = GameEvents::Post(event);
        EXPECT_TRUE(match.WaitFor([&] {
            if (auto* popup = dynamic_cast<DisciplinePopup*>(GameEvents::ActiveShop.Current().Get()))
                popup->SelectCardIndex(0);
            return answer.IsDone();
        }));
        return event->incrementHandCount;
    };
    // A goal allows 5 hands. After 4 there is room for one more, so it counts as usual. After 5
    // the punishment comes, the count goes back to 0 and the goal is booked as failed.
    match.player().SetHandsPlayed(4);
    EXPECT_TRUE(ask());
    match.player().SetHandsPlayed(5);
    EXPECT_FALSE(ask()) << "the hand that follows is not counted";
    EXPECT_EQ(punished, 1);
    EXPECT_EQ(match.player().HandsPlayed(), 0);
    EXPECT_EQ(match.player().TotalGoalsFailed(), 1);
}

/// Dogs that merge one after the other once the last card is played. Bones that fly are waited for.
TEST(Goals, AreMetByAChainOfMergesWhileBonesFly)
{
    for (const bool effects : {true, false}) {
        SCOPED_TRACE(effects);
        TestMatch match({.effects = effects});
        ASSERT_TRUE(match.WaitFor([&] { return match.player().HandsPlayed() == 1; }));
        match.player().SetHandsPlayed(5);
        match.player().cardHolder->ClearHand();
        // Eight gifts of 20 make 160, just above the first target of 150, and they come 0.9 s
        // apart when the hands are already used up. With effects, points still in the air put off
        // the verdict and no goal fails. Without them one goal fails on the way, yet one is still
        // finished by the end.
        for (int points = 0; points < 160; points += 20) {
            match.manager().GivePoints(20);
            match.Advance(0.9);
        }
        match.Advance(1);
        EXPECT_EQ(match.player().TotalGoalsFailed(), effects ? 0 : 1);
        EXPECT_EQ(match.player().TotalGoalsFinished(), 1);
    }
}

TEST(PayOut, PointsAndMoneyArriveInFull)
{
    TestMatch match({.effects = true});
    match.manager().GivePoints(137, Vector3{0, 0, 0});
    match.manager().GiveMoney(6, Vector3{0, 0, 0});
    const auto blocked = match.player().BlockMoney.Hold();  // after they were earned
    EXPECT_EQ(match.player().Score(), 0) << "they fly first";
    // The block holds back this 5, so the balance stays at 10. The 6 were earned before it and
    // still land, which gives 16.
    match.player().AddMoney(5);
    EXPECT_EQ(match.player().Money(), 10);
    EXPECT_TRUE(match.WaitFor([&] { return match.player().Score() == 130; }, 5));
    EXPECT_TRUE(match.WaitFor([&] { return match.player().Money() == 16; }, 5));
    // Six more seconds show that nothing arrives late: of the 137 points the last 7 are dropped
    // for good.
    match.Advance(6);
    EXPECT_EQ(match.player().Score(), 130) << "in whole tens";
    EXPECT_EQ(match.player().Money(), 16);
    // A loss doesn't fly, even with a position given: 130 - 30 = 100 holds without a frame in
    // between.
    match.manager().GivePoints(-30, Vector3{});
    EXPECT_EQ(match.player().Score(), 100);
}

TEST(PayOut, CoinsOfARunThatWasLeftArriveWithoutEffectsToo)
{
    TestMatch match({.effects = true});
    match.manager().GiveMoney(60, Vector3{0, 0, 0});
    // This challenge ends the paying of money while the 60 are in the air. They were earned before
    // it and must still arrive: 10 + 60 = 70.
    ChallengeManager::Instance()->PlayChallenge("dopaminedetox");
    ASSERT_TRUE(match.WaitFor([&] { return !match.player().PaysMoney(); }));
    ASSERT_LT(match.player().Money(), 70) << "they still fly";
    // The run is left with coins under way and continued with effects switched off. What is still
    // owed has to come back with the run and be paid in full, although nothing can fly any more.
    match.Leave();
    match.manager().settings->vfxEnabled = false;
    ASSERT_TRUE(match.Continue());
    EXPECT_TRUE(match.WaitFor([&] { return match.player().Money() == 70; }, 5));
}

TEST(PayOut, WithoutEffectsAllPointsAreThereAtOnce)
{
    TestMatch match;
    match.manager().GivePoints(137);
    // Nothing is split into tens here, so the 7 that the flying points lose is kept.
    EXPECT_EQ(match.player().Score(), 137);
}

TEST(Haptics, AreFeltOnlyByThoseWhoWantThem)
{
    using Type = ScrumbleHaptics::HapticType;
    EXPECT_EQ(ScrumbleHaptics::OfMerge(0), Type::None);
    EXPECT_EQ(ScrumbleHaptics::OfMerge(5), Type::LightImpact);
    EXPECT_EQ(ScrumbleHaptics::OfMerge(6), Type::MediumImpact);
    EXPECT_EQ(ScrumbleHaptics::OfMerge(10), Type::HeavyImpact);
    EXPECT_EQ(ScrumbleHaptics::OfBark(6, 0), Type::LightImpact);
    EXPECT_EQ(ScrumbleHaptics::OfBark(7, 1), Type::HeavyImpact);

    TestMatch match({.starts = false});
    // Empties the list first, so that only vibrations from below are counted. Nope is triggered
    // while haptics are on and Select after they are switched off, so the one that remains is
    // Nope's.
    engine::System::TakeVibrations();
    ScrumbleHaptics::TriggerHaptic(Type::Nope);
    match.manager().settings->hapticsEnabled = false;
    ScrumbleHaptics::Select();
    const auto felt = engine::System::TakeVibrations();
    ASSERT_EQ(felt.size(), 1u);
    EXPECT_EQ(felt[0].size(), 5u);
}
