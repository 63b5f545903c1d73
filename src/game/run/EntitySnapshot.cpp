/*
 * Turns the bodies of the yard into plain values for a save, and builds them again from these. The
 * constructor takes a body's pose and a copy of its record, into which the body then writes its
 * own state. LoadTo spawns a body from that record and lets it read its state back in the same
 * order, first SaveTo's part and then the memory.
 */
#include "game/run/EntitySnapshot.h"

#include <cmath>

#include "engine/json/Fields.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Memory.h"
#include "game/rules/Challenge.h"
#include "game/rules/disciplines/Rock.h"
#include "game/run/GameManager.h"
#include "game/run/Promise.h"
#include "game/yard/Dog.h"
#include "game/yard/items/NonDogEntity.h"

namespace Scrumble {

namespace {

// Brings an angle into the range from 0 to 360: -90 becomes 270, and 450 becomes 90.
float FullCircle(float degrees)
{
    const float turned = std::fmod(degrees, 360.0f);
    return turned < 0 ? turned + 360 : turned;
}

}  // namespace

// SaveTo and the memory write into the copy, not into the record the living entity goes on using.
// An entity without a record leaves the snapshot empty, and LoadTo skips it.
EntitySnapshot::EntitySnapshot(YardEntity& entity)
    : cardData(entity.EntityData() ? std::make_shared<CardData>(*entity.EntityData()) : nullptr)
{
    if (!cardData)
        return;
    ID = cardData->BaseDogPrefab();
    const Vector3 position = entity.Object().Position();
    Position = {position.x, position.y, position.z};
    const Vector3 angles = entity.Object().Rotation().EulerAngles();
    Rotation = {FullCircle(angles.x), FullCircle(angles.y), FullCircle(angles.z)};
    if (dynamic_cast<Dog*>(&entity))
        ScaleModifiers = entity.ScaleModifiers();
    // Taken before SaveTo adds the body's own state to the record, so LoadTo can give a dog or a
    // Rock its record back without it.
    RecordValues = cardData->ComponentValues();
    cardData->OwnComponentValues();
    cardData->SetIDName(entity.EntityData()->IDName());  // by which the others in the yard know it
    entity.SaveTo(*cardData);
    Memory memory = Memory::WriteTo(*cardData);
    entity.RememberInYard(memory);
}

std::vector<EntitySnapshot> EntitySnapshot::OfYard()
{
    std::vector<EntitySnapshot> yard;
    for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities()) {
        const auto* item = dynamic_cast<const NonDogEntity*>(entity.Get());
        // A challenge has no body; the run remembers it apart.
        const bool isThere =
            entity && !entity->IsDestroyed() && !(item && item->Triggered) && !dynamic_cast<const Challenge*>(item);
        // An empty snapshot holds the place, so that an index in the saved list is still the one
        // in ActiveEntities. Promised bodies follow behind and shift nothing.
        yard.push_back(isThere ? EntitySnapshot(*entity) : EntitySnapshot());
    }
    for (const PromisePtr& promise : Promise::All())
        if (promise->entity)
            yard.push_back(*promise->entity);
    return yard;
}

void EntitySnapshot::LoadTo(GameManager& manager) const
{
    if (ID.empty() || !cardData)
        return;
    const Vector3 place{Position[0], Position[1], Position[2]};
    // A card saved in flight is thrown again and isn't spawned here. Without a mover it becomes a
    // body at its saved position at once.
    if (NonPlayerCardManager* mover = IsLanding ? NonPlayerCardManager::Instance() : nullptr) {
        mover->LandAgain(cardData, place, Sender, IsFromPile);
        return;
    }
    YardEntity* entity = YardEntity::SpawnEntity(cardData, &manager, place,
                                                 Quaternion::Euler(Rotation[0], Rotation[1], Rotation[2]), true);
    if (!entity)
        return;
    if (dynamic_cast<Dog*>(entity))
        for (const auto& [name, factor] : ScaleModifiers)
            entity->SetScaleModifier(name, factor);
    // Or a card that is made of the dog, or of a Rock, would have done already what they have done. Items keep theirs.
    if (dynamic_cast<Dog*>(entity) || dynamic_cast<Rock*>(entity))
        entity->EntityData()->SetComponentValues(RecordValues);
    entity->EntityData()->SetIDName(cardData->IDName());
    entity->LoadFrom(*cardData);
    Memory memory = Memory::ReadFrom(*cardData);
    entity->RememberInYard(memory);
}

void EntitySnapshot::Describe(Fields& f)
{
    f("ID", ID)("Position", Position)("Rotation", Rotation)("ScaleModifiers", ScaleModifiers)("cardData", cardData);
    f("IsLanding", IsLanding)("IsFromPile", IsFromPile)("Sender", Sender)("RecordValues", RecordValues);
}

void MergeSnapshot::Describe(Fields& f)
{
    f("first", first)("second", second)("place", place);
}

}  // namespace Scrumble
