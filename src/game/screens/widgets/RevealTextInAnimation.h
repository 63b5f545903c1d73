#pragma once

#include "engine/interface/Graphic.h"
#include "game/Engine.h"

namespace Scrumble {

/// For an animation that ends with a text.
class RevealTextInAnimation final : public Component {
public:
    Ref<engine::Text> text;

    void RevealText() { text->color = Color::Black(); }
};

}  // namespace Scrumble
