/*
 * Checks what a card counts as, how cards are found, and whether the tables of traits, keywords
 * and classes agree with one another. The first test works on bare CardData and swaps static rules
 * in and out, so it has to leave none behind. The others build a TestMatch first and then query
 * the static tables in Constants. Several of them pin down an order, because a random pick with a
 * given seed changes when the order of its candidates does.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "foundation/helpers/LowerCase.h"
#include "game/TestMatch.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/Locator.h"
#include "game/rules/disciplines/Rock.h"
#include "game/yard/Dog.h"
#include "game/yard/items/NonDogEntity.h"
#include "game/yard/traits/DogKeyword.h"
#include "game/yard/traits/Trait.h"

using namespace Scrumble;
using testing::ElementsAre;

TEST(CardEntity, CountsAsWhatTheRulesSay)
{
    // The rock has its keyword but no body, while the other card has a body that gives it size 2
    // and no keyword. Each rule below can therefore tell them apart.
    const auto rock = std::make_shared<CardData>(1, "", "Rock", std::vector<std::string>{"Rock"});
    const auto two = std::make_shared<CardData>(2, "", "Dog-x2");
    EXPECT_TRUE(IsDog(two.get()));
    EXPECT_FALSE(IsDog(rock.get()));
    EXPECT_FALSE(IsDog(nullptr));

    // What the tag Squint does.
    const int type = ICardEntity::TypeRules::RegisterRule([](const ICardEntity& entity, std::type_index target) {
        return (target == typeid(Dog) && entity.HasTrait("Rock")) || (target == typeid(Rock) && entity.Size() == 2);
    });
    // Rules are asked in the order of registration and the first one with a value wins. The rock
    // gets 2 here, and an empty optional passes the other card on to the next rule, which says 9.
    const int size = ICardEntity::SizeRules::RegisterRule(
        [](const ICardEntity& entity) { return entity.HasTrait("Rock") ? std::optional(2) : std::nullopt; });
    ICardEntity::SizeRules::RegisterRule([](const ICardEntity&) { return 9; });
    EXPECT_TRUE(IsDog(rock.get()));
    EXPECT_TRUE(IsType<Rock>(rock.get()));
    EXPECT_EQ(rock->Size(), 2);
    EXPECT_EQ(two->Size(), 9) << "the first rule has no answer for it";

    // Without the first rule the rock falls through to the second one, so its size goes from 2 to
    // 9.
    ICardEntity::SizeRules::UnregisterRule(size);
    EXPECT_EQ(rock->Size(), 9);
    ICardEntity::TypeRules::UnregisterRule(type);
    EXPECT_FALSE(IsDog(rock.get()));
    // The id of the rule that says 9 was not kept, so clearing is what removes it. The rules are
    // static and would otherwise reach into later tests. The 2 comes from the body Dog-x2 again.
    ICardEntity::SizeRules::ClearRules();
    EXPECT_EQ(two->Size(), 2);
}

TEST(CardEntity, IsFoundWhereverItIs)
{
    TestMatch match;
    ASSERT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
    // The null entry must be gone after the search. If the result were appended to it, the loop
    // below would run into the null.
    std::vector<Ref<ICardEntity>> found{nullptr};
    EXPECT_EQ(ICardEntity::FindCardEntityAnywhere(found), int(match.player().Deck().size()));
    // A set drops repeated ids, so equal sizes mean that no card was found twice, for instance
    // both in the hand and in the deck.
    std::set<int> ids;
    for (const Ref<ICardEntity>& card : found)
        ids.insert(card->EntityID());
    EXPECT_EQ(ids.size(), match.player().Deck().size());

    const int aces = ICardEntity::FindCardEntityAnywhere(found, [](const ICardEntity& e) { return e.Size() == 1; });
    EXPECT_EQ(aces, 3);
}

TEST(CardEntity, TraitsAreTheSameInTheTablesAndInTheYard)
{
    TestMatch match({.starts = false});
    std::vector<std::string> keywords;
    for (const CardComponentData& trait : Constants::GetComponentsOfType<Trait>()) {
        keywords.push_back(trait.id);
        EXPECT_TRUE(Constants::Traits::GetTooltip(trait.id)) << trait.id;
        // Fleas come after the other traits when components are attached, since lower priorities
        // go first.
        EXPECT_EQ(trait.priority, trait.id == "Fleas" ? 10 : 0);
        EXPECT_TRUE(Constants::Traits::GetTooltip(trait.id)->sprite) << trait.id << " has no icon";
    }
    // Each class has a tooltip by now, so equal counts also rule out a table entry that has no
    // class.
    EXPECT_EQ(keywords.size(), Constants::Traits::AllBehaviourKeys().size());
    EXPECT_TRUE(std::ranges::is_sorted(keywords)) << "random picks go by the order";
}

TEST(CardEntity, NoKeywordMeansTwoThings)
{
    // A tag called like a trainer item would hang itself on the cards of that.
    TestMatch match({.starts = false});
    // Maps a name in lower case and without blanks to the component that claimed it first.
    std::map<std::string, std::string> owners;
    // Returning false keeps the search going, which turns it into a walk over the whole library.
    Constants::FindComponentData([&](const CardComponentData& data) {
        if (data.family == "DogKeyword")
            return false;  // the same ranks for both groups of dogs
        const std::string who = data.family + " " + data.TypeName();
        // Id and class name may coincide within one component: "Extra Good" and "ExtraGood" both
        // become "extragood" with the same owner.
        for (std::string name : {data.id, data.TypeName()}) {
            std::erase(name, ' ');
            // emplace leaves an existing entry as it is and returns it, so a second owner shows up
            // as a difference from who.
            EXPECT_EQ(owners.emplace(Tamsel::LowerCase(name), who).first->second, who) << "both are called " << name;
        }
        return false;
    });
}

TEST(CardEntity, ClassesStandInTheirFixedOrder)
{
    // Random picks and the first match of a keyword go by it.
    const std::vector<std::string> bodies{
        "AlleyOop",          "BornToBeWild", "ChangeOfFate", "DopamineDetox", "Everest",      "FullMoon",
        "QueueEtiquette",    "SkipSchool",   "TakeABreath",  "YuckyGoblin",   "BigDinner",    "BinScavenger",
        "Disobedience",      "DownWithDogs", "GrowthSpurt",  "Rock",          "RunAway",      "Separate",
        "SeparationAnxiety", "Stampede",     "StuckInside",  "ThePound",      "Thunderstorm", "Timeout",
        "VacuumCleaner",     "VetBill",      "WetShake",     "MoneyReward",   "Leish",        "OpenDogWash",
        "OpenPetShop",       "Bone",         "Cheese",       "Doorbell",      "Ribbon",       "Scissors",
        "Shampoo",           "Stick",        "Treat",        "Trimmer",       "Trophy"};
    TestMatch match({.starts = false});
    std::vector<std::string> found;
    for (const CardComponentData& data : Constants::GetComponentsOfType<NonDogEntity>()) {
        found.push_back(data.TypeName());
        EXPECT_EQ(data.priority, 100) << data.id;
    }
    // Dropping unknown names leaves the relative order to compare. A listed class that is missing
    // or appears twice still fails.
    std::erase_if(found, [&](const std::string& name) { return std::ranges::count(bodies, name) == 0; });
    EXPECT_EQ(found, bodies) << "new ones may stand between them";

    const auto& dogs = Constants::GetComponentsOfType<DogKeyword>();
    // Two groups of 13 sizes. Index 12 gives size 13, and index 13 starts again at size 1.
    ASSERT_EQ(dogs.size(), 26u);
    for (std::size_t i = 0; i < dogs.size(); ++i)
        EXPECT_EQ(dogs[i].TypeName(), Constants::SizeToLabel(int(i % 13) + 1));
}

TEST(CardEntity, RandomTraitsFollowTheRun)
{
    TestMatch match;
    const std::uint32_t seed = 77;
    // Picks twice from the same seed, then replays the expected number of draws by hand. Equal
    // states at the end show how many draws the pick used up, whatever the number of traits it
    // returned.
    const auto draws = [&](int count, Constants::Traits::BehaviourTags tags, std::size_t expected) {
        match.player().SetRandomState(seed);
        const std::vector<std::string> traits = Constants::Traits::GetRandomUniqueBehaviours(count, tags);
        const std::uint32_t after = match.player().RandomState();
        match.player().SetRandomState(seed);
        EXPECT_EQ(Constants::Traits::GetRandomUniqueBehaviours(count, tags), traits);
        match.player().SetRandomState(seed);
        for (std::size_t i = 0; i < expected; ++i)
            Instance().RandomInt(0, 2);
        EXPECT_EQ(match.player().RandomState(), after) << "one draw for each candidate";
        EXPECT_EQ(std::set(traits.begin(), traits.end()).size(), traits.size());
        return traits;
    };
    const std::size_t all = Constants::Traits::AllBehaviourKeys().size();
    // Asking for four more than there are yields each trait once instead of repeating some or
    // waiting for more.
    EXPECT_EQ(draws(int(all) + 4, Constants::Traits::None, all).size(), all);
    EXPECT_EQ(draws(2, Constants::Traits::Good, Constants::Traits::GoodBehaviourKeys().size()).size(), 2u);
    // One bad trait is no candidate when bad ones are asked for. The request covers all the
    // remaining ones, so the absence of Fostered cannot be luck.
    const std::size_t bad = Constants::Traits::BadBehaviourKeys().size() - 1;
    EXPECT_THAT(draws(int(bad), Constants::Traits::Bad, bad), testing::Not(testing::Contains("Fostered")));
}
