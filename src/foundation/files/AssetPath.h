#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>

#include "engine/objects/Tracked.h"
#include "foundation/ISerializableInterface.h"

namespace Tamsel {

/// The path of an asset, and its parts.
class AssetPath {
public:
    std::string path;

    AssetPath() = default;
    AssetPath(std::string path) : path(std::move(path)) {}
    AssetPath(const char* path) : path(path) {}

    bool Exists() const { return !path.empty(); }
    bool IsDirectory() const;  ///< on the disk

    std::string Name() const;       ///< without extension
    std::string Extension() const;  ///< with its dot
    std::string Directory() const;
    std::string SubAssetDirectory() const;  ///< a/b for a/b.json
    void SetName(std::string_view name);
    void SetExtension(std::string_view extension);
    void SetDirectory(std::string_view directory);
    /// Changes nothing for an empty one.
    AssetPath& ChangeDirectory(std::string_view directory);

    static AssetPath Join(std::initializer_list<std::string_view> elements);
    /// That of the files in which such assets are kept.
    static std::string_view GetExtension(const engine::Tracked* asset);

    bool operator==(const AssetPath&) const = default;
};

/// An asset and where it lies.
class IAssetRef : public ISerializableInterface {
public:
    virtual engine::Tracked* Asset() const = 0;
    virtual void SetAsset(engine::Tracked* asset) = 0;
    virtual AssetPath Path() const = 0;
    virtual void SetPath(AssetPath path) = 0;
    virtual const std::type_info& Type() const = 0;
};

}  // namespace Tamsel
