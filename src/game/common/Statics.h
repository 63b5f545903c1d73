#pragma once

namespace Scrumble {

/// Sets back everything that outlives a call: before the first scene, and between the games of one process.
void ResetStatics();

}  // namespace Scrumble
