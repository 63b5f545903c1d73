/*
 * Keeps an entity crated by setting CollideOverride, takes one off the count for each hand drawn,
 * and opens at zero. OnTraitAdded sets the flag and posts OnCrated, CountHand removes the trait,
 * and OnDisable clears the flag and posts OnUncrated. A stored count has to be read before
 * OnStart, which otherwise chooses one itself.
 */
#include "game/yard/traits/Crated.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "game/catalogue/Memory.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"
#include "game/yard/Dog.h"

namespace Scrumble {

namespace {

constexpr char kHandsLeft[] = "cratedHandsLeft";

template <class E>
void Tell(YardEntity* entity)
{
    E event;
    event.YardEntity = entity;
    GameEvents::Post(std::move(event));
}

}  // namespace

void Crated::OnTraitAdded()
{
    if (Scrumble::YardEntity* entity = ThisEntity()) {
        entity->CollideOverride = true;
        Tell<Event::OnCrated>(entity);
    }
    Trait::OnTraitAdded();
}

void Crated::OnStart()
{
    if (!restored_) {
        const Player* player = Instance().Player();
        unlocksAfterHandPlayed = player && player->HandCount() == 0 ? 3 : 2;
    }
    if (Scrumble::YardEntity* entity = ThisEntity())
        entity->CollideOverride = true;
    Listen(GameEvents::OnPlayerHandDrawn, &Crated::CountHand);
}

void Crated::CountHand()
{
    Scrumble::YardEntity* entity = ThisEntity();
    // The decrement comes last, so a crate without an entity or on its way out is not counted.
    // From 2, the first hand leaves 1 and returns, and the second leaves 0 and opens.
    if (!entity || QueuedForDestruction() || --unlocksAfterHandPlayed > 0)
        return;
    entity->CollideOverride = false;
    SetVFX(false);
    entity->RemoveTrait(*this);
}

void Crated::SetCratedCountdownMax(int countdown)
{
    // The count can only shrink here: with 2 left, 3 changes nothing, while 1 opens the crate at
    // the next hand.
    if (countdown >= unlocksAfterHandPlayed)
        return;
    unlocksAfterHandPlayed = countdown;
    Log::Info(fmt::format("Crated {} - updated crated countdown max to {}", Object().Name(), countdown));
}

void Crated::ForceUnlocked()
{
    if (QueuedForDestruction())
        return;
    // From 0 the decrement in CountHand gives -1, so the crate opens at once and in the same way
    // as after the last hand.
    unlocksAfterHandPlayed = 0;
    CountHand();
}

void Crated::OnDisable()
{
    // Whoever comes in the place of one that goes sits in its crate. Those that merge leave theirs.
    if (Scrumble::YardEntity* entity = ThisEntity(); entity && (entity->isMerging || !entity->IsDestroyed())) {
        entity->CollideOverride = false;
        unlocksAfterHandPlayed = 0;
        Tell<Event::OnUncrated>(entity);
    }
    SetVFX(false);
}

std::vector<Dog*> Crated::TouchingDogs(const Scrumble::YardEntity& entity)
{
    std::vector<Dog*> dogs;
    if (!entity.Body())
        return dogs;
    // A dog may touch with several colliders, but is listed once.
    for (const engine::Collider* collider : entity.Body()->Touching())
        if (Dog* dog = collider->Object().GetInParents<Dog>(true);
            dog && dog != &entity && std::find(dogs.begin(), dogs.end(), dog) == dogs.end())
            dogs.push_back(dog);
    return dogs;
}

void Crated::Remember(Memory& memory)
{
    Trait::Remember(memory);
    // On a card nothing counts yet: the dog decides when it lands.
    if (memory.Writes() && !HasStarted() && !restored_)
        return;
    // Reading starts from 0, and a result of 0 or less leaves restored_ unset, so that OnStart
    // picks the count.
    int hands = memory.Writes() ? unlocksAfterHandPlayed : 0;
    memory(kHandsLeft, hands);
    if (memory.Writes() || hands <= 0)
        return;
    restored_ = true;
    unlocksAfterHandPlayed = hands;
}

}  // namespace Scrumble
