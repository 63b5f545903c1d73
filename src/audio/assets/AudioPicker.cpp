/*
 * Finds the asset whose range holds a number, with one template serving both the int and the float
 * bounds. Pick chooses the bounds by its argument's type, which has to agree with InputType.
 * Ranges are tried in list order and the first match wins, so order matters where they overlap.
 */
#include "audio/assets/AudioPicker.h"

#include <fmt/format.h>

#include <algorithm>
#include <type_traits>

#include "engine/base/Log.h"
#include "engine/json/Fields.h"

namespace Sonwick {

namespace {

// With ranges 0 to 10 and 10 to 20, an input of 10 gives the second, and so does 20. 25 gives it
// only with ClampInput, otherwise the default. A gap between ranges gives the default even when
// clamping, because neither neighbour is outermost on that side.
template <class T>
AudioAsset* PickFrom(const AudioPicker& picker, T input, T AudioPicker::PickerItem::*min,
                     T AudioPicker::PickerItem::*max)
{
    using Item = AudioPicker::PickerItem;
    const auto& items = picker.Items;
    const auto isLast = [&](T value) {
        return std::ranges::none_of(items, [&](const Item& i) { return i.*max > value; });
    };
    const auto isFirst = [&](T value) {
        return std::ranges::none_of(items, [&](const Item& i) { return i.*min < value; });
    };
    for (const Item& item : items) {
        const bool inside = item.*min <= input && input < item.*max;
        // An int equal to the maximum is left to atItsEnd, which yields to a range beginning
        // there. When clamping over 0 to 5 and 5 to 5, an input of 5 gives the second for ints but
        // the first for floats.
        const bool above = std::is_integral_v<T> ? input > item.*max : input >= item.*max;
        const bool beyond =
            picker.ClampInput && ((above && isLast(item.*max)) || (input < item.*min && isFirst(item.*min)));
        const bool atItsEnd = input == item.*max && std::ranges::none_of(items, [&](const Item& i) {
                                  return &i != &item && i.*min == input;
                              });
        // A matching item without an asset gives null, not the default.
        if (inside || beyond || atItsEnd)
            return item.Asset.get();
    }
    return picker.DefaultAsset.get();
}

}  // namespace

// The wrong kind of number isn't converted: it logs a warning and gets the default, whatever the
// ranges say.
AudioAsset* AudioPicker::Pick(int input) const
{
    if (InputType == PickerInputType::Int)
        return PickFrom(*this, input, &PickerItem::IntMin, &PickerItem::IntMax);
    engine::Log::Warning(Name() + " is trying pick with an int input, but it only accepts Float!", Id());
    return DefaultAsset.get();
}

AudioAsset* AudioPicker::Pick(float input) const
{
    if (InputType == PickerInputType::Float)
        return PickFrom(*this, input, &PickerItem::FloatMin, &PickerItem::FloatMax);
    engine::Log::Warning(Name() + " is trying pick with an float input, but it only accepts Int!", Id());
    return DefaultAsset.get();
}

void AudioPicker::PickerItem::Describe(engine::Fields& f)
{
    f("Asset", Asset)("FloatMin", FloatMin)("FloatMax", FloatMax)("IntMin", IntMin)("IntMax", IntMax);
}

void AudioPicker::Describe(engine::Fields& f)
{
    AudioAsset::Describe(f);
    f("InputType", InputType)("DefaultAsset", DefaultAsset)("ClampInput", ClampInput);
    f("Items", Items, engine::Fields::Replace);
}

void AudioPicker::OnAssetEnabled()
{
    for (const PickerItem& item : Items)
        if (item.Asset && item.Asset->Address().empty())  // written here, and not an asset of its own
            item.Asset->OnAssetEnabled();
    if (DefaultAsset && DefaultAsset->Address().empty())
        DefaultAsset->OnAssetEnabled();
}

}  // namespace Sonwick
