#pragma once

#include "engine/objects/Component.h"

namespace Scrumble {

/// For a button that opens the game's page in the store.
class WishlistButton final : public engine::Component {
public:
    void Select();
};

}  // namespace Scrumble
