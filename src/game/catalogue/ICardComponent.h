#pragma once

#include <string>
#include <vector>

#include "game/catalogue/IComponentID.h"

namespace Scrumble {

/// Marks the classes that a card can carry.
class ICardComponent {
public:
    virtual ~ICardComponent() = default;
};

/// Names the terms that are explained below the tooltip of a component.
class ICardComponentKeywords : public virtual ICardComponent, public virtual IComponentID {
public:
    virtual std::vector<std::string> Keywords() const = 0;
};

/// Decides the pictures of the card that carries it, by address. An empty one means no picture for that layer.
class ICardImageResource : public virtual ICardComponent {
public:
    virtual std::string InnerFill() const { return {}; }
    virtual std::string InnerImage() const = 0;
    virtual std::string Yard() const { return {}; }
    virtual std::string Corner() const { return {}; }
    virtual std::string CardImage() const { return InnerImage(); }
    virtual bool InnerVisualsEnabled() const { return true; }
    virtual std::string OuterFill() const { return "cards/background/white/outer"; }
    virtual std::string InnerBorder() const { return "cards/border/black/inner"; }
    virtual std::string OuterBorder() const { return "cards/border/black/outer"; }
};

class IMiniCardImageResource : public virtual ICardImageResource {
public:
    virtual std::string Mini() const = 0;  ///< the compact picture
};

}  // namespace Scrumble
