#pragma once

// Only for the sources in this folder.

#include <GLES3/gl3.h>

namespace engine {

/// Number of the current device, or 0 without one.
int DeviceGeneration();
/// Frees a texture at the next good moment; may be called on any thread.
void DeleteTextureLater(unsigned handle, int generation);
void DeleteOldTextures();

}  // namespace engine
