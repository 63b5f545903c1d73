/*
 * Checks, in a running match, how the picture of a card keeps up with the card that it belongs to,
 * and how NonPlayerCardManager shows temporary cards. The fixture waits for the opening hand; each
 * test then brings in or picks a card, steps the clock by frames or seconds, and looks at sprites,
 * positions and piles. Card and picture are separate objects with positions of their own, so
 * several checks measure the distance between the two.
 */
#include <algorithm>

#include "engine/base/Time.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/World.h"
#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/CardEvents.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/shops/DeckPeekManager.h"
#include "game/yard/traits/TraitVisualGroup.h"

namespace Scrumble {

class CardPictureTest : public testing::Test {
protected:
    CardPictureTest()
    {
        // Three cards in hand mark the end of the opening deal; cards that a test adds come on top
        // of them.
        EXPECT_TRUE(match.WaitFor([&] { return hand().HandCount() == 3; }));
    }
    PlayerCardsHand& hand() { return *match.player().cardHolder; }
    NonPlayerCardManager& mover() { return *NonPlayerCardManager::Instance(); }
    static CardDataPtr Ace() { return std::make_shared<CardData>(77, "", "Dog-x1"); }

    TestMatch match;
};

TEST_F(CardPictureTest, ADrawnCardComesFromTheDeckAndTurnsOver)
{
    const Ref<Card> card = hand().AddCardToHand(Ace());
    match.Frame();
    ASSERT_TRUE(card->cardVisual);
    const CardVisual& picture = *card->cardVisual;
    // The back must be up in the very first frame, as a face that is covered only later would
    // flash.
    EXPECT_EQ(picture.innerImage->sprite, picture.Cardback) << "its face is seen for a frame";
    match.Frame();
    EXPECT_LT(Distance(picture.Object().Position(), NonPlayerCardManager::DeckPosition()), 2);
    EXPECT_FALSE(card->isRevealed);
    // At about 0.33 s the back is still up; at about 1.33 s the card has turned over and its
    // picture has reached it.
    match.Advance(0.3);
    EXPECT_EQ(picture.innerImage->sprite, picture.Cardback);
    match.Advance(1);
    EXPECT_TRUE(card->isRevealed);
    EXPECT_EQ(picture.innerImage->sprite, picture.innerImageSprite);
    EXPECT_LT(Distance(picture.Object().Position(), card->Object().Position()), 0.05f);
}

TEST_F(CardPictureTest, IsNoWhiteCardWhileItsFaceIsLoading)
{
    hand().DrawPile.push_back(std::make_shared<CardData>(78, "", "Dog-x8"));
    UIPanel::ShowPanel<DeckPeekManager>();
    // Counts the pictures met without a sprite. Without one such case the check in the loop would
    // pass with nothing tested, hence the demand for more than none at the end.
    int loading = 0;
    for (int i = 0; i < 20; ++i) {
        match.Frame();
        for (const CardVisual* picture : engine::World::Current().FindAll<CardVisual>()) {
            const engine::Image& face = *picture->innerImage;
            loading += !face.sprite;
            EXPECT_TRUE(face.sprite || !face.IsEnabled()) << i;
        }
    }
    EXPECT_GT(loading, 0);
}

TEST_F(CardPictureTest, ShowsEachTraitAlsoOfADogWithEveryGoodOne)
{
    std::vector<std::string> traits = Constants::Traits::GoodBehaviourKeys();
    traits.insert(traits.end(), {Constants::Traits::Cool, Constants::Traits::Royal});
    const Ref<Card> card = hand().AddCardToHand(CardData::ForDog(3, traits));
    match.Advance(2);
    const auto& icons = card->cardVisual->Object().GetInChildren<TraitVisualGroup>(true)->traitImages;
    const auto isShown = [](const Ref<engine::Image>& icon) { return icon->IsEnabled() && icon->Object().IsActive(); };
    EXPECT_EQ(std::size_t(std::ranges::count_if(icons, isShown)), traits.size());
}

TEST_F(CardPictureTest, JanglesOnceAtATimeAndComesToRest)
{
    match.Advance(2);
    CardVisual& picture = *hand().cardsInHand[0]->cardVisual;
    const Vector3 rest = picture.ShakePivot().LocalPosition();
    picture.Jangle(false);
    float hop = 0;
    for (int i = 0; i < 6; ++i) {
        match.Frame();
        hop = std::max(hop, Distance(picture.ShakePivot().LocalPosition(), rest));
    }
    EXPECT_TRUE(picture.IsJangling());
    EXPECT_GT(hop, 8);
    // Called 0.1 s into the first jangle. At 0.1 + 0.45 = 0.55 s the movement must be over and the
    // pivot back at rest, so the second call neither restarts it nor adds to it.
    picture.Jangle(false);
    match.Advance(0.45);
    EXPECT_FALSE(picture.IsJangling()) << "the second call prolonged it";
    EXPECT_LT(Distance(picture.ShakePivot().LocalPosition(), rest), 0.01f);
}

TEST_F(CardPictureTest, CatchesUpWhileTheGameIsPaused)
{
    match.Advance(2);
    const Ref<Card> card = hand().cardsInHand[0];
    card->Object().SetPosition({0, 0});
    engine::Time::SetPaused(true);
    match.Advance(1.5);
    EXPECT_LT(Distance(card->cardVisual->Object().Position(), {0, 0}), 0.05f);
    // Pausing isn't tied to the match object, so the test lifts it itself.
    engine::Time::SetPaused(false);
}

TEST_F(CardPictureTest, ARecordHasOneTemporaryCardAtATime)
{
    const CardDataPtr record = Ace();
    const Ref<Card> first = mover().PlayTemporaryCard(record);
    match.Advance(0.3);
    const Vector3 onItsWay = first->Object().Position();
    // A second request while the card is under way hands back the same card and leaves it where it
    // is, so the flight doesn't start over.
    EXPECT_EQ(mover().PlayTemporaryCard(record), first.Get());
    EXPECT_EQ(first->Object().Position(), onItsWay);

    const Ref<Card> copy = mover().PlayCard(record, {}, {0, 4}, nullptr);
    EXPECT_NE(copy.Get(), first.Get());
    EXPECT_NE(copy->ID(), record->IDName());
    EXPECT_TRUE(mover().DestroyTemporaryCard(copy.Get()));
    EXPECT_FALSE(mover().DestroyTemporaryCard(copy.Get()));

    match.Advance(1.5);
    EXPECT_FALSE(first) << "it became a dog";
    EXPECT_FALSE(mover().IsTemporaryCard(first.Get()));
}

TEST_F(CardPictureTest, ShownCardsEndInTheirPile)
{
    const CardDataPtr drawn = Ace(), discarded = std::make_shared<CardData>(78, "", "Dog-x2");
    mover().CenterAndAddToDeck(drawn, {}, false, 0.2f);
    // The flag picks the pile: false ends in the draw pile, true in the discard pile. The record
    // gets there only when the showing is over, so the drawn one is missing after 1 s and present
    // once after 3 s.
    mover().CenterAndAddToDeck(discarded, {}, true, 0.2f);
    match.Advance(1);
    EXPECT_EQ(std::ranges::count(hand().DrawPile, drawn), 0);
    match.Advance(2);
    EXPECT_EQ(std::ranges::count(hand().DrawPile, drawn), 1);
    EXPECT_EQ(std::ranges::count(hand().DiscardPile, discarded), 1);
    std::vector<Ref<Card>> left;
    mover().FindTemporaryCards([](const Card&) { return true; }, left);
    EXPECT_TRUE(left.empty());
}

}  // namespace Scrumble
