#pragma once

#include <string>

namespace Scrumble {

struct ComponentClass;

/// Registers the bodies of both groups of dogs, "entities/dogs/group1/prefabs/A" to "…/K" and the same for "group2",
/// and those of the trainer items and disciplines, "entities/prefabs/Bone" and so on.
/// The catalogue of assets has to be open.
void RegisterBodies();

/// The name of the body that a card of this class asks for. It is that of the class, but `OpenPetShop` is a "PetShop".
std::string BodyOf(const ComponentClass& kind);

}  // namespace Scrumble
