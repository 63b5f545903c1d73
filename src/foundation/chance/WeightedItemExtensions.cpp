/*
 * Picks a position with a chance proportional to its weight, and decides contests between two
 * weights. Each decision draws once from the shared generator in Random, so the order of calls
 * matters for repeatable results.
 */
#include "foundation/chance/WeightedItemExtensions.h"

#include "engine/base/Log.h"

namespace Tamsel {

namespace {

template <class Weight>
int Select(std::span<const Weight> weights)
{
    float total = 0;
    for (const float weight : weights)
        total += weight;
    // With weights 70, 24, 5 and 1, a draw of 0.8 gives a threshold of 80; the sums 70 and 94 then
    // select index 1.
    const float threshold = total * static_cast<float>(WeightedItemExtensions::Random().NextDouble());
    float sum = 0;
    for (std::size_t i = 0; i < weights.size(); ++i) {
        sum += weights[i];
        if (sum >= threshold)
            return static_cast<int>(i);
    }
    return -1;
}

}  // namespace

RandomSource& WeightedItemExtensions::Random()
{
    static RandomSource random;
    return random;
}

int WeightedItemExtensions::SelectItemByRarity(std::span<const float> weights)
{
    return Select(weights);
}

int WeightedItemExtensions::SelectItemByRarity(std::span<const Rarity> weights)
{
    return Select(weights);
}

bool WeightedItemExtensions::CompareRarity(float a, float b)
{
    // With 1 against 100, a wins for draws below about 0.0099.
    return (a + b) * static_cast<float>(Random().NextDouble()) < a;
}

void WeightedItemExtensions::LogWeight(std::string_view item, float weight)
{
    engine::Log::Info(fmt::format("SelectItemByRarity: input {} - {}", item, weight));
}

}  // namespace Tamsel
