#pragma once

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "game/Engine.h"

namespace Scrumble {

/// Lets the yard stand still for an instant, so that a hit is felt.
class ImpactFrame final : public Component {
public:
    static ImpactFrame* Instance();
    void Trigger(float seconds);

    static void ResetStatics();

private:
    void OnCreate() override;
    void OnDestroy() override;
    Task<void> Hold(float seconds);
};

}  // namespace Scrumble
