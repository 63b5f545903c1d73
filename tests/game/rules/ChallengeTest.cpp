/*
 * Plays challenges in a real run and checks the rule each one bends, what happens when it ends,
 * and what survives saving, leaving and starting again. Run starts a challenge by name and waits
 * until it lies in the yard; PlayToTheEnd then feeds it dogs until it is destroyed. Several rules
 * are static flags on yard classes, so they could outlast both the challenge and the match, and
 * many tests look at them after the end. Tests that need a quick end set the card counter to one
 * below its target.
 */
#include "game/interface/UITooltipCanvas.h"
#include "game/rules/ChallengeManager.h"
#include "game/rules/RuleTest.h"
#include "game/rules/disciplines/Rock.h"
#include "game/run/GoalManager.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/screens/glossary/GlossaryPanel.h"
#include "game/yard/items/Trainer.h"

using namespace Scrumble;

namespace {

class ChallengeTest : public RuleTest {
protected:
    // Each test starts from the same plain deck, so a changed rule comes from the challenge and
    // not from the deck.
    ChallengeTest() { Begin("Deck.01.FirstLitter"); }

    static std::vector<Challenge*> Running() { return YardEntity::GetEntityComponents<Challenge>(); }
    // Starts the named challenge and returns the newest one of that name. Both names must be in
    // Challenges/All, as the search result is used without a check.
    Challenge& Run(const std::string& id, const std::string& next = "everest")
    {
        const auto ofThisKind = [&] {
            std::vector<Challenge*> found = Running();
            std::erase_if(found, [&](const Challenge* challenge) { return challenge->ID() != id; });
            return found;
        };
        // Counts instead of asking whether one exists, because the same challenge may already be
        // running: with one detox in play, the wait is over when there are two.
        const std::size_t before = ofThisKind().size();
        ChallengeManager& manager = *ChallengeManager::Instance();
        const auto find = [&](const std::string& name) {
            return *std::ranges::find(all_->Cards().Items(), name, [](const auto& card) { return card->ID(); });
        };
        manager.PlayChallenge(find(id));
        // Leaves a single card in the deck that follow-ups are drawn from, so whatever comes next
        // is known.
        manager.ChallengeDeckAsset = std::make_shared<DeckAsset>();
        manager.ChallengeDeckAsset->AddData(find(next));
        EXPECT_TRUE(match.WaitFor([&] { return ofThisKind().size() > before; })) << id;
        return *ofThisKind().back();
    }
    /// Until it is over.
    void PlayToTheEnd(Challenge& challenge)
    {
        // The challenge is destroyed during the loop, after which the plain reference must not be
        // touched. This one turns empty instead and ends the loop.
        const Ref<Challenge> running = &challenge;
        while (running && !running->IsDestroyed()) {
            PlayDogs(1);
            // Clearing after each dog keeps earlier dogs from piling up or merging with the next
            // one.
            ClearYard();
        }
    }

    const DeckAssetPtr all_ = engine::Assets::LoadNow<DeckAsset>("Challenges/All");
};

}  // namespace

TEST_F(ChallengeTest, AWinIsFollowedByOneAfterTheOther)
{
    // Challenges start to follow one another once a won run goes on in endless mode.
    Instance().TriggerGameOver(GameOverCause::Victory);
    match.Advance(3);
    Instance().ActivateEndlessMode();
    std::string last;
    for (int i = 0; i < 12; ++i) {
        // Exactly one must be running, so the finished challenge has to be gone by the time its
        // successor is there.
        ASSERT_TRUE(match.WaitFor([] { return Running().size() == 1; }));
        Challenge& challenge = *Running()[0];
        EXPECT_NE(challenge.ID(), last);
        last = challenge.ID();
        EXPECT_EQ(player().ChallengesPlayed(), i + 1);
        // Skips to the last card: with a target of 10 the counter becomes 9, and the one dog
        // played next ends the challenge.
        challenge.CardCounter = challenge.CardTarget() - 1;
        PlayDogs(1);
        ClearYard();
    }
}

TEST_F(ChallengeTest, EachBendsItsRuleAndEndsIt)
{
    // Merges two dogs and tells whether money came in, so the same question can be asked before,
    // during and after the detox.
    const auto pays = [&] {
        const int before = player().Money();
        Merge(2);
        return player().Money() > before;
    };
    EXPECT_TRUE(pays());
    Challenge& detox = Run("dopaminedetox");
    EXPECT_FALSE(pays());
    PlayToTheEnd(detox);
    EXPECT_TRUE(pays());

    Challenge& wild = Run("borntobewild");
    // This flag and the one for natural merges belong to the classes, not to the challenge. Each
    // has to be set while its challenge runs and lowered again at its end.
    EXPECT_TRUE(Trainer::BlockTrainers);
    EXPECT_EQ(wild.CardsLeft(), 10);
    PlayToTheEnd(wild);
    EXPECT_FALSE(Trainer::BlockTrainers);

    Challenge& queue = Run("queueetiquette");
    EXPECT_TRUE(YardEntity::NaturalMergesOnly);
    PlayToTheEnd(queue);
    EXPECT_FALSE(YardEntity::NaturalMergesOnly);
}

TEST_F(ChallengeTest, TheLastCardStillComesUnderIt)
{
    Run("changeoffate");
    // Each dog comes with Timid and is given one more trait, which makes 2. The tenth card is the
    // one that ends the challenge and must still get its trait; the eleventh keeps just its own.
    for (int i = 1; i <= 10; ++i) {
        PlayCard(CardData::ForDog(4, {"Timid"}));
        EXPECT_EQ(YardEntity::Dogs()[0]->TraitKeywords().size(), 2u) << i;
        ClearYard();
    }
    PlayCard(CardData::ForDog(4, {"Timid"}));
    EXPECT_EQ(YardEntity::Dogs()[0]->TraitKeywords().size(), 1u);
}

TEST_F(ChallengeTest, OneThingHappensAtTheEnd)
{
    // Finds the smallest real dog of the deck. Other cards count as 99, so they lose against any
    // dog; among equals the first one wins.
    const auto smallest = [&] {
        return *std::ranges::min_element(player().Deck(), {},
                                         [](const CardDataPtr& card) { return card->IsRealDog() ? card->Size() : 99; });
    };
    // Holds the card's data itself, so the change is seen on the very same card: its size becomes
    // 11 while its id stays.
    const CardDataPtr ace = smallest();
    const int id = ace->IDName();
    PlayToTheEnd(Run("fullmoon", "borntobewild"));
    match.Advance(5);
    EXPECT_EQ(ace->Size(), 11);
    EXPECT_EQ(ace->IDName(), id);
    EXPECT_EQ(ace->Behaviours(), (std::vector<std::string>{"Royal", "Crated"}));

    // Asked again, because the first dog is now 11 and no longer the smallest.
    const CardDataPtr next = smallest();
    PlayToTheEnd(Run("stinkygremlin", "borntobewild"));
    match.Advance(5);
    EXPECT_EQ(next->Behaviours(), (std::vector<std::string>{"Royal", "Crated", "Timid", "Sleepy"}));

    PlayToTheEnd(Run("everest", "borntobewild"));
    match.Advance(2);
    EXPECT_TRUE(YardEntity::HasEntityComponent<Rock>([](Rock& rock) { return rock.HasTrait("Royal"); }));

    // Fills the hand to one below its limit, which leaves a single free place while the old cards
    // are still flying off.
    while (player().HandCount() < PlayerCardsHand::HAND_MAX - 1)
        hand().AddCardToHand(CardData::ForDog(9));
    // A copy of the references, as the hand's own list changes when the cards leave.
    const std::vector<Ref<Card>> before = hand().cardsInHand;
    PlayToTheEnd(Run("takeabreath"));
    match.Advance(3);
    // A card counts as gone when its object has been destroyed or when it still exists outside the
    // hand.
    for (const Ref<Card>& card : before)
        EXPECT_FALSE(card && hand().InHand(card.Get()));
    EXPECT_EQ(player().HandCount(), 1) << "beside those that fly off there was room for one";

    PlayToTheEnd(Run("alleyoop"));
    const auto disciplines = engine::Assets::LoadNow<DeckAsset>("Disciplines/All");
    // Recognises a discipline by its base component, compared with the whole list of disciplines.
    // Cards without data are passed over.
    const auto isDiscipline = [&](const Card* card) {
        return card->Data() && std::ranges::any_of(disciplines->Cards().Items(), [card](const CardDataPtr& one) {
                   return one->BaseComponent() == card->Data()->BaseComponent();
               });
    };
    EXPECT_TRUE(std::ranges::any_of(match.runtime.world.FindAll<Card>(), isDiscipline));
}

TEST_F(ChallengeTest, TakeABreathDrawsWhatTheDrawPileHolds)
{
    // Moves cards to the discard pile until one is left to draw. The loop relies on each discard
    // taking the card off the draw pile.
    while (player().DrawCount() > 1)
        hand().AddCardToDiscard(player().Draw().front(), nullptr);
    PlayToTheEnd(Run("takeabreath"));
    match.Advance(3);
    EXPECT_EQ(player().HandCount(), 1);
}

TEST_F(ChallengeTest, TwoThatEndTogetherTurnTwoDogsThatStay)
{
    // Raises the dogs of size 1 to 5, so that a 1 found in the deck afterwards can only have been
    // made by a challenge.
    for (const CardDataPtr& card : player().Deck())
        if (card->Size() == 1)
            card->SetSize(5);
    for (const char* id : {"fullmoon", "stinkygremlin"}) {
        Challenge& challenge = Run(id);
        // Both challenges now wait for one last card, so the single dog below ends them together.
        challenge.CardCounter = challenge.CardTarget() - 1;
    }
    PlayCard(CardData::ForDog(1, {"Fostered"}));
    match.Advance(5);
    // One turns a dog into an 11, the other into a 1. Had both picked the same dog, one of the
    // sizes would be missing; the played dog, itself a 1, must not be counted either.
    for (const int size : {11, 1})
        EXPECT_EQ(std::ranges::count(player().Deck(), size, [](const auto& card) { return card->Size(); }), 1);
}

TEST_F(ChallengeTest, ATagSkipsSchoolAndComesBack)
{
    // Without one, the first card ends it.
    Run("purgatory");
    PlayDogs(1);
    EXPECT_TRUE(std::ranges::none_of(Running(), [](Challenge* challenge) { return challenge->ID() == "purgatory"; }));

    for (const char* name : {"CEO", "Big Paw"})
        collar().AddCardToHand(Tag(name));
    // Of the two tags the first, CEO, is taken away and Big Paw stays.
    Run("purgatory");
    ASSERT_EQ(collar().HandCount(), 1);
    EXPECT_EQ(player().TagCards()[0]->Data()->BaseComponent(), "Big Paw");
    // In a saved run the challenge begins anew, and the same one is away.
    Continue();
    ASSERT_TRUE(match.WaitFor([] { return Running().size() == 1; }));
    EXPECT_EQ(Running()[0]->CardsLeft(), 10);
    ASSERT_EQ(collar().HandCount(), 1);
    EXPECT_EQ(player().TagCards()[0]->Data()->BaseComponent(), "Big Paw");
    // The tag that was away comes back at the end, so the one left on the collar becomes two.
    PlayToTheEnd(*Running()[0]);
    EXPECT_EQ(collar().HandCount(), 2);

    // On a full collar, one that is just used up makes room for it.
    Challenge& again = Run("purgatory");
    // One of the two tags is away again, so four more fill the collar to five. The first is then
    // marked as leaving: four stay, and the returning tag makes five.
    for (const char* name : {"Pennies", "Jupiter", "Investor", "Daycare"})
        collar().AddCardToHand(Tag(name));
    player().TagCards()[0]->isLeaving = true;
    PlayToTheEnd(again);
    EXPECT_EQ(collar().Staying().size(), 5u);
}

TEST_F(ChallengeTest, ATagIsStillAwayInASavedRunThoughItsPlaceIsTaken)
{
    // Five tags fill the collar. The challenge takes one, and the new tag added below fills the
    // gap, so the absent one has no place to return to.
    for (const char* name : {"CEO", "Big Paw", "Karen", "TaxReturn", "Specialist"})
        collar().AddCardToHand(Tag(name));
    Run("purgatory");
    // The name is copied, since it is compared after the run has been loaded again.
    const std::string away = player().absentTags.at(0)->BaseComponent();
    collar().AddCardToHand(Tag("Oodles"));
    Continue();
    ASSERT_TRUE(match.WaitFor([] { return Running().size() == 1; }));
    EXPECT_EQ(collar().HandCount(), 5);
    // Selling one brings the collar down to four, so the absent tag fits again and is expected at
    // the end of the row.
    collar().SellCard(*player().TagCards()[0]);
    PlayToTheEnd(*Running()[0]);
    ASSERT_EQ(collar().HandCount(), 5);
    EXPECT_EQ(player().TagCards().back()->Data()->BaseComponent(), away);
}

TEST_F(ChallengeTest, ATagThatWasAwayKnowsWhatItKnew)
{
    // Counts the cards that carry the trait. The tag gives one when it is first received, and a
    // second one after its return would mean it had been treated as new.
    const auto leashes = [&] {
        return std::ranges::count_if(player().Deck(), [](const auto& card) { return card->HasTrait("Leish"); });
    };
    collar().AddCardToHand(Tag("Short Leash"));
    match.Advance(2);
    ASSERT_EQ(leashes(), 1);
    PlayToTheEnd(Run("purgatory"));
    match.Advance(2);
    ASSERT_EQ(collar().HandCount(), 1);
    EXPECT_EQ(leashes(), 1);  // it has brought its leash
}

TEST_F(ChallengeTest, ARunThatIsLeftGoesOnUnderTheSameOne)
{
    // Interrupts a challenge that has been announced but is not in the yard yet. The saved run has
    // to bring that same one and not pick another.
    ChallengeManager::Instance()->PlayChallenge("everest");
    match.Advance(0.5);  // still on its way
    Continue();
    ASSERT_TRUE(match.WaitFor([] { return Running().size() == 1; }));
    EXPECT_EQ(Running()[0]->ID(), "everest");
    player().SetInShop(true);  // one that was open opens again
    match.Advance(1);
    // The challenge exists but is counted only once the shop is closed: the count stays 0 while in
    // the shop and becomes 1 after it.
    EXPECT_EQ(player().ChallengesPlayed(), 0) << "the player has not seen it yet";
    player().SetInShop(false);
    match.Advance(1);
    EXPECT_EQ(player().ChallengesPlayed(), 1);
    Continue();
    ASSERT_TRUE(match.WaitFor([] { return Running().size() == 1; }));
    // Gives a wrongly started second challenge time to appear. Continuing must neither add one nor
    // raise the count.
    match.Advance(3);
    EXPECT_EQ(Running().size(), 1u);
    EXPECT_EQ(player().ChallengesPlayed(), 1);

    const auto everestOrMoon = std::make_shared<DeckAsset>();
    // These positions hold everest and fullmoon in that order, so the test depends on the order of
    // Challenges/All.
    for (const std::size_t i : {4, 5})
        everestOrMoon->AddData(all_->Cards().Items()[i]);
    ChallengeManager::Instance()->ChallengeDeckAsset = everestOrMoon;
    player().SetRandomState(1);  // which would pick the first one
    ChallengeManager::Instance()->PlayRandomChallenge();
    ASSERT_TRUE(match.WaitFor([] { return Running().size() == 2; }));
    // Everest was the last one played, so it is passed over although the random state would choose
    // it.
    EXPECT_EQ(Running()[1]->ID(), "fullmoon") << "never the same twice in a row";
}

/// Whoever may not merge under it must not get a moment in which he may.
TEST_F(ChallengeTest, ARunGoesOnUnderItFromTheFirstMomentOn)
{
    Run("queueetiquette");
    match.Leave();
    // Nothing is waited for between continuing and the check, so the rule must already be in force
    // when the call returns.
    ASSERT_TRUE(match.Continue());
    EXPECT_TRUE(YardEntity::NaturalMergesOnly);
}

TEST_F(ChallengeTest, TwoCanHoldTheSameRuleAndLieSideBySide)
{
    match.Leave();
    // This deck begins with a challenge of its own, which together with the two started below
    // makes three.
    Begin("Deck.17.CanineCirclesOfHell");
    ASSERT_TRUE(match.WaitFor([] { return Running().size() == 1; }));
    Run("dopaminedetox");
    Challenge& second = Run("dopaminedetox");
    match.Advance(1.5);
    ASSERT_EQ(Running().size(), 3u);
    EXPECT_GT((Running()[0]->Object().Position() - Running()[1]->Object().Position()).Length(), 1);
    for (const Challenge* challenge : Running())
        EXPECT_GT(challenge->Object().Position().x, -9.5f) << "it would lie outside the screen";
    // No dog is played between the two starts, so both run down with the same cards. Money has to
    // be free again once the second has ended.
    PlayToTheEnd(second);
    EXPECT_FALSE(player().BlockMoney);
}

TEST_F(ChallengeTest, ThreeLieBesideThreeDisciplines)
{
    // Three rounds of one challenge and one discipline give six small cards, which compete for the
    // same side of the yard.
    for (const char* discipline : {"StuckInside", "DownWithDogs", "Timeout"}) {
        Run("changeoffate");
        Spawning::SpawnEntity(std::make_shared<CardData>(8, "", discipline, std::vector<std::string>{}),
                              Vector3{-8, 0});
    }
    match.Advance(3);
    std::vector<Ref<Card>> cards;
    NonPlayerCardManager::Instance()->FindTemporaryCards([](const Card& card) { return card.miniState; }, cards);
    ASSERT_EQ(cards.size(), 6);
    // Compares each card with the others and asks for more than 1.1 between their centres.
    for (const Ref<Card>& card : cards)
        for (const Ref<Card>& other : cards)
            if (card != other)
                EXPECT_GT(engine::Distance(card->Object().Position(), other->Object().Position()), 1.1f);
}

TEST_F(ChallengeTest, LeavingEndsIt)
{
    // Takes each challenge in the list in turn, so one that is added later is covered without a
    // change here.
    for (const CardDataPtr& card : all_->Cards().Items()) {
        const std::string id = card->ID();
        Run(id);
        match.Leave();
        // Looked at before the next run begins, which might lower the flags itself and hide that
        // leaving did not.
        EXPECT_FALSE(Trainer::BlockTrainers || YardEntity::NaturalMergesOnly) << id;
        Begin("Deck.01.FirstLitter");
        EXPECT_TRUE(Running().empty());
        EXPECT_FALSE(player().BlockMoney || player().ActiveChallenge());
    }
}

TEST_F(ChallengeTest, ItShowsItselfOnceShopAndPanelsHaveClosed)
{
    player().SetInShop(true);
    ChallengeManager::Instance()->PlayChallenge("fullmoon");
    match.Advance(3);
    EXPECT_TRUE(Running().empty());
    // The panel opens while the shop is still open, so there is no moment without something in the
    // way. Closing the shop alone must not be enough; the challenge comes when the panel goes too.
    UIPanel::ShowPanel<GlossaryPanel>();
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "glossary"; }));
    player().SetInShop(false);
    match.Advance(3);
    EXPECT_TRUE(Running().empty());
    UIPanel::ExitActivePanel();
    EXPECT_TRUE(match.WaitFor([] { return Running().size() == 1; }));
}

TEST_F(ChallengeTest, TwoNewOnesAreExplainedOneAfterTheOther)
{
    // Both are queued at once. The first is explained, and clearing its tooltip is what lets the
    // second be explained.
    for (const char* id : {"fullmoon", "queueetiquette"})
        ChallengeManager::Instance()->PlayChallenge(id);
    match.Advance(3);
    for (const char* id : {"fullmoon", "queueetiquette"}) {
        const Card* read = Instance().Tooltips->ExplainedCard();
        ASSERT_TRUE(read) << id;
        EXPECT_EQ(read->Data()->ID(), id);
        Instance().Tooltips->Clear();  // as whatever opens does, too
        match.Advance(0.5);
    }
    EXPECT_FALSE(Instance().Tooltips->ExplainedCard());
}

TEST_F(ChallengeTest, TheNightOfChallengesFollowsIntoTheMenu)
{
    const auto theme = engine::Assets::LoadNow<EnvironmentData>("Environments/Sunny");
    player().EndlessMode = true;
    // The same theme answers differently depending on the run: the endless sky appears as soon as
    // the mode is set, stays after leaving for the menu, and gives way when a new run starts.
    EXPECT_EQ(theme->GetColor("sky"), theme->skyEndlessMode);
    match.Leave();
    EXPECT_EQ(theme->GetColor("sky"), theme->skyEndlessMode);
    match.Start();
    EXPECT_EQ(theme->GetColor("sky"), theme->sky);
}
