/*
 * Runs a challenge from its start to the request for the next one. ChallengeManager calls
 * StartChallenge, which shrinks the card, listens for played cards and enters the card's data as
 * the player's active challenge. CountCard then counts each card and lets OnCardPlayed decide;
 * when none are left, the default runs OnTargetReached and End. OnDestroy clears up and, unless
 * the match is being aborted, asks the manager for a new challenge.
 */
#include "game/rules/Challenge.h"

#include "engine/base/TypeName.h"
#include "foundation/chance/Identifier.h"
#include "foundation/helpers/LowerCase.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/Tooltips.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/rules/ChallengeManager.h"
#include "game/run/CardToBe.h"
#include "game/run/Player.h"

namespace Scrumble {

// challenges.def is read twice: here each entry declares a function, and in ChallengeFamily each
// becomes a call to it.
#define CLASS(Class) ComponentClass Class##_Class();
#include "game/rules/challenges.def"
#undef CLASS

ComponentFamily ChallengeFamily()
{
#define CLASS(Class) Class##_Class(),
    return ComponentFamily::Of<NonDogEntity>({
#include "game/rules/challenges.def"
    });
#undef CLASS
}

// -- how it explains itself

std::string Challenge::ID() const
{
    // typeid of the object gives the derived class, so each class gets its own id without
    // overriding this.
    return Tamsel::LowerCase(engine::TypeName(typeid(*this)));
}

std::string Challenge::Description() const
{
    return Instance().GetLocalisedString(NonDogEntity::Description(), {std::to_string(CardsLeft())});
}

Color Challenge::TooltipBackgroundColour() const
{
    return Constants::GetColour("global/challenge_d_purple");
}

Color Challenge::TooltipTextColour() const
{
    return Constants::GetColour("global/challenge_l_purple");
}

SpritePtr Challenge::TooltipInner() const
{
    return Tooltips::GetSprite("tooltip_inner");
}

SpritePtr Challenge::TooltipOuter() const
{
    return Tooltips::GetSprite("tooltip_outer");
}

// -- its life

void Challenge::OnCreate()
{
    NonDogEntity::OnCreate();
    if (auto* card = Object().Get<Card>())
        card->tooltipRemainsOnSelect = true;
}

void Challenge::PlayCard()
{
    const Card* card = Object().Get<Card>();
    if (ChallengeManager* manager = ChallengeManager::Instance(); manager && card)
        manager->PlayChallenge(card->Data());
}

void Challenge::StartChallenge()
{
    thisCard = Object().Get<Card>();
    if (!thisCard)
        return;
    thisCard->SetToMiniState(true);
    thisCard->FlipCard(true);
    NonPlayerCardManager::KeepInView(*thisCard);
    Listen(GameEvents::OnCardPlayed, &Challenge::CountCard);
    // A copy that comes later must not be taken for this one.
    thisCard->Data()->SetIDName(Tamsel::Identifier::RandomInt());
    Instance().Player()->SetActiveChallenge(thisCard->Data());
    OnChallengeStart();
}

void Challenge::CountCard(Ref<Card> card)
{
    // End only takes effect at the end of the frame, so another card may still be played before
    // that; it must not reach the target a second time.
    if (IsDestroyed() || !card)
        return;
    ++CardCounter;
    OnCardPlayed(*card);
}

void Challenge::OnCardPlayed(Card& card)
{
    // CardCounter already includes this card: with a target of 5, the fifth makes 5 - 5 = 0 and
    // ends it.
    if (CardsLeft() > 0)
        return;
    OnTargetReached(card);
    End();
}

void Challenge::OnDestroy()
{
    NonDogEntity::OnDestroy();
    // Copies that never began must not bring a new challenge when they go.
    if (!HasStarted())
        return;
    OnChallengeDestroy();
    held_.Release();
    Player* player = Instance().Player();
    // Another challenge may have taken the slot meanwhile, and then keeps it.
    if (player && player->ActiveChallenge() == EntityData())
        player->SetActiveChallenge(nullptr);
    if (NonPlayerCardManager* mover = NonPlayerCardManager::Instance())
        mover->DestroyTemporaryCard(thisCard.Get());
    // Not when it ends with the match.
    ChallengeManager* manager = ChallengeManager::Instance();
    if (manager && !manager->IsDestroyed() && !GameEvents::AbortGameplayToken().IsCancelled())
        manager->PlayRandomChallenge();
}

// -- what several do

void Challenge::TurnSmallestDog(Card& lastCard, const CardDataPtr& look)
{
    NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
    CardDataPtr smallest;
    int smallestSize = 0;
    for (const CardToBe& card : CardToBe::InDeck()) {
        // A Fostered one leaves the deck when it is played.
        if (card->IDMatches(*lastCard.Data()) && card->HasTrait(Constants::Traits::Fostered))
            continue;
        const int size = Constants::PrefabToSize(card->BaseDogPrefab());
        // Negative sizes are passed over, and of equal ones the first stays: 3, -1, 1, 1 picks the
        // third card.
        if (size >= 0 && (!smallest || size < smallestSize)) {
            smallest = card;
            smallestSize = size;
        }
    }
    if (smallest && mover)
        mover->ConvertToCardDeckEffect(smallest, NonPlayerCardManager::DeckPosition(),
                                       NonPlayerCardManager::DeckRevealPositionFar(), look);
}

}  // namespace Scrumble
