/*
 * Shows either the title of the item an index variable has chosen or a language text picked by a
 * shared number. OnStart fills the text once and then leaves it to the listeners; a change of
 * language runs the same update again. The index variable wins when both are set.
 */
#include "game/interface/DisplayStringVariable.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "game/catalogue/IndexVariable.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/SharedVariables.h"

namespace Scrumble {

void DisplayStringVariable::OnStart()
{
    text_ = Object().Get<engine::Text>();
    if (indexVariable) {
        Listen(indexVariable->Cell(), &DisplayStringVariable::UpdateTextFromIndex);
        UpdateTextFromIndex(indexVariable->Value());
    } else if (!variable.empty()) {
        Shared<int>& cell = SharedVariables::Int(variable);
        Listen(cell, &DisplayStringVariable::UpdateTextFromInt);
        UpdateTextFromInt(cell);
    }
    GameEvents::AddListener(this, &DisplayStringVariable::OnLanguageChanged);
}

void DisplayStringVariable::OnLanguageChanged(LanguageChanged&)
{
    if (indexVariable)
        UpdateTextFromIndex(indexVariable->Value());
    else if (!variable.empty())
        UpdateTextFromInt(SharedVariables::Int(variable));
}

void DisplayStringVariable::UpdateTextFromIndex(int)
{
    // The number passed in is not used: the index variable is asked for its item, and without a
    // title the old text stays.
    std::string title;
    if (text_ && indexVariable && indexVariable->TryGetTargetItem("title", title)) {
        std::replace(title.begin(), title.end(), '\n', ' ');  // a resolution takes three lines elsewhere
        text_->SetText(title);
    }
}

void DisplayStringVariable::UpdateTextFromInt(int value)
{
    if (!text_ || intOptions.empty())
        return;
    // With three options, -1 shows the first and 7 the third.
    const int option = std::clamp(value, 0, int(intOptions.size()) - 1);
    // A key that can't be applied leaves the clamped number as the text.
    if (!Instance().UpdateLocalisedComponent(*text_, intOptions[std::size_t(option)]))
        text_->SetText(std::to_string(option));
}

}  // namespace Scrumble
