#pragma once

#include "engine/objects/Component.h"
#include "game/catalogue/ICardComponent.h"

namespace Scrumble {

/// What a tool of the dog wash does to a card.
class DogWashComponent : public engine::Component, public virtual ICardComponent, public virtual IComponentID {};

}  // namespace Scrumble
