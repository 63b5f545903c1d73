/*
 * Lets things happen to tags in a running match and compares what the player would see with a text
 * written beforehand. The tables go through Play(), which fills the yard, hangs the tags in the
 * order named, lets something happen and reads Changes(). Where timing, a sale midway, a continued
 * run or positions matter, a test drives the match step by step instead. EveryTag walks through
 * the whole tag family in four shares and checks that a sold tag leaves nothing behind. Changes()
 * reports the difference since its last call, so whatever was prepared must have been taken up by
 * it before the action.
 */
#include "game/tags/TagTest.h"

#include "engine/assets/Assets.h"
#include "game/cards/KennelVisual.h"
#include "game/catalogue/Table.h"
#include "game/rules/disciplines/Rock.h"
#include "game/shops/CardShop.h"
#include "game/shops/DogWash.h"
#include "game/yard/items/Leish.h"
#include "game/yard/overflow/DogOverflowingZone.h"
#include "game/yard/traits/Barky.h"
#include "game/yard/traits/Crated.h"
#include "game/yard/traits/Friendly.h"
#include "game/yard/traits/Pack.h"
#include "game/yard/traits/Zoomy.h"

using namespace Scrumble;

/// Each tag that can be told in a line or two.
TEST_F(TagTest, EachDoesWhatItSays)
{
    // A pair merged inside a row does not show as lost, because it comes and goes between two
    // calls of Changes(): two 4s leave only "+5". Two As bring 20 points in the Oodles row, so
    // three such merges would bring 60, but ASleeveFull makes it 120; its two merges of 4s stay at
    // 80 each. DarkRitual takes five of the six 3s and leaves the last one. Four of each size are
    // not enough for it, and the empty text demands that nothing at all has changed.
    Play({
        {"ASleeveFull", "", Merged("A", "A", 3), "points +120, money +3, yard +2 +2 +2"},
        {"ASleeveFull", "", Merged("4", "4", 2), "points +160, money +2, yard +5 +5"},
        {"AdoptionDay", "6 7 3:Cool A 2 4 5", Shuffled(),
         "yard -3:Cool -A -2 -4 -5, hand +5:Fostered +4:Fostered +3:Cool,Fostered +2:Fostered +A:Fostered"},
        {"CEO", "3:Cool", Promoted(), "yard -3:Cool +5:Cool"},
        {"CEO", "Q", Promoted(), "yard -Q +K"},
        {"CuteAsA", "", Played(7, {"Miniature"}),
         "yard +7:Miniature +6:Miniature, hand -7:Miniature, deck +7:Miniature"},
        {"CuteAsA", "", Played(7, {}), "yard +7, hand -7, deck +7"},
        {"DarkRitual", "3 2 3 3 3 2 3 3", Waited(), "yard -3 -3 -3 -3 -3 +Q:Timid,Royal,Crated"},
        {"DarkRitual", "3 3 3 3 2 2 2 2", Waited(), ""},
        {"ExtraExtraGood", "", Merged("3:Extra_Good", "3"), "points +120, money +1, yard +4:Extra Good"},
        {"Oodles", "2 3", Waited(), "yard 2>2:Royal"},
        {"Oodles", "", Merged("A", "A"), "points +20, money +1, yard +2:Royal"},
        {"Oodles", "", Touched("2", "9"), "points +210, money +1, yard +10"},
        {"Oodles", "", Touched("2", "4"), "yard +2:Royal +4"},
        {"Ouroboros", "K", Merged("5", "5"), "points +120, money +1, yard +5"},
        {"Outbreak", "", Drawn(4, {"Timid"}), "hand +4:Timid,Fleas"},
        {"Outbreak", "", Drawn(4, {"Showdog"}), "hand +4:Showdog"},
        {"PugLife", "A 2 4", Merged("3", "3"), "points +60, money +1, yard -A -2 +4 +3 +3"},
        {"SevenDidWhat", "", Touched("7", "9"), "points +310, money +1, yard +10"},
        {"SevenDidWhat", "", Touched("7", "10"), "yard +7 +10"},
        {"UnoReverse", "", Merged("5", "5"), "points +120, money +1, yard +4"},
        {"UnoReverse", "", Merged("A", "A"), "points +20, money +1, yard +A"},
    });
}

TEST_F(TagTest, TagsThatMeetAllDoWhatTheySay)
{
    // The dog stays the same object and only loses a trait, which is why the row reads
    // "7:Stinky>7" and not "-7:Stinky +7".
    const auto washed = [this] {
        EXPECT_TRUE(YardEntity::Dogs()[0]->RemoveTraits(Constants::Traits::BadBehaviourKeys()));
        match.Frame();
    };
    // The names hang in the order written, and that can decide the result. With PugLife first,
    // 2:Cool comes up to the merged size 3 and MobBoss adds one, which makes 4:Cool. With MobBoss
    // first it becomes 3:Cool, and PugLife finds nobody smaller than 3 any more. The steps between
    // don't show, as only the state before and after is compared.
    Play({
        {"GrowOld FriendlyFolds", "2:Friendly", Waited(5.1), "yard -2:Friendly +3:Sleepy"},
        {"MobBoss PugLife", "A:Cool", Merged("3:Cool", "3"), "points +60, money +1, yard -A:Cool +4 +3:Cool"},
        {"PugLife MobBoss", "2:Cool", Merged("3:Cool", "3"), "points +60, money +1, yard -2:Cool +4 +4:Cool"},
        {"MobBoss PugLife", "2:Cool", Merged("3:Cool", "3"), "points +60, money +1, yard -2:Cool +4 +3:Cool"},
        {"MobBoss WellTrained", "2:Cool,Crated", Merged("3:Cool", "3"),
         "points +60, money +1, yard -2:Cool,Crated +4 +3:Cool,Crated"},
        {"Oodles InsideMan PrizedLineage", "", Merged("A:Showdog", "A"),
         "points +20, money +3, hand +2:Royal,Fostered"},
        {"Ouroboros Fart", "",
         [this] {
             // Merge() lets just 0.05 pass. The further half second gives the three Stinky cards
             // time to reach the hand before the row is compared.
             Merge("5", "5");
             match.Advance(0.5);
         },
         "points +120, money +1, yard +5, hand +6:Stinky +6:Stinky +6:Stinky"},
        {"PassingGrade CEO PrizedLineage", "", Merged("4:Showdog,Crated", "4:Crated"),
         "points +80, money +3, yard +7:Showdog"},
        {"Poochy", "7:Stinky", washed, "yard 7:Stinky>7"},
        {"ShowsOver AdoptionDay PrizedLineage", "", Merged("4:Showdog", "4:Showdog"),
         "points +80, money +5, hand +5:Fostered"},
        {"StrictOwner SummoningCircle PassingGrade", "6:Crated 6:Crated 6:Crated",
         [this] {
             NewHand();
             match.Advance(0.1);
         },
         "points +240, money +1, yard -6:Crated -6:Crated -6:Crated +8"},
        {"VelcroDog MobBoss", "2:Cool", Merged("3:Cool", "3:Timid"),
         "points +60, money +1, yard -2:Cool +3:Cool, hand +4:Fostered"},
    });
}

/// A merge is over when they promote.
TEST_F(TagTest, TagsThatPromoteAtLastFindWhomTheOthersLeave)
{
    // MobBoss and PugLife hang first here and still act last. In the first row 4:Cool goes to the
    // hand as a 4, not as a 5, so InsideMan has taken it before MobBoss could promote it. In the
    // last row 2:Timid leaves in the same way, and only the A is left for PugLife to bring up to
    // 3.
    Play({
        {"MobBoss InsideMan", "4:Cool 2", Merged("7:Cool", "7"),
         "points +240, money +1, yard -4:Cool +8, hand +4:Cool,Fostered"},
        {"MobBoss ScramKid", "6:Cool 2", Merged("7:Cool", "7"), "points +240, money +3, yard -6:Cool -2 +8"},
        {"MobBoss TopDogs", "2:Cool 3", Merged("7:Cool", "7"), "points +240, money +1, yard -2:Cool +8"},
        {"PugLife InsideMan", "2:Timid A", Merged("3", "3"),
         "points +60, money +1, yard -2:Timid -A +4 +3, hand +2:Timid,Fostered"},
    });
}

/// In whatever order they hang.
TEST_F(TagTest, NobodyIsLostOrDoubledWhenSeveralTagsWantTheSameDog)
{
    // Takes the first dog of the yard, so a row that uses this must name its Zoomy dog first; any
    // other has no such trait to call.
    const auto replayed = [this] {
        YardEntity::Dogs()[0]->TryGetTrait<Zoomy>()->TryZoom();
        match.Advance(1.5);
    };
    // Here the Crated dog has to stand first in the row, for the same reason.
    const auto opened = [this] {
        YardEntity::Dogs()[0]->TryGetTrait<Crated>()->ForceUnlocked();
        match.Advance(0.1);
    };
    // Every row names exactly two tags with one space between them, since the loop below swaps
    // them there, and its changes must hold for both orders. VelcroDog with DarkRitual shows what
    // is at stake: four 5s lie in the yard, and the merged 4s would be the fifth. It must go to
    // the hand and the ritual must stay out, whoever hangs first.
    const std::vector<Row> pairs = {
        {"PassingGrade SlipTheBars", "5:Crated 5 6", opened, "yard -5:Crated 5>5:Miniature +6:Miniature"},
        {"AfterImage Hyperdrive", "4:Zoomy", replayed, "yard -4:Zoomy +5:Zoomy, hand +4:Zoomy,Fostered"},
        {"RelayRace Hyperdrive", "4:Zoomy 4", replayed, "yard -4:Zoomy +5:Zoomy"},
        {"HopAndASkip NoBiggie", "", Merged("A:Cool", "A", 5),
         "points +100, money +5, yard +2:Cool +2:Cool +2:Cool +2:Cool +5:Cool"},
        {"VelcroDog Contagious", "",
         [this] {
             Merge("3:Timid,Fleas", "3");
             match.Advance(4);
         },
         "points +60, money +1, hand +4:Fostered, deck +4:Fostered +4:Fostered"},
        {"Daycare SummoningCircle", "3 3 3",
         [this] {
             NewHand();
             match.Advance(0.1);
         },
         "points +90, money +1, yard -3 -3 -3 +4"},
        {"VelcroDog StraightDog", "A 2 3 4", Merged("4:Timid", "4"), "points +80, money +1, hand +5:Fostered"},
        {"VelcroDog DarkRitual", "5 5 5 5", Merged("4:Timid", "4"), "points +80, money +1, hand +5:Fostered"},
        {"MiddleGround AdoptionDay", "4", Shuffled(), "yard -4, hand +4:Fostered +4:Fostered"},
        {"SummoningCircle Daycare", "5 5 5",
         [this] {
             NewHand();
             match.Advance(0.1);
         },
         "points +150, money +1, yard -5 -5 -5 +6"},
    };
    for (const Row& row : pairs) {
        const std::string tags = row.tag;
        const std::size_t space = tags.find(' ');
        // "RelayRace Hyperdrive" becomes "Hyperdrive RelayRace". The string has to live until
        // Play() returns, because the row holds only a pointer to its text.
        const std::string turned = tags.substr(space + 1) + " " + tags.substr(0, space);
        Play({row, {turned.c_str(), row.yard, row.happens, row.changes}});
    }
}

/// Whoever hangs below finds what those above it have done.
TEST_F(TagTest, SomeActInTheirPlaceOnTheCollar)
{
    const auto missed = [this] {
        GameEvents::OnPunished.Raise();
        match.Advance(0.1);
    };
    // The Fleas need longer than the 0.05 of Merge() to spread; after four seconds the rows expect
    // two new cards in the deck.
    const auto spread = [this] {
        Merge("3:Fleas,Showdog", "3");
        match.Advance(4);
    };
    const Traits almostAll{"Stinky", "Fleas", "Pack", "Digs", "Zoomy"};
    // The yard shows six traits and the deck five: the Friendly that OneWithNature gives belongs
    // to the dog in the yard and is not written to its card.
    const std::string played =
        "+7:Stinky,Fleas,Pack,Digs,Zoomy,Friendly, hand -7:Stinky,Fleas,Pack,Digs,Zoomy, "
        "deck +7:Stinky,Fleas,Pack,Digs,Zoomy";
    // Each pair of tags stands here in both orders, with a different result for each. HopAndASkip
    // makes a 5 of the fifth merge, whatever size it had. With PassingGrade below it, that 5 is
    // promoted to 6; with PassingGrade above, the promotion is overwritten and 5 remains. Likewise
    // Monarch makes the 4 Miniature only when Oodles above it has already made the new 2 Royal. A
    // row that is added needs its turned twin, or the order is not tested.
    Play({
        {"AllFluff Cautious", "2:Cool", Played(7, {}), "yard +7:Timid,Extra Good, hand -7, deck +7"},
        {"Cautious AllFluff", "2:Cool", Played(7, {}),
         "yard 2:Cool>2:Cool,Friendly +7:Timid,Extra Good, hand -7, deck +7"},
        {"Cautious Puppies", "", Played(3, {}), "yard +3:Timid,Extra Good,Miniature, hand -3, deck +3"},
        {"Puppies Cautious", "", Played(3, {}), "yard +3:Miniature, hand -3, deck +3"},
        {"Contagious PrizedLineage", "", spread, "points +60, money +3, yard +4:Showdog, deck +4:Fostered +4:Fostered"},
        {"PrizedLineage Contagious", "", spread,
         "points +60, money +3, yard +4:Showdog, deck +4:Showdog,Fostered +4:Showdog,Fostered"},
        {"DirtyShortcut Loser", "4 4", missed, "yard -4 -4 +6"},
        {"Loser DirtyShortcut", "4 4", missed, "points +80, money +1, yard -4 -4 +5"},
        {"AdoptionDay Stay", "5:Sleepy", Shuffled(), "yard -5:Sleepy, hand +5:Sleepy,Fostered"},
        {"Stay AdoptionDay", "5:Sleepy", Shuffled(), "yard -5:Sleepy, hand +6:Sleepy,Fostered"},
        {"BestFriends OneWithNature", "7", Played(7, almostAll), "yard " + played},
        {"OneWithNature BestFriends", "7", Played(7, almostAll), "yard 7>7:Friendly " + played},
        {"HopAndASkip PassingGrade", "", Merged("A:Crated", "A:Crated", 5),
         "points +100, money +5, yard +3 +3 +3 +3 +6"},
        {"PassingGrade HopAndASkip", "", Merged("A:Crated", "A:Crated", 5),
         "points +100, money +5, yard +3 +3 +3 +3 +5"},
        {"ManyHands RiseAndShine", "4:Fleas,Sleepy", Shuffled(), "yard -4:Fleas,Sleepy, hand +4:Fleas,Sleepy,Fostered"},
        {"RiseAndShine ManyHands", "4:Fleas,Sleepy", Shuffled(),
         "yard -4:Fleas,Sleepy, hand +4:Fleas,Sleepy,Extra Good,Zoomy,Fostered"},
        {"Flush Microscope", "2:Miniature 3:Miniature 4:Miniature 5:Miniature 6:Fleas", Shuffled(),
         "yard 6:Fleas>6:Miniature"},
        {"Microscope Flush", "2:Miniature 3:Miniature 4:Miniature 5:Miniature 6:Fleas", Shuffled(),
         "yard -2:Miniature -3:Miniature -4:Miniature -5:Miniature -6:Fleas"},
        {"ManyHands Microscope", "4:Fleas", Shuffled(), "yard -4:Fleas, hand +4:Fleas,Fostered"},
        {"Microscope ManyHands", "4:Fleas", Shuffled(), "yard 4:Fleas>4:Miniature"},
        {"MobBoss Teamwork", "4:Cool", Merged("3:Cool,Extra_Good", "3:Extra_Good"), "points +120, money +1, yard +5"},
        {"Teamwork MobBoss", "4:Cool", Merged("3:Cool,Extra_Good", "3:Extra_Good"),
         "points +120, money +1, yard -4:Cool +5 +5:Cool"},
        {"Monarch Oodles", "A 4", Promoted(), "yard -A +2:Royal"},
        {"Oodles Monarch", "A 4", Promoted(), "yard -A 4>4:Miniature +2:Royal"},
        {"RiseAndShine Meteor", "", Shuffled(), "yard +7:Sleepy"},
        {"Meteor RiseAndShine", "", Shuffled(), "yard +7:Sleepy,Extra Good,Zoomy"},
        {"Ouroboros Teamwork", "", Merged("5:Extra_Good", "5:Extra_Good"), "points +240, money +1, yard +6"},
        {"Teamwork Ouroboros", "", Merged("5:Extra_Good", "5:Extra_Good"), "points +240, money +1, yard +5"},
    });
}

TEST_F(TagTest, WhatATagHeardIsDoneThoughItIsSoldOrTheRunIsLeftInThatMoment)
{
    DogTag& tag = Hold("RelayRace");
    const Ref<YardEntity> dog = Fill("4 3 2")[0];
    // The sale follows before any frame has run, so the 3 in the hand can come only from what the
    // tag had already heard.
    GameEvents::OnZoomyReplay(dog);
    Sell(tag);
    EXPECT_THAT(Changes(), testing::HasSubstr("hand +3:Fostered"));

    // Counted after the first card has come, so just one more is expected. hand() asks the match
    // at each call and therefore gives the hand of the continued run below.
    const int cards = hand().HandCount();
    Hold("RelayRace");
    GameEvents::OnZoomyReplay(dog);
    Continue();
    EXPECT_EQ(hand().HandCount(), cards + 1);

    Hold("Megaphone");
    // No frame passes between the bark and leaving the run, yet the Rock must not come back with
    // the saved yard.
    Fill("7:Barky Rock")[0]->TryGetTrait<Barky>()->BarkOverride();
    Continue();
    EXPECT_TRUE(std::ranges::none_of(YardEntity::ActiveEntities(),
                                     [](const auto& entity) { return IsType<Rock>(entity.Get()); }));
}

TEST_F(TagTest, PromotionsOfOneCardAddUpToTheirLimit)
{
    Hold("HighFibreDiet");
    const CardDataPtr card = hand().AddCardToHand(CardData::ForDog(8, {"Stinky"}))->Data();
    // The three merges follow each other at intervals of 0.05, before the long wait for the
    // promotions begins. One step for each would make 8 + 3 = 11, but the card has to stop at 10.
    for (int i = 0; i < 3; ++i)
        Merge("2:Stinky", "2");
    match.Advance(1.1);
    EXPECT_EQ(card->Size(), 10);
}

/// A quarter of all tags, so that four processes share the work.
class EveryTag : public TagTest, public testing::WithParamInterface<int> {};
// Range(0, 4) yields 0, 1, 2 and 3, the first index of each share. Quarter 1 takes the tags 1, 5,
// 9 and so on. The 4 here and the step of the loop below must stay equal, or tags are left out or
// done twice.
INSTANTIATE_TEST_SUITE_P(Quarter, EveryTag, testing::Range(0, 4));

/// Whatever happens to them, all are gone without a trace when they leave. A tag needs no line of its own here.
TEST_P(EveryTag, LeavesNothingBehind)
{
    // Puts what a tag could leave switched on or registered into one text, so that a single
    // comparison covers it and a failure prints both states. It sees only what is listed: a new
    // switch or event that tags use has to be added here to be noticed.
    const auto traces = [] {
        const Switch* switches[] = {
            &Barky::AdditionalBark,         &Pack::ShepherdActive,      &Leish::ShortLeashActive,
            &Leish::LongLeashActive,        &CardShop::ApplyCoolToDogs, &DogWash::AllowAllChoices,
            &DogWash::ForceMiniaturePamper, &DogWash::ForceSnip,        &DogWash::StinkySoap};
        const std::size_t listeners[] = {GameEvents::OnMerge.Count(),       GameEvents::OnPlayerDeckShuffle.Count(),
                                         GameEvents::ActiveShop.Count(),    GameEvents::OnPlayerHandDrawn.Count(),
                                         GameEvents::OnRerollShop.Count(),  GameEvents::OnPlayerPurchased.Count(),
                                         GameEvents::OnDogPromoted.Count(), Barky::OnBark.Count()};
        return fmt::format("switches {}, listeners {}, colliders {}, locks {}",
                           std::ranges::count_if(switches, [](const Switch* one) { return bool(*one); }),
                           fmt::join(listeners, " "), engine::World::Current().FindAll<engine::Collider>().size(),
                           Locks());
    };
    // Taken before the first tag hangs and used for the whole share. What one tag leaves behind
    // therefore also fails the tags after it, so look at the first name that is reported.
    const std::string before = traces();
    const auto rows = engine::Assets::LoadNow<Table>("tables/tags");
    const std::vector<ComponentClass> tags = TagFamily().classes;
    for (std::size_t i = std::size_t(GetParam()); i < tags.size(); i += 4) {
        const ComponentClass& tag = tags[i];
        SCOPED_TRACE(tag.name);
        ASSERT_TRUE(rows->values.Has(tag.name)) << "in assets/words/tags.json; without that no shop offers it";
        if (rows->values[tag.name]["rarity"].AsText() == "Locked")
            continue;  // nobody ever gets it
        // Dogs of many kinds, so that tags that look for a certain trait find somebody to act on.
        Fill("A:Fleas 2:Sleepy 2:Pack 7:Showdog 8:Friendly 9:Cool");
        Visit(ShopType::PetShop);
        CardShop& shop = *GameEvents::ActiveCardShop();
        // Asked before the new tag hangs. A price other than 9, or a reroll other than 2,
        // therefore comes from a tag that was sold in an earlier round.
        EXPECT_EQ(shop.CalculateCardPrice(*shop.AddCardToHand(CardData::ForDog(4, {"Sleepy"}))), 9);
        EXPECT_EQ(shop.RerollCost(), 2);
        // Hung while the shop is still open, so that the tag goes through its closing, a merge, a
        // shuffle and a new hand before it is sold.
        Hold(tag.name);
        LeaveShop();
        Merge("7:Cool", "7:Royal");
        Shuffle();
        NewHand();
        // Some bring others when they are sold.
        while (collar().HandCount() > 0)
            Sell(*collar().cardsInHand[0]->Object().Get<DogTag>());
        // What was under way at the sale gets a second to come to its end before anything is
        // checked.
        match.Advance(1);
        // This has to come before Clear(), which takes the dogs away and would leave nothing to
        // look at.
        for (const Ref<YardEntity>& dog : YardEntity::Dogs()) {
            EXPECT_TRUE(dog->mergeOverride.additionalValidSizes.empty());
            EXPECT_TRUE(dog->mergeOverride.additionalTraits.empty());
        }
        EXPECT_EQ(hand().handSize, 3);
        // Squint, for one, lets a Rock count as 2; once it is sold, a 7 has to be a 7 again.
        EXPECT_EQ(CardData::ForDog(7, {"Rock"})->Size(), 7);
        Clear();
        EXPECT_EQ(traces(), before);
    }
}

TEST_F(TagTest, WhatAShopOffersDisturbsNobody)
{
    Hold("Shepherd");
    Card* offer = nullptr;
    // A second Shepherd beside the one on the collar. Both share the one switch
    // Pack::ShepherdActive, so the going of the offer must not turn it off for the tag that still
    // hangs.
    NonPlayerCardManager::Instance()->GetTemporaryCard(CardData::ForTag(*Constants::GetComponent("Shepherd")), offer);
    offer->instantiateVisual = false;  // it hangs on a pegboard
    // One frame for the offer to begin and one after its destruction to end, so that both have had
    // their chance to touch the switch.
    match.Frame();
    NonPlayerCardManager::Instance()->DestroyTemporaryCard(offer);
    match.Frame();
    EXPECT_TRUE(Pack::ShepherdActive);
}

TEST_F(TagTest, NothingHappensTwiceWhenAFrameHoldsSeveralSteps)
{
    DogTag& ritual = Hold("DarkRitual");
    // Six 3s, so that one is left after the ritual has taken five. Two long frames follow, and
    // still only one Q may appear.
    Fill("3 3 3 3 3 3");
    match.Frame(0.1);
    match.Frame(0.1);
    EXPECT_EQ(Changes(), "yard -3 -3 -3 -3 -3 +Q:Timid,Royal,Crated");
    Sell(ritual);
    Clear();

    Hold("UnoReverse");
    // All twelve pairs are registered before a single frame runs, so they are all merged within
    // it. Fill() has put them into the snapshot, which means that these 2s do show as lost, unlike
    // those of Merge().
    for (int i = 0; i < 12; ++i) {
        const std::vector<Ref<YardEntity>> pair = Fill("2 2");
        MergeManager::Instance()->RegisterMergeCandidate(pair[0].Get(), pair[1].Get(), {});
    }
    match.Frame(0.1);
    // Under UnoReverse two 2s become an A instead of a 3. The tag is used up after ten merges, so
    // the last two of the twelve give the 3s, and the single 10 is its parting gift.
    EXPECT_THAT(Changes(), testing::HasSubstr("+A +A +3 +3, hand +10, collar -Reverse")) << "one 10 for ten merges";
}

TEST_F(TagTest, AirBudThrowsTheLargeOnesHigher)
{
    Hold("AirBud");
    const std::vector<Ref<YardEntity>> dogs = Fill("A K");
    hand().AwaitDeckShuffle();
    // A frame of no length: the throw is made, but gravity has no time to change the speeds that
    // are compared below. With A as 1 and K as 13, both fit 8 + 0.8 * size: 8.8 and 18.4.
    match.Frame(0);
    EXPECT_FLOAT_EQ(dogs[0]->Body()->Velocity().y, 8.8f);
    EXPECT_FLOAT_EQ(dogs[1]->Body()->Velocity().y, 18.4f);
}

TEST_F(TagTest, GnarlyComboBecomesUpToThreeOtherTags)
{
    DogTag& tag = Hold("GnarlyCombo");
    Merge("4", "4");
    // Two plain 4s bring no other tag, so the one keyword is its own Cool. Of the four merges with
    // a Cool dog that follow, only three count.
    EXPECT_EQ(tag.Keywords().size(), 1u);
    for (int i = 0; i < 4; ++i)
        Merge("4:Cool", "4");
    EXPECT_EQ(tag.Keywords().size(), 4u) << "three of them, and Cool";
    Sell(tag);

    const CardDataPtr record = CardData::ForTag(*Constants::GetComponent("GnarlyCombo"));
    // Four names with BigPaw among them twice, yet the hand grows from 3 to 4 and not to 5.
    record->ComponentValues()["gnarly_combos"] = "SevenDidWhat,BigPaw,Lassie,BigPaw";
    collar().AddCardToHand(record)->Object().Get<DogTag>()->LoadFrom(*record);
    match.Frame();
    EXPECT_EQ(hand().handSize, 4);
    // This tag was not hung by Hold(), so its arrival is still to be reported; it is dropped here
    // to keep it out of the text compared below.
    Changes();
    Touch("7", "9");
    EXPECT_EQ(Changes(), "points +310, money +1, yard +10");

    Continue();
    // Loading the run must not add the extra card a second time, and the sale has to take it back
    // to 3.
    EXPECT_EQ(hand().handSize, 4);
    Sell(*collar().cardsInHand[0]->Object().Get<DogTag>());
    EXPECT_EQ(hand().handSize, 3);
}

TEST_F(TagTest, LassieSavesTheRunOnce)
{
    Hold("Lassie");
    Fill("2 3 4 5 6 7 8");
    std::vector<int> deck;
    // The sizes are copied, since the cards themselves are promoted later on.
    for (const CardDataPtr& card : player().Deck())
        deck.push_back(card->Size());
    DogOverflowingZone& zone = *match.runtime.world.Find<DogOverflowingZone>();
    const Task<void> overflow = zone.TestGameOver();
    ASSERT_TRUE(match.WaitFor([&] { return overflow.IsDone(); }, 2));
    EXPECT_FALSE(Instance().GameOver());
    EXPECT_EQ(Changes(), "yard -2 -3 -4 -5 -6 -7 -8, collar -Lassie");
    EXPECT_TRUE(player().TagDeck().empty()) << "it would be back in a continued run";
    match.Advance(6);
    // A card of 5 is expected at 6, one of 12 stays at 12, and one whose size is not above zero is
    // left as it was.
    for (std::size_t i = 0; i < deck.size(); ++i)
        EXPECT_EQ(player().Deck()[i]->Size(), deck[i] > 0 ? std::min(deck[i] + 1, 12) : deck[i]);
    // The second overflow finds no Lassie on the collar, so the same call now ends the run.
    zone.TestGameOver();
    match.Frame();
    EXPECT_TRUE(Instance().GameOver());
}

TEST_F(TagTest, LassieSoldOnTheWaySavesNobody)
{
    DogTag& lassie = Hold("Lassie");
    Fill("2");
    match.runtime.world.Find<DogOverflowingZone>()->TestGameOver();
    // Long enough for the rescue to have begun, but not to be over: the game must neither be lost
    // yet nor already be saved when the tag goes.
    match.Advance(0.2);
    EXPECT_FALSE(Instance().GameOver());
    Sell(lassie);
    match.Advance(0.5);
    EXPECT_TRUE(Instance().GameOver());
    // The 2 still lies there, so the yard was not emptied by a rescue that did not take place.
    EXPECT_EQ(Sizes(), std::vector{2});
}

TEST_F(TagTest, RollOverComesToItsEndWhenItIsSoldOnTheWay)
{
    DogTag& tag = Hold("RollOver");
    const Ref<YardEntity> dog = Fill("5")[0];
    // The dog falls and comes to rest first; otherwise its place would change between measuring
    // and turning.
    match.Advance(1);
    const Vector3 middle = match.runtime.world.Find<KennelVisual>()->Object().Position();
    const Vector3 before = dog->Object().Position();
    const float angle = dog->Object().Angle();
    hand().AwaitDeckShuffle();
    // Three locks are held during the turn. The sale in the middle of it must not leave one of
    // them behind, as the wait for zero shows.
    EXPECT_EQ(Locks(), 3);
    match.Advance(0.2);
    Sell(tag);
    ASSERT_TRUE(match.WaitFor([] { return Locks() == 0; }, 1));
    // Half a turn about the middle mirrors both coordinates: with the middle at x = 0, a dog at -4
    // has to end at 4.
    EXPECT_NEAR(dog->Object().Position().x, 2 * middle.x - before.x, 0.05f);
    EXPECT_NEAR(dog->Object().Position().y, 2 * middle.y - before.y, 0.05f);
    // std::remainder brings the difference into -180 to 180, and std::abs makes both ends equal,
    // so the direction of the turn doesn't matter.
    EXPECT_NEAR(std::abs(std::remainder(dog->Object().Angle() - angle, 360.0f)), 180, 1);
}

TEST_F(TagTest, RollOverTurnsWhomTheTagsAbovePromote)
{
    player().SetMoney(10);
    Hold("PerfumedPooches");
    Hold("RollOver");
    // Only x is compared, since the dogs have had no time to settle and are still moving in
    // height.
    const float before = Fill("5:Showdog 7")[0]->Object().Position().x;
    const float middle = match.runtime.world.Find<KennelVisual>()->Object().Position().x;
    hand().AwaitDeckShuffle();
    ASSERT_TRUE(match.WaitFor([] { return Locks() == 0; }, 1));
    // Looked up by its new size, because promotion replaces the 5 by another dog; that one has to
    // lie where the 5 would have been turned to.
    EXPECT_NEAR(YardEntity::Dogs().Sized(6)[0]->Object().Position().x, 2 * middle - before, 0.1f);
}

TEST_F(TagTest, RollOverLeavesNobodyInTheGround)
{
    Hold("RollOver");
    const Ref<YardEntity> dog = Fill("5")[0];
    // So high up that a plain half turn would bring the dog down to 2 * middle.y - 9. It has to
    // end above the lower edge of the yard all the same.
    dog->Object().SetPosition({0, 9, 0});
    match.Frame();
    hand().AwaitDeckShuffle();
    ASSERT_TRUE(match.WaitFor([] { return Locks() == 0; }, 1));
    EXPECT_GT(dog->Object().Position().y, Instance().BucketArea().y);
}

TEST_F(TagTest, SquintMixesUpRocksAndTwos)
{
    DogTag& tag = Hold("Squint");
    const CardDataPtr rock = CardData::ForDog(7, {"Rock"}), two = CardData::ForDog(2), three = CardData::ForDog(3);
    // Nothing is written into the records. The same two answer differently again after the sale,
    // so they must not keep a size or kind worked out earlier.
    EXPECT_EQ(rock->Size(), 2);
    EXPECT_TRUE(IsDog(rock.get()) && IsDog(two.get()) && IsType<Rock>(two.get()));
    EXPECT_FALSE(IsType<Rock>(three.get()));
    // As a discipline puts it into the deck.
    EXPECT_EQ(std::make_shared<CardData>(1, "", "Rock", Traits{"Fostered"})->Size(), 2);
    Sell(tag);
    EXPECT_EQ(rock->Size(), 7);
    EXPECT_FALSE(IsType<Rock>(two.get()));
}

/// The copy has the body of a Rock, whatever size it counts as.
TEST_F(TagTest, LittermatesCopyARockThatLooksLikeADog)
{
    // Without Squint a Rock would not count as a dog.
    Hold("Squint");
    Hold("Littermates");
    Card* rock = hand().AddCardToHand(
        std::make_shared<CardData>(5, "discipline_rock", "Rock", std::vector<std::string>{"Rock"}));
    // The event is raised without playing the card, so the original stays in the hand and the copy
    // is the last card there.
    GameEvents::OnCardPlayed(rock);
    EXPECT_EQ(hand().cardsInHand.back()->Data()->BaseDogPrefab(), "Rock");
}

TEST_F(TagTest, ATennisBallIsFetchedForSixHands)
{
    Hold("TennisBall");
    const Ref<YardEntity> dog = Fill("3")[0];
    match.Advance(1);
    const float before = dog->Object().Position().x;
    Card& card = *collar().cardsInHand[0];
    match.Advance(0.5);
    EXPECT_NEAR(dog->Object().Position().x, before, 0.01f) << "it hangs on the collar";
    card.SetInteractionState(UIElementState::Drag, true);
    // The ball is put 3 to the right of the dog again in every frame, as the dog runs after it and
    // would otherwise reach it.
    for (int i = 0; i < 60; ++i) {
        card.Object().SetPosition(dog->Object().Position() + Vector3{3, 1, 0});
        match.Frame();
    }
    EXPECT_GT(dog->Object().Position().x, before + 0.5f);

    // Six hands less these four leaves 2. The number has to survive the continued run, and the
    // hand dealt there must not be counted.
    for (int i = 0; i < 4; ++i)
        NewHand();
    Continue();
    ASSERT_EQ(collar().HandCount(), 1);
    EXPECT_THAT(collar().cardsInHand[0]->Object().Get<DogTag>()->Description(), testing::HasSubstr("Hands left: 2"));
    for (int i = 0; i < 3; ++i)
        NewHand();
    match.Advance(1.7);
    EXPECT_EQ(collar().HandCount(), 0);
    EXPECT_TRUE(player().TagDeck().empty());
}

TEST_F(TagTest, ASettledDogIsTimidNoMore)
{
    Hold("SettleDown");
    const Ref<YardEntity> dog = Fill("3:Timid")[0];
    // The change comes after five seconds: at 4.8 the dog is still Timid, at 5.2 it has one good
    // trait instead. Which one is left open, so only its kind is checked.
    match.Advance(4.8);
    EXPECT_TRUE(dog->HasTrait("Timid"));
    match.Advance(0.4);
    const std::vector<std::string> traits = dog->TraitKeywords();
    ASSERT_EQ(traits.size(), 1u);
    EXPECT_TRUE(Constants::Traits::IsGood(traits[0])) << traits[0];
}

TEST_F(TagTest, AMetGoalPromotesTheLastCardPlayed)
{
    Hold("BestForLast");
    const CardDataPtr record = Play(4, {});
    GameEvents::OnGoalCompleted(100);
    match.Advance(1.1);
    EXPECT_EQ(record->Size(), 5);

    // A Fostered card doesn't return to the deck after it is played, so there is nothing left to
    // promote and it stays a 4.
    const CardDataPtr gone = Play(4, {"Fostered"});
    GameEvents::OnGoalCompleted(100);
    match.Advance(1.1);
    EXPECT_EQ(gone->Size(), 4);

    Hold("ForeverHome");
    Play(4, {"Fostered"});
    GameEvents::OnGoalCompleted(100);
    match.Advance(1.1);
    EXPECT_EQ(player().Discard().back()->Size(), 4) << "it has come home as another card";
}

TEST_F(TagTest, ASoldTagGivesWhatItPromises)
{
    for (const char* name : {"RollOver", "AirBud", "Lassie", "Shepherd"})
        Hold(name);
    // Four tags and the one that is sold make five; its gift takes the place that the sale has
    // freed, so the count is five again.
    Sell(Hold("BargainHunter"));
    ASSERT_EQ(collar().HandCount(), 5);
    EXPECT_EQ(collar().cardsInHand[4]->Data()->Rarity().ToString(), "Uncommon");
    // One of the five is leaving, which makes four that stay. BargainHunter comes and goes, and
    // its gift is the fifth.
    collar().cardsInHand[0]->isLeaving = true;
    Sell(Hold("BargainHunter"));
    EXPECT_EQ(collar().Staying().size(), 5u) << "one that is used up makes room";

    Sell(*collar().cardsInHand[0]->Object().Get<DogTag>());
    const std::size_t cards = player().Deck().size();
    // The ten cards arrive little by little, hence the long wait.
    Sell(Hold("OneOhOne"));
    match.Advance(6);
    EXPECT_EQ(player().Deck().size(), cards + 10);
}

TEST_F(TagTest, YardSaleTradesEveryOtherTagUp)
{
    for (const char* name : {"RollOver", "AirBud", "Lassie"})
        Hold(name);
    Sell(Hold("YardSale"));
    std::vector<std::string> rarities;
    for (const Ref<Card>& card : collar().cardsInHand) {
        rarities.push_back(card->Data()->Rarity().ToString());
        EXPECT_NE(card->Data()->BaseComponent(), "Lassie");
    }
    // The list is compared in the order of the collar, so each of the three has to come out at its
    // own rarity. Lassie must not be dealt again in the exchange.
    EXPECT_THAT(rarities, testing::ElementsAre("Uncommon", "Rare", "Legendary"));
}
