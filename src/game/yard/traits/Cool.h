#pragma once

#include "game/yard/traits/Trait.h"

namespace Sonwick {
class AudioAsset;
}

namespace Scrumble {

/// Does nothing, with style. Tags and shops ask for it.
class Cool final : public Trait {
public:
    std::string Keyword() const override { return "Cool"; }
    std::string VFXKey() const override { return "Cool"; }

protected:
    const char* ColourKey() const override { return "global/l_grey"; }
    void OnStart() override;
    void OnEnable() override;

private:
    Ref<Sonwick::AudioAsset> coolTriggerSFX_;  // none before the first frame: it doesn't sound when it is given
};

}  // namespace Scrumble
