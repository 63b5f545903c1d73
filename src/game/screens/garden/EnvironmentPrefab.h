#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/interface/UIHighlight.h"

namespace Scrumble {

class EnvironmentData;
class PaletteImage;

/// The root of a backdrop: passes the theme and the dimming on to all palette images below it.
class EnvironmentPrefab final : public Component {
public:
    void UpdateAssets(std::shared_ptr<EnvironmentData> data);
    void UpdateFromCurrentPalette();
    bool Dimmed() const { return dimmed_; }
    void SetDimmed(bool dimmed);

private:
    void OnStart() override;
    void OnHighlight(UIHighlight::HighlightData& data);
    void Collect();

    std::shared_ptr<EnvironmentData> data_;
    std::vector<Ref<PaletteImage>> assets_;
    bool dimmed_ = false;
};

}  // namespace Scrumble
