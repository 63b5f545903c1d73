/*
 * Keeps track of the yard items that asked for a shop, of the kind that is open and of the cards
 * it has offered. An item is added together with a promise, then its shop opens and collects
 * offers one by one. Using the shop drops promise and offers; closing it removes the visit as
 * well.
 */
#include "game/run/ShopsInPlay.h"

#include <algorithm>

#include "engine/json/Fields.h"
#include "game/catalogue/CardData.h"
#include "game/common/ShopType.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

namespace {

constexpr char kOpened[] = "shopopened";

}  // namespace

void ShopsInPlay::Add(ShopType type, YardEntity& item)
{
    const EntitySnapshot saved(item);
    visits_.push_back({type, saved.cardData, Promise::ToLieInYard(saved)});
}

void ShopsInPlay::Open(ShopType type)
{
    open_ = type;
    offers_ = {int(type), {}};
}

CardDataPtr ShopsInPlay::Offer(CardDataPtr card)
{
    // With no offers being collected, as after Use(), the card passes through unrecorded.
    if (offers_.shop == -1)
        return card;
    const std::size_t place = offers_.cards.size();
    // Offers are matched by place: if A and B were saved and the shop now brings X, Y and Z, it
    // shows A, B and Z. An empty saved place keeps the new card.
    if (offersBefore_.shop == offers_.shop && place < offersBefore_.cards.size() && offersBefore_.cards[place])
        card = offersBefore_.cards[place];
    offers_.cards.push_back(card);
    return card;
}

std::vector<ShopsInPlay::Visit>::iterator ShopsInPlay::Current()
{
    return open_ ? std::ranges::find(visits_, *open_, &Visit::type) : visits_.end();
}

bool ShopsInPlay::OpensAgain(ShopType type) const
{
    const auto visit = std::ranges::find(visits_, type, &Visit::type);
    // After Use() the promise is gone, so this is false although the shop is still open.
    return open_ == type && visit != visits_.end() && visit->promise;
}

void ShopsInPlay::MarkAsOpened()
{
    // The mark goes into the item's record, not into the visit, so that it can return with the
    // item.
    if (const auto visit = Current(); visit != visits_.end())
        visit->item->ComponentValues().emplace(kOpened, "True");
}

bool ShopsInPlay::WasOpenBefore() const
{
    const auto visit = Current();
    return visit != visits_.end() && visit->item->ComponentValues().contains(kOpened);
}

void ShopsInPlay::Use()
{
    if (const auto visit = Current(); visit != visits_.end())
        visit->promise = nullptr;
    ForgetOffers();
}

void ShopsInPlay::ForgetOffers()
{
    // Saved offers of another kind of shop stay for its turn: closing shop 1 leaves those of shop
    // 2 alone.
    if (offersBefore_.shop == offers_.shop)
        offersBefore_ = {};
    offers_ = {};
}

void ShopsInPlay::Close()
{
    if (const auto visit = Current(); visit != visits_.end())
        visits_.erase(visit);
    ForgetOffers();
    // Comes last, because Current() finds the visit through it.
    open_.reset();
}

void ShopsInPlay::Clear()
{
    visits_.clear();
    offers_ = offersBefore_ = {};
    open_.reset();
}

void ShopsInPlay::Describe(Fields& f)
{
    // Until the shop has opened again, a further save writes the offers of the earlier one, so
    // they aren't lost in between.
    f(
        "offers", [this] { return offers_.shop == -1 ? offersBefore_ : offers_; },
        [this](const Offers& offers) { offersBefore_ = offers; });
}

void ShopsInPlay::Offers::Describe(Fields& f)
{
    f("shop", shop)("cards", cards, Fields::Replace);
}

}  // namespace Scrumble
