#pragma once

#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

// What screens may carry by these names. None of them does anything by itself.

class TransitionTarget final : public Component {
public:
    Ref<engine::Image> image;
};

class SettingsTextValue final : public Component {
public:
    Ref<engine::Text> screenResolution, screenMode;
};

class DisplayPlayerDogTag final : public Component {};

class GoalHandSPriteSwapper final : public Component {};

class SelectOnStartup final : public Component {};

}  // namespace Scrumble
