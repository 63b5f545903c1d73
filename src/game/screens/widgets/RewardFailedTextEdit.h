#pragma once

#include <string>

#include "game/common/SharedVariables.h"
#include "game/interface/DisplayIntVariableString.h"

namespace Scrumble {

/// Says what happens in so many hands: a reward, or other ones once it is too late for that.
class RewardFailedTextEdit final : public Component {
public:
    std::string HandsRemaining;  ///< name of the shared number
    Ref<DisplayIntVariableString> RewardTextManager;

protected:
    void OnFrame(float) override
    {
        RewardTextManager->beforeInt = SharedVariables::Int(HandsRemaining) < 0 ? "Refresh in " : "Get ";
    }
};

}  // namespace Scrumble
