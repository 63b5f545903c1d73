/*
 * Switches targets off while they are far from the culler and on again when it comes near.
 * Cullables register when they start and leave when they are destroyed. The distance is taken from
 * the position stored at registration, so afterwards only the culler's own movement changes the
 * outcome.
 */
#include "audio/scene/AudioCuller.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"

namespace Sonwick {

namespace {
constexpr float kDistance = 50, kRadius = 1;
constexpr std::size_t kMost = 1000;
}  // namespace

void AudioCullable::OnStart()
{
    if (AudioCuller* culler = AudioCuller::Instance())
        culler->RegisterCullable(*this);
}

void AudioCullable::OnDestroy()
{
    if (AudioCuller* culler = AudioCuller::Instance())
        culler->DeregisterCullable(*this);
}

engine::Vector3 AudioCullable::Position() const
{
    return TargetObject      ? TargetObject->Position()
           : TargetComponent ? TargetComponent->Object().Position()
                             : Object().Position();
}

void AudioCullable::SetCulled(bool culled)
{
    // Acts only on a change, so a target that other code has switched is not set back in each
    // frame.
    if (culled_ == culled)
        return;
    culled_ = culled;
    if (TargetObject)
        TargetObject->SetActive(!culled);
    if (TargetComponent)
        TargetComponent->SetEnabled(!culled);
}

void AudioCuller::RegisterCullable(AudioCullable& cullable)
{
    const bool isThere = std::ranges::any_of(entries_, [&](const Entry& one) { return one.cullable == &cullable; });
    // A cullable beyond the limit is not taken in, so the culler does not switch it off.
    if (isThere || entries_.size() == kMost)
        return;
    entries_.push_back({&cullable, cullable.Position()});
    cullable.SetCulled(IsFar(entries_.back()));
}

void AudioCuller::DeregisterCullable(const AudioCullable& cullable)
{
    std::erase_if(entries_, [&](const Entry& one) { return !one.cullable || one.cullable == &cullable; });
}

bool AudioCuller::IsFar(const Entry& entry) const
{
    // With a distance of 50 and a radius of 1, an entry is far beyond 51 units.
    return Distance(entry.position, Object().Position()) - kRadius > kDistance;
}

void AudioCuller::OnFrame(float)
{
    for (const Entry& entry : entries_)
        if (entry.cullable)
            entry.cullable->SetCulled(IsFar(entry));
}

}  // namespace Sonwick
