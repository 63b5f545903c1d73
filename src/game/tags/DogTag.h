#pragma once

#include "engine/objects/Component.h"
#include "foundation/ISerializableInterface.h"
#include "game/catalogue/ICardComponent.h"

namespace Scrumble {

/// A passive effect that hangs on the collar as a card. It starts when its row switches it on.
class DogTag : public engine::Component,
               public virtual ICardComponent,
               public virtual IComponentID,
               public Tamsel::IEventOrigin {
public:
    bool IsBeingSold = false;

    /// Its card is leaving the collar.
    virtual void HandleTagDestroy() {}
};

}  // namespace Scrumble
