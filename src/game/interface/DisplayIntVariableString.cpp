/*
 * Writes a shared number into the text on its object each frame. An exact replacement comes first;
 * otherwise the number, or the one counted up to by a tween, goes through the additions and the
 * factor and then through FormatValue.
 */
#include "game/interface/DisplayIntVariableString.h"

#include <fmt/core.h>

#include <cmath>

#include "engine/objects/SceneObject.h"
#include "foundation/helpers/StringExtensions.h"
#include "game/common/SharedVariables.h"

namespace Scrumble {

const std::vector<ConditionalText>& DisplayIntVariableString::DefaultConditionals()
{
    static const std::vector<ConditionalText> styles{{10000, "K", 1000}, {1000000, "M", 1000000}};
    return styles;
}

void DisplayIntVariableString::OnStart()
{
    text_ = Object().Get<engine::Text>();
    if (intVariable.empty())
        return;
    Shared<int>& variable = SharedVariables::Int(intVariable);
    LerpValueChange(variable);
    if (lerpNumber)
        Listen(variable, &DisplayIntVariableString::LerpValueChange);
}

void DisplayIntVariableString::LerpValueChange(int newValue)
{
    // The old count is stopped first, so that two never write lerpedNumberValue; the new one goes
    // on from the number reached so far.
    counting_.Stop();
    counting_ = engine::Tween::Value(*this, lerpedNumberValue, newValue, lerpDuration,
                                     [this](int value) { lerpedNumberValue = value; });
}

void DisplayIntVariableString::OnFrame(float)
{
    if (intVariable.empty() || !text_)
        return;
    const int value = SharedVariables::Int(intVariable);
    // Compared with the real value, so a replacement shows at once while the count is still
    // running.
    for (const ConditionalText& exact : ConditionalTexts)
        if (exact.number == value) {
            text_->SetText(exact.replacementText);
            return;
        }
    // With additionPre 1, multiplication 2 and additionPost 3, a value of 5 shows 14.
    const int shown = additionPre + (lerpNumber ? lerpedNumberValue : value) * multiplication + additionPost;
    text_->SetText(beforeInt + FormatValue(shown, useRounding ? roundingStyles : std::vector<ConditionalText>()) +
                   afterInt);
}

std::string DisplayIntVariableString::FormatValue(int value, const std::vector<ConditionalText>& rounding)
{
    if (rounding.empty())
        return std::to_string(value);
    for (const ConditionalText& style : rounding) {
        if (value < style.number)
            continue;
        const float scaled = float(value) / style.factor;
        // With K at factor 1000, 12000 divides evenly and gives 12K; 12340 becomes 12.34, is
        // rounded to 123 tenths and gives 12.3K.
        if (std::fmod(float(value), style.factor) == 0)
            return fmt::format("{:.0f}{}", scaled, style.replacementText);
        return fmt::format("{}{}", std::round(scaled * 10) / 10, style.replacementText);
    }
    return Tamsel::StringExtensions::ToCompactString(value);
}

}  // namespace Scrumble
