#pragma once

#include "game/yard/traits/Trait.h"

namespace Sonwick {
class AudioAsset;
}

namespace Scrumble {
/// Does nothing, with style. Tags and shops ask for it.
class Cool final : public Trait {
protected:
    void OnStart() override;
    void OnEnable() override;

private:
    Ref<Sonwick::AudioAsset> coolTriggerSFX_;  // none before the first frame: it doesn't sound when it is given
};

}  // namespace Scrumble
