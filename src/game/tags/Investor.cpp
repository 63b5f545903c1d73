/*
 * Answers each active-shop event, but pays only for a card shop that was not open before.
 */
#include "game/run/Player.h"
#include "game/shops/CardShop.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Opening the pet shop pays $5.
class Investor final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::ActiveShop, &Investor::OnShop); }

    void OnShop(Ref<Shop> shop)
    {
        // The cast turns other kinds of shop, and an empty reference, into null.
        if (!dynamic_cast<CardShop*>(shop.Get()) || Instance().Player()->shops.WasOpenBefore())
            return;
        Jangle();
        PayMoney(5);
    }
};

DEFINE_TAG(Investor)

}  // namespace Scrumble::DogTags
