#pragma once

#include <string>

#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/interface/UIHighlight.h"

namespace Scrumble {

class EnvironmentData;

/// Gives a picture one colour of the theme, and dims it while something else is highlighted.
class PaletteImage final : public Component {
public:
    Ref<engine::Image> image;  ///< its own unless set
    std::string colorID;       ///< empty: the name of its object
    bool applyToMaterial = false;
    bool ignoreHighlighting = false;
    bool compareToHighlightEvents = false;  ///< stays lit when the highlight names it
    float dimTime = 0;                      ///< seconds to change the colour; 0 is at once

    void UpdateFromData(EnvironmentData& data);
    void SetDimmed(bool dimmed);

private:
    void OnCreate() override;
    void OnStart() override;
    void OnStep(float seconds) override;
    void OnHighlight(UIHighlight::HighlightData& data) { Follow(data); }
    void Follow(const UIHighlight::HighlightData& data);

    std::string name_;
    Color activeColor_, dimmedColor_;
    Vector3 colorVelocity_;
    bool dimmed_ = false;
    bool applyToColor_ = false;
};

}  // namespace Scrumble
