#pragma once

#include <vector>

#include "engine/interface/PointerEvent.h"
#include "foundation/input/IInputScheme.h"
#include "game/interface/HighlightedPanel.h"
#include "game/interface/InteractionLocks.h"

namespace Scrumble {

class UIButton;

/// What the player has discovered: tags, dogs, traits and decks, each on a page of its own. The run stands still while
/// it is open.
class GlossaryPanel final : public HighlightedPanel, public engine::IPointerEnter, public engine::IPointerExit {
public:
    std::vector<Ref<UIObject>> subPanels;
    std::vector<Ref<UIButton>> tabButtons;  ///< one for each page

    void GoToSubPanel(int index);
    // Past either end they go on at the other.
    void NextSubPanel();
    void LastSubPanel();
    /// Throws when it can't be opened.
    static Task<void> ShowAtPage(int page);
    UIObject* ActiveSubPanel() const;

    bool KeepsShopOpen() const override { return true; }
    void OnActivated() override;
    void OnDeactivated() override;
    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void UpdateActivePanel();
    void OnInputSchemeChanged(Tamsel::IInputScheme* scheme);

    int activeSubPanelIndex_ = 0;
    InteractionLocks locks_;
};

}  // namespace Scrumble
