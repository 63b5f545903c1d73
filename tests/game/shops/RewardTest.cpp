/*
 * Opens the reward popup in a running match, takes a tag or a dog from it, and looks at the dogs
 * it makes. The fixture loads the popup through the match's manager and touches cards by calling
 * their tap handler directly. Changes() is read once on opening and thrown away, so that the next
 * read tells only what the choice brought.
 */
#include "game/cards/CardTap.h"
#include "game/common/ShopType.h"
#include "game/shops/RewardPopup.h"
#include "game/tags/TagTest.h"

using namespace Scrumble;

namespace {

class RewardTest : public TagTest {
protected:
    // The cast is to a reference, so it throws if another kind of shop is open instead of handing
    // on a wrong object.
    RewardPopup& Open()
    {
        match.manager().LoadShop(ShopType::Reward);
        EXPECT_TRUE(match.WaitFor([] { return bool(GameEvents::ActiveShop.Current()); }));
        match.Frame();
        Changes();
        return dynamic_cast<RewardPopup&>(*GameEvents::ActiveShop.Current());
    }
    bool IsOpen() const { return bool(GameEvents::ActiveShop.Current()); }
    /// With a finger that stays so long.
    static void Tap(const Ref<Card>& card, double seconds = 0)
    {
        engine::PointerEvent finger;
        // The press is dated back: with 1 the finger seems to have lain there for a second, with 0
        // it has just come down.
        finger.clickTime = engine::Time::Real() - seconds;
        card->Object().Parent()->Get<CardTap>()->OnPointerClick(finger);
    }
};

}  // namespace

TEST_F(RewardTest, ATagOrADogIsTaken)
{
    for (int choice : {0, 1}) {
        SCOPED_TRACE(choice);
        RewardPopup& popup = Open();
        ASSERT_EQ(popup.HandCount(), 2);
        Tap(popup.Hand()[std::size_t(choice)], 1);
        EXPECT_TRUE(IsOpen()) << "it was only read";
        Tap(popup.Hand()[std::size_t(choice)]);
        Tap(popup.Hand()[std::size_t(1 - choice)]);  // a second finger in the same frame
        match.Advance(4);
        EXPECT_FALSE(IsOpen());
        // No second plus sign fits the pattern, so the test fails if the second finger got its
        // card as well.
        EXPECT_THAT(Changes(), testing::MatchesRegex(choice == 0 ? "collar \\+[^+]*" : "deck \\+[^+]*"));
        EXPECT_EQ(Locks(), 0);
    }
    while (collar().HandCount() < 5)
        Hold("BigPaw");
    RewardPopup& popup = Open();
    popup.SelectTag(*popup.Hand()[0]);
    match.Frame();
    EXPECT_TRUE(IsOpen()) << "there is no room on the collar";
    EXPECT_TRUE(Shop::CloseShop());
}

TEST_F(RewardTest, TheDogIsMeasuredByTheLargestOfTheDeck)
{
    RewardPopup& popup = Open();
    const auto kinds = [&](int largest) {
        // The 6 is still in the deck when the 13 comes, but the larger one counts. From 6 a dog
        // may be a 7. From 13 none is larger, so the dog without traits has the same size.
        hand().AddCardToDraw(CardData::ForDog(largest));
        std::set<std::string> seen;
        for (int i = 0; i < 200; ++i) {
            const CardDataPtr dog = popup.GenerateDogReward();
            const int more = dog->Size() - largest;
            seen.insert((more > 0   ? "+1"
                         : more < 0 ? "smaller"
                                    : "same") +
                        std::string(" with ") + std::to_string(dog->Behaviours().size()));
        }
        return seen;
    };
    EXPECT_THAT(kinds(6), testing::ElementsAre("+1 with 0", "same with 1", "smaller with 2"));
    EXPECT_THAT(kinds(13), testing::ElementsAre("same with 0", "same with 1", "smaller with 2"));
}
