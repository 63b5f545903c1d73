#include "game/yard/traits/Crated.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>

#include "engine/base/Log.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "game/catalogue/CardData.h"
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
    if (!entity || QueuedForDestruction() || --unlocksAfterHandPlayed > 0)
        return;
    entity->CollideOverride = false;
    SetVFX(false);
    entity->RemoveTrait(*this);
}

void Crated::SetCratedCountdownMax(int countdown)
{
    if (countdown >= unlocksAfterHandPlayed)
        return;
    unlocksAfterHandPlayed = countdown;
    Log::Info(fmt::format("Crated {} - updated crated countdown max to {}", Object().Name(), countdown));
}

void Crated::ForceUnlocked()
{
    if (QueuedForDestruction())
        return;
    unlocksAfterHandPlayed = 0;
    CountHand();
}

void Crated::OnDisable()
{
    // A yard that is being cleared opens no crates.
    if (Scrumble::YardEntity* entity = ThisEntity(); entity && !Object().GetScene().IsClosing()) {
        entity->CollideOverride = false;
        unlocksAfterHandPlayed = 0;
        Tell<Event::OnUncrated>(entity);
    }
    SetVFX(false);
}

std::vector<Dog*> Crated::TouchingDogs() const
{
    std::vector<Dog*> dogs;
    const Scrumble::YardEntity* entity = ThisEntity();
    if (!entity || !entity->Body())
        return dogs;
    for (const engine::Collider* collider : entity->Body()->Touching())
        if (Dog* dog = collider->Object().GetInParents<Dog>(true);
            dog && dog != entity && std::find(dogs.begin(), dogs.end(), dog) == dogs.end())
            dogs.push_back(dog);
    return dogs;
}

void Crated::LoadFrom(const CardData& snapshot)
{
    Trait::LoadFrom(snapshot);
    const auto& values = snapshot.ComponentValues();
    const auto found = values.find(kHandsLeft);
    if (found == values.end())
        return;
    const std::string& text = found->second;
    int hands = 0;
    std::from_chars(text.data(), text.data() + text.size(), hands);
    restored_ = hands > 0;
    if (restored_)
        unlocksAfterHandPlayed = hands;
}

void Crated::SaveTo(CardData& snapshot)
{
    snapshot.ComponentValues()[kHandsLeft] = std::to_string(unlocksAfterHandPlayed);
    Trait::SaveTo(snapshot);
}

}  // namespace Scrumble
