#pragma once

#include "game/yard/items/NonDogEntity.h"

namespace Scrumble {

/// A rule that makes life harder for some cards.
class Challenge : public NonDogEntity {};

}  // namespace Scrumble
