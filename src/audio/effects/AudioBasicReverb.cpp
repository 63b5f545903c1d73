/*
 * Blends the reverb of the zones around the player and writes it to the output. Zones report the
 * player's entering and leaving to AudioBasicReverb, which keeps them in a list. UpdateReverb
 * sorts that list, works out a target and moves Now towards it.
 */
#include "audio/effects/AudioBasicReverb.h"

#include <algorithm>

#include "audio/AudioManager.h"
#include "engine/base/Log.h"
#include "engine/json/Fields.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {

void BasicReverbConfig::Describe(engine::Fields& f)
{
    for (std::size_t i = 0; i < ReverbValues::kNames.size(); ++i)
        f(ReverbValues::kNames[i], Values.values[i]);
}

// A zone is listed once, so entering again does not give it more weight in the blend.
void AudioBasicReverb::EnterReverbZone(BasicReverbZone& zone)
{
    if (std::ranges::none_of(zones_, [&](const auto& one) { return one == &zone; }))
        zones_.emplace_back(&zone);
}

void AudioBasicReverb::ExitReverbZone(const BasicReverbZone& zone)
{
    std::erase_if(zones_, [&](const auto& one) { return !one || one == &zone; });
}

void AudioBasicReverb::UpdateReverb(float seconds)
{
    constexpr float kSpeed = 5;
    // Mutes the room and the echo without touching Now, so the glide goes on from the old values
    // once Bypass is off.
    if (Bypass) {
        for (const auto& [name, value] : {std::pair("DryLevel", 0.0f), std::pair("Room", -10000.0f),
                                          std::pair("EchoDry", 1.0f), std::pair("EchoWet", 0.0f)})
            output_.Set(name, value);
        return;
    }
    // Must come before the sort, which reads Priority through the reference.
    std::erase_if(zones_, [](const auto& zone) { return !zone; });
    // The id settles ties, which keeps the order steady; the blend below depends on it.
    std::ranges::sort(zones_, {}, [](const auto& zone) { return std::pair(zone->Priority, zone.Id()); });
    std::array target = ReverbValues::kNeutral;
    // A first zone without a Config freezes the sound as it is.
    const bool stays = !zones_.empty() && !zones_.front()->Config;
    if (!zones_.empty())
        target = stays ? Now.values : zones_.front()->Config->Values.values;
    // Blends pairwise among equals of the first zone: 0, -400 and -1000 give -200, then -600, so
    // later zones weigh more.
    for (std::size_t z = 1; !stays && z < zones_.size() && zones_[z]->Priority == zones_[0]->Priority; ++z)
        for (std::size_t i = 0; zones_[z]->Config && i < target.size(); ++i)
            target[i] = (target[i] + zones_[z]->Config->Values.values[i]) / 2;
    const float share = engine::Clamp01(seconds * kSpeed);
    for (std::size_t i = 0; i < target.size(); ++i) {
        Now.values[i] = engine::Lerp(Now.values[i], target[i], share);
        output_.Set(ReverbValues::kNames[i], Now.values[i]);
    }
}

bool IsPlayer(const engine::SpaceCollider& collider)
{
    const AudioManager* manager = AudioManager::Instance();
    return manager && manager->PlayerTransform && manager->PlayerTransform == &collider.Object();
}

void BasicReverbZone::OnStart()
{
    auto* collider = Object().Get<engine::SpaceCollider>();
    if (!collider || !collider->isTrigger)
        engine::Log::Error(
            Object().Name() + "'s BasicReverbZone will not work becuase the attached collider is not a trigger", Id());
    // A collider that is no trigger is reported but still listened to; without one there is
    // nothing to listen to.
    if (!collider)
        return;
    Listen(collider->onEnter, &BasicReverbZone::Enter);
    Listen(collider->onExit, &BasicReverbZone::Exit);
}

void BasicReverbZone::Enter(engine::SpaceCollider& other)
{
    AudioManager* manager = AudioManager::Instance();
    // IsPlayer is false without a manager, so it has to be asked before the manager is used.
    if (!IsPlayer(other) || !manager->BasicReverb())
        return;
    InZone = true;
    manager->BasicReverb()->EnterReverbZone(*this);
}

void BasicReverbZone::Exit(engine::SpaceCollider& other)
{
    if (IsPlayer(other))
        Leave();
}

// Also runs when the zone is disabled, perhaps never entered or with the manager gone; removing an
// unlisted zone changes nothing.
void BasicReverbZone::Leave()
{
    InZone = false;
    if (AudioManager* manager = AudioManager::Instance(); manager && manager->BasicReverb())
        manager->BasicReverb()->ExitReverbZone(*this);
}

}  // namespace Sonwick
