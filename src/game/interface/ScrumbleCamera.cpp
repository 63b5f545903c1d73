/*
 * Keeps the camera fitted to the screen and samples the pointer so that a swipe can be turned into
 * a speed. Each frame takes a pointer sample, then looks for a change of resolution or of the
 * portrait flag; either one ends in UpdateCameraState, which lets the active state act on this
 * object through its camera interface. The samples in history_ are written by UpdateMouseTracking,
 * read by MouseVelocity and emptied from outside when a gesture begins.
 */
#include "game/interface/ScrumbleCamera.h"

#include <cfloat>

#include "engine/base/Time.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/Screen.h"
#include "game/catalogue/Constants.h"
#include "game/common/Settings.h"
#include "game/interface/InputManager.h"

namespace Scrumble {

namespace {
// Bounds the history where frames are so short that more samples than this would fit into the
// sample time.
constexpr std::size_t kMostSamples = 128;
}

void ScrumbleCamera::OnCreate()
{
    camera_ = Object().Get<engine::Camera>();
}

void ScrumbleCamera::OnStart()
{
    Constants::Prototype::PortraitModeEnabled = false;
    // With the remembered size cleared, the test that follows sees a change on any real screen, so
    // the state is applied once at the start.
    resolution_ = {};
    TestScreenChange();
}

void ScrumbleCamera::OnFrame(float)
{
    UpdateMouseTracking();
    TestScreenChange();
    if (portrait_ != Constants::Prototype::PortraitModeEnabled) {
        portrait_ = Constants::Prototype::PortraitModeEnabled;
        UpdateCameraState();
    }
}

void ScrumbleCamera::TestScreenChange()
{
    if (resolution_ == engine::Screen::Size())
        return;
    resolution_ = engine::Screen::Size();
    UpdateCameraState();
    // The cursor of a gamepad stays on what has the focus.
    if (InputManager* input = InputManager::Instance(); input && input->HasFocus())
        input->MovePointerTo(input->Focus());
}

void ScrumbleCamera::UpdateCameraState()
{
    // A newly assigned mobileState takes hold only here; until then ApplyTo goes on with the old
    // one.
    activeState_ = mobileState;
    ApplyTo(*this);
}

void ScrumbleCamera::UpdateOffsetX(float x)
{
    offset.x = x;
    UpdateCameraState();
}

void ScrumbleCamera::UpdateOffsetY(float y)
{
    offset.y = y;
    UpdateCameraState();
}

std::string ScrumbleCamera::StateID() const
{
    return activeState_ ? activeState_->StateID() : std::string();
}

void ScrumbleCamera::ApplyTo(Tamsel::ICamera& camera)
{
    if (activeState_)
        activeState_->ApplyTo(camera);
}

void ScrumbleCamera::ApplyTo(engine::RectTransform* rect)
{
    if (activeState_)
        activeState_->ApplyTo(rect);
}

engine::Camera* ScrumbleCamera::Camera() const
{
    return camera_.Get();
}

Vector3 ScrumbleCamera::TrackingPosition() const
{
    return Object().Position();
}

void ScrumbleCamera::SetTrackingPosition(Vector3 position)
{
    Object().SetPosition(position + offset);
}

engine::Rect ScrumbleCamera::Rect() const
{
    return camera_ ? camera_->viewport : engine::Rect();
}

float ScrumbleCamera::OrthoSize() const
{
    return camera_ ? camera_->orthographicSize : 0;
}

void ScrumbleCamera::SetOrthoSize(float size)
{
    if (camera_)
        camera_->orthographicSize = size;
}

// While nothing is held or carried no sample is added, but the old ones stay, so the speed of a
// swipe can still be read after the finger has lifted.
void ScrumbleCamera::UpdateMouseTracking()
{
    const InputManager* input = InputManager::Instance();
    const SettingsAsset* settings = Settings::Instance();
    // A gamepad carries a card without holding anything.
    if (!input || !settings || (!input->AnyKeyDown() && !InputManager::DragOnSelectCard()))
        return;
    const double now = engine::Time::Now();
    // With a sample time of 0.1 and samples at 0, 0.05 and 0.12, the first is too old and goes,
    // which leaves a span of 0.07.
    history_.push_back({input->WorldPosition(), now});
    // With long frames two samples are all there is of a swipe.
    while (history_.size() > 2 &&
           (now - history_.front().time > settings->MouseVelocitySampleTime() || history_.size() > kMostSamples))
        history_.pop_front();
}

Vector3 ScrumbleCamera::MouseVelocity() const
{
    const SettingsAsset* settings = Settings::Instance();
    if (!settings || history_.size() < 2)
        return {};
    const float seconds = float(history_.back().time - history_.front().time);
    // Two samples of the same moment would lead to a division by zero.
    if (seconds <= FLT_MIN)
        return {};
    Vector2 velocity = (history_.back().position - history_.front().position) / seconds;
    // The height is scaled before the limit is applied, so the limit holds for the result. With a
    // factor of 1, (3, 8) becomes (3, 4) of length 5, and a limit of 2.5 makes it (1.5, 2).
    velocity.y *= settings->MouseVelocityYFactor * 0.5f;
    if (const float longest = settings->MouseVelocityMaxMagnitude(); velocity.Length() > longest)
        velocity = velocity.Normalized() * longest;
    return velocity;
}

}  // namespace Scrumble
