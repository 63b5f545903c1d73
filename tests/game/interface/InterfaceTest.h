/*
 * Sets up the shared ground of the interface tests: a runtime that does not draw, with a camera,
 * the highlight and the input manager in the lasting scene. Tests push touches into the device
 * queue and run frames of 1/60 second to let them take effect. Static state is reset before the
 * world is filled and again at the end, so one test does not see what another left. Log lines
 * above the plain information level are collected for tests that expect a problem or none.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/app/Runtime.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/view/Screen.h"
#include "game/common/GameEvents.h"
#include "game/common/Statics.h"
#include "game/interface/Build.h"
#include "game/interface/Frame.h"
#include "game/interface/IRaycaster.h"
#include "game/interface/InputManager.h"
#include "game/interface/UIHighlight.h"
#include "game/interface/UIPanel.h"

namespace Scrumble {

/// A world with everything that stands around a scene, and nothing in it.
class InterfaceTest : public testing::Test {
protected:
    InterfaceTest()
    {
        engine::Screen::SetSize(1920, 1080);
        ResetStatics();
        SceneObject& frame = runtime.world.LastingScene().Create("Game");
        AddCamera(frame);
        highlight = &AddHighlight(frame);
        input = &AddInput(frame);
        input->Initialise();
        // Added after the setup, so messages from building the frame are not collected, but those
        // of the first frame are.
        hook = engine::Log::AddHook([this](const engine::LogLine& line) {
            if (line.kind != engine::LogKind::Info)
                problems.push_back(line.text);
        });
        Frame();
    }
    ~InterfaceTest() override
    {
        // The hook writes to problems, which is destroyed before the runtime, so it has to go
        // first.
        engine::Log::RemoveHook(hook);
        ResetStatics();
    }

    void Frame(int count = 1)
    {
        for (int i = 0; i < count; ++i)
            runtime.Frame(1.0 / 60);
    }
    /// Places are canvas units from the upper left corner.
    void Touch(engine::InputEvent::Kind kind, Vector2 place, int finger = 1)
    {
        runtime.devices.Push(engine::InputEvent::Touch(kind, finger, {place.x, 1080 - place.y}));
        Frame();
    }
    void Down(Vector2 place) { Touch(engine::InputEvent::Kind::TouchBegan, place); }
    void Move(Vector2 place) { Touch(engine::InputEvent::Kind::TouchMoved, place); }
    void Up(Vector2 place) { Touch(engine::InputEvent::Kind::TouchEnded, place); }
    void Tap(Vector2 place)
    {
        Down(place);
        Up(place);
    }
    // Empties the list as well, so the next call reports new problems only.
    std::vector<std::string> TakeProblems() { return std::exchange(problems, {}); }

    engine::Runtime runtime{{.draws = false}};
    GameEvents bus;
    Ref<UIHighlight> highlight;
    Ref<InputManager> input;
    std::vector<std::string> problems;
    int hook = 0;
};

}  // namespace Scrumble
