/*
 * Shows each deck as open or locked, together with its tags. The collection has every entry
 * redrawn when it is enabled, and then sends the pointer to the first open deck unless another
 * element was chosen.
 */
#include "game/screens/glossary/UIUnlockCollection.h"

#include "engine/objects/SceneObject.h"
#include "game/interface/InputManager.h"
#include "game/screens/DeckChoiceInstance.h"
#include "game/screens/glossary/UITagObject.h"
#include "game/unlocks/IDeck.h"
#include "game/unlocks/Unlocks.h"

namespace Scrumble {

bool UIUnlockEntry::IsUnlocked() const
{
    return deck->Deck && deck->Deck->IsUnlocked();
}

void UIUnlockEntry::Refresh()
{
    // An entry without a deck keeps its look, and its tags aren't refreshed either.
    if (!deck->Deck)
        return;
    deck->LoadFromDeck(*deck->Deck);
    deck->backImage->SetEnabled(IsUnlocked());
    field->color = IsUnlocked() ? openColor : closedColor;
    lock->SetEnabled(!IsUnlocked());
    newOverlay->SetEnabled(IsUnlocked() && !Unlocks::IsSeen(*deck->Deck));
    for (const Ref<UITagObject>& tag : tags)
        tag->Refresh();
}

void UIUnlockEntry::OnPointerEnter(engine::PointerEvent&)
{
    // Refresh lights the overlay only for an open deck, so a locked one isn't marked as seen here.
    if (!newOverlay->IsEnabled())
        return;
    newOverlay->SetEnabled(false);
    Unlocks::MarkAsSeen(*deck->Deck);
}

void UIUnlockCollection::OnEnable()
{
    UIContainer::OnEnable();
    for (const Ref<UIUnlockEntry>& entry : entries)
        entry->Refresh();
}

void UIUnlockCollection::DelayedEnable()
{
    // A chosen element wins. If no deck is open, the pointer stays where it is.
    if (hoveredElementOnActivate) {
        UIContainer::DelayedEnable();
        return;
    }
    InputManager* input = InputManager::Instance();
    for (const Ref<UIUnlockEntry>& entry : entries)
        if (input && entry->IsUnlocked()) {
            input->MovePointerTo(&entry->Object());
            return;
        }
}

}  // namespace Scrumble
