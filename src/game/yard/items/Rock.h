#pragma once

#include "game/yard/items/NonDogEntity.h"

namespace Scrumble {

/// Lies in the yard and is in the way.
class Rock : public NonDogEntity {
public:
    std::string ID() const override { return "rock"; }
};

}  // namespace Scrumble
