#pragma once

#include "game/yard/traits/Trait.h"

namespace Scrumble {

/// Makes the dog larger or smaller. One of each leaves it as it was, in a look of their own.
class SizeTrait : public Trait {
public:
    bool SetVFX(bool active) override;

protected:
    virtual float Factor() const = 0;
    /// The trait that goes the other way, or null.
    virtual SizeTrait* Opposite() const = 0;

    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    /// The other trait shows both from now on.
    void UpdateVFX();
    void ShowAlone();
};

}  // namespace Scrumble
