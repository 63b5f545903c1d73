/*
 * Lends dogs extra merge partners by writing sizes and traits into their mergeOverride, and
 * remembers each loan so that just this much can be withdrawn. Set first takes back the grants
 * that no longer fit the selection, then lends to the dogs that have none; Clear takes back the
 * rest. A dog that keeps its grant is not asked about again, so other partners for it count only
 * once the old grant has ended.
 */
#include "game/yard/MergeGrants.h"

#include <algorithm>

#include "game/catalogue/Selection.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

namespace {

/// Once each, as others may have given the same.
template <class T>
void Remove(std::vector<T>& list, const std::vector<T>& items)
{
    // One match goes per item, and a missing one is passed over: {8, 8, 9} without {8} leaves {8,
    // 9}.
    for (const T& item : items)
        if (const auto found = std::ranges::find(list, item); found != list.end())
            list.erase(found);
}

}  // namespace

int MergeGrants::Set(const Selection<Ref<YardEntity>>& dogs, const Partners& partners)
{
    return Set(dogs, [&](const YardEntity&) { return partners; });
}

int MergeGrants::Set(const Selection<Ref<YardEntity>>& dogs,
                     const std::function<Partners(const YardEntity&)>& partnersOf)
{
    const auto isFor = [](const Grant& grant, const Ref<YardEntity>& dog) {
        // The size belongs to the key: a dog that grew from 7 to 8 loses its grant and gets a new
        // one.
        return grant.dog == dog && grant.size == dog->Size();
    };
    std::erase_if(grants_, [&](const Grant& grant) {
        const bool stays = std::ranges::any_of(dogs, [&](const auto& dog) { return isFor(grant, dog); });
        if (!stays)
            TakeBack(grant);
        return !stays;
    });
    int added = 0;
    for (const Ref<YardEntity>& dog : dogs) {
        if (std::ranges::any_of(grants_, [&](const Grant& grant) { return isFor(grant, dog); }))
            continue;
        Partners partners = partnersOf(*dog);
        // Its own size needs no loan: for a dog of 7, {7, 8, 9} lends 8 and 9. The grant stores
        // this shortened list, so TakeBack removes no more than was added.
        std::erase(partners.sizes, dog->Size());
        MergeOverride& rules = dog->mergeOverride;
        rules.additionalValidSizes.insert(rules.additionalValidSizes.end(), partners.sizes.begin(),
                                          partners.sizes.end());
        rules.additionalTraits.insert(rules.additionalTraits.end(), partners.traits.begin(), partners.traits.end());
        grants_.push_back({dog, dog->Size(), std::move(partners)});
        ++added;
    }
    return added;
}

void MergeGrants::Clear()
{
    for (const Grant& grant : grants_)
        TakeBack(grant);
    grants_.clear();
}

void MergeGrants::TakeBack(const Grant& grant)
{
    if (!grant.dog)
        return;
    Remove(grant.dog->mergeOverride.additionalValidSizes, grant.partners.sizes);
    Remove(grant.dog->mergeOverride.additionalTraits, grant.partners.traits);
}

}  // namespace Scrumble
