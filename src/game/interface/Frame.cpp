/*
 * Builds in code the objects that stay around every scene: camera, input with its cursor,
 * highlight and transition. Each function adds a named child to the parent, puts the components on
 * it and returns the main one. Managers with many fields are added disabled and enabled once those
 * are filled in. Object names matter here, since animation tracks find their parts by path.
 */
#include "game/interface/Frame.h"

#include "engine/animation/Animator.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/EventSystem.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "engine/view/Camera.h"
#include "game/interface/Build.h"
#include "game/interface/CameraScaleByLandscape.h"
#include "game/interface/InputManager.h"
#include "game/interface/MouseKeyboardInput.h"
#include "game/interface/TempPickRandomAnimOnAwake.h"
#include "game/interface/TransitionManager.h"
#include "game/interface/UIHighlight.h"
#include "game/interface/UIShowInputHighlight.h"
#include "game/interface/gamepad/ControllerInputModule.h"
#include "game/interface/gamepad/ControllerListener.h"
#include "game/screens/SettingsPanel.h"

namespace Scrumble {

namespace {

using Track = engine::AnimationTrack;

constexpr Color kBackdrop = Color::Hex(0x7FC8F0);

/// Plays while the game itself is still loading, so it goes by the player's clock.
engine::Animator& Animate(SceneObject& object, std::vector<engine::AnimationState> states)
{
    // Each call makes a set of its own, shared with nobody but the animator it is given to.
    auto set = std::make_shared<engine::AnimationSet>();
    set->states = std::move(states);
    auto& animator = object.Add<engine::Animator>(std::move(set));
    animator.unscaled = true;
    return animator;
}

/// Pops up and is gone when its time is over. Twice as large as it is shown.
void BuildLogo(SceneObject& root)
{
    root.MakeRect();
    Build::Picture(root, "logo", Vector2{50, 50}, 1.7f);
    // The fade is counted back from the end: with a duration of 2 the logo stays full until 1.65
    // and is gone at 1.95. A duration under 0.5 would put the alpha keys out of order.
    const float end = float(TransitionManager::LogoDuration);
    Animate(root,
            {{.name = "LOGO_IN",
              .length = end,
              .tracks = {{"logo", Track::Property::Scale, {{0, 0.6f}, {0.3f, 1.08f}, {0.5f, 0.98f}, {0.65f, 1}}},
                         {"logo", Track::Property::Alpha, {{0, 0}, {0.15f, 1}, {end - 0.35f, 1}, {end - 0.05f, 0}}}}}});
}

/// The dog of the loading picture can't wait either.
std::vector<engine::AnimationState> WaysToWait()
{
    // In every track the last key has the value of the first, so the loops go round without a
    // jump. The hop is up at 0.22, down at 0.45 and then rests until 0.9. AddTransition picks from
    // these states by name.
    return {{.name = "Hop",
             .length = 0.9f,
             .loops = true,
             .tracks = {{"", Track::Property::Y, {{0, 0}, {0.22f, 36}, {0.45f, 0}, {0.9f, 0}}},
                        {"",
                         Track::Property::ScaleY,
                         {{0, 0.95f}, {0.22f, 1.03f}, {0.45f, 0.94f}, {0.6f, 1}, {0.9f, 0.95f}}}}},
            {.name = "Sway",
             .length = 1.6f,
             .loops = true,
             .tracks = {{"", Track::Property::Angle, {{0, -5}, {0.8f, 5}, {1.6f, -5}}}}}};
}

}  // namespace

ScrumbleCamera& AddCamera(SceneObject& parent)
{
    SceneObject& object = parent.AddChild("Camera");
    object.Add<engine::Camera>();
    auto& camera = object.Add<ScrumbleCamera>();
    // The state keeps its defaults, an aspect of 1.78 and an orthographic size of 5.53.
    camera.mobileState = std::make_shared<CameraScaleByLandscape>();
    return camera;
}

InputManager& AddInput(SceneObject& parent)
{
    SceneObject& object = parent.AddChild("Input");
    SceneObject& events = object.AddChild("Events");
    events.Add<engine::EventSystem>();
    // The three schemes start disabled: InputManager::Initialise looks for them below its object,
    // disabled ones included, and SetInputScheme has one enabled at a time.
    events.AddDisabled<TouchInputModule>();
    events.AddDisabled<MouseKeyboardInput>();
    events.AddDisabled<ControllerInputModule>();
    auto& shortcuts = events.Add<ControllerListener>();
    // Both shortcuts hang on a listener of their own beside the schemes, not on one of them, and
    // act when the button goes down, whatever value comes with it.
    shortcuts.Bind("button_start").onActionStarted.Add([](float) { SettingsPanel::Toggle(); });
    shortcuts.Bind("button_mode").onActionStarted.Add([](float) { ControllerInputModule::ToggleDigiCursor(); });

    // An order of 950 stays below the 1000 of the transition.
    SceneObject& frame = Build::Screen(object.AddChild("Cursor"), {.lock = "", .order = 950, .overlay = true});
    engine::Image& cursor = Build::Picture(frame, "cursor", Vector2{960, 540});
    // InputManager writes canvas coordinates into the anchored position, so the picture hangs on
    // the middle of its frame.
    cursor.GetRect().SetAnchors({0.5f, 0.5f});
    // Hidden until InputManager::SetCursor shows it; while it is hidden UpdateCursorLook leaves it
    // alone.
    cursor.SetEnabled(false);
    auto& marker = frame.Add<UIShowInputHighlight>();
    // A second picture, apart from the cursor the input manager moves, so that the marker can sit
    // on a target by itself.
    marker.highlighter = &Build::Picture(frame, "cursor", Vector2{960, 540}, 0.8f).Object();
    marker.snapToTargetTransform = true;
    auto& input = object.AddDisabled<InputManager>();
    // Build::Screen gives back the frame below the canvas, so the canvas itself is found on the
    // parent.
    input.canvas = frame.Parent()->Get<engine::Canvas>();
    input.cursorImage = &cursor;
    // Idle and hover look the same; of the three colours only the one for a press stands out.
    input.cursorIdleColour = input.cursorHoverColour = Color::White();
    input.cursorPressColour = Build::kYellow;
    input.SetEnabled(true);
    return input;
}

UIHighlight& AddHighlight(SceneObject& parent)
{
    return parent.AddChild("Highlight").Add<UIHighlight>();
}

TransitionManager& AddTransition(SceneObject& parent)
{
    SceneObject& object = parent.AddChild("Transition");
    SceneObject& frame = Build::Screen(object, {.lock = "", .order = 1000, .overlay = true});
    // The reference captures nothing and returns the group, whose object then serves as the parent
    // of what lies in that layer.
    const auto layer = [](SceneObject& above, std::string name) -> engine::CanvasGroup& {
        SceneObject& group = above.AddChild(std::move(name));
        group.MakeRect().SetSizeDelta({1920, 1080});
        return group.Add<engine::CanvasGroup>();  // covers from the very first picture on
    };

    // Enabled at the very end, when the layers, the logo template and the animator are all in
    // place.
    auto& transition = object.AddDisabled<TransitionManager>();
    transition.underlay = &layer(frame, "Underlay");
    SceneObject& underlay = transition.underlay->Object();
    Build::Shade(underlay, kBackdrop);
    transition.loadingImage = &Build::Picture(underlay, "loading", Vector2{960, 500});
    SceneObject& picture = transition.loadingImage->Object();
    picture.SetActive(false);  // until there is something to wait for
    Animate(picture, WaysToWait());
    // These names must be those of the states in WaysToWait.
    picture.Add<TempPickRandomAnimOnAwake>(std::vector<std::string>{"Hop", "Sway"});
    transition.loadingText = &Build::Text(underlay, {760, 680, 400, 80}, "", Build::Title(50));

    transition.logos = &layer(frame, "Logos");
    // The overlay lies inside the logos, so hiding the logos hides it as well, while the underlay
    // stands apart.
    transition.overlay = &layer(transition.logos->Object(), "Overlay");
    Build::Shade(transition.overlay->Object(), kBackdrop);

    // Only the recipe is stored here; BuildLogo makes the object when the template is used.
    transition.logosReference = std::make_shared<Template>("Logo", BuildLogo);
    // The paths start at the object with the animator and go through the frame to the layers by
    // name, so renaming a layer means changing them too. This one state hides both layers, and
    // with the logos the overlay.
    transition.TransitionAnimator =
        &Animate(object, {{.name = "Off",
                           .tracks = {{"Frame/Underlay", Track::Property::Visible, {{0, 0}}},
                                      {"Frame/Logos", Track::Property::Visible, {{0, 0}}}}}});
    transition.SetEnabled(true);
    return transition;
}

}  // namespace Scrumble
