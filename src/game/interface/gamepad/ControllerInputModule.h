#pragma once

#include <memory>
#include <string_view>

#include "game/interface/InputEvents.h"
#include "game/interface/PointerScheme.h"
#include "game/interface/UIPanel.h"

namespace Scrumble {

class Card;
class DigiCursorInput;

/// The game with a gamepad. Its cursor points at whatever a finger can touch; one press picks a card up, the next one
/// drops it. Without the cursor the sticks step from one thing to the next.
class ControllerInputModule final : public PointerScheme, public virtual Tamsel::IInputControllerScheme {
public:
    void Process() override;
    engine::PointerEvent* PointerData() override { return &Record(); }
    bool AnyButtonDown() const override;
    bool ClickIsDown() const override;
    bool AnyButtonPressed() const override;
    void SetWorldPosition(Vector2 position, bool immediate) override;
    void SetScreenPosition(Vector2 position) override;
    void ClearInput() override;
    bool GetButtonDown(std::string_view buttonName) const override;

    static bool DigiCursorMode();
    static void ToggleDigiCursor();

    void Activate() override;
    void Deactivate() override;

protected:
    void OnCreate() override;

private:
    engine::PointerEvent& Record();
    Vector2 MoveValue() const;
    Vector2 NavValue() const;
    void CarryCard();
    void ConfirmActions();
    void CancelActions();
    void NavActions();
    void Step(Vector2 push);
    void ProcessHoveredConfirm();
    void SetSelectedCard(Card* card);
    void DropSelectedObject(bool reset);
    void OnFocus(bool focused) override;
    void ExpectStrayPresses();
    void WatchFlea();
    void OnPanelChange(UIPanel::PanelChanged& change);

    std::shared_ptr<DigiCursorInput> digiInput_;
    engine::PointerEvent parked_;  ///< until the cursor has moved
    bool snapToDropZone_ = false;  ///< a carried card pulls the cursor over the yard
    bool fleaSpeaks_ = false;
    bool restsOnNothing_ = false;  ///< the player has moved the cursor there
};

}  // namespace Scrumble
