/*
 * Looks up player-facing texts by key, first in the current language and then in the fallback one.
 * Each language builds a lower-case index of its entries on the first lookup and extends it as
 * entries are appended. The manager holds the chosen pair of languages, and a lookup with no
 * current language makes the first in the list serve as both. A key reference sends its own lookup
 * through another manager, so one text can be the value of a key elsewhere. The list of missed
 * keys is shared by all managers.
 */
#include "foundation/localisation/Localisation.h"

#include "engine/json/Fields.h"
#include "engine/text/Font.h"
#include "foundation/helpers/LowerCase.h"

namespace Tamsel {

namespace {
std::vector<std::string>* misses = nullptr;
}

std::span<const engine::Kind<ILocalisationKey>> ILocalisationKey::Kinds()
{
    // Static storage keeps the array alive for the span that is returned.
    static constexpr engine::Kind<ILocalisationKey> kinds[] = {
        engine::Kind<ILocalisationKey>::Of<LocalisationKVP>("LocalisationKVP"),
        engine::Kind<ILocalisationKey>::Of<LocalisationKeyReference>("LocalisationKeyReference"),
    };
    return kinds;
}

void LocalisationKVP::Describe(engine::Fields& f)
{
    f("key", key)("value", value);
}

void LocalisationLanguage::Describe(engine::Fields& f)
{
    const auto get = [this] {
        std::vector<std::shared_ptr<ILocalisationKey>> keys;
        for (const auto& item : localKeys.items)
            keys.push_back(item.Owned());
        return keys;
    };
    const auto set = [this](const std::vector<std::shared_ptr<ILocalisationKey>>& keys) {
        localKeys.items.assign(keys.begin(), keys.end());
        // The index stores positions, so a new list of the same length would pass the count check
        // in `TryGetValue` and be read through old positions. Clearing the index forces a rebuild.
        Refresh();
    };
    f("title", title)("isoKey", isoKey)("fontAsset", fontAsset)("LocalKeys", get, set);
}

bool LocalisationLanguage::TryGetValue(std::string_view id, std::string& value) const
{
    // `known_` counts the entries already looked at, null ones included. An empty index means a
    // first use or a `Refresh`, and a count above the list's length means that entries were
    // removed; both start over from 0.
    if (positions_.empty() || known_ > localKeys.Count()) {
        positions_.clear();
        known_ = 0;
    }
    // Only the tail is new work: with 100 entries indexed and 102 in the list, just positions 100
    // and 101 are read. `emplace` leaves an existing key alone, which is what makes the first
    // duplicate win.
    for (; known_ < localKeys.Count(); ++known_)
        if (const ILocalisationKey* key = localKeys[known_])
            positions_.emplace(LowerCase(key->ID()), known_);

    const auto found = positions_.find(LowerCase(id));
    const ILocalisationKey* key = found == positions_.end() ? nullptr : localKeys[found->second];
    value = key ? key->Value() : std::string();
    return key != nullptr;
}

bool LocalisationLanguage::TryGetFont(std::shared_ptr<engine::Font>& font) const
{
    font = fontAsset;
    return font != nullptr;
}

void LocalisationManager::Initialise(std::string_view language, std::string_view fallback)
{
    // Both are dropped first, so that `SetLanguage` can't return early on an old match and its
    // call to `Fallback` picks afresh. The explicit fallback comes last because it has to replace
    // that default.
    current_ = fallback_ = nullptr;
    SetLanguage(language);
    if (!fallback.empty())
        SetFallbackLanguage(fallback);
}

SerInt<ILocalisationLanguage> LocalisationManager::FindLanguage(std::string_view id) const
{
    // List order decides between several matches. Unlike text keys, these comparisons are
    // case-sensitive.
    for (const auto& language : languages.items)
        if (language && (language->ID() == id || language->Title() == id || language->IsoKey() == id))
            return language;
    return nullptr;
}

bool LocalisationManager::SetLanguage(std::string_view id)
{
    const SerInt<ILocalisationLanguage> language = FindLanguage(id);
    if (!language)
        return false;
    if (language.Value() == current_.Value())
        return true;
    // An unknown id has already returned by now, so a failed call leaves language and font as they
    // were.
    current_ = language;
    // Called for its side effect: `TryGetValue` reads `fallback_` directly and would otherwise
    // have nothing to fall back on.
    Fallback();
    if (!language->TryGetFont(currentFont))
        currentFont = fallbackFont;
    return true;
}

bool LocalisationManager::SetFallbackLanguage(std::string_view id)
{
    const SerInt<ILocalisationLanguage> language = FindLanguage(id);
    if (language)
        fallback_ = language;
    return language.IsDefined();
}

ILocalisationLanguage* LocalisationManager::Current()
{
    // This replaces a fallback that was set before, too.
    if (!current_ && languages.Count() > 0)
        current_ = fallback_ = languages.items.front();
    return current_.Value();
}

ILocalisationLanguage* LocalisationManager::Fallback()
{
    if (!fallback_ && languages.Count() > 0)
        fallback_ = languages.items.front();
    return fallback_.Value();
}

std::vector<ILocalisationLanguage*> LocalisationManager::ValidLanguages() const
{
    return languages.ToArray();
}

bool LocalisationManager::TryGetValue(std::string_view id, std::string& value)
{
    const ILocalisationLanguage* current = Current();
    if (current && current->TryGetValue(id, value))
        return true;
    if (fallback_ && fallback_->TryGetValue(id, value))
        return true;
    value.clear();
    // The id is copied as the caller wrote it, not in lower case, and repeated misses are listed
    // repeatedly.
    if (misses)
        misses->emplace_back(id);
    return false;
}

std::string LocalisationManager::GetValue(std::string_view id)
{
    std::string value;
    return TryGetValue(id, value) ? value : "LOC_ERROR";
}

void LocalisationManager::RecordMisses(std::vector<std::string>* into)
{
    misses = into;
}

void LocalisationManager::Describe(engine::Fields& f)
{
    const auto get = [this] {
        std::vector<std::shared_ptr<ILocalisationLanguage>> list;
        for (const auto& language : languages.items)
            list.push_back(language.Owned());
        return list;
    };
    const auto set = [this](const std::vector<std::shared_ptr<ILocalisationLanguage>>& list) {
        languages.items.assign(list.begin(), list.end());
    };
    f("Languages", get, set)("fallbackFont", fallbackFont)("fallbackFontThin", fallbackFontThin);
}

std::string LocalisationKeyReference::Value() const
{
    std::string value;
    // A missing manager and an unknown key give the same marker, so callers can't tell them apart
    // by the text.
    return manager && manager->TryGetValue(id, value) ? value : LocalisationManager::NullKey;
}

void LocalisationKeyReference::Describe(engine::Fields& f)
{
    f("manager", manager)("id", id);
}

}  // namespace Tamsel
