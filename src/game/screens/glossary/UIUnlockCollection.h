#pragma once

#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/interface/PointerEvent.h"
#include "game/interface/UIContainer.h"

namespace Scrumble {

class DeckChoiceInstance;
class UITagObject;

/// A deck and the tags that wake up with it.
class UIUnlockEntry final : public Component, public engine::IPointerEnter {
public:
    Ref<engine::Image> field, lock, newOverlay;
    Ref<DeckChoiceInstance> deck;
    std::vector<Ref<UITagObject>> tags;
    Color openColor, closedColor;

    bool IsUnlocked() const;
    /// The player may have unlocked it since.
    void Refresh();
    /// It isn't new any more.
    void OnPointerEnter(engine::PointerEvent& event) override;
};

class UIUnlockCollection final : public UIContainer {
public:
    std::vector<Ref<UIUnlockEntry>> entries;

    void DelayedEnable() override;

protected:
    void OnEnable() override;
};

}  // namespace Scrumble
