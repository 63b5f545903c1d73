#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/devices/InputEvent.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/PointerEvent.h"
#include "engine/objects/Component.h"
#include "foundation/input/IInputScheme.h"
#include "foundation/input/IInputTarget.h"
#include "game/Engine.h"
#include "game/interface/IUIElement.h"
#include "game/interface/InputEvents.h"
#include "game/interface/UIPanel.h"

namespace engine {
class Camera;
class Canvas;
class InputActions;
class RectTransform;
}  // namespace engine

namespace Scrumble {

class Card;
class CardDropZone;
class Shop;
class MouseKeyboardInput;
class TouchInputModule;

/// Through this the whole game reads the pointer: where it is, what lies below it, what it drags, and who has the
/// focus.
class InputManager : public Component {
public:
    /// The game's one; null before the game manager has it.
    static InputManager* Instance();
    static void ResetStatics();

    /// Once, at the end of the start-up.
    void Initialise();

    // -- schemes: touch and mouse, or a gamepad

    // Found among its children when they aren't set.
    Ref<TouchInputModule> touchInputInstance;
    Ref<MouseKeyboardInput> mouseKeyboardInputInstance;
    Ref<Tamsel::IInputControllerScheme> controllerInputInstance;

    Tamsel::IInputScheme* CurrentScheme() const { return scheme_.Get(); }
    void SetInputScheme(Tamsel::IInputScheme* scheme);
    bool IsControllerScheme() const;
    bool UsingGamepad() const { return IsControllerScheme(); }
    std::optional<engine::DeviceKind> CurrentInputDevice() const { return device_; }
    engine::InputActions& InputActions() const;
    void SetControlScheme(const std::vector<std::string>& ids);  ///< none: every control counts

    // -- the pointer

    engine::PointerEvent& Pointer() const;
    Vector2 ScreenPosition() const;
    Vector2 WorldPosition() const;
    Vector2 WorldPosition(const engine::PointerEvent& finger) const;  ///< perhaps another one than the first
    std::optional<Vector3> WorldRay() const;  ///< the point of the world that the camera sees there
    Vector2 Delta() const;
    SceneObject* HoveredObject() const;
    bool HoveredScroll() const;
    template <class T>
    T* HoveredComponent() const
    {
        SceneObject* object = HoveredObject();
        return object ? object->Get<T>() : nullptr;
    }
    SceneObject* SelectedObject() const;
    template <class T>
    T* SelectedComponent() const
    {
        SceneObject* object = SelectedObject();
        return object ? object->Get<T>() : nullptr;
    }
    SceneObject* PointerPress() const;
    SceneObject* PointerEnter() const;
    SceneObject* DraggedObject() const;
    bool DragThresholdReached() const;
    bool AnyKeyDown() const;     ///< held
    bool AnyKeyPressed() const;  ///< went down in this frame
    bool GetButtonDown(std::string_view buttonName) const;

    // -- what lies below it, found once a frame

    const std::vector<engine::InterfaceHit>& PointerRaycastResults() const { return pointerHits_; }
    SceneObject* FirstPointerRaycastHit() const;
    SceneObject* PhysicsRaycastResult() const { return worldHit_.Get(); }  ///< something with a collider
    /// With `force` also a second time within a frame.
    void UpdateRaycast(bool force);

    // -- the picture of the cursor

    Ref<engine::Canvas> canvas;
    Ref<engine::Image> cursorImage;
    Vector2 cursorOffset;
    Color cursorIdleColour, cursorHoverColour, cursorPressColour;
    float cursorHoverYOffset = 0, cursorPressYOffset = 0;

    engine::Camera* InputCamera() const;
    engine::RectTransform* CanvasTransform() const;
    engine::RectTransform* CursorTransform() const;
    Vector2 CursorPosition() const { return cursorPosition_; }  ///< in the canvas
    void SetCursorPosition(Vector2 position);
    Vector2 ClampToCanvas(Vector2 position) const;
    void SetCursor(bool active);
    void SetCursor();

    // -- what the active scheme calls in each frame

    void UpdateScreenPosition();
    void ProcessConfirm();
    void ProcessHeldConfirm();
    void ProcessScroll(Vector2 delta);
    /// The way back, for every device: false if there is nothing that may be closed. Who presses again and again leaves
    /// no shop that came, or came to the front again, only after the first time.
    bool LeavePanel();
    /// Closes the panel in front; if there is none and `openSettings`, opens the settings.
    void ProcessBack(bool openSettings);

    // -- focus
    //
    // One thing has it. `SetAsInputTarget` of a panel, shop or row gives it to what comes first there; a step goes to
    // `Selectable::FindNeighbour`, unless an `IMove` knows better.

    /// What the pointer was last put on, also while it is still on its way there; if that is gone, what lies below it.
    SceneObject* Focus() const;
    bool HasFocus() const;                      ///< false once what it was put on is gone
    Tamsel::IInputTarget* InputTarget() const;  ///< of what it was put on
    void SetInputTarget(Tamsel::IInputTarget* target);
    /// False for nothing, or for something that refuses.
    bool MovePointerTo(SceneObject* target);
    bool MovePointerTo(Component* target);
    bool IsInputTarget(const Component* one) const { return one && focus_ == &one->Object(); }
    void ClearSelection();
    /// What the screen is about gets the focus: the panel in front, else the shop, else the hand.
    void FocusFront();
    void FocusHand();
    /// Lets go of whatever is held: the player is leaving.
    void SendUpAndClear();

    // -- events, of which the game has one set

    static inline InputEvents::UIEvent<Card> onCardHover;
    static inline InputEvents::UIEvent<Card> onCardDrag;
    static inline InputEvents::UIEvent<IUIElement> onUIElementHover;
    static inline InputEvents::UIEvent<YardEntity> onYardEntityHover;
    static inline Event<> onInputCleared;
    static inline Event<Tamsel::IInputScheme*> onInputSchemeChanged;

    /// The card that is dragged, or null.
    static Card* DraggingCard();
    /// The card that a gamepad's cursor carries, or null.
    static Card* DragOnSelectCard();
    static void SetDragOnSelectCard(Card* card);
    /// The zone below the dragged card, or null.
    static CardDropZone* DropZone();
    static void SetDropZone(CardDropZone* zone);
    /// The gamepad's left stick scrolls and doesn't move the cursor.
    static inline bool LeftStickScroll = false;

    bool PointerDebug = false;  ///< logs what is hit

protected:
    void OnCreate() override;
    void OnFocus(bool focused) override;

private:
    void OnDeviceChange(engine::DeviceKind device, bool added);
    void OnControlMoved(engine::DeviceKind device);
    void OnPanelChange(UIPanel::PanelChanged&) { FocusFront(); }
    void OnShopChange();
    void UpdateYardHover();
    void UpdateDropZoneUnderMouse();
    void UpdateCursorLook();

    Ref<Tamsel::IInputScheme> scheme_;
    Ref<SceneObject> focus_;
    std::optional<engine::DeviceKind> device_;
    mutable engine::PointerEvent pointer_;  ///< for the time without a scheme
    std::vector<engine::InterfaceHit> pointerHits_;
    Ref<SceneObject> worldHit_;
    Vector2 cursorPosition_, cursorAdditionalOffset_;
    bool raycastThisFrame_ = false;
};

}  // namespace Scrumble
