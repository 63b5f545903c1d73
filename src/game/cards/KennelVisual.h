#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/interface/InputEvents.h"

namespace engine {
class CanvasGroup;
}

namespace Scrumble {

class Card;
class IUIElement;

/// The kennel lights up while a card can be dropped.
class KennelVisual final : public engine::Component {
public:
    Ref<engine::CanvasGroup> canvasGroup;  ///< the lamp
    Ref<engine::CanvasGroup> doorGroup;    ///< the doorway, which is as bright
    Ref<SceneObject> kennel;
    Ref<SceneObject> kennelPosA, kennelPosB;

protected:
    void OnStart() override;
    void OnFrame(float seconds) override;

private:
    void OnUIElementHover(IUIElement* element, InputEvents::EventState state);
    void OnCardDrag(Card* card, InputEvents::EventState state);
    void Place();

    float targetAlpha_ = 0;
    float velocity_ = 0;
    bool atB_ = true;
};

}  // namespace Scrumble
