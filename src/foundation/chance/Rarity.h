#pragma once

#include <compare>
#include <map>
#include <string>
#include <string_view>

#include "foundation/ISerializableInterface.h"

namespace Tamsel {

/// How often something is offered: a weight, with names for the usual ones.
struct Rarity {
    float value = 0;

    constexpr Rarity() = default;
    constexpr Rarity(float value) : value(value) {}
    constexpr operator float() const { return value; }

    static const Rarity Common, Uncommon, Rare, Legendary, Special, Locked, Custom;
    /// By name. "Custom" has no weight here.
    static const std::map<std::string, Rarity, std::less<>>& Defined();

    /// The name of the four levels that can be drawn, and the number for everything else.
    std::string ToString() const;
    /// "rarity.common" and so on.
    std::string LocalisedKey() const;
    /// 0 to 3 for the four levels that can be drawn, from the most common; 0 for everything else.
    int ToIndex() const;
    static Rarity ByIndex(int index);  ///< Locked for everything but 0 to 3
};

inline constexpr Rarity Rarity::Common{70};
inline constexpr Rarity Rarity::Uncommon{24};
inline constexpr Rarity Rarity::Rare{5};
inline constexpr Rarity Rarity::Legendary{1};
inline constexpr Rarity Rarity::Special{0};
inline constexpr Rarity Rarity::Locked{0};
inline constexpr Rarity Rarity::Custom{100};

/// Anything that can be picked by its rarity.
class IRarityItem : public ISerializableInterface {
public:
    virtual Tamsel::Rarity Rarity() const = 0;
};

class IRarityValue : public ISerializableInterface {
public:
    virtual float Rarity() const = 0;
};

class IPriorityItem : public ISerializableInterface {
public:
    virtual float Priority() const = 0;
};

/// Hands something out.
template <class T>
class IRequest : public ISerializableInterface {
public:
    virtual T Request() const = 0;
};

template <class T>
class IRequestComparable : public IRequest<T> {
public:
    virtual bool CompareRequest(const IRequest<T>& other) const = 0;
};

class IRequestable {
public:
    virtual ~IRequestable() = default;
};

}  // namespace Tamsel
