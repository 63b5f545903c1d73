#pragma once

#include <vector>

#include "engine/interface/PointerEvent.h"
#include "engine/interface/StrayPresses.h"
#include "engine/objects/Component.h"

namespace engine {

class InputModule;

/// Brings touches to the interface. One is in charge, the first that is enabled; so is one of its modules.
class EventSystem : public Component {
public:
    static EventSystem* Current();
    static int Count();  ///< enabled ones: a second one can notice that it is too much

    /// What was pressed last. Keys are typed into it; where a gamepad stands is for the game to say.
    SceneObject* Selected() const { return selected_.Get(); }
    void SetSelected(SceneObject* object, PointerEvent* event = nullptr);

    /// How far a cursor moves before a press becomes a drag, in canvas units. A fingertip rolls; it moves twice as far.
    float dragThreshold = 10;
    float DragThresholdInPixels(std::int64_t pointer) const;

    /// Everything that catches touches at this point of the screen, the foremost first. Valid until the next call.
    const std::vector<InterfaceHit>& HitTest(Vector2 screen);

    /// One frame of the active module; called by the engine before `OnFrame`.
    static void UpdateCurrent();
    InputModule* ActiveModule() const { return active_.Get(); }

    /// Calls a handler on every component of this object that has it and is switched on. False when there was none.
    /// What a handler throws is logged, so that the others still hear of the end of a touch.
    template <class Handler, class... Params, class... Args>
    static bool Send(SceneObject* target, void (Handler::*method)(Params...), Args&&... args)
    {
        if (!target || !target->IsActive())
            return false;
        bool handled = false;
        // Handlers may add and remove components.
        for (Handler* handler : target->GetAll<Handler>()) {
            const auto* component = dynamic_cast<Component*>(handler);
            if (!component || !component->IsActiveAndEnabled())
                continue;
            handled = true;
            try {
                (handler->*method)(args...);
            } catch (...) {
                LogErrorOf(*component);
            }
        }
        return handled;
    }
    /// The object, or its nearest parent, that handles such events.
    template <class Handler>
    static SceneObject* FindHandler(SceneObject* from)
    {
        for (SceneObject* object = from; object; object = object->Parent())
            if (object->IsActive())
                for (Handler* handler : object->GetAll<Handler>())
                    if (const auto* c = dynamic_cast<Component*>(handler); c && c->IsActiveAndEnabled())
                        return object;
        return nullptr;
    }
    /// Sends to the nearest handler, and tells who it was.
    template <class Handler, class... Params, class... Args>
    static SceneObject* SendUp(SceneObject* from, void (Handler::*method)(Params...), Args&&... args)
    {
        SceneObject* target = FindHandler<Handler>(from);
        Send(target, method, std::forward<Args>(args)...);
        return target;
    }

    /// All presses go through it, whatever the device.
    StrayPresses strayPresses;
    /// Something else lies below the finger now. The next presses of a double click were meant for what was there, and
    /// so is one within the seconds that the player needs to see what came.
    static void EndDoubleClicks(double reaction = 0);

private:
    friend class InputModule;
    void OnEnable() override;
    void OnDisable() override;
    void Update();
    static void LogErrorOf(const Component& handler);

    std::vector<Ref<InputModule>> modules_;
    Ref<InputModule> active_;
    Ref<SceneObject> selected_;
    bool selecting_ = false;
    std::vector<InterfaceHit> hits_;
};

/// Turns devices into interface events. Lives on the object of the event system; the first enabled one is active.
class InputModule : public Component {
public:
    virtual void Process() = 0;
    virtual void Activate() {}
    /// Lets go of whatever is pressed.
    virtual void Deactivate() {}

protected:
    void OnEnable() override;
    void OnDisable() override;
    EventSystem& System() const;
};

/// The usual way of touches: hit test, exit and enter, down, begin of drag, drag, up, click, end of drag, exit.
class PointerModule : public InputModule {
public:
    void Process() override;
    void Deactivate() override;

    /// The record of a finger that is or was just on the screen, or null.
    PointerEvent* FindPointer(std::int64_t id) const;
    /// Exits whatever is hovered, and deselects.
    void ClearSelection();

protected:
    /// One finger's part of the frame. The record says afterwards what it touched.
    void ProcessTouches();
    void ProcessWheel();
    void SetEntered(PointerEvent& pointer, SceneObject* object);

private:
    PointerEvent& GetPointer(std::int64_t id);
    void Press(PointerEvent& pointer);
    void Drag(PointerEvent& pointer);
    void Release(PointerEvent& pointer, bool cancelled);
    void DeselectIfElsewhere(SceneObject* below, PointerEvent& pointer);

    std::vector<std::unique_ptr<PointerEvent>> pointers_;
    PointerEvent wheel_;
};

}  // namespace engine
