#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "game/Engine.h"

namespace Scrumble {

class Card;

/// The paper of a popup in which the player chooses a card. The words below stand in for tooltips.
namespace ChoicePaper {

/// With a sign on top, and a field for the cards.
SceneObject& Add(SceneObject& frame, std::string_view sign, float signWidth, std::string title);
/// Where the cards lie, so many canvas units from the middle of one to the next. In there they are larger than in the
/// hand. Their pictures belong below `AddPictures`.
SceneObject& AddRow(SceneObject& frame, float distance);
SceneObject& AddPictures(SceneObject& frame, std::string overlay);

/// For the cards there: a touched one doesn't grow over its words.
std::shared_ptr<Template> CardSlot();

/// Writes below a card what it is called and what it does.
void Explain(const Card& card);
/// Once it is taken, its words go too.
void HideWords(const Card& card);

}  // namespace ChoicePaper
}  // namespace Scrumble
