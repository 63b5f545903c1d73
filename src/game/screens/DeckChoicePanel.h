#pragma once

#include <string>
#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/interface/Selectable.h"
#include "game/interface/UIPanel.h"
#include "game/unlocks/IDeck.h"
#include "game/unlocks/Unlocks.h"

namespace Scrumble {

class DeckChoiceInstance;
class UIButton;
class UIDifficultyButton;

/// Where a run begins: the player picks a deck, how hard it is, and the pack of dogs to play with. All three are
/// remembered.
class DeckChoicePanel final : public UIPanel {
public:
    std::vector<Ref<engine::Image>> panelBorders;  ///< take the colour of the deck
    std::vector<Ref<DeckChoiceInstance>> deckInstances;
    Ref<SceneObject> arrowLeft, arrowRight;
    Ref<UIButton> groupPickerRight;  ///< left of the row: where a controller goes from the first deck
    Ref<UIButton> dogPickerLeft, dogPickerRight;
    Ref<engine::Text> targetDeckTitle, targetDeckDescription;
    Ref<engine::Image> targetDeckImage;
    Ref<UIDifficultyButton> easyDiff, mediumDiff, hardDiff;
    Ref<SceneObject> difficultyTitle;
    Ref<engine::Image> dogGroupImage;
    Ref<engine::Text> dogGroupTitle;
    SpritePtr group1Sprite, group2Sprite;
    Ref<UIButton> playButton;
    Ref<SceneObject> deckInstanceCursor;  ///< marks the slot that a controller is at

    void SetTargetDeck(DeckChoiceInstance& slot, bool confirm);
    /// One deck to the left (-1) or to the right (1). It never steps on a locked one, or over it.
    void IncrementTargetDeck(int value);
    void IncrementDeckGroup(int pages);
    /// Refused while it is closed for the deck.
    void SetDifficulty(int index);
    void IncrementDogGroup();
    void UpdateDogGroup();
    void StartGame();

    std::string ID() const override { return "DeckChoicePanel"; }
    bool EnableHighlight() const override { return true; }
    void OnOpen() override;

protected:
    void OnStart() override;
    void OnEnable() override;
    void OnFrame(float seconds) override;

private:
    int PageSize() const { return int(deckInstances.size()); }
    bool ShowsTargetDeck() const
    {
        return targetDeckIndex_ >= viewingIndex_ && targetDeckIndex_ < viewingIndex_ + PageSize();
    }
    void ShowSavedChoice();
    void UpdateDeckChoices();
    void UpdateTargetDeckVisuals();
    void SelectDifficulty(IDeck::Difficulty difficulty);
    void SetCursor();
    void ShowDogPickers();
    void OnUnlock(IUnlockable::OnUnlock& event);

    Ref<IDeck> targetDeck_;
    int targetDeckIndex_ = 0;
    int viewingIndex_ = 0;  ///< of the deck in the first slot
    IDeck::Difficulty shownDifficulty_ = IDeck::Difficulty::Easy;
};

}  // namespace Scrumble
