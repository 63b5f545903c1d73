#pragma once

namespace Scrumble {

/// Registers menu, gameplay screen, postcards and backdrops under their addresses.
void RegisterScreens();

}  // namespace Scrumble
