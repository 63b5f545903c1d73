#pragma once

#include "engine/events/Event.h"
#include "foundation/Events.h"
#include "game/yard/traits/Trait.h"

namespace Scrumble {
class PlayerCardsHand;

/// The player draws a card when the dog merges.
class Digs final : public Trait, public Tamsel::IEventOrigin {
public:
    static inline bool overrideDig = false;  ///< raises `DigDrawOverride` instead of drawing
    static inline Event<Digs&> DigDrawOverride;
    static inline Event<Digs&> OnDigWithNoCards;  ///< the draw pile was empty

    void ForceDig();
    void CallDrawOverrideExternal() { DigDrawOverride.Raise(*this); }

    void UpdateTrait() override;

protected:
    void OnStart() override;

private:
    void Dig();
    Ref<PlayerCardsHand> player_;
};

}  // namespace Scrumble
