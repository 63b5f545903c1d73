/*
 * Reads and writes the values of components as text in a card's record, through one call that
 * works both ways. ReadFrom and WriteTo fix the direction by setting one of two pointers; each
 * call operator then passes to Exchange, which prints the value into the map or parses it out.
 * Each Print overload has a Parse partner, and the two must agree on the text form.
 */
#include "game/catalogue/Memory.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>
#include <sstream>

#include "engine/base/Log.h"
#include "foundation/helpers/LowerCase.h"
#include "game/catalogue/CardData.h"

namespace Scrumble {

namespace {

bool Parse(const std::string& text, bool& value)
{
    // Case is ignored because Print writes "True" and "False" with capitals.
    const std::string lower = Tamsel::LowerCase(text);
    if (lower != "true" && lower != "false")
        return false;
    value = lower == "true";
    return true;
}

template <class Number>
bool Parse(const std::string& text, Number& value)
{
    // Parsed into a local first, so a damaged text leaves the caller's value untouched.
    Number number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be a number: "12x" stops before the x and is refused. For floats,
    // from_chars also accepts "inf" and "nan", which isfinite turns away.
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(double(number)))
        return false;
    value = number;
    return true;
}

bool Parse(const std::string& text, std::vector<std::string>& value)
{
    value.clear();
    // "a,,b" gives three items, the middle one empty, and an empty text gives none. The comma is
    // the separator without any escape, so an item must not contain one.
    std::istringstream items(text);
    for (std::string item; std::getline(items, item, ',');)
        value.push_back(item);
    return true;
}

std::string Print(bool value)
{
    return value ? "True" : "False";
}

template <class Number>
std::string Print(Number value)
{
    return fmt::format("{}", value);
}

std::string Print(const std::vector<std::string>& value)
{
    return fmt::format("{}", fmt::join(value, ","));
}

}  // namespace

template <class T>
Memory& Memory::Exchange(const std::string& key, T& value)
{
    // from_ is null when writing, so to_ has to be tested first. When reading, a missing key
    // passes silently and only a text that fails to parse is logged.
    if (to_)
        (*to_)[key] = Print(value);
    else if (const auto found = from_->find(key); found != from_->end() && !Parse(found->second, value))
        engine::Log::Warning("A card remembers \"" + key + "\" as " + found->second);
    return *this;
}

Memory Memory::ReadFrom(const CardData& record)
{
    // Only a pointer to the record's map is kept, so the record must outlive the Memory.
    return {&record.ComponentValues(), nullptr};
}

Memory Memory::WriteTo(CardData& record)
{
    return {nullptr, &record.ComponentValues()};
}

Memory& Memory::operator()(const std::string& key, bool& value)
{
    return Exchange(key, value);
}

Memory& Memory::operator()(const std::string& key, int& value)
{
    return Exchange(key, value);
}

Memory& Memory::operator()(const std::string& key, float& value)
{
    return Exchange(key, value);
}

Memory& Memory::operator()(const std::string& key, std::vector<std::string>& value)
{
    return Exchange(key, value);
}

}  // namespace Scrumble
