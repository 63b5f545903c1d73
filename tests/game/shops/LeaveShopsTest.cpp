/*
 * Brings a match into seven situations around shops and disciplines, leaves it there, and checks
 * that the next run starts like the first. The deck and the number of world objects are recorded
 * once, after the first Begin(), and serve as the measure for the later runs. A run is left either
 * by Leave() and Start() or by a restart request, and Begin() then waits for the new hand. The
 * checks are repeated after two more seconds, to catch effects that arrive late.
 */
#include <gtest/gtest.h>

#include <functional>

#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/catalogue/CardData.h"
#include "game/common/GameEvents.h"
#include "game/common/ShopType.h"
#include "game/shops/DeckPeekHand.h"
#include "game/shops/DeckPeekManager.h"
#include "game/shops/DisciplinePopup.h"
#include "game/yard/Spawning.h"
#include "game/yard/YardEntity.h"

using namespace Scrumble;

namespace {

class LeaveShopsTest : public testing::Test {
protected:
    void Throw(const char* key) const
    {
        // The card goes straight into the yard at the origin and never passes through the player's
        // hand.
        Spawning::SpawnEntity(std::make_shared<CardData>(77, "", key, std::vector<std::string>{}), Vector3{});
    }
    DisciplinePopup& MissAGoal() const
    {
        match.manager().LoadShop(ShopType::Discipline);
        EXPECT_TRUE(match.WaitFor([] { return bool(GameEvents::ActiveShop.Current()); }));
        // The reference belongs to the active shop, so it must not be kept beyond its closing.
        return dynamic_cast<DisciplinePopup&>(*GameEvents::ActiveShop.Current());
    }
    std::vector<std::string> Deck() const
    {
        std::vector<std::string> cards;
        // Describes cards by prefab and behaviours and sorts the result, so that two runs compare
        // by content, whatever the order of the deck.
        for (const CardDataPtr& card : match.player().Deck())
            cards.push_back(card->BaseDogPrefab() + testing::PrintToString(card->Behaviours()));
        std::ranges::sort(cards);
        return cards;
    }
    void Begin() const
    {
        // A failed ASSERT leaves just this helper; the calling test goes on.
        ASSERT_TRUE(match.WaitFor([&] { return match.player().IsActive() && match.player().HandCount() == 3; }));
        match.Advance(0.5);
    }

    // Mutable, because the const helpers move the match forward.
    mutable TestMatch match{{.effects = true}};
};

}  // namespace

TEST_F(LeaveShopsTest, TheNextRunIsCleanWhereverThisOneWasLeft)
{
    const struct {
        const char* name;
        std::function<void()> bring;
    } phases[] = {
        {"a shop loads", [&] { match.manager().LoadShop(ShopType::PetShop); }},
        {"a popup waits for the yard",
         [&] {
             Throw("Dog-x5");
             match.Frame();
             match.manager().LoadShop(ShopType::Discipline);
             match.Advance(0.2);
             // The dog in the yard holds the popup back: the manager already counts as in a shop
             // while no shop is active yet.
             EXPECT_TRUE(match.manager().InShop());
             EXPECT_FALSE(GameEvents::ActiveShop.Current());
         }},
        {"a popup is open", [&] { MissAGoal(); }},
        {"a discipline flies",
         [&] {
             MissAGoal().SelectCardIndex(1);
             // Short enough to leave the run while the chosen discipline is still on its way.
             match.Advance(0.4);
         }},
        {"a card of the deck is picked",
         [&] {
             Throw("Scissors");
             match.Advance(0.3);
             auto* peek = UIPanel::GetPanel<DeckPeekManager>();
             ASSERT_TRUE(peek && peek->drawPeekHand->HandCount() > 0);
             peek->drawPeekHand->Hand()[0]->TryPeekSelectCard();
             match.Advance(0.4);
         }},
        {"a card of the deck shows what it gets",
         [&] {
             Throw("SeparationAnxiety");
             match.Advance(1.5);
             // Makes sure that the deck has really changed; otherwise its comparison after the
             // restart would prove nothing.
             EXPECT_TRUE(match.player().Deck().end() != std::ranges::find_if(match.player().Deck(), [](const auto& c) {
                             return c->HasTrait("Timid");
                         }));
         }},
        {"a discipline lasts",
         [&] {
             Throw("DownWithDogs");
             match.Advance(1.5);
         }},
    };
    constexpr int kPhases = int(std::size(phases)), kRuns = 20;
    Begin();
    const std::vector<std::string> deck = Deck();
    const int objects = match.runtime.world.CountObjects();
    for (int i = 0; i < kRuns; ++i) {
        SCOPED_TRACE(phases[i % kPhases].name);
        phases[i % kPhases].bring();
        if ((i / kPhases + i) % 2) {
            match.Leave();
            match.Start();
        } else {
            GameEvents::OnMatchRestartRequested.Raise();
            // The request does not end the run at once. Without this wait, Begin() could be
            // satisfied by the old run, which is still active with its three cards.
            ASSERT_TRUE(match.WaitFor([&] { return !match.player().IsActive(); }));
        }
        Begin();
        EXPECT_EQ(FrontPanel(), "");
        EXPECT_EQ(Locks(), 0);
        EXPECT_FALSE(match.manager().InShop());
        EXPECT_FALSE(GameEvents::ActiveShop.Current());
        EXPECT_EQ(DeckPeekManager::CurrentDeckPeekState, DeckPeekManager::DeckPeekState::Default);
        EXPECT_EQ(YardEntity::ActiveEntities().Count(), 0);
        EXPECT_EQ(Deck(), deck);
        match.Advance(2);  // whatever was on its way would be there by now
        EXPECT_EQ(YardEntity::ActiveEntities().Count(), 0);
        EXPECT_EQ(Deck(), deck);
        // A higher count than at the beginning means that a run left objects behind.
        EXPECT_EQ(match.runtime.world.CountObjects(), objects);
    }
}
