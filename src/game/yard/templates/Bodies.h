#pragma once

namespace Scrumble {

/// Registers the bodies of both groups of dogs: "entities/dogs/group1/prefabs/A" to "…/K", and the same for "group2".
/// The catalogue of assets has to be open.
void RegisterBodies();

}  // namespace Scrumble
