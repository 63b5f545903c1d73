#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/common/GameEvents.h"

namespace Scrumble {

/// On Hard a King alone is not enough: the run is won by a merge that one takes part in.
class DifficultyManager final : public Component {
public:
    void WinOnKingMerge(const MergeEventPtr& merge);

private:
    void OnStart() override { Listen(GameEvents::OnMerge, &DifficultyManager::WinOnKingMerge); }
};

}  // namespace Scrumble
