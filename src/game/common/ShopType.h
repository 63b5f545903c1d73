#pragma once

namespace Scrumble {

/// The shops that open during a match.
enum class ShopType : int { PetShop = 0, DogWash = 1, Discipline = 2, Reward = 3 };

}  // namespace Scrumble
