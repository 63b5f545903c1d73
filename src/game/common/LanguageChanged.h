#pragma once

#include "foundation/Events.h"
#include "game/Engine.h"

namespace Scrumble {

/// Posted when all texts have to be shown in another language.
struct LanguageChanged : Tamsel::IEvent {};

}  // namespace Scrumble
