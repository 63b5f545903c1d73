#pragma once

#include "game/interface/InputEvents.h"
#include "game/interface/UIObject.h"

namespace engine {
class Animator;
}

namespace Scrumble {

class Dog;

/// The hand that pets a dog when it is touched.
class PlayerHand final : public UIObject {
public:
    Ref<engine::Animator> animator;
    float zOffset = 20;

    void SelectEntity(YardEntity* entity);
    /// Leaves the dog alone.
    void Hide() override;
    Tamsel::ListenerResponse OnYardEntitySelect(InputEvents::OnYardEntitySelect& event);

protected:
    void OnStart() override;
    void OnFrame(float seconds) override;

private:
    Ref<Dog> target_;
};

}  // namespace Scrumble
