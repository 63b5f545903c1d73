#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/objects/SceneObject.h"
#include "foundation/pools/Pooling.h"

namespace Tamsel {

/// Keeps objects that come and go all the time for the next one. Idle ones wait where they were, switched off, and go
/// with their scene.
class TemplatePools final : public IPoolManager {
public:
    TemplatePools();
    ~TemplatePools() override;

    IPool* GetPool(const std::string& id, engine::Template& source) override;
    using IPoolManager::Get;
    engine::SceneObject* Get(const std::string& id, engine::Template& source,
                             engine::SceneObject* parent = nullptr) override;
    /// False for one that doesn't come from here.
    bool Release(engine::SceneObject& object) override;
    bool Release(const std::string& id, engine::SceneObject& object) override;
    std::vector<engine::SceneObject*> GetActiveInstances(const std::string& id) const override;

private:
    class Pool;
    std::map<std::string, std::unique_ptr<Pool>, std::less<>> pools_;
};

}  // namespace Tamsel
