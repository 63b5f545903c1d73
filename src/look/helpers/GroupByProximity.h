#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace Tamsel {

/// Gathers the children of its object in groups of neighbours, and hides the groups that are far from a target.
class GroupByProximity final : public engine::Component {
public:
    using Objects = std::vector<engine::SceneObject*>;

    static inline engine::Ref<engine::SceneObject> Target;  ///< of all of them; without it all groups are shown
    static constexpr float TickRate = 0.4f;                 ///< seconds between two looks

    float proximityDistance = 1600;  ///< squared
    float groupRadius = 10;
    std::string groupNamePrefix = "Group_";
    std::vector<std::string> filterByComponents;  ///< classes; only children with one of them are grouped
    std::vector<engine::Ref<engine::SceneObject>> Groups;

    void Enable() { proximityDistance = groupRadius * groupRadius; }
    void GroupChildrenByProximity() { GroupChildrenByProximity(groupRadius, groupNamePrefix); }
    /// Takes the groups apart and makes them anew. Whoever has no neighbour stays alone.
    void GroupChildrenByProximity(float radius, const std::string& namePrefix);

    bool TestAgainstComponentFilters(const engine::SceneObject& child) const;
    /// Those that can be reached from one to the next, on a way no longer than the radius.
    static void FindAdjacentObjects(engine::SceneObject& current, const Objects& all, Objects& group,
                                    Objects& processed, float radius);
    static engine::Vector3 CalculateGroupCenter(const Objects& group);

private:
    void OnFrame(float seconds) override;
};

}  // namespace Tamsel
