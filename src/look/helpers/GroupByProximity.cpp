/*
 * Gathers children that lie near each other under new group objects, and shows or hides those
 * groups by their distance to a target. Grouping starts by undoing the previous groups, then
 * spreads from one child to its neighbours until nobody is left. Groups connects the two halves:
 * grouping fills it and OnFrame goes through it.
 */
#include "look/helpers/GroupByProximity.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/base/TypeName.h"

namespace Tamsel {

using engine::SceneObject;
using engine::Vector3;

void GroupByProximity::OnFrame(float)
{
    if (!engine::Time::Tick(TickRate))
        return;
    for (const engine::Ref<SceneObject>& group : Groups)
        if (group)
            group->SetActive(!Target || (group->Position() - Target->Position()).LengthSquared() < proximityDistance);
}

bool GroupByProximity::TestAgainstComponentFilters(const SceneObject& child) const
{
    return filterByComponents.empty() ||
           std::ranges::any_of(child.GetAll<engine::Component>(), [this](const engine::Component* part) {
               // This compares the exact class of the component; the name of a base class doesn't
               // match.
               return std::ranges::count(filterByComponents, engine::TypeName(typeid(*part))) > 0;
           });
}

void GroupByProximity::FindAdjacentObjects(SceneObject& current, const Objects& all, Objects& group, Objects& processed,
                                           float radius)
{
    processed.push_back(&current);
    group.push_back(&current);
    for (SceneObject* other : all) {
        const float distance = (other->Position() - current.Position()).Length();
        // The reach shrinks along the way: with a radius of 10, a neighbour at 4 looks only 6
        // further. The processed list is shared by all groups, which ends the recursion and keeps
        // a child out of two groups.
        if (distance <= radius && std::ranges::count(processed, other) == 0)
            FindAdjacentObjects(*other, all, group, processed, radius - distance);
    }
}

Vector3 GroupByProximity::CalculateGroupCenter(const Objects& group)
{
    Vector3 sum;
    for (const SceneObject* object : group)
        sum += object->Position();
    return group.empty() ? sum : sum / float(group.size());
}

void GroupByProximity::GroupChildrenByProximity(float radius, const std::string& namePrefix)
{
    // Out of the old groups first: who finds no new one stays a child of this object.
    const std::vector<engine::Ref<SceneObject>> old = std::exchange(Groups, {});
    for (const engine::Ref<SceneObject>& group : old) {
        if (!group)
            continue;
        // Each move takes the member out of the group, so the first child is the next one until
        // none is left.
        while (group->ChildCount() > 0) {
            SceneObject& member = group->Child(0);
            member.SetParent(&Object());
            // Placed where the group stands, each member pushes it one further, which keeps their
            // order.
            member.SetSiblingIndex(group->SiblingIndex());
        }
        // It has to be gone at once, or the search below would meet it as a child.
        group->DestroyNow();
    }

    // Candidates are collected before any group is made, so new groups aren't among them and
    // moving children doesn't upset the loop.
    Objects candidates, processed;
    for (int i = 0; i < Object().ChildCount(); ++i)
        if (TestAgainstComponentFilters(Object().Child(i)))
            candidates.push_back(&Object().Child(i));
    engine::Log::Info(fmt::format("Children to group: {}", candidates.size()));
    for (SceneObject* first : candidates) {
        if (std::ranges::count(processed, first) > 0)
            continue;
        Objects members;
        FindAdjacentObjects(*first, candidates, members, processed, radius);
        // A child alone stays directly under this object.
        if (members.size() < 2)
            continue;
        const Vector3 center = CalculateGroupCenter(members);
        SceneObject& group = Object().AddChild(
            fmt::format("{}{} - ({:.2f}, {:.2f}, {:.2f})", namePrefix, Groups.size(), center.x, center.y, center.z));
        // The group is moved while still empty; later, it would take its members along.
        group.SetPosition(center);
        for (SceneObject* member : members)
            member->SetParent(&group);
        Groups.emplace_back(&group);
    }
    engine::Log::Info(fmt::format("Created {} groups of objects", Groups.size()));
}

}  // namespace Tamsel
