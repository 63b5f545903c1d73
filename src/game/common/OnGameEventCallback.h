#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/common/GameEvents.h"

namespace Scrumble {

/// Lets a template react when a shop opens or closes.
class OnGameEventCallback final : public Component {
public:
    engine::Event<> OnShopEnter, OnShopExit;

private:
    void OnStart() override { Listen(GameEvents::ActiveShop, &OnGameEventCallback::OnShopUpdated); }
    void OnShopUpdated(const Ref<Shop>& shop) { (shop ? OnShopEnter : OnShopExit).Raise(); }
};

}  // namespace Scrumble
