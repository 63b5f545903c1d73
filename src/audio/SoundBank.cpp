#include "audio/SoundBank.h"

#include "audio/SoundCue.h"
#include "engine/assets/Assets.h"
#include "engine/json/Fields.h"
#include "engine/sound/SoundClip.h"

namespace Sonwick {

const std::shared_ptr<engine::SoundClip>& SoundCue::Clip()
{
    if (!clip_ && !clipAddress.empty())
        clip_ = engine::Assets::LoadNow<engine::SoundClip>(clipAddress);
    return clip_;
}

void SoundBank::Entry::Describe(engine::Fields& f)
{
    f("kind", kind)("bus", bus)("loop", loop)("clips", clips)("pitch", pitch);
}

void SoundBank::Describe(engine::Fields& f)
{
    f("sounds", entries_, engine::Fields::Replace);
}

void SoundBank::OnAssetEnabled()
{
    RuntimeAssetLookup.clear();
    for (const auto& [name, entry] : entries_) {
        std::vector<std::shared_ptr<SoundCue>> cues;
        for (const std::string& clip : entry.clips) {
            auto cue = std::make_shared<SoundCue>();
            cue->SetName(name);
            cue->clipAddress = clip;
            cue->bus = entry.bus;
            cue->loop = entry.loop;
            if (entry.pitch.size() == 2) {
                cue->pitchFrom = entry.pitch[0];
                cue->pitchTo = entry.pitch[1];
            }
            cues.push_back(std::move(cue));
        }
        const auto contain = [&](auto container) {
            container->SetName(name);
            container->cues = std::move(cues);
            RuntimeAssetLookup[name] = std::move(container);
        };
        if (entry.kind == "random")
            contain(std::make_shared<AudioRandomContainer>());
        else if (entry.kind == "layers")
            contain(std::make_shared<AudioLayerContainer>());
        else if (!cues.empty())
            RuntimeAssetLookup[name] = cues.front();
    }
}

AudioAsset* SoundBank::FindAsset(std::string_view name) const
{
    const auto found = RuntimeAssetLookup.find(name);
    return found == RuntimeAssetLookup.end() ? nullptr : found->second.get();
}

}  // namespace Sonwick
