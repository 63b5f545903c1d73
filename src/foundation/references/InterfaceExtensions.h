#pragma once

#include "engine/objects/Tracked.h"
#include "foundation/references/SerInt.h"

namespace Tamsel {

/// Whether something held through a contract is still there. A component counts as gone from the moment on which its
/// end was asked for.
class InterfaceExtensions {
public:
    template <class T>
    static bool IsNull(const T* object)
    {
        if (!object)
            return true;
        const auto* tracked = dynamic_cast<const engine::Tracked*>(object);
        return tracked && tracked->IsDestroyed();
    }
    template <class T>
    static bool IsNull(const engine::Ref<T>& object)
    {
        return IsNull(object.Get());
    }
    template <class T>
    static bool IsNull(const SerInt<T>& object)
    {
        return IsNull(object.Value());
    }
    template <class T>
    static bool IsNotNull(const T& object)
    {
        return !IsNull(object);
    }

    /// The object as another contract; null when it is gone or doesn't implement that.
    template <class Child, class T>
    static Child* IsDefinedAs(const SerInt<T>& object)
    {
        return IsNull(object) ? nullptr : dynamic_cast<Child*>(object.Value());
    }
};

}  // namespace Tamsel
