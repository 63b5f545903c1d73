#pragma once

namespace Scrumble {

/// Registers the panels of all shops under their addresses.
void RegisterShops();

}  // namespace Scrumble
