/*
 * Checks the traits that link the yard with the hand and the draw pile: Digs, Crated, Pack and
 * Zoomy, and the detector that tells whether a dog is buried. Each test starts from a settled hand
 * of three cards, puts dogs into the yard and lets the match run until the trait has acted.
 * Results are read from the number of cards, the sizes in the yard and the events raised on the
 * way. Listeners are added only after the dogs whose landings should not count.
 */
#include "engine/physics/BoxCollider.h"
#include "game/cards/Card.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/common/Locator.h"
#include "game/yard/TopDogDetector.h"
#include "game/yard/YardTest.h"
#include "game/yard/traits/Crated.h"
#include "game/yard/traits/Digs.h"
#include "game/yard/traits/Pack.h"
#include "game/yard/traits/Zoomy.h"
#include "support/Listening.h"

using namespace Scrumble;

namespace {

class HandTrait : public YardTest {
protected:
    // Waits until the first three cards are dealt and then two seconds more. The tests count from
    // these three. If the cards don't come, the failed assertion keeps the test body from running.
    void SetUp() override
    {
        ASSERT_TRUE(match.WaitFor([this] { return match.player().HandCount() == 3; }));
        match.Advance(2);
    }
    PlayerCardsHand& Hand() const { return *match.player().cardHolder; }
};

}  // namespace

TEST_F(HandTrait, ADogThatDigsBringsOneCardWhenItMerges)
{
    Put(3, 0, 0, {"Digs"});
    // Near enough to touch, so the two 3s merge into a 4. Only one of them digs, which makes 3 + 1
    // = 4 cards in the hand.
    Put(3, 0.3f, 0);
    match.Advance(1);
    EXPECT_EQ(Sizes(), std::vector{4});
    EXPECT_EQ(match.player().HandCount(), 4);
}

TEST_F(HandTrait, ACrateThatEndsAHandStaysShutForThreeMore)
{
    Card* card = Hand().AddCardToHand(CardData::ForDog(3, {"Crated"}));
    match.Frame();
    YardEntity* dog = Spawning::SpawnEntity(*card, nullptr, Vector3{});
    // Emptied by hand, so that the next frame finds the hand finished with the crate as its last
    // card. That hand must not count as one of the three.
    Hand().cardsInHand.clear();
    match.Frame();
    EXPECT_EQ(dog->TryGetTrait<Crated>()->UnlocksAfterHandsPlayed(), 3);
}

TEST_F(HandTrait, DiggingInAnEmptyDeckIsTold)
{
    Hand().ClearDraw();
    int told = 0;
    const Listening subscription = Digs::OnDigWithNoCards.Add([&](Digs&) { ++told; });
    Digs& digs = *Put(3, 0, 0, {"Digs"}).TryGetTrait<Digs>();
    match.Frame();
    digs.ForceDig();
    EXPECT_EQ(told, 1);
    // The dig counts as done although no card came, and the hand keeps its three.
    EXPECT_TRUE(digs.triggered);
    EXPECT_EQ(match.player().HandCount(), 3);
}

TEST_F(HandTrait, APackDogBringsAnotherOneAlong)
{
    // The companion comes from the draw pile, so exactly one card must be missing there
    // afterwards.
    const int left = match.player().DrawCount();
    Put(9, 0, 0, {"Pack"});
    EXPECT_TRUE(match.WaitFor([] { return Sizes().size() == 2; }, 4));
    EXPECT_EQ(match.player().DrawCount(), left - 1);
    match.Advance(3);
    EXPECT_EQ(Sizes().size(), 2u) << "once";
}

TEST_F(HandTrait, ABuriedZoomyDogIsPlayedAgainFromAbove)
{
    Dog& zoomy = Lay(1, 0, {"Zoomy"});
    match.Advance(4);
    EXPECT_FALSE(zoomy.IsDestroyed()) << "it lies on top";
    // Turns false when the dog is destroyed. The plain reference above must not be used after
    // that, so the ID is copied as well.
    const Ref<Dog> buried = &zoomy;
    const int id = zoomy.EntityID();

    // A roof that no ray passes.
    SceneObject& roof = match.runtime.world.Create("roof");
    // As wide as the yard and above the dog, so the dog counts as buried although nobody lies on
    // it.
    roof.SetPosition({0, 2});
    roof.Add<engine::BoxCollider>(Vector2{9.8f, 0.2f});
    // The replay comes about three seconds after the roof: the dog is still there after 2.5 and
    // gone after 3.5.
    match.Advance(2.5);
    EXPECT_TRUE(buried);
    match.Advance(1);
    EXPECT_FALSE(buried);
    ASSERT_TRUE(match.WaitFor([] { return Sizes().size() == 1; }, 4));
    const YardEntity* again = YardEntity::GetEntitiesBySize(1).front().Get();
    EXPECT_NE(again->EntityID(), id);
    EXPECT_TRUE(again->TryGetTrait<Zoomy>());
    // Higher than the roof, so the dog was dropped in anew and not just moved.
    EXPECT_GT(again->Object().Position().y, 2);
}

TEST_F(HandTrait, AZoomyDogThatGoesAtOnceIsPlayedAboveItsPlace)
{
    // Called directly, so the dog doesn't have to be buried first.
    Put(5, 3, 0, {"Zoomy"}).TryGetTrait<Zoomy>()->TryZoom();
    match.Advance(1.1);
    ASSERT_EQ(Sizes(), std::vector{5});
    const Vector3 place = YardEntity::GetEntitiesBySize(5).front()->Object().Position();
    EXPECT_NEAR(place.x, 3, 0.1f);
    EXPECT_GT(place.y, 2);
}

TEST_F(HandTrait, AZoomyDogWithFleasIsPlayedAboveThePlaceWhereItWasWashed)
{
    Dog& dog = Put(5, 0, 0, {"Zoomy", "Fleas"});
    match.Frame();
    // Moved while it still has fleas. A place remembered from the landing would bring it back at 0
    // instead of 3.
    dog.Object().SetPosition({3, 0});
    dog.RemoveTrait("Fleas");
    match.Frame();
    dog.TryGetTrait<Zoomy>()->TryZoom();
    match.Advance(1.1);
    ASSERT_EQ(Sizes(), std::vector{5});
    EXPECT_NEAR(YardEntity::GetEntitiesBySize(5).front()->Object().Position().x, 3, 0.1f);
}

/// Others ask who sent a card when it lands, and by then that dog may be gone.
TEST_F(HandTrait, AFlyingCardKnowsWhoSentIt)
{
    std::vector<std::string> senders;
    // Takes the common base of both events, so one function can note the sender before and after a
    // landing. The casts need the sender to be alive still, or at least kept until the card has
    // landed.
    const auto note = [&](Spawning::SpawnEventBase& event) {
        IEventOrigin* origin = event.Origin.Get();
        senders.push_back(dynamic_cast<Pack*>(origin) ? "Pack" : dynamic_cast<Zoomy*>(origin) ? "Zoomy" : "nobody");
        return ListenerResponse::Continue;
    };
    Dog& pack = Put(9, 0, 0, {"Pack"});
    Dog& zoomy = Put(5, 3, 0, {"Zoomy"});
    match.Frame();
    const Listening before = GameEvents::AddListener<Spawning::PreSpawnEvent>(note);
    const Listening after = GameEvents::AddListener<Spawning::SpawnEvent>(note);
    int replays = 0;
    const Listening replay =
        GameEvents::OnZoomyReplay.AddListener([&](const Ref<YardEntity>& dog) { replays += bool(dog); });
    // The sender goes before its card lands, and both events must name it all the same.
    pack.Object().Destroy();
    match.Advance(0.1);
    zoomy.TryGetTrait<Zoomy>()->TryZoom();
    match.Advance(2);
    // Two entries for each card, one before and one after it lands. The dogs put down above are
    // missing because the listeners came later.
    EXPECT_EQ(senders, (std::vector<std::string>{"Pack", "Pack", "Zoomy", "Zoomy"}));
    EXPECT_EQ(replays, 1);
}

TEST_F(HandTrait, OthersCanActInPlaceOfPackAndZoomy)
{
    // Stands in for the usual action and only counts. Two of them show how several listeners share
    // one override.
    struct Effect : Component {
        void OnZoom(Zoomy&) { ++zooms; }
        void OnPack(Pack&) { ++packs; }
        int zooms = 0, packs = 0;
    };
    SceneObject& object = match.runtime.world.Create("effects");
    auto& first = object.Add<Effect>();
    auto& second = object.Add<Effect>();
    for (Effect* effect : {&first, &second})
        effect->Listen(Zoomy::OverrideZoomAction, &Effect::OnZoom);
    Put(5, 3, 0, {"Zoomy"}).TryGetTrait<Zoomy>()->TryZoom();
    EXPECT_EQ(first.zooms + second.zooms, 2) << "all of them act";

    const int left = match.player().DrawCount();
    // The pack override belongs to a single dog, unlike the one for zooming, so both effects have
    // to listen anew to each dog, and before any time passes.
    const auto play = [&] {
        const Pack& pack = *Put(9, 0, 0, {"Pack"}).TryGetTrait<Pack>();
        for (Effect* effect : {&first, &second})
            effect->Listen(const_cast<Pack&>(pack).OverridePackAction, &Effect::OnPack);
    };
    play();
    match.Advance(0.1);
    EXPECT_EQ(first.packs, 0);
    EXPECT_EQ(second.packs, 1) << "the last one acts";
    play();
    // Leaves after both have signed up, so the first one must take over again.
    second.DestroyNow();
    match.Advance(0.1);
    EXPECT_EQ(first.packs, 1) << "who leaves takes back only its own";
    // No card was drawn for either pack dog, because the override replaces the action.
    EXPECT_EQ(match.player().DrawCount(), left);

    first.DestroyNow();
    const Ref<Dog> zoomy = &Put(5, 3, 0, {"Zoomy"});
    zoomy->TryGetTrait<Zoomy>()->TryZoom();
    match.Frame();
    EXPECT_FALSE(zoomy) << "it zooms by itself again";
}

TEST_F(HandTrait, TheDetectorSeesWhoLiesOnTop)
{
    const Dog& below = Lay(1, 0);
    const Dog& beside = Lay(2, 3);
    const Dog& above = Put(12, 0, 0);
    match.Advance(0.1);
    EXPECT_TRUE(TopDogDetector::EntityBuried(below));
    EXPECT_FALSE(TopDogDetector::EntityBuried(beside) || TopDogDetector::EntityBuried(above));
    // Reaches from -4.9 to 4.9 across and from -2.9 up to 3.4.
    EXPECT_EQ(Instance().BucketArea(), Rect(-4.9f, -2.9f, 9.8f, 6.3f));
}
