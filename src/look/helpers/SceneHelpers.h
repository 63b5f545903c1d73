#pragma once

#include "engine/events/Event.h"
#include "engine/objects/SceneObject.h"

namespace Tamsel {

/// Stays upright, whatever it hangs on.
class LookAtCamera final : public engine::Component {
    void OnFrame(float) override { Object().SetRotation({}); }
};

/// Tells others what becomes of its object.
class OnSceneObjectStateChange final : public engine::Component {
public:
    engine::Event<> onCreated, onEnabled, onDisabled;

private:
    void OnCreate() override { onCreated(); }
    void OnEnable() override { onEnabled(); }
    void OnDisable() override { onDisabled(); }
};

/// Marks its object.
class ProximityChecker final : public engine::Component {};

}  // namespace Tamsel
