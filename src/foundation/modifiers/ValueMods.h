#pragma once

#include "foundation/ISerializableInterface.h"

namespace Tamsel {

/// A small object that turns one value into another. Owners keep a list of them and pass a value through it.
class IValueMod : public ISerializableInterface {};

/// What an owner can tell the modifiers that it asks.
struct ValueArgs {
    struct IArgs {
        virtual ~IArgs() = default;
    };
    struct IIndexArgs : IArgs {
        virtual int Index() const = 0;  ///< place of the current item in the owner's list
    };
};

/// The roles that a modifier of values of one type can have, several at once.
template <class T>
struct ValueModType {
    struct IMod : virtual IValueMod {};

    struct ICalculator : virtual IMod {
        virtual T CalculateValue(T current) = 0;
    };
    struct IClamp : virtual IMod {
        virtual T ClampValue(T current) = 0;
    };
    struct ISmooth : virtual IMod {
        virtual T SmoothValue(T from, T to) = 0;
    };
    struct IInit : virtual IMod {
        virtual float Init(float value) = 0;
    };
    /// Works on the value that came in, not on what the other roles made of it.
    struct IComparison : virtual IMod {
        virtual bool Accepts(const ValueArgs::IArgs& comparer) const = 0;
        virtual T CompareValue(T current, const ValueArgs::IArgs& comparer) = 0;
    };
    struct IModContainer : virtual IMod {
        virtual T UpdateValue(T value) = 0;
    };
};

/// Changes its state before each evaluation that has arguments.
struct IModUpdater {
    virtual ~IModUpdater() = default;
    virtual void Update() = 0;
};

struct IModExtensions {
    /// Null gives the value back, as does a modifier without a role that applies.
    template <class T>
    static T GetValue(typename ValueModType<T>::IMod* mod, T current)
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

    template <class T>
    static T GetValueWithArgs(typename ValueModType<T>::IMod* mod, T current, const ValueArgs::IArgs& arg)
    {
        if (auto* updater = dynamic_cast<IModUpdater*>(mod))
            updater->Update();
        const T value = GetValue<T>(mod, current);
        auto* comparison = dynamic_cast<typename ValueModType<T>::IComparison*>(mod);
        return comparison && comparison->Accepts(arg) ? comparison->CompareValue(current, arg) : value;
    }
};

struct FloatMods {
    struct Mods : ValueModType<float> {
        struct OffsetValue final : ICalculator {
            explicit OffsetValue(float offset = 0) : offset(offset) {}
            float CalculateValue(float current) override { return offset + current; }
            float offset;
        };

        /// Staggers a value along the owner's list.
        struct OffsetPerIndex final : IComparison {
            bool Accepts(const ValueArgs::IArgs& comparer) const override
            {
                return dynamic_cast<const ValueArgs::IIndexArgs*>(&comparer) != nullptr;
            }
            float CompareValue(float current, const ValueArgs::IArgs& comparer) override
            {
                const auto& args = dynamic_cast<const ValueArgs::IIndexArgs&>(comparer);
                return (initialOffset + current) + offsetPerIndex * float(args.Index());
            }
            float initialOffset = 0;
            float offsetPerIndex = 0;
        };
    };
};

}  // namespace Tamsel
