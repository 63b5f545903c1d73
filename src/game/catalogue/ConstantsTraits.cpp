#include "game/catalogue/ConstantsTraits.h"

#include <algorithm>

#include "engine/assets/Asset.h"
#include "engine/base/Log.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ConstantsKeys.h"
#include "game/catalogue/Tooltips.h"
#include "game/common/Locator.h"
#include "game/yard/traits/TraitTable.h"

namespace Scrumble::Constants::Traits {

namespace {

struct Table {
    std::vector<BehaviourTooltip> traits;
    std::vector<std::string> all, good, bad;
};

Table& TheTable()
{
    static Table table;
    return table;
}

std::shared_ptr<engine::SpriteAtlas>& TraitAtlas()
{
    static std::shared_ptr<engine::SpriteAtlas> atlas;
    return atlas;
}

SpritePtr Icon(const IComponentID& trait, const char* kind)
{
    return TraitAtlas() ? TraitAtlas()->Find("behaviour_" + CompactID(trait) + kind) : nullptr;
}

bool Contains(const std::vector<std::string>& keys, std::string_view key)
{
    return std::find(keys.begin(), keys.end(), key) != keys.end();
}

}  // namespace

BehaviourTooltip::BehaviourTooltip(std::string title, std::string description, std::string sprite, BehaviourTags tags,
                                   int priority)
    : TooltipItem(std::move(title), std::move(description), std::move(sprite)), Tags(tags), priority_(priority)
{
}

ITooltipValidator::ValidationState BehaviourTooltip::Validate(std::span<const ITooltipItem* const> items) const
{
    const bool fleas =
        std::any_of(items.begin(), items.end(), [](const auto* item) { return item && item->ID() == Fleas; });
    return fleas && id != Fleas ? ValidationState::Disabled : ValidationState::Enabled;
}

Task<void> BehaviourTooltip::LoadAssets()
{
    const auto atlas = co_await AssetManager::LoadAssetAsync<engine::SpriteAtlas>(Keys::TraitAtlasKey);
    if (atlas)
        TakeIcons(*atlas);
}

void BehaviourTooltip::TakeIcons(const engine::SpriteAtlas& atlas)
{
    sprite = atlas.Find(spriteAddress + "_small");
    LargeIcon = atlas.Find(spriteAddress + "_large");
}

Task<void> InitialiseBehaviours()
{
    Table table;
    for (const TraitRow& row : TraitTable())
        table.traits.emplace_back(row.keyword, row.description, "behaviour_" + ParseID(row.keyword), row.kind,
                                  row.silencesOthers ? 10 : 0);
    for (const BehaviourTooltip& trait : table.traits) {
        table.all.push_back(trait.id);
        (trait.Tags & Good ? table.good : table.bad).push_back(trait.id);
    }
    TheTable() = std::move(table);

    const auto icons = co_await AssetManager::LoadAssetAsync<engine::SpriteAtlas>(Keys::TraitAtlasKey);
    if (icons)
        for (BehaviourTooltip& trait : TheTable().traits)
            trait.TakeIcons(*icons);
    if (auto atlas = AssetManager::TryGetLoadedAsset<engine::SpriteAtlas>(Tooltips::TooltipAtlasID))
        TraitAtlas() = std::move(atlas);
}

void Initialize()
{
    TraitAtlas() = nullptr;
}

const BehaviourTooltip* GetTooltip(std::string_view id)
{
    const std::vector<BehaviourTooltip>& traits = TheTable().traits;
    const auto found = std::find_if(traits.begin(), traits.end(), [&](const auto& trait) { return trait.id == id; });
    return found == traits.end() ? nullptr : &*found;
}

const std::vector<std::string>& AllBehaviourKeys()
{
    return TheTable().all;
}

const std::vector<std::string>& GoodBehaviourKeys()
{
    return TheTable().good;
}

const std::vector<std::string>& BadBehaviourKeys()
{
    return TheTable().bad;
}

bool IsGood(std::string_view keyword)
{
    return Contains(GoodBehaviourKeys(), keyword);
}

bool IsBad(std::string_view keyword)
{
    return Contains(BadBehaviourKeys(), keyword);
}

std::vector<std::string> GetRandomUniqueBehaviours(int count, BehaviourTags requiredTags)
{
    if (count > int(AllBehaviourKeys().size()))
        Log::Warning("Requested more elements than available in the list.");
    std::vector<std::string> candidates;
    for (const BehaviourTooltip& trait : TheTable().traits)
        if ((requiredTags & ~trait.Tags) == 0)
            candidates.push_back(trait.id);
    // The last one draws too: how many draws a run has taken decides all that comes after.
    const int size = int(candidates.size());
    for (int i = 0; i < size; ++i) {
        const int other = Instance().RandomInt(i, size);
        std::swap(candidates[std::size_t(i)], candidates[std::size_t(other)]);
    }
    candidates.resize(std::size_t(std::clamp(count, 0, size)));
    return candidates;
}

std::pair<std::string, int> MostCommonTrait(const std::vector<std::shared_ptr<CardData>>& cards)
{
    std::vector<std::pair<std::string, int>> counts;  // in the order in which they come first
    for (const auto& card : cards)
        for (const std::string& keyword : card->Behaviours()) {
            if (!Contains(AllBehaviourKeys(), keyword))
                continue;
            auto count = std::ranges::find(counts, keyword, &std::pair<std::string, int>::first);
            if (count == counts.end())
                count = counts.insert(count, {keyword, 0});
            ++count->second;
        }
    const auto most = std::ranges::max_element(counts, {}, &std::pair<std::string, int>::second);
    return most == counts.end() ? std::pair<std::string, int>() : *most;
}

std::string ParseID(std::string_view id)
{
    const std::string compact = CompactID(id);
    if (compact == "digs")
        return "dig";
    return compact == "barks" ? "barky" : compact;
}

SpritePtr GetSmallIcon(const IComponentID& trait)
{
    return Icon(trait, "_small");
}

SpritePtr GetLargeIcon(const IComponentID& trait)
{
    return Icon(trait, "_large");
}

SpritePtr GetLockedIcon(const IComponentID& trait)
{
    return Icon(trait, "_outline");
}

SpritePtr GetGlossaryIcon(const IComponentID& trait)
{
    return Icon(trait, "_glossary");
}

std::string GetTitle(const IComponentID& trait)
{
    return Instance().GetLocalisedString(Keys::Traits::Title(trait));
}

std::string GetDescription(const IComponentID& trait)
{
    return Instance().GetLocalisedString(Keys::Traits::Description(trait));
}

}  // namespace Scrumble::Constants::Traits
