#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

namespace Tamsel {

/// What has caused an effect, and whatever that wants to tell it: values by their type and an id.
///
///     EffectTrigger trigger;
///     trigger.SetData(dog);
///     ITarget* target = nullptr;
///     if (trigger.GetData(target))   // a dog is one
class EffectTrigger {
public:
    virtual ~EffectTrigger() = default;

    /// The shared one of effects without a cause.
    static EffectTrigger& None();

    /// An empty id stands for "default", which also answers for every unknown one. Replacing a value is an error in the
    /// log.
    template <class T>
    void SetData(T value, std::string_view id = {})
    {
        Provider& provider = ProviderOf(typeid(T));
        Getter getter;
        getter.visit = [value](const Visitor& visitor) { visitor(&value); };
        // A pointer is also one to any base of its class, and only a throw finds out which at run time.
        if constexpr (std::is_pointer_v<T>)
            getter.raise = [value] { throw value; };
        Store(provider, id, std::move(getter));
    }

    /// False, and an empty value, if there is none. A pointer also finds what is kept as one to a derived class.
    template <class T>
    bool GetData(T& value, std::string_view id = {}) const
    {
        value = T();
        for (const Provider& provider : data_)
            if (provider.type == typeid(T)) {
                const Getter* getter = Find(provider, id);
                if (getter)
                    getter->visit([&value](const void* stored) { value = *static_cast<const T*>(stored); });
                return getter != nullptr;
            }
        if constexpr (std::is_pointer_v<T>)
            for (const Provider& provider : data_)
                if (provider.getters.begin() != provider.getters.end() && IsA<T>(provider.getters.begin()->second)) {
                    const Getter* getter = Find(provider, id);
                    return getter && IsA<T>(*getter, &value);
                }
        return false;
    }

private:
    using Visitor = std::function<void(const void*)>;
    struct Getter {
        std::function<void(const Visitor&)> visit;
        std::function<void()> raise;
    };
    struct Provider {
        std::type_index type;
        std::map<std::string, Getter, std::less<>> getters;
    };

    template <class T>
    static bool IsA(const Getter& getter, T* value = nullptr)
    {
        if (!getter.raise)
            return false;
        try {
            getter.raise();
        } catch (T found) {
            if (value)
                *value = found;
            return true;
        } catch (...) {
        }
        return false;
    }

    Provider& ProviderOf(std::type_index type);
    void Store(Provider& provider, std::string_view id, Getter getter);
    static const Getter* Find(const Provider& provider, std::string_view id);

    std::vector<Provider> data_;  // in the order of coming
};

}  // namespace Tamsel
