/*
 * Drives AssetManager's loading through a small world, without a match. Assets and templates are
 * registered in memory, apart from one catalogue on disk that names a file which isn't there.
 * Tasks make progress as the world's frames run, so the tests either play a task to its end or
 * count frames themselves. The asset catalogue and the manager both keep static state, so what one
 * test leaves behind can reach the next.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/base/Log.h"
#include "engine/objects/World.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"

using namespace Scrumble;
using engine::Assets;
using testing::ElementsAre;

namespace {

struct AssetManagement : testing::Test {
    AssetManagement()
    {
        Assets::AddTo(world);
        manager = &world.Create("GameManager").Add<AssetManager>();
    }
    // The body runs before the members are destroyed, so the statics are reset while the world and
    // the manager still exist.
    ~AssetManagement() override { AssetManager::ResetStatics(); }

    // Registers a text asset under an address and returns it, so that a test can compare pointers
    // and not just names. The address is copied into the asset first, because the call to Add
    // moves it away.
    static std::shared_ptr<engine::TextAsset> AddText(std::string address, std::vector<std::string> labels = {})
    {
        auto asset = std::make_shared<engine::TextAsset>();
        asset->SetAddress(address);
        Assets::Add(std::move(address), std::move(labels), asset);
        return asset;
    }
    // Runs frames until the task is done, at most 100 of 0.02 seconds, or 2 seconds of world time.
    // A task that hangs fails the test instead of blocking it.
    void Play(Task<void> task)
    {
        for (int i = 0; i < 100 && !task.IsDone(); ++i)
            world.Frame(0.02);
        EXPECT_TRUE(task.IsDone());
    }

    World world;
    Ref<AssetManager> manager;
};

using engine::TextAsset;

}  // namespace

TEST_F(AssetManagement, PrefersTheTwinForPhones)
{
    AddText("uimain");
    const auto twin = AddText("uimain/mob");
    AddText("backup");
    std::vector<std::shared_ptr<TextAsset>> found;
    std::vector<std::string> order;
    // The captures live in this lambda, not in the coroutine, so it has to outlive the tasks it
    // starts. The strings are taken by value because the task goes on after the call's arguments
    // are gone.
    const auto load = [&](std::string address, std::string backup) -> Task<void> {
        const AssetManager::Callback<TextAsset> note = [&](auto) { order.push_back("callback"); };
        found.push_back(co_await AssetManager::LoadAssetAsync<TextAsset>(address, note, backup));
        order.push_back("awaiter");
    };
    Play(load("uimain", ""));
    Play(load("uimain/mob", ""));
    // Backups are parted by "||" and tried in turn: "neither" isn't there, so "backup" is what
    // comes.
    Play(load("nowhere", "neither||backup"));
    // No address and no backup still completes, with null, and still calls back.
    Play(load("", ""));
    ASSERT_EQ(found.size(), 4u);
    EXPECT_EQ(found[0], twin);
    // Asking for the twin by its own name gives the twin itself.
    EXPECT_EQ(found[1], twin);
    EXPECT_EQ(found[2]->Name(), "backup");
    EXPECT_EQ(found[3], nullptr);
    EXPECT_THAT(
        order, ElementsAre("callback", "awaiter", "callback", "awaiter", "callback", "awaiter", "callback", "awaiter"));
}

TEST_F(AssetManagement, TouchesNothingOfThoseWhoHaveGone)
{
    AddText("text");
    SceneObject& panel = world.Create("Panel");
    int called = 0;
    const AssetManager::Callback<TextAsset> count = [&](auto) { ++called; };
    AssetManager::LoadAssetAsync<TextAsset>("text", &panel, count);
    // The owner goes before a frame has run, while the load is still under way; its callback must
    // then be dropped.
    panel.Destroy();
    world.Frame(0.02);
    world.Frame(0.02);
    EXPECT_EQ(called, 0);
    // The dropped callback didn't stop the load, so this one is answered inside the call, with no
    // frame between.
    AssetManager::LoadAssetAsync<TextAsset>("text", manager, count);
    EXPECT_EQ(called, 1) << "what is loaded comes at once";
}

TEST_F(AssetManagement, RemembersWhatCantBeRead)
{
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "scrumble-torn-assets";
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "catalogue.json")
        << R"({"assets": [{"address": "torn", "kind": "text", "file": "gone.txt", "labels": []}]})";
    Assets::Open(folder.string());
    const auto spare = AddText("spare");

    std::vector<std::shared_ptr<TextAsset>> told;
    const AssetManager::Callback<TextAsset> note = [&](auto asset) { told.push_back(asset); };
    const auto first = AssetManager::LoadAssetAsync<TextAsset>("torn", note, "spare");
    // Even a read that is bound to fail isn't settled within the call.
    EXPECT_FALSE(first.IsDone());
    for (int i = 0; i < 5; ++i)
        world.Frame(0.02);
    ASSERT_TRUE(first.IsDone());
    EXPECT_EQ(first.Result(), spare);
    // The callback hears what became of the address itself, null, while the task's result is the
    // backup.
    EXPECT_THAT(told, ElementsAre(nullptr)) << "the spare one is for those who wait";
    // No backup this time, so the remembered failure shows as a null result, without a frame being
    // run.
    const auto second = AssetManager::LoadAssetAsync<TextAsset>("torn");
    ASSERT_TRUE(second.IsDone()) << "nobody waits for it twice";
    EXPECT_FALSE(second.Result());

    Assets::Open({});
    std::filesystem::remove_all(folder);
}

TEST_F(AssetManagement, TellsWhenANameIsTakenTwice)
{
    // Names are compared by their last part: two folders each hold a Bone and clash, while Rock is
    // there once and brings no error.
    for (const char* address : {"entities/prefabs/Rock", "entities/prefabs/Bone", "shops/Bone"})
        Assets::AddTemplate(address, {"preloadMatch"}, [](SceneObject&) {});
    std::vector<std::string> errors;
    const int hook = engine::Log::AddHook([&](const engine::LogLine& line) {
        if (line.kind == engine::LogKind::Error)
            errors.push_back(line.text);
    });
    Play(AssetManager::PreloadMatch());
    EXPECT_THAT(errors, ElementsAre(testing::HasSubstr("\"Bone\"")));
    // The hook writes to a local vector, so it has to go before the test returns. The check above
    // is a non-fatal one, which lets this line be reached.
    engine::Log::RemoveHook(hook);
}

TEST_F(AssetManagement, FindsTheBodyOfACard)
{
    // Two bodies in one group, so finding K shows that the card's own name decides and not just
    // its group.
    for (const char* address : {"entities/dogs/group1/prefabs/K", "entities/dogs/group1/prefabs/A"})
        Assets::AddTemplate(address, {"group1"}, [](SceneObject&) {});
    Assets::AddTemplate("entities/prefabs/Rock", {"preloadMatch"}, [](SceneObject&) {});
    const CardDataPtr king = std::make_shared<CardData>(1, "", "Dog-xK");
    const CardDataPtr rock = std::make_shared<CardData>(2, "discipline_rock", "Rock");

    Play(manager->Initialise());
    EXPECT_TRUE(AssetManager::Initialised());
    // Initialising alone loads no group: "Dog-xK" finds its body only once group1 is in.
    EXPECT_FALSE(AssetManager::TryGetYardPrefab(*king));
    Play(AssetManager::PreloadMatch());
    EXPECT_TRUE(AssetManager::TryGetYardPrefab(*rock));
    Play(AssetManager::LoadEntityGroup("group1"));
    ASSERT_TRUE(AssetManager::TryGetYardPrefab(*king));
    EXPECT_EQ(AssetManager::TryGetYardPrefab(*king)->Name(), "K");
    // The table is keyed by the full address, though cards are matched by the short name K.
    EXPECT_TRUE(manager->YardPrefabs.contains("entities/dogs/group1/prefabs/K"));

    Play(AssetManager::UnloadEntityGroup("group1"));
    EXPECT_FALSE(AssetManager::TryGetYardPrefab(*king));
    // Rock came in through the preloadMatch label, so unloading group1 must leave it alone.
    EXPECT_TRUE(AssetManager::TryGetYardPrefab(*rock));
}
