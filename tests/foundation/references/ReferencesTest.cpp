/*
 * Pins down how links to interfaces, lists of them, values of one's own or shared, libraries
 * within libraries and asset paths behave at their edges. The tests build small objects, change
 * one side and read the other, so that sharing, identity and removal show. Links and lists compare
 * by object and not by content, and a component that is being destroyed counts as gone before its
 * link gives it up.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/objects/World.h"
#include "foundation/files/AssetPath.h"
#include "foundation/references/ID.h"
#include "foundation/references/InterfaceExtensions.h"
#include "foundation/references/Library.h"
#include "foundation/references/RefValue.h"

namespace {

using namespace Tamsel;
using testing::ElementsAre;

struct IBarks : ISerializableInterface {
    virtual int Volume() const = 0;
};
// A plain object kept by a shared pointer, as opposed to Dog, which belongs to the world. It lacks
// IID, so a cast to that has to fail.
struct Toy : IBarks {
    explicit Toy(int volume) : volume(volume) {}
    int Volume() const override { return volume; }
    int volume;
};
class Dog : public engine::Component, public IBarks, public IID {
public:
    int Volume() const override { return 9; }
    std::string ID() const override { return "palette/blue"; }
};

TEST(InterfaceReferences, KnowWhenTheirObjectHasGone)
{
    engine::World world;
    engine::SceneObject& object = world.Create("dog");
    Dog& dog = object.Add<Dog>();
    const SerInt<IBarks> link(&dog), owned(std::make_shared<Toy>(1)), empty;

    EXPECT_EQ(link->Volume(), 9);
    // IID is another base of Dog than IBarks, so the result is compared with the address of that
    // base.
    EXPECT_EQ(InterfaceExtensions::IsDefinedAs<IID>(link), static_cast<IID*>(&dog));
    EXPECT_EQ(InterfaceExtensions::IsDefinedAs<IID>(owned), nullptr);
    EXPECT_TRUE(InterfaceExtensions::IsNotNull(owned));
    EXPECT_TRUE(InterfaceExtensions::IsNull(empty));

    // Destroy leaves the component in place until the next frame. In between the link is still
    // defined, while IsNull and IsDefinedAs treat it as gone already.
    dog.Destroy();
    EXPECT_TRUE(link.IsDefined()) << "it still answers";
    EXPECT_TRUE(InterfaceExtensions::IsNull(link)) << "but counts as gone";
    EXPECT_EQ(InterfaceExtensions::IsDefinedAs<IID>(link), nullptr);
    world.Frame(0.02);
    EXPECT_FALSE(link.IsDefined());
}

TEST(InterfaceReferences, FindPartsOfAnId)
{
    engine::World world;
    const Dog& dog = world.Create("dog").Add<Dog>();
    int index = 0;
    EXPECT_TRUE(IDExtensions::IDContains(dog, 0, "blue", index));
    // "palette/" has eight characters, so "blue" begins at 8. A failed search overwrites the index
    // with -1.
    EXPECT_EQ(index, 8);
    EXPECT_FALSE(IDExtensions::IDContains(dog, 0, "red", index));
    EXPECT_EQ(index, -1);
}

TEST(SerList, CountsEmptyPlacesAndLeavesThemOutOfWalks)
{
    const auto a = std::make_shared<Toy>(1), b = std::make_shared<Toy>(2);
    SerList<IBarks> list{a, b};
    // The places are now a, empty, b. A walk gives 1, 2, but ToArray and IndexOf count the gap, so
    // b is at 2.
    list.Insert(1, nullptr);
    std::vector<int> volumes;
    for (const IBarks& item : list)
        volumes.push_back(item.Volume());
    EXPECT_THAT(volumes, ElementsAre(1, 2));
    EXPECT_THAT(list.ToArray(), ElementsAre(a.get(), nullptr, b.get()));
    EXPECT_TRUE(list.Contains(nullptr));
    EXPECT_EQ(list.IndexOf(b.get()), 2);
    EXPECT_EQ(list.IndexOf(std::make_shared<Toy>(1).get()), -1) << "equal isn't the same";
    EXPECT_TRUE(list.Remove(a.get()));
    EXPECT_FALSE(list.Remove(a.get()));
    // With a gone, the gap and b remain, so 2 is just past the end.
    EXPECT_THROW(list[2], std::out_of_range);
    EXPECT_THROW(list.RemoveAt(-1), std::out_of_range);
}

TEST(RefValue, IsItsOwnOrShared)
{
    const auto shared = std::make_shared<RefObjectFloat>("volume", 0.5f);
    // A copy of a value that refers to something refers to the same object, so what first writes,
    // second reads.
    RefValue<float> own, first{SerInt<ISerializedRef<float>>(shared)}, second = first;
    EXPECT_EQ(own, 0.0f);
    first.SetValue(0.75f);
    EXPECT_EQ(second, 0.75f);
    own.SetValue(SerInt<ISerializedRef<float>>(shared));
    EXPECT_EQ(own, 0.75f);
    // A plain number ends the sharing: own is Raw again and the shared object keeps 0.75.
    own = 3.0f;
    EXPECT_EQ(own.Mode(), RefMode::Raw);
    EXPECT_EQ(second, 0.75f);

    RefValue<float> missing{SerInt<ISerializedRef<float>>()};
    // Writing through an empty link is tolerated, reading from it throws.
    missing.SetValue(1.0f);
    EXPECT_THROW(missing.Value(), std::logic_error);
}

TEST(Library, SearchesTheLibrariesAmongItsItems)
{
    const auto item = [](const char* key, int value) { return std::make_shared<LibraryItem<int>>(key, value); };
    IndexLibrary inner("inner", 50), outer("outer");
    inner.AddItem(item("b", 2));
    inner.AddItem(item("zero", 0));
    const auto a = item("a", 1);
    outer.AddItem(a);
    // The inner library is handed over by address. It is declared before outer and so outlives it.
    outer.AddItem(&inner);
    outer.AddItem(item("zero", 4));
    outer.AddItem(item("a", 5));

    // The earlier of two equal keys wins, as 1 for "a", but the inner "zero" with its value 0
    // doesn't hide the later 4. An unknown key gives 0.
    for (const auto& [key, value] :
         std::map<std::string, int>{{"a", 1}, {"b", 2}, {"zero", 4}, {"inner", 50}, {"x", 0}})
        EXPECT_EQ(outer[key], value) << key;
    std::vector<std::string> keys;
    std::vector<int> values;
    outer.Keys(keys);
    outer.Values(values);
    // The inner items stand where their library was added, and the key of the library itself isn't
    // among them.
    EXPECT_THAT(keys, ElementsAre("a", "b", "zero", "zero", "a"));
    EXPECT_THAT(values, ElementsAre(1, 2, 0, 4, 5));

    // Another item with the same key and value removes nothing; it has to be the same object.
    outer.RemoveItem(item("a", 1).get());
    EXPECT_EQ(outer.items.Count(), 4);
    outer.RemoveItem(a.get());
    EXPECT_EQ(outer["a"], 5);
}

TEST(AssetPath, HasParts)
{
    struct Case {
        const char *path, *name, *extension, *directory, *subAssets;
    };
    // A dot in a directory doesn't begin an extension: "a.b/dog" has none.
    const Case cases[] = {
        {"Data/Cards/dog.json", "dog", ".json", "Data/Cards", "Data/Cards/dog"},
        {"dog", "dog", "", "", "dog"},
        {"a.b/dog", "dog", "", "a.b", "a.b/dog"},
        {"", "", "", "", ""},
    };
    for (const Case& c : cases) {
        const AssetPath path = c.path;
        EXPECT_EQ(path.Name(), c.name);
        EXPECT_EQ(path.Extension(), c.extension);
        EXPECT_EQ(path.Directory(), c.directory);
        EXPECT_EQ(path.SubAssetDirectory(), c.subAssets);
    }
    AssetPath path = "a/foo/foo.json";
    // The directory that bears the name of the file is renamed with it. The new name contains the
    // old one, so replacing twice would show.
    path.SetName("barfoo");
    EXPECT_EQ(path.path, "a/barfoo/barfoo.json");
    EXPECT_EQ(path.ChangeDirectory("").ChangeDirectory("b").path, "b/barfoo.json");
    EXPECT_EQ(AssetPath::Join({"a", "", "b/", "c"}).path, "a/b/c");
}

}  // namespace
