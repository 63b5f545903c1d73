#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "engine/objects/Tracked.h"

namespace engine {

/// A loaded asset of any class.
class AnyAsset {
public:
    AnyAsset() = default;
    template <class T>
    AnyAsset(std::shared_ptr<T> asset) : object_(asset), type_(&typeid(T))
    {
        if constexpr (std::is_convertible_v<T*, Tracked*>)
            tracked_ = std::move(asset);
    }

    explicit operator bool() const { return object_ != nullptr; }
    const void* Address() const { return object_.get(); }

    /// Null if it is something else. Those that are `Tracked` are found by their base classes and interfaces too.
    template <class T>
    std::shared_ptr<T> As() const
    {
        using Plain = std::remove_const_t<T>;
        if (object_ && *type_ == typeid(Plain))
            return std::static_pointer_cast<Plain>(object_);
        if constexpr (std::is_polymorphic_v<Plain>)
            return std::dynamic_pointer_cast<Plain>(tracked_);
        else
            return nullptr;
    }

private:
    friend class WeakAsset;
    std::shared_ptr<void> object_;
    const std::type_info* type_ = nullptr;
    std::shared_ptr<Tracked> tracked_;  ///< the same object, if it is one
};

/// Remembers an asset without keeping it loaded.
class WeakAsset {
public:
    WeakAsset() = default;
    WeakAsset(const AnyAsset& asset) : object_(asset.object_), type_(asset.type_), tracked_(asset.tracked_) {}
    AnyAsset Lock() const
    {
        AnyAsset asset;
        asset.object_ = object_.lock();
        asset.type_ = type_;
        asset.tracked_ = tracked_.lock();
        return asset;
    }

private:
    std::weak_ptr<void> object_;
    const std::type_info* type_ = nullptr;
    std::weak_ptr<Tracked> tracked_;
};

/// What a member of a described class points to, by the address that stands in the file.
AnyAsset FindLinkedAsset(std::string_view address);
/// Empty for one that doesn't come from the catalogue.
std::string AddressOfAsset(const void* asset);

}  // namespace engine
