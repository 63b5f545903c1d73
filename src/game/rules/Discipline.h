#pragma once

#include "game/yard/items/NonDogEntity.h"

namespace Scrumble {

/// What a missed goal brings upon the yard.
class Discipline : public NonDogEntity {};

}  // namespace Scrumble
