#include "game/yard/DogSpawner.h"

#include <fmt/core.h>

#include "engine/base/Log.h"
#include "game/cards/Card.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/run/ISnapshotTarget.h"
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
    if (card.Data())
        for (auto* target : card.Object().GetAll<ISnapshotTarget<CardData>>())
            target->SaveTo(*card.Data());
    return SpawnDogNoCard(card.Data(), position, usingPack);
}

}  // namespace Scrumble
