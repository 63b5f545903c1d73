/*
 * Turns the start of a contact into one or two sounds. OnContactBegin drops soft blows, the second
 * report of a shared blow and crowded blows, then picks the sounds by what the body looks like and
 * what it hit. The times of recent blows are shared by all players, so the limit holds for the
 * whole scene.
 */
#include "audio/PhysicsAudioPlayer.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "audio/AudioPlayHelper.h"
#include "engine/base/Time.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Contact.h"

namespace Sonwick {

namespace {

constexpr float kSoftest = 1.2f, kHardest = 7;  // speeds of the blow

// A heap that comes down is no machine gun.
constexpr double kTogether = 0.05;
constexpr std::array<double, 3> kNever{-1, -1, -1};
std::array<double, 3> lastLandings = kNever;

bool MayLand()
{
    double& oldest = *std::ranges::min_element(lastLandings);
    const double now = engine::Time::Now();
    // Refuses a blow while all three slots are younger than 0.05 seconds: after 1.00, 1.01 and
    // 1.02, one at 1.03 is refused and one at 1.06 takes the oldest slot.
    if (oldest >= 0 && now - oldest < kTogether)
        return false;
    oldest = now;
    return true;
}

bool IsSeen(const engine::Ref<engine::SceneObject>& object)
{
    return object && object->IsActive();
}

}  // namespace

void PhysicsAudioPlayer::ResetStatics()
{
    lastLandings = kNever;
}

void PhysicsAudioPlayer::OnContactBegin(const engine::Contact& contact)
{
    const float speed = std::abs(Dot(contact.relativeVelocity, contact.normal));
    if (speed < kSoftest)
        return;
    // Both tell of the same blow.
    if (contact.object.Get<PhysicsAudioPlayer>() && Object().Id() > contact.object.Id())
        return;
    // Asked last, because a yes uses up a slot.
    if (!MayLand())
        return;
    // Speed 1.2 gives 0.35, 4.1 gives 0.675, and 7 or more gives 1.
    const float volume = 0.35f + 0.65f * engine::Clamp01((speed - kSoftest) / (kHardest - kSoftest));
    const bool onGround = contact.object.tag == "YardFloor" || contact.object.tag == "YardWalls";
    AudioAsset* own = IsSeen(cratedObject) ? crated.Get() : IsSeen(sleepyObject) ? sleepy.Get() : nullptr;
    if (own)
        Play(own, volume);
    if (onGround)
        Play(own ? onYardReduced.Get() : onYard.Get(), volume);
    else if (!own)
        Play(onBodies.Get(), volume);
}

void PhysicsAudioPlayer::Play(AudioAsset* asset, float volume) const
{
    if (!asset)
        return;
    const engine::SoundSource source = AudioPlayHelper::Play(asset, Object().Position(), this);
    source.SetVolume(volume);
    source.SetPitch(source.Pitch() * pitch);
}

}  // namespace Sonwick
