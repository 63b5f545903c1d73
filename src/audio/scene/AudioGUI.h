#pragma once

#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"

namespace Sonwick {

/// Writes into a text, while it is switched on, which voices play and how loud they are.
class AudioGUI final : public engine::Component {
public:
    engine::Ref<engine::Text> text;

private:
    void OnFrame(float seconds) override;
};

}  // namespace Sonwick
