/*
 * Lays out the options panel and connects its controls. Sliders, steppers and plain switches are
 * tied to values of the SettingsAsset or to index variables, while the voice switch and the wide
 * buttons call methods of SettingsPanel. BuildSettings adds that component early and hands it the
 * parts it later shows, hides or focuses. Platform queries decide which rows exist. Rows have
 * fixed places, so one that is left out leaves a gap and moves no other. Saving is left to
 * SettingsPanel.
 */
#include "game/screens/SettingsScreen.h"

#include <memory>

#include "audio/AudioPlayHelper.h"
#include "audio/scene/SliderDragSFX.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "game/common/ScrumblePlatform.h"
#include "game/common/Settings.h"
#include "game/interface/Build.h"
#include "game/interface/DisplayStringVariable.h"
#include "game/run/GameManager.h"
#include "game/screens/SettingsPanel.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"
#include "game/screens/garden/Garden.h"
#include "game/screens/widgets/ButtonIncrementer.h"
#include "game/screens/widgets/OptionControls.h"
#include "game/screens/widgets/SpriteImageSetter.h"

namespace Scrumble {

namespace {

using Build::Area;
using engine::Image;

// Three columns with five rows each.
constexpr float kColumns[] = {168, 704, 1240};
// Gaps are 24 both ways: across, 168 + 512 + 24 = 704 is the next column; down, kStep - kHeight =
// 168 - 144. A new width has to go with new kColumns.
constexpr float kWidth = 512, kHeight = 144, kStep = 168;

/// `rows` of them together, with the gaps in between.
constexpr Area Cell(int column, int row, int rows = 1)
{
    // The gap below the last row is taken off again: one row is 168 - 24 = 144 high, two are 336 -
    // 24 = 312. All five are 816 high and end at y = 164 + 816 = 980.
    return {kColumns[column], 164 + float(row) * kStep, kWidth, float(rows) * kStep - (kStep - kHeight)};
}

// --- Sliders and switches

void AddSlider(SceneObject& screen, int row, const char* key, Shared<float>& value)
{
    SceneObject& object = Build::Box(screen, "Slider", Cell(0, row));
    auto& touch = object.Add<Image>();  // the whole row takes the finger
    touch.color = Color::Clear();
    Build::Label(object, {32, 12, 440, 56}, key, Build::Title(40).Left());

    // The knob goes from one end of the way to the other; its track reaches a little further.
    constexpr Area kWay{56, 83, 400, 30};
    constexpr float kOver = 26, kLine = 3.5f;
    // Starts at x = 56 - 26 - 3.5 = 26.5 and is 400 + 2 * 29.5 = 459 wide. The height of 37 is the
    // way's 30 plus kLine above and below, so it must follow if either changes.
    Image& track = Build::Plate(object, "options/track",
                                {kWay.x - kOver - kLine, kWay.y - kLine, kWay.width + 2 * (kOver + kLine), 37});
    track.catchesTouches = false;
    SceneObject& way = Build::Box(object, "Way", kWay);
    SceneObject& filled = way.AddChild("Filled");
    // Without a size of its own, `filled` is exactly as large as its anchors make it, and the fill
    // inside stretches along.
    filled.MakeRect().SetSizeDelta({});
    Image& fill = Build::Plate(filled, "options/fill", {});
    fill.catchesTouches = false;
    fill.GetRect().SetAnchors({0, 0}, {1, 1});
    // On the left the fill reaches 29.5 beyond the way, right to the end of the track. On the
    // right it runs 16 past the edge of `filled`.
    fill.GetRect().SetOffsets({-kOver - kLine, -kLine}, {16, kLine});
    SceneObject& knob = Build::Picture(way, "options/knob", Vector2{}).Object();

    auto& slider = object.Add<engine::Slider>();
    slider.tintsTarget = false;
    slider.fillPart = &filled;
    slider.handlePart = &knob;
    object.Add<SharedSlider>(slider, value);
    // Hangs on the slider's value changes rather than on touches, so the check for a tick runs
    // whenever onValueChanged fires.
    auto& ticks = object.Add<Sonwick::SliderDragSFX>();
    ticks.slider = &slider;
    ticks.sliderMoveSFX = Sonwick::AudioPlayHelper::Find("ui_slider_tick_random");
    ticks.Listen(slider.onValueChanged, &Sonwick::SliderDragSFX::CheckToPlaySliderDragSound);
}

// References to parts that belong to the scene; they are good for wiring up a row while its
// objects exist.
struct OnOffRow {
    UIButton& button;
    SceneObject &on, &off;
};

// Builds the looks only. Both state pictures lie on the same spot, so the caller must see to it
// that just one is shown, and must connect the click.
OnOffRow AddSwitch(SceneObject& screen, int row, const char* key)
{
    SceneObject& object = Build::Box(screen, "Switch", Cell(0, row));
    auto& touch = object.Add<Image>();
    touch.color = Color::Clear();
    Build::Label(object, {32, 44, 268, 56}, key, Build::Title(40).Left().ShrinkTo(30));
    // A clear carrier for the two pictures. Touches are left to the row's own image behind it.
    auto& face = Build::Box(object, "Face", {0, 0, kWidth, kHeight}).Add<Image>();
    face.catchesTouches = false;
    face.color = Color::Clear();
    const auto look = [&](const char* picture, const char* word, float left) -> SceneObject& {
        SceneObject& state = Build::Picture(face.Object(), picture, Vector2{393, 72}).Object();
        Build::Label(state, {left, 20, 94, 52}, word, Build::Title(38).ShrinkTo(26));
        return state;
    };
    SceneObject& on = look("options/on", "ui.settings.on", 12);
    SceneObject& off = look("options/off", "ui.settings.off", 82);
    // Added disabled, so that foregroundImage is in place before the button is first enabled.
    auto& button = object.AddDisabled<UIButton>();
    button.foregroundImage = &face;
    button.SetEnabled(true);
    return {button, on, off};
}

// For settings that only need flipping: SharedSwitch gets both pictures and the value itself, and
// no method of the panel is involved.
void AddSwitch(SceneObject& screen, int row, const char* key, Shared<bool>& value)
{
    const OnOffRow parts = AddSwitch(screen, row, key);
    auto& control = parts.button.Object().Add<SharedSwitch>(parts.on, parts.off, value);
    control.Listen(parts.button.onClick, &SharedSwitch::TurnOver);
}

// --- Steppers

using Option = std::shared_ptr<IndexVariable>;

// Gives the field and its two arrows, which step the same option by -1 and +1. The caller puts the
// display in between.
SceneObject& AddStepper(SceneObject& screen, int row, int rows, const char* name, const Option& option)
{
    const Area area = Cell(1, row, rows);
    SceneObject& object = Build::Box(screen, name, area);
    Build::Field(object, {20, 0, area.width - 40, area.height});
    const auto arrow = [&](const char* side, const char* icon, float x, int step) {
        UIButton& button = Build::IconButton(object, side, {x, area.height / 2}, "blue", icon, {112, 116});
        auto& stepper = button.Object().Add<ButtonIncrementer>();
        stepper.toIncrement = option;
        stepper.incrementBy = step;
        // Read once, while building, so the option must have its items by now. Three items give a
        // highest index of 2.
        stepper.incrementMax = option->ItemCount() - 1;
        stepper.Wrap = true;
        stepper.Listen(button.onClick, &ButtonIncrementer::DoIncrement);
    };
    // The arrows are 112 wide and centred 56 from either edge, so they cover 0 to 112 and 400 to
    // 512. Labels from 116 to 396 fit between them.
    arrow("Back", "left", 56, -1);
    arrow("On", "right", area.width - 56, 1);
    return object;
}

/// `words` are language keys; without any, the option knows its own.
void AddWords(SceneObject& screen, int row, const char* key, const Option& option,
              const std::vector<std::string>& words = {})
{
    SceneObject& object = AddStepper(screen, row, 1, key, option);
    Build::Label(object, {116, 12, 280, 56}, key, Build::Title(40).ShrinkTo(30));
    engine::Text& value = Build::Text(object, {116, 68, 280, 56}, "", Build::Sentence(40).Centered().ShrinkTo(30));
    auto& display = value.Object().Add<DisplayStringVariable>();
    display.intOptions = words;
    // Giving words ties the text to "screenMode", whatever the option is. Only the screen mode row
    // may therefore pass them; language and resolution go by their option.
    if (words.empty())
        display.indexVariable = option;
    else
        display.variable = "screenMode";
}

SpriteImageSetter& ShowChoice(Image& image, const Option& option)
{
    // Disabled until it knows its image and its option, as with the switch's button.
    auto& setter = image.Object().AddDisabled<SpriteImageSetter>();
    setter.image = &image;
    setter.spriteIndexVariable = option;
    image.catchesTouches = true;  // for the wheel
    setter.SetEnabled(true);
    return setter;
}

/// A window on the garden; on the desktop it is flat, and the garden smaller.
void AddGarden(SceneObject& screen, bool flat, const Option& gardens)
{
    SceneObject& object = AddStepper(screen, 1, flat ? 1 : 2, "Garden", gardens);
    if (!flat)
        Build::Label(object, {116, 12, 280, 56}, "ui.settings.garden", Build::Title(40).ShrinkTo(30));
    const Area view = flat ? Area{130, 14, 252, 116} : Area{130, 78, 252, 204};
    SceneObject& window = Build::Box(object, "View", view);
    window.Add<engine::Mask>();
    auto& shape = window.Add<Image>();
    shape.cornerRadius = 26;
    // Keeps the picture's shape of 444 to 204 at either height. In the tall view it is 444 wide
    // and the mask cuts it to 252; in the flat one 116 * 444 / 204 is about 252, so nearly all of
    // it shows.
    const float wide = view.height * 444 / 204;
    ShowChoice(Build::Picture(window, "themes/sunny", Area{0, 0, wide, view.height}), gardens);
    Image& frame =
        Build::Plate(object, "shapes/frame_28", {view.x - 4, view.y - 4, view.width + 8, view.height + 8}, Build::kInk);
    frame.catchesTouches = false;
}

void AddCollar(SceneObject& screen, bool flat, const Option& collars)
{
    // Follows the garden: flat, that takes row 1 and the collar row 2, which frees rows 3 and 4
    // for screen mode and resolution. Otherwise the garden fills rows 1 and 2, the collar 3 and 4.
    SceneObject& object = AddStepper(screen, flat ? 2 : 3, flat ? 1 : 2, "Collar", collars);
    if (!flat) {
        Build::Label(object, {116, 12, 280, 56}, "ui.settings.collar", Build::Title(40).ShrinkTo(30));
    }
    ShowChoice(Build::Picture(object, "Collars/Red_icon", Vector2{256, flat ? 72.0f : 158.0f}), collars);
    if (!flat)
        Build::Picture(object, "options/charm", Vector2{256, 210});
}

// --- The wide buttons

UIButton& AddWide(SceneObject& screen, int row, const char* name, const char* colour, const char* key)
{
    return Build::Button(screen, name, Cell(2, row), colour, key, 48);
}

}  // namespace

void BuildSettings(SceneObject& root)
{
    SceneObject& screen = Build::Screen(root, {.lock = "settings", .layer = "Highlight", .order = kOrderOfPanels});
    auto& panel = root.Add<SettingsPanel>();
    panel.priority = kPriorityOfScreens;
    Build::Shade(screen, Color::Clear());
    Build::Plate(screen, "panel_cream", {116, 72, 1688, 974});
    Build::Sign(screen, "sign_yellow", {700, 12, 520, 120}, "ui.settings.title");

    // The GameManager has to exist before this panel is built, since the controls below are bound
    // to its settings.
    const std::shared_ptr<SettingsAsset> settings = GameManager::Instance()->settings;
    Build::Field(screen, Cell(0, 0, 5));
    AddSlider(screen, 0, "ui.settings.music", settings->musicVolume);
    AddSlider(screen, 1, "ui.settings.sounds", settings->sfxVolume);
    // Not a SharedSwitch, because ToggleVO also has the flea remark on the change.
    // SettingsPanel::ShowVoice picks the picture instead.
    const OnOffRow voice = AddSwitch(screen, 2, "ui.settings.voice");
    panel.voiceOverOn = &voice.on;
    panel.voiceOverOff = &voice.off;
    panel.Listen(voice.button.onClick, &SettingsPanel::ToggleVO);
    AddSwitch(screen, 3, "ui.settings.effects", settings->vfxEnabled);
    if (PlatformHapticOptionEnabled().Active())
        AddSwitch(screen, 4, "ui.settings.vibration", settings->hapticsEnabled);

    // Sits above the third column: it ends at y = 148, and the first row starts at 164.
    panel.lastSavedText = &Build::Text(screen, {1240, 104, 512, 44}, "", Build::Sentence(30).Centered());

    const bool desktop = PlatformResolutionOptionsEnabled().Active();
    // These options share ownership of the whole settings asset while pointing at one member, so
    // the asset lives as long as a control holds one. The garden's Palette() is not part of that
    // ownership and must outlive the controls by itself.
    if (PlatformLanguageOptionsEnabled().Active())
        AddWords(screen, 0, "ui.settings.language", {settings, &settings->languages});
    AddGarden(screen, desktop, {settings, &EnvironmentIndexVariable::Palette()});
    AddCollar(screen, desktop, {settings, &settings->collars});
    if (desktop) {
        const auto modes = std::make_shared<StringIndexVariable>(settings->local.screenMode);
        // The values must be filled in before AddWords, which counts the items for its arrows.
        // They are language keys and serve as the words too.
        modes->values = {"ui.settings.screenmode.borderless", "ui.settings.screenmode.exclusive",
                         "ui.settings.screenmode.window"};
        AddWords(screen, 3, "ui.settings.screenmode", modes, modes->values);
        AddWords(screen, 4, "ui.settings.resolution", {settings, &settings->local.resIndex});
    }

    panel.Listen(AddWide(screen, 0, "Tips", "pink", "ui.settings.tutorial").onClick, &SettingsPanel::TutorialButton);
    if (PlatformReportingEnabled().Active())
        panel.Listen(AddWide(screen, 1, "Letter", "pink", "ui.settings.feedback").onClick,
                     &SettingsPanel::ReportButton);
    panel.Listen(AddWide(screen, 2, "Credits", "pink", "ui.settings.credits").onClick, &SettingsPanel::CreditsButton);
    UIButton& leave = AddWide(screen, 3, "Leave", "red", "ui.settings.quitmatch");
    panel.Listen(leave.onClick, &SettingsPanel::QuitGameButton);
    // Handed over because the panel shows this button or hides it at each opening.
    panel.quitMatchButton = &leave.Object();
    UIButton& close = AddWide(screen, 4, "SettingsClose", "yellow", "ui.settings.close");
    panel.Listen(close.onClick, &SettingsPanel::Hide);
    panel.hoveredElementOnActivate = &close.Object();  // a step to the side would change the first slider
}

}  // namespace Scrumble
