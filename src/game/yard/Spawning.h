#pragma once

#include <optional>

#include "foundation/Events.h"
#include "game/Engine.h"
#include "game/catalogue/ICardEntity.h"

namespace Scrumble {

class Card;
class YardEntity;
using Tamsel::IEventOrigin;

/// Turns records into bodies of the yard. Whoever wants a dog there calls this:
///
///     Spawning::SpawnEntity(record, this, place);
///
/// The record itself is not touched; the body has one of its own. All answer null when there is no such body.
class Spawning {
public:
    struct SpawnEventBase : Tamsel::IEvent {
        Scrumble::CardDataPtr CardData;
        Vector3 Position;
        Quaternion Rotation;
        bool Promotion = false;    ///< it takes the place of another one
        Ref<IEventOrigin> Origin;  ///< who wants it: the run's record for a card played by hand
    };
    /// There is no body yet: the record may still be changed. Not told of what comes out of a merge or a promotion.
    struct PreSpawnEvent : SpawnEventBase {};
    struct SpawnEvent : SpawnEventBase {
        Ref<YardEntity> Entity;
    };

    static constexpr char SortingLayerName[] = "Default";
    static constexpr float kThrownGravity = 0.5f;  ///< of a dog that the player drops

    /// The speed that a dog gets from the finger if it is let go now.
    static Vector2 ThrowVelocity();

    static YardEntity* SpawnEntity(const Scrumble::CardDataPtr& originCardData, IEventOrigin* origin,
                                   std::optional<Vector3> position = {}, std::optional<Quaternion> rotation = {},
                                   bool AllowPreSpawn = true, bool promotion = false);
    /// What the components of the card remember goes along.
    static YardEntity* SpawnEntity(Card& card, IEventOrigin* origin, std::optional<Vector3> position = {},
                                   std::optional<Quaternion> rotation = {});
    /// By order of the game itself.
    static YardEntity* SpawnEntity(const Scrumble::CardDataPtr& cardData, Vector3 position);

    /// Puts a body of another record in its place. Without a record it stays as it is.
    static YardEntity* ChangeEntity(YardEntity* currentEntity, const Scrumble::CardDataPtr& newEntityData,
                                    IEventOrigin* origin);
    /// Makes a dog of another size out of it, with the same traits; 0 is one size up. Null for a King.
    static YardEntity* PromoteYardEntity(YardEntity* dog, IEventOrigin* origin, int dogSize = 0);

private:
    friend class DogSpawner;
    static SceneObject& Place(Template& source, Vector3 position, Quaternion rotation);
    /// Gives the body its record, its traits and what they remember.
    static YardEntity* Complete(SceneObject& object, const Scrumble::CardDataPtr& record);
};

}  // namespace Scrumble
