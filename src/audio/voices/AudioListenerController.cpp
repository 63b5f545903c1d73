/*
 * Places the listener on each update, reports leaps, and switches registered players by their
 * distance to it. UpdateListener copies the camera first, because the shared listener position,
 * the leap test and the culling all use the resulting place. Players join through
 * RegisterStaticAudioPlayer up to the size set in Initialize; their place is noted then and not
 * read again.
 */
#include "audio/voices/AudioListenerController.h"

#include <algorithm>

#include "audio/AudioManager.h"
#include "audio/scene/AudioPlayer.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/Camera.h"

namespace Sonwick {

namespace {
constexpr float kTooFast = 5;  // world units in one frame
constexpr float kRadius = 1;   // of a player
}  // namespace

void AudioListenerController::Initialize(bool followMainCamera, float cullingDistance, int cullingSize)
{
    followMainCamera_ = followMainCamera;
    RandomPointsCenter = &Object();
    cullingDistance_ = cullingDistance;
    // Without both a distance and a size the capacity is 0, so no player can register.
    cullingSize_ = cullingDistance > 0 && cullingSize > 0 ? std::size_t(cullingSize) : 0;
    players_.clear();
}

void AudioListenerController::UpdateListener()
{
    if (const engine::Camera* camera = followMainCamera_ ? AudioManager::Instance()->ActiveCamera() : nullptr) {
        Object().SetPosition(camera->Object().Position());
        Object().SetRotation(camera->Object().Rotation());
    }
    const engine::Vector3 position = Object().Position();
    AudioManager::SetListenerPosition(position);
    // The exchange stores the new place while it hands out the old one, so the next update
    // measures from here.
    if (Distance(position, std::exchange(lastPosition_, position)) > kTooFast) {
        OnMovingTooFast1.Raise(position);
        OnMovingTooFast2.Raise(position);
    }
    for (const Place& place : players_)
        if (place.player)
            place.player->SetHeard(IsHeard(place));
}

bool AudioListenerController::IsHeard(const Place& place) const
{
    // A culling distance of 30 reaches players up to 31 away.
    return Distance(place.position, Object().Position()) - kRadius <= cullingDistance_;
}

void AudioListenerController::RegisterStaticAudioPlayer(AudioPlayer& player)
{
    const bool isThere = std::ranges::any_of(players_, [&](const Place& place) { return place.player == &player; });
    if (isThere || players_.size() >= cullingSize_)
        return;
    players_.push_back({&player, player.Object().Position()});
    if (!IsHeard(players_.back()))
        player.SetHeard(false);
}

void AudioListenerController::DeregisterStaticAudioPlayer(const AudioPlayer& player)
{
    std::erase_if(players_, [&](const Place& place) { return place.player == &player; });
}

}  // namespace Sonwick
