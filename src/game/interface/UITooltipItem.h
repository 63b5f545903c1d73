#pragma once

#include <string>
#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/catalogue/ITooltipItem.h"

namespace Scrumble {

/// One row of the tooltips: a dark box with a title, a sentence and an icon. Its inner line has the colour of what it
/// explains, and a tab at its side may say a word more.
class UITooltipItem final : public engine::Component {
public:
    std::string id;  ///< no two rows have the same
    int Priority = 0;
    Scrumble::TabSide TabSide = Scrumble::TabSide::None;

    // -- parts
    Ref<engine::Text> title, description, tabText;
    Ref<engine::Image> icon, icon2, tabNumber, line, tab, iconDisabled;

    void SetTooltip(const ITooltipItem& item);
    void SetTooltip(const std::string& titleText, const std::string& descriptionText, SpritePtr picture);
    /// A row that is switched off is darkened.
    void SetEnabled(bool enabled);
    /// Fills "{0}", "{1}" …
    void UseSubstitutions(const std::vector<std::string>& substitutions);
    Vector2 Size() const;

private:
    void SetTexts(const std::string& titleText, const std::string& descriptionText);
    void SetColours(const ITooltipColours* colours);
    void SetTab(const ITooltipItem& item);
    /// Makes the box as wide as told, or else as its words, and as high as it needs to be.
    void Fit();

    float width_ = -1;
};

/// An empty row, for a template.
void BuildTooltipRow(SceneObject& root);

}  // namespace Scrumble
