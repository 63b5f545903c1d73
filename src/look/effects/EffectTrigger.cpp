/*
 * Stores a trigger's values by type and then by id, and finds them again with a fallback to the
 * default id.
 */
#include "look/effects/EffectTrigger.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace Tamsel {

namespace {
constexpr std::string_view kDefault = "default";
}

EffectTrigger& EffectTrigger::None()
{
    // Shared by all callers, so data set on it would show up in unrelated effects.
    static EffectTrigger none;
    return none;
}

EffectTrigger::Provider& EffectTrigger::ProviderOf(std::type_index type)
{
    const auto found = std::ranges::find(data_, type, &Provider::type);
    // The reference holds only until another type is added, which may move the vector's elements.
    return found != data_.end() ? *found : data_.emplace_back(Provider{type, {}});
}

void EffectTrigger::Store(Provider& provider, std::string_view id, Getter getter)
{
    const std::string key(id.empty() ? kDefault : id);
    // Only reported; the new value still replaces the old one.
    if (provider.getters.contains(key))
        engine::Log::Error("IEffectTrigger - overwriting data: " + std::string(provider.type.name()) + " - " + key);
    provider.getters[key] = std::move(getter);
}

const EffectTrigger::Getter* EffectTrigger::Find(const Provider& provider, std::string_view id)
{
    auto found = provider.getters.find(id);
    if (found == provider.getters.end())
        found = provider.getters.find(kDefault);
    return found == provider.getters.end() ? nullptr : &found->second;
}

}  // namespace Tamsel
