/*
 * Shows one difficulty for the deck it is given: locked, won or open. SetDeck comes before
 * SelectDifficulty, which relies on `locked` and whose pressed look SetDeck clears again.
 */
#include "game/screens/UIDifficultyButton.h"

#include "engine/objects/SceneObject.h"
#include "game/interface/Build.h"

namespace Scrumble {

void UIDifficultyButton::SetDeck(const IDeck& deck)
{
    const bool won = deck.DifficultyCompleted(difficulty);
    // A locked deck closes every difficulty, Easy too. Being locked outweighs a win in both icon
    // and colour.
    locked = !deck.IsUnlocked() || (difficulty > IDeck::Difficulty::Easy &&
                                    !deck.DifficultyCompleted(IDeck::Difficulty(int(difficulty) - 1)));
    if (lockedIcon)
        lockedIcon->SetActive(locked);
    if (completedIcon)
        completedIcon->SetActive(won && !locked);
    Build::Dress(*this, locked ? lockedColor : won ? completedColor : defaultColor);
    SetInteractable(!locked);
    // Pressed for the last deck, it may be closed for this one.
    LockToState(ButtonState::Normal);
    DoStateTransition(CurrentState(), true);
}

void UIDifficultyButton::SelectDifficulty(IDeck::Difficulty chosen)
{
    if (!locked)
        LockToState(chosen == difficulty ? ButtonState::Pressed : ButtonState::Normal);
}

void UIDifficultyButton::SetComponentID(const IComponentID* componentID)
{
    // Null, or an ID that is no deck, leaves the button as it was.
    if (const auto* deck = dynamic_cast<const IDeck*>(componentID))
        SetDeck(*deck);
}

}  // namespace Scrumble
