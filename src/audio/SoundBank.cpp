/*
 * Holds named sounds and makes them ready for use. OnAssetEnabled names and enables the assets
 * written in the bank, builds the name lookup and the clip list from Entries, and then enters the
 * bank in a list shared by all banks. FindAsset sees only that lookup, so a change to Entries
 * shows there after RefreshLookup, while the cue searches read Entries directly.
 */
#include "audio/SoundBank.h"

#include <algorithm>

#include "audio/AudioManager.h"
#include "audio/assets/SoundCue.h"
#include "audio/voices/AudioReferenceManager.h"
#include "engine/base/Log.h"
#include "engine/json/Fields.h"

namespace Sonwick {

namespace {

std::set<SoundBank*>& Banks()
{
    // Made on first use, so it exists however early a bank asks for it. It owns nothing, which is
    // why the destructor has to take the bank out.
    static std::set<SoundBank*> banks;
    return banks;
}

bool IsBankable(const SoundBank::SoundBankEntry& entry)
{
    // An entry without an asset gives false too, since a cast of null is null. The refresh methods
    // rely on that.
    return dynamic_cast<const ISoundBankable*>(entry.Asset.get()) != nullptr;
}

}  // namespace

SoundBank::~SoundBank()
{
    Banks().erase(this);
}

const std::set<SoundBank*>& SoundBank::AllSoundBanks()
{
    return Banks();
}

AudioAsset* SoundBank::FindAsset(std::string_view name) const
{
    const auto found = RuntimeAssetLookup.find(name);
    return found == RuntimeAssetLookup.end() ? nullptr : found->second.get();
}

const SoundBank::SoundBankEntry* SoundBank::ContainsCue(const SoundCue* cue, bool equalOnly) const
{
    const auto found = std::ranges::find_if(Entries, [&](const SoundBankEntry& entry) {
        // The pointer given back points into Entries and holds only until that list changes.
        return entry.Asset && (entry.Asset.get() == cue || (!equalOnly && entry.Asset->ContainsCue(cue)));
    });
    return found == Entries.end() ? nullptr : &*found;
}

int SoundBank::GetCueCount(const SoundCue* cue) const
{
    // Counts entries, not uses: a container that holds the cue twice counts once.
    return int(std::ranges::count_if(
        Entries, [&](const SoundBankEntry& entry) { return entry.Asset && entry.Asset->EqualsOrContainsCue(cue); }));
}

bool SoundBank::ContainsBankable(const ISoundBankable* bankable) const
{
    return std::ranges::any_of(Entries, [&](const SoundBankEntry& entry) {
        // An asset of another kind casts to null, so without the first test a null `bankable`
        // would match it.
        return bankable && dynamic_cast<const ISoundBankable*>(entry.Asset.get()) == bankable;
    });
}

void SoundBank::LoadBank()
{
    if (AudioManager* manager = AudioManager::Instance())
        manager->References().LoadSoundBank(*this);
}

void SoundBank::UnloadBank()
{
    if (AudioManager* manager = AudioManager::Instance())
        manager->References().UnloadSoundBank(*this);
}

void SoundBank::RefreshLookup()
{
    RuntimeAssetLookup.clear();
    // With two entries of one name the first stays in the lookup, and the second is reported and
    // can't be found by name.
    for (const SoundBankEntry& entry : Entries)
        if (IsBankable(entry) && !RuntimeAssetLookup.emplace(entry.Name, entry.Asset).second)
            engine::Log::Error("SoundBank " + Name() + " has two sounds called \"" + entry.Name + "\"", Id());
}

void SoundBank::RefreshClips()
{
    AllClips.clear();
    for (const SoundBankEntry& entry : Entries)
        if (IsBankable(entry))
            for (const SoundCue* cue : entry.Asset->TryGetAllCues())
                if (cue->Clip)
                    AllClips.insert(cue->Clip);
}

void SoundBank::SoundBankEntry::Describe(engine::Fields& f)
{
    f("Name", Name)("Asset", Asset);
}

void SoundBank::Describe(engine::Fields& f)
{
    f("Entries", Entries, engine::Fields::Replace);
}

void SoundBank::OnAssetEnabled()
{
    // Sounds that are written in the bank itself have nobody else to enable them: first the cues, then what holds them.
    const auto isOwn = [](const AudioAsset& asset) { return asset.Address().empty(); };
    const auto name = [](AudioAsset& asset, const SoundBankEntry& entry) {
        // A name that is already set stays; a nameless cue inside a container takes the name of
        // the entry.
        if (asset.Name().empty())
            asset.SetName(entry.Name);
    };
    for (const SoundBankEntry& entry : Entries) {
        if (!entry.Asset)
            continue;
        name(*entry.Asset, entry);
        for (SoundCue* cue : entry.Asset->TryGetAllCues()) {
            name(*cue, entry);
            if (isOwn(*cue))
                cue->OnAssetEnabled();
        }
    }
    // Cues are left out here because the first pass has dealt with them.
    for (const SoundBankEntry& entry : Entries)
        if (entry.Asset && isOwn(*entry.Asset) && !dynamic_cast<SoundCue*>(entry.Asset.get()))
            entry.Asset->OnAssetEnabled();
    RefreshLookup();
    RefreshClips();
    // Comes last, so a bank joins the shared list with its lookup and clips filled.
    Banks().insert(this);
}

}  // namespace Sonwick
