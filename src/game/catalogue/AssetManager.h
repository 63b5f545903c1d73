#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "game/Engine.h"

namespace engine {
class SpriteAtlas;
}

namespace Scrumble {

class ICardEntity;

/// All content comes through here: pictures, atlases, templates, animations, texts and data, by address.
///
///     AssetManager::LoadAssetAsync<Sprite>(address, this, [this](SpritePtr picture) { image->sprite = picture; });
///     const SpritePtr picture = co_await AssetManager::LoadAssetAsync<Sprite>(address);
///
/// What is in the cache comes at once, anything else on a later frame. Nothing is found: null. An address with the
/// ending
/// "/mob" is preferred to the one without. After the first address the backups are tried, parted by "|".
class AssetManager final : public Component {
public:
    template <class T>
    using Callback = std::function<void(std::shared_ptr<T>)>;

    template <class T>
    static Task<std::shared_ptr<T>> LoadAssetAsync(std::string address, Callback<T> onComplete = {},
                                                   std::string backup = {}, bool debug = false);
    /// The callback is left out once the owner is gone.
    template <class T>
    static Task<std::shared_ptr<T>> LoadAssetAsync(std::string address, Ref<engine::Tracked> owner,
                                                   Callback<T> onComplete, std::string backup = {})
    {
        return LoadAssetAsync<T>(std::move(address), WhileAlive<T>(std::move(owner), std::move(onComplete)),
                                 std::move(backup));
    }
    /// All assets of this kind with any of the labels, in a fixed order.
    template <class T>
    static Task<std::vector<std::shared_ptr<T>>> LoadAssetsAsync(std::vector<std::string> labels,
                                                                 Callback<T> onAssetLoaded = {});
    /// From the cache only; null if it isn't there or is something else.
    template <class T>
    static std::shared_ptr<T> TryGetLoadedAsset(std::string_view id);

    /// Loads what the whole game needs. Once done, it does nothing any more.
    Task<void> Initialise();
    static bool Initialised() { return instance_ && instance_->initialised_; }
    static AssetManager* Instance() { return instance_.Get(); }

    /// Loads what every match needs.
    static Task<void> PreloadMatch();
    /// The bodies and animations of one set of dogs: "group1" or "group2".
    Task<void> LoadEntityGroup(std::string group);
    Task<void> UnloadEntityGroup(std::string group);

    /// The body that a card becomes in the yard, or null.
    static std::shared_ptr<Template> TryGetYardPrefab(const ICardEntity& entity);
    /// The picture of a button of a gamepad, or empty.
    static SpritePtr TryGetGlyph(std::string_view id);

    /// Forgets everything that was loaded.
    void Dispose();
    static void ResetStatics();

    std::shared_ptr<engine::SpriteAtlas> glyphAtlas;
    int LoadCompletion = 0;  ///< shown while the game starts
    /// The bodies to choose from now, by address.
    std::map<std::string, std::shared_ptr<Template>, std::less<>> YardPrefabs;

private:
    template <class T>
    static Callback<T> WhileAlive(Ref<engine::Tracked> owner, Callback<T> call)
    {
        return [owner = std::move(owner), call = std::move(call)](std::shared_ptr<T> asset) {
            if (owner && !owner->IsDestroyed())
                call(std::move(asset));
        };
    }

    void OnDestroy() override;

    static inline Ref<AssetManager> instance_;
    bool initialised_ = false;
};

}  // namespace Scrumble
