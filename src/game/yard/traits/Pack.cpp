/*
 * Plays one more card from the draw pile, towards the point on the edge of the drop area that is
 * closest to the entity. OnFrame waits until the game runs and the entity is there, and
 * OverridePackAction can then replace the card. The static methods need no Pack of their own, and
 * both send their card through Accompany.
 */
#include "game/yard/traits/Pack.h"

#include "foundation/helpers/RectExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/common/Locator.h"
#include "game/common/ScrumblePlatform.h"
#include "game/effects/ParticleManager.h"
#include "game/run/Player.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

namespace {

/// Over the others, with paw prints behind it.
Card* Accompany(Card* card)
{
    // Null passes through, so that callers can hand over the result of a play that found no card.
    if (!card)
        return nullptr;
    card->OverrideSorting(true, "Default", 30);
    if (ParticleManager* particles = Instance().Particles())
        particles->SpawnFollowingParticle("pack", *card);
    return card;
}

}  // namespace

void Pack::OnFrame(float)
{
    const YardEntity* entity = ThisEntity();
    // Who is promoted just as he comes leaves it to the larger one.
    if (triggered || Instance().IsPaused() || !entity || entity->successor)
        return;
    // This comes before the action, so it also holds when the override steps in or no card is
    // found.
    TriggerTrait();
    if (OverridePackAction.Act(*this))
        return;
    if (IScrumblePlatform* platform = Instance().Platform())
        platform->IncrementStat("STAT_PACK_DRAWS", 1, false);
    const Vector2 edge = Tamsel::RectExtensions::ClosestEdgePoint(Instance().DropArea(), Object().Position().XY());
    PlayPackCard(SearchFilter, this, edge);
}

Card* Pack::PlayPackCard(const std::string& searchFilter, Tamsel::IEventOrigin* origin, Vector3 endPosition)
{
    const Player* player = Instance().Player();
    PlayerCardsHand* hand = player ? player->cardHolder.Get() : nullptr;
    // Without a player or a hand there is nothing to play from, and the result is null.
    return hand ? Accompany(hand->PlayCardFromDeck(searchFilter, endPosition.XY(), origin)) : nullptr;
}

Card* Pack::PlayTemporaryPackCard(CardDataPtr cardData, Tamsel::IEventOrigin* origin, Vector3 endPosition,
                                  std::optional<Vector3> startPosition)
{
    // This way leads past the hand, so it needs no player.
    NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
    if (!mover)
        return nullptr;
    const Vector3 start = startPosition.value_or(NonPlayerCardManager::DeckPosition());
    return Accompany(mover->PlayTemporaryCard(std::move(cardData), origin, start, endPosition));
}

}  // namespace Scrumble
