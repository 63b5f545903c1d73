/*
 * Uses the template's name as the pool id and forwards to the full `Get`.
 */
#include "foundation/pools/Pooling.h"

#include "engine/objects/World.h"

namespace Tamsel {

engine::SceneObject* IPoolManager::Get(engine::Template& source, engine::SceneObject* parent)
{
    return Get(source.Name(), source, parent);
}

}  // namespace Tamsel
