/*
 * Draws keywords by chance from what a player owns, and matches components against keywords.
 * Weighting is done by repetition: a pool holds a word once for each time it counts, and one even
 * draw from it does the rest. The player of the run and the random source come from shared
 * services, so a run must exist before the drawing methods are called.
 */
#include "game/shops/Keywords.h"

#include <fmt/core.h>

#include <algorithm>
#include <iterator>

#include "engine/base/Log.h"
#include "foundation/chance/WeightedItemExtensions.h"
#include "game/cards/Card.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"
#include "game/tags/DogTag.h"

namespace Scrumble {

std::string Keywords::Choose(const Player& player, const std::vector<Ref<Card>>& row)
{
    const auto [trait, count] = Constants::Traits::MostCommonTrait(player.Deck());
    // A trait on 3 cards enters three times; if the row adds 2 keywords, the trait has 3 chances
    // in 5.
    std::vector<std::string> pool(std::size_t(count), trait);
    for (const Ref<Card>& card : row)
        if (const auto* component = card ? card->Object().Get<ICardComponentKeywords>() : nullptr)
            std::ranges::copy(component->Keywords(), std::back_inserter(pool));
    std::string listed;
    // For the log: the first word opens with a quote, later ones with a comma before it.
    for (const std::string& keyword : pool)
        listed += (listed.empty() ? "\"" : ", \"") + keyword + "\"";
    Log::Info(fmt::format("[GetKeywordForPlayer] Keyword pool ({}): {}", pool.size(), listed));
    return Instance().RandomItem(pool);
}

std::string Keywords::GetKeywordForPlayer(const Player& player)
{
    return Choose(player, player.Hand());
}

std::vector<const CardComponentData*> Keywords::GetDogTagsWithKeywords(const std::vector<std::string>& keywords)
{
    std::vector<const CardComponentData*> found;
    // Walking the catalogue outside and the keywords inside keeps its order and adds a tag once,
    // however many keywords match. An empty list of keywords finds nothing.
    for (const CardComponentData& tag : Constants::GetComponentsOfType<DogTag>())
        if (std::ranges::find_first_of(tag.keywords, keywords) != tag.keywords.end())
            found.push_back(&tag);
    return found;
}

int Keywords::FilterOptionsByKeywords(const std::vector<const CardComponentData*>& cards)
{
    std::vector<int> groups;
    // Keywords without a match are left out, so 0 means that none matched. Counts of 2, 0 and 3
    // become the groups 2 and 3, and one of these is returned.
    for (const std::string& keyword : Instance().Player()->Keywords()) {
        const auto has = [&](const CardComponentData* card) { return std::ranges::count(card->keywords, keyword) > 0; };
        if (const auto count = std::ranges::count_if(cards, has))
            groups.push_back(int(count));
    }
    return groups.empty() ? 0 : groups[std::size_t(Tamsel::WeightedItemExtensions::Random().Next(int(groups.size())))];
}

}  // namespace Scrumble
