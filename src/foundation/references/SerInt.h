#pragma once

#include <memory>
#include <type_traits>
#include <utility>

#include "engine/objects/Tracked.h"

namespace Tamsel {

/// A field whose type is a contract. It holds either a plain object of its own, or a link to a component or an asset
/// that somebody else owns; the link reads as null once that is gone.
template <class T>
class SerInt {
public:
    SerInt() = default;
    SerInt(std::nullptr_t) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    SerInt(std::shared_ptr<U> object) : owned_(std::move(object))
    {
    }
    template <class U>
        requires std::is_convertible_v<U*, T*>
    SerInt(const engine::Ref<U>& object) : link_(object)
    {
    }
    template <class U>
        requires(std::is_convertible_v<U*, T*> && std::is_convertible_v<U*, engine::Tracked*>)
    SerInt(U* object) : link_(object)
    {
    }

    T* Value() const { return owned_ ? owned_.get() : link_.Get(); }
    bool IsDefined() const { return Value() != nullptr; }
    explicit operator bool() const { return IsDefined(); }
    T* operator->() const { return Value(); }
    T& operator*() const { return *Value(); }

    /// Null for a link.
    const std::shared_ptr<T>& Owned() const { return owned_; }

private:
    std::shared_ptr<T> owned_;
    engine::Ref<T> link_;
};

}  // namespace Tamsel
