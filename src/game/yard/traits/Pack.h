#pragma once

#include <optional>
#include <string>

#include "foundation/Events.h"
#include "game/catalogue/ICardEntity.h"
#include "game/catalogue/Replacement.h"
#include "game/catalogue/Switch.h"
#include "game/yard/traits/Trait.h"

namespace Scrumble {
class Card;

/// Brings another dog along, from the draw pile.
class Pack final : public Trait, public Tamsel::IEventOrigin {
public:
    /// While it is set, the one that comes along flies to a dog of its own size.
    static inline Switch ShepherdActive;

    std::string SearchFilter = "dog";
    /// Done instead of bringing one along.
    Replacement<Pack&> OverridePackAction;

    /// Plays a card of the draw pile. Null if none fits.
    static Card* PlayPackCard(const std::string& searchFilter, Tamsel::IEventOrigin* origin, Vector3 endPosition);
    /// Plays this record, from the deck unless told otherwise.
    static Card* PlayTemporaryPackCard(CardDataPtr cardData, Tamsel::IEventOrigin* origin, Vector3 endPosition,
                                       std::optional<Vector3> startPosition = {});

protected:
    void OnFrame(float seconds) override;
};

}  // namespace Scrumble
