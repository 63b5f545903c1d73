/*
 * Runs the queue of shops from request to closing, then prices, the decks of the tiers and the
 * tint of a price. Four kinds of shop panel are replaced by templates that hold an EmptyShop named
 * after its kind, so that a test can tell by the ID which one is open. Tests ask the manager for
 * shops, let time pass and wait with Opens(). Most of those about opening end with
 * ExpectNothingLeft(), which compares the world with the object count taken in the constructor.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/interface/Canvas.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/common/SharedVariables.h"
#include "game/common/ShopType.h"
#include "game/interface/Build.h"
#include "game/interface/HighlightedPanel.h"
#include "game/interface/InputManager.h"
#include "game/screens/ShopPanel.h"
#include "game/shops/PriceTagTint.h"
#include "game/shops/Shop.h"
#include "game/shops/ShopDeckGeneratorMono.h"
#include "game/yard/Spawning.h"

using namespace Scrumble;

namespace {

/// A shop that sells nothing, so that only opening and closing are looked at.
class EmptyShop final : public Shop {
public:
    explicit EmptyShop(std::string id) : id_(std::move(id)) {}
    std::string ID() const override { return id_; }
    // The parameter is a copy that GetModifiedPrice changes in place, so the sum of the modifiers
    // can be read without a card.
    int PriceOf(int price) const
    {
        int discount = 0;
        GetModifiedPrice(nullptr, price, discount);
        return price;
    }

private:
    void OnStart() override {}
    std::string id_;
};

/// An open glossary, or whatever else a shop has to wait for.
class Overlay final : public HighlightedPanel {
    // While this is the panel in front, the shop behind it refuses to close.
    bool KeepsShopOpen() const override { return true; }
};

class ShopTest : public testing::Test {
protected:
    ShopTest()
    {
        // The templates must be there before a test loads a shop. The lambda keeps a copy of the
        // pointer, which stays good after the loop because it points to a string literal.
        for (const char* kind : {"petshop", "dogwash", "discipline", "reward"})
            engine::Assets::AddTemplate(std::string("uipanel/") + kind, {}, [kind](SceneObject& root) {
                SceneObject& frame = AddShopPanel(root, kind);
                root.Get<ShopPanel>()->shopComponent = &frame.AddChild("Shop").Add<EmptyShop>(kind);
            });
        match.WaitFor([&] { return match.player().HandCount() == 3; });
        // Counted only when the three cards of the first hand are there. Counted earlier, those
        // cards would look like something a shop left behind.
        objects = match.runtime.world.CountObjects();
    }

    std::string Open() const
    {
        const Ref<Shop>& shop = GameEvents::ActiveShop.Current();
        return shop ? shop->ID() : "";
    }
    bool Opens(const std::string& kind, double seconds = 1)
    {
        // Returns as soon as the shop is there. Where a test expects false, the whole time is
        // waited out.
        return match.WaitFor([&] { return Open() == kind; }, seconds);
    }
    void ExpectNothingLeft()
    {
        // Gives closing a moment to finish before anything is compared.
        match.Advance(0.2);
        EXPECT_EQ(Open(), "");
        EXPECT_EQ(FrontPanel(), "");
        EXPECT_EQ(Locks(), 0);
        EXPECT_FALSE(match.manager().InShop());
        EXPECT_TRUE(match.manager().shopLoadStack.empty());
        EXPECT_EQ(match.runtime.world.CountObjects(), objects);
    }

    TestMatch match;
    int objects = 0;
};

}  // namespace

TEST_F(ShopTest, ShopsOpenOneAfterTheOther)
{
    // The dog wash is asked for twice on purpose: equal requests must both be kept, not merged
    // into one.
    for (const ShopType type : {ShopType::PetShop, ShopType::Reward, ShopType::DogWash, ShopType::DogWash})
        match.manager().LoadShop(type);
    ASSERT_TRUE(Opens("petshop"));
    EXPECT_EQ(Locks(), 2);
    // Asked for while a shop is open, this one has to line up behind the three that already wait.
    match.manager().LoadShop(ShopType::Discipline);
    for (const char* next : {"reward", "dogwash", "dogwash", "discipline"}) {
        match.Advance(0.2);
        EXPECT_TRUE(Shop::CloseShop());
        EXPECT_EQ(Open(), "");
        // One frame without the highlight makes this false for good, so even a short flash between
        // two shops is noticed.
        bool isDark = true;
        // Read before the wait, since the dogs may have settled by the time the next shop opens.
        // If they were jostling, the garden may be seen in between.
        const bool waitsForDogs = match.manager().IsJostling();
        EXPECT_TRUE(match.WaitFor([&] {
            isDark = isDark && UIHighlight::ActiveHighlight().Enabled();
            return Open() == next;
        })) << next;
        EXPECT_TRUE(isDark || waitsForDogs) << "the garden flashed before " << next;
        EXPECT_EQ(Locks(), 2);
    }
    EXPECT_TRUE(UIPanel::ExitActivePanel()) << "the way back closes it too";
    ExpectNothingLeft();
}

TEST_F(ShopTest, NobodyGoesBackFromAShopThatHasJustCome)
{
    for (const ShopType type : {ShopType::PetShop, ShopType::DogWash})
        match.manager().LoadShop(type);
    ASSERT_TRUE(Opens("petshop"));
    // Going back right after a shop opens does nothing, half a second later it closes the shop.
    // The second shop needs its own half second, so a press meant for the first can't close it.
    const auto goBack = [] { InputManager::Instance()->ProcessBack(false); };
    goBack();
    EXPECT_EQ(Open(), "petshop") << "nobody has seen it yet";
    match.Advance(0.5);
    goBack();
    ASSERT_TRUE(Opens("dogwash", 0.2));
    goBack();
    EXPECT_EQ(Open(), "dogwash") << "pressed for the one before";
    match.Advance(0.5);
    goBack();
    ExpectNothingLeft();
}

TEST_F(ShopTest, PopupsWaitForTheYardAndNoLongerThanThreeSeconds)
{
    // So long a grace period keeps the yard restless for the whole test. What opens the reward in
    // the end can then only be the limit on waiting.
    match.manager().NewSpawnJostleGracePeriod = 100;
    Spawning::SpawnEvent spawned;
    match.manager().NewDogSpawned(spawned);
    match.Advance(0.1);
    match.manager().LoadShop(ShopType::DogWash);
    // The dog wash comes at once in the same restless yard, so not every shop waits for it.
    EXPECT_TRUE(Opens("dogwash", 0.2));
    Shop::CloseShop();
    match.Advance(0.1);
    match.manager().LoadShop(ShopType::Reward);
    // Together the two waits enclose the limit: still closed after 2.8 seconds, open by 3.2.
    EXPECT_FALSE(Opens("reward", 2.8));
    EXPECT_TRUE(Opens("reward", 0.4));
    Shop::CloseShop();
    ExpectNothingLeft();
}

TEST_F(ShopTest, APanelBeforeItOnlyHidesIt)
{
    match.manager().LoadShop(ShopType::PetShop);
    ASSERT_TRUE(Opens("petshop"));
    match.manager().LoadShop(ShopType::DogWash);
    match.Advance(0.2);
    // Looks up the instance at each call, so that it reads the alpha of the shop as it is now.
    const auto isSeen = [&] { return match.manager().shopInstance->Get<engine::CanvasGroup>()->alpha == 1; };
    SceneObject& object = match.runtime.world.Create("Glossary");
    auto& glossary = object.Add<Overlay>();
    match.Advance(0.2);
    EXPECT_EQ(UIPanel::ActivePanel(), &glossary) << "the shop that waits leaves it open";
    EXPECT_FALSE(isSeen());
    // Both ways out are refused while the overlay is in front, and the shop that waits must not
    // slip in either. Once the overlay has gone, the same request works.
    EXPECT_FALSE(Shop::CloseShop());
    EXPECT_FALSE(match.manager().RequestReturnFromShop());
    UIPanel::ExitActivePanel();
    EXPECT_TRUE(isSeen());
    EXPECT_EQ(Open(), "petshop");
    // Leaving the panel doesn't remove its object. It has to go before the objects are counted at
    // the end.
    object.Destroy();
    EXPECT_TRUE(match.manager().RequestReturnFromShop());
    EXPECT_TRUE(Opens("dogwash"));
    Shop::CloseShop();
    ExpectNothingLeft();
}

TEST_F(ShopTest, TheEndOfARunHoldsShopsBack)
{
    match.manager().LoadShop(ShopType::PetShop);
    ASSERT_TRUE(Opens("petshop"));
    match.manager().LoadShop(ShopType::DogWash);
    Instance().ChallengeManager = nullptr;  // what follows a win would be counted as well
    Instance().TriggerGameOver(GameOverCause::Victory);
    EXPECT_EQ(Open(), "");
    // Four seconds are more than the three for which a restless yard can hold a shop back, so it
    // must be the end of the run that does it.
    EXPECT_FALSE(Opens("dogwash", 4));
    EXPECT_EQ(FrontPanel(), "postcard_win");
    Instance().ActivateEndlessMode();
    EXPECT_TRUE(Opens("dogwash"));
    UIPanel* postcard = nullptr;
    ASSERT_TRUE(UIPanel::GetPanel("postcard_win", postcard));
    // The postcard outlives the switch to endless mode. Left in place, it would be counted as an
    // extra object.
    postcard->Object().Destroy();
    Shop::CloseShop();
    ExpectNothingLeft();
}

TEST_F(ShopTest, LeavingTheRunEndsShopsInEveryPhase)
{
    match.Leave();
    // The fixture counted with a run going on. In the menu there are other objects, so this test
    // needs its own count.
    const int inMenu = match.runtime.world.CountObjects();
    // Leaving after 0 to 4 frames catches the two requests at different points of loading. A shop
    // that arrives after the run has gone would show as an open shop, a lock or an extra object
    // within the second that follows.
    for (int frames = 0; frames < 5; ++frames) {
        SCOPED_TRACE(frames);
        match.Start();
        match.manager().LoadShop(ShopType::Reward);
        match.manager().LoadShop(ShopType::PetShop);
        for (int i = 0; i < frames; ++i)
            match.Frame();
        match.Leave();
        match.Advance(1);
        EXPECT_EQ(Open(), "");
        EXPECT_EQ(Locks(), 0);
        EXPECT_EQ(match.runtime.world.CountObjects(), inMenu);
    }
}

TEST_F(ShopTest, TheHandIsOutOfSightBehindIt)
{
    const SceneObject& card = match.player().Hand().front()->Object();
    match.manager().LoadShop(ShopType::PetShop);
    ASSERT_TRUE(Opens("petshop"));
    // A wide, a narrower and an upright window. The view changes with the shape, so the hand has
    // to move with it.
    for (const Vector2 window : {Vector2{1920, 1080}, {1024, 768}, {960, 1080}}) {
        engine::Screen::SetSize(int(window.x), int(window.y));
        match.Advance(0.5);
        const engine::Camera& camera = *engine::Camera::Main();
        constexpr float kHalfCard = 1.4f;
        // The upper edge of the card must lie below the lower edge of the view, which is the
        // camera's height less its orthographic size.
        EXPECT_LT(card.Position().y + kHalfCard, camera.Object().Position().y - camera.orthographicSize)
            << window.x << " x " << window.y;
    }
}

TEST_F(ShopTest, ModifiersAddUp)
{
    auto& shop = match.runtime.world.Create("Shop").Add<EmptyShop>("shop");
    // Modifiers are kept by name and added up: 10 - 3 - 2 is 5. Using a name again replaces its
    // value and returns false, so 10 - 1 - 2 is 7. Without the second one, 10 - 1 leaves 9.
    EXPECT_TRUE(shop.AddGlobalPriceModifier("obedience", -3));
    EXPECT_TRUE(shop.AddGlobalPriceModifier("karen", -2));
    EXPECT_EQ(shop.PriceOf(10), 5);
    EXPECT_FALSE(shop.AddGlobalPriceModifier("obedience", -1));
    EXPECT_EQ(shop.PriceOf(10), 7);
    EXPECT_TRUE(shop.RemoveGlobalPriceModifier("karen"));
    EXPECT_FALSE(shop.RemoveGlobalPriceModifier("karen"));
    EXPECT_EQ(shop.PriceOf(10), 9);
}

TEST_F(ShopTest, DecksOfTheTiersFollowTheOdds)
{
    const auto rankCards = std::make_shared<DeckAsset>("Ranks");
    for (int size = 1; size <= 13; ++size)
        rankCards->Cards().Add(CardData::ForDog(size));
    const auto generate = [&](int tiers) {
        std::vector<DeckAssetPtr> decks;
        for (int i = 0; i < tiers; ++i)
            decks.push_back(std::make_shared<DeckAsset>("Tier"));
        // Added disabled, so that the decks are in place before the generator starts. It fills the
        // very decks it was given, which is why they can be read here afterwards.
        auto& generator = match.runtime.world.Create("Generator").AddDisabled<ShopDeckGeneratorMono>();
        generator.rankCards = rankCards;
        generator.shopTierDecks = decks;
        generator.SetEnabled(true);
        match.Frame();
        std::vector<std::string> ranks;
        for (const DeckAssetPtr& deck : decks) {
            ranks.emplace_back();
            for (const CardDataPtr& card : deck->Cards())
                ranks.back() += card->Image();
        }
        return ranks;
    };
    const std::vector<std::string> ranks = generate(10);
    // Each of these decks gets 17 cards, in rising order: the first has aces alone, the third 13
    // aces and 4 twos, the last runs from 5 to 9.
    EXPECT_EQ(ranks[0], std::string(17, 'A'));
    EXPECT_EQ(ranks[2], std::string(13, 'A') + "2222");
    EXPECT_EQ(ranks[9], "55666677778888999");
    // Set only now, so that an error with ten decks would still fail the test. With nine the
    // generator reports an error and leaves the decks empty.
    match.expectsErrors = true;
    EXPECT_THAT(generate(9), testing::Each(""));
}

TEST_F(ShopTest, APictureFollowsAPrice)
{
    auto& image = match.runtime.world.Create("Price").Add<engine::Image>();
    auto& tint = image.Object().AddDisabled<PriceTagTint>();
    tint.ExternalPrice = "somePrice";
    tint.PriceSpriteRenderer = &image;
    tint.SetEnabled(true);
    // The negative price comes last, right after 500, and must show the same colour as 500.
    for (const int price : {0, 4, 500, -1}) {
        SharedVariables::Int("somePrice") = price;
        match.Frame();
        EXPECT_EQ(image.color, Settings::Instance()->GetPriceColor(price < 0 ? 500 : price));
    }
}
