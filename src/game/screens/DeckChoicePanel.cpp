/*
 * Keeps the chosen deck and difficulty in step with the row of slots, the buttons and the saved
 * settings. Two indices drive the row: targetDeckIndex_ is the chosen deck and viewingIndex_ the
 * one in the first slot, and they part when the player turns the page. UpdateDeckChoices fills the
 * slots and has to run before UpdateTargetDeckVisuals, which compares their decks with the chosen
 * one. The latter falls back to Easy, so a caller that wants another difficulty sets it again
 * afterwards.
 */
#include "game/screens/DeckChoicePanel.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/SceneObject.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/Settings.h"
#include "game/interface/InputManager.h"
#include "game/interface/UIButton.h"
#include "game/run/GameManager.h"
#include "game/screens/DeckChoiceInstance.h"
#include "game/screens/UIDifficultyButton.h"
#include "game/unlocks/Decks.h"
#include "game/unlocks/UnlockAsset.h"

namespace Scrumble {

using ButtonState = UIButton::ButtonState;
using Difficulty = IDeck::Difficulty;

namespace {

int LastDeck()
{
    // An empty list gives 0 and not -1, so the upper bound of the clamps can't fall below their
    // lower one.
    return std::max(int(Decks::All().size()) - 1, 0);
}

void PointTo(const Ref<UIButton>& button)
{
    if (InputManager* input = InputManager::Instance(); input && button)
        input->MovePointerTo(button.Get());
}

SettingsAsset::LocalSettings& Saved()
{
    return Settings::Instance()->local;
}

}  // namespace

void DeckChoicePanel::OnStart()
{
    GameEvents::AddListener(this, &DeckChoicePanel::OnUnlock);
}

void DeckChoicePanel::OnUnlock(IUnlockable::OnUnlock& event)
{
    // Other unlocks leave the row as it is. Loading the slots again takes off the lock; the chosen
    // deck and its difficulty stay.
    if (dynamic_cast<UnlockAsset*>(event.unlock) || dynamic_cast<DeckAsset*>(event.unlock))
        UpdateDeckChoices();
}

void DeckChoicePanel::OnEnable()
{
    UIPanel::OnEnable();
    ShowDogPickers();
}

void DeckChoicePanel::OnFrame(float)
{
    SetCursor();
    ShowDogPickers();
}

void DeckChoicePanel::ShowDogPickers()
{
    // Repeated in each frame, so a picker that was switched off elsewhere comes back.
    for (const Ref<UIButton>& picker : {dogPickerLeft, dogPickerRight})
        if (picker)
            picker->Object().SetActive(true);
}

// --- Opening

void DeckChoicePanel::OnOpen()
{
    // An exception goes to the log and no further, which leaves the panel with whatever was set
    // before it.
    try {
        ShowSavedChoice();
    } catch (const std::exception& error) {
        Log::Exception(error, "DeckChoicePanel.OnOpen");
    }
}

void DeckChoicePanel::ShowSavedChoice()
{
    const std::vector<DeckAssetPtr>& decks = Decks::All();
    if (decks.empty() || deckInstances.empty())
        return;
    // The saved index may lie past the end of the list, hence the clamp. From there the loop walks
    // left to the nearest unlocked deck: with 4 saved and both 4 and 3 locked, it stops at 2. Deck
    // 0 is taken without a check.
    targetDeckIndex_ = std::clamp(Saved().SelectedDeckIndex, 0, LastDeck());
    while (targetDeckIndex_ > 0 && !decks[std::size_t(targetDeckIndex_)]->IsUnlocked())
        --targetDeckIndex_;
    targetDeck_ = decks[std::size_t(targetDeckIndex_)].get();
    // Integer division finds the first deck of the page. With six slots, deck 8 gives 8 / 6 * 6 =
    // 6 and so stands in the third slot.
    viewingIndex_ = targetDeckIndex_ / PageSize() * PageSize();
    UpdateDeckChoices();

    const int difficulty = Saved().SelectedDifficultyIndex;  // the look below starts anew with Easy
    UpdateTargetDeckVisuals();
    // May be refused, if the difficulty below hasn't been completed with this deck. Easy then
    // stays on show.
    SetDifficulty(difficulty);
    UpdateDogGroup();
    hoveredElementOnActivate = &deckInstances[std::size_t(targetDeckIndex_ - viewingIndex_)]->Object();
}

// --- What is shown

void DeckChoicePanel::UpdateDeckChoices()
{
    const int count = int(Decks::All().size());
    if (arrowLeft)
        arrowLeft->SetActive(viewingIndex_ > 0);
    // With eight decks and six slots, 0 + 6 < 8 shows the arrow on the first page, and 6 + 6 < 8
    // fails on the second.
    if (arrowRight)
        arrowRight->SetActive(viewingIndex_ + PageSize() < count);
    for (int place = 0; place < PageSize(); ++place) {
        DeckChoiceInstance& slot = *deckInstances[std::size_t(place)];
        const bool filled = viewingIndex_ + place < count;
        slot.SetVisibility(filled);
        if (!filled)
            continue;
        slot.Panel = this;
        slot.LoadFromDeck(*Decks::All()[std::size_t(viewingIndex_ + place)]);
    }
}

void DeckChoicePanel::UpdateTargetDeckVisuals()
{
    if (!targetDeck_)
        return;
    const Locator& game = Instance();
    game.UpdateLocalisedComponent(*targetDeckTitle, targetDeck_->Title());
    game.UpdateLocalisedComponent(*targetDeckDescription, targetDeck_->Description());
    targetDeckDescription->style.font = game.GetFallbackFontThin();
    targetDeckImage->sprite = targetDeck_->Backing();
    for (const Ref<engine::Image>& border : panelBorders)
        border->color = targetDeck_->PrimaryColor();

    for (const Ref<DeckChoiceInstance>& slot : deckInstances) {
        // A slot that is hidden still holds a deck of another page.
        if (!slot->uiButton || !slot->Deck || !slot->canvasGroup->interactable)
            continue;
        // A controller comes back to the chosen deck, and steps to others from there. On other pages it looks around.
        using Navigation = engine::Selectable::Navigation;
        slot->uiButton->navigation = !ShowsTargetDeck()          ? Navigation::Automatic
                                     : slot->Deck == targetDeck_ ? Navigation::Explicit
                                                                 : Navigation::None;
        if (slot->Deck == targetDeck_) {
            PointTo(slot->uiButton);
            slot->uiButton->LockToState(ButtonState::Pressed);
            // The way right from the picker follows the chosen deck, so a controller that left the
            // row at its left end comes back to the same slot.
            if (groupPickerRight)
                groupPickerRight->neighbours[std::size_t(engine::MoveDirection::Right)] = slot->uiButton;
        } else {
            slot->uiButton->LockToState(slot->Deck->IsUnlocked() ? ButtonState::Normal : ButtonState::Disabled);
        }
    }

    const bool hasDifficulties = targetDeck_->DifficultiesEnabled();
    if (difficultyTitle)
        difficultyTitle->SetActive(hasDifficulties);
    for (const Ref<UIDifficultyButton>& button : {easyDiff, mediumDiff, hardDiff}) {
        button->Object().SetActive(hasDifficulties);
        button->SetDeck(*targetDeck_);
    }
    // Changes only what is shown. The GameManager and the saved index keep their values until
    // SetDifficulty runs.
    SelectDifficulty(Difficulty::Easy);
    playButton->SetInteractable(targetDeck_->IsUnlocked());
}

void DeckChoicePanel::SelectDifficulty(Difficulty difficulty)
{
    // Kept because StartGame and the turning of pages read it back.
    shownDifficulty_ = difficulty;
    for (const Ref<UIDifficultyButton>& button : {hardDiff, mediumDiff, easyDiff})
        button->SelectDifficulty(difficulty);
}

void DeckChoicePanel::UpdateDogGroup()
{
    Player& player = *Instance().Player();
    // Has to run before activeGroup is read, since IncrementDogGroup changes only the saved flag.
    player.UpdateEntityGroup();
    const bool first = player.activeGroup == "group1";
    dogGroupImage->sprite = first ? group1Sprite : group2Sprite;
    if (dogGroupTitle)
        Instance().UpdateLocalisedComponent(*dogGroupTitle, first ? "ui.deckchoice.group1" : "ui.deckchoice.group2");
}

void DeckChoicePanel::SetCursor()
{
    const InputManager* input = InputManager::Instance();
    if (!deckInstanceCursor || !input)
        return;
    // Hidden first and shown again only if a slot has the focus, so no mark is left behind when
    // the player takes up the mouse or moves on to another button.
    deckInstanceCursor->SetActive(false);
    if (!input->IsControllerScheme())
        return;
    for (const Ref<DeckChoiceInstance>& slot : deckInstances)
        if (slot->uiButton && input->IsInputTarget(slot->uiButton.Get())) {
            deckInstanceCursor->SetPosition(slot->Object().Position());
            deckInstanceCursor->SetActive(true);
        }
}

// --- What is chosen

void DeckChoicePanel::SetTargetDeck(DeckChoiceInstance& slot, bool confirm)
{
    const std::vector<DeckAssetPtr>& decks = Decks::All();
    // Compared by address, which also yields the index. A slot whose deck isn't in the list
    // changes nothing.
    const auto found =
        std::find_if(decks.begin(), decks.end(), [&](const DeckAssetPtr& deck) { return slot.Deck == deck.get(); });
    if (found == decks.end())
        return;
    targetDeck_ = slot.Deck;
    targetDeckIndex_ = int(found - decks.begin());
    UpdateTargetDeckVisuals();
    // Index 0 needs no earlier win. This also stores 0, so picking a deck forgets the difficulty
    // saved before.
    SetDifficulty(0);
    if (!confirm)
        return;
    // Only a confirmed choice is remembered as the deck for the next opening.
    Saved().SelectedDeckIndex = targetDeckIndex_;
    Saved().Save();
    PointTo(playButton);
}

void DeckChoicePanel::IncrementTargetDeck(int value)
{
    if (value == 0)
        return;
    const int index = targetDeckIndex_ + value;
    if (index < 0) {
        PointTo(groupPickerRight);
        return;
    }
    // What lies behind a locked one can be pointed at.
    const std::vector<DeckAssetPtr>& decks = Decks::All();
    if (index > LastDeck() || !decks[std::size_t(index)]->IsUnlocked())
        return;
    // Nothing is saved on this way. The visuals below leave Easy on show, and StartGame goes by
    // that.
    targetDeck_ = decks[std::size_t(index)].get();
    targetDeckIndex_ = index;
    // The page follows the deck: with six slots, a step from 5 to 6 moves viewingIndex_ from 0 to
    // 6.
    viewingIndex_ = index / PageSize() * PageSize();
    UpdateDeckChoices();
    UpdateTargetDeckVisuals();
}

void DeckChoicePanel::IncrementDeckGroup(int pages)
{
    viewingIndex_ = std::clamp(viewingIndex_ + pages * PageSize(), 0, LastDeck());
    UpdateDeckChoices();
    // Put aside because UpdateTargetDeckVisuals resets shownDifficulty_ to Easy.
    const Difficulty difficulty = shownDifficulty_;
    UpdateTargetDeckVisuals();
    SelectDifficulty(difficulty);  // turning the page chooses nothing
    // On the last page the arrow is gone from below the pointer.
    const int last = std::min(PageSize() - 1, LastDeck() - viewingIndex_);
    // With eight decks and six slots, turning on leads to viewingIndex_ 6 and last = min(5, 7 - 6)
    // = 1, the second slot. Turning back leads to the first. If the chosen deck is in view, the
    // visuals have already pointed at it.
    if (const Ref<SceneObject>& arrow = pages > 0 ? arrowRight : arrowLeft;
        arrow && !arrow->IsActive() && !ShowsTargetDeck())
        PointTo(deckInstances[std::size_t(pages > 0 ? last : 0)]->uiButton);
}

void DeckChoicePanel::SetDifficulty(int index)
{
    if (!targetDeck_ || index < 0 || index > int(Difficulty::Hard))
        return;
    // Each difficulty asks for the one below it: index 2 is refused until 1 is completed with this
    // deck.
    if (index > 0 && !targetDeck_->DifficultyCompleted(Difficulty(index - 1)))
        return;
    SelectDifficulty(Difficulty(index));
    GameManager::Instance()->SetDifficulty(Difficulty(index));
    Saved().SelectedDifficultyIndex = index;
    Saved().Save();
    PointTo(playButton);
}

void DeckChoicePanel::IncrementDogGroup()
{
    Saved().SelectedDogGroup = !Saved().SelectedDogGroup;
    Saved().Save();
    UpdateDogGroup();
    PointTo(playButton);
}

void DeckChoicePanel::StartGame()
{
    if (!targetDeck_) {
        Log::Error("No target deck selected");
        return;
    }
    if (!targetDeck_->IsUnlocked()) {
        Log::Error("target deck is not unlocked");
        return;
    }
    // What the buttons show counts, also if a controller has stepped to this deck.
    GameManager& manager = *GameManager::Instance();
    manager.SetDifficulty(targetDeck_->DifficultiesEnabled() ? shownDifficulty_ : Difficulty::Easy);
    SetActive(false);
    manager.NewMatchWithDeck(*targetDeck_);
}

}  // namespace Scrumble
