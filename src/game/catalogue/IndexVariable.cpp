/*
 * Keeps a choice from a list as an index in a shared cell and turns it into the chosen text,
 * picture or collar. Writing pulls the index into the list, while reading checks it again, since
 * the cell can also be set from elsewhere or the list may change.
 */
#include "game/catalogue/IndexVariable.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/tasks/Task.h"
#include "foundation/helpers/MathExtensions.h"
#include "game/catalogue/CollarData.h"

namespace Scrumble {

namespace {

/// The chosen one; null for a value from elsewhere that leads nowhere.
template <class T>
const T* Chosen(const std::vector<T>& items, int value)
{
    // Points into the list itself, so it holds only until the list changes.
    return value >= 0 && value < int(items.size()) ? &items[std::size_t(value)] : nullptr;
}

}  // namespace

int IndexVariable::Clamped(int value) const
{
    // With three items, 7 becomes 2 and -5 becomes 0.
    return value < 0 ? 0 : std::min(value, ItemCount() - 1);
}

void IndexVariable::SetValue(int value)
{
    cell_.Set(Clamped(value));
}

void IndexVariable::HoldValue()
{
    // An empty list leaves the cell alone, so a stored choice survives until the list is filled.
    // The cell is set directly because SetValue is virtual and would make a collar choose anew.
    if (ItemCount() > 0)
        cell_.Set(Clamped(Value()));
}

void IndexVariable::IncrementWrapped(int increment)
{
    SetValue(Tamsel::MathExtensions::WrapIncrement(Value(), increment, 0, ItemCount()));
}

std::string ResolutionIndexVariable::ResolutionToString(const Resolution& resolution)
{
    return fmt::format("{}\nx\n{}", resolution.width, resolution.height);
}

bool ResolutionIndexVariable::TryGetTargetItem(std::string_view id, std::string& text) const
{
    const Resolution* chosen = Chosen(resolutions, Value());
    if (chosen)
        text = ResolutionToString(*chosen);
    return chosen;
}

bool SpriteIndexVariable::TryGetTargetItem(std::string_view id, SpritePtr& picture) const
{
    const SpritePtr* chosen = Chosen(items, Value());
    // The picture is written in any case, so a failure leaves null; an empty entry in the list
    // counts as a failure too. The text versions leave their output as it was.
    picture = chosen ? *chosen : nullptr;
    return picture != nullptr;
}

bool StringIndexVariable::TryGetTargetItem(std::string_view id, std::string& text) const
{
    const std::string* chosen = Chosen(values, Value());
    if (chosen)
        text = *chosen;
    return chosen;
}

void CollarIndexVariable::SetValue(int value)
{
    // Comes before the cell is set, so that whoever hears the change finds the collar already made
    // the target. It also runs when the index stays the same.
    if (const auto* collar = Chosen(collars, Clamped(value)))
        (*collar)->SetAsTarget();
    IndexVariable::SetValue(value);
}

std::shared_ptr<CollarData> CollarIndexVariable::Target() const
{
    const auto* collar = Chosen(collars, Value());
    return collar ? *collar : nullptr;
}

bool CollarIndexVariable::TryGetTargetItem(std::string_view id, SpritePtr& picture) const
{
    const std::shared_ptr<CollarData> collar = Target();
    picture = collar ? collar->GetSprite(id) : nullptr;
    return picture != nullptr;
}

std::string CollarIndexVariable::TryGetAudioAsset() const
{
    const std::shared_ptr<CollarData> collar = Target();
    return collar ? collar->GetAudioAsset() : std::string();
}

void CollarIndexVariable::Preload()
{
    for (const auto& collar : collars)
        collar->Preload();
}

}  // namespace Scrumble
