#pragma once

#include <vector>

#include "game/catalogue/ICardEntity.h"

namespace Scrumble {

/// A shop that can tell what its tier has to offer.
class IShopTier {
public:
    virtual ~IShopTier() = default;
    /// Adds them to the list.
    virtual void GetTierCards(std::vector<CardDataPtr>& cards) const = 0;
};

}  // namespace Scrumble
