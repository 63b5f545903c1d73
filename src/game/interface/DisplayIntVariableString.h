#pragma once

#include <string>
#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"
#include "engine/tweens/Tween.h"
#include "game/Engine.h"

namespace Scrumble {

/// A text for one number, or a way to shorten those from it on.
struct ConditionalText {
    int number = 0;
    std::string replacementText;
    float factor = 1;
};

/// Shows a shared number (money, score), and can count up to a new one.
class DisplayIntVariableString : public Component {
public:
    std::string beforeInt, afterInt;
    int additionPre = 0;
    int multiplication = 1;
    int additionPost = 0;
    std::string intVariable;  ///< name of the shared number
    int lerpedNumberValue = 0;
    bool lerpNumber = false;
    float lerpDuration = 1;
    std::vector<ConditionalText> ConditionalTexts;  ///< shown instead of just this value
    bool useRounding = false;
    std::vector<ConditionalText> roundingStyles;  ///< the first whose number is reached

    void LerpValueChange(int newValue);
    static std::string FormatValue(int value, const std::vector<ConditionalText>& rounding);
    static const std::vector<ConditionalText>& DefaultConditionals();

protected:
    void OnStart() override;
    void OnFrame(float seconds) override;

private:
    Ref<engine::Text> text_;
    engine::Tween counting_;
};

}  // namespace Scrumble
