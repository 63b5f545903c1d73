/*
 * Turns pointer, selection and focus events into one visible state, and finds where a step in some
 * direction leads. Handlers set a flag and call Refresh, which derives the state from all flags
 * and passes it to DoStateTransition; OnFrame catches changes that come from groups above. Enabled
 * elements share one static list, which FindNeighbour searches. Button sends clicks and submits
 * through one call, and Slider turns pointer places and steps into a value.
 */
#include "engine/interface/Selectable.h"

#include <algorithm>

#include "engine/interface/Canvas.h"
#include "engine/interface/EventSystem.h"
#include "engine/interface/ScrollView.h"
#include "engine/objects/RectTransform.h"
#include "engine/view/Camera.h"

namespace engine {

namespace {
std::vector<Selectable*>& Enabled()
{
    static std::vector<Selectable*> all;
    return all;
}

Rect BoundsOf(const Selectable& one)
{
    const Vector2 place = one.Object().Position().XY();
    // Without a RectTransform the element counts as a point, an empty rect whose centre is its
    // position.
    return one.Object().Rect() ? one.Object().Rect()->WorldBounds() : Rect{place.x, place.y, 0, 0};
}
}  // namespace

const std::vector<Selectable*>& Selectable::All()
{
    return Enabled();
}

void Selectable::OnCreate()
{
    if (!target)
        target = Object().Get<Graphic>();
}

void Selectable::OnEnable()
{
    Enabled().push_back(this);
    Refresh(true);
}

void Selectable::OnDisable()
{
    std::erase(Enabled(), this);
    // Cleared here because the exit or release may not reach a disabled element, which would then
    // come back looking hovered or pressed.
    hovered_ = pressed_ = selected_ = false;
    Refresh(true);
}

void Selectable::OnFocus(bool focused)
{
    if (focused || !pressed_)
        return;
    pressed_ = false;
    Refresh(true);
}

// Comparing with shown_ keeps a running fade from being started again in each frame.
void Selectable::OnFrame(float)
{
    // A group somewhere above may have been switched on or off.
    if (CurrentState() != shown_)
        Refresh(false);
}

bool Selectable::IsInteractable() const
{
    return interactable_ && CanvasGroup::IsInteractable(Object());
}

void Selectable::SetInteractable(bool interactable)
{
    interactable_ = interactable;
    if (!interactable && EventSystem::Current() && EventSystem::Current()->Selected() == &Object())
        EventSystem::Current()->SetSelected(nullptr);
    Refresh(false);
}

Selectable::State Selectable::CurrentState() const
{
    // The first match wins: an element both pressed and selected shows Pressed, and after the
    // release Selected, even with the cursor still above it.
    if (!IsInteractable())
        return State::Disabled;
    if (pressed_)
        return State::Pressed;
    if (selected_)
        return State::Selected;
    return hovered_ ? State::Highlighted : State::Normal;
}

// Doesn't ask whether the state differs, so a DoStateTransition must cope with the same state
// twice in a row, as when the pointer leaves a disabled element.
void Selectable::Refresh(bool instant)
{
    shown_ = CurrentState();
    DoStateTransition(shown_, instant);
}

void Selectable::DoStateTransition(State state, bool instant)
{
    if (target && tintsTarget)
        target->CrossFade(colors[std::size_t(state)], instant ? 0 : fadeSeconds);
}

void Selectable::OnPointerEnter(PointerEvent&)
{
    hovered_ = true;
    Refresh(false);
}

void Selectable::OnPointerExit(PointerEvent&)
{
    hovered_ = false;
    Refresh(false);
}

void Selectable::OnPointerDown(PointerEvent& event)
{
    if (event.button != MouseButton::Left)
        return;
    if (IsInteractable() && navigation != Navigation::None && EventSystem::Current())
        EventSystem::Current()->SetSelected(&Object(), &event);
    pressed_ = true;
    Refresh(false);
}

void Selectable::OnPointerUp(PointerEvent& event)
{
    if (event.button != MouseButton::Left)
        return;
    pressed_ = false;
    Refresh(false);
}

void Selectable::OnSelect(PointerEvent*)
{
    selected_ = true;
    Refresh(false);
}

void Selectable::OnDeselect(PointerEvent*)
{
    selected_ = false;
    Refresh(false);
}

Selectable* Selectable::FindNeighbour(MoveDirection direction) const
{
    // The explicit neighbour is returned without the tests below; an empty slot falls through to
    // the search.
    if (Selectable* chosen = neighbours[std::size_t(direction)].Get(); chosen && navigation == Navigation::Explicit)
        return chosen;
    const Rect from = BoundsOf(*this);
    constexpr Vector2 kDirections[] = {{-1, 0}, {0, 1}, {1, 0}, {0, -1}};
    const Vector2 straight = kDirections[std::size_t(direction)];
    struct Way {
        Selectable* to;
        bool aside;
        float score;
    };
    std::vector<Way> ways;
    for (Selectable* other : Enabled()) {
        if (other->navigation == Navigation::None || !other->IsInteractable())
            continue;
        const Rect there = BoundsOf(*other);
        const Vector2 way = there.Center() - from.Center();
        const float ahead = Dot(way, straight);
        // Drops what lies behind or level, and also this element itself, whose offset is zero.
        if (ahead <= 0)
            continue;
        const bool aside = straight.x != 0 ? there.y >= from.YMax() || there.YMax() <= from.y
                                           : there.x >= from.XMax() || there.XMax() <= from.x;
        constexpr float kWidest = 0.42f;  // 65 degrees: nobody looks for it further aside
        // For a step to the right, an offset of (30, 100) is dropped, since 30 < 0.42 * 104.4;
        // (50, 100) stays, since 50 > 0.42 * 111.8.
        if (aside && ahead < kWidest * way.Length())
            continue;
        // Near and straight ahead wins over near but aside.
        ways.push_back({other, aside, ahead / way.LengthSquared()});
    }
    // Whatever shares the row or column comes first, however far away; the score decides among
    // equals. It is the cosine of the angle divided by the distance, so offsets of (100, 0) and
    // (50, 50) both score 0.01.
    std::ranges::sort(ways,
                      [](const Way& a, const Way& b) { return a.aside != b.aside ? b.aside : a.score > b.score; });
    // The reach test costs a hit test, so it comes last and stops at the first one that passes.
    const auto next = std::ranges::find_if(ways, [](const Way& way) { return way.to->CanBeReached(); });
    return next == ways.end() ? nullptr : next->to;
}

bool Selectable::CanBeReached() const
{
    const Graphic* touch = Object().Get<Graphic>();
    if (!Canvas::TakesTouches(Object()) || (touch && !touch->catchesTouches))
        return false;
    const Camera* camera = Camera::Main();
    EventSystem* system = EventSystem::Current();
    if (!camera || !system)
        return true;
    // An entry that is scrolled out of view would not be hit itself, so its list is looked for
    // instead.
    const auto* list = Object().GetInParents<ScrollView>();
    const SceneObject& wanted = list ? list->Object() : Object();
    const Vector3 place = wanted.Rect() ? Vector3(wanted.Rect()->WorldBounds().Center()) : wanted.Position();
    // A hit on the wanted object or its children settles it. Another selectable is passed over,
    // while something that belongs to no selectable counts as a cover. Without either, the place
    // counts as free.
    for (const InterfaceHit& hit : system->HitTest(camera->WorldToScreen(place))) {
        if (hit.object && hit.object->IsChildOf(wanted))
            return true;
        if (hit.object && !hit.object->GetInParents<Selectable>())
            return false;
    }
    return true;
}

void Button::Press()
{
    if (IsActiveAndEnabled() && IsInteractable())
        onClick();
}

void Button::OnPointerClick(PointerEvent& event)
{
    if (event.button == MouseButton::Left)
        Press();
}

void Button::OnSubmit()
{
    Press();
}

void Slider::OnEnable()
{
    Selectable::OnEnable();
    Place();
}

void Slider::SetValue(float value, bool tell)
{
    // The bounds are put in order first, since std::clamp needs low <= high and minimum may be the
    // larger one.
    value = std::clamp(value, std::min(minimum, maximum), std::max(minimum, maximum));
    if (wholeNumbers)
        value = std::round(value);
    if (value == value_)
        return;
    value_ = value;
    Place();
    if (tell)
        onValueChanged(value_);
}

void Slider::Place()
{
    // The value can lie outside the range until it is set: with 5 to 10 and the initial 0 the
    // share would be -1.
    const float share = Clamp01(NormalizedValue());
    if (fillPart) {
        RectTransform& rect = fillPart->MakeRect();
        rect.SetAnchors({0, 0}, vertical ? Vector2{1, share} : Vector2{share, 1});
    }
    if (handlePart) {
        RectTransform& rect = handlePart->MakeRect();
        rect.SetAnchors(vertical ? Vector2{0.5f, share} : Vector2{share, 0.5f});
        rect.SetAnchoredPosition({});
    }
}

void Slider::Follow(const PointerEvent& event)
{
    const Camera* camera = Camera::Main();
    const RectTransform* rect = handlePart && handlePart->Parent() ? handlePart->Parent()->Rect() : Object().Rect();
    if (!camera || !rect || !IsInteractable())
        return;
    const Vector2 local = rect->Object().ToLocal(camera->ScreenToWorld(event.position)).XY();
    const Rect area = rect->LocalRect();
    // Measured from the area's edge, which need not be 0: with x = -50 and width 200, a local x of
    // 0 gives 0.25, and so 2.5 on a range of 0 to 10.
    const float share = vertical ? (local.y - area.y) / area.height : (local.x - area.x) / area.width;
    SetValue(minimum + (maximum - minimum) * Clamp01(share));
}

void Slider::OnPointerDown(PointerEvent& event)
{
    Selectable::OnPointerDown(event);
    Follow(event);
}

void Slider::OnDrag(PointerEvent& event)
{
    Follow(event);
}

SceneObject* Slider::OnMove(MoveDirection direction)
{
    const MoveDirection less = vertical ? MoveDirection::Down : MoveDirection::Left;
    const MoveDirection more = vertical ? MoveDirection::Up : MoveDirection::Right;
    const float step = wholeNumbers ? 1 : (maximum - minimum) / 10;
    if (direction != less && direction != more)
        return nullptr;
    // At the end of the range SetValue changes nothing and tells nobody, yet the step still counts
    // as handled here.
    SetValue(value_ + (direction == more ? step : -step));
    return &Object();
}

}  // namespace engine
