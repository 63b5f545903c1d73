/*
 * Draws a card for the player while the entity is merging: UpdateTrait calls ForceDig, which digs
 * and then triggers the trait, whether or not a card came of it.
 */
#include "game/yard/traits/Digs.h"

#include "engine/objects/World.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/ScrumblePlatform.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

void Digs::OnStart()
{
    player_ = engine::World::Current().Find<PlayerCardsHand>();
}

void Digs::UpdateTrait()
{
    if (const YardEntity* entity = ThisEntity(); entity && entity->isMerging)
        ForceDig();
}

void Digs::ForceDig()
{
    Dig();
    TriggerTrait();
}

void Digs::Dig()
{
    const YardEntity* entity = ThisEntity();
    // A full hand ends the dig before the pile is tried, so OnDigWithNoCards is not raised either.
    if (!entity || !player_ || player_->HandIsFull())
        return;
    const std::string id = entity->ID();
    if (!player_->AttemptDraw(&player_->DrawPile, this)) {
        Instance().LogFrom(*this, id + " - empty Deck Dig");
        OnDigWithNoCards(*this);
        return;
    }
    Instance().LogFrom(*this, id + (overrideDig ? " - override Dig" : " - standard Dig"));
    Tamsel::Attempt("Digs.OnDigCalled", [&] { GameEvents::OnDigCalled(this); });
    // The override comes after the pile check and OnDigCalled, and takes the place of both the
    // draw and the statistic.
    if (overrideDig) {
        DigDrawOverride(*this);
        return;
    }
    player_->DrawCard(-1);
    if (IScrumblePlatform* platform = Instance().Platform())
        platform->IncrementStat("STAT_DIG_DRAWS", 1, false);
}

}  // namespace Scrumble
