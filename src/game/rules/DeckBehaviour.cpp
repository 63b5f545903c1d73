/*
 * Gives the deck rules their registry, their name and a few helpers. `decks.def` is read twice
 * with a different CLASS each time, first to declare the factories and then to call them. The
 * helpers reach the run through ThePlayer, which needs a player to exist.
 */
#include "game/rules/DeckBehaviour.h"

#include "engine/base/Random.h"
#include "engine/base/TypeName.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"

namespace Scrumble {

#define CLASS(Class) ComponentClass Class##_Class();
#include "game/rules/decks.def"
#undef CLASS

ComponentFamily DeckBehaviourFamily()
{
#define CLASS(Class) Class##_Class(),
    return ComponentFamily::Of<DeckBehaviour>({
#include "game/rules/decks.def"
    });
#undef CLASS
}

std::string DeckBehaviour::Filename() const
{
    return engine::TypeName(typeid(*this));
}

Player& DeckBehaviour::ThePlayer()
{
    return *Instance().Player();
}

void DeckBehaviour::OnWin()
{
    if (startingDeck)
        startingDeck->OnWin(ThePlayer().targetDifficulty);
}

void DeckBehaviour::Suggest(const std::vector<std::string>& keywords)
{
    ThePlayer().AddKeywords(keywords);
}

// Each draw is independent, so several dogs can get the same trait. The list must not be empty,
// since an entry is read for each dog.
void DeckBehaviour::GiveTraits(const std::vector<std::string>& traits)
{
    for (const CardDataPtr& card : deck->Cards().Items())
        if (Constants::PrefabToSize(card->BaseDogPrefab()) > 0)
            card->AddBehaviour(traits[std::size_t(engine::Sparkle::RandomInt(0, int(traits.size())))]);
}

}  // namespace Scrumble
