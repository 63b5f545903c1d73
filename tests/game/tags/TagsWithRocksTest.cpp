/*
 * Checks tags that deal with rocks, and what becomes of rocks when a tag lets them count as dogs.
 * One table compares short reports of what changed in yard, hand, points and money, while the
 * other tests follow single rocks through landings, pauses and new hands. The order in which tags
 * are hung up matters, because some act on the yard at that moment and see it as the tags before
 * them left it. References to entities turn false once the entity is gone, and several tests rely
 * on that.
 */
#include "engine/view/SpriteRenderer.h"
#include "game/tags/TagTest.h"
#include "game/yard/traits/Barky.h"
#include "support/Listening.h"

using namespace Scrumble;

using TagsWithRocks = TagTest;

TEST_F(TagsWithRocks, EachDoesWhatItSays)
{
    const auto barked = [this] {
        Selection<Ref<YardEntity>>(YardEntity::Dogs())[0]->TryGetTrait<Barky>()->BarkOverride();
        match.Advance(0.1);
    };
    const auto missed = [this] {
        GameEvents::OnPunished.Raise();
        match.Advance(0.1);
    };
    // A row gives the tags, the yard, the trigger and the expected report, in which minus marks
    // who goes, plus who comes, and > a change in place. An empty report means that nothing may
    // happen. NuggetsOfGold pays 1 for each rock, so two rocks give money +2 and a yard without
    // any gives only the cards.
    Play({
        {"Megaphone", "4:Barky Rock 3", barked, "yard -discipline_rock:Rock"},
        {"NuggetsOfGold", "Rock 3 Rock", Drawn(4, {}), "money +2, hand +4"},
        {"NuggetsOfGold", "3", Drawn(4, {}), "hand +4"},
        {"Pebbles", "Rock 3", Waited(), "yard discipline_rock:Rock>discipline_rock:Rock,Miniature"},
        {"Pebbles Squint", "2", Waited(), ""},
        {"Squint Microscope", "Rock:Fleas 3:Fleas", Shuffled(), "yard 3:Fleas>3:Miniature"},
        {"Squint MiddleGround", "Rock 3", Shuffled(), "hand +3:Fostered"},
        {"Squint MiddleGround", "Rock", Shuffled(), ""},
        {"DropIt", "Rock", Merged("5", "5"), "points +120, money +1, yard +6"},
        {"DropIt", "", Merged("6", "6"), "points +180, money +1, yard +7"},
        {"DropIt", "Rock 3", Merged("6", "6"),
         "points +180, money +1, yard -discipline_rock:Rock +7, collar +Tennis Ball"},
        {"Squint DirtyShortcut", "Rock 4", missed, "yard -4 +5:Stinky"},
        {"Squint Loser", "Rock 4", missed, ""},
        {"Squint DropIt", "2 3", Merged("6", "6"), "points +180, money +1, yard +7"},
    });
}

TEST_F(TagsWithRocks, ARockThatComesLaterIsSmallToo)
{
    // The tag hangs before there is any rock, so the trait has to come with the landing.
    Hold("Pebbles");
    EXPECT_TRUE(Fill("Rock")[0]->HasTrait("Miniature"));
}

/// Those of a 2, which it is to who squints.
TEST_F(TagsWithRocks, ARockWearsItsTraits)
{
    const SceneObject* crate = Fill("Rock:Crated")[0]->Object().FindDescendant("Crated");
    ASSERT_TRUE(crate && crate->IsActive());
    // No tag is held here: a rock shows the crate drawn for a 2 even while nobody squints.
    EXPECT_EQ(crate->Get<engine::SpriteRenderer>()->sprite,
              engine::Assets::LoadNow<Sprite>("entities/dogs/group1/overlay/two_crated_standard"));
}

TEST_F(TagsWithRocks, ARockThatCountsAsADogHasEachTraitOnce)
{
    Hold("Squint");
    // The whole list is compared, so a trait that is entered twice would fail.
    EXPECT_EQ(Fill("Rock:Digs")[0]->TraitKeywords(), Traits{"Digs"});
}

/// They looked at the yard when they were hung up.
TEST_F(TagsWithRocks, TheTagsAboveSquintLeaveTheRocksOfTheYardAlone)
{
    const auto entities = Fill("2 Rock:Stinky");
    // Squint comes last. Yappers therefore finds one dog, the 2, and makes it Barky, while Pebbles
    // still takes the rock for a rock and makes it small.
    for (const char* tag : {"Yappers", "Pebbles", "Poochy", "Squint"})
        Hold(tag);
    EXPECT_EQ(entities[0]->TraitKeywords(), Traits{"Barky"});
    EXPECT_EQ(entities[1]->TraitKeywords(), (Traits{"Stinky", "Miniature"}));
    // Hung up after Squint, the same tag now counts the rock among the dogs.
    Hold("Yappers");
    EXPECT_TRUE(entities[1]->HasTrait("Barky"));
}

TEST_F(TagsWithRocks, RocksThatCountAsDogsDontPlayInTheirCrates)
{
    Hold("Squint");
    Hold("OrganisedPlay");
    const auto rocks = Fill("Rock:Crated Rock:Crated");
    // Brings the second rock right above the first, close enough to play if the crates didn't
    // prevent it.
    rocks[1]->Object().SetPosition(rocks[0]->Object().Position() + Vector3{0, 1});
    match.Advance(1);
    EXPECT_EQ(Sizes(), (std::vector{2, 2}));
}

TEST_F(TagsWithRocks, ARockThatIsHitDuringAPauseIsThereUntilItIsOver)
{
    const auto entities = Fill("7:Barky Rock");
    // The shop pauses the yard, so the bark is heard at once but the rock may go only after the
    // shop is left.
    Visit(ShopType::PetShop);
    Hold("Megaphone");
    entities[0]->TryGetTrait<Barky>()->BarkOverride();
    match.Advance(0.1);
    EXPECT_TRUE(entities[1]);
    LeaveShop();
    match.Advance(0.1);
    EXPECT_FALSE(entities[1]);
}

TEST_F(TagsWithRocks, RocksBarkEveryHand)
{
    const Ref<YardEntity> rock = Fill("Rock")[0];
    int barks = 0;
    // Counts the barks of this one rock and of nobody else.
    const Listening subscription = Barky::OnBark.Add([&](Barky& barker) { barks += barker.ThisEntity() == rock; });
    Hold("JurassicBark");
    for (int hand = 0; hand < 3; ++hand) {
        NewHand();
        match.Advance(1);
        EXPECT_TRUE(rock->HasTrait("Barky"));
        // Leaves room for a bark that is still to come: at least 0 after the first new hand, 1
        // after the second and 2 after the third.
        EXPECT_GE(barks, hand);
    }
}

TEST_F(TagsWithRocks, TheGemComesThoughTheRunIsLeftInThatMoment)
{
    Hold("HiddenGem");
    const Ref<YardEntity> rock = Fill("Rock")[0];
    match.Advance(0.1);
    const std::size_t cards = player().Deck().size();
    YardEntity::DestroyYardEntity(rock.Get());
    // No time passes after the rock is destroyed, so the gem is still on its way when the run is
    // left.
    Continue();
    match.Advance(3);
    EXPECT_EQ(player().Deck().size(), cards + 1);
}

TEST_F(TagsWithRocks, BelowARockLiesAGem)
{
    Hold("HiddenGem");
    for (const char* yard : {"A Rock", "10 Rock"}) {
        const Ref<YardEntity> rock = Fill(yard)[1];
        match.Advance(0.1);
        const std::size_t cards = player().Deck().size();
        YardEntity::DestroyYardEntity(rock.Get());
        match.Advance(3);
        // Stops here on failure, since the last card of the deck would otherwise not be the gem.
        ASSERT_EQ(player().Deck().size(), cards + 1);
        const CardData& gem = *player().Deck().back();
        EXPECT_EQ(gem.Behaviours().size(), Constants::Traits::GoodBehaviourKeys().size() + 1);
        // The dog beside the rock makes the difference: with an Ace the gem is a 1, with a 10 it
        // is something from 7 to 9.
        if (yard[0] == 'A')
            EXPECT_EQ(gem.Size(), 1);
        else
            EXPECT_THAT(gem.Size(), testing::AllOf(testing::Ge(7), testing::Le(9)));
    }

    // A 2 stays, though it is no rock any more.
    Fill("2");
    const std::size_t cards = player().Deck().size();
    DogTag& squint = Hold("Squint");
    match.Advance(0.1);
    Sell(squint);
    match.Advance(3);
    EXPECT_EQ(player().Deck().size(), cards);
}
