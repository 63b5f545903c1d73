/*
 * Scrolls content by shifting its anchored position inside a window, and keeps a scrollbar in step
 * with it. Dragging, the wheel, the scrollbar and the glide after a throw all end in one move,
 * which updates the bar and tells the listeners. The late frame measures speed during a drag;
 * afterwards it pulls the content back from beyond an end or lets it glide. The bar holds a value
 * from 0 to 1 and stretches its handle by anchors.
 */
#include "engine/interface/ScrollView.h"

#include <algorithm>

#include "engine/base/Time.h"
#include "engine/objects/RectTransform.h"
#include "engine/view/Camera.h"

namespace engine {

SceneObject& ScrollView::Window() const
{
    return viewport ? *viewport : Object();
}

// Measured in the window and not in the content, because the content moves under the finger during
// a drag. Without a main camera it is zero.
Vector2 ScrollView::ToLocal(Vector2 screen) const
{
    const Camera* camera = Camera::Main();
    return camera ? Window().ToLocal(camera->ScreenToWorld(screen)).XY() : Vector2{};
}

/// How far the content would reach beyond an end after this move; what is smaller than the window sticks to the upper
/// left.
Vector2 ScrollView::Overshoot(Vector2 move) const
{
    const Rect window = Window().MakeRect().LocalRect();
    const Rect local = content->MakeRect().LocalRect();
    const Vector2 at = Window().ToLocal(content->Position()).XY() + move;
    Vector2 beyond;
    // With a window from 0 to 100, content whose left edge would be at 20 gives 20, and one whose
    // right edge would be at 80 gives -20. Taking the result off the move stops exactly at the
    // end.
    if (horizontal) {
        const float left = at.x + local.x, right = at.x + local.XMax();
        if (left > window.x || local.width <= window.width)
            beyond.x = left - window.x;
        else if (right < window.XMax())
            beyond.x = right - window.XMax();
    }
    if (vertical) {
        const float top = at.y + local.YMax(), bottom = at.y + local.y;
        if (top < window.YMax() || local.height <= window.height)
            beyond.y = top - window.YMax();
        else if (bottom > window.y)
            beyond.y = bottom - window.y;
    }
    return beyond;
}

// Needs `content`; the callers check it. A move of zero tells nobody.
void ScrollView::Move(Vector2 by)
{
    if (by == Vector2{})
        return;
    RectTransform& rect = content->MakeRect();
    rect.SetAnchoredPosition(rect.AnchoredPosition() + by);
    const Vector2 position = NormalizedPosition();
    // The bar is set silently: its event would lead back through `FollowScrollbar`, which stops
    // the movement and forces the content to the bar's clamped and stepped value.
    if (scrollbar)
        scrollbar->SetValue(vertical ? position.y : position.x, false);
    onValueChanged(position);
}

// The share of the hidden part that lies to the left or below. With a window 100 high, content of
// 300 and its bottom 150 below the window's, this is 150 / 200 = 0.75. It leaves 0 to 1 beyond an
// end; if nothing is hidden it is left and top.
Vector2 ScrollView::NormalizedPosition() const
{
    if (!content)
        return {0, 1};
    const Rect window = Window().MakeRect().LocalRect();
    const Rect local = content->MakeRect().LocalRect();
    const Vector2 at = Window().ToLocal(content->Position()).XY();
    const Vector2 hidden = local.Size() - window.Size();
    return {hidden.x > 0 ? (window.x - at.x - local.x) / hidden.x : 0,
            hidden.y > 0 ? (window.y - at.y - local.y) / hidden.y : 1};
}

void ScrollView::SetNormalizedPosition(Vector2 position)
{
    if (!content)
        return;
    const Vector2 hidden = content->MakeRect().Size() - Window().MakeRect().Size();
    // Current minus wanted, since content goes down to show what is higher up: from 0.75 to 1 with
    // 200 hidden moves it by -50.
    const Vector2 change = NormalizedPosition() - position;
    Move({horizontal && hidden.x > 0 ? change.x * hidden.x : 0, vertical && hidden.y > 0 ? change.y * hidden.y : 0});
    velocity_ = {};
}

void ScrollView::Reveal(const SceneObject& part)
{
    if (!content || !part.Rect() || !part.IsChildOf(*content))
        return;
    const Rect window = Window().MakeRect().LocalRect(), bounds = part.Rect()->WorldBounds();
    const Vector2 low = Window().ToLocal(Vector3(bounds.Min())).XY(),
                  high = Window().ToLocal(Vector3(bounds.Max())).XY();
    // A part that ends too far up or right is brought back to that edge. One that starts too early
    // moves forward, but not past the far edge, so of a part bigger than the window the upper or
    // right end stays in view.
    const auto inside = [](float from, float to, float start, float end) {
        return to > end ? end - to : from < start ? std::min(start - from, end - to) : 0;
    };
    const Vector2 move{horizontal ? inside(low.x, high.x, window.x, window.XMax()) : 0,
                       vertical ? inside(low.y, high.y, window.y, window.YMax()) : 0};
    if (move == Vector2{})
        return;
    Move(move - Overshoot(move));
    velocity_ = {};
}

void ScrollView::OnStart()
{
    if (scrollbar)
        Listen(scrollbar->onValueChanged, &ScrollView::FollowScrollbar);
}

void ScrollView::FollowScrollbar(float value)
{
    Vector2 position = NormalizedPosition();
    (vertical ? position.y : position.x) = value;
    SetNormalizedPosition(position);
}

void ScrollView::OnPrepareDrag(PointerEvent& event)
{
    // Who stops it while it runs doesn't mean what happens to lie there.
    constexpr float kRuns = 100;
    // Read before the speed is cleared on the next line. A click already ruled out stays so.
    event.clickPossible &= velocity_.Length() < kRuns;
    velocity_ = {};
}

void ScrollView::OnBeginDrag(PointerEvent& event)
{
    if (!content)
        return;
    // A further finger takes over the lead here; starting anew from its place and the content's
    // keeps the content from jumping.
    dragging_ = true;
    finger_ = event.id;
    dragStart_ = ToLocal(event.position);
    contentStart_ = last_ = content->MakeRect().AnchoredPosition();
}

void ScrollView::OnDrag(PointerEvent& event)
{
    if (!dragging_)
        OnBeginDrag(event);  // another finger has just let go
    if (!dragging_ || !content || event.id != finger_)
        return;
    // Reckoned from the start of the drag instead of adding up steps, so what was held back beyond
    // an end isn't lost when the finger returns.
    Vector2 wanted = contentStart_ + ToLocal(event.position) - dragStart_;
    const Vector2 now = content->MakeRect().AnchoredPosition();
    Vector2 move{horizontal ? wanted.x - now.x : 0, vertical ? wanted.y - now.y : 0};
    // Beyond an end it gives way less and less.
    const Vector2 beyond = Overshoot(move);
    const Vector2 size = Window().MakeRect().Size();
    // Grows ever slower and stays below the length of the window: 200 beyond in a window of 400
    // shows as about 86.
    const auto give = [](float over, float length) {
        return length > 0 ? (1 - 1 / (std::abs(over) * 0.55f / length + 1)) * length * (over < 0 ? -1.0f : 1.0f) : 0;
    };
    move -= beyond;
    move += {give(beyond.x, size.x), give(beyond.y, size.y)};
    Move(move);
}

void ScrollView::OnEndDrag(PointerEvent& event)
{
    if (event.id != finger_)
        return;
    // A quick swipe may end in the frame in which it began.
    if (dragging_ && content && content->MakeRect().AnchoredPosition() != last_)
        MeasureSpeed();
    dragging_ = false;
}

void ScrollView::MeasureSpeed()
{
    const float seconds = Time::UnscaledDelta();
    if (seconds <= 0)
        return;
    const Vector2 now = content->MakeRect().AnchoredPosition();
    // Blends in the new speed by the length of the frame, about a sixth at 60 frames a second, so
    // one uneven frame hardly changes a throw. From a tenth of a second on the new speed replaces
    // the old.
    velocity_ = Lerp(velocity_, (now - last_) / seconds, Clamp01(seconds * 10));
    last_ = now;
}

void ScrollView::OnScroll(PointerEvent& event)
{
    if (!content)
        return;
    // If it scrolls only sideways, an ordinary wheel moves it too. Unlike a drag, the wheel stops
    // at the ends.
    Vector2 move{horizontal ? (vertical ? event.scroll.x : event.scroll.x + event.scroll.y) * scrollStep : 0,
                 vertical ? -event.scroll.y * scrollStep : 0};
    Move(move - Overshoot(move));
    velocity_ = {};
}

// Otherwise it would go on with an old drag or glide when enabled again.
void ScrollView::OnDisable()
{
    dragging_ = false;
    velocity_ = {};
}

void ScrollView::OnLateFrame(float)
{
    const float seconds = Time::UnscaledDelta();
    if (!content || seconds <= 0)
        return;
    // Done in each late frame, as content or window may have changed size without a move.
    if (scrollbar) {
        const Vector2 whole = content->MakeRect().Size(), seen = Window().MakeRect().Size();
        scrollbar->SetSize(vertical ? (whole.y > 0 ? seen.y / whole.y : 1) : (whole.x > 0 ? seen.x / whole.x : 1));
    }
    if (dragging_) {
        MeasureSpeed();
        return;
    }
    const Vector2 beyond = Overshoot({});
    // Comes before the test of `inertia`, so content returns from beyond an end even without it.
    // The speed of a throw goes into the damping, and what is left of it is kept for the next
    // frame.
    if (beyond.LengthSquared() > 0.01f) {
        Vector3 speed{velocity_};
        const Vector3 next = SmoothDamp(Vector3(beyond), {}, speed, elasticity, 1e6f, seconds);
        velocity_ = speed.XY();
        Move(next.XY() - beyond);
        return;
    }
    if (!inertia || velocity_.LengthSquared() < 1) {
        velocity_ = {};
        return;
    }
    // The power makes the slowing independent of the frame rate: at 0.135 a speed of 1000 is 135
    // after a second, however many frames that took.
    velocity_ *= std::pow(slowdown, seconds);
    Move(velocity_ * seconds);
}

void Scrollbar::SetValue(float value, bool tell)
{
    value = Clamp01(value);
    // With 5 steps, 0.6 becomes 2.4, rounds to 2 and gives 0.5. Below 2 steps nothing snaps, which
    // also avoids dividing by zero.
    if (steps > 1)
        value = std::round(value * float(steps - 1)) / float(steps - 1);
    if (value == value_)
        return;
    value_ = value;
    Place();
    if (tell)
        onValueChanged(value_);
}

void Scrollbar::SetSize(float size)
{
    // The lower limit keeps a handle to take hold of, however long the content is.
    size = std::clamp(size, 0.08f, 1.0f);
    if (size == size_)
        return;
    size_ = size;
    Place();
}

void Scrollbar::Place()
{
    if (!handle)
        return;
    // The handle covers `size_` of the bar, so its start has only the rest to move in: value 1 and
    // size 0.2 put it from 0.8 to 1.
    const float start = value_ * (1 - size_);
    RectTransform& rect = handle->MakeRect();
    rect.SetAnchors(vertical ? Vector2{0, start} : Vector2{start, 0},
                    vertical ? Vector2{1, start + size_} : Vector2{start + size_, 1});
    rect.SetOffsets({}, {});
}

void Scrollbar::Follow(const PointerEvent& event)
{
    const Camera* camera = Camera::Main();
    // A handle that fills the bar has nowhere to go, and the division below would be by zero.
    if (!camera || size_ >= 1)
        return;
    const Rect area = Object().MakeRect().LocalRect();
    const Vector2 local = Object().ToLocal(camera->ScreenToWorld(event.position)).XY();
    const float share = vertical ? (local.y - area.y) / area.height : (local.x - area.x) / area.width;
    // Puts the middle of the handle under the pointer: at 0.6 of the bar with size 0.2 the value
    // is 0.5 / 0.8 = 0.625. Places too near an end are clamped by `SetValue`.
    SetValue((share - size_ / 2) / (1 - size_));
}

}  // namespace engine
