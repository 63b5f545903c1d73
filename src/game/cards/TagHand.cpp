/*
 * Runs the row of tags: it adds, removes, sells and swaps them and keeps the pointer on a sensible
 * one. A sale, from the label or from PutDown, goes through SellCard, then RemoveTagFromDeck,
 * which takes the tag out of the deck and passes its card to RemoveCardFromHand. The money comes
 * last. A card marked isLeaving no longer counts in Staying and HasRoom, even while it is still in
 * cardsInHand.
 */
#include "game/cards/TagHand.h"

#include <algorithm>
#include <array>

#include "audio/AudioPlayHelper.h"
#include "audio/scene/AudioPlayer.h"
#include "engine/base/Log.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ConstantsShopOdds.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/InputManager.h"
#include "game/run/GameManager.h"
#include "game/screens/widgets/PlayerMoney.h"
#include "game/shops/ShopSpendTracker.h"
#include "game/tags/DogTag.h"
#include "game/unlocks/Achievements.h"

namespace Scrumble {

using Sonwick::AudioPlayHelper;

Card* TagHand::DrawCard(int drawIndex)
{
    Card* card = HorizontalCardHolder::DrawCard(drawIndex);
    EnableAllCardComponents(card, true);
    return card;
}

Card* TagHand::DrawCard(CardDataPtr cardToAdd)
{
    if (!cardToAdd)
        return nullptr;
    // Done before the base class makes the card from this data.
    cardToAdd->RemoveBehaviour("Tag");
    Card* card = HorizontalCardHolder::DrawCard(std::move(cardToAdd));
    EnableAllCardComponents(card, true);
    if (const DogTag* tag = GetCardComponent<DogTag>(card))
        Scrumble::Instance().LogFrom(*this, "Added " + tag->ID() + " to the collar");
    return card;
}

Card* TagHand::AddCardToHand(CardDataPtr cardData)
{
    // The sound is read from the prototype of the slot, so a slot without an AudioPlayer or asset
    // is added in silence.
    if (slotTemplate)
        if (const auto* acquired = engine::World::Current().Prototype(*slotTemplate).Get<Sonwick::AudioPlayer>())
            if (acquired->Asset)
                AudioPlayHelper::Play(acquired->Asset.Get(), Object().Position());
    Card* card = HorizontalCardHolder::AddCardToHand(std::move(cardData));

    // Collected afresh from the whole hand after the base class has added the card, so tags that
    // have left drop out and the new one counts for the achievement.
    tagComponents.clear();
    for (const Ref<Card>& other : cardsInHand)
        if (DogTag* tag = GetCardComponent<DogTag>(other.Get()))
            tagComponents.emplace_back(tag);
    const auto holds = [this](const char* id) {
        return std::ranges::any_of(tagComponents, [id](const Ref<DogTag>& tag) { return tag && tag->ID() == id; });
    };
    if (std::ranges::all_of(std::array{"Bouncy Castle", "Jupiter", "Chase Tail", "Roll Over"}, holds))
        Achievements::Unlock(Achievements::ACH_HAVE_FUN);

    EnableCardComponents<DogTag>(card, true);
    return card;
}

void TagHand::RemoveCardFromHand(Card* cardToRemove)
{
    // The tags are told while their card is still in the hand, before the base class takes it out.
    if (cardToRemove)
        for (DogTag* tag : cardToRemove->Object().GetAll<DogTag>())
            tag->HandleTagDestroy();
    InputManager* input = InputManager::Instance();
    const bool hadFocus = cardToRemove && input && input->Focus() == &cardToRemove->Object();
    // Without the focus, place is the old count, which the test below can never pass. With it,
    // removing place 1 of 3 leaves 2 cards, and the pointer goes to the one now at 1; removing the
    // last, place 2, moves nothing.
    const int place = hadFocus ? cardToRemove->ParentIndex() : HandCount();
    HorizontalCardHolder::RemoveCardFromHand(cardToRemove);
    if (place < HandCount())
        input->MovePointerTo(cardsInHand[std::size_t(place)].Get());  // the next one moves up
}

void TagHand::RemoveTagFromDeck(CardDataPtr cardData, bool)
{
    // While the run is being left, the deck of tags is empty already.
    if (!cardData || !BaseDeckAsset || GameEvents::AbortGameplayToken().IsCancelled())
        return;
    const int id = cardData->IDName();
    std::vector<CardDataPtr>& deck = BaseDeckAsset->Cards().Items();
    // Searched from the back, so of several cards with the same id the last one goes.
    const auto found =
        std::find_if(deck.rbegin(), deck.rend(), [id](const CardDataPtr& card) { return card->IDName() == id; });
    if (found == deck.rend()) {
        Log::Error("tried to remove " + std::to_string(id) + " from the deck but that specific card couldn't be found!",
                   Id());
        return;
    }
    // The base of a reverse iterator lies one behind its element, hence the step: for a match at
    // index 1, found.base() is at 2 and next(found).base() at 1.
    deck.erase(std::next(found).base());

    const auto held = std::find_if(cardsInHand.rbegin(), cardsInHand.rend(),
                                   [id](const Ref<Card>& card) { return card && card->ID() == id; });
    // The deck entry is gone by now, even if no card in the hand matches.
    if (held == cardsInHand.rend()) {
        Log::Error(
            "OOPS somehow we have asked to remove a card that exists in the player's deck but not in the "
            "hand,draw,or discard pile!",
            Id());
        return;
    }
    RemoveCardFromHand(held->Get());
    Log::Info(std::to_string(id) + " removed from hand", Id());
}

void TagHand::SellCard(Card& card)
{
    // Record, place and price are taken while the tag is still in the collar; the money needs them
    // after it has been removed.
    const CardDataPtr record = card.Data();
    const Vector3 position = card.Object().Position();
    const int amount = Constants::ShopOdds::Costs::GetSellValue(*record);
    // Set before the removal, so the tag can already tell a sale from another loss when
    // HandleTagDestroy is called.
    if (DogTag* tag = GetCardComponent<DogTag>(&card))
        tag->IsBeingSold = true;
    // With a handSize of 5 and 5 tags, Staying gives 4 from here on and HasRoom is true.
    card.isLeaving = true;  // and makes room for what it gives
    AudioPlayHelper::Play("sfx_tag_sell_random", position);
    RemoveTagFromDeck(record);
    // Only now, or a tag that changes what is earned would change its own price, too.
    if (GameManager* game = GameManager::Instance())
        game->GiveMoney(amount, position);
}

bool TagHand::PutDown(Card& card)
{
    IUIElement* below = InputManager::onUIElementHover.ActiveTarget.Get();
    // The money display takes tags only in a shop, the spend tracker wherever it is hovered. An
    // unset drop zone matches nothing, and false means that the card was not sold.
    const bool overMoney = dynamic_cast<ShopSpendTracker*>(below) ||
                           (dynamic_cast<PlayerMoney*>(below) && GameManager::Instance()->InShop());
    if (!overMoney && !(cardDropZone && card.releasedDropZone == cardDropZone))
        return false;
    SellCard(card);
    RebuildLayout();
    return true;
}

bool TagHand::IsPointedAt() const
{
    const InputManager* input = InputManager::Instance();
    return input && collar && collar->Rect()->WorldBounds().Contains(input->WorldPosition());
}

std::vector<Ref<Card>> TagHand::Staying() const
{
    std::vector<Ref<Card>> tags = cardsInHand;
    std::erase_if(tags, [](const Ref<Card>& tag) { return !tag || tag->isLeaving; });
    return tags;
}

void TagHand::Swap(int index)
{
    HorizontalCardHolder::Swap(index);
    AudioPlayHelper::Play("sfx_tag_swap_random", Object().Position(), this);
}

bool TagHand::SetAsInputTarget()
{
    InputManager* input = InputManager::Instance();
    if (!input || cardsInHand.empty() || InputManager::DragOnSelectCard())  // which keeps the cursor
        return false;
    const auto hasFocus = [input](const Ref<Card>& card) { return input->IsInputTarget(card.Get()); };
    // If one of the tags has the pointer already, it is not moved to the first one.
    if (std::ranges::any_of(cardsInHand, hasFocus))
        ResetCardHolder();
    else if (cardsInHand.front())
        input->MovePointerTo(&cardsInHand.front()->Object());
    return true;
}

void TagHand::ResetCardHolder()
{
    // Called only by SetAsInputTarget, which has checked that the instance exists.
    InputManager::Instance()->FocusFront();
}

}  // namespace Scrumble
