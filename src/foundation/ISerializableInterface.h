#pragma once

namespace Tamsel {

/// Marks the contracts that a field can hold through `SerInt` or `SerList`.
class ISerializableInterface {
public:
    virtual ~ISerializableInterface() = default;
};

/// Whoever can be named as the cause of an event: a card, a row of cards, a tag, the game manager.
class IEventOrigin {
public:
    virtual ~IEventOrigin() = default;
};

}  // namespace Tamsel
