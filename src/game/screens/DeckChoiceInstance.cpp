/*
 * Fills one slot with a deck and passes what the player does there on to the panel. LoadFromDeck
 * has to come first: it stores the deck that the tooltip texts read, and fetches the button that
 * OnMove works with. A click or a step with a controller ends in the panel, which holds the
 * choice; the slot only knows which deck it shows.
 */
#include "game/screens/DeckChoiceInstance.h"

#include "engine/objects/SceneObject.h"
#include "foundation/helpers/ObjectExtensions.h"
#include "game/interface/InputManager.h"
#include "game/interface/UIButton.h"
#include "game/screens/DeckChoicePanel.h"
#include "game/unlocks/IDeck.h"

namespace Scrumble {

void DeckChoiceInstance::LoadFromDeck(IDeck& deck)
{
    Deck = &deck;
    if (iconImage)
        iconImage->sprite = deck.Icon();
    if (backImage)
        backImage->sprite = deck.Backing();
    // Switched on or off at each load, so loading the same deck again after an unlock takes the
    // lock away.
    if (lockedIcon) {
        lockedIcon->sprite = lockedSpriteBasic;
        lockedIcon->SetEnabled(!deck.IsUnlocked());
    }
    uiButton = Object().Get<UIButton>();
}

void DeckChoiceInstance::Select()
{
    if (Panel)
        Panel->SetTargetDeck(*this, true);
}

void DeckChoiceInstance::SetVisibility(bool visible)
{
    if (canvasGroup)
        Tamsel::ObjectExtensions::EnableGroup(*canvasGroup, visible);
}

engine::RectTransform* DeckChoiceInstance::UITransform() const
{
    return Object().Rect();
}

void DeckChoiceInstance::SetComponentID(const IComponentID* componentID)
{
    // The catalogue gives its decks away read-only; a slot doesn't change them either.
    if (const auto* deck = dynamic_cast<const IDeck*>(componentID))
        LoadFromDeck(const_cast<IDeck&>(*deck));
}

bool DeckChoiceInstance::TooltipEnabled() const
{
    // Only a locked deck has something to explain.
    return Deck && !Deck->IsUnlocked();
}

std::string DeckChoiceInstance::Title() const
{
    return Deck ? Deck->Title() : std::string();
}

std::string DeckChoiceInstance::Description() const
{
    return Deck ? Deck->Description() : std::string();
}

void DeckChoiceInstance::OnPointerEnter(engine::PointerEvent&)
{
    if (!ignoreTooltips)
        InputManager::onUIElementHover.Enter(this);
}

void DeckChoiceInstance::OnPointerExit(engine::PointerEvent&)
{
    if (!ignoreTooltips)
        InputManager::onUIElementHover.Exit(this);
}

SceneObject* DeckChoiceInstance::OnMove(engine::MoveDirection direction)
{
    using engine::MoveDirection;
    // UpdateTargetDeckVisuals gives Explicit to the slot of the chosen deck alone, so a move from
    // another slot doesn't change the choice.
    if (!Panel || uiButton->navigation != engine::Selectable::Navigation::Explicit)
        return nullptr;
    if (direction == MoveDirection::Down)
        return &Panel->playButton->Object();
    // Left gives -1 and Right 1; what is left gives 0, at which the panel does nothing.
    Panel->IncrementTargetDeck(direction == MoveDirection::Left ? -1 : direction == MoveDirection::Right ? 1 : 0);
    return InputManager::Instance()->Focus();  // the panel has put it on the deck that it shows now
}

}  // namespace Scrumble
