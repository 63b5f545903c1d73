/*
 * Begins a run with a particular deck, plays or shops in it, and checks the special rule that deck
 * brings. Helpers from the rule fixture put, merge and play dogs, while this fixture adds the way
 * in and out of the pet shop. Some deck rules are held outside the player, in static values, so a
 * run that is left must put them back for the next one. Several tests also save and load in the
 * middle, because a rule has to be neither lost nor applied twice.
 */
#include "game/rules/RuleTest.h"
#include "game/rules/decks/GamesAsAService.h"
#include "game/shops/DisciplinePopup.h"
#include "game/yard/traits/Barky.h"
#include "game/yard/traits/Pack.h"
#include "game/yard/traits/Zoomy.h"

using namespace Scrumble;

namespace {

class DeckRuleTest : public RuleTest {
protected:
    // Adds up the behaviours of the real dogs in the deck. Other cards are left out, since their
    // behaviours are what they do and not something the deck gave them.
    int TraitsInDeck() const
    {
        int count = 0;
        for (const CardDataPtr& card : player().Deck())
            count += card->IsRealDog() ? int(card->Behaviours().size()) : 0;
        return count;
    }
    int Money() const { return player().Money(); }
    // Opens the shop the way a player does, by playing a trainer card. It counts on the shop
    // opening, so a test in which the door must stay shut plays the card itself.
    CardShop& OpenPetShop()
    {
        PlayCard(std::make_shared<CardData>(-1, "trainer_pet_shop", "PetShop",
                                            std::vector<std::string>{"Trainer", "OpenPetShop", "Fostered"}));
        EXPECT_TRUE(match.WaitFor([] { return GameEvents::ActiveCardShop(); }));
        return *GameEvents::ActiveCardShop();
    }
    // Waits first until the player is out of the shop and then a little longer, so that the next
    // visit starts with a clear yard.
    void CloseShop()
    {
        Shop::CloseShop();
        EXPECT_TRUE(match.WaitFor([&] { return !player().InShop(); }));
        match.Advance(1.1);  // the item leaves
    }
};

}  // namespace

TEST_F(DeckRuleTest, EveryDeckPlaysOnAndLeavesNothingToTheNextRun)
{
    for (const DeckAssetPtr& deck : Decks::All()) {
        SCOPED_TRACE(deck->ID());
        Begin(deck->ID());
        ASSERT_TRUE(player().DeckBehaviour);
        EXPECT_EQ(player().DeckBehaviour->Filename(), deck->deckBehaviour);
        // Three hands give the deck's rule a chance to act before the run is saved.
        for (int hands = 0; hands < 3; ++hands) {
            PlayHand();
            ClearYard();
        }
        match.Advance(3);
        // Taken just before saving: a rule that acts again on loading would show up as an
        // additional trait, tag or hand card.
        const int gifts = TraitsInDeck(), tags = collar().HandCount(), cards = player().HandSize();
        Continue();
        // Pedigree deals its dogs anew, so its number of traits may differ after loading.
        if (deck->deckBehaviour != "Pedigree")
            EXPECT_EQ(TraitsInDeck(), gifts);
        EXPECT_EQ(collar().HandCount(), tags);
        EXPECT_EQ(player().HandSize(), cards);
        match.Leave();

        // Starts the plainest deck after each special one. Hand size 3, five hands, one discipline
        // and paid selling are the values that a leftover rule would change.
        Begin("Deck.01.FirstLitter");
        EXPECT_EQ(player().HandSize(), 3);
        EXPECT_EQ(player().HandsPerGoal, 5);
        EXPECT_EQ(DisciplinePopup::AmountToChoose, 1);
        EXPECT_FALSE(player().PauperMode || player().PedigreeMode || TagHand::ZeroSellCost);
        int cost = 0;
        EXPECT_FALSE(GamesAsAService::ShopCostOverride(cost));
        const int before = Money();
        // A plain merge of size 1 pays exactly 1, so neither a bonus nor a ban on money may be
        // left.
        Merge(1);
        EXPECT_EQ(Money(), before + 1);
        match.Leave();
    }
}

TEST_F(DeckRuleTest, ServicesAreFreeBehindADoorThatCostsMoreEachTime)
{
    Begin("Deck.14.GamesAsAService");
    // Enough for four visits at 0, 5, 10 and 15: 32 stays 32, then becomes 27, 17 and 2. The fifth
    // would cost 20, the exact sum that is set for the refused visit.
    player().SetMoney(32);
    const auto visit = [&](int cost) {
        const int before = Money();
        CardShop& shop = OpenPetShop();
        EXPECT_EQ(Money(), before - cost);
        // What was paid at the door covers the offers, so each of them has to be free.
        for (const Ref<Card>& offer : shop.cardsInHand)
            EXPECT_EQ(shop.CalculateCardPrice(*offer), 0);
    };
    visit(0);
    CloseShop();
    visit(5);
    match.WaitFor([&] { return !player().IsJostling(); });
    // Left in the shop, it is open again, and was paid and counted once.
    Continue();
    ASSERT_TRUE(match.WaitFor([] { return GameEvents::ActiveCardShop(); }));
    EXPECT_EQ(Money(), 27);
    CloseShop();
    visit(10);
    CloseShop();
    visit(15);
    CloseShop();

    player().SetMoney(20);  // as much as it costs is too little
    PlayCard(std::make_shared<CardData>(-1, "trainer_pet_shop", "PetShop",
                                        std::vector<std::string>{"Trainer", "OpenPetShop", "Fostered"}));
    match.Advance(2);
    EXPECT_FALSE(player().InShop());
    EXPECT_EQ(Money(), 20);
}

TEST_F(DeckRuleTest, MisfitsGetTwoTagsForFree)
{
    Begin("Deck.03.Misfits");
    for (const CardDataPtr& card : player().Deck())
        EXPECT_TRUE(!card->IsRealDog() || !card->Behaviours().empty());
    // Plenty of money, so that a purchase is never refused for its price and the two free tags are
    // told apart by price alone.
    player().SetMoney(1000);
    TagShop& tags = *OpenPetShop().TagShop();
    for (const bool isFree : {true, true, false, false}) {
        ASSERT_FALSE(tags.cardsInHand.empty());
        Card& offer = *tags.cardsInHand.front();
        EXPECT_EQ(tags.CalculateTagPrice(offer) == 0, isFree);
        EXPECT_TRUE(tags.BuyTag(&offer));
        match.Frame();
        // Fills the shelf again after the purchase, so the next round finds an offer at the front.
        // The frames around it let the shop take in each change.
        tags.ReRollTagShop();
        match.Frame();
    }
}

TEST_F(DeckRuleTest, ShowbizPaysShowdogsAlone)
{
    Begin("Deck.07.ThatsShowbiz");
    const int before = Money();
    // The ordinary merge pays nothing here, although it would pay 1 with the plain deck. The same
    // merge with a Showdog pays 4.
    Merge(1);
    EXPECT_EQ(Money(), before);
    Merge(1, {"Showdog"});
    EXPECT_EQ(Money(), before + 4);
}

TEST_F(DeckRuleTest, GoodyTwoShampoosWashesTwice)
{
    Begin("Deck.04.GoodyTwoShampoos");
    EXPECT_EQ(GoalManager::Instance()->HandsRemaining, 3);  // the first of four is in play
    // Reaches the goal by setting the score, so no hands have to be played for it.
    player().SetScore(player().CurrentGoal());
    for (int wash = 0; wash < 2; ++wash) {
        ASSERT_TRUE(match.WaitFor([] { return bool(GameEvents::ActiveShop.Current()); })) << wash;
        Shop::CloseShop();
        // One frame lets the closed shop disappear, so the second round does not find the first
        // shop again.
        match.Frame();
    }
    match.Advance(4);
    EXPECT_FALSE(player().InShop());
    // Two washes, but the goal itself is counted once.
    EXPECT_EQ(player().TotalGoalsFinished(), 1);
}

TEST_F(DeckRuleTest, APedigreeIsDealtAnewAndGrows)
{
    Begin("Deck.16.Pedigree");
    int largest = 0;
    for (int refill = 1; refill <= 14; ++refill) {
        ASSERT_EQ(player().DrawCount(), 3);
        EXPECT_EQ(player().DiscardCount(), 0);
        // Three cards to draw and three in the hand: nothing is left over from earlier refills.
        EXPECT_EQ(player().Deck().size(), 6u);  // with the hand
        for (const CardDataPtr& card : player().Draw()) {
            // The bound grows with each refill and then stops: below 4 on the first, below 5 on
            // the second, below 8 from the fifth on.
            EXPECT_LT(card->Size(), std::min(3 + refill, 8));
            largest = std::max(largest, card->Size());
        }
        // Once, the run is loaded again in place of playing the hand. The hand must come back with
        // its three cards and is then played, so the count of refills stays in step.
        if (refill == 6)
            Continue();
        else
            PlayHand();
        for (const Ref<YardEntity>& dog : YardEntity::Dogs())
            YardEntity::DestroyYardEntity(dog.Get());
        if (refill == 6) {
            EXPECT_EQ(player().HandCount(), 3);
            PlayHand();
        }
    }
    // The check inside the loop sets an upper bound only; this one proves that the dogs really
    // grew.
    EXPECT_GT(largest, 4);
    EXPECT_EQ(Money(), 0);
}

TEST_F(DeckRuleTest, EachShuffleProducesADogAndATag)
{
    Begin("Deck.12.TheMeansOfProduction");
    int dogs = 0;
    // Counts real dogs as they join the deck; other cards that a tag may give are ignored.
    GameEvents::OnAddCardToPlayerDeck.AddListener([&](const CardDataPtr& card) { dogs += card->IsRealDog() ? 1 : 0; });
    for (int shuffles = 1; shuffles <= 6; ++shuffles) {
        const Task<void> shuffling = hand().AwaitDeckShuffle();
        match.WaitFor([&] { return shuffling.IsDone(); });
        match.Advance(4);
        EXPECT_GE(dogs, shuffles);  // some tags give cards as well
        // The collar holds five tags, so the count follows the shuffles up to 5 and stays there on
        // the sixth.
        EXPECT_EQ(collar().HandCount(), std::min(shuffles, 5));
    }
}

TEST_F(DeckRuleTest, SqueakyCleanTakesTwoDisciplinesInTheOrderChosen)
{
    Begin("Deck.11.SqueakyClean");
    match.manager().LoadShop(ShopType::Discipline);
    ASSERT_TRUE(match.WaitFor([] { return bool(GameEvents::ActiveShop.Current()); }));
    auto& popup = dynamic_cast<DisciplinePopup&>(*GameEvents::ActiveShop.Current());
    std::vector<std::string> chosen;
    // Chosen from right to left, so an order taken from the screen would differ from the order of
    // choice.
    for (const int index : {2, 0}) {
        // The name is noted before the choice, because selecting may change the row of cards.
        chosen.push_back(popup.cardsInHand[std::size_t(index)]->Data()->BaseDogPrefab());
        // The popup has to stay open after the first of the two choices.
        EXPECT_TRUE(player().InShop());
        popup.SelectCardIndex(index);
    }
    std::vector<std::string> thrown;
    std::vector<Ref<Card>> cards;
    NonPlayerCardManager::Instance()->FindTemporaryCards([](const Card&) { return true; }, cards);
    for (const Ref<Card>& card : cards)
        thrown.push_back(card->Data()->BaseDogPrefab());
    EXPECT_EQ(thrown, chosen);
    EXPECT_FALSE(player().InShop());
}

TEST_F(DeckRuleTest, TraitsComeTogether)
{
    Begin("Deck.05.OverlyKeen");
    Put(3, {"Crated"});
    EXPECT_TRUE(YardEntity::Dogs()[0]->HasTrait("Friendly"));
    YardEntity::Dogs()[0]->RemoveTrait("Crated");
    // Only Friendly is left on the dog, and promoting it has to bring Crated back: the two traits
    // pull each other in.
    EXPECT_TRUE(Spawning::PromoteYardEntity(YardEntity::Dogs()[0].Get(), nullptr)->HasTrait("Crated"));
    collar().AddCardToHand(CardData::ForTag(*Constants::GetComponent("Friendly Folds")));
    match.Frame();
    // This dog is put down without traits, so its Crated comes by way of the tag.
    EXPECT_TRUE(Put(3).HasTrait("Crated"));
    MergeManager::Instance()->RegisterMergeCandidate(&Put(2), &Put(2), {});
    match.Advance(0.1);
    // The dog from above and the one just merged from two of size 2 make 2. The very first dog has
    // been promoted to 4 and is not counted.
    EXPECT_EQ(YardEntity::Dogs().Sized(3).With("Crated").size(), 2u) << "the new one, too";
    match.Leave();

    Begin("Deck.06.YapBattle");
    YardEntity& barker = Put(4, {"Barky"});
    ASSERT_TRUE(match.WaitFor([&] { return barker.TryGetTrait<Barky>()->BarkCompleted; }));
    // Sleepy must be there as soon as the bark is completed, without a further wait.
    EXPECT_TRUE(barker.HasTrait("Sleepy"));
    match.Leave();

    Begin("Deck.15.Chemtrails");
    EXPECT_EQ(std::ranges::count_if(player().Deck(), [](const auto& card) { return card->HasTrait("Zoomy"); }), 5);
    Put(4, {"Zoomy"}).TryGetTrait<Zoomy>()->StandardZoom();
    match.Advance(3);
    EXPECT_TRUE(YardEntity::Dogs()[0]->HasTrait("Stinky"));
    match.Leave();

    Begin("Deck.09.StreetHounds");
    Put(4, {"Pack"});
    match.Advance(2);
    // One dog was put down, so the second came through its Pack trait, and it carries Fleas.
    ASSERT_EQ(YardEntity::Dogs().size(), 2u);
    EXPECT_TRUE(YardEntity::Dogs()[1]->HasTrait("Fleas"));
    // Walks over a copy, since discarding a card changes the draw pile itself.
    for (const CardDataPtr& card : std::vector(player().Draw()))
        hand().AddCardToDiscard(card, nullptr);
    hand().ClearDraw();
    // The draw pile is empty at this point, and the trait still has to work; afterwards there are
    // cards to draw again.
    Put(4, {"Pack"});
    match.Advance(4);
    EXPECT_GT(player().DrawCount(), 0);
}

TEST_F(DeckRuleTest, APetRockComesWithATagAndManyMolesWithASmallHand)
{
    Begin("Deck.10.PetRock");
    ASSERT_EQ(collar().HandCount(), 1);
    EXPECT_EQ(player().TagCards()[0]->Data()->BaseComponent(), "Squint");
    match.Leave();
    Begin("Deck.08.ManyMoles");
    // Two cards in place of the usual three.
    EXPECT_EQ(player().HandCount(), 2);
}

TEST_F(DeckRuleTest, NumbersOfADamagedSaveStayInTheirRange)
{
    for (const auto& [deck, text, expected] :
         {std::tuple{"Deck.16.Pedigree", R"({"DogIndex": 99})", R"("DogIndex": 8)"},
          {"Deck.16.Pedigree", R"({"DogIndex": -1})", R"("DogIndex": 3)"},
          {"Deck.03.Misfits", R"({"TagsPurchased": -7})", R"("TagsPurchased": 0)"},
          {"Deck.14.GamesAsAService", R"({"NumberOfShopOpens": -7})", R"("NumberOfShopOpens": 0)"}}) {
        Begin(deck);
        // Loads the damaged number straight into the behaviour of a running deck and writes it out
        // again, which shows the value that was kept. Of the dog index, 99 becomes 8 and -1
        // becomes 3; a negative counter becomes 0.
        Tamsel::FileManager::FromJson(*player().DeckBehaviour, text);
        EXPECT_THAT(Tamsel::FileManager::ToJson(*player().DeckBehaviour), testing::HasSubstr(expected));
        match.Leave();
    }
}
