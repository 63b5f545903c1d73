#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/physics/Physics.h"
#include "game/Engine.h"

namespace Scrumble {

class YardEntity;

/// Looks down on the yard and knows who lies on top. It also tells everybody where the areas of the yard are.
class TopDogDetector final : public Component {
public:
    static TopDogDetector* Instance() { return instance_.Get(); }

    int resolution = 5;  ///< number of rays
    float width = 1.5f;
    float rayLength = 2;
    Vector3 offset;
    std::uint32_t yardLayerMask = engine::Physics::kAllLayers;
    Ref<SceneObject> bucketArea, dropArea, playableArea;

    /// As of the last physics step.
    const std::vector<Ref<YardEntity>>& HitEntities() const;
    bool IsHit(const YardEntity& entity) const;
    Vector3 Origin() const;
    /// Below others, and below the edge of the yard.
    static bool EntityBuried(const YardEntity& entity);

protected:
    void OnCreate() override;
    void OnStep(float seconds) override;
    void OnFrame(float seconds) override;

private:
    void TellAreas();

    static inline Ref<TopDogDetector> instance_;
    // Looked for when somebody asks, which few do.
    mutable std::vector<Ref<YardEntity>> hitEntities_;
    mutable bool outdated_ = true;
};

}  // namespace Scrumble
