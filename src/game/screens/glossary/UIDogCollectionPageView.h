#pragma once

#include <string>

#include "engine/interface/Graphic.h"
#include "game/interface/UIContainer.h"

namespace Scrumble {

/// The dogs of one pack, and the switch to the other one. It changes the page only, never the pack that is played with.
class UIDogCollectionPageView final : public UIContainer {
public:
    Ref<SceneObject> group1, group2;
    Ref<engine::Text> title;
    std::string activeGroup = "group1";

    void SwapActiveGroup();
    void UpdateVisuals();

protected:
    void OnEnable() override;
    void OnFrame(float seconds) override;
};

}  // namespace Scrumble
