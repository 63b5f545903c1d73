#pragma once

#include <memory>

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/common/ScrumblePlatform.h"

namespace Scrumble {

/// Shows or hides things by a switch: the options that this device doesn't have, say.
class FlagObject final : public Component {
public:
    explicit FlagObject(std::shared_ptr<const IFlag> flag) : flag(std::move(flag)) {}

    std::shared_ptr<const IFlag> flag;
    engine::Event<> onActive, onInactive;
    bool testOnAwake = false;
    bool testOnEnable = true;

    void TestFlag() { (flag->Active() ? onActive : onInactive).Raise(); }

private:
    void OnCreate() override
    {
        if (testOnAwake)
            TestFlag();
    }
    void OnEnable() override
    {
        if (testOnEnable)
            TestFlag();
    }
};

}  // namespace Scrumble
