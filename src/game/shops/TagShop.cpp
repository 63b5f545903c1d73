/*
 * Fills a pool with the unlocked Dog Tags that the player lacks, lays out offers from it, prices
 * them and moves a bought one to the collar. Start, reroll and upgrade all end in RefreshHand,
 * which rebuilds pool and row from scratch. DrawHand fills each slot either with a tag that suits
 * the run or through DrawCard, which picks a rarity first and then a tag. Whatever is drawn leaves
 * DrawPile, so it can't be offered twice. A drop ends in PutDown, which leads to BuyTag.
 */
#include "game/shops/TagShop.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "foundation/chance/WeightedItemExtensions.h"
#include "foundation/helpers/LowerCase.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/CardVisual.h"
#include "game/cards/TagHand.h"
#include "game/cards/UISortedCardVisual.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/ConstantsShopOdds.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/SharedVariables.h"
#include "game/interface/InputManager.h"
#include "game/run/Player.h"
#include "game/shops/CardShop.h"
#include "game/shops/Keywords.h"
#include "game/tags/DogTag.h"
#include "game/unlocks/Unlocks.h"

namespace Scrumble {

namespace Odds = Constants::ShopOdds;
using Tamsel::Rarity;

namespace {

constexpr int kOffers = 3, kTries = 20;

Player& ThePlayer()
{
    return *Scrumble::Instance().Player();
}

TagHand& Collar()
{
    return *ThePlayer().tagHolder;
}

bool SameWithoutCase(std::string_view a, std::string_view b)
{
    return Tamsel::LowerCase(a) == Tamsel::LowerCase(b);
}

}  // namespace

TagShop::TagShop() : shopUpgradeValue_(SharedVariables::Int("shopTier")) {}

// -- a visit

void TagShop::OnCreate()
{
    Shop::OnCreate();
    // The odds are looked up by this tier, so it is kept from 1 to kTiers; a shared value of 0
    // counts as 1.
    shopTierValue_ = std::clamp(int(shopUpgradeValue_), 1, Odds::kTiers);
    Listen(GameEvents::OnUpgradeShop, &TagShop::OnUpgradeShop);
}

void TagShop::StartTagShop()
{
    ShowSellPrices(true);
    // Listeners come before the offers, so a price modifier they add already counts when
    // RefreshHand writes the labels.
    Tamsel::Attempt("OpenTagShop", [&] { GameEvents::OpenTagShop.Invoke(this); });
    RefreshHand();
}

void TagShop::ReRollTagShop()
{
    Tamsel::Attempt("OnRerollShop", [&] { GameEvents::OnRerollShop.Invoke(this); });
    RefreshHand();
}

void TagShop::OnUpgradeShop(Ref<Shop> shop)
{
    // Other kinds of shop, and null, leave the pegboard as it is.
    if (dynamic_cast<CardShop*>(shop.Get()))
        UpgradeShop();
}

void TagShop::OnDestroy()
{
    ShowSellPrices(false);
}

void TagShop::ShowSellPrices(bool shown)
{
    // OnDestroy comes here too, so a missing player or collar has to be borne, which ThePlayer and
    // Collar can't do.
    const Player* player = Scrumble::Instance().Player();
    if (!player || !player->tagHolder)
        return;
    // Goes through a copy, as a listener of these events may change the collar and with it the
    // vector.
    for (const Ref<Card>& card : std::vector(player->tagHolder->cardsInHand)) {
        if (!card)
            continue;
        card->SelectEvent.Raise(*card, shown);
        card->AlertEvent.Raise(*card, shown);
        card->PointerExitEvent.Raise(*card);
    }
}

Task<void> TagShop::ShowSellPricesLater()
{
    co_await engine::Seconds(0.5f);
    ShowSellPrices(true);
}

// -- the pool

void TagShop::FillPool()
{
    std::set<std::string> ids;
    for (const DogTag* tag : Constants::GetAllOfType<DogTag>()) {
        if (tag->Rarity() == Rarity::Locked || !Unlocks::IsUnlocked(tag))
            continue;
        // The first tag with an ID wins; a second one is reported and left out, or it could be
        // offered beside its twin.
        if (!ids.insert(tag->ID()).second)
            Log::Error("Duplicate tag found for " + tag->ID(), Id());
        else
            DrawPile.push_back(CardData::ForTag(*tag));
    }
    // Tags the player holds leave the pool. One that isn't in it, such as a locked one, does no
    // harm, as TakeFromPool then just returns null.
    for (const CardDataPtr& held : ThePlayer().AllTags())
        TakeFromPool(held->BaseComponent());
}

CardDataPtr TagShop::TakeFromPool(std::string_view tag)
{
    const auto found = std::ranges::find(DrawPile, tag, [](const CardDataPtr& card) { return card->BaseComponent(); });
    if (found == DrawPile.end())
        return nullptr;
    // Kept before the erase, which drops the pool's own pointer and makes the iterator invalid.
    CardDataPtr record = *found;
    DrawPile.erase(found);
    return record;
}

CardDataPtr TagShop::FindWanted(const std::string& name) const
{
    for (const CardDataPtr& card : DrawPile)
        if (SameWithoutCase(card->BaseComponent(), name))
            return card;
    // Keywords come second, in a loop of their own, so a tag of that name wins even if one with
    // such a keyword stands before it in the pool.
    for (const CardDataPtr& card : DrawPile) {
        const auto* tag = Constants::GetComponent(card->BaseComponent());
        const auto isIt = [&](const std::string& keyword) { return SameWithoutCase(keyword, name); };
        if (tag && std::ranges::any_of(tag->keywords, isIt))
            return card;
    }
    Log::Warning("[TagShop] DrawSpecificTag could not find tag '" + name + "' in draw pile!", Id());
    return nullptr;
}

// -- the offers

void TagShop::RefreshHand()
{
    ClearDeck();
    // FillPool only appends, so ClearDeck has to come first. The prices are written last, once the
    // cards are there.
    FillPool();
    DrawHand();
    RefreshCostsVisuals();
}

void TagShop::DrawHand()
{
    const std::string& wanted = SharedVariables::Text("DebugMakeTagAppear");
    if (!wanted.empty())
        Log::Info("drawing debug tag :" + wanted, Id());
    // A tag found this way is the single offer. If none fits, the row is drawn as usual.
    const CardDataPtr only = wanted.empty() ? nullptr : FindWanted(wanted);
    if (only) {
        Log::Info("found debug tag :" + only->BaseComponent(), Id());
        Shop::DrawCard(TakeFromPool(only->BaseComponent()));
    } else {
        int relevantSlot = -1;
        CardDataPtr relevant;
        // About one visit in five looks for a fitting tag, and none does in PauperMode.
        if (Scrumble::Instance().RandomFloat(0, 1) <= SMART_SHOP_CHANCE && !ThePlayer().PauperMode)
            relevant = FindRelevant();
        if (relevant) {
            relevantSlot = Scrumble::Instance().RandomInt(0, kOffers);
            // Has to leave the pool before the loop: if its slot is 2, slots 0 and 1 are drawn
            // first and could take the same tag.
            TakeFromPool(relevant->BaseComponent());
        }
        for (int slot = 0; slot < kOffers; ++slot)
            slot == relevantSlot ? Shop::DrawCard(relevant) : DrawCard(-1);
    }
    for (const Ref<Card>& offer : cardsInHand) {
        // An offer's DogTag is switched off while it hangs here; it is only told that it has
        // appeared.
        EnableCardComponents<DogTag>(offer.Get(), false);
        if (auto* tag = offer->Object().Get<DogTag>())
            tag->OnAppearInShop();
    }
}

Card* TagShop::DrawCard(int drawIndex)
{
    if (!AttemptDraw())
        return nullptr;
    if (drawIndex != -1)
        return Shop::DrawCard(TakeFromPool(DrawPile[std::size_t(drawIndex)]->BaseComponent()));
    // A try fails when no tag is found or the tag is taken already. After kTries failures the
    // result is null and the row stays one offer shorter.
    for (int i = 0; i < kTries; ++i)
        if (const CardDataPtr tag = FindByRarity(); tag && !IsTaken(*tag))
            return Shop::DrawCard(TakeFromPool(tag->BaseComponent()));
    return nullptr;
}

bool TagShop::IsTaken(const CardData& tag) const
{
    const auto isSame = [&](const Ref<Card>& card) {
        return card && card->Data()->BaseComponent() == tag.BaseComponent();
    };
    return std::ranges::any_of(Collar().cardsInHand, isSame) || std::ranges::any_of(cardsInHand, isSame);
}

CardDataPtr TagShop::FindByRarity() const
{
    std::vector<Rarity> rarities{Rarity::Common, Rarity::Uncommon, Rarity::Rare, Rarity::Legendary};
    DogTag::GetAllRarities(rarities);
    // Rarities without a card in the pool go before the weights are made, so no chance is spent on
    // them. With only Common and Rare left there are two weights, and index 1 means Rare.
    std::erase_if(rarities, [this](Rarity rarity) {
        return std::ranges::none_of(DrawPile, [&](const CardDataPtr& card) { return card->Rarity() == rarity; });
    });
    if (rarities.empty())
        return nullptr;
    std::vector<float> weights;
    for (const Rarity rarity : rarities)
        weights.push_back(ThePlayer().PauperMode ? Odds::PauperRarityChance(rarity, shopTierValue_)
                                                 : Odds::RarityChancePerTier(rarity, shopTierValue_));
    const int chosen = std::max(Tamsel::WeightedItemExtensions::SelectItemByRarity(weights), 0);

    std::vector<CardDataPtr> tags;
    std::vector<CardComponentData> all;
    DogTag::GetTagsByRarity(rarities[std::size_t(chosen)], all);
    // Only tags still in the pool are kept, which leaves out those that are locked, held or drawn
    // already.
    for (const CardComponentData& tag : all)
        for (const CardDataPtr& card : DrawPile)
            if (card->BaseComponent() == tag.id)
                tags.push_back(card);
    if (tags.empty())
        return nullptr;
    // Within the chosen rarity each tag has the same weight.
    const std::vector<float> alike(tags.size(), 1);
    return tags[std::size_t(std::max(Tamsel::WeightedItemExtensions::SelectItemByRarity(alike), 0))];
}

// -- what suits the run

CardDataPtr TagShop::FindRelevant() const
{
    const std::string keyword = GetKeywordForPlayer();
    if (keyword.empty())
        return nullptr;
    Scrumble::Instance().Log("#" + keyword + " chosen as a relevant keyword for the player");
    const std::vector<const CardComponentData*> tags = GetDogTagsWithKeywords({keyword});
    if (tags.empty())
        return nullptr;
    // The keyword's tags may include some that aren't in the pool, so a random one is tried up to
    // kTries times. The tag found stays in the pool; DrawHand takes it out.
    for (int i = 0; i < kTries; ++i) {
        const std::string& id = Scrumble::Instance().RandomItem(tags)->id;
        const auto found =
            std::ranges::find(DrawPile, id, [](const CardDataPtr& card) { return card->BaseComponent(); });
        if (found != DrawPile.end())
            return *found;
    }
    return nullptr;
}

std::vector<const CardComponentData*> TagShop::GetDogTagsWithKeywords(const std::vector<std::string>& keywords)
{
    return Keywords::GetDogTagsWithKeywords(keywords);
}

std::string TagShop::GetKeywordForPlayer() const
{
    return Keywords::Choose(ThePlayer(), Collar().cardsInHand);
}

// -- prices

int TagShop::CalculateTagPrice(const Card& card) const
{
    int discount = 0;
    return CalculateTagPrice(card, discount);
}

int TagShop::CalculateTagPrice(const Card& card, int& discount) const
{
    const Rarity rarity = card.Data()->Rarity();
    const int base = rarity == Rarity::Legendary  ? 40
                     : rarity == Rarity::Rare     ? 30
                     : rarity == Rarity::Uncommon ? 20
                     : rarity == Rarity::Common   ? 10
                                                  : 0;
    int price = base;
    GetModifiedPrice(&card, price, discount);
    // The discount shown can't exceed the price itself. A Rare tag with modifiers of -35 comes to
    // -5, so it costs 0 and the discount reads -30; with 5 it costs 35 and the discount is 5.
    discount = std::clamp(discount, -base, 1000);
    return std::max(0, price);
}

// -- buying

/// From where it was let go, before the panel.
Task<void> TagShop::ShowWayToCollar(Ref<Card> tag, Vector3 from)
{
    co_await engine::EndOfFrame();  // its picture is there now, and not seen yet
    auto* picture = tag && tag->cardVisual ? tag->cardVisual->Object().Get<UISortedCardVisual>() : nullptr;
    if (!picture)
        co_return;
    picture->Object().SetPosition(from);
    picture->BeginDrag(*tag);
    // A shared_ptr calls its deleter even for a null pointer, so the drag ends when this coroutine
    // finishes or is dropped. If the player has picked up the tag meanwhile, the drag is theirs
    // and goes on.
    const std::shared_ptr<void> end(nullptr, [tag, picture = Ref(picture)](void*) {
        if (tag && picture && !tag->IsDragging())
            picture->EndDrag(*tag);
    });
    co_await engine::Seconds(0.6f);
}

bool TagShop::BuyTag(Card* card)
{
    TagHand& collar = Collar();
    // A sold card is disabled but still in the row, so it is turned away here. Only a lack of
    // money, below, gives the feedback of Refuse; having exactly the price is enough.
    if (!collar.HasRoom() || !InHand(card) || !card->IsEnabled())
        return false;
    const int price = CalculateTagPrice(*card);
    if (ThePlayer().Money() < price) {
        Refuse();
        return false;
    }
    const CardDataPtr record = card->Data();
    ThePlayer().Purchase(record, price, true);
    // The position is read before MarkAsSold, which moves the card back to its place.
    if (Card* hung = collar.AddCardToHand(record))
        Run(ShowWayToCollar(hung, card->Object().Position()));
    Purchases.push_back(record);
    MarkAsSold(*card, soldPrefab);
    ShowSellPricesLater();
    return true;
}

bool TagShop::PutDown(Card& card)
{
    const bool overBasket = cardDropZone && card.ReleasedDropZone() == cardDropZone.Get();
    // BuyTag is reached only if the tag was let go over the basket or the collar; elsewhere the
    // result is false and nothing is paid.
    return (overBasket || Collar().IsPointedAt()) && BuyTag(&card);
}

}  // namespace Scrumble
