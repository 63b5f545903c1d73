#pragma once

#include <cstdint>
#include <string>

#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/cards/IEntityHolder.h"
#include "game/catalogue/ICardEntity.h"

namespace Scrumble {

class Card;
class Dog;
class MouseVelocityTracker;
class YardEntity;

/// The parent of all bodies in the yard. To make one, call `Spawning`.
class DogSpawner final : public Component, public IEntityHolder {
public:
    static DogSpawner* Instance() { return instance_.Get(); }

    std::uint32_t excludedLayers = 0;      ///< that a thrown body never meets
    std::uint32_t includedLayers = 0;      ///< that it always meets
    std::string sortingLayer = "Default";  ///< of the pictures of all bodies
    int physicsLayer = 0;
    Ref<MouseVelocityTracker> VelocityTracker;
    float SpawnVelocityMultiplier = 2;

    void AddEntity(ICardEntity& entity) override {}
    void RemoveEntity(ICardEntity& entity) override {}

    // Without any announcement, and not thrown. Nobody reads `usingPack`: a Pack is known by its trait.
    YardEntity* SpawnDogNoCard(const CardDataPtr& data, Vector3 position, bool usingPack = false);
    YardEntity* SpawnDog(Card& card, Vector3 position, bool usingPack = false);
    /// The body alone, thrown as the finger moves.
    YardEntity* SpawnEntity(Template& source, Vector3 position, Quaternion rotation = {},
                            SceneObject* parent = nullptr);
    /// To another size, 0 is the next one. Null for a King, and for a size that there isn't.
    Dog* PromoteYardDog(Dog* dog, int dogSize = 0);

protected:
    void OnCreate() override { instance_ = this; }

private:
    static inline Ref<DogSpawner> instance_;
};

}  // namespace Scrumble
