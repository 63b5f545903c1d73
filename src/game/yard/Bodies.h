#pragma once

namespace Scrumble {

/// Registers the bodies of both groups of dogs, "entities/dogs/group1/prefabs/A" to "…/K" and the same for "group2",
/// and those of the trainer items, "entities/prefabs/Bone" and so on.
/// The catalogue of assets has to be open.
void RegisterBodies();

}  // namespace Scrumble
