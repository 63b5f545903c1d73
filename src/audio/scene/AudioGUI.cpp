/*
 * Writes text over the picture, and uses this to show the voices that play. Draw calls Collect,
 * which lets the registered callers add their lines and groups, then lays out the lines, widens
 * the groups to fit them and paints backgrounds before text. While callers write, y_ is a shared
 * pen that moves down from the top of the area, and group_ is the background that new labels
 * belong to. The debug text is one such caller, which joins and leaves the list through
 * SetEnabled.
 */
#include "audio/scene/AudioGUI.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "audio/AudioManager.h"
#include "audio/AudioUtil.h"
#include "audio/assets/SoundCue.h"
#include "audio/voices/AudioPool.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/draw/Shapes.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/Font.h"
#include "engine/view/Camera.h"

namespace Sonwick {

using engine::Color;

// --- The canvas

AudioGUI& AudioGUI::Create(engine::SceneObject& parent)
{
    engine::SceneObject& object = parent.AddChild("Audio GUI");
    object.SetActive(false);
    auto& canvas = object.Add<engine::Canvas>();
    canvas.space = engine::Canvas::Space::Overlay;
    canvas.sortingOrder = 1000;
    canvas.hitTesting = false;
    return object.Add<AudioGUI>();
}

void AudioGUI::RegisterGUI(IAudioGUI& obj, int index)
{
    if (std::ranges::find(callers_, &obj) != callers_.end()) {
        engine::Log::Warning("can't register IAudioGUI " + obj.Identifier() + " because it's already registered");
        return;
    }
    const int end = int(callers_.size());
    // A negative index appends, and one past the end is cut down to it: with 3 callers, -1 and 9
    // both insert at 3.
    callers_.insert(callers_.begin() + (index < 0 ? end : std::min(index, end)), &obj);
    Object().SetActive(true);
}

void AudioGUI::DeregisterGUI(const IAudioGUI& obj)
{
    std::erase(callers_, &obj);
    if (callers_.empty())
        Object().SetActive(false);
}

engine::Rect AudioGUI::Area() const
{
    return Object().MakeRect().LocalRect();
}

// --- Writing

GUIStyle AudioGUI::ColoredBackground(Color color)
{
    const AudioManager* manager = AudioManager::Instance();
    GUIStyle style = manager ? manager->Config().HelpBoxStyle : GUIStyle();
    style.Background = color;
    return style;
}

void AudioGUI::BeginVertical(const GUIStyle& style)
{
    // Collect has already put the group for no background at 0, so the groups made here begin at
    // 1.
    group_ = groups_.size();
    groups_.push_back({style.Background, y_, y_});
}

void AudioGUI::EndVertical()
{
    groups_[group_].bottom = y_;
    // Goes back to group 0 and not to an outer group, so groups cannot be nested.
    group_ = 0;
}

void AudioGUI::Label(std::string text, int size, Color color)
{
    constexpr float kLineHeight = 1.3f;
    lines_.push_back({std::move(text), size, color, {Area().x, y_}, group_});
    // Heights grow upwards, so the pen goes down by subtracting: a line of size 27 takes 35.1
    // units.
    y_ -= float(size) * kLineHeight;
}

void AudioGUI::LabelAt(engine::Vector2 viewport, std::string text, int size, Color color)
{
    const engine::Rect area = Area();
    // On an area of 1920 by 1080, the point 0.5, 0.25 lies 960 and 270 units from the lower left
    // corner. The pen stays where it is.
    const engine::Vector2 corner = area.Min() + engine::Vector2{viewport.x * area.width, viewport.y * area.height};
    lines_.push_back({std::move(text), size, color, corner, 0});
}

const std::vector<AudioGUI::Line>& AudioGUI::Collect()
{
    lines_.clear();
    groups_.assign(1, {});
    group_ = 0;
    y_ = Area().YMax();
    // The copy keeps the loop valid while the list changes. The search in the live list skips a
    // caller that an earlier one has removed, and one that joins now is first asked in the next
    // pass.
    const std::vector<IAudioGUI*> callers = callers_;  // one may leave as it draws
    for (IAudioGUI* caller : callers)
        if (std::ranges::find(callers_, caller) != callers_.end())
            caller->DrawGUI(*this);
    return lines_;
}

void AudioGUI::Draw(const engine::ViewContext& context)
{
    Collect();
    // Loaded at the first drawing and then kept; while there is no font, each drawing tries again.
    if (!font_)
        font_ = engine::Assets::LoadNow<engine::Font>(AudioManager::Instance()->Config().HelpBoxStyle.Font);
    if (!font_)
        return;
    // Never shrinks, so layouts are kept for reuse when there are fewer lines. The loops therefore
    // count lines_ and not layouts_.
    layouts_.resize(std::max(layouts_.size(), lines_.size()));
    for (std::size_t i = 0; i < lines_.size(); ++i) {
        const Line& line = lines_[i];
        layouts_[i].Set(line.text,
                        {.font = font_,
                         .size = float(line.size),
                         .align = engine::TextAlign::Left,
                         .anchor = engine::TextAnchor::Top,
                         .wrap = false,
                         .richText = false},
                        {line.corner.x, line.corner.y, 0, 0});
        // The width of a text is known only after its layout, so backgrounds have to wait until
        // this loop is done.
        groups_[line.group].width = std::max(groups_[line.group].width, layouts_[i].Size().x);
    }
    const engine::DrawState state = MakeState(context);
    const engine::Matrix4 place = context.Place(Object());
    for (const Group& group : groups_)
        if (group.background.a > 0)
            DrawRectangle(*context.renderer, state, place,
                          {Area().x, group.bottom, group.width, group.top - group.bottom}, group.background);
    for (std::size_t i = 0; i < lines_.size(); ++i)
        layouts_[i].Draw(*context.renderer, state, place, {.color = lines_[i].color});
}

// --- The voices

namespace {

constexpr Color kCyan{0, 1, 1, 1};

/// A pale colour, always the same one for a voice.
Color ColorOf(const AudioSourceController& voice)
{
    constexpr int kColors = 63;
    // Ids with the same remainder share a colour, such as 5 and 68.
    const int number = std::abs(voice.Id()) % kColors;
    const auto random = [&](int seed) { return float(ConstantTimeRandom::GetRandomNumber(number, seed)); };
    const float hue = random(1), saturation = engine::Lerp(0.3f, 0.5f, random(2));
    const float value = engine::Lerp(0.8f, 1.0f, random(3));
    // Turns hue, saturation and value into one channel. For hue 0, saturation 0.4 and value 0.9, a
    // shift of 0 gives a ramp of 1 and so 0.9 for red, while the other two shifts give a ramp of 0
    // and so 0.54.
    const auto channel = [&](float shift) {
        const float ramp = engine::Clamp01(std::abs(std::fmod(hue + shift, 1.0f) * 6 - 3) - 1);
        return value * (1 - saturation + saturation * ramp);
    };
    return {channel(0), channel(2.0f / 3), channel(1.0f / 3), 1};
}

}  // namespace

bool AudioGUI3DDebugText::Enabled() const
{
    const AudioManager* manager = AudioManager::Instance();
    // The list of callers is the only record of being enabled, so no flag can disagree with it.
    return manager && std::ranges::find(manager->GUI().GUICallers(), this) != manager->GUI().GUICallers().end();
}

void AudioGUI3DDebugText::SetEnabled(bool enabled)
{
    if (Enabled() == enabled)
        return;
    // The manager needs no test here: without one Enabled is false, and the call has already
    // returned.
    if (!enabled)
        AudioManager::Instance()->GUI().DeregisterGUI(*this);
    else if (const AudioManager* manager = AudioManager::Instance())
        manager->GUI().RegisterGUI(*this);
}

void AudioGUI3DDebugText::DrawGUI(AudioGUI& gui)
{
    constexpr int kSize = 27;  // a fortieth of the height
    const AudioManager& manager = *AudioManager::Instance();
    const auto& playing = manager.Pool().PlayingControllers();
    const std::size_t heard = manager.Pool().ActuallyPlayingControllers().size();
    const int sources = manager.Config().SourcePoolSize;
    const engine::Camera* camera = manager.ActiveCamera();

    gui.BeginVertical(AudioGUI::ColoredBackground({0.4f, 0.2f, 0.3f, 0.7f}));
    // With 12 voices playing, 8 of them heard, and pools of 32 sources and 100 controllers, this
    // reads real: 8 / 32, virtual: 4 / 68.
    gui.Label(fmt::format("[Audio GUI Debug] real: {} / {}, virtual: {} / {}", heard, sources, playing.size() - heard,
                          manager.Config().ControllerPoolSize - sources),
              kSize, kCyan);
    gui.Label(fmt::format("[DSP Clock]: {}", AudioClock::DSPTime()), kSize, kCyan);
    for (const AudioSourceController* voice : playing) {
        const std::string name = voice->Cue() ? voice->Cue()->Name() : "";
        // Brackets around the name mark a voice that has no source.
        const std::string text = fmt::format(fmt::runtime(voice->HasSource() ? "• {:.2f} | {}" : "• {:.2f} | ({})"),
                                             voice->FinalVolume(), name);
        if (voice->SpatialBlend() <= 0) {
            gui.Label(text, kSize, ColorOf(*voice));
            continue;
        }
        // One that has a place is written there, unless that is behind the camera.
        const engine::Vector3 place = voice->Object().Position();
        const engine::SceneObject* eye = camera ? &camera->Object() : nullptr;
        // A negative product means the place is behind the camera. Without a camera, voices that
        // have a place are left out too. The size grows with the attenuation volume, from 20 at 0
        // to 40 at 0.5.
        if (eye && Dot(eye->Rotation() * engine::Vector3{0, 0, 1}, place - eye->Position()) >= 0)
            gui.LabelAt(camera->WorldToViewport(place), text, int(20 + 40 * voice->AttenuationVol()), ColorOf(*voice));
    }
    gui.EndVertical();
    gui.Space(20);
}

}  // namespace Sonwick
