/*
 * Writes a challenge's remaining cards, never below zero, into two texts each late frame and shows
 * at most one, depending on the card's state.
 */
#include "game/rules/ChallengeCount.h"

#include <algorithm>
#include <string>

#include "engine/interface/Graphic.h"
#include "game/cards/Card.h"
#include "game/rules/Challenge.h"

namespace Scrumble {

void ChallengeCount::VisualiseCard(Card& card)
{
    card_ = &card;
    challenge_ = card.Object().Get<Challenge>();
    // Without a challenge on the card the whole object is switched off.
    Object().SetActive(bool(challenge_));
}

void ChallengeCount::OnLateFrame(float)
{
    if (!card_ || !challenge_)
        return;
    const std::string left = std::to_string(std::max(challenge_->CardsLeft(), 0));
    onCard->SetText(left);
    onMini->SetText(left);
    onCard->SetEnabled(card_->isRevealed && !card_->miniState);
    onMini->SetEnabled(card_->miniState);
}

}  // namespace Scrumble
