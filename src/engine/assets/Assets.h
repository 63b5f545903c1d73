#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/AnyAsset.h"
#include "engine/assets/Asset.h"
#include "engine/json/Json.h"
#include "engine/tasks/Task.h"

namespace engine {

class SceneObject;
class World;

/// One class of data assets, as a row of the table that `Assets::SetDataClasses` takes.
struct DataClass {
    const char* name;  ///< in catalogue.json
    AnyAsset (*make)(const std::string& address);
    void (*read)(const AnyAsset& asset, const JsonValue& json, std::string_view place);
    void (*enable)(const AnyAsset& asset);

    /// T needs a `Describe`; it may have `SetAddress` or `SetName`, and `OnAssetEnabled`.
    template <class T>
    static constexpr DataClass Of(const char* name)
    {
        return {name,
                [](const std::string& address) {
                    auto asset = std::make_shared<T>();
                    if constexpr (requires { asset->SetAddress(address); })
                        asset->SetAddress(address);
                    else if constexpr (requires { asset->SetName(address); })
                        asset->SetName(address.substr(address.rfind('/') + 1));
                    return AnyAsset(asset);
                },
                [](const AnyAsset& asset, const JsonValue& json, std::string_view place) {
                    ReadJsonValue(json, *asset.As<T>(), place);
                },
                [](const AnyAsset& asset) {
                    if constexpr (requires(T & t) { t.OnAssetEnabled(); })
                        asset.As<T>()->OnAssetEnabled();
                }};
    }
};

/// Where an asset is to be found.
struct AssetLocation {
    std::string address;
    std::string
        kind;  ///< "sprite", "atlas", "texture", "text", "sound", "font", "data", or "made" for those made in code
    std::string type;  ///< the class of data
};

/// A load that was asked for. Copies stand for the same one. The asset stays loaded for as long as somebody holds it,
/// be it through this handle or by itself.
class AssetHandle {
public:
    AssetHandle() = default;

    /// Neither empty nor released.
    bool IsValid() const { return load_ && !load_->released; }
    bool IsDone() const { return !load_ || load_->task.IsDone(); }
    bool HasSucceeded() const { return load_ && load_->asset; }
    const std::string& Address() const;
    /// Called when it is done, before those who await it; at once if it already is. As for `Task::Then`, it may only
    /// use what lives on.
    void Then(std::function<void()> callback) const;
    /// Lets go of the asset, for all copies. False if that had already been done.
    bool Release() const;

    friend bool operator==(const AssetHandle& a, const AssetHandle& b) { return a.load_ == b.load_; }

protected:
    friend class Assets;
    struct Load {
        std::string address;
        AnyAsset asset;
        Task<void> task;
        bool released = false;
    };
    std::shared_ptr<Load> load_;
};

template <class T>
class AssetLoad : public AssetHandle {
public:
    /// Null while it loads, and when there is no such asset.
    std::shared_ptr<T> Result() const { return load_ ? load_->asset.template As<T>() : nullptr; }

    class Awaiter {
    public:
        explicit Awaiter(AssetLoad load) : load_(std::move(load)), wait_(load_.GetTask().operator co_await()) {}
        bool await_ready() const { return wait_.await_ready(); }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> handle)
        {
            wait_.await_suspend(handle);
        }
        std::shared_ptr<T> await_resume()
        {
            wait_.await_resume();
            return load_.Result();
        }

    private:
        AssetLoad load_;
        Task<void>::Awaiter wait_;
    };
    Awaiter operator co_await() const { return Awaiter(*this); }

private:
    Task<void> GetTask() const { return load_ ? load_->task : Task<void>(); }
};

/// All that the game shows, plays and reads, by address. What isn't there is null, and a line in the log.
///
///     const AssetLoad<Sprite> load = Assets::Load<Sprite>("Crate");
///     image->sprite = co_await load;
///
/// An asset that somebody holds answers inside the call, any other in the next frame: write callers for both. How long
/// a picture takes to read changes none of that, so a game plays out the same on every machine; see
/// `Texture::ReadInBackground`.
class Assets {
public:
    // -- What is there

    static bool Exists(std::string_view address);
    /// All with any of the labels, always in the same order.
    static std::vector<AssetLocation> Find(std::span<const std::string> labels);
    static std::vector<AssetLocation> Find(std::initializer_list<std::string> labels)
    {
        return Find(std::span(labels.begin(), labels.size()));
    }
    /// Whether it is a T, or of a class derived from it.
    template <class T>
    static bool IsA(const AssetLocation& location)
    {
        const std::type_info* type = TypeOf(location);
        return type ? *type == typeid(std::remove_const_t<T>) : Example(location).As<T>() != nullptr;
    }

    // -- Loading

    template <class T>
    static AssetLoad<T> Load(std::string address)
    {
        AssetLoad<T> load;
        load.load_ = Begin(std::move(address), [](const AnyAsset& asset) { return asset.As<T>() != nullptr; });
        return load;
    }
    /// Reads it within the call, which can hold up the frame.
    template <class T>
    static std::shared_ptr<T> LoadNow(std::string_view address)
    {
        const AnyAsset asset = GetNow(address);
        const std::shared_ptr<T> result = asset.As<T>();
        if (asset && !result)
            TellWrongKind(address);
        return result;
    }
    /// Only if somebody holds it.
    template <class T>
    static std::shared_ptr<T> FindLoaded(std::string_view address)
    {
        return GetLoaded(address).As<T>();
    }

    // -- Made in code

    /// Replaces one with the same address. It is taken as it stands, without an enable call.
    template <class T>
    static void Add(std::string address, std::vector<std::string> labels, std::shared_ptr<T> asset)
    {
        AddMade(std::move(address), std::move(labels), AnyAsset(std::move(asset)));
    }
    /// The objects it builds are called like its address without the part before the last "/", unless a name is given.
    static void AddTemplate(std::string address, std::vector<std::string> labels,
                            std::function<void(SceneObject&)> build, std::string name = {});

    /// The classes that data can have. Those that were read together get their enable call in the order of this table:
    /// simple ones first. The table must last.
    static void SetDataClasses(std::span<const DataClass> classes);

    // -- Surroundings

    /// The folder with catalogue.json; usually the one that came with the game.
    static void Open(std::string folder);
    /// For tests: the addresses that were asked for in vain are written down here, until null is given.
    static void RecordMisses(std::vector<std::string>* into);
    /// For tests, which play many short games: what was read from files and never changes isn't read again.
    static void KeepRead();
    /// Ends with this world: what was made in code is forgotten, and loads are called off.
    static void AddTo(World& world);
    static void Reset();

private:
    static AnyAsset GetNow(std::string_view address);
    static AnyAsset GetLoaded(std::string_view address);
    static const std::type_info* TypeOf(const AssetLocation& location);
    static AnyAsset Example(const AssetLocation& location);
    using Fits = bool (*)(const AnyAsset&);
    static std::shared_ptr<AssetHandle::Load> Begin(std::string address, Fits fits);
    static Task<void> Fetch(std::shared_ptr<AssetHandle::Load> load, Fits fits);
    static void AddMade(std::string address, std::vector<std::string> labels, AnyAsset asset);
    static void TellWrongKind(std::string_view address);
};

}  // namespace engine
