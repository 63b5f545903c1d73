/*
 * Builds yard bodies from card records, and replaces or promotes those already there. SpawnEntity
 * copies the record, lets listeners change the copy, places the template's body, has Complete fill
 * it, and finally announces it and adds it to the yard. ChangeEntity gives up the old body and
 * spawns its successor through the same path, without the early event. PromoteYardEntity gathers
 * size and surviving traits in a fresh record and hands it to ChangeEntity. Failures are answered
 * with null, so callers must check.
 */
#include "game/yard/Spawning.h"

#include <fmt/core.h>

#include "engine/base/Log.h"
#include "engine/objects/World.h"
#include "engine/physics/Rigidbody.h"
#include "engine/view/SortingLayers.h"
#include "engine/view/SpriteRenderer.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/ScrumbleExtensions.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/Settings.h"
#include "game/interface/ScrumbleCamera.h"
#include "game/rules/disciplines/Rock.h"
#include "game/run/GameManager.h"
#include "game/run/Player.h"
#include "game/yard/Dog.h"
#include "game/yard/DogSpawner.h"
#include "game/yard/traits/Crated.h"

namespace Scrumble {

namespace {

void Throw(SceneObject& object)
{
    // An impulse is divided by the mass again, so multiplying by it gives light and heavy bodies
    // the same speed: with a mass of 3, an impulse of (12, -6) adds (4, -2).
    if (auto* body = object.Get<engine::Rigidbody>())
        body->AddForce(Spawning::ThrowVelocity() * body->Mass(), engine::ForceMode::Impulse);
    if (auto* entity = object.Get<YardEntity>())
        entity->FallSlowly();
}

}  // namespace

Vector2 Spawning::ThrowVelocity()
{
    const ScrumbleCamera* camera = Instance().Camera();
    const SettingsAsset* settings = Settings::Instance();
    // Without a camera there is no pointer speed, and the body just drops. Missing settings only
    // mean a multiplier of 2.
    if (!camera)
        return {};
    return camera->MouseVelocity().XY() * (settings ? settings->MouseVelocitySpawnMassMultiplier : 2) *
           Constants::PhysicsScale;
}

SceneObject& Spawning::Place(Template& source, Vector3 position, Quaternion rotation)
{
    DogSpawner* spawner = DogSpawner::Instance();
    SceneObject& object =
        World::Current().Spawn(source, spawner ? &spawner->Object() : nullptr, [&](SceneObject& body) {
            body.SetPosition(position);
            body.SetRotation(rotation);
            const Vector3 local = body.LocalPosition();
            // Set after the world position, so that every body lies at depth 0 of its parent,
            // whatever z was asked for.
            body.SetLocalPosition({local.x, local.y, 0});
            if (auto* entity = body.Get<YardEntity>())
                entity->TakeShownSize();
            if (spawner)
                body.layer = spawner->physicsLayer;
        });
    // Without a spawner the default layer's name is looked up instead.
    const int layer = engine::SortingLayers::Find(spawner ? spawner->sortingLayer : SortingLayerName);
    for (auto* renderer : object.GetAllInChildren<engine::SpriteRenderer>(true))
        renderer->sortingLayer = layer;
    return object;
}

YardEntity* Spawning::Complete(SceneObject& object, const Scrumble::CardDataPtr& record)
{
    auto* entity = object.Get<YardEntity>();
    if (!entity) {
        Log::Error("The body \"" + object.Name() + "\" has no yard entity");
        // The body is already in the world, so it has to be removed before giving up.
        object.Destroy();
        return nullptr;
    }
    entity->IsSpawning = true;
    // A further copy, so that the body shares neither its record nor its component values with the
    // one passed in.
    const Scrumble::CardDataPtr own = record->Copy();
    own->OwnComponentValues();
    entity->SetEntityData(own);
    if (Scrumble::IsType<Dog>(entity) || dynamic_cast<Rock*>(entity))
        Trait::AddTraitsFromKeywords(object, std::vector<std::string>(own->Behaviours()), true);
    // Comes after the traits, as what they remember can only be loaded once they exist.
    entity->LoadFrom(*own);
    return entity;
}

YardEntity* Spawning::SpawnEntity(const Scrumble::CardDataPtr& originCardData, IEventOrigin* origin,
                                  std::optional<Vector3> position, std::optional<Quaternion> rotation,
                                  bool AllowPreSpawn, bool promotion)
{
    if (!originCardData) {
        Log::Error("SpawnEntity called with null CardData!");
        return nullptr;
    }
    // Listeners and the steps below work on this copy, and the caller's record keeps its values.
    const Scrumble::CardDataPtr record = originCardData->Copy();
    record->OwnComponentValues();
    if (record->BaseDogPrefab().empty()) {
        Log::Error(fmt::format("CardData {} has no BaseDogPrefab string set", record->GetDebugString()));
        return nullptr;
    }
    const auto fill = [&](SpawnEventBase& event) {
        event.CardData = record;
        event.Position = position.value_or(Vector3());
        event.Rotation = rotation.value_or(Quaternion());
        event.Promotion = promotion;
        event.Origin = origin;
    };
    // Listeners share the record, so their changes reach both the choice of template and Complete.
    // Position and rotation are only copies in the event: changing them there moves nothing.
    if (AllowPreSpawn) {
        PreSpawnEvent event;
        fill(event);
        GameEvents::Post(std::move(event));
    }
    const std::shared_ptr<Template> body = AssetManager::TryGetYardPrefab(*record);
    if (!body) {
        Log::Error("Missing dog prefab in asset manager: " + record->BaseDogPrefab());
        return nullptr;
    }
    SceneObject& object = Place(*body, position.value_or(Vector3()), rotation.value_or(Quaternion()));
    const Player* player = Instance().Player();
    // Only what the player put down himself gets the speed of the pointer; spawns by rules or the
    // game start without it.
    if (origin && player && origin == static_cast<const IEventOrigin*>(player))
        Throw(object);

    YardEntity* entity = Complete(object, record);
    if (!entity)
        return nullptr;
    SpawnEvent event;
    fill(event);
    // The second event carries the record that the body really owns, in place of the working copy.
    event.CardData = entity->EntityData();
    event.Entity = entity;
    GameEvents::Post(std::move(event));
    YardEntity::AddYardEntity(*entity);
    return entity;
}

YardEntity* Spawning::SpawnEntity(Card& card, IEventOrigin* origin, std::optional<Vector3> position,
                                  std::optional<Quaternion> rotation)
{
    // Must come before the spawn, which copies the record. A card without data ends in the null
    // check of the other overload.
    if (card.Data())
        card.Data()->SaveFrom(&card);
    return SpawnEntity(card.Data(), origin, position, rotation);
}

YardEntity* Spawning::SpawnEntity(const Scrumble::CardDataPtr& cardData, Vector3 position)
{
    return SpawnEntity(cardData, GameManager::Instance(), position);
}

YardEntity* Spawning::ChangeEntity(YardEntity* currentEntity, const Scrumble::CardDataPtr& newEntityData,
                                   IEventOrigin* origin)
{
    // Several steps can fall into one frame: one that goes already has been replaced.
    if (!currentEntity || !currentEntity->IsEnabled() || currentEntity->IsDestroyed())
        return nullptr;
    // Nothing to change into: the caller gets the same body back, not null.
    if (!newEntityData)
        return currentEntity;
    // A record without a prefab borrows that of the current body. Promotion relies on this, since
    // its fresh record names none.
    if (newEntityData->BaseDogPrefab().empty()) {
        const Scrumble::CardDataPtr current = currentEntity->EntityData();
        if (!current || current->BaseDogPrefab().empty()) {
            Log::Error("Spawning.ChangeEntity - Missing prefab reference on changed entity data, aborting.");
            return nullptr;
        }
        newEntityData->SetBaseDogPrefab(current->BaseDogPrefab());
    }
    // Read before the body is given up.
    const Vector3 position = currentEntity->Object().Position();
    YardEntity::DestroyYardEntity(currentEntity);
    // No early event, and marked as a promotion. The old body is already given up here, so if the
    // spawn fails, both the successor and the answer are null.
    YardEntity* successor = SpawnEntity(newEntityData, origin, position, {}, false, true);
    currentEntity->successor = successor;
    return successor;
}

YardEntity* Spawning::PromoteYardEntity(YardEntity* dog, IEventOrigin* origin, int dogSize)
{
    if (!dog || !dog->IsEnabled() || dog->IsDestroyed() || dog->Size() == Constants::KING_SIZE)
        return nullptr;
    // By default a dog of size 4 becomes 5. A size given by the caller is taken as it is.
    if (dogSize == 0)
        dogSize = dog->Size() + 1;
    const auto record = std::make_shared<Scrumble::CardData>();
    std::vector<std::string> keywords;
    for (const Ref<Trait>& trait : dog->Behaviours()) {
        // Traits about to vanish stay behind, and so does a Crated whose UnlocksAfterHandsPlayed
        // is 0 or less. The others go along by keyword, with their values saved into the record.
        if (!trait || trait->QueuedForDestruction())
            continue;
        const auto* crate = dynamic_cast<const Crated*>(trait.Get());
        if (crate && crate->UnlocksAfterHandsPlayed() <= 0)
            continue;
        keywords.push_back(trait->Keyword());
        trait->SaveTo(*record);
    }
    record->SetIgnoreModification(true);
    record->SetBehaviours(keywords);
    record->SetSize(dogSize);
    record->SetIgnoreModification(false);

    YardEntity* promoted = ChangeEntity(dog, record, origin);
    // Runs even if no body came out, so listeners may get null. Wrapped in Attempt, as the new
    // body is still to be returned afterwards.
    Tamsel::Attempt("Spawning.PromoteYardEntity", [&] { GameEvents::OnDogPromoted(dynamic_cast<Dog*>(promoted)); });
    return promoted ? promoted->Latest() : nullptr;  // who hears of it may put a larger one in its place
}

}  // namespace Scrumble
