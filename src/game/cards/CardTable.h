#pragma once

#include <memory>

#include "game/Engine.h"

namespace Scrumble {

class CardDropZone;
class CardVisual;
class DeckVisuals;
class KennelVisual;
class NonPlayerCardManager;
class PlayerCardsHand;
class TagHand;

/// What the gameplay screen has of cards.
struct CardTable {
    Ref<CardDropZone> playZone;  ///< letting go of a card here plays it
    Ref<KennelVisual> kennel;
    Ref<DeckVisuals> deck;
    Ref<TagHand> tags;
    Ref<PlayerCardsHand> hand;
    Ref<NonPlayerCardManager> mover;
};

/// Adds all of it to a frame of 1920 x 1080, from back to front.
CardTable AddCardTable(SceneObject& frame);

// For rows of cards elsewhere.

/// A slot with a card that is dragged, or pressed to pick it. Its name decides the sounds of the card.
std::shared_ptr<Template> CardSlotTemplate(std::string name);
/// The same with another picture, such as one with a price on it.
std::shared_ptr<Template> CardSlotTemplate(std::string name, std::shared_ptr<Template> visual);
/// The picture of a card. With `appearOnCard` it begins on its card, else wherever its row lets cards come from.
std::shared_ptr<Template> CardVisualTemplate(bool appearOnCard);
/// What that is made with, to add something to it.
void BuildCardVisual(SceneObject& root, bool appearOnCard);
/// The same around a picture of a class of its own, which is on the object already.
void BuildCardVisual(SceneObject& root, CardVisual& visual);

/// A place of the world in the units of such a frame, counted from its upper left corner.
constexpr Vector2 OnFrame(Vector2 world)
{
    constexpr float kUnitsPerWorld = 1080 / 11.06f;
    return {960 + world.x * kUnitsPerWorld, 540 - world.y * kUnitsPerWorld};
}

/// A slot of the collar, with a picture and a size of its own. A tag that is hung there can be heard.
std::shared_ptr<Template> CardSlotTemplate(std::string name, std::shared_ptr<Template> visual, Vector2 size);

}  // namespace Scrumble
