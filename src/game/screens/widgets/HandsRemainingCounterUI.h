#pragma once

#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/tweens/Tween.h"
#include "game/Engine.h"
#include "game/interface/IUIElement.h"

namespace Scrumble {

/// A tab that slides out and tells how many hands are left whenever that changes.
class HandsRemainingCounterUI final : public Component, public IUIElement {
public:
    Ref<engine::Image> longImage;  ///< the tab
    Ref<engine::Text> text, blurbText;
    std::vector<Color> UIColors;  ///< by hands that are left
    Ref<SceneObject> defaultPosition, expandedPosition;
    bool twoLineBlurb = false;  ///< one word on each line

    engine::RectTransform* UITransform() const override { return transform_ ? transform_->Rect() : nullptr; }
    void SetUITransform(SceneObject* object) { transform_ = object; }

private:
    void OnStart() override;
    void OnFrame(float seconds) override;
    void OnDestroy() override { sequence_.Stop(); }
    void ShowHandCountChange(int count);
    void ShowCount(int count);

    Ref<SceneObject> transform_;
    engine::Tween sequence_;
};

}  // namespace Scrumble
