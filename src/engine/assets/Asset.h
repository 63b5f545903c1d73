#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/objects/Tracked.h"

namespace engine {

class Fields;
struct Sprite;

/// Data with an address. A class of its own lists its members in `Describe` and stands in the game's table of data
/// classes (see `Assets::SetDataClasses`). Members may be `shared_ptr`s to other assets; the file then holds their
/// addresses.
class Asset : public Tracked {
public:
    /// The address without the part before the last "/", unless it was given another name.
    const std::string& Name() const override { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    const std::string& Address() const { return address_; }
    void SetAddress(std::string address)
    {
        name_ = address.substr(address.rfind('/') + 1);
        address_ = std::move(address);
    }

    virtual void Describe(Fields& f) {}
    /// Everything that was loaded with it has been read, and all references lead somewhere.
    virtual void OnAssetEnabled() {}

private:
    std::string name_, address_;
};

/// A file that the game reads as it is.
class TextAsset final : public Asset {
public:
    std::string text;
};

/// Pictures that belong together, by their names.
class SpriteAtlas final : public Asset {
public:
    std::map<std::string, std::shared_ptr<Sprite>, std::less<>> sprites;

    /// Null if there is none of this name.
    std::shared_ptr<Sprite> Find(std::string_view name) const
    {
        const auto found = sprites.find(name);
        return found == sprites.end() ? nullptr : found->second;
    }
};

}  // namespace engine
