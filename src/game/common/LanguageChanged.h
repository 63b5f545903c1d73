#pragma once

#include "foundation/Events.h"
#include "game/Engine.h"

namespace Tamsel {
class ILocalisationLanguage;
}

namespace Scrumble {

/// Posted when all texts have to be shown in another language.
struct LanguageChanged : Tamsel::IEvent {
    explicit LanguageChanged(Tamsel::ILocalisationLanguage* language = nullptr) : language(language) {}
    Tamsel::ILocalisationLanguage* language;  ///< the one in use now, or null
};

}  // namespace Scrumble
