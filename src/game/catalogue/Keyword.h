#pragma once

#include <string>

#include "game/catalogue/ICardComponent.h"
#include "game/catalogue/ITooltipItem.h"

namespace Scrumble {

/// A term of the rules that has a tooltip row of its own, shown below whatever names it among its keywords.
class Keyword : public ITooltipItem, public virtual ICardComponent {
public:
    std::string ID() const override { return Title(); }
    virtual float Width() const { return 236; }
    float TooltipWidth() const override { return Width(); }
};

}  // namespace Scrumble
