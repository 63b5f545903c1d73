#pragma once

#include <string>

#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/common/LanguageChanged.h"

namespace Scrumble {

/// A label in the player's language.
class LocalisedText : public Component {
public:
    LocalisedText() = default;
    explicit LocalisedText(std::string key) : localisationKey(std::move(key)) {}

    Ref<engine::Text> text;       ///< null: the one on its object
    std::string localisationKey;  ///< empty: the name of its object
    bool useFallbackFont = false;
    bool useThinFont = false;  ///< for sentences

    void UpdateText();
    void OnLanguageChanged(LanguageChanged&) { UpdateText(); }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
};

}  // namespace Scrumble
