/*
 * Offers the player a random tag and a generated dog, and closes as soon as one is taken.
 * Initialise fills the row; each reward becomes a card through the shop's own machinery and is
 * then given its tap handler. The handler passes the reward to the collar or the deck, and Take
 * ends the popup with a sound. The deck of tags and the slot templates have to be set before that,
 * which the builder at the end does.
 */
#include "game/shops/RewardPopup.h"

#include <algorithm>

#include "audio/AudioPlayHelper.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/objects/World.h"
#include "foundation/helpers/ListExtensions.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/CardTable.h"
#include "game/cards/CardTap.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/Build.h"
#include "game/run/Player.h"
#include "game/screens/ShopPanel.h"
#include "game/shops/ChoicePaper.h"
#include "game/tags/DogTag.h"

namespace Scrumble {

using engine::Sparkle;
using Tamsel::Attempt;

namespace {
// Given to the offered cards, the layer of their pictures and the highlight data; the three have
// to agree.
constexpr char kHighlight[] = "RewardHand";
constexpr int kTagsOnCollar = 5;

/// Instead of the picture of a card.
void HangOnPegboard(Card& card)
{
    const auto* tag = card.Object().Get<DogTag>();
    if (!tag)
        return;
    card.instantiateVisual = false;
    // The pictures hang on the slot, the card's parent, and not on the card itself.
    SceneObject& slot = *card.Object().Parent();
    Build::Picture(slot, "reward/pegboard", {0, 0, 196, 276});
    SceneObject& hook = Build::Box(slot, "Tag", Build::Area::Around({98, 147}, {}));
    hook.SetLocalAngle(-4);
    constexpr float kScale = 1.6f;
    // The shape goes first and the icon second, at the same spot and scale, so that the icon lies
    // on top.
    Build::Picture(hook, tag->RarityShapeAddress(), Vector2{}, kScale);
    Build::Picture(hook, tag->IconAddress(), Vector2{}, kScale);
}
}  // namespace

void RewardPopup::Initialise()
{
    Shop::Initialise();
    RedrawHand();
}

void RewardPopup::RedrawHand()
{
    // Starts from an empty row, so that drawing again replaces the offers instead of adding to
    // them.
    ClearDeck();
    std::vector<const CardComponentData*> tags;
    if (DogTags)
        for (const CardDataPtr& card : DogTags->Cards().Items())
            if (const CardComponentData* tag = Constants::GetComponent(card->BaseComponent()))
                tags.push_back(tag);
    // The draw needs at least one tag. An offer whose card couldn't be made gets no handler.
    if (!tags.empty())
        if (Card* card = Offer(CardData::ForTag(*Tamsel::ListExtensions::Random(tags)), true))
            Listen(CardTap::On(*card), &RewardPopup::SelectTag);
    if (const CardDataPtr dog = GenerateDogReward())
        if (Card* card = Offer(dog, false))
            Listen(CardTap::On(*card), &RewardPopup::SelectDog);
}

CardDataPtr RewardPopup::GenerateDogReward()
{
    const Player& player = *Scrumble::Instance().Player();
    // Without a holder for the player's cards no dog is offered, and RedrawHand skips that part.
    if (!player.cardHolder)
        return nullptr;
    // Starting at the ace gives an empty deck a valid size too.
    int largest = Constants::ACE_SIZE;
    for (const CardDataPtr& card : player.Deck())
        largest = std::max(largest, card->Size());
    using namespace Constants::Traits;
    // Trades size for traits. If the largest dog is a 7, case 0 gives another 7 with one good
    // trait, case 1 draws its size from the range between ace and 7 and adds two, and the rest
    // give a plain 8.
    switch (Sparkle::RandomInt(0, 3)) {
        case 0:
            return CardData::ForDog(largest, GetRandomUniqueBehaviours(1, Good));
        case 1:
            // With nothing above an ace there is no range to draw from, so this case falls through
            // to the plain, larger dog.
            if (largest > Constants::ACE_SIZE) {
                const int size = Sparkle::RandomInt(Constants::ACE_SIZE, largest);
                return CardData::ForDog(size, GetRandomUniqueBehaviours(2, Good));
            }
            [[fallthrough]];
        default:
            // The king is the limit: a deck that already has one is offered another king.
            return CardData::ForDog(std::min(largest + 1, Constants::KING_SIZE));
    }
}

Card* RewardPopup::Offer(const CardDataPtr& reward, bool useTag)
{
    DrawPile.push_back(reward);
    // CreateCard takes its slot from the slotTemplate field, so the field is swapped for the one
    // call. It is put back before the result is checked, so that a failure can't leave the tag's
    // slot for the next dog.
    const Ref<Template> dogSlot = slotTemplate;
    if (useTag && tagSlotTemplate)
        slotTemplate = tagSlotTemplate;
    Card* card = CreateCard(reward);
    slotTemplate = dogSlot;
    if (!card)
        return nullptr;
    if (useTag)
        HangOnPegboard(*card);
    cardsInHand.emplace_back(card);
    card->isRevealed = true;
    card->SetHighlightIDs({kHighlight});
    card->OverrideSorting(true, "DogWash", 0);
    ChoicePaper::Explain(*card);
    // Comes after the card has been set up and added to cardsInHand, so listeners meet it
    // complete.
    Attempt("OnCardDrawn", [&] { GameEvents::OnCardDrawn({Ref<Card>(card), Ref<HorizontalCardHolder>(this)}); });
    return card;
}

void RewardPopup::SelectTag(Card& card)
{
    TagHand* collar = Scrumble::Instance().Player()->tagHolder.Get();
    // With no collar, or with five tags on it already, the tap does nothing: the popup stays open
    // and the dog can still be chosen.
    if (!collar || collar->HandCount() >= kTagsOnCollar)
        return;
    try {
        collar->AddCardToHand(card.Data());
    } catch (const std::exception& error) {
        Log::Warning(std::string("A tag could not be taken: ") + error.what(), Id());
    }
    Take(card);
}

void RewardPopup::SelectDog(Card& card)
{
    // The position is read while the card still lies in the row, so that the dog sets out from
    // where it was tapped.
    if (NonPlayerCardManager* mover = NonPlayerCardManager::Instance())
        mover->ShowCardAndAddToDeck(card.Data(), card.Object().Position());
    Take(card);
}

void RewardPopup::SelectMoney(Card& card)
{
    if (NonPlayerCardManager* mover = NonPlayerCardManager::Instance())
        mover->PlayTemporaryCard(card.Data());
    Take(card);
}

void RewardPopup::Take(Card& card)
{
    // Played before closing, because the sound needs the place of the card.
    Sonwick::AudioPlayHelper::Play("ui_card_acquire_random", card.Object().Position());
    CloseShop();
}

void RewardPopup::EnterHighlight(UIHighlight::HighlightData& data)
{
    Shop::EnterHighlight(data);
    // Added to what the base class has collected, so that the offers, which carry this ID, count
    // as highlighted too.
    data.highlightedComponents.insert(kHighlight);
}

// -- its panel

void BuildRewardPopup(SceneObject& root)
{
    SceneObject& frame = AddShopPanel(root, "reward");
    ChoicePaper::Add(frame, "sign_yellow", 440, "ui.reward.title");
    // They begin at the corners of the paper.
    constexpr float kCorner = 26, kLine = 110, kHalfLong = 135, kHalfHigh = 44;
    // The two are mirrored about x 1034: the left centre is 506 + 26 + 135 = 667, the right 1562 -
    // 26 - 135 = 1401.
    Build::Picture(frame, "reward/bunting_left", Vector2{506 + kCorner + kHalfLong, kLine + kHalfHigh});
    Build::Picture(frame, "reward/bunting_right", Vector2{1562 - kCorner - kHalfLong, kLine + kHalfHigh});

    auto& popup = ChoicePaper::AddRow(frame, 480).Add<RewardPopup>();
    popup.slotTemplate = ChoicePaper::CardSlot().get();
    popup.tagSlotTemplate = CardSlotTemplate("TagShopSlot").get();
    popup.visualCardsHandler = ChoicePaper::AddPictures(frame, kHighlight).Get<VisualCardsHandler>();
    // The source of the tag offers. Without it RedrawHand offers just a dog.
    popup.DogTags = engine::Assets::LoadNow<DeckAsset>("Decks/RewardTags");
    root.Get<ShopPanel>()->shopComponent = &popup;
}

}  // namespace Scrumble
