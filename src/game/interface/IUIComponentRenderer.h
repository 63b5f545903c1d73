#pragma once

#include <string>
#include <string_view>

#include "game/Engine.h"

namespace Scrumble {

class IComponentID;

/// A part of the interface that shows one thing a card can carry: a tag, a trait, a keyword, a dog, a trainer item.
class IUIComponentRenderer {
public:
    /// Knows where such a thing is to be found.
    class IUIComponentLoader {
    public:
        virtual ~IUIComponentLoader() = default;
        virtual void LoadTo(IUIComponentRenderer& renderer) = 0;
    };

    virtual ~IUIComponentRenderer() = default;
    virtual void SetComponentID(const IComponentID* componentID) = 0;
    /// {0} is the name of its object, {1} that of the parent.
    virtual std::string FormatString(std::string_view format) const;

    /// Tells all renderers on the object of a component.
    static void SetComponentID(Component& behaviour, const IComponentID* componentID);
};

}  // namespace Scrumble
