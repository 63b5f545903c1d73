#pragma once

#include "game/Engine.h"

namespace engine {
class RectTransform;
}

namespace Scrumble {

class ITooltipItem;

/// A part of the interface that the pointer can be over, and that may explain itself.
class IUIElement {
public:
    virtual ~IUIElement() = default;

    virtual engine::RectTransform* UITransform() const = 0;
    /// The element itself if it is one, or null.
    virtual const ITooltipItem* TooltipItem() const;
    virtual bool TooltipRemainsOnSelect() const { return false; }
    virtual Vector2 TooltipPositionOffset() const { return {}; }
};

}  // namespace Scrumble
