/*
 * Answers pet shop rolls by sometimes putting a random card from the disciplines deck in place of
 * the result. Where it declines, it returns Continue and leaves the roll as it was.
 */
#include "engine/assets/Assets.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/DeckAsset.h"
#include "game/run/GameManager.h"
#include "game/shops/CardShop.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// The pet shop sometimes sells disciplines.
class RoleReversal final : public DogTag {
    static constexpr float kChance = 0.3f;

    void OnTagStart() override { Listen(&RoleReversal::OnRoll); }

    ListenerResponse OnRoll(ShopRollEvent& roll)
    {
        // Other shops are ruled out before a random number is drawn. A value of 0.25 goes on, 0.5
        // declines.
        if (!dynamic_cast<CardShop*>(roll.Shop.Get()) || Instance().RandomValue() > kChance)
            return ListenerResponse::Continue;
        const auto deck = engine::Assets::LoadNow<DeckAsset>("Disciplines/All");
        // A deck that didn't load counts as empty.
        const int count = deck ? int(deck->Cards().Items().size()) : 0;
        if (count == 0)
            return ListenerResponse::Continue;
        Jangle();
        // The last one never comes.
        const int index = Instance().RandomInt(0, std::max(count - 1, 1));
        // The shop gets a copy, so the deck asset keeps its own record.
        roll.Result = deck->Cards().Items()[std::size_t(index)]->Copy();
        return ListenerResponse::EventUpdated;
    }
};

DEFINE_TAG(RoleReversal)

}  // namespace Scrumble::DogTags
