/*
 * Loads assets by address and keeps them in two static tables: the cache, which holds the assets
 * by address and by name, and the handles, which hold the engine's loads. A request goes through
 * `Load`, which asks the cache, picks an address that exists, fetches it and stores the result.
 * Preloading enters the assets under their own names as well, so that `TryGetLoadedAsset` finds
 * them without waiting. The tables are shared by all managers, while the list of yard prefabs
 * belongs to the current one, and `Dispose` empties both tables.
 */
#include "game/catalogue/AssetManager.h"

#include <fmt/core.h>

#include "engine/animation/AnimationSet.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/base/TypeName.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/objects/World.h"
#include "engine/text/Font.h"
#include "foundation/helpers/LowerCase.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/Tooltips.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"

namespace Scrumble {

using Tamsel::LowerCase;

namespace {

constexpr const char* kMobileAssetSuffix = "/mob";

/// The first of some addresses, parted by "|", that there is. Empty when there is none.
std::string Resolve(const std::string& addresses)
{
    // For "dog|cat" the order is "dog/mob", "dog", "cat/mob", "cat". The first piece ends at 3, so
    // the next begins at 4; the second ends at 7, which puts `from` at 8 and ends the loop.
    for (std::size_t from = 0; from < addresses.size();) {
        const std::size_t end = std::min(addresses.find('|', from), addresses.size());
        const std::string address = addresses.substr(from, end - from);
        from = end + 1;
        if (address.empty())
            continue;
        // An address that already has the ending doesn't get a second one.
        if (const std::string twin = address + kMobileAssetSuffix;
            address.find(kMobileAssetSuffix) == std::string::npos && engine::Assets::Exists(twin))
            return twin;
        if (engine::Assets::Exists(address))
            return address;
    }
    return {};
}

double began = 0, ended = 0;  // of the start of the game

/// For the log: seconds since the game began to start. Once it has started they stand still.
double Elapsed()
{
    // While the game starts, `ended` isn't above `began` and the clock runs. With 10 and 14 the
    // result stays 4.
    return (ended > began ? ended : engine::Time::Real()) - began;
}

int ElapsedSeconds()
{
    return int(Elapsed()) % 60;
}

const std::string& NameOf(const Sprite& sprite)
{
    return sprite.name;
}

const std::string& NameOf(const engine::Tracked& asset)
{
    return asset.Name();
}

}  // namespace

std::map<std::string, engine::AnyAsset, std::less<>>& AssetManager::Cache()
{
    static std::map<std::string, AnyAsset, std::less<>> cache;
    return cache;
}

std::map<std::string, engine::AssetHandle, std::less<>>& AssetManager::Handles()
{
    static std::map<std::string, engine::AssetHandle, std::less<>> handles;
    return handles;
}

Task<engine::AnyAsset> AssetManager::Load(std::string address, Kind kind,
                                          std::function<void(const AnyAsset&)> onComplete, std::string backup,
                                          bool debug)
{
    AnyAsset asset;
    if (const auto cached = Cache().find(address); cached != Cache().end()) {
        asset = cached->second;
        // A null in the cache is no error, only an asset of another class is. Either way the
        // caller gets null.
        if (asset && !kind.fits(asset)) {
            Log::Error(fmt::format("AssetManager: \"{}\" is no {}", address, engine::TypeName(*kind.type)));
            asset = {};
        }
    } else if (!address.empty()) {  // who asks for nothing wants no backup either
        double mark = Elapsed();
        const auto note = [&](const std::string& about, const char* step) {
            if (debug)
                Log::Info(fmt::format("AssetManager.LoadAssetAsync address {} - {} - timer: {} ({:.0f}ms)", about, step,
                                      ElapsedSeconds(), (Elapsed() - mark) * 1000));
            mark = Elapsed();
        };
        if (debug)
            Log::Info(fmt::format("AssetManager.LoadAssetAsync address {} - starting address resolve - timer {}",
                                  address, ElapsedSeconds()));
        // The backups simply become further choices. Without any, the text ends in "|", where
        // `Resolve` stops.
        const std::string resolved = Resolve(address + "|" + backup);
        note(resolved, "completed address resolve");
        if (resolved.empty()) {
            engine::Assets::LoadNow<engine::TextAsset>(address);  // in vain, but the loader notes what is missing
        } else {
            note(resolved, "starting load");
            asset = co_await kind.load(resolved);
            Cache()[resolved] = asset;
            // A second key in lower case, for those who look it up that way.
            Cache()[LowerCase(resolved)] = asset;
            note(resolved, "completed load");
        }
        if (!asset && !resolved.empty() && !backup.empty()) {
            // It is there but can't be read. Only who waits for the result gets the backup.
            if (onComplete)
                onComplete(asset);
            // No backup is handed on, so this goes one level deep at most.
            co_return co_await Load(backup, kind, {}, {}, false);
        }
    }
    if (onComplete)
        onComplete(asset);
    co_return asset;
}

// Handles are kept by address, so the address is first found from the pointer. Only the handle is
// released; its entry and the cache stay as they are.
bool AssetManager::Unload(const void* asset)
{
    const std::string address = engine::AddressOfAsset(asset);
    const auto handle = Handles().find(address);
    if (handle != Handles().end() && handle->second.Release())
        return true;
    Log::Error(fmt::format("AssetManager: \"{}\" can't be unloaded, since it isn't loaded", address));
    return false;
}

Task<void> AssetManager::Initialise()
{
    if (initialised_)
        co_return;
    instance_ = this;
    // The tables are static and may still hold what an earlier manager loaded.
    Dispose();
    Log::Info("AssetManager.BeginInitialisation");
    began = engine::Time::Real();
    co_await Preload("AssetManager.PreloadGame", "preloadAsset");
    Tooltips::PreloadTooltipAtlas();
    // Set only after the preload has been awaited, so `Initialised()` can't be true halfway
    // through.
    initialised_ = true;
    ended = engine::Time::Real();
    Log::Info(fmt::format("AssetManager.EndInitialisation - finished in {} seconds", ElapsedSeconds()));
}

Task<void> AssetManager::PreparePictures(std::vector<std::string> addresses)
{
    std::vector<Task<std::shared_ptr<Sprite>>> loads;
    // All loads are asked for before the first is awaited, so they needn't queue behind each
    // other. The pictures are then prepared in the order given.
    for (std::string& address : addresses)
        loads.push_back(LoadAssetAsync<Sprite>(std::move(address)));
    for (const auto& load : loads)
        co_await PreparePicture(co_await load);
}

Task<void> AssetManager::PreparePicture(SpritePtr sprite)
{
    if (!sprite || !sprite->page)
        co_return;
    constexpr int kSmall = 512 * 1024;  // pixels that nobody feels all at once
    const engine::Texture& page = *sprite->page;
    // `Prepare` is called until it reports that the page is ready. A page of 1024 × 512 is just
    // within the limit and goes on in the same frame; one of 1024 × 1024 gives up the frame after
    // each unfinished call, as does any page still being read.
    while (!page.Prepare())
        if (page.IsBeingRead() || page.Width() * page.Height() > kSmall)
            co_await engine::NextFrame();
}

Task<void> AssetManager::PrepareLetters()
{
    if (!engine::Texture::CanBeDrawn())
        co_return;
    constexpr std::string_view kLetters = "etaoinshrdlucmfwypvbgkjqxz0123456789.,:!?'+-()ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    constexpr std::size_t kAtOnce = 4;
    // The 72 letters go in groups of 4, which makes 18 frames for each font. A font that can't be
    // loaded is left out.
    for (const char* address : {"fonts/title", "fonts/text"})
        if (const auto font = engine::Assets::LoadNow<engine::Font>(address))
            for (std::size_t i = 0; i < kLetters.size(); i += kAtOnce) {
                font->Prepare(kLetters.substr(i, kAtOnce));
                co_await engine::NextFrame();
            }
}

Task<void> AssetManager::PreloadMatch()
{
    co_await Preload("AssetManager.PreloadMatch", "preloadMatch");
    // Fetched after the wait, as the manager may have gone meanwhile. What was loaded is in the
    // cache all the same.
    AssetManager* manager = Instance();
    if (!manager)
        co_return;
    manager->YardPrefabs.clear();
    for (const auto& [address, asset] : Cache())
        if (address.find("entities/prefabs/") != std::string::npos)
            if (std::shared_ptr<Template> prefab = asset.As<Template>())
                manager->YardPrefabs[address] = std::move(prefab);
}

// Counts the names that were newly entered, not the assets loaded.
template <class T>
Task<int> AssetManager::LoadByName(std::string label)
{
    const std::vector<std::string> labels{label};
    const std::vector<std::shared_ptr<T>> assets = co_await LoadAssetsAsync<T>(labels);
    int count = 0;
    for (const std::shared_ptr<T>& asset : assets)
        count += EnterByName(NameOf(*asset), asset);
    co_return count;
}

int AssetManager::EnterByName(const std::string& name, const AnyAsset& asset)
{
    if (name.empty())
        return 0;
    // `emplace` leaves an existing entry alone, so the first asset keeps the name. Meeting the
    // same asset again is normal, for instance when its name equals its address; only a different
    // one is worth an error.
    if (const auto [known, isNew] = Cache().emplace(name, asset); !isNew) {
        if (known->second.Address() != asset.Address())
            Log::Error(fmt::format("AssetManager: two preloaded assets are called \"{}\"; only one is found", name));
        return 0;
    }
    Cache()[LowerCase(name)] = asset;
    return 1;
}

Task<void> AssetManager::Preload(const char* who, std::string label)
{
    Log::Info(fmt::format("{} - Starting preload", who));
    // One kind after the other, each awaited: whoever comes first keeps a shared name, so atlases
    // win over sprites, and sprites over templates.
    const int atlases = co_await LoadByName<engine::SpriteAtlas>(label);
    const int sprites = co_await LoadByName<Sprite>(label);
    const int prefabs = co_await LoadByName<Template>(label);
    const int others = co_await LoadByName<engine::AnimationSet>(label);
    Log::Info(fmt::format("{} - Completed preload:\n{} prefabs, {} sprites, {} atlases, {} others", who, prefabs,
                          sprites, atlases, others));
}

Task<void> AssetManager::LoadEntityGroup(std::string group)
{
    const std::vector<std::string> labels{group};
    co_await LoadAssetsAsync<Template>(labels);
    co_await LoadAssetsAsync<engine::AnimationSet>(labels);
    // The pages of the first card and the first dog. They get ready behind the cover, and the run doesn't wait for
    // them: it has to play out the same on every machine.
    const std::string dogs = "entities/dogs/" + group;
    PreparePictures({dogs + "/card/A", dogs + "/yard/A/parts/body"});
    AssetManager* manager = Instance();
    if (!manager)
        co_return;
    // The cache also holds the group's animations and pictures; `As` gives null for those, and
    // they are skipped.
    for (const auto& [address, asset] : Cache())
        if (address.find(group) != std::string::npos)
            if (std::shared_ptr<Template> prefab = asset.As<Template>())
                manager->YardPrefabs[address] = std::move(prefab);
}

Task<void> AssetManager::UnloadEntityGroup(std::string group)
{
    if (AssetManager* manager = Instance())
        std::erase_if(manager->YardPrefabs,
                      [&](const auto& entry) { return entry.first.find(group) != std::string::npos; });
    // The handle and both cache keys have to go, like the yard prefabs above, since each would
    // keep the asset. Locations without a handle weren't loaded here.
    for (const engine::AssetLocation& location : engine::Assets::Find({group})) {
        const auto handle = Handles().find(location.address);
        if (handle == Handles().end())
            continue;
        handle->second.Release();
        Handles().erase(handle);
        Cache().erase(location.address);
        Cache().erase(LowerCase(location.address));
    }
    // Nothing is awaited; this statement is what makes the function a coroutine.
    co_return;
}

// Looks only in the cache, so the group has to be loaded beforehand. Sizes 1 to 13 count as dogs.
// Without a player, a dog of size 3 with the image "A" gives "entities/dogs/group1/prefabs/A",
// while size 14 with the base prefab "B" gives "entities/prefabs/B". Size 0 goes by its image too,
// but in the folder "entities".
std::shared_ptr<Template> AssetManager::TryGetYardPrefab(const ICardEntity& entity)
{
    if (!Instance()) {
        Log::Error("YardPrefabs dictionary is null!");
        return nullptr;
    }
    const CardDataPtr card = entity.EntityData();
    if (!card)
        return nullptr;
    // The namespace has to be named, because the class's own `Instance` hides the other one.
    const Player* player = Scrumble::Instance().Player();
    const int size = entity.SizeInternal();
    const bool isDog = size > 0 && size < 14;
    const std::string folder = player ? player->GetEntityPrefix(entity) : isDog ? "entities/dogs/group1" : "entities";
    const std::string key = isDog || size == 0 ? card->Image() : card->BaseDogPrefab();
    return TryGetLoadedAsset<Template>(folder + "/prefabs/" + key);
}

SpritePtr AssetManager::TryGetGlyph(std::string_view id)
{
    const AssetManager* manager = Instance();
    return manager && manager->glyphAtlas ? manager->glyphAtlas->Find(id) : nullptr;
}

void AssetManager::Dispose()
{
    Cache().clear();
    // Assets that somebody still holds by a shared pointer outlive this.
    for (auto& [address, handle] : Handles())
        handle.Release();
    Handles().clear();
}

void AssetManager::ResetStatics()
{
    Dispose();
    instance_ = nullptr;
    began = ended = 0;
    Tooltips::Initialize();
    Constants::Traits::Initialize();
}

void AssetManager::OnDestroy()
{
    // If a newer manager has taken over, the tables are in its use and must stay.
    if (instance_ == this)
        Dispose();
}

}  // namespace Scrumble
