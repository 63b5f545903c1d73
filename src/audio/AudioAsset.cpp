/*
 * Answers which cues an asset can play and whether it holds a given one, going down through
 * containers that hold other assets. An asset that provides cues answers for itself, while layer
 * containers and pickers are opened by VisitParts and each part is asked the same question in
 * turn. The recursion ends only if no container holds itself, directly or through another.
 */
#include "audio/AudioAsset.h"

#include <algorithm>

#include "audio/assets/AudioLayerContainer.h"
#include "audio/assets/AudioPicker.h"
#include "audio/assets/AudioRandomContainer.h"
#include "audio/assets/SoundCue.h"
#include "engine/base/Log.h"
#include "engine/json/Fields.h"

namespace Sonwick {

namespace {

/// The assets that this one plays, of those that hold other containers.
template <class Visit>
void VisitParts(const AudioAsset& asset, Visit visit)
{
    if (const auto* layers = dynamic_cast<const AudioLayerContainer*>(&asset)) {
        // Heads come before loops and loops before tails, which also settles the order of the cues
        // in TryGetAllCues.
        for (const auto* kind : {&layers->Heads, &layers->Loops, &layers->Tails})
            for (const AudioLayer& layer : *kind)
                if (layer.Asset)
                    visit(*layer.Asset);
    } else if (const auto* picker = dynamic_cast<const AudioPicker*>(&asset)) {
        for (const AudioPicker::PickerItem& item : picker->Items)
            if (item.Asset)
                visit(*item.Asset);
    }
}

}  // namespace

std::span<const engine::Kind<AudioAsset>> AudioAsset::Kinds()
{
    using Kind = engine::Kind<AudioAsset>;
    static constexpr Kind kKinds[] = {
        Kind::Of<SoundCue>("SoundCue"),
        Kind::Of<AudioRandomContainer>("AudioRandomContainer"),
        Kind::Of<AudioScatterContainer>("AudioScatterContainer"),
        Kind::Of<AudioMinigunContainer>("AudioMinigunContainer"),
        Kind::Of<AudioLayerContainer>("AudioLayerContainer"),
        Kind::Of<AudioPicker>("AudioPicker"),
    };
    return kKinds;
}

SoundCue* AudioAsset::TryGetCue()
{
    // Asked before the provider branch, so that a random container answers with its NextCue and
    // GetCue() isn't called.
    if (auto* container = dynamic_cast<AudioRandomContainer*>(this))
        return container->NextCue;
    if (auto* provider = dynamic_cast<ISoundCueProvider*>(this))
        return provider->GetCue();
    engine::Log::Warning("AudioAsset.TryGetCue() called on asset that's not an ISoundCueProvider! No Cue returned",
                         Id());
    return nullptr;
}

std::vector<SoundCue*> AudioAsset::TryGetAllCues() const
{
    if (const auto* provider = dynamic_cast<const ISoundCueProvider*>(this))
        return provider->GetAllCues();
    std::vector<SoundCue*> all;
    VisitParts(*this, [&](const AudioAsset& part) {
        // A cue that several parts share is kept once: heads with A and B and loops with B and C
        // give A, B, C.
        for (SoundCue* cue : part.TryGetAllCues())
            if (std::ranges::find(all, cue) == all.end())
                all.push_back(cue);
    });
    return all;
}

bool AudioAsset::EqualsOrContainsCue(const SoundCue* cue) const
{
    // A cue has no parts to search, so this comparison is what finds a cue in itself.
    return cue == this || ContainsCue(cue);
}

bool AudioAsset::ContainsCue(const SoundCue* cue) const
{
    if (const auto* container = dynamic_cast<const AudioRandomContainer*>(this))
        return std::ranges::any_of(container->Cues, [&](const auto& one) { return one.get() == cue; });
    bool found = false;
    // Once found is true, the remaining parts are still visited but no longer searched.
    VisitParts(*this, [&](const AudioAsset& part) { found = found || part.EqualsOrContainsCue(cue); });
    return found;
}

void AudioAsset::Describe(engine::Fields& f)
{
    // Only those that stand within another asset have it in their file.
    f(
        "name", [&] { return Name(); }, [&](std::string name) { SetName(std::move(name)); },
        engine::Fields::NotWritten);
}

}  // namespace Sonwick
