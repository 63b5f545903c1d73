/*
 * Loads assets of several kinds through a small catalogue in a temporary folder and checks when
 * they arrive, who shares them and what is told when they are missing or broken. The fixture
 * writes the files, opens the folder, ties the loading to a world and collects log lines and
 * misses. A test usually starts a load, plays two frames and then looks at the result; LoadNow
 * needs no frame. Data assets may refer to each other by address, even in a circle, and are
 * enabled only when everything they refer to has been read.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/objects/World.h"
#include "engine/sound/SoundClip.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Names in the order in which the assets were enabled. The fixture empties it for each test, since
// it outlives them.
std::vector<std::string> enabled;

class Reward : public Asset {
public:
    int bones = 0;
    std::shared_ptr<const Sprite> icon;
    // The same list serves reading and writing, and its order is the order of the fields in the
    // written JSON.
    void Describe(Fields& f) override { f("bones", bones)("icon", icon); }
    void OnAssetEnabled() override { enabled.push_back(Name()); }
};

/// Refers to others of its kind, and they to it.
class Level final : public Reward {
public:
    std::shared_ptr<Level> next;
    std::vector<std::shared_ptr<Reward>> rewards;
    void Describe(Fields& f) override
    {
        // The fields of the base come first; without this call a level would have neither bones
        // nor an icon.
        Reward::Describe(f);
        f("next", next)("rewards", rewards);
    }
    void OnAssetEnabled() override
    {
        Reward::OnAssetEnabled();
        // Bones are 0 until an asset has been read, and the files of the levels and their rewards
        // give more than 0. So this fails if a level is enabled before the things it refers to are
        // filled in.
        EXPECT_TRUE(next && next->bones > 0);
        for (const auto& reward : rewards)
            EXPECT_GT(reward->bones, 0);
    }
};

// These names are what the catalogue gives as "type". "Oddity" is left out, so that an unknown
// class can be tested.
constexpr DataClass kClasses[] = {DataClass::Of<Reward>("Reward"), DataClass::Of<Level>("Level")};

struct AssetFiles : testing::Test {
    AssetFiles()
    {
        std::filesystem::create_directories(folder);
        Picture page(8, 4);
        page.At(5, 1)[0] = 200;
        page.WritePng(folder + "/page.png");
        std::ofstream(folder + "/broken.png") << "no picture";
        std::ofstream(folder + "/hello.txt") << "Woof";
        std::ofstream(folder + "/bone.json") << R"({"bones": 3, "icon": "Crate"})";
        std::ofstream(folder + "/ball.json") << R"({"bones": 5, "icon": null})";
        // A and B name each other as next and share the Bone, which tests circles and sharing at
        // once.
        std::ofstream(folder + "/a.json") << R"({"bones": 1, "next": "Levels/B", "rewards": ["Bone", "Ball"]})";
        std::ofstream(folder + "/b.json") << R"({"next": "Levels/A", "rewards": ["Bone"], "bones": 2})";
        // One value of the wrong type and one address that leads nowhere, in JSON that is
        // otherwise well formed; the next file breaks off in the middle.
        std::ofstream(folder + "/bad.json") << R"({"bones": "many", "icon": "Nowhere"})";
        std::ofstream(folder + "/torn.json") << R"({"bones": )";
        // Some entries fail on purpose: the page of Lost is no picture, none.ogg is never written,
        // Torn is cut off and Odd has an unknown type. Crate carries two labels, so searching for
        // both could find it twice.
        std::ofstream(folder + "/catalogue.json") << R"({"assets": [
            {"address": "pages/one", "kind": "texture", "file": "page.png", "labels": []},
            {"address": "pages/broken", "kind": "texture", "file": "broken.png", "labels": []},
            {"address": "Crate", "kind": "sprite", "name": "Crate", "page": "pages/one", "rect": [2, 1, 4, 2],
             "trim": [1, 0], "full": [6, 3], "density": 2, "pivot": [0.5, 0], "border": [1, 0, 1, 0], "labels": ["yard", "menu"]},
            {"address": "Lost", "kind": "sprite", "page": "pages/broken", "rect": [], "labels": ["menu"]},
            {"address": "icons", "kind": "atlas", "labels": ["yard"],
             "sprites": {"barky": {"page": "pages/one", "rect": [0, 0, 2, 2], "full": [2, 2], "density": 1}}},
            {"address": "hello", "kind": "text", "file": "hello.txt", "labels": ["menu"]},
            {"address": "sounds/none", "kind": "sound", "file": "none.ogg", "labels": []},
            {"address": "Bone", "kind": "data", "type": "Reward", "file": "bone.json", "labels": ["reward"]},
            {"address": "Ball", "kind": "data", "type": "Reward", "file": "ball.json", "labels": ["reward"]},
            {"address": "Bad", "kind": "data", "type": "Reward", "file": "bad.json", "labels": []},
            {"address": "Torn", "kind": "data", "type": "Reward", "file": "torn.json", "labels": []},
            {"address": "Odd", "kind": "data", "type": "Oddity", "file": "bone.json", "labels": []},
            {"address": "Levels/A", "kind": "data", "type": "Level", "file": "a.json", "labels": ["level"]},
            {"address": "Levels/B", "kind": "data", "type": "Level", "file": "b.json", "labels": ["level"]}
        ]})";
        Assets::Open(folder);
        Assets::SetDataClasses(kClasses);
        Assets::AddTo(world);
        Assets::RecordMisses(&misses);
        enabled.clear();
        Log::SetEcho(false);
        // Takes lines of every kind, so an empty log means that nothing at all was said.
        hook = Log::AddHook([this](const LogLine& line) { log += line.text + "\n"; });
    }
    ~AssetFiles() override
    {
        // The hook refers to this fixture and goes first. The catalogue is closed before its
        // folder is deleted.
        Log::RemoveHook(hook);
        Log::SetEcho(true);
        Assets::RecordMisses(nullptr);
        Assets::Open({});
        std::filesystem::remove_all(folder);
    }
    void Frame() { world.Frame(1.0 / 60); }

    const std::string folder = testing::TempDir() + "scrumble-assets";
    World world;
    std::vector<std::string> misses;
    std::string log;
    int hook = 0;
};

// The load is taken by value, so the waiting coroutine holds a handle of its own. The notes are
// only pointed to, so the coroutine mustn't run on after they are gone.
Task<void> Show(AssetLoad<Sprite> load, std::vector<std::string>* notes)
{
    const std::shared_ptr<Sprite> sprite = co_await load;
    notes->push_back("awaited " + (sprite ? sprite->name : "nothing"));
}

}  // namespace

TEST_F(AssetFiles, LoadOnALaterFrameOnceAndThenAtOnce)
{
    std::vector<std::string> notes;
    AssetLoad<Sprite> load = Assets::Load<Sprite>("Crate");
    // A copy stands for the same load: it compares equal, and releasing one releases both.
    const AssetLoad<Sprite> copy = load;
    Show(load, &notes);
    load.Then([&] { notes.push_back("called back"); });
    EXPECT_FALSE(load.IsDone());
    EXPECT_FALSE(Assets::FindLoaded<Sprite>("Crate"));
    Frame();
    Frame();
    // The callback comes before the waiting coroutine, although the coroutine asked first.
    EXPECT_THAT(notes, ElementsAre("called back", "awaited Crate"));
    EXPECT_TRUE(load.HasSucceeded());

    std::shared_ptr<Sprite> crate = load.Result();
    // Crate is 4 by 2 pixels of the page, while its full size of 6 by 3 includes the trimmed
    // edges.
    EXPECT_EQ(crate->pixels, Rect(2, 1, 4, 2));
    EXPECT_EQ(crate->full, Vector2(6, 3));
    EXPECT_EQ(crate->density, 2);
    EXPECT_EQ(crate->border.z, 1);
    EXPECT_EQ(crate->page->Width(), 8);

    // What is loaded already is done without a frame and gives the same object, yet it is a load
    // of its own, with its own handle to release.
    const AssetLoad<Sprite> again = Assets::Load<Sprite>("Crate");
    EXPECT_TRUE(again.IsDone());
    EXPECT_EQ(again.Result(), crate);
    EXPECT_FALSE(again == load);
    EXPECT_TRUE(copy == load);
    // The atlas lies on the same page as Crate, and the texture must be shared instead of read
    // twice.
    EXPECT_EQ(Assets::LoadNow<SpriteAtlas>("icons")->Find("barky")->page, crate->page);

    // Held by hand, it outlives its handles; after that it is gone.
    EXPECT_TRUE(load.Release());
    // The first release has already ended what both handles stood for, so the second one does
    // nothing and says so.
    EXPECT_FALSE(copy.Release());
    EXPECT_FALSE(load.IsValid());
    again.Release();
    EXPECT_EQ(Assets::FindLoaded<Sprite>("Crate"), crate);
    // This was the last hold on the sprite. The assets keep no strong reference of their own, so
    // it can't be found any more.
    crate = nullptr;
    EXPECT_FALSE(Assets::FindLoaded<Sprite>("Crate"));
}

TEST_F(AssetFiles, AreFoundByLabels)
{
    const auto addresses = [](const std::vector<AssetLocation>& found) {
        std::string all;
        for (const AssetLocation& location : found)
            all += location.address + " ";
        return all;
    };
    Assets::AddTemplate("bodies/Dog-x1", {"yard"}, [](SceneObject& dog) { dog.AddChild("Nose"); });
    // Crate has both labels and is listed once. The order is that of the catalogue, with the
    // template added by code at the end, whichever label is asked for first.
    EXPECT_EQ(addresses(Assets::Find({"yard", "menu"})), "Crate Lost icons hello bodies/Dog-x1 ");
    EXPECT_EQ(addresses(Assets::Find({"menu", "yard"})), "Crate Lost icons hello bodies/Dog-x1 ");
    EXPECT_TRUE(Assets::Find({"none"}).empty());
    EXPECT_TRUE(Assets::Exists("hello"));
    EXPECT_FALSE(Assets::Exists("hello/mob"));
    // Asking whether an address exists isn't a miss; only failed loads are recorded.
    EXPECT_TRUE(misses.empty());

    const AssetLocation level = Assets::Find({"level"}).front(), reward = Assets::Find({"reward"}).front();
    EXPECT_TRUE(Assets::IsA<Reward>(level));
    EXPECT_TRUE(Assets::IsA<Level>(level));
    // The kind is judged by the class in the catalogue: a level is also a reward, but not the
    // other way round.
    EXPECT_FALSE(Assets::IsA<Level>(reward));
    EXPECT_FALSE(Assets::IsA<Sprite>(reward));
    EXPECT_TRUE(Assets::IsA<Template>(Assets::Find({"yard"}).back()));

    const auto dog = Assets::LoadNow<Template>("bodies/Dog-x1");
    SceneObject& body = world.Spawn(*dog);
    // A spawned object is named after the last part of the address.
    EXPECT_EQ(body.Name(), "Dog-x1");
    EXPECT_TRUE(body.FindChild("Nose"));
}

TEST_F(AssetFiles, DataIsEnabledWhenAllOfItHasBeenRead)
{
    // Asks for the base class; the catalogue decides that a Level is made.
    const AssetLoad<Reward> load = Assets::Load<Reward>("Levels/A");
    Frame();
    Frame();
    const auto level = std::dynamic_pointer_cast<Level>(load.Result());
    ASSERT_TRUE(level);
    EXPECT_EQ(level->Name(), "A");
    // B leads back to the very same A and not to a second copy, and both levels share one Bone.
    EXPECT_EQ(level->next->next, level);
    ASSERT_EQ(level->rewards.size(), 2u);
    EXPECT_EQ(level->rewards[0], level->next->rewards[0]);
    EXPECT_EQ(level->rewards[0]->icon->name, "Crate");
    // Simple kinds first.
    EXPECT_THAT(enabled, ElementsAre("Bone", "Ball", "A", "B"));
    // A reference is written as the address of the asset, not as its content, so the line matches
    // what was read.
    EXPECT_EQ(WriteJson(*level->rewards[0], JsonLayout::OneLine), R"({"bones": 3, "icon": "Crate"})");
    EXPECT_EQ(log, "");
}

TEST_F(AssetFiles, MissingAndBrokenOnesAreNullAndTold)
{
    struct Case {
        const char* address;
        const char* told;
    };
    // Each address is loaded as a sprite, and each fails for a reason of its own: unknown, a
    // broken page, torn JSON, an unknown class, and a text that is no sprite. The second string is
    // what the log has to mention.
    for (const Case& c : {Case{"Nowhere", "Nowhere"}, Case{"Lost", "broken.png"}, Case{"Torn", "torn.json"},
                          Case{"Odd", "Oddity"}, Case{"hello", "another kind"}}) {
        SCOPED_TRACE(c.address);
        log.clear();
        misses.clear();
        const AssetLoad<Sprite> load = Assets::Load<Sprite>(c.address);
        // Even a hopeless load isn't done at once, so callers can rely on the answer coming in a
        // later frame.
        EXPECT_FALSE(load.IsDone());
        Frame();
        Frame();
        EXPECT_TRUE(load.IsDone());
        EXPECT_FALSE(load.HasSucceeded());
        EXPECT_FALSE(load.Result());
        EXPECT_THAT(log, HasSubstr(c.told));
        EXPECT_THAT(misses, testing::Contains(c.address));
    }
    EXPECT_FALSE(Assets::LoadNow<SoundClip>("sounds/none"));
    EXPECT_THAT(log, HasSubstr("none.ogg"));

    // A wrong value doesn't spoil the rest, and its place is told once.
    log.clear();
    const AssetLoad<Reward> bad = Assets::Load<Reward>("Bad");
    Frame();
    Frame();
    EXPECT_TRUE(bad.HasSucceeded());
    EXPECT_THAT(log, HasSubstr("bad.json: /bones"));
    EXPECT_THAT(log, HasSubstr("bad.json: /icon"));
    // Two wrong fields make two lines, one for each, though the load as a whole succeeds.
    EXPECT_EQ(std::count(log.begin(), log.end(), '\n'), 2);
    EXPECT_EQ(Assets::LoadNow<TextAsset>("hello")->text, "Woof");
}

TEST_F(AssetFiles, LoadsEndWithTheWorld)
{
    // The test ends with both loads under way. These notes are gone before the fixture's world is,
    // so the coroutine waiting in Show must be dropped with the world and not resumed.
    std::vector<std::string> notes;
    Show(Assets::Load<Sprite>("Crate"), &notes);
    Assets::Load<Reward>("Levels/A");
}
