/*
 * Finds what lies below each finger or cursor and turns touches into calls of handler interfaces.
 * In each frame the first enabled EventSystem picks its first module and lets it process.
 * PointerModule keeps one record per pointer id, fills it from a hit test and then enters,
 * presses, drags and releases, in that order. Handlers run in the middle of all this and may
 * destroy objects or switch modules off, so objects are held by Ref and looked up again after a
 * call.
 */
#include "engine/interface/EventSystem.h"

#include <algorithm>
#include <utility>

#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/base/TypeName.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Graphic.h"
#include "engine/view/Screen.h"
#include "engine/view/Walk.h"

namespace engine {

namespace {
// In the order of enabling. When the first is disabled, the next one takes over by itself.
std::vector<EventSystem*> systems;
}  // namespace

EventSystem* EventSystem::Current()
{
    return systems.empty() ? nullptr : systems.front();
}
int EventSystem::Count()
{
    return int(systems.size());
}
void EventSystem::OnEnable()
{
    systems.push_back(this);
}

void EventSystem::OnDisable()
{
    std::erase(systems, this);
    // Lets go of presses at once, as no further Update may come to do it.
    if (active_)
        active_->Deactivate();
    active_ = nullptr;
}

float EventSystem::DragThresholdInPixels(std::int64_t pointer) const
{
    const float distance = pointer == Devices::kMouseFinger ? dragThreshold : 2 * dragThreshold;
    const Camera* camera = Camera::Main();
    const float view = camera ? camera->orthographicSize * 2 : 1080 * kCanvasUnit;
    // Without a camera the canvas unit cancels out: on a screen 2160 pixels high, a threshold of
    // 10 makes 20 pixels for the mouse and 40 for a finger.
    return distance * kCanvasUnit / view * float(Screen::Height());
}

void EventSystem::SetSelected(SceneObject* object, PointerEvent* event)
{
    if (selecting_ || selected_ == object)
        return;  // a handler of a change can't change it again
    selecting_ = true;
    // The new selection is in place before either call, so Selected() already tells the new object
    // during OnDeselect.
    const Ref<SceneObject> old = std::exchange(selected_, Ref<SceneObject>(object));
    Send(old.Get(), &IDeselect::OnDeselect, event);
    Send(selected_.Get(), &ISelect::OnSelect, event);
    // Reached even if a handler throws, since Send catches that; otherwise the selection would
    // stay locked.
    selecting_ = false;
}

void EventSystem::LogErrorOf(const Component& handler)
{
    Log::CurrentException(TypeName(typeid(handler)), handler.Id());
}

const std::vector<InterfaceHit>& EventSystem::HitTest(Vector2 screen)
{
    hits_.clear();
    const Camera* camera = Camera::Main();
    // Between touches the pointer waits outside the screen, and is asked about in every frame.
    const bool onScreen = Rect::MinMax({-1, -1}, Screen::Size() + Vector2{1, 1}).Contains(screen);
    if (!camera || !onScreen)
        return hits_;
    const Vector3 world = camera->ScreenToWorld(screen);
    ViewContext context;
    // Mask::Enter tests this point during the walk and closes what lies below a mask that doesn't
    // contain it.
    context.hitPoint = world.XY();
    int place = 0;
    WalkScenes(context, [&](const ViewContext& inherited, const SceneObject& object) {
        // Counted for skipped objects too; only the order matters, and no two hits share a number.
        ++place;
        if (!inherited.canvas || !inherited.touchable || !inherited.open || !object.Rect())
            return;
        for (Visual* visual : object.Visuals()) {
            const Graphic* graphic = dynamic_cast<Graphic*>(visual);
            if (!graphic || !graphic->catchesTouches || !graphic->IsActiveAndEnabled())
                continue;
            if (!graphic->Catches(object.ToLocal(Vector3(world.XY(), object.Position().z)).XY()))
                continue;
            hits_.push_back(
                {const_cast<SceneObject*>(&object), world, inherited.layer, inherited.order, inherited.z, place});
            // One hit per object is enough, however many of its graphics catch the point.
            break;
        }
    });
    // Higher layer first, then higher order, then smaller z. What is left equal goes to the object
    // visited later, as that is drawn over the earlier ones.
    std::sort(hits_.begin(), hits_.end(), [](const InterfaceHit& a, const InterfaceHit& b) {
        if (a.layer != b.layer)
            return a.layer > b.layer;
        if (a.order != b.order)
            return a.order > b.order;
        if (a.z != b.z)
            return a.z < b.z;
        return a.place > b.place;
    });
    return hits_;
}

void EventSystem::UpdateCurrent()
{
    if (EventSystem* system = Current())
        system->Update();
}

void EventSystem::Update()
{
    // Modules that were destroyed leave empty references, which must go before the front one is
    // taken.
    std::erase_if(modules_, [](const Ref<InputModule>& module) { return !module; });
    InputModule* wanted = modules_.empty() ? nullptr : modules_.front().Get();
    if (active_ != wanted) {
        // The old module lets go of its presses before the new one starts, so the two never hold
        // the same finger.
        if (active_)
            active_->Deactivate();
        active_ = wanted;
        if (active_)
            active_->Activate();
    }
    // Asked again, because a module that is disabled during Activate has set this to null.
    if (active_)
        active_->Process();
}

// Needs an EventSystem on the same object; it is not looked for in the parents.
EventSystem& InputModule::System() const
{
    return *Object().Get<EventSystem>();
}

void InputModule::OnEnable()
{
    if (EventSystem* system = Object().Get<EventSystem>())
        system->modules_.push_back(this);
}

void InputModule::OnDisable()
{
    EventSystem* system = Object().Get<EventSystem>();
    if (!system)
        return;
    std::erase_if(system->modules_, [this](const Ref<InputModule>& module) { return module == this; });
    // Deactivate runs here and not in the next Update, so pressed objects hear of the end within
    // this call. Update then picks the next module in line.
    if (system->active_ == this) {
        Deactivate();
        system->active_ = nullptr;
    }
}

void EventSystem::EndDoubleClicks(double reaction)
{
    constexpr double kDoubleClick = 0.3, kHammering = 1;
    if (EventSystem* system = Current())
        system->strayPresses.Expect({.rhythm = kDoubleClick,
                                     .reaction = reaction,
                                     .longest = kHammering,
                                     .reach = system->DragThresholdInPixels(Devices::kMouseFinger)});
}

// -- PointerModule

void PointerModule::Process()
{
    ProcessTouches();
    ProcessWheel();
}

PointerEvent* PointerModule::FindPointer(std::int64_t id) const
{
    for (const auto& pointer : pointers_)
        if (pointer->id == id)
            return pointer.get();
    return nullptr;
}

PointerEvent& PointerModule::GetPointer(std::int64_t id)
{
    if (PointerEvent* pointer = FindPointer(id))
        return *pointer;
    // Records are held by pointer, so references to them stay valid while the list grows. They are
    // kept after the release, and an id that returns gets its old record back.
    pointers_.push_back(std::make_unique<PointerEvent>());
    pointers_.back()->id = id;
    return *pointers_.back();
}

void PointerModule::ProcessTouches()
{
    // Handlers may switch this module off, which clears the records; the list of touches stays for the frame.
    for (const Touch& touch : Runtime::Current().devices.Pointer().Touches()) {
        PointerEvent& pointer = GetPointer(touch.id);
        pointer.position = touch.position;
        // A new touch has not moved yet, wherever the record's last one ended.
        pointer.delta = touch.phase == TouchPhase::Began ? Vector2{} : touch.delta;
        const auto& hits = System().HitTest(touch.position);
        // Copied at once, because a handler that does a hit test of its own refills the list.
        pointer.hit = hits.empty() ? InterfaceHit{} : hits.front();

        if (touch.phase == TouchPhase::Hovering) {
            pointer.clickPossible = true;  // it points at what it could click
            SetEntered(pointer, pointer.hit.object.Get());
            continue;
        }
        if (touch.phase == TouchPhase::Began)
            Press(pointer);
        const bool ended = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
        // A touch that ends while moving still delivers its last stretch of drag before the
        // release. One that ends at rest goes straight to Release.
        if (!ended || touch.delta != Vector2{}) {
            SetEntered(pointer, pointer.hit.object.Get());
            Drag(pointer);
        }
        if (ended)
            Release(pointer, touch.phase == TouchPhase::Cancelled);
    }
}

void PointerModule::SetEntered(PointerEvent& pointer, SceneObject* object)
{
    // A null object with hovered parents left means that the entered one was destroyed; those
    // parents still need their exit.
    if (pointer.entered == object && (object || pointer.hovered.empty()))
        return;
    // Parents that hold both the old and the new object stay entered.
    const auto holds = [](const Ref<SceneObject>& parent, SceneObject* child) {
        return parent && child && child->IsChildOf(*parent);
    };
    // If the finger goes from A to B, both children of R, hovered turns from A, R into B, R: A
    // exits, B enters and R hears nothing.
    const std::vector<Ref<SceneObject>> before = std::exchange(pointer.hovered, {});
    pointer.entered = object;
    for (const Ref<SceneObject>& parent : before)
        if (holds(parent, object))
            pointer.hovered.push_back(parent);
    // A copy, as exit handlers may change the record's own list.
    const std::vector<Ref<SceneObject>> kept = pointer.hovered;
    for (const Ref<SceneObject>& parent : before)
        if (!holds(parent, object))
            EventSystem::Send(parent.Get(), &IPointerExit::OnPointerExit, pointer);
    std::vector<Ref<SceneObject>> entered;
    for (SceneObject* parent = object; parent; parent = parent->Parent())
        if (std::find(kept.begin(), kept.end(), Ref<SceneObject>(parent)) == kept.end())
            entered.push_back(parent);
    // New ones go in front, which keeps the list running from the innermost object outwards.
    pointer.hovered.insert(pointer.hovered.begin(), entered.begin(), entered.end());
    for (const Ref<SceneObject>& parent : entered)
        EventSystem::Send(parent.Get(), &IPointerEnter::OnPointerEnter, pointer);
}

// Only clears a selection that lies elsewhere; selecting the pressed object is left to its
// handlers.
void PointerModule::DeselectIfElsewhere(SceneObject* below, PointerEvent& pointer)
{
    SceneObject* selectable = EventSystem::FindHandler<ISelect>(below);
    if (System().Selected() != selectable)
        System().SetSelected(nullptr, &pointer);
}

void PointerModule::Press(PointerEvent& pointer)
{
    if (pointer.pressed || pointer.dragged)
        Release(pointer, true);  // the end of its last touch was lost on the way
    pointer.clickPossible =
        !System().strayPresses.Take(pointer.position, /*isFinger=*/pointer.id != Devices::kMouseFinger);
    // A stray press leaves pressed and dragged null and clickPossible false, so Drag does nothing
    // and Release sends no click.
    if (!pointer.clickPossible)
        return;
    pointer.dragging = false;
    // Set before OnPrepareDrag, whose handler can turn it off for this press to start dragging
    // with the first movement.
    pointer.useDragThreshold = true;
    pointer.pressPosition = pointer.position;
    pointer.pressHit = pointer.hit;
    SetEntered(pointer, pointer.hit.object.Get());

    const Ref<SceneObject> below = pointer.hit.object;
    DeselectIfElsewhere(below.Get(), pointer);
    Ref<SceneObject> pressed = EventSystem::SendUp(below.Get(), &IPointerDown::OnPointerDown, pointer);
    // Without a handler for the press itself, the one that would take the click counts as pressed.
    if (!pressed)
        pressed = EventSystem::FindHandler<IPointerClick>(below.Get());

    pointer.clickTime = Time::Real();
    pointer.pressed = pressed;
    pointer.rawPressed = below;
    pointer.clicked = EventSystem::FindHandler<IPointerClick>(below.Get());
    // Often a parent of the pressed object, such as a scrolling list around a button. Begin and
    // end of a drag go to this object too, so it has to handle IDrag to get them.
    pointer.dragged = EventSystem::FindHandler<IDrag>(below.Get());
    EventSystem::Send(pointer.dragged.Get(), &IPrepareDrag::OnPrepareDrag, pointer);
}

void PointerModule::Drag(PointerEvent& pointer)
{
    if (!pointer.dragged || pointer.delta == Vector2{})
        return;
    if (!pointer.dragging) {
        // Measured from where the press began, so slow movement adds up over the frames.
        if (pointer.useDragThreshold &&
            Distance(pointer.position, pointer.pressPosition) < System().DragThresholdInPixels(pointer.id))
            return;
        pointer.dragging = true;
        // It begins where the finger came down, however far it has gone by the end of a long frame.
        const Vector2 position = std::exchange(pointer.position, pointer.pressPosition);
        EventSystem::Send(pointer.dragged.Get(), &IBeginDrag::OnBeginDrag, pointer);
        pointer.position = position;
    }
    // Whoever is dragged no longer counts as pressed, unless the same object handles both.
    if (pointer.pressed != pointer.dragged) {
        EventSystem::Send(pointer.pressed.Get(), &IPointerUp::OnPointerUp, pointer);
        pointer.clickPossible = false;
        pointer.pressed = pointer.rawPressed = nullptr;
    }
    EventSystem::Send(pointer.dragged.Get(), &IDrag::OnDrag, pointer);
}

void PointerModule::Release(PointerEvent& pointer, bool cancelled)
{
    EventSystem::Send(pointer.pressed.Get(), &IPointerUp::OnPointerUp, pointer);
    // The click needs the same handler below the finger as at the press; sliding off to another
    // button gives none.
    SceneObject* click = EventSystem::FindHandler<IPointerClick>(pointer.hit.object.Get());
    if (!cancelled && pointer.clickPossible && !pointer.dragging && click && pointer.clicked == click)
        EventSystem::Send(click, &IPointerClick::OnPointerClick, pointer);
    // Whoever lies below gets the drop before the dragged object hears of the end.
    if (!cancelled && pointer.dragged && pointer.dragging)
        EventSystem::SendUp(pointer.hit.object.Get(), &IDrop::OnDrop, pointer);

    pointer.clickPossible = false;
    pointer.pressed = pointer.rawPressed = nullptr;
    if (pointer.dragged && pointer.dragging) {
        // During OnEndDrag this tells the handler how it ended: true for a finished drag, false
        // for a cancelled one.
        pointer.dragging = !cancelled;
        EventSystem::Send(pointer.dragged.Get(), &IEndDrag::OnEndDrag, pointer);
    }
    pointer.dragging = false;
    pointer.dragged = nullptr;
    SetEntered(pointer, nullptr);  // a finger that is gone hovers over nothing
}

void PointerModule::ProcessWheel()
{
    PointerSource& source = Runtime::Current().devices.Pointer();
    const Vector2 turned = source.Wheel();
    if (turned == Vector2{})
        return;
    // The wheel has a record of its own, so scrolling leaves the mouse's press and hover alone.
    wheel_.position = source.MousePosition();
    wheel_.scroll = turned;
    const auto& hits = System().HitTest(wheel_.position);
    wheel_.hit = hits.empty() ? InterfaceHit{} : hits.front();
    EventSystem::SendUp(wheel_.hit.object.Get(), &IScroll::OnScroll, wheel_);
}

void PointerModule::Deactivate()
{
    // Cancelled releases send up and end of drag, but neither click nor drop.
    for (std::size_t i = 0; i < pointers_.size(); ++i)
        Release(*pointers_[i], true);
    ClearSelection();
}

// Leaves presses as they are. A finger still on the screen enters again when it is next processed.
void PointerModule::ClearSelection()
{
    for (std::size_t i = 0; i < pointers_.size(); ++i)
        SetEntered(*pointers_[i], nullptr);
    System().SetSelected(nullptr);
}

}  // namespace engine
