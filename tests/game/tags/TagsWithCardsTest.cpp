/*
 * Checks tags whose effects reach the cards: what comes to the hand, how the deck changes, and
 * which traits a card gains or loses. A test hangs up its tags, sets off the trigger through a
 * helper or straight on a game event, and lets the match run where an effect needs time to arrive.
 * Cards put into the piles by hand narrow down whom an effect can choose. The tests with tables
 * play their rows in one match, so a row sells its tags before the next one begins.
 */
#include "game/tags/TagTest.h"
#include "game/yard/items/Trainer.h"
#include "game/yard/traits/Crated.h"
#include "game/yard/traits/Digs.h"
#include "game/yard/traits/Pack.h"
#include "support/Listening.h"

using namespace Scrumble;

using TagsWithCards = TagTest;

TEST_F(TagsWithCards, TrainerCardsComeToTheHand)
{
    // Takes the first dog of the yard, so the row must have filled the yard with a crated one
    // before this runs.
    const auto opened = [this] {
        YardEntity::Dogs()[0]->TryGetTrait<Crated>()->ForceUnlocked();
        match.Frame();
        match.Frame();
    };
    // Fills a yard of its own and raises the event directly, so the draw pile need not be empty
    // for it.
    const auto dug = [this] {
        Digs::OnDigWithNoCards(*Fill("3:Digs")[0]->TryGetTrait<Digs>());
        match.Frame();
    };
    const struct {
        const char* tag;
        const char* yard;
        std::function<void()> happens;
        const char* card;  ///< one of its keywords; null for none
    } cases[] = {
        {"Beggar", "", Played(7, {"Royal"}), "Cheese"},
        {"Beggar", "", Played(7, {}), nullptr},
        {"HiddenPill", "", [] {}, "Cheese"},
        {"LongLeash", "", [] {}, "Leish"},
        {"PowerfulFunk", "", Merged("3:Stinky", "3"), "Cheese"},
        {"PowerfulFunk", "", Merged("3", "3"), nullptr},
        {"Prescription", "", [] {}, "Shampoo"},
        {"ProWalker", "", dug, "Leish"},
        {"WellTrained", "5:Crated", opened, "Fostered"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.tag);
        Fill(c.yard);
        // A copy from before the tag is hung up, because rows with an empty trigger, such as
        // HiddenPill, get their card from the hanging up alone.
        const auto before = hand().cardsInHand;
        DogTag& tag = Hold(c.tag);
        c.happens();
        int fitting = 0;
        // Cards that were in the hand before are left out, even if they happen to have the
        // keyword.
        for (const Ref<Card>& card : hand().cardsInHand)
            if (std::ranges::count(before, card) == 0)
                fitting += c.card && card->HasTrait(c.card);
        EXPECT_EQ(fitting, c.card ? 1 : 0);
        Sell(tag);
        Clear();
    }
}

TEST_F(TagsWithCards, ADreamComesThoughTheHandIsFull)
{
    Hold("Daydreamer");
    while (!hand().HandIsFull())
        hand().AddCardToHand(CardData::ForDog(2));
    // The dream of a Sleepy 7 is a Fostered 8. It is looked for in the deck, since the full hand
    // has no room for it.
    Draw(7, {"Sleepy"});
    EXPECT_EQ(Selection<CardDataPtr>(player().Deck()).Sized(8).With("Fostered").size(), 1u);
}

TEST_F(TagsWithCards, ADreamComesThoughAnotherTagDiscardsTheCard)
{
    for (const char* tag : {"Bribe", "Daydreamer"})
        Hold(tag);
    hand().AddCardToDraw(CardData::ForDog(7, {"Sleepy"}));
    // The card added last lies at the back, so this draws the Sleepy 7 and not just any card.
    hand().DrawCard(hand().DrawPile.back());
    NewHand();
    match.Advance(3);
    EXPECT_EQ(Selection<Ref<Card>>(player().Hand()).Sized(8).With("Fostered").size(), 1u);
    EXPECT_THAT(Changes(), testing::HasSubstr("points +100"));
}

TEST_F(TagsWithCards, ALeashThatIsPlayedComesBackOnceAHand)
{
    Hold("Redecorator");
    Card& card = *hand().cardsInHand[0];
    card.Data()->AddBehaviour("Leish");
    const int before = hand().HandCount();
    // The bare event leaves the card where it is, so a leash that comes back shows as one more in
    // the hand. The second event falls into the same hand and adds nothing: from 3 cards the count
    // goes to 4, stays there, and reaches 5 only after the new hand.
    GameEvents::OnCardPlayed(&card);
    GameEvents::OnCardPlayed(&card);
    EXPECT_EQ(hand().HandCount(), before + 1);
    NewHand();
    GameEvents::OnCardPlayed(&card);
    EXPECT_EQ(hand().HandCount(), before + 2);
}

TEST_F(TagsWithCards, CardsOfTheDeckChange)
{
    const auto with = [this](const char* trait) {
        return int(Selection<CardDataPtr>(player().Deck()).Dogs().With(trait).size());
    };
    // The rise in dogs with the trait, and the rise in the size of the deck. Waft gives 2 and 1:
    // two more Stinky dogs but one more card, so a dog that was there before has changed too.
    const struct {
        const char* tag;
        std::function<void()> happens;
        const char* trait;
        int more, cards;
    } cases[] = {
        {"Shiver", Shuffled(), "Timid", 1, 0},
        {"SleepStudy", Shuffled(), "Sleepy", 1, 0},
        {"Slippers", [] { GameEvents::OnTagPurchased(std::make_shared<CardData>()); }, "Sleepy", 2, 0},
        {"Waft", Shuffled(), "Stinky", 2, 1},
        {"TreatBag", Shuffled(), "Fostered", 0, 1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.tag);
        DogTag& tag = Hold(c.tag);
        // Read anew in each row, so whatever earlier rows did to the deck doesn't count.
        const int before = with(c.trait);
        const std::size_t cards = player().Deck().size();
        c.happens();
        // Sold before any time passes: an effect that has begun must arrive without its tag.
        Sell(tag);
        match.Advance(6);
        EXPECT_EQ(with(c.trait), before + c.more);
        EXPECT_EQ(player().Deck().size(), cards + std::size_t(c.cards));
        Clear();
    }
}

TEST_F(TagsWithCards, NobodyTeachesTheDogThatMovesOut)
{
    const std::vector<CardDataPtr> deck = player().Deck();
    // Added after the deck was copied, so the loop below spares it and the hand doesn't run empty,
    // which would bring a new one.
    hand().AddCardToHand(CardData::ForDog(8));
    for (const CardDataPtr& card : deck)
        hand().RemoveCardFromPlay(card);
    const std::pair<const char*, const char*> cases[] = {
        {"Apprentice", "Digs"}, {"Shiver", "Timid"}, {"SleepStudy", "Sleepy"}};
    for (const auto& [name, trait] : cases) {
        SCOPED_TRACE(name);
        // These two are the whole draw pile. The farm takes the 2, so a lesson given to it would
        // be lost, and the 5 has to be the one who learns.
        const CardDataPtr stays = CardData::ForDog(5), leaves = CardData::ForDog(2);
        hand().AddCardToDraw(leaves);
        hand().AddCardToDraw(stays);
        DogTag& farm = Hold("TheFarm");
        DogTag& tag = Hold(name);
        Shuffle();
        match.Advance(6);
        EXPECT_FALSE(player().deckAsset->ContainsID(*leaves));
        EXPECT_TRUE(stays->HasTrait(trait));
        Sell(farm);
        Sell(tag);
        // Goes through a copy, because removing a card changes the pile. The next row then starts
        // with its own two dogs only.
        for (const CardDataPtr& card : std::vector(player().Draw()))
            hand().RemoveCardFromPlay(card);
    }
}

TEST_F(TagsWithCards, HalfTheDeckGetsDirty)
{
    // Half is rounded down, and the draw pile sets the limit: of 13 cards 6 get dirty, or 4 if
    // only 4 are left to draw.
    const std::size_t cards = player().Deck().size(), expected = std::min(cards / 2, player().Draw().size());
    Sell(Hold("Greaseballs"));
    // Who is drawn before his turn gets dirty in the hand.
    const CardDataPtr last = CardToBe::InDrawPile().With("Stinky").back();
    // CardToBe shows the cards as they will be when the effects under way have landed, so it finds
    // a Stinky one while the card itself is still without the trait.
    EXPECT_FALSE(last->HasTrait("Stinky"));
    hand().DrawCard(last);
    match.Advance(6);
    const auto dirty = Selection<CardDataPtr>(player().Deck()).With("Stinky").With("Miniature");
    EXPECT_EQ(dirty.size(), expected);
}

TEST_F(TagsWithCards, ADogThatIsPromotedOnItsWayToTheYardArrives)
{
    Hold("HighFibreDiet");
    const CardDataPtr dog = CardData::ForDog(7, {"Stinky"});
    hand().AddCardToDraw(dog);
    // The card is sent off first and the merge follows while it is in the air, so the promotion
    // from 7 to 8 has to reach a dog that isn't in the yard yet.
    hand().PlayCardFromDeck(std::to_string(dog->IDName()), {0, 4}, nullptr);
    Merge("2:Stinky", "2");
    match.Advance(2);
    EXPECT_EQ(YardEntity::Dogs().Sized(8).size(), 1u);
    // Compares pointers: the very card that was played lies in the discard pile, and only once.
    EXPECT_EQ(std::ranges::count(player().Discard(), dog), 1);
}

TEST_F(TagsWithCards, GoodExamplesTakeOffABadTrait)
{
    Hold("ByExample");
    const CardDataPtr bad = CardData::ForDog(4, {"Cool", "Fleas"});
    hand().AddCardToDraw(bad);
    for (int i = 0; i < 3; ++i) {
        // Stands before each spawn, so it looks after none, one and two examples. Only the third
        // takes a trait off.
        EXPECT_EQ(bad->Behaviours().size(), 2u);
        // Three units apart, so that the 13s don't touch and merge with each other.
        Spawning::SpawnEntity(CardData::ForDog(13, {"Extra Good"}), Vector3{-3, 30 + 3.0f * float(i)});
    }
    match.Advance(2);
    EXPECT_EQ(bad->Behaviours(), std::vector<std::string>{"Cool"}) << "fleas are worse";
}

TEST_F(TagsWithCards, EffectsAtOnceChooseDifferentOnes)
{
    // With both piles empty, the card added below is the only one the effects can choose.
    hand().DrawPile.clear();
    hand().DiscardPile.clear();
    Hold("ByExample");
    Hold("Slippers");
    const CardDataPtr bad = CardData::ForDog(4, {"Timid", "Fleas", "Royal"});
    hand().AddCardToDraw(bad);
    // Nine examples are three times three, so three effects start before the first one lands. Each
    // must pick another trait, or one of the three would remain.
    for (int i = 0; i < 9; ++i)
        Spawning::SpawnEntity(CardData::ForDog(13, {"Extra Good"}), Vector3{-3, 30 + 3.0f * float(i)});
    match.Advance(2);
    EXPECT_TRUE(bad->Behaviours().empty());

    for (int size = 5; size <= 7; ++size)
        hand().AddCardToDraw(CardData::ForDog(size));
    // Each purchase makes two cards Sleepy. The pile holds the 4 from above and the 5, 6 and 7, so
    // two purchases reach all four only if no card is chosen twice.
    GameEvents::OnTagPurchased(std::make_shared<CardData>());
    GameEvents::OnTagPurchased(std::make_shared<CardData>());
    match.Advance(3);
    EXPECT_EQ(Selection<CardDataPtr>(hand().DrawPile).With("Sleepy").size(), 4u);
}

TEST_F(TagsWithCards, CheeseDoesMore)
{
    Hold("HiddenPill");
    Hold("Prescription");
    const Ref<YardEntity> dog = Fill("4")[0];
    GameEvents::OnCheeseUsedSuccessfully(dog);
    EXPECT_EQ(dog->TraitKeywords().size(), Constants::Traits::GoodBehaviourKeys().size());
    // Called only to empty the report, so that the next one tells of the shampoo alone.
    Changes();
    GameEvents::OnShampooUsedSuccessfully();
    match.Frame();
    EXPECT_EQ(Changes(), "money +10");
}

TEST_F(TagsWithCards, PackDogsBringATrainer)
{
    Hold("ThinksItsPeople");
    hand().ClearDraw();  // the pack brings nobody
    int trainers = 0;
    const Listening landing = GameEvents::AddListener<Spawning::SpawnEvent>([&](Spawning::SpawnEvent& spawn) {
        trainers += !IsDog(spawn.Entity.Get());
        return Tamsel::ListenerResponse::Continue;
    });
    const Ref<YardEntity> dog = Fill("7:Pack,Fleas")[0];
    match.Advance(3);
    EXPECT_EQ(trainers, 1) << "though the dog itself is too itchy to bring anybody";
    // The promoted dog lands as a new one, which brings a second trainer.
    Spawning::PromoteYardEntity(dog.Get(), nullptr);
    match.Advance(3);
    EXPECT_EQ(trainers, 2) << "another one with each who comes";
}

/// To a dog of its own size, which no trainer has: a discipline that lies beside the yard is none.
TEST_F(TagsWithCards, AShepherdSendsTrainersIntoTheYard)
{
    Hold("Shepherd");
    Hold("ThinksItsPeople");
    Spawning::SpawnEntity(std::make_shared<CardData>(5, "", "DownWithDogs", std::vector<std::string>{"downwithdogs"}),
                          Vector3{-8, 0});
    hand().ClearDraw();
    Fill("7:Pack");
    // Starts at the place beside the yard, so the test also fails if nobody lands. The listener is
    // added after the yard is filled and doesn't hear those landings.
    float landed = -8;
    const Listening landing = GameEvents::AddListener<Spawning::SpawnEvent>([&](Spawning::SpawnEvent& spawn) {
        landed = spawn.Position.x;
        return ListenerResponse::Continue;
    });
    match.Advance(3);
    EXPECT_GT(landed, -6);
}

TEST_F(TagsWithCards, ADreamThatComesToAnEmptyHandComesBesideTheNewOne)
{
    Hold("Daydreamer");
    hand().AddCardToDraw(CardData::ForDog(7, {"Sleepy"}));
    hand().DrawCard(hand().DrawPile.back());
    // Cards go from the front, so the Sleepy 7, which was drawn last, is the one that stays.
    while (hand().HandCount() > 1)
        hand().RemoveCardFromHand(hand().cardsInHand.front().Get());
    match.Advance(5);
    // A whole new hand and the dream on top of it: 4 cards where a hand has 3.
    EXPECT_EQ(hand().HandCount(), 1 + hand().handSize);
}
