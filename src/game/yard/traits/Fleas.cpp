/*
 * Switches an entity's other traits off while enabled fleas sit on it, and on again when none are
 * left. Each call works out the wanted state afresh, so it may be repeated at any time.
 */
#include "game/yard/traits/Fleas.h"

#include "game/yard/YardEntity.h"

namespace Scrumble {

void Fleas::CheckEntityForFleas(YardEntity* entity)
{
    if (!entity)
        return;
    // Switching a trait may add or remove others.
    const std::vector<Ref<Trait>> traits = entity->Behaviours();
    bool active = false;
    for (const Ref<Trait>& trait : traits)
        if (dynamic_cast<const Fleas*>(trait.Get()) && trait->IsEnabled() && !trait->QueuedForDestruction())
            active = true;
    for (auto i = traits.rbegin(); i != traits.rend(); ++i) {
        Trait* trait = i->Get();
        // Only traits in the wrong state are touched: with fleas those still enabled, without them
        // those still disabled.
        if (trait && !trait->QueuedForDestruction() && !dynamic_cast<Fleas*>(trait) && trait->IsEnabled() == active)
            trait->SetEnabled(!active);
    }
}

void Fleas::OnTraitAdded()
{
    CheckEntityForFleas(ThisEntity());
}

void Fleas::OnStart()
{
    CheckEntityForFleas(ThisEntity());
    SetVFX(true);
}

void Fleas::UpdateTrait()
{
    CheckEntityForFleas(ThisEntity());
}

}  // namespace Scrumble
