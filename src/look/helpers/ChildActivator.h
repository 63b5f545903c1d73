#pragma once

#include "engine/objects/Component.h"

namespace Tamsel {

/// Shows one of its object's children and hides the others.
class ChildActivator final : public engine::Component {
public:
    int activeChildIndex = 0;
    bool randomizeOnEnable = false;

    bool Randomize() const { return randomizeOnEnable; }
    int GetActiveChildIndex() const { return activeChildIndex; }
    /// One that isn't there hides all, and isn't remembered.
    void SetChildActive(int index);
    void SetRandomChildActive();
    // After the last one comes the first.
    void ActivateNextChild();
    void ActivatePreviousChild();

private:
    void OnEnable() override;
};

}  // namespace Tamsel
