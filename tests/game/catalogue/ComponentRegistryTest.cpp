/*
 * Tests the component library with a handful of fake classes, then prices and shop odds with the
 * real tables. The fixture fills the static library before a test and empties it afterwards. Fakes
 * derived from Base write their id to a shared log when they are created, so the log shows what
 * was attached to a card and in which order. The tests for prices and odds stand outside the
 * fixture and use no fakes.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/objects/World.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/ConstantsShopOdds.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/ICardComponent.h"

using namespace Scrumble;
using testing::ElementsAre;
using testing::IsEmpty;

// Families are known by the names of their base classes, so these stand for the real ones.
namespace fakes {

// Shared by the fakes and the fixture. It has to be cleared before an action whose creations are
// to be counted.
std::vector<std::string> created;

class Base : public Component, public ITooltipItem, public ICardComponent {
public:
    std::string Title() const override { return ID(); }
    std::string Description() const override { return {}; }

private:
    void OnCreate() override { created.push_back(ID()); }
};

class Trait : public Base {};

// Not final, because LoudBarky derives from it.
class Barky : public Trait {
public:
    std::string ID() const override { return "Barky"; }
};

// Its id has a blank that the class name lacks, which lets the tests tell a search by id from a
// search by class name.
class ExtraGood final : public Trait {
public:
    std::string ID() const override { return "Extra Good"; }
};

// The one trait here with a priority of its own. The others count as 0 and are attached before it.
class Fleas final : public Trait, public ITooltipPriority {
public:
    std::string ID() const override { return "Fleas"; }
    int Priority() const override { return 10; }
};

class DogTag : public Base, public Tamsel::IRarityItem {};

class Lassie final : public DogTag {
public:
    std::string ID() const override { return "Lassie"; }
    Tamsel::Rarity Rarity() const override { return Tamsel::Rarity::Rare; }
};

// A locked rarity keeps it out of the library although the fixture registers it: it is missing
// from the list of ids and no keyword finds it.
class Zoomies final : public DogTag {
public:
    std::string ID() const override { return "Zoomies"; }
    Tamsel::Rarity Rarity() const override { return Tamsel::Rarity::Locked; }
};

// With 100 these are attached after the traits, even after Fleas with 10.
class NonDogEntity : public Base, public ITooltipPriority {
public:
    int Priority() const override { return 100; }
};

class Rock final : public NonDogEntity {
public:
    std::string ID() const override { return "Rock"; }
};

class Bone final : public NonDogEntity {
public:
    std::string ID() const override { return "Bone"; }
};

// Never registered. It inherits the id and the type of Barky and stands for a card that already
// has a Barky of a special kind.
class LoudBarky final : public Barky {};

// Has neither an id nor a tooltip, so it does not appear among the component data and is looked up
// by family and class name.
class DeckBehaviour : public Component {};
class DoNothing final : public DeckBehaviour {};

}  // namespace fakes

namespace {

struct ComponentRegistry : testing::Test {
    ComponentRegistry()
    {
        using namespace fakes;
        // The families come in a mixed order on purpose, and NonDogEntity comes in two parts. The
        // library has to sort the families itself but keep the order within one, so Rock stays
        // ahead of Bone.
        Constants::InitialiseComponentLibrary(
            world.Create("GameManager"),
            {ComponentFamily::Of<NonDogEntity, fakes::Rock>(), ComponentFamily::Of<Trait, Barky, ExtraGood, Fleas>(),
             ComponentFamily::Of<NonDogEntity, Bone>(), ComponentFamily::Of<DeckBehaviour, DoNothing>(),
             ComponentFamily::Of<DogTag, Lassie, Zoomies>()});
        // Drops whatever setting up the library may have logged, so that a test starts with an
        // empty log.
        created.clear();
    }
    // The library is static and outlives the fixture. The body of a destructor runs before the
    // members go, so the world still exists while the library is cleared.
    ~ComponentRegistry() override { Constants::ClearComponentLibrary(); }

    // Uses a new card for each call, so nothing attached earlier can stand in the way, and returns
    // the ids in the order of creation.
    std::vector<std::string> AttachedBy(const std::vector<std::string>& keywords, bool enabled = true)
    {
        fakes::created.clear();
        Constants::AddComponents(world.Create("Card"), keywords, enabled);
        return fakes::created;
    }

    World world;
};

}  // namespace

TEST_F(ComponentRegistry, KeepsTheFamiliesInTheirOrder)
{
    std::vector<std::string> ids;
    Constants::FindComponentData([&](const CardComponentData& data) {
        ids.push_back(data.id);
        return false;
    });
    // Zoomies is registered but absent because it is locked. The entries after Bone come from the
    // library itself, not from the fixture.
    EXPECT_THAT(ids, ElementsAre("Lassie", "Barky", "Extra Good", "Fleas", "Rock", "Bone", "goodtraits", "badtraits",
                                 "keyword.trainer", "keyword.easydifficulty", "keyword.mediumdifficulty",
                                 "keyword.harddifficulty"));
    // A family's base class has no entry of its own, though it can be used to ask for its three
    // members.
    EXPECT_FALSE(Constants::TryGetComponentData<fakes::Trait>());
    EXPECT_EQ(Constants::TryGetComponentData<fakes::Fleas>()->priority, 10);
    EXPECT_EQ(Constants::GetComponentsOfType<fakes::Trait>().size(), 3u);
    EXPECT_TRUE(Constants::FindClass("DeckBehaviour", "DoNothing"));
    // Barky exists, but in another family, and both names have to match.
    EXPECT_FALSE(Constants::FindClass("DeckBehaviour", "Barky"));
}

TEST_F(ComponentRegistry, AttachesTheLowestPriorityFirst)
{
    // Sorted by priority: Barky 0, Fleas 10, Bone 100. The keyword goodtraits is in the library
    // but creates nothing that writes to the log.
    EXPECT_THAT(AttachedBy({"Bone", "Fleas", "goodtraits", "Barky"}), ElementsAre("Barky", "Fleas", "Bone"));
    // A repeated keyword counts once, and unknown or empty ones are passed over without stopping
    // the rest.
    EXPECT_THAT(AttachedBy({"Barky", "Barky", "No such thing", ""}), ElementsAre("Barky"));
}

TEST_F(ComponentRegistry, UnderstandsIdsAndClassNames)
{
    struct Case {
        const char* keyword;
        // Whether the keyword works in the calls that take a single one, and in AddComponents,
        // which takes a list.
        bool one, several;
    };
    // The two ways differ for "extra good": the single calls want the exact id or class name,
    // while the list also takes the id in lower case. Capitals throughout fit neither.
    for (const Case& c : {Case{"Extra Good", true, true},
                          {"ExtraGood", true, true},
                          {"extra good", false, true},
                          {"EXTRA GOOD", false, false},
                          {"Zoomies", false, false}}) {
        SCOPED_TRACE(c.keyword);
        EXPECT_EQ(Constants::GetComponent(c.keyword) != nullptr, c.one);
        SceneObject& card = world.Create("Card");
        Constants::AddComponent(card, c.keyword);
        EXPECT_EQ(card.Components().size(), c.one ? 1u : 0u);
        EXPECT_EQ(AttachedBy({c.keyword}).size(), c.several ? 1u : 0u);
    }
}

TEST_F(ComponentRegistry, LeavesAloneWhatIsThere)
{
    SceneObject& card = world.Create("Card");
    Constants::AddComponent(card, "Barky", false);
    // The second call neither adds another Barky nor enables the one that is there.
    Constants::AddComponent(card, "Barky", true);
    ASSERT_EQ(card.Components().size(), 1u);
    EXPECT_FALSE(card.Components()[0]->IsEnabled());

    SceneObject& loud = world.Create("Card");
    loud.Add<fakes::LoudBarky>();
    // LoudBarky is a Barky by inheritance, so just Fleas is added and the card ends up with two
    // components.
    Constants::AddComponents(loud, {"Barky", "Fleas"});
    EXPECT_EQ(loud.Components().size(), 2u);
}

TEST_F(ComponentRegistry, ExamplesAnswerButNeverAct)
{
    // A frame gives the library's examples the chance to be created like ordinary components. The
    // empty log shows that they are not.
    world.Frame(0.02);
    EXPECT_THAT(fakes::created, IsEmpty());
    // FindOfType accepts the id in lower case, GetComponentOfType does not.
    EXPECT_TRUE(Constants::FindOfType<IComponentID>("extra good"));
    EXPECT_FALSE(Constants::GetComponentOfType<IComponentID>("extra good"));
    EXPECT_EQ(Constants::GetAllOfType<fakes::Trait>().size(), 3u);
    // Fleas, Rock and Bone. The search also works with an interface that cuts across the families.
    EXPECT_EQ(Constants::GetAllOfType<ITooltipPriority>().size(), 3u);
    EXPECT_FALSE(Constants::AddComponentToLibrary(std::make_shared<CardData>()));  // its rarity is 0
}

TEST_F(ComponentRegistry, AnswersForCards)
{
    // The card has no rarity of its own here and takes it from the component behind its keyword.
    CardData tag(1, "", "", {"Lassie"});
    EXPECT_EQ(tag.Rarity(), Tamsel::Rarity::Rare);
    EXPECT_EQ(Constants::ShopOdds::Costs::GetSellValue(tag), 15);

    CardData dog(1, "", "Dog-x1");
    dog.AddTrait<fakes::ExtraGood>();
    // Added by type, but stored under the id with its blank, not under the class name.
    EXPECT_THAT(dog.Behaviours(), ElementsAre("Extra Good"));
    EXPECT_TRUE(HasTrait<fakes::ExtraGood>(&dog));
    EXPECT_FALSE(HasTrait<fakes::Barky>(&dog));
    EXPECT_FALSE(dog.HasTrait(typeid(fakes::Rock)));
}

TEST(Prices, FollowSizeAndTraits)
{
    // Prices depend on which traits are good or bad, so the trait tables must be filled first.
    // This test has no fixture to do it.
    Constants::Traits::InitialiseBehaviours();
    struct Case {
        const char* body;
        std::vector<std::string> keywords;
        int price;
    };
    // Number cards cost 3 for each point of size, so Dog-x9 costs 27. Three good traits add 9 to
    // the 6 of Dog-x2, which makes 15. A keyword in the wrong case adds nothing, so "barky" leaves
    // it at 6.
    const Case cases[] = {
        {"Dog-x1", {}, 3},
        {"Dog-x9", {}, 27},
        {"Dog-xJ", {}, 100},
        {"Dog-xQ", {}, 200},
        {"Dog-xK", {}, 300},
        {"Bone", {"Trainer", "Bone"}, 5},
        {"Dog-x1", {"Fleas", "Fostered"}, 0},
        {"Dog-x2", {"Barky", "Extra Good", "Zoomy"}, 15},
        {"Dog-x2", {"barky"}, 6},
    };
    for (const Case& c : cases) {
        const CardData card(1, "", c.body, c.keywords);
        EXPECT_EQ(Constants::ShopOdds::Costs::GetCost(card), c.price) << card.GetDebugString();
    }
    // The base price is 4 times 3. The discount stops at that 12 however large the reduction is,
    // so the price ends at 0 and never below.
    const CardData cheap(1, "", "Dog-x4", {"Fleas"});
    const auto price = Constants::ShopOdds::Costs::GetPrice(cheap, 3, -20000);
    EXPECT_EQ(price.price, 0);
    EXPECT_EQ(price.basePrice, 12);
    EXPECT_EQ(price.traitDiscount, -12);
    const CardData dear(1, "", "Dog-x1", {"Barky"});
    // A surcharge is limited as well: of the 5000 just 1000 is added to the base price of 3.
    EXPECT_EQ(Constants::ShopOdds::Costs::GetPrice(dear, 5000, 0).price, 1003);
}

TEST(ShopOdds, AddUpToOneInEveryTier)
{
    for (const auto& tier : Constants::ShopOdds::CardChancePerTier) {
        float sum = 0;
        for (const Tamsel::Rarity& weight : tier)
            sum += weight;
        // The weights are added up as floats, so the sum may miss 1 by a rounding error.
        EXPECT_NEAR(sum, 1, 1e-5);
        EXPECT_EQ(tier[0], Tamsel::Rarity(0.15f));
        for (int size = Constants::ShopOdds::kTiers; size < 14; ++size)
            EXPECT_EQ(tier[std::size_t(size)], 0) << "no dog above 9 is for sale";
    }
}
