#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/catalogue/Switch.h"

namespace Scrumble {

/// Shows points that were won as bones that fly to the goal.
class PointsPopupManager final : public Component {
public:
    PointsPopupManager();

    /// That of the current match, or null.
    static PointsPopupManager* Instance() { return instance_.Get(); }
    static void ResetStatics();

    /// While set, no points are shown.
    static inline Switch BlockBones;

    Ref<Template> popupPrefab, popupPrefab100, popupPrefab1K, popupPrefab10K;
    Shared<int>& playerScore;  ///< rises when they arrive

    void ShowPoints(Vector3 position, int amount, float xOffset = 0);
    /// So many particles that are worth `denomination` each: 10, 100, 1000 or 10000.
    void CreateParticlesOfDenominations(Vector3 position, int pointParticlesNeeded, int denomination,
                                        float xOffset = 0);

private:
    void OnCreate() override;

    static inline Ref<PointsPopupManager> instance_;
};

}  // namespace Scrumble
