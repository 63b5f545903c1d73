#pragma once

#include <cstdint>

#include "engine/interface/PointerEvent.h"

namespace engine {

class Scrollbar;

/// Shows a part of a bigger content, which is dragged, thrown or scrolled.
class ScrollView : public Component,
                   public IPrepareDrag,
                   public IBeginDrag,
                   public IDrag,
                   public IEndDrag,
                   public IScroll {
public:
    Ref<SceneObject> content;
    Ref<SceneObject> viewport;  ///< null: this object
    bool horizontal = false, vertical = true;
    bool inertia = true;
    float slowdown = 0.135f;   ///< the share of its speed that is left after a second
    float elasticity = 0.1f;   ///< seconds to come back from beyond an end
    float scrollStep = 60;     ///< canvas units for each notch of the wheel
    Ref<Scrollbar> scrollbar;  ///< shows how far it is, and can be dragged instead
    Event<Vector2> onValueChanged;

    /// 0 to 1 from the lower left end; 1 is the top.
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(Vector2 position);
    void ToTop() { SetNormalizedPosition({0, 1}); }
    /// Scrolls just as far as it takes to see a part of the content whole.
    void Reveal(const SceneObject& part);
    Vector2 Velocity() const { return velocity_; }
    void SetVelocity(Vector2 velocity) { velocity_ = velocity; }
    void StopMovement() { velocity_ = {}; }

    void OnPrepareDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

private:
    void OnStart() override;
    void OnLateFrame(float seconds) override;
    void OnDisable() override;
    SceneObject& Window() const;
    Vector2 ToLocal(Vector2 screen) const;
    Vector2 Overshoot(Vector2 move) const;
    void Move(Vector2 by);
    void MeasureSpeed();
    void FollowScrollbar(float value);

    Vector2 velocity_, dragStart_, contentStart_, last_;
    bool dragging_ = false;
    std::int64_t finger_ = 0;  ///< that leads; of several, the one that came last
};

/// Shows and sets how far something is scrolled. With steps it snaps to so many places.
class Scrollbar : public Component, public IPointerDown, public IPrepareDrag, public IDrag {
public:
    Ref<SceneObject> handle;
    bool vertical = true;
    int steps = 0;
    Event<float> onValueChanged;

    float Value() const { return value_; }
    void SetValue(float value, bool tell = true);
    /// The share of the whole that can be seen: the length of the handle.
    void SetSize(float size);

    void OnPointerDown(PointerEvent& event) override { Follow(event); }
    void OnPrepareDrag(PointerEvent& event) override { event.useDragThreshold = false; }
    void OnDrag(PointerEvent& event) override { Follow(event); }

private:
    void OnEnable() override { Place(); }
    void Follow(const PointerEvent& event);
    void Place();
    float value_ = 1, size_ = 0.2f;
};

}  // namespace engine
