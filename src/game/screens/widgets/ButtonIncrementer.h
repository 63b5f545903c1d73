#pragma once

#include <memory>

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

class IndexVariable;

/// For a button: goes on to the next choice of an option, or back.
class ButtonIncrementer final : public Component {
public:
    std::shared_ptr<IndexVariable> toIncrement;
    int incrementBy = 1;
    int incrementMax = 0;
    bool Wrap = false;  ///< past either end it goes on at the other

    void DoIncrement();
};

}  // namespace Scrumble
