/*
 * Puts bodies into the yard, from a card, from its record or from a bare template, and exchanges a
 * dog for one of another size. `SpawnDog` ends in `SpawnDogNoCard`, which also registers the body
 * with `YardEntity`; `SpawnEntity` does not register it, but throws it. Each of them can answer
 * null, so callers must check.
 */
#include "game/yard/DogSpawner.h"

#include <fmt/core.h>

#include "engine/base/Log.h"
#include "engine/physics/Rigidbody.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ScrumbleExtensions.h"
#include "game/common/GameEvents.h"
#include "game/yard/Dog.h"
#include "game/yard/MouseVelocityTracker.h"
#include "game/yard/Spawning.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

YardEntity* DogSpawner::SpawnDogNoCard(const CardDataPtr& data, Vector3 position, bool)
{
    if (!data) {
        Log::Error("SpawnDogNoCard called with null CardData!");
        return nullptr;
    }
    if (data->BaseDogPrefab().empty()) {
        Log::Error(fmt::format("CardData {} has no BaseDogPrefab string set", data->GetDebugString()));
        return nullptr;
    }
    const std::shared_ptr<Template> body = AssetManager::TryGetYardPrefab(*data);
    if (!body) {
        Log::Error("Missing dog prefab in asset manager: DogPrefabs/" + data->BaseDogPrefab());
        return nullptr;
    }
    YardEntity* entity = Spawning::Complete(Spawning::Place(*body, position, {}), data);
    if (entity)
        YardEntity::AddYardEntity(*entity);
    return entity;
}

YardEntity* DogSpawner::SpawnDog(Card& card, Vector3 position, bool usingPack)
{
    // The body is made from the record alone, so the card's present state has to be written there
    // first.
    if (card.Data())
        card.Data()->SaveFrom(&card);
    return SpawnDogNoCard(card.Data(), position, usingPack);
}

YardEntity* DogSpawner::SpawnEntity(Template& source, Vector3 position, Quaternion rotation, SceneObject* parent)
{
    SceneObject& object = Spawning::Place(source, position, rotation);
    if (parent)
        object.SetParent(parent);
    // Without a rigid body or a tracker it is placed but not thrown. With the default multiplier,
    // a finger speed of (3, 1) becomes (6, 2).
    if (auto* body = object.Get<engine::Rigidbody>(); body && VelocityTracker)
        AddScaledForce(body, VelocityTracker->CurrentVelocity().XY() * SpawnVelocityMultiplier);
    return object.Get<YardEntity>();
}

Dog* DogSpawner::PromoteYardDog(Dog* dog, int dogSize)
{
    if (!dog || !dog->EntityData() || dog->Size() == Constants::KING_SIZE)
        return nullptr;
    const int size = dogSize == 0 ? dog->Size() + 1 : dogSize;
    // Asked before anything is destroyed, so that a size without a prefab leaves the old dog
    // standing.
    if (Constants::SizeToPrefab(size).empty()) {
        Log::Warning(fmt::format("No prefab found for promoted size {}", size));
        return nullptr;
    }
    // Traits and position are read while the old dog is still there; both must come before
    // `Destroy`.
    const CardDataPtr record = CardData::ForDog(size, dog->TraitKeywords());
    const Vector3 position = dog->Object().Position();
    dog->Object().Destroy();
    auto* promoted = dynamic_cast<Dog*>(Spawning::SpawnEntity(record, position));
    Tamsel::Attempt("DogSpawner.PromoteYardDog", [&] { GameEvents::OnDogPromoted(promoted); });
    return promoted;
}

}  // namespace Scrumble
