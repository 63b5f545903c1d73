/*
 * Plays one of several sounds when a physics body touches something, chosen by which special
 * object is shown, by the tag of what was hit and by the speed of the hit. OnStart finds the body,
 * OnContactBegin picks the surface, and PlayPicker lets the picker choose a sound for the speed.
 * Its return value steers the choice: a special picker without a fitting sound counts as not
 * there.
 */
#include "audio/scene/PhysicsAudioPlayer.h"

#include <cmath>

#include "audio/AudioManager.h"
#include "audio/AudioPlayHelper.h"
#include "audio/voices/GlobalAudioController.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Rigidbody.h"

namespace Sonwick {

namespace {

/// What only moves down, or came to rest, makes no sound.
bool IsHeard(engine::Vector2 velocity)
{
    return velocity.y >= 1 || std::abs(velocity.x) >= 1;
}

bool IsSeen(const engine::Ref<engine::SceneObject>& object)
{
    return object && object->IsActive();
}

}  // namespace

void PhysicsAudioPlayer::OnStart()
{
    body_ = Object().GetInParents<engine::Rigidbody>(true);
}

void PhysicsAudioPlayer::OnContactBegin(const engine::Contact& contact)
{
    if (!body_ || !IsHeard(body_->Velocity()))
        return;
    const float speed = contact.relativeVelocity.Length();
    const std::string& tag = contact.object.tag;
    const bool onFloor = tag == "YardFloor", onWall = tag == "YardWalls";
    // The crated sound is tried first, and the sleepy one only if that played nothing. If neither
    // sounds, the tag decides below as for an ordinary body.
    const bool isSpecial = (IsSeen(cratedObject) && PlayPicker(audioPickerCrated.Get(), speed)) ||
                           (IsSeen(sleepyObject) && PlayPicker(audioPickerSleepy.Get(), speed));
    if (isSpecial) {
        if (onFloor || (onWall && audioPickerYard))
            PlayPicker(audioPickerYardReduced.Get(), speed);
    } else if (tag == "Dog" || tag == "Rock") {
        PlayPicker(audioPickerDefault.Get(), speed);
    } else if (onFloor || onWall) {
        PlayPicker(audioPickerYard.Get(), speed);
    }
}

/// False if no sound belongs to this speed.
bool PhysicsAudioPlayer::PlayPicker(const AudioPicker* picker, float speed) const
{
    AudioAsset* sound = picker ? picker->Pick(speed) : nullptr;
    const AudioManager* manager = AudioManager::Instance();
    if (!sound || !manager)
        return false;
    AudioPlayHelper::Play(sound, PlaySettings{.pitch = pitch, .volumes = {manager->GlobalController().FadableVolume}});
    return true;
}

}  // namespace Sonwick
