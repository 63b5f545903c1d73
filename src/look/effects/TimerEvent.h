#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "foundation/modifiers/FloatMods.h"
#include "foundation/pools/Disposables.h"

namespace Tamsel {

/// Counts down, and tells when it is over.
class TimerEvent final : public engine::Component, public IDurationSet {
public:
    float duration = 0;
    float durationOffset = 0;  ///< is over so much earlier than it is told to be
    bool looping = false;
    bool startOnEnable = false;
    FloatMod durationCalculator;  ///< may change each run
    engine::Event<> OnTimerEnded;

    void StartTimer();
    float Duration() const override { return left_; }
    void SetDuration(float seconds) override;

private:
    void OnEnable() override;
    void OnFrame(float seconds) override;

    float left_ = 0;
};

}  // namespace Tamsel
