/*
 * Plays out single tags in a running match and compares what they change in the hand, deck, yard,
 * score and money. A test takes its tag from Hold(), causes the event which the tag answers to,
 * lets match time pass and then reads Changes() or the state itself. Changes() reports what
 * happened since it was last read, so a bare call drops the traces of the preparation. Several
 * tests sell the tag halfway: some effects must end with the sale, while others that have begun
 * must still finish.
 */
#include "game/cards/CardDropZone.h"
#include "game/catalogue/CardComponentData.h"
#include "game/run/GoalManager.h"
#include "game/tags/TagTest.h"
#include "game/yard/items/Leish.h"
#include "game/yard/overflow/DogOverflowingZone.h"
#include "game/yard/traits/Barky.h"
#include "game/yard/traits/Digs.h"
#include "game/yard/traits/Zoomy.h"
#include "support/Listening.h"

using namespace Scrumble;

/// The steps that many tags share, shown by tags that take them.
class TagWords : public TagTest {
protected:
    /// Of all the cards of the run.
    int Count(std::string_view trait) const { return int(Selection<CardDataPtr>(player().Deck()).With(trait).size()); }
};

TEST_F(TagWords, APresentIsGivenOnce)
{
    // ShortLeashActive is a static flag and doesn't vanish with the tag's object, so it is checked
    // after Continue() and once more after the sale. The count of 1 shows that continuing the run
    // gives no second leash.
    Hold("ShortLeash");
    EXPECT_EQ(Changes(), "hand +trainer_leash:Trainer,Leish");
    EXPECT_TRUE(Leish::ShortLeashActive);
    match.Advance(1);
    Continue();
    match.Advance(1);
    EXPECT_EQ(Count("Leish"), 1);
    EXPECT_TRUE(Leish::ShortLeashActive);
    // The tag is looked up in the collar again instead of through a reference taken before
    // Continue().
    Sell(*collar().cardsInHand[0]->Object().Get<DogTag>());
    EXPECT_FALSE(Leish::ShortLeashActive);
}

TEST_F(TagWords, ACardOfTheDeckGainsATrait)
{
    DogTag& tag = Hold("Apprentice");
    const int before = Count("Digs");
    Shuffle();
    // The sale comes between the shuffle and the gain of the trait, so the effect has to finish
    // without its tag.
    Sell(tag);
    match.Advance(1.2);
    EXPECT_EQ(Count("Digs"), before + 1) << "though it was sold on the way";
}

TEST_F(TagWords, ADiscardedCardTakesTheTunnel)
{
    DogTag& tag = Hold("SecretTunnel");
    Card* card = hand().AddCardToHand(CardData::ForDog(6));
    match.Frame();
    Changes();
    NonPlayerCardManager::Instance()->DiscardCardFromHand(card, &tag, {}, {}, 0.1f);
    match.Advance(0.2);
    // The pile is still empty after 0.2 seconds, and later the 6 stands in the yard: the discarded
    // card went there instead of to the pile.
    EXPECT_EQ(hand().DiscardPile.size(), 0u);
    match.Advance(1.2);
    EXPECT_EQ(Sizes(), std::vector{6});
    Play(7, {});
    EXPECT_EQ(hand().DiscardPile.size(), 1u) << "what was played is discarded as ever";
}

TEST_F(TagWords, SomeShuffleTheDeck)
{
    const auto dug = [this] { Digs::OnDigWithNoCards(*Fill("3:Digs")[0]->TryGetTrait<Digs>()); };
    // The steps are only built here and run at c.happens(). The two ShowsOver rows differ in one
    // trait: a single Showdog in the merge is not enough for a shuffle.
    const struct {
        const char* tag;
        std::function<void()> happens;
        int shuffles;
    } cases[] = {
        {"Excavator", dug, 1},
        {"ShowsOver", Merged("3:Showdog", "3:Showdog"), 1},
        {"ShowsOver", Merged("3:Showdog", "3"), 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.tag);
        DogTag& tag = Hold(c.tag);
        int shuffles = 0;
        // Declared after the counter that its lambda holds by reference, so it is destroyed before
        // the counter is.
        const Listening subscription = GameEvents::OnPlayerDeckShuffle.Add([&] { ++shuffles; });
        c.happens();
        match.Advance(2);
        EXPECT_EQ(shuffles, c.shuffles);
        Sell(tag);
        Clear();
    }
}

TEST_F(TagWords, ABigPawDrawsFour)
{
    Hold("BigPaw");
    const Task<void> drawing = hand().DrawToHandSize();
    EXPECT_TRUE(match.WaitFor([&] { return drawing.IsDone(); }, 4));
    EXPECT_EQ(hand().HandCount(), 4);
}

TEST_F(TagWords, TrainerCardsMayFallAnywhereAtAWhistle)
{
    Hold("Whistle");
    // A dog comes before and after the bone, so the flag is checked for an ordinary card on both
    // sides of a trainer card. The first letter of the name decides which trait the card gets.
    for (const char* card : {"Dog-x3", "Bone", "Dog-x3"}) {
        const bool isTrainer = card[0] == 'B';
        const auto record = std::make_shared<CardData>(7, "", card, Traits{isTrainer ? "Trainer" : "Cool"});
        Card* inHand = hand().AddCardToHand(record);
        engine::PointerEvent finger;
        static_cast<engine::IBeginDrag*>(inHand)->OnBeginDrag(finger);
        EXPECT_EQ(inHand->CardDropZone()->UseAlternatePlayableArea, isTrainer);
        hand().RemoveCardFromHand(inHand);  // while it is held
        match.Frame();
    }
}

TEST_F(TagWords, SleepyCardsPayAtAShuffle)
{
    Hold("LetThemLie");
    hand().AddCardToDraw(CardData::ForDog(3, {"Sleepy"}));
    hand().AddCardToHand(CardData::ForDog(4, {"Sleepy"}));
    Changes();
    Shuffle();
    EXPECT_EQ(Changes(), "points +160");
}

TEST_F(TagWords, BarkyDogsBarkTwice)
{
    // The round without the tag has to come first, since ChitChat isn't sold at the end of a
    // round. It shows that one bark is usual within the same eight seconds.
    for (const int barks : {1, 2}) {
        const Ref<DogTag> tag = barks > 1 ? &Hold("ChitChat") : nullptr;
        int heard = 0;
        const Listening subscription = Barky::OnBark.Add([&](Barky&) { ++heard; });
        Fill("4:Barky");
        match.Advance(8);
        EXPECT_EQ(heard, barks);
        Clear();
    }
}

TEST_F(TagWords, BarksPayForEveryDogTheyReach)
{
    Hold("Cacophony");
    Fill("5:Barky 2 3")[0]->TryGetTrait<Barky>()->BarkOverride();
    EXPECT_EQ(Changes(), "points +60");
}

TEST_F(TagWords, MoneyDoublesAndBonesAreHalved)
{
    DogTag& tag = Hold("DoubleOrNothing");
    const auto score = [this] { return player().Score(); };
    const int before = score();
    GameManager::Instance()->GivePoints(35, {});
    // The odd point is kept: of 35 points 17 are taken back and 18 stay. Of a single point nothing
    // is taken, which makes 19 in all.
    EXPECT_EQ(score(), before + 18);
    GameManager::Instance()->GivePoints(1, {});
    EXPECT_EQ(score(), before + 19);
    const int money = player().Money();
    GameManager::Instance()->GiveMoney(7, {});
    EXPECT_EQ(player().Money(), money + 14);
    Sell(tag);
    EXPECT_EQ(player().Money(), money + 14 + 15) << "it doesn't double its own price";
    GameManager::Instance()->GivePoints(10, {});
    EXPECT_EQ(score(), before + 29);

    // Ten points below the goal, the full 10 reach it, while half of them would leave the score 5
    // short. A score of 0 thus shows that the goal was met first.
    player().SetScore(player().CurrentGoal() - 10);
    Hold("DoubleOrNothing");
    GameManager::Instance()->GivePoints(10, {});
    EXPECT_EQ(score(), 0) << "they met the goal before half of them could be taken back";
}

TEST_F(TagWords, ARoyalDogTakesThePunishment)
{
    Hold("Abdicate");
    Fill("5:Royal 3:Royal 4");
    match.Advance(0.1);
    EXPECT_TRUE(GoalManager::AbdicateEffectActive);
    GameEvents::OnPunished();
    EXPECT_EQ(Changes(), "yard 5:Royal>5 3:Royal>3");
    match.Advance(0.1);
    EXPECT_FALSE(GoalManager::AbdicateEffectActive);
}

TEST_F(TagWords, ThreeOthersComeInsteadOfThePack)
{
    DogTag& litter = Hold("LittleLitter");
    Fill("2:Cool 5");
    Fill("7:Pack");
    match.Advance(2);
    EXPECT_EQ(Selection<Ref<YardEntity>>(YardEntity::Dogs()).With("Fleas").With("Cool").size(), 3u);
    Sell(litter);
    Clear();

    Hold("Paradogs");
    DogOverflowingZone& zone = *match.runtime.world.Find<DogOverflowingZone>();
    // With -1 allowed, even a zone without dogs is over its limit, so the warning starts without a
    // pile of dogs.
    zone.DogsAllowedInZone = -1;
    ASSERT_TRUE(match.WaitFor([&] { return zone.WarningActive; }, 3));
    Fill("7:Pack");
    match.Advance(0.1);
    EXPECT_EQ(Selection<Ref<YardEntity>>(YardEntity::Dogs()).size(), 1u) << "leashes come instead of a dog";
    std::vector<Ref<Card>> leashes;
    NonPlayerCardManager::Instance()->FindTemporaryCards([](const Card& card) { return card.HasTrait("Leish"); },
                                                         leashes);
    EXPECT_EQ(leashes.size(), 3u);
    Clear();
    Fill("7")[0]->AddTrait("Pack");
    EXPECT_TRUE(match.WaitFor([] { return YardEntity::Dogs().size() == 2; }, 2)) << "it only learned it here";
}

TEST_F(TagWords, ABuriedDogCoolsOffInTheDeck)
{
    DogTag& tag = Hold("Overstimulated");
    const Ref<YardEntity> small = Fill("9:Zoomy")[0];
    const std::size_t cards = player().Deck().size();
    small->TryGetTrait<Zoomy>()->TryZoom();
    match.Frame();
    // A Ref turns false once its dog is gone. The card is already counted in the deck at this
    // point, though it reaches the discard pile only later, as a 10.
    EXPECT_FALSE(small);
    EXPECT_EQ(player().Deck().size(), cards + 1) << "a save on the way doesn't lose it";
    Sell(tag);
    match.Advance(2.5);
    ASSERT_EQ(hand().DiscardPile.size(), 1u) << "though the tag was sold on the way";
    EXPECT_EQ(hand().DiscardPile[0]->Size(), 10);
    EXPECT_TRUE(hand().DiscardPile[0]->HasTrait("Fostered"));
    EXPECT_EQ(player().Deck().size(), cards + 1);
}

TEST_F(TagWords, TagsAreFoundByTheirRarity)
{
    std::vector<Tamsel::Rarity> rarities = {Tamsel::Rarity::Common};
    DogTag::GetAllRarities(rarities);
    EXPECT_EQ(rarities.size(), 4u);
    std::size_t all = 0;
    for (const Tamsel::Rarity& rarity : rarities) {
        std::vector<CardComponentData> tags;
        DogTag::GetTagsByRarity(rarity, tags);
        for (const CardComponentData& tag : tags)
            EXPECT_EQ(tag.rarity, rarity) << tag.id;
        all += tags.size();
    }
    // The sums agree only if no rarity is left out or listed twice. Common was in the list from
    // the start, and a second one would count its tags again.
    EXPECT_EQ(all, Constants::GetComponentsOfType<DogTag>().size());
}
