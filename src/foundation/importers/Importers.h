#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/objects/Tracked.h"
#include "foundation/files/AssetPath.h"
#include "foundation/references/ID.h"
#include "foundation/references/SerInt.h"

namespace Tamsel {

// What tools that make assets out of source files agree on. An importer names what it made; process steps, which are
// data, then work on that.

class IImporter {
public:
    using Accept = std::function<bool(const IAssetRef&)>;

    virtual ~IImporter() = default;
    virtual std::vector<IAssetRef*> GeneratedAssets() const = 0;
    virtual AssetPath Path() const = 0;
    /// Null if there is none. A type of `void` stands for any.
    virtual IAssetRef* GetFirstImportedAssetWithID(const std::string& id,
                                                   std::type_index type = typeid(void)) const = 0;
    virtual std::vector<IAssetRef*> GetAllImportedAssets(const Accept& accept,
                                                         std::type_index type = typeid(void)) const = 0;
    virtual engine::Tracked* GetMainObject() const = 0;
};
class IImporterGenerator : public IImporter {};

/// How an asset is treated by the tools.
enum HideFlags : unsigned {
    HideInHierarchy = 1,
    HideInInspector = 2,
    DontSaveInEditor = 4,
    NotEditable = 8,
    DontSaveInBuild = 16,
    DontUnload = 32,
};
class IAssetFlags : public ISerializableInterface {
public:
    virtual void SetHideFlags(unsigned flags) = 0;
};

/// An asset that somebody else owns. Two are the same if they name the same object, or the same path.
class ImportedAsset : public IAssetRef, public IAssetFlags {
public:
    engine::Tracked* Asset() const override { return asset.Get(); }
    void SetAsset(engine::Tracked* to) override { asset = to; }
    AssetPath Path() const override { return assetPath; }
    void SetPath(AssetPath path) override { assetPath = std::move(path); }
    const std::type_info& Type() const override;
    void SetHideFlags(unsigned flags) override { hideFlags = flags; }
    bool operator==(const ImportedAsset& other) const;

    engine::Ref<engine::Tracked> asset;
    unsigned hideFlags = 0;
    AssetPath assetPath;

protected:
    /// What counts when they are compared.
    virtual const AssetPath& OwnPath() const { return assetPath; }
};
/// Lies in a file of its own.
class ImporterExternalAsset final : public ImportedAsset {};
/// Made from a file.
class ImporterDataAsset final : public ImportedAsset {
public:
    ImporterDataAsset(engine::Tracked* made, const IImporter& importer);
};
/// Lies within the file of another one.
class ImporterSubAsset final : public ImportedAsset {
public:
    AssetPath SubAssetPath;

protected:
    const AssetPath& OwnPath() const override { return SubAssetPath; }
};

// -- steps, in the order in which data has them

class IImporterProcess : public ISerializableInterface {};

struct AssetFilterProcess : IImporterProcess {};
struct AssetInspectorFilterProcess : AssetFilterProcess {
    std::vector<std::type_index> assetTypes;
};
struct SetExternalAssets final : AssetInspectorFilterProcess {
    AssetPath assetDirectory;
};
struct SetAssetFlags final : AssetInspectorFilterProcess {
    unsigned hideFlags = 0;
};
struct Group final : IImporterProcess {
    Group() = default;
    Group(std::initializer_list<SerInt<IImporterProcess>> steps) : subProcesses(steps) {}

    std::vector<SerInt<IImporterProcess>> subProcesses;
};
struct ImportProcessAsset final {
    SerInt<IImporterProcess> process;
};

// -- groups of what was imported

class IImporterGroupData : public virtual IID {};
class IImporterGroup : public IImporterGroupData {
public:
    virtual std::vector<IImporterGroupData*> GetData() const = 0;
    virtual void AddData(IImporterGroupData& data) = 0;
    virtual void RemoveData(IImporterGroupData& data) = 0;
};
class IImporterSortingManager {
public:
    virtual ~IImporterSortingManager() = default;
};
template <class T>
class IImporterSortingManagerOf : public IImporterSortingManager, public IImporterGroup {
public:
    virtual std::vector<T*> Groups() const = 0;
    virtual void SetGroups(std::vector<T*> groups) = 0;
};
template <class Manager>
struct SortingBehaviour : IImporterProcess {
};

struct ImporterGroupExtensions {
    template <class T>
    static std::vector<T*> GetGroups(const IImporterSortingManager& manager)
    {
        const auto* typed = dynamic_cast<const IImporterSortingManagerOf<T>*>(&manager);
        return typed ? typed->Groups() : std::vector<T*>();
    }
    /// Nothing happens if it manages others.
    template <class T>
    static void SetGroups(IImporterSortingManager& manager, std::vector<T*> groups)
    {
        if (auto* typed = dynamic_cast<IImporterSortingManagerOf<T>*>(&manager))
            typed->SetGroups(std::move(groups));
    }
    template <class T>
    static bool IsManager(IImporterGroupData& data, IImporterSortingManagerOf<T>*& manager, bool includeEmpty = true)
    {
        manager = dynamic_cast<IImporterSortingManagerOf<T>*>(&data);
        return manager && (includeEmpty || !manager->Groups().empty());
    }
};

}  // namespace Tamsel
