#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "game/catalogue/IndexVariable.h"

namespace Scrumble {

class EnvironmentData;

/// The theme that the player has chosen.
class EnvironmentIndexVariable final : public IndexVariable {
public:
    using IndexVariable::IndexVariable;

    /// The choice in the settings.
    static EnvironmentIndexVariable& Palette();
    /// Its theme, or null.
    static std::shared_ptr<EnvironmentData> CurrentTheme();
    static void ResetStatics();

    std::vector<std::shared_ptr<EnvironmentData>> environments;

    /// The theme that is left may choose anew.
    void SetValue(int value) override;
    int ItemCount() const override { return int(environments.size()); }
    std::shared_ptr<EnvironmentData> Target() const;
    /// "icon"
    using IndexVariable::TryGetTargetItem;
    bool TryGetTargetItem(std::string_view id, SpritePtr& picture) const override;

    void Describe(Fields& f);
};

}  // namespace Scrumble
