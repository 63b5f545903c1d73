#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Assets.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "game/Engine.h"

namespace Scrumble {

class ICardEntity;

/// All content comes through here: pictures, atlases, templates, animations, texts and data, by address.
///
///     AssetManager::LoadAssetAsync<Sprite>(address, this, [this](SpritePtr picture) { image->sprite = picture; });
///     const SpritePtr picture = co_await AssetManager::LoadAssetAsync<Sprite>(address);
///
/// What is in the cache comes at once, anything else on a later frame. Nothing is found: null, and from then on at
/// once. An address with the ending "/mob" is preferred to the one without. After the first address come the backups,
/// parted by "|". What was loaded stays until `UnloadEntityGroup` or the end of the game.
class AssetManager final : public Component {
public:
    template <class T>
    using Callback = std::function<void(std::shared_ptr<T>)>;

    /// The callback comes before those who await the result.
    template <class T>
    static Task<std::shared_ptr<T>> LoadAssetAsync(std::string address, Callback<T> onComplete = {},
                                                   std::string backup = {}, bool debug = false)
    {
        std::function<void(const AnyAsset&)> tell;
        if (onComplete)
            tell = [onComplete = std::move(onComplete)](const AnyAsset& asset) { onComplete(asset.As<T>()); };
        const AnyAsset asset =
            co_await Load(std::move(address), Kind::Of<T>(), std::move(tell), std::move(backup), debug);
        co_return asset.template As<T>();
    }
    /// The callback is left out once the owner is gone.
    template <class T>
    static Task<std::shared_ptr<T>> LoadAssetAsync(std::string address, Ref<engine::Tracked> owner,
                                                   Callback<T> onComplete, std::string backup = {})
    {
        Callback<T> tell = [owner = std::move(owner), onComplete = std::move(onComplete)](std::shared_ptr<T> asset) {
            if (owner && !owner->IsDestroyed())
                onComplete(std::move(asset));
        };
        return LoadAssetAsync<T>(std::move(address), std::move(tell), std::move(backup));
    }
    /// All assets of this kind with any of the labels, in a fixed order. Those that can't be loaded are left out.
    template <class T>
    static Task<std::vector<std::shared_ptr<T>>> LoadAssetsAsync(std::vector<std::string> labels,
                                                                 Callback<T> onAssetLoaded = {})
    {
        std::vector<Task<std::shared_ptr<T>>> loads;
        for (const engine::AssetLocation& location : engine::Assets::Find(labels))
            if (engine::Assets::IsA<T>(location))
                loads.push_back(LoadAssetAsync<T>(location.address, onAssetLoaded));
        std::vector<std::shared_ptr<T>> assets;
        for (const Task<std::shared_ptr<T>>& load : loads)
            if (std::shared_ptr<T> asset = co_await load)
                assets.push_back(std::move(asset));
        co_return assets;
    }
    /// From the cache only, by the address or by the name of a preloaded asset; null if it isn't there or is something
    /// else.
    template <class T>
    static std::shared_ptr<T> TryGetLoadedAsset(std::string_view id)
    {
        const auto found = Cache().find(id);
        return found == Cache().end() ? nullptr : found->second.template As<T>();
    }

    /// Lets go of one that was loaded here. It stays in the cache. False, with an error in the log, if it was no such
    /// one.
    template <class T>
    static bool UnloadAsset(const std::shared_ptr<T>& asset)
    {
        return Unload(asset.get());
    }

    /// Gets pictures ready while the game goes on, a little in each frame, so that nobody feels how they are drawn for
    /// the first time.
    static Task<void> PreparePictures(std::vector<std::string> addresses);
    static Task<void> PreparePicture(SpritePtr sprite);
    /// The same for the usual letters.
    static Task<void> PrepareLetters();

    /// Loads what the whole game needs. Once done, it does nothing any more.
    Task<void> Initialise();
    static bool Initialised() { return instance_ && instance_->initialised_; }
    static AssetManager* Instance() { return instance_.Get(); }

    /// Loads what every match needs.
    static Task<void> PreloadMatch();
    /// The bodies and animations of one set of dogs: "group1" or "group2".
    static Task<void> LoadEntityGroup(std::string group);
    static Task<void> UnloadEntityGroup(std::string group);

    /// The body that a card becomes in the yard, or null.
    static std::shared_ptr<Template> TryGetYardPrefab(const ICardEntity& entity);
    /// The picture of a button of a gamepad, or empty.
    static SpritePtr TryGetGlyph(std::string_view id);

    /// Forgets everything that was loaded.
    static void Dispose();
    static void ResetStatics();

    std::shared_ptr<engine::SpriteAtlas> glyphAtlas;
    int LoadCompletion = 0;  ///< in percent; shown while the game starts
    /// The bodies to choose from now, by address.
    std::map<std::string, std::shared_ptr<Template>, std::less<>> YardPrefabs;

private:
    using AnyAsset = engine::AnyAsset;

    /// What has to be known of a class of assets.
    struct Kind {
        const std::type_info* type;
        Task<AnyAsset> (*load)(std::string address);
        bool (*fits)(const AnyAsset& asset);

        template <class T>
        static Kind Of()
        {
            return {&typeid(T), &Fetch<T>, [](const AnyAsset& asset) { return asset.As<T>() != nullptr; }};
        }
    };
    template <class T>
    static Task<AnyAsset> Fetch(std::string address)
    {
        const engine::AssetLoad<T> load = engine::Assets::Load<T>(address);
        Handles()[std::move(address)] = load;
        const std::shared_ptr<T> asset = co_await load;
        co_return AnyAsset(asset);
    }

    static Task<AnyAsset> Load(std::string address, Kind kind, std::function<void(const AnyAsset&)> onComplete,
                               std::string backup, bool debug);
    static bool Unload(const void* asset);
    static Task<void> Preload(const char* who, std::string label);
    template <class T>
    static Task<int> LoadByName(std::string label);
    static int EnterByName(const std::string& name, const AnyAsset& asset);

    static std::map<std::string, AnyAsset, std::less<>>& Cache();
    static std::map<std::string, engine::AssetHandle, std::less<>>& Handles();

    void OnDestroy() override;

    static inline Ref<AssetManager> instance_;
    bool initialised_ = false;
};

}  // namespace Scrumble
