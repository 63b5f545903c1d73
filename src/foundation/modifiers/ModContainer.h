#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "foundation/modifiers/ValueMods.h"

namespace Tamsel {

/// An asset that holds modifiers for several owners: they share its state. A value goes through all of them, in order.
template <class T>
class ModContainer : public ValueModType<T>::IModContainer {
public:
    using Mod = std::shared_ptr<typename ValueModType<T>::IMod>;
    std::vector<Mod> mods;

    T UpdateValue(T value) override
    {
        // Data could put it into itself.
        if (std::exchange(busy_, true))
            return value;
        for (const Mod& mod : mods)
            value = IModExtensions::GetValue<T>(mod.get(), value);
        busy_ = false;
        return value;
    }
    std::vector<typename ValueModType<T>::IMod*> Members() const override
    {
        std::vector<typename ValueModType<T>::IMod*> members;
        for (const Mod& mod : mods)
            if (mod)
                members.push_back(mod.get());
        return members;
    }
    void Describe(engine::Fields& f) override { f("mods", mods); }

private:
    bool busy_ = false;
};

}  // namespace Tamsel
