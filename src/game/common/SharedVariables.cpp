/*
 * Keeps one cell per name for the whole process and hands out references to it. The typed getters
 * create a missing cell, while reading as text and subscribing leave the map unchanged. The kind
 * of a cell is settled by whoever asks first.
 */
#include "game/common/SharedVariables.h"

#include <fmt/format.h>

#include <map>
#include <variant>

#include "engine/base/Log.h"

namespace Scrumble {

namespace {

using Cell = std::variant<Shared<int>, Shared<float>, Shared<bool>, Shared<std::string>>;

/// Nodes of a map stay where they are.
std::map<std::string, Cell, std::less<>>& Cells()
{
    // Built at first use, so other static objects may ask for cells while they are being
    // constructed.
    static std::map<std::string, Cell, std::less<>> cells;
    return cells;
}

template <class T>
Shared<T>& Find(std::string_view name)
{
    auto found = Cells().find(name);
    if (found == Cells().end())
        found = Cells().try_emplace(std::string(name), std::in_place_type<Shared<T>>).first;
    if (Shared<T>* cell = std::get_if<Shared<T>>(&found->second))
        return *cell;

    // All wrong requests for one kind share this spare cell. It isn't in the map, so ResetStatics
    // doesn't reach it.
    engine::Log::Error(fmt::format("The variable \"{}\" is of another kind than asked for", name));
    static Shared<T> nobodys;
    return nobodys;
}

}  // namespace

Shared<int>& SharedVariables::Int(std::string_view name)
{
    return Find<int>(name);
}

Shared<float>& SharedVariables::Float(std::string_view name)
{
    return Find<float>(name);
}

Shared<bool>& SharedVariables::Bool(std::string_view name)
{
    return Find<bool>(name);
}

Shared<std::string>& SharedVariables::Text(std::string_view name)
{
    return Find<std::string>(name);
}

bool SharedVariables::TryGetText(std::string_view name, std::string& text)
{
    const auto found = Cells().find(name);
    if (found == Cells().end())
        return false;
    // Numbers come out in fmt's default form, and a bool as "true" or "false".
    text = std::visit([](const auto& cell) { return fmt::format("{}", cell.Get()); }, found->second);
    return true;
}

engine::Subscription SharedVariables::OnChange(std::string_view name, std::function<void()> call,
                                               Ref<engine::Tracked> owner)
{
    const auto found = Cells().find(name);
    // The cell has to exist already; otherwise the caller gets an empty subscription.
    if (found == Cells().end())
        return {};
    return std::visit(
        [&](auto& cell) { return cell.Add([call = std::move(call)](const auto&) { call(); }, {}, std::move(owner)); },
        found->second);
}

void SharedVariables::ForgetListeners()
{
    for (auto& [name, cell] : Cells())
        std::visit([](auto& variable) { variable.Clear(); }, cell);
}

void SharedVariables::ResetStatics()
{
    // Listeners go first, so that setting the values back calls nobody.
    ForgetListeners();
    for (auto& [name, cell] : Cells()) {
        std::visit(
            [](auto& variable) {
                // Removed before the value is set, so that no old limit applies to the zero.
                variable.clamp = nullptr;
                variable.Set({});
            },
            cell);
    }
}

}  // namespace Scrumble
