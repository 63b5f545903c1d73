#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/interface/Canvas.h"
#include "game/TestMatch.h"
#include "game/common/ShopType.h"
#include "game/interface/Build.h"
#include "game/interface/HighlightedPanel.h"
#include "game/screens/ShopPanel.h"
#include "game/shops/Shop.h"
#include "game/yard/Spawning.h"

using namespace Scrumble;

namespace {

/// A shop that sells nothing, so that only opening and closing are looked at.
class EmptyShop final : public Shop {
public:
    explicit EmptyShop(std::string id) : id_(std::move(id)) {}
    std::string ID() const override { return id_; }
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
    bool KeepsShopOpen() const override { return true; }
};

class ShopTest : public testing::Test {
protected:
    ShopTest()
    {
        for (const char* kind : {"petshop", "dogwash", "discipline", "reward"})
            engine::Assets::AddTemplate(std::string("uipanel/") + kind, {}, [kind](SceneObject& root) {
                SceneObject& frame = AddShopPanel(root, kind);
                root.Get<ShopPanel>()->shopComponent = &frame.AddChild("Shop").Add<EmptyShop>(kind);
            });
        match.WaitFor([&] { return match.player().HandCount() == 3; });
        objects = match.runtime.world.CountObjects();
    }

    std::string Open() const
    {
        const Ref<Shop>& shop = GameEvents::ActiveShop.Current();
        return shop ? shop->ID() : "";
    }
    bool Opens(const std::string& kind, double seconds = 1)
    {
        return match.WaitFor([&] { return Open() == kind; }, seconds);
    }
    void ExpectNothingLeft()
    {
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
    for (const ShopType type : {ShopType::PetShop, ShopType::Reward, ShopType::DogWash, ShopType::DogWash})
        match.manager().LoadShop(type);
    ASSERT_TRUE(Opens("petshop"));
    EXPECT_EQ(Locks(), 2);
    match.manager().LoadShop(ShopType::Discipline);
    for (const char* next : {"reward", "dogwash", "dogwash", "discipline"}) {
        match.Advance(0.2);
        EXPECT_TRUE(Shop::CloseShop());
        EXPECT_EQ(Open(), "");
        EXPECT_TRUE(Opens(next)) << next;
        EXPECT_EQ(Locks(), 2);
    }
    EXPECT_TRUE(UIPanel::ExitActivePanel()) << "the way back closes it too";
    ExpectNothingLeft();
}

TEST_F(ShopTest, PopupsWaitForTheYardAndNoLongerThanThreeSeconds)
{
    match.manager().NewSpawnJostleGracePeriod = 100;
    Spawning::SpawnEvent spawned;
    match.manager().NewDogSpawned(spawned);
    match.Advance(0.1);
    match.manager().LoadShop(ShopType::DogWash);
    EXPECT_TRUE(Opens("dogwash", 0.2));
    Shop::CloseShop();
    match.Advance(0.1);
    match.manager().LoadShop(ShopType::Reward);
    EXPECT_FALSE(Opens("reward", 2.8));
    EXPECT_TRUE(Opens("reward", 0.4));
    Shop::CloseShop();
    ExpectNothingLeft();
}

TEST_F(ShopTest, APanelBeforeItOnlyHidesIt)
{
    match.manager().LoadShop(ShopType::PetShop);
    ASSERT_TRUE(Opens("petshop"));
    const auto isSeen = [&] { return match.manager().shopInstance->Get<engine::CanvasGroup>()->alpha == 1; };
    SceneObject& object = match.runtime.world.Create("Glossary");
    auto& glossary = object.Add<Overlay>();
    EXPECT_EQ(UIPanel::ActivePanel(), &glossary);
    EXPECT_FALSE(isSeen());
    EXPECT_FALSE(Shop::CloseShop());
    EXPECT_FALSE(match.manager().RequestReturnFromShop());
    UIPanel::ExitActivePanel();
    EXPECT_TRUE(isSeen());
    EXPECT_EQ(Open(), "petshop");
    object.Destroy();
    EXPECT_TRUE(match.manager().RequestReturnFromShop());
    ExpectNothingLeft();
}

TEST_F(ShopTest, TheEndOfARunHoldsShopsBack)
{
    match.manager().LoadShop(ShopType::PetShop);
    ASSERT_TRUE(Opens("petshop"));
    match.manager().LoadShop(ShopType::DogWash);
    Instance().TriggerGameOver(GameOverCause::Victory);
    EXPECT_EQ(Open(), "");
    EXPECT_FALSE(Opens("dogwash", 4));
    EXPECT_EQ(FrontPanel(), "postcard_win");
    Instance().ActivateEndlessMode();
    EXPECT_TRUE(Opens("dogwash"));
    UIPanel* postcard = nullptr;
    ASSERT_TRUE(UIPanel::GetPanel("postcard_win", postcard));
    postcard->Object().Destroy();
    Shop::CloseShop();
    ExpectNothingLeft();
}

TEST_F(ShopTest, LeavingTheRunEndsShopsInEveryPhase)
{
    match.Leave();
    const int inMenu = match.runtime.world.CountObjects();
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

TEST_F(ShopTest, ModifiersAddUp)
{
    auto& shop = match.runtime.world.Create("Shop").Add<EmptyShop>("shop");
    EXPECT_TRUE(shop.AddGlobalPriceModifier("obedience", -3));
    EXPECT_TRUE(shop.AddGlobalPriceModifier("karen", -2));
    EXPECT_EQ(shop.PriceOf(10), 5);
    EXPECT_FALSE(shop.AddGlobalPriceModifier("obedience", -1));
    EXPECT_EQ(shop.PriceOf(10), 7);
    EXPECT_TRUE(shop.RemoveGlobalPriceModifier("karen"));
    EXPECT_FALSE(shop.RemoveGlobalPriceModifier("karen"));
    EXPECT_EQ(shop.PriceOf(10), 9);
}
