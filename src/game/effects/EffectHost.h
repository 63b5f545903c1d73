#pragma once

#include "engine/objects/Component.h"
#include "foundation/pools/TemplatePools.h"
#include "look/effects/EffectManager.h"

namespace Scrumble {

/// Keeps whatever effects are playing, and the objects that they use again and again, for as long as the program runs.
class EffectHost final : public engine::Component {
    void OnCreate() override { Tamsel::Pooling::manager = &pools_; }
    void OnFrame(float) override { effects_.Update(); }
    void OnDestroy() override
    {
        if (Tamsel::Pooling::manager == &pools_)
            Tamsel::Pooling::manager = nullptr;
    }

    Tamsel::TemplatePools pools_;
    Tamsel::EffectManager effects_{&pools_};
};

}  // namespace Scrumble
