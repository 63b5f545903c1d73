#pragma once

#include <functional>
#include <span>
#include <type_traits>
#include <vector>

#include "engine/json/Fields.h"
#include "foundation/ISerializableInterface.h"

namespace Tamsel {

/// A small object that turns one value into another. Owners keep a list of them and pass a value through it:
///
///     for (const FloatMod& mod : lightModifiers)
///         light = IModExtensions::GetValueWithArgs<float>(mod.get(), light, *this);
///
/// What a modifier does is told by its roles, see `ValueModType`. Data names it by its class.
class IValueMod : public ISerializableInterface {
public:
    virtual void Describe(engine::Fields& f) {}
};

/// What an owner can tell the modifiers that it asks.
struct ValueArgs {
    struct IArgs {
        virtual ~IArgs() = default;
    };
    struct IIndexArgs : IArgs {
        virtual int Index() const = 0;  ///< place of the current item in the owner's list
    };
};

/// Changes its state before it is asked for a value.
struct IModUpdater {
    virtual ~IModUpdater() = default;
    virtual void Update() = 0;
};
template <class T>
struct IModUpdaterWith {
    virtual ~IModUpdaterWith() = default;
    virtual void Update(const T& value) = 0;
};

/// The roles that a modifier of values of one type can have, several at once. They are applied in the order in which
/// they stand here.
template <class T>
struct ValueModType {
    struct IMod : virtual IValueMod {
        /// Those that data can name; only for the types that have some.
        static std::span<const engine::Kind<IMod>> Kinds();
    };

    struct ICalculator : virtual IMod {
        virtual T CalculateValue(T current) = 0;
    };
    struct IClamp : virtual IMod {
        virtual T ClampValue(T current) = 0;
    };
    struct ISmooth : virtual IMod {
        virtual T SmoothValue(T from, T to) = 0;
    };
    /// Another one, kept elsewhere.
    struct IModRef : virtual IMod {
        virtual IMod* Ref() const = 0;
    };
    /// Others in its place.
    struct IModContainer : virtual IMod {
        virtual T UpdateValue(T value) = 0;
        virtual std::vector<IMod*> Members() const = 0;  ///< those that are set
    };
    /// Works on what the other roles made of the value, and on what the owner says.
    template <class TC>
    struct ISimpleComparison : virtual IMod {
        virtual T CompareValue(T current, const TC& comparer) = 0;
    };
    /// Works on the value that came in.
    struct IComparison : virtual IMod {
        virtual bool Accepts(const ValueArgs::IArgs& comparer) const = 0;
        virtual T CompareValue(T current, const ValueArgs::IArgs& comparer) = 0;
    };

    // These are only asked by those who know of them.
    template <class TC>
    struct IComparisonValue : virtual IMod {
        virtual TC ComparisonValue() const = 0;
    };
    struct IInit : virtual IMod {
        virtual float Init(float value) = 0;
    };
    struct IVerify : virtual IMod {
        virtual bool Verify(const T& current) const = 0;
    };
};

/// Asks one modifier. Null gives the value back, as does one without a role that applies.
struct IModExtensions {
    template <class T>
    using Mod = typename ValueModType<T>::IMod;

    template <class T>
    static T GetValue(Mod<T>* mod, T current)
    {
        using Type = ValueModType<T>;
        T value = current;
        if (auto* calculator = dynamic_cast<typename Type::ICalculator*>(mod))
            value = calculator->CalculateValue(current);
        if (auto* clamp = dynamic_cast<typename Type::IClamp*>(mod))
            value = clamp->ClampValue(value);
        if (auto* smooth = dynamic_cast<typename Type::ISmooth*>(mod))
            value = smooth->SmoothValue(current, value);
        if (auto* container = dynamic_cast<typename Type::IModContainer*>(mod))
            value = container->UpdateValue(value);
        return value;
    }

    template <class T, class TC>
    static T GetValue(Mod<T>* mod, T current, const TC& arg)
    {
        UpdateWith(mod, arg);
        const T value = GetValue<T>(mod, current);
        const auto compare = Comparison<T>(mod, arg);
        return compare ? compare(value) : value;
    }

    /// Also for those that update themselves, and those that compare the value that came in.
    template <class T, class TC>
    static T GetValueWithArgs(Mod<T>* mod, T current, const TC& arg)
    {
        if (auto* updater = dynamic_cast<IModUpdater*>(mod))
            updater->Update();
        const T value = GetValue<T>(mod, current, arg);
        if constexpr (std::is_base_of_v<ValueArgs::IArgs, TC>)
            if (auto* comparison = dynamic_cast<typename ValueModType<T>::IComparison*>(mod);
                comparison && comparison->Accepts(arg))
                return comparison->CompareValue(current, arg);
        return value;
    }

    template <class T>
    static float Init(Mod<T>* mod, float value)
    {
        auto* init = dynamic_cast<typename ValueModType<T>::IInit*>(mod);
        return init ? init->Init(value) : value;
    }

    /// What it makes of an empty value; false if it is for values of another type.
    template <class T>
    static bool ValueAs(IValueMod* mod, T& value)
    {
        value = T();
        auto* typed = dynamic_cast<Mod<T>*>(mod);
        if (typed)
            value = GetValue<T>(typed, T());
        return typed != nullptr;
    }

private:
    /// A role for arguments of a base class serves derived ones, too; those name that class as `ArgumentBase`.
    template <class TC>
    static constexpr bool kHasBase = requires
    {
        typename TC::ArgumentBase;
    };

    template <class TC>
    static void UpdateWith(IValueMod* mod, const TC& arg)
    {
        if (auto* updater = dynamic_cast<IModUpdaterWith<TC>*>(mod))
            updater->Update(arg);
        else if constexpr (kHasBase<TC>)
            UpdateWith<typename TC::ArgumentBase>(mod, arg);
    }

    /// Its own comparison, or the first one in a container; empty if there is none.
    template <class T, class TC>
    static std::function<T(T)> Comparison(Mod<T>* mod, const TC& arg)
    {
        using Role = typename ValueModType<T>::template ISimpleComparison<TC>;
        const auto call = [&arg](Role& role) {
            return [&arg, role = &role](T value) { return role->CompareValue(value, arg); };
        };
        if (auto* role = dynamic_cast<Role*>(mod))
            return call(*role);
        if (auto* container = dynamic_cast<typename ValueModType<T>::IModContainer*>(mod))
            for (Mod<T>* inner : container->Members())
                if (auto* role = dynamic_cast<Role*>(inner))
                    return call(*role);
        if constexpr (kHasBase<TC>)
            return Comparison<T, typename TC::ArgumentBase>(mod, arg);
        else
            return {};
    }
};

}  // namespace Tamsel
