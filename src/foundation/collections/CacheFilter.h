/*
 * Keeps lists of component references by name and hands out those members that are of a requested
 * class. AddFilter builds a TypedCache for a name; GetCache finds it again and filters it by
 * dynamic_cast. The ICache base hides the class a list was made for, so lists of different classes
 * fit into one map.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/TypeName.h"
#include "engine/objects/Component.h"

namespace Tamsel {

/// Named lists of components that can be asked for a narrower class.
class CacheFilter {
public:
    /// One list of components. Those that have gone are passed over.
    class ICache {
    public:
        virtual ~ICache() = default;
        virtual void AddItem(engine::Component& item) = 0;
        // This is the list itself and not a copy, so adding an item may invalidate iterators over
        // it.
        virtual const std::vector<engine::Ref<engine::Component>>& Items() const = 0;

        /// Adds those that are missing; takes nobody out.
        template <class List>
        void UpdateFromList(const List& components)
        {
            for (const auto& component : components)
                if (component)
                    AddItem(*component);
        }
        /// Appends those that are a T, and that `accept` takes.
        template <class T>
        void GetCache(std::vector<T*>& output, const std::function<bool(T&)>& accept = {}) const
        {
            // The cast of a null pointer is null, so empty references drop out here too. Since the
            // loop walks the live list, accept must not add to this cache.
            for (const auto& item : Items())
                if (T* found = dynamic_cast<T*>(item.Get()); found && (!accept || accept(*found)))
                    output.push_back(found);
        }
        template <class T>
        bool Contains(const std::function<bool(T&)>& accept) const
        {
            // Stops at the first match. Here accept is called without a test and must not be
            // empty.
            return std::any_of(Items().begin(), Items().end(), [&](const auto& item) {
                T* found = dynamic_cast<T*>(item.Get());
                return found && accept(*found);
            });
        }
    };

    template <class TB>
    class TypedCache final : public ICache {
    public:
        TypedCache() = default;
        template <class List>
        explicit TypedCache(const List& items)
        {
            SetItems(items);
        }

        /// Takes over exactly these.
        template <class List>
        void SetItems(const List& items)
        {
            // The old list is emptied first, so items must not be the one returned by Items.
            cache_.clear();
            // Taking the address of the dereferenced item lets raw and smart pointers pass alike.
            // Null entries and objects that are not components are left out; repeated ones stay,
            // as nothing is compared here.
            for (const auto& item : items)
                if (auto* component = item ? dynamic_cast<engine::Component*>(&*item) : nullptr)
                    cache_.emplace_back(component);
        }
        void AddItem(engine::Component& item) override
        {
            // Anything that is not a TB is ignored without notice. The search for duplicates is
            // linear, so filling a long list this way takes quadratic time.
            if (dynamic_cast<TB*>(&item) && std::find(cache_.begin(), cache_.end(), &item) == cache_.end())
                cache_.emplace_back(&item);
        }
        const std::vector<engine::Ref<engine::Component>>& Items() const override { return cache_; }

    private:
        std::vector<engine::Ref<engine::Component>> cache_;
    };

    /// Without a name, under that of the class.
    template <class T, class List>
    void AddFilter(const std::string& name, const List& components)
    {
        // A list already under this name is replaced. The members are taken now; later changes to
        // components don't reach the filter.
        filters_[NameOf<T>(name)] = std::make_unique<TypedCache<T>>(components);
    }
    template <class T>
    void GetCache(const std::string& name, std::vector<T*>& output) const
    {
        // Matches are appended and output is not cleared; an unknown name leaves it as it was. A
        // list added without a name is found without one only for the same T, so asking for a
        // narrower class needs an explicit name.
        if (const auto found = filters_.find(NameOf<T>(name)); found != filters_.end())
            found->second->template GetCache<T>(output);
    }

private:
    template <class T>
    static std::string NameOf(const std::string& name)
    {
        return name.empty() ? engine::TypeName(typeid(T)) : name;
    }
    std::map<std::string, std::unique_ptr<ICache>> filters_;
};

}  // namespace Tamsel
