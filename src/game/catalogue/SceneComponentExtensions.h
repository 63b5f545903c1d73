#pragma once

#include <cmath>
#include <functional>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/TypeName.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"
#include "foundation/helpers/ObjectExtensions.h"
#include "game/Engine.h"

namespace Scrumble {

/// Small help for components. Delays end with their component.
namespace SceneComponentExtensions {

/// After so much game time, in the next frame at the earliest.
Routine EasyDelay(Component& self, double delayTime, std::function<void()> onDelayComplete);
/// After so many frames; at once for 0 or less.
void EasyDelayFrame(Component& self, std::function<void()> onDelayComplete, int frameCount = 1);
/// The two as tasks, for whoever runs them by itself.
Task<void> EasyDelayRoutine(double delayTime, std::function<void()> onDelayComplete);
Task<void> EasyDelayFrameRoutine(std::function<void()> onDelayComplete, int frameCount = 1);
/// Stops every routine of the component.
void EasyDelayClear(Component& self);

inline float DistanceXZ(Vector3 a, Vector3 b)
{
    return std::hypot(a.x - b.x, a.z - b.z);
}
constexpr Vector3 ZeroY(Vector3 a)
{
    return {a.x, 0, a.z};
}
constexpr Vector2 XZ(Vector3 a)
{
    return {a.x, a.z};
}
constexpr bool Includes(unsigned mask, int layer)
{
    return mask >> layer & 1;
}
/// Halves go to the even neighbour.
inline int SecondsToMilliseconds(float seconds)
{
    return int(std::nearbyint(seconds * 1000));
}
/// A bright one, for debugging.
Color GetUniqueColor();

/// Where `FillNullComponent` looks; flags.
enum FillType : unsigned { Self = 1, Children = 2, Parent = 4, SelfAndChildren = 3, SelfAndParent = 5, Any = 7 };

/// Fills an empty reference from the object of the component, those below it and those above it, in this order.
template <class T>
void FillNullComponent(const Component& self, Ref<T>& variable, unsigned search = Self)
{
    const SceneObject& object = self.Object();
    if (!variable && search & Self)
        variable = object.Get<T>();
    if (!variable && search & Children)
        variable = object.GetInChildren<T>(true);
    if (!variable && search & Parent)
        variable = object.GetInParents<T>(true);
}
/// Fills an empty list with all that are on the object of the component and below it.
template <class T>
void FillNullArrayWithChildren(const Component& self, std::vector<Ref<T>>& list, bool includeInactive = true)
{
    if (list.empty())
        for (T* found : self.Object().GetAllInChildren<T>(includeInactive))
            list.emplace_back(found);
}
/// The same from all scenes. Finding nothing is an error.
template <class T>
void FillGlobal(const Component& self, Ref<T>& variable, bool includeInactive = true)
{
    if (!variable)
        variable = World::Current().Find<T>(includeInactive);
    if (!variable)
        engine::Log::Error("Failed to find and serialize global reference " + engine::TypeName(typeid(T)) + " on " +
                           self.Object().Name() + "(" + engine::TypeName(self) + ") in " +
                           self.Object().GetScene().Name() + "!");
}

/// One of each direct child that has it, in their order.
template <class T>
std::vector<T*> GetComponentsInImmediateChildren(const SceneObject& parent)
{
    return Tamsel::ObjectExtensions::GetChildComponents<T>(parent);
}

/// By free chance; the list must not be empty.
template <class T>
const T& ChooseRandom(const std::vector<T>& items)
{
    return items.at(std::size_t(engine::Sparkle::RandomInt(0, int(items.size()))));
}

}  // namespace SceneComponentExtensions
}  // namespace Scrumble
