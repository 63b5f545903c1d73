/*
 * Describes a section's stored fields and turns its layer names into assets that can be played.
 * Describe names the fields, among them the bank and the names of the layers. OnAssetEnabled needs
 * both of these filled: it looks the names up in the bank and appends what it finds to
 * SectionAssets, whose first entry gives the section its length.
 */
#include "audio/music/MusicSection.h"

#include "audio/SoundBank.h"
#include "audio/assets/CurveFields.h"
#include "audio/assets/SoundCue.h"
#include "engine/base/Log.h"
#include "engine/json/Fields.h"
#include "engine/sound/SoundClip.h"

namespace Sonwick {

double MusicSection::Duration(AudioAsset& layer)
{
    // A layer that is no cue, or a cue without a clip, has a length of 0 like a section without
    // layers.
    SoundCue* cue = layer.TryGetCue();
    return cue && cue->Clip ? cue->Clip->Length() : 0;
}

void MusicSection::TransitionPoint::Describe(engine::Fields& f)
{
    f("_bar", Bar)("_beat", Beat)("_fadeTime", FadeTime);
    DescribeCurve(f, "_fadeCurve", FadeCurve);
}

void MusicSection::Describe(engine::Fields& f)
{
    f("_musicTempoBPM", MusicTempoBPM)("_beats", Beats)("_bars", Bars)("_barsPerPhrase", BarsPerPhrase);
    f("_sectionPreRollBeats", SectionPreRollBeats)("_reachEndBehavior", ReachEndBehavior);
    f("_loopPointBar", LoopPointBar)("_loopPointBeat", LoopPointBeat)("_loopPointDivision", LoopPointDivision);
    f("_goTo", GoTo)("_ReturnToPreviousSection", ReturnToPreviousSection)("_transitionTime", TransitionTime);
    f("_prevSectionBehaviour", PreviousTrackTransitionBehaviour)("_isSongEnding", IsSongEnding);
    f("_isSongIntro", IsSongIntro)("_keepPlayingWhenLooping", KeepPlayingWhenLooping);
    f("_transitionPointBar", TransitionPointBar)("_transitionPointBeat", TransitionPointBeat);
    f("_transitionPoints", TransitionPoints, engine::Fields::Replace);
    f("_bank", bank_)("_sectionAssets", layers_, engine::Fields::Replace);
}

void MusicSection::OnAssetEnabled()
{
    for (const std::string& name : layers_) {
        // Without a bank this is only a default iterator, which must not be compared, so the next
        // line tests bank_ first.
        const auto found = bank_ ? bank_->RuntimeAssetLookup.find(name) : decltype(bank_->RuntimeAssetLookup.end())();
        if (!bank_ || found == bank_->RuntimeAssetLookup.end())
            engine::Log::Error("MusicSection " + Name() + ": there is no sound \"" + name + "\"", Id());
        else
            SectionAssets.push_back(found->second);
    }
}

}  // namespace Sonwick
