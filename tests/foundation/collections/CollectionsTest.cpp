/*
 * Checks the containers that games use to keep, filter and walk through their objects. Several
 * tests change a container between or during walks, since that is where positions and references
 * go stale. The tests with scene objects make a world of their own, and the objects live in it
 * while the containers only refer to them. The small classes between the tests exist to give the
 * filters a class hierarchy and the walk something nested.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "engine/objects/World.h"
#include "foundation/collections/Batcher.h"
#include "foundation/collections/CacheFilter.h"
#include "foundation/collections/SafeList.h"
#include "foundation/collections/ScriptableList.h"
#include "foundation/collections/UtilityEnum.h"

namespace {

using namespace Tamsel;
using testing::ElementsAre;

template <class T>
std::vector<T> All(const SafeList<T>& list)
{
    std::vector<T> items;
    for (const T& item : list)
        items.push_back(item);
    return items;
}

TEST(SafeList, MayChangeWhileItIsWalked)
{
    SafeList<int> list;
    for (const int i : {1, 2, 3, 2})
        list.Add(i);
    std::vector<int> seen;
    // The walk goes over the items as they were when it began. At 3 the list is emptied, yet the
    // last 2 is still visited. It is no longer there to remove, but adds 12, which is all that
    // remains.
    for (const int i : list) {
        seen.push_back(i);
        list.Remove(i);
        list.Add(i + 10);
        if (i == 3)
            list.Clear();
    }
    EXPECT_THAT(seen, ElementsAre(1, 2, 3, 2));
    EXPECT_THAT(All(list), ElementsAre(12));

    list.Add(12);
    // Takes away one of the two 12s, not both.
    EXPECT_TRUE(list.Remove(12));
    EXPECT_FALSE(list.Remove(5));
    EXPECT_EQ(list.Count(), 1u);
    // Without a match, Find gives the default value of the type.
    EXPECT_EQ(list.Find([](int i) { return i > 20; }), 0);
    EXPECT_THROW(list[1], std::out_of_range);
}

TEST(SafeList, LosesNothingToSeveralWriters)
{
    SafeList<int> list;
    std::vector<std::thread> writers;
    for (int t = 0; t < 4; ++t)
        writers.emplace_back([&list] {
            for (int i = 0; i < 200; ++i) {
                list.Add(i);
                std::size_t walked = 0;
                for ([[maybe_unused]] const int item : list)
                    ++walked;
                // Each thread has just added an item and nobody removes any, so a walk can't come
                // out empty.
                EXPECT_GT(walked, 0u);
            }
        });
    for (std::thread& writer : writers)
        writer.join();
    EXPECT_EQ(list.Count(), 800u);
}

class Dog : public engine::Component {};
class Puppy : public Dog {};
class Rock : public engine::Component {};

TEST(CacheFilter, AnswersForNarrowerClasses)
{
    engine::World world;
    engine::SceneObject& object = world.Create("yard");
    Dog& dog = object.Add<Dog>();
    Puppy& puppy = object.Add<Puppy>();
    Rock& rock = object.Add<Rock>();

    CacheFilter::TypedCache<Dog> cache;
    // Takes what is a Dog, puppies included, and each object once: of the four entries the rock
    // and the second dog drop out, which leaves two.
    cache.UpdateFromList(std::vector<engine::Component*>{&dog, &rock, &puppy, &dog});
    std::vector<Puppy*> puppies{nullptr};
    cache.GetCache(puppies);
    EXPECT_THAT(puppies, ElementsAre(nullptr, &puppy)) << "it appends";
    EXPECT_EQ(cache.Items().size(), 2u);
    EXPECT_FALSE(cache.Contains<Dog>([](Dog& d) { return !d.IsEnabled(); }));

    // Unlike the update above, this takes the list as it is, with its duplicates.
    cache.SetItems(std::vector<Dog*>{&dog, &dog});
    EXPECT_EQ(cache.Items().size(), 2u);
    // The cache still has both entries for this dog, but must not hand out an object that is gone.
    dog.DestroyNow();
    world.Frame(0.02);
    std::vector<Dog*> dogs;
    cache.GetCache(dogs);
    EXPECT_TRUE(dogs.empty()) << "those that have gone";

    CacheFilter filter;
    filter.AddFilter<Dog>("", std::vector<Dog*>{&puppy});
    filter.GetCache("Dog", dogs);
    filter.GetCache("Cat", dogs);
    filter.GetCache("", dogs);
    EXPECT_THAT(dogs, ElementsAre(&puppy, &puppy));
}

TEST(Batcher, GoesRoundAFewAtATime)
{
    const auto items = std::make_shared<std::vector<int>>(10);
    for (int i = 0; i < 10; ++i)
        (*items)[std::size_t(i)] = i;
    std::vector<int> seen;
    BatcherCallback<int> batcher(items, 4, [&](int& i) { seen.push_back(i); });
    // Ten items in steps of four: the third step is cut short at the end instead of wrapping
    // round, and the fourth begins at the front.
    for (const auto& expected : std::vector<std::vector<int>>{{0, 1, 2, 3}, {4, 5, 6, 7}, {8, 9}, {0, 1, 2, 3}}) {
        seen.clear();
        batcher.UpdateBatcher();
        EXPECT_EQ(seen, expected);
    }
    // The batcher now stands at index 4, past the end of the shortened list. The next update calls
    // nothing and only goes back to the start, and the one after it visits both items.
    items->resize(2);
    seen.clear();
    batcher.UpdateBatcher();
    EXPECT_TRUE(seen.empty());
    batcher.UpdateBatcher();
    EXPECT_THAT(seen, ElementsAre(0, 1));

    seen.clear();
    // A batch size below one counts as one, so that the batcher still moves on.
    BatcherCallback<int>(items, -3, [&](int& i) { seen.push_back(i); }).UpdateBatcher();
    EXPECT_THAT(seen, ElementsAre(0));
    EXPECT_THROW(BatcherCallback<int>(nullptr, 1, [](int&) {}), std::invalid_argument);
    EXPECT_THROW(BatcherCallback<int>(items, 1, {}), std::invalid_argument);
}

TEST(Batcher, SwitchesOffWhatIsFar)
{
    engine::World world;
    engine::SceneObject& target = world.Create("target");
    const auto items = std::make_shared<std::vector<engine::Ref<engine::SceneObject>>>();
    // The limit is 2 and an item exactly that far away is already switched off, while 1.9 stays
    // on. The third is 50 away in depth alone and stays on, so depth doesn't count.
    for (const engine::Vector3 place : {engine::Vector3{2, 0}, engine::Vector3{1.9f, 0}, engine::Vector3{0, 0, 50}}) {
        items->push_back(&world.Create("item"));
        items->back()->SetPosition(place);
    }
    // Empty entries have to be passed over.
    items->push_back(nullptr);
    BatcherDistanceCheck batcher(items, 10, &target, 2);
    const auto active = [&] {
        return std::vector{(*items)[0]->IsActive(), (*items)[1]->IsActive(), (*items)[2]->IsActive()};
    };
    batcher.UpdateBatcher();
    EXPECT_THAT(active(), ElementsAre(false, true, true));
    batcher.ForceBatcherState(false);
    EXPECT_THAT(active(), ElementsAre(false, false, false));
}

struct Letter {
    virtual ~Letter() = default;
    char letter = 0;
};
// Both an item and a node: the walk must go into it and give its letters instead of the word
// itself.
struct Word : Letter, IEnumNode<std::shared_ptr<Letter>> {
    std::vector<std::shared_ptr<Letter>> letters;
    void AddToEnumerator(UtilityEnum<std::shared_ptr<Letter>>& existing) override
    {
        existing.Add(std::make_unique<ListEnumerator<std::shared_ptr<Letter>>>(letters));
    }
};

TEST(UtilityEnum, GoesIntoNodes)
{
    const auto letter = [](char c) {
        auto made = std::make_shared<Letter>();
        made->letter = c;
        return made;
    };
    const auto word = std::make_shared<Word>();
    word->letters = {letter('b'), letter('c')};
    using List = ListEnumerator<std::shared_ptr<Letter>>;
    UtilityEnum<std::shared_ptr<Letter>> walk;
    walk.Add(std::make_unique<List>(std::vector<std::shared_ptr<Letter>>{letter('a'), word, letter('d')}));
    std::string seen;
    // The word stands between a and d, and its own letters have to come before the walk returns to
    // the outer list. Were the word given as an item, its zero character would show up in the
    // text.
    while (walk.MoveNext())
        seen += walk.Current()->letter;
    EXPECT_EQ(seen, "abcd");
}

TEST(ScriptableList, FindsAndRemoves)
{
    ScriptableList<int> list("numbers");
    for (const int i : {4, 5, 4})
        list.Add(i);
    EXPECT_TRUE(list.Remove(4));
    EXPECT_FALSE(list.Remove(9));
    // Only the first 4 was removed, so the order of the rest shows which one it was.
    EXPECT_THAT(list.items, ElementsAre(5, 4));
    EXPECT_EQ(list.FindIndexOf([](int i) { return i < 5; }), 1);
    EXPECT_EQ(list.Find([](int i) { return i > 5; }), 0);
}

}  // namespace
