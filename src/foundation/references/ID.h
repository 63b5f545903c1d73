#pragma once

#include <string>
#include <string_view>

#include "foundation/ISerializableInterface.h"

namespace Tamsel {

class IID : public ISerializableInterface {
public:
    virtual std::string ID() const = 0;
};

/// Its id depends on a key.
template <class Key>
class IIDByKey : public virtual IID {
public:
    virtual std::string GetID(const Key& key) const = 0;
};

class IIDNested : public virtual IID {
public:
    /// Where a key sits in the id; -1 when it doesn't.
    virtual int GetIDIndex(std::string_view key) const = 0;
};

class IDExtensions {
public:
    template <class Key>
    static std::string GetID(const IID& data, const Key& key)
    {
        const auto* keyed = dynamic_cast<const IIDByKey<Key>*>(&data);
        return keyed ? keyed->GetID(key) : data.ID();
    }
    /// Whether a text is part of the id, and where.
    template <class Key>
    static bool IDContains(const IID& data, const Key& key, std::string_view comparison, int& index)
    {
        if (const auto* nested = dynamic_cast<const IIDNested*>(&data)) {
            index = nested->GetIDIndex(comparison);
        } else {
            const std::size_t at = GetID(data, key).find(comparison);
            index = at == std::string::npos ? -1 : static_cast<int>(at);
        }
        return index >= 0;
    }
};

}  // namespace Tamsel
