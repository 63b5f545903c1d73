/*
 * Builds the deck screen: a row of slots with an arrow at each end, and below it the chosen deck,
 * the difficulties, the packs of dogs and the play button. BuildDeckChoice creates the panel first
 * and hands it to the helpers, which fill in its references and connect the buttons to its
 * methods. The panel uses many of these references without a check, so they have to be set before
 * it opens. AddSlot doesn't know the panel; UpdateDeckChoices makes that link when it fills a
 * slot.
 */
#include "game/screens/DeckChoiceScreen.h"

#include "engine/objects/SceneObject.h"
#include "game/interface/Build.h"
#include "game/interface/UIShowTooltip.h"
#include "game/screens/DeckChoiceInstance.h"
#include "game/screens/DeckChoicePanel.h"
#include "game/screens/UIDifficultyButton.h"
#include "game/screens/garden/Garden.h"

namespace Scrumble {

namespace {

using Build::Area;
using engine::Image;

// The panel takes its page size from the number of slots, so this also decides how far an arrow
// turns. The places of the slots and arrows are fixed numbers and don't follow a change here.
constexpr int kSlots = 6;
constexpr float kCard = 0.86f;  ///< size of the cards in the row

DeckChoiceInstance& AddSlot(SceneObject& screen, int place)
{
    // The slots begin 208 apart: place 5 starts at 356 + 5 * 208 = 1396. Each is 196 * 0.86 =
    // 168.56 wide, which leaves about 39 between two of them.
    const Area area{356.0f + float(place) * 208, 157, 196 * kCard, 276 * kCard};
    SceneObject& object = Build::Box(screen, "Deck" + std::to_string(place), area);
    const Vector2 middle{area.width / 2, area.height / 2};
    Image& chosen = Build::Picture(object, "deckchoice/chosen", middle);
    Image& back = Build::Picture(object, "decks/firstlitter/back", middle, kCard);
    back.catchesTouches = true;
    Image& locked = Build::Picture(object, "decks/locked/back", middle, kCard);

    auto& slot = object.Add<DeckChoiceInstance>();
    // iconImage stays null for these slots, and LoadFromDeck skips it.
    slot.backImage = &back;
    slot.lockedIcon = &locked;
    // LoadFromDeck assigns this to the lock at each load, so it has to hold the picture that the
    // lock was built with.
    slot.lockedSpriteBasic = locked.sprite;
    slot.canvasGroup = &object.Add<engine::CanvasGroup>();

    // Added disabled so that its pictures and navigation are set before it is switched on below.
    auto& button = object.AddDisabled<UIButton>();
    button.foregroundImage = &chosen;
    // These four looks hide the mark. The pressed one isn't among them, and that is the state to
    // which the panel locks the slot of the chosen deck.
    for (UIButton::UIButtonState* look :
         {&button.normalState, &button.highlightedState, &button.selectedState, &button.disabledState})
        look->foregroundActive = false;
    button.navigation = engine::Selectable::Navigation::None;  // the panel steps from deck to deck
    button.SetEnabled(true);
    slot.Listen(button.onClick, &DeckChoiceInstance::Select);
    return slot;
}

void AddRow(SceneObject& screen, DeckChoicePanel& panel)
{
    // The order of adding is the order of the decks: UpdateDeckChoices puts deck viewingIndex_ +
    // place into the slot at that place.
    for (int place = 0; place < kSlots; ++place)
        panel.deckInstances.push_back(&AddSlot(screen, place));
    const auto arrow = [&](const char* name, const char* icon, float x, int pages) -> SceneObject* {
        UIButton& button = Build::IconButton(screen, name, {x, 276}, "cream", icon);
        // Both captures are copies, since the callback outlives this function and its parameters.
        button.onClick.Add([self = Ref<DeckChoicePanel>(&panel), pages] { self->IncrementDeckGroup(pages); });
        return &button.Object();
    };
    panel.arrowLeft = arrow("PageBack", "left", 270, -1);
    panel.arrowRight = arrow("PageOn", "right", 1658, 1);
    panel.deckInstanceCursor = &Build::Picture(screen, "hud/card_cursor", Vector2{}, kCard).Object();
    // Has no place of its own yet; SetCursor moves it to a slot before showing it.
    panel.deckInstanceCursor->SetActive(false);
}

void AddDeck(SceneObject& paper, DeckChoicePanel& panel)
{
    panel.targetDeckImage = &AddTurnedBack(paper, {466, 718}, 1.64f);
    // Empty for now: UpdateTargetDeckVisuals fills in the words of the chosen deck.
    panel.targetDeckTitle = &Build::Text(paper, {690, 508, 590, 70}, "", Build::Title(56).Left().ShrinkTo(36));
    panel.targetDeckDescription = &Build::Text(paper, {690, 590, 572, 200}, "", Build::Sentence(36).ShrinkTo(30));
}

void AddDifficulties(SceneObject& paper, DeckChoicePanel& panel)
{
    panel.difficultyTitle =
        &Build::Label(paper, {690, 786, 500, 56}, "ui.deckchoice.difficulty", Build::Title(40).Left()).Object();
    const auto add = [&](IDeck::Difficulty difficulty, const char* name, const char* key) -> UIDifficultyButton* {
        // The number of the difficulty sets its column: 1 starts at 690 + 196 = 886, which is 14
        // to the right of where the button for 0 ends.
        const Area area{690 + float(int(difficulty)) * 196, 858, 182, 104};
        auto& button = Build::Button<UIDifficultyButton>(paper, name, area, "yellow", key, 42);
        button.difficulty = difficulty;
        button.completedIcon = &Build::Picture(button.Object(), "deckchoice/won", Vector2{172, 4}).Object();
        button.lockedIcon = &Build::Picture(button.Object(), "icons/lock", Vector2{176, -4}, 0.9f).Object();
        button.onClick.Add([self = Ref<DeckChoicePanel>(&panel), difficulty] { self->SetDifficulty(int(difficulty)); });
        auto& tooltip = button.Object().AddDisabled<UIShowTooltip>();
        // The ID is made from the button's name: Hard gives HardDifficulty. Renaming a button
        // therefore changes which tooltip it asks for.
        tooltip.tooltipID = std::string(name) + "Difficulty";
        tooltip.ignoreLockedItems = false;
        tooltip.SetEnabled(true);
        return &button;
    };
    // The panel uses all three without a check, so none may be left out.
    panel.easyDiff = add(IDeck::Difficulty::Easy, "Easy", "difficulty.easy");
    panel.mediumDiff = add(IDeck::Difficulty::Medium, "Medium", "difficulty.medium");
    panel.hardDiff = add(IDeck::Difficulty::Hard, "Hard", "difficulty.hard");
}

void AddDogs(SceneObject& paper, DeckChoicePanel& panel)
{
    Build::Field(paper, {1300, 500, 356, 238});
    panel.dogGroupImage = &Build::Picture(paper, "dogs/group1", Vector2{1480, 598});
    // Kept here because UpdateDogGroup overwrites the picture's sprite and needs the first one to
    // go back to.
    panel.group1Sprite = panel.dogGroupImage->sprite;
    panel.group2Sprite = Build::FindSprite("dogs/group2");
    panel.dogGroupTitle = &Build::Text(paper, {1310, 678, 336, 52}, "", Build::Title(36));
    panel.dogPickerLeft = &Build::IconButton(paper, "DogsBack", {1338, 612}, "blue", "left");
    panel.dogPickerRight = &Build::IconButton(paper, "DogsOn", {1618, 612}, "blue", "right");
    // There are two packs, so back and on lead to the same one and can share a method.
    panel.Listen(panel.dogPickerLeft->onClick, &DeckChoicePanel::IncrementDogGroup);
    panel.Listen(panel.dogPickerRight->onClick, &DeckChoicePanel::IncrementDogGroup);
}

}  // namespace

engine::Image& AddTurnedBack(SceneObject& parent, Vector2 center, float size)
{
    Image& back = Build::Picture(parent, "decks/firstlitter/back", center, size);
    back.Object().SetLocalAngle(3);
    // A child of the back, so it turns along with it. 98 and 138 are half of a card of 196 by 276,
    // and they grow with it: a size of 1.64 puts the middle at 160.72, 226.32.
    Build::Picture(back.Object(), "deckchoice/card_edge", Vector2{98, 138} * size, size);
    return back;
}

void BuildDeckChoice(SceneObject& root)
{
    SceneObject& screen = Build::Screen(root, {.lock = "ui", .layer = "Highlight", .order = kOrderOfPanels});
    auto& panel = root.Add<DeckChoicePanel>();
    panel.priority = kPriorityOfScreens;
    Build::Shade(screen, Color::Clear());
    AddRow(screen, panel);

    // The panel colours each entry of this list, so another plate that should take the deck's
    // colour belongs in it.
    panel.panelBorders = {&Build::Plate(screen, "deckchoice/panel_plate", {217, 431, 1494, 608})};
    Build::Plate(screen, "deckchoice/panel_lines", {217, 431, 1494, 608});
    Build::Plate(screen, "shapes/box_28", {244, 458, 1440, 536}, Build::kCream);
    Build::Plate(screen, "shapes/frame_28", {240, 454, 1448, 544}, Build::kInk);
    AddDeck(screen, panel);
    AddDifficulties(screen, panel);
    AddDogs(screen, panel);
    panel.playButton = &Build::Button(screen, "StartRun", {1300, 788, 356, 176}, "green", "ui.deckchoice.play", 92);
    panel.Listen(panel.playButton->onClick, &DeckChoicePanel::StartGame);

    // Serves twice: it closes the screen, and a controller that steps left from the first deck
    // arrives here.
    panel.groupPickerRight = &Build::IconButton(screen, "DeckChoiceClose", {88, 94}, "cream", "close");
    panel.Listen(panel.groupPickerRight->onClick, &DeckChoicePanel::Hide);
    Build::Sign(screen, "sign_yellow", {700, 12, 520, 120}, "ui.deckchoice.title");
}

}  // namespace Scrumble
