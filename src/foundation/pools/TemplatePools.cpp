/*
 * Reuses scene objects made from templates, with one inner pool for each id. A pool lists its lent
 * and idle objects together and tells them apart by a flag, so it can recognise what it made and
 * report what is in use. Taking an object wakes an idle one or spawns another, then tells its
 * `IPoolObject` parts; releasing tells the parts first and then switches the object off.
 */
#include "foundation/pools/TemplatePools.h"

#include <algorithm>

#include "engine/objects/World.h"

namespace Tamsel {

using engine::Ref;
using engine::SceneObject;

class TemplatePools::Pool final : public ITypedPool<SceneObject> {
public:
    Pool(TemplatePools& manager, engine::Template& source) : manager_(manager), source_(&source) {}

    engine::Tracked* Template() const override { return source_.Get(); }
    IPoolManager* Manager() const override { return &manager_; }
    engine::Tracked* Get() override { return GetTyped(); }
    SceneObject* GetTyped() override { return Take(nullptr); }

    SceneObject* Take(SceneObject* parent)
    {
        // Must come first: objects can go with their scene while they are listed, and the code
        // below uses an idle entry's object without checking it.
        std::erase_if(objects_, [](const Item& item) { return !item.object || item.object->IsDestroyed(); });
        const auto idle = std::ranges::find(objects_, true, &Item::idle);
        SceneObject* object = nullptr;
        if (idle != objects_.end()) {
            // Marked as taken before any part is told, so an `OnGet` that takes another object
            // can't receive this one.
            idle->idle = false;
            object = idle->object.Get();
            if (object->Parent() != parent)
                object->SetParent(parent);
            // Switched on before `OnGet`, just as `Release` switches off after `OnRelease`, so
            // parts hear both calls while the object itself is on.
            object->SetActive(true);
        } else if (source_) {
            // Once the template has gone, idle objects are still handed out, but with none left
            // the result is null.
            object = &engine::World::Current().Spawn(*source_, parent);
            objects_.push_back({object, false});
        }
        if (object)
            for (IPoolObject* part : object->GetAllInChildren<IPoolObject>(true))
                part->OnGet(*this);
        return object;
    }
    bool Release(engine::Tracked& tracked) override
    {
        const auto item = std::ranges::find_if(
            objects_, [&](const Item& i) { return static_cast<engine::Tracked*>(i.object.Get()) == &tracked; });
        if (item == objects_.end())
            return false;
        // A repeated release succeeds without telling the parts again. As the flag is set before
        // `OnRelease`, a part that releases its own object from there ends here too.
        if (item->idle)
            return true;
        item->idle = true;
        // Refers to the object, not the list entry, which may move if a part takes from this pool
        // meanwhile.
        SceneObject& object = *item->object;
        for (IPoolObject* part : object.GetAllInChildren<IPoolObject>(true))
            part->OnRelease();
        object.SetActive(false);
        return true;
    }
    std::vector<SceneObject*> ActiveInstances() const
    {
        std::vector<SceneObject*> active;
        for (const Item& item : objects_)
            if (item.object && !item.idle)
                active.push_back(item.object.Get());
        return active;
    }

private:
    struct Item {
        Ref<SceneObject> object;
        bool idle = false;
    };

    TemplatePools& manager_;
    Ref<engine::Template> source_;
    std::vector<Item> objects_;
};

// Defined here, where `Pool` is complete, because destroying the map's unique pointers needs the
// whole class.
TemplatePools::TemplatePools() = default;
TemplatePools::~TemplatePools() = default;

// The map owns the result. Asking for the same id with another template destroys the old pool, so
// pointers to it must not be kept across such a call; its objects are then no longer recognised by
// `Release`.
IPool* TemplatePools::GetPool(const std::string& id, engine::Template& source)
{
    std::unique_ptr<Pool>& pool = pools_[id];
    // The template of a run that has ended may have been made anew under the same name.
    if (!pool || pool->Template() != &source)
        pool = std::make_unique<Pool>(*this, source);
    return pool.get();
}

SceneObject* TemplatePools::Get(const std::string& id, engine::Template& source, SceneObject* parent)
{
    // The cast holds because `GetPool` creates nothing but `Pool`.
    return static_cast<Pool*>(GetPool(id, source))->Take(parent);
}

bool TemplatePools::Release(SceneObject& object)
{
    // Asks the pools in order of id and stops at the first that knows the object; the overload
    // with an id skips this search.
    return std::ranges::any_of(pools_, [&](const auto& entry) { return entry.second->Release(object); });
}

bool TemplatePools::Release(const std::string& id, SceneObject& object)
{
    const auto found = pools_.find(id);
    return found != pools_.end() && found->second->Release(object);
}

std::vector<SceneObject*> TemplatePools::GetActiveInstances(const std::string& id) const
{
    const auto found = pools_.find(id);
    // An unknown id gives an empty list and, unlike `GetPool`, creates no pool.
    return found == pools_.end() ? std::vector<SceneObject*>() : found->second->ActiveInstances();
}

}  // namespace Tamsel
