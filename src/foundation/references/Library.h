#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/assets/Asset.h"
#include "foundation/ISerializableInterface.h"
#include "foundation/references/SerList.h"

namespace Tamsel {

template <class V>
class ILibraryItem : public ISerializableInterface {
public:
    virtual std::string Key() const = 0;
    virtual V Value() const = 0;
};

template <class V>
class LibraryItem final : public ILibraryItem<V> {
public:
    LibraryItem() = default;
    LibraryItem(std::string key, V value) : key(std::move(key)), value(std::move(value)) {}
    std::string Key() const override { return key; }
    V Value() const override { return value; }

    std::string key;
    V value{};
};

/// An asset with values under keys. An item may itself be a library, and is searched then. A library must not contain
/// itself.
template <class V>
class Library : public engine::Asset, public ILibraryItem<V> {
public:
    explicit Library(std::string name = {}, V value = {}) : value_(std::move(value)) { this->SetName(std::move(name)); }
    std::string ID() const { return Name(); }
    std::string Key() const override { return Name(); }
    V Value() const override { return value_; }

    SerList<ILibraryItem<V>> items;

    void AddItem(SerInt<ILibraryItem<V>> item) { items.Add(std::move(item)); }
    void RemoveItem(const ILibraryItem<V>* item) { items.Remove(item); }

    /// The first match; an empty value when there is none.
    V operator[](std::string_view key) const
    {
        for (const ILibraryItem<V>& item : items) {
            if (item.Key() == key)
                return item.Value();
            if (const auto* nested = dynamic_cast<const Library*>(&item))
                if (V value = (*nested)[key]; !(value == V()))
                    return value;
        }
        return V();
    }
    // Both append, in the same order, and go into the libraries among the items.
    void Keys(std::vector<std::string>& output) const
    {
        ForEach([&](const ILibraryItem<V>& item) { output.push_back(item.Key()); });
    }
    void Values(std::vector<V>& output) const
    {
        ForEach([&](const ILibraryItem<V>& item) { output.push_back(item.Value()); });
    }

private:
    template <class Visit>
    void ForEach(Visit visit) const
    {
        for (const ILibraryItem<V>& item : items) {
            if (const auto* nested = dynamic_cast<const Library*>(&item))
                nested->ForEach(visit);
            else
                visit(item);
        }
    }

    V value_;
};

class IndexLibrary final : public Library<int> {
public:
    using IndexItem = LibraryItem<int>;
    using Library::Library;
    void Describe(engine::Fields& f) override;
};

/// Of assets that are library items themselves.
template <class T, class V>
class AssetLibrary : public Library<T> {
public:
    using Library<T>::Library;
};

/// Takes what is generated for it.
class IGeneratedNestedAsset {
public:
    virtual ~IGeneratedNestedAsset() = default;
    virtual void AddGeneratedChild(engine::Tracked& child) = 0;
    virtual void SetID(const std::string& name) = 0;
};
/// Keeps nothing of it.
class GeneratedNestedObject final : public IGeneratedNestedAsset {
public:
    engine::Ref<engine::Tracked> value;

    void AddGeneratedChild(engine::Tracked&) override {}
    void SetID(const std::string&) override {}
};

}  // namespace Tamsel
