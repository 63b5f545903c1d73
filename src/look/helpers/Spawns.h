/*
 * Sets the contracts between what spawns, what is spawned and what is done with the results. A
 * spawner is handed a list to work on, and a behaviour receives such a list as a whole.
 */
#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "foundation/ISerializableInterface.h"
#include "foundation/pools/Disposables.h"

namespace Tamsel {

class ISpawnData : public ISerializableInterface {};

// The disposable base is virtual, so a class that also inherits it virtually elsewhere holds it
// once.
class ISpawn : public ISerializableInterface, public virtual IManagedDisposable {
public:
    virtual engine::SceneObject* Transform() const = 0;
    virtual void OnSpawn(ISpawnData& data) = 0;
};

class ISpawner : public ISerializableInterface {
public:
    virtual void Spawn(std::vector<ISpawn*>& cache, int count) = 0;
};

class ISpawnBehaviour : public ISerializableInterface {
public:
    virtual void OnSpawn(const std::vector<ISpawn*>& spawns) = 0;
};

struct SpawningBehaviours {
    /// They stay where they are, and move with the parent from then on.
    struct SetParent final : ISpawnBehaviour {
        engine::Ref<engine::SceneObject> transform;

        void OnSpawn(const std::vector<ISpawn*>& spawns) override
        {
            // Null entries and spawns without an object are skipped; the others still get their
            // parent.
            for (ISpawn* spawn : spawns)
                if (spawn && spawn->Transform())
                    spawn->Transform()->SetParent(transform.Get());
        }
    };
};

}  // namespace Tamsel
