#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/assets/Asset.h"
#include "foundation/references/ID.h"
#include "foundation/references/SerList.h"

namespace engine {
class Fields;
class Font;
template <class Base>
struct Kind;
}  // namespace engine

namespace Tamsel {

/// A text that the player reads, under its key.
class ILocalisationKey : public IID {
public:
    virtual std::string Value() const = 0;

    virtual void Describe(engine::Fields& f) = 0;
    static std::span<const engine::Kind<ILocalisationKey>> Kinds();
};

class ILocalisationLanguage : public ISerializableInterface {
public:
    virtual std::string ID() const = 0;
    virtual std::string Title() const = 0;
    virtual std::string IsoKey() const = 0;  ///< two small letters
    virtual bool TryGetValue(std::string_view id, std::string& value) const = 0;
    virtual bool TryGetFont(std::shared_ptr<engine::Font>& font) const = 0;
};

class ILocalisationManager : public ISerializableInterface {
public:
    virtual void Initialise(std::string_view language, std::string_view fallback) = 0;
    virtual bool TryGetValue(std::string_view id, std::string& value) = 0;
    virtual std::string GetValue(std::string_view id) = 0;
    virtual bool SetLanguage(std::string_view id) = 0;
    virtual ILocalisationLanguage* Current() = 0;
    virtual ILocalisationLanguage* Fallback() = 0;
    virtual std::vector<ILocalisationLanguage*> ValidLanguages() const = 0;
};

class LocalisationKVP final : public ILocalisationKey {
public:
    LocalisationKVP() = default;
    LocalisationKVP(std::string key, std::string value) : key(std::move(key)), value(std::move(value)) {}
    std::string ID() const override { return key; }
    std::string Value() const override { return value; }
    void Describe(engine::Fields& f) override;

    std::string key;
    std::string value;
};

/// All texts in one language.
class LocalisationLanguage final : public engine::Asset, public ILocalisationLanguage {
public:
    explicit LocalisationLanguage(std::string name = {}) { SetName(std::move(name)); }

    std::string title;
    std::string isoKey;
    /// The first of several entries with the same key counts.
    SerList<ILocalisationKey> localKeys;
    std::shared_ptr<engine::Font> fontAsset;  ///< null: the usual one

    std::string ID() const override { return Name(); }
    std::string Title() const override { return title; }
    std::string IsoKey() const override { return isoKey; }
    /// Capitals and small letters are the same in a key.
    bool TryGetValue(std::string_view id, std::string& value) const override;
    bool TryGetFont(std::shared_ptr<engine::Font>& font) const override;

    /// To be called after an entry of `localKeys` was replaced; new ones at the end are noticed.
    void Refresh() { positions_.clear(); }
    void Describe(engine::Fields& f) override;

private:
    // There are some thousand texts, and every label asks for its own.
    mutable std::unordered_map<std::string, int> positions_;
    mutable int known_ = 0;
};

/// Finds texts in the player's language, or else in the one to fall back on.
class LocalisationManager final : public engine::Asset, public ILocalisationManager {
public:
    static constexpr const char* NullKey = "MISSING";

    SerList<ILocalisationLanguage> languages;
    std::shared_ptr<engine::Font> fallbackFont, fallbackFontThin;
    std::shared_ptr<engine::Font> currentFont;  ///< of the current language

    /// Both are found by name, title or code. Without a match the first language serves as both.
    void Initialise(std::string_view language, std::string_view fallback) override;
    bool SetLanguage(std::string_view id) override;
    bool SetFallbackLanguage(std::string_view id);
    ILocalisationLanguage* Current() override;
    ILocalisationLanguage* Fallback() override;
    std::vector<ILocalisationLanguage*> ValidLanguages() const override;

    bool TryGetValue(std::string_view id, std::string& value) override;
    /// "LOC_ERROR" when nobody knows the key.
    std::string GetValue(std::string_view id) override;
    /// For tests: the keys that nobody knew are written down here, until null is given.
    static void RecordMisses(std::vector<std::string>* into);
    void Describe(engine::Fields& f) override;

private:
    SerInt<ILocalisationLanguage> FindLanguage(std::string_view id) const;

    SerInt<ILocalisationLanguage> current_, fallback_;
};

/// Stands for a text of another service.
class LocalisationKeyReference final : public engine::Tracked, public ILocalisationKey {
public:
    std::shared_ptr<LocalisationManager> manager;
    std::string id;

    std::string ID() const override { return id; }
    std::string Value() const override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Tamsel
