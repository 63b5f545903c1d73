#pragma once

#include <memory>

#include "game/interface/TouchInputModule.h"

namespace Scrumble {

/// The game with a mouse of its own: its picture hovers, the left button is the finger. Nobody chooses it by himself,
/// since the mouse can stand in for a finger; give it to `InputManager::SetInputScheme`.
class MouseKeyboardInput final : public TouchInputModule {
public:
    MouseKeyboardInput();

    void Process() override;
    bool AnyButtonDown() const override;
    bool ClickIsDown() const override;
    bool AnyButtonPressed() const override;

    void Activate() override;
    void Deactivate() override;

private:
    class Cursor;
    std::shared_ptr<Cursor> cursor_;
};

}  // namespace Scrumble
