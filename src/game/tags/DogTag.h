#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/tweens/Tween.h"
#include "foundation/chance/Rarity.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentFamily.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/ICardComponent.h"
#include "game/catalogue/ITooltipItem.h"
#include "game/catalogue/Memory.h"
#include "game/catalogue/Selection.h"
#include "game/catalogue/Switch.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/UIHighlight.h"
#include "game/run/CardToBe.h"
#include "game/run/ISnapshotTarget.h"
#include "game/unlocks/IUnlockable.h"
#include "game/yard/Dog.h"
#include "game/yard/DogTimers.h"
#include "game/yard/MergeEvent.h"
#include "game/yard/MergeGrants.h"
#include "game/yard/Spawning.h"

namespace engine {
class JsonValue;
}

namespace Scrumble {

class CardComponentData;
struct Table;

/// A passive effect that hangs on the collar. A tag says in `OnTagStart` what it reacts to, and then does it. Who it is
/// (id, rarity, keywords, icon, texts) stands beside the name of its class in assets/words/tags.json.
///
/// What it listens to, holds and runs ends with it. Every effect that the player can see jangles.
class DogTag : public engine::Component,
               public virtual ITooltipItem,
               public ITooltipSpriteAddress,
               public ITooltipColours,
               public ICardComponentKeywords,
               public Tamsel::IRarityItem,
               public virtual IUnlockable,
               public UIHighlight::IHighlightTags,
               public ISnapshotTarget,
               public Tamsel::IEventOrigin {
public:
    bool IsBeingSold = false;

    using Component::Listen;

    /// Ends it: its card leaves the collar.
    void HandleTagDestroy();

    /// A shop offers it, for which it isn't switched on.
    virtual void OnAppearInShop() {}

    // Both add to the list, in the order of the registry.
    static void GetTagsByRarity(Tamsel::Rarity rarity, std::vector<CardComponentData>& tags);
    /// Each once.
    static void GetAllRarities(std::vector<Tamsel::Rarity>& rarities);

    std::string ID() const override;
    std::string IconAddress() const;
    std::string RarityShapeAddress() const;
    Tamsel::Rarity Rarity() const override;
    std::vector<std::string> Keywords() const override;
    std::string UnlockID() const override { return "dogtag." + CompactID(*this); }
    bool IsUnlocked() const override;
    bool IsSeen() const override;
    std::string Title() const override { return UnlockID() + ".title"; }
    std::string Description() const override { return UnlockID() + ".description"; }
    float TooltipWidth() const override { return 310; }
    std::string SpriteAddress() const override { return IconAddress(); }
    Color TooltipBackgroundColour() const override { return Constants::RarityToColour(Rarity()); }
    Color TooltipTextColour() const override { return Constants::GetColour("global/black"); }
    Color TooltipBorderColour() const override { return Color::Clear(); }
    std::vector<std::string> HighlightIDs() const override { return {UIHighlight::Tags}; }

protected:
    // -- what a tag says of itself

    /// It hangs on the collar now, and knows again what it saved in `Remember`.
    virtual void OnTagStart() {}
    /// It leaves; its card is still there. Comes once for each `OnTagStart`, so never for what a shop offers.
    virtual void OnTagDestroy() {}

    // -- what it hears

    /// A posted event, found by what the method takes. Named ones: `Listen(GameEvents::OnMerge, &AcesHigh::OnMerge)`.
    template <class C, class R, class Param>
    void Listen(R (C::*method)(Param))
    {
        Keep(GameEvents::AddListener(static_cast<C*>(this), method));
    }
    /// A card drawn into the player's hand, not one dealt in a shop.
    template <class C>
    void ListenToDraws(void (C::*method)(Card&))
    {
        Keep(GameEvents::OnCardDrawn.AddListener([self = static_cast<C*>(this), method](const auto& drawn) {
            if (drawn.first && drawn.second.Get() == &Hand())
                (self->*method)(*drawn.first);
        }));
    }
    /// In this frame, but when all others have answered to the event. `answer` may hold the tag: it is asked only while
    /// that is there, as it still is when it is sold in that moment.
    void AnswerLater(std::function<void()> answer);
    /// Whether the player threw it himself.
    static bool IsPlayedByHand(const Spawning::SpawnEventBase& spawn);

    // -- what holds as long as it hangs here

    void Hold(Switch& other) { held_.Hold(other); }
    /// For what is no switch: how to take it back.
    void AtEnd(std::function<void()> undo) { held_.AtEnd(std::move(undo)); }
    /// Every dog that suits has these traits: those in the yard, those that come, and those made by merging, but not
    /// whoever is promoted to what suits.
    void GiveEvery(std::function<bool(const ICardEntity&)> suits, std::vector<std::string> traits);
    /// The same without those who are in the yard already.
    void GiveNewOnes(std::function<bool(const ICardEntity&)> suits, std::vector<std::string> traits);
    /// Merging passes the trait on, from either parent.
    void Inherit(std::string trait);
    /// Merging a dog of this size gives the trait to any dog of the yard, most likely to the new one.
    void SpreadByMerging(int size, std::string trait);

    // -- whom it can choose from

    static Selection<Ref<YardEntity>> Dogs() { return YardEntity::Dogs(); }
    /// Without the Rocks that Squint takes for dogs.
    static Selection<Ref<YardEntity>> BornDogs() { return Dogs().Where(IsBornDog); }
    static bool IsBornDog(const YardEntity& entity) { return dynamic_cast<const Dog*>(&entity) != nullptr; }
    /// With those that merge or were taken in this very frame, for whoever only counts or copies them.
    static Selection<Ref<YardEntity>> DogsInSight();
    static Selection<Ref<YardEntity>> Rocks();  ///< of the yard, and whatever else counts as one
    static Selection<Ref<Card>> HandCards();    ///< but for those that fly off already
    static Selection<Ref<Card>> Collar();       ///< the tags, this one included
    // The cards of the run, as other effects make them.
    static Selection<CardToBe> Deck() { return CardToBe::InDeck(); }
    static Selection<CardToBe> DrawAndDiscard() { return CardToBe::InPiles(); }
    /// One of each kind that the pet shop sells. Never give them themselves, but copies.
    static Selection<CardDataPtr> TrainerCards();
    /// It is a power of Gnarly Combo, on that tag's card.
    bool IsCombo() const;
    /// Dogs above it, a little below the overflow, neither float nor fetch.
    static float PlayLine();

    // -- what it can do

    /// Shakes its card: this happened because of it. Some only nudge it, without a sound.
    void Jangle(bool withSound = true);
    // Both fly from its card.
    void PayPoints(int amount);
    void PayMoney(int amount);

    /// Into the player's hand, from this tag or from another place. A hand that is full discards it.
    void GiveCard(const CardDataPtr& record) { GiveCard(record, Object().Position()); }
    static void GiveCard(const CardDataPtr& record, Vector3 from);
    /// The dog goes back to the hand, to be played once more.
    void TakeToHand(YardEntity& dog);
    /// Three copies of the card fly from this tag into the yard, spread over its width, and have Fleas. Each may miss
    /// its place by up to `scatter`. It is the tag that brings them, not a pack.
    void ThrowThree(const CardData& record, float scatter = 0);
    /// Changes a card of the hand beside it, and puts it back. Nothing happens once the tag has left. The edit only
    /// changes the record, for a save tries it on a copy; what else happens is for `then`.
    void EditInHand(Card& card, std::function<void(CardData&)> edit, std::function<void()> then = {});
    /// A copy of the trainer card with this keyword ("Leish", "Cheese", "Shampoo"), into the hand. Fostered ones are
    /// for one time only. False if there is none.
    bool GiveTrainerCard(std::string_view keyword, bool fostered);
    /// One card after the other is shown and put into the draw pile. Goes on after the tag has left.
    static void GrantCards(const std::vector<CardDataPtr>& records);

    /// To the next size or the given one. Null for a King.
    YardEntity* Promote(YardEntity& dog, int size = 0) { return Spawning::PromoteYardEntity(&dog, this, size); }
    /// The same when all others have answered: whoever is gone or merging by then, or as large already, is left out. It
    /// can jangle for each of them.
    void PromoteAfterwards(const std::vector<Ref<YardEntity>>& dogs, int size = 0, bool jangles = false);
    /// Shows how a card of the deck gets traits. `then` is called once it has them. Goes on after the tag has left.
    static void GiveTraitsInDeck(const CardDataPtr& record, std::vector<std::string> traits,
                                 std::function<void()> then = {});
    /// The same for several cards, one after the other, spread like a hand of cards.
    static Task<> GiveTraitsInDeck(Selection<CardToBe> cards, std::vector<std::string> traits);
    static void RemoveTraitInDeck(const CardDataPtr& record, const std::string& trait);
    /// Shows how a card of the deck gets one size larger. Only who says so makes Kings in the deck.
    static void PromoteInDeck(const CardDataPtr& record, int largest = Constants::QUEEN_SIZE);
    /// Shows how the dogs of hand and deck get one size larger. Goes on after the tag has left.
    static void PromoteDeckDogsWithDelay();

    /// One of the traits that it doesn't have yet, by the run's own chance; empty if it has them all.
    static std::string RandomNewTrait(const ICardEntity& entity, const std::vector<std::string>& traits);

    /// One that the player doesn't have; null if none fits.
    static const DogTag* RandomTag(const std::function<bool(const DogTag&)>& fits);
    /// Not a sixth one.
    static void GiveTag(const IComponentID& tag);
    /// False if there is no room, or none fits.
    static bool GiveRandomTag(const std::function<bool(const DogTag&)>& fits);

    /// It is used up: slides away, and is gone for good 1.5 s later. Until then it still acts.
    void DestroyTag();
    /// At once.
    void FinishDestroyTag();

    /// Its description, and below it a text with a number or a word.
    std::string DescriptionWith(std::string_view counterKey, const std::string& word) const;
    std::string DescriptionWith(std::string_view counterKey, int number) const;

    static PlayerCardsHand& Hand();

private:
    void OnStart() final;
    void OnDestroy() final { HandleTagDestroy(); }
    void GiveTraits(const Selection<Ref<YardEntity>>& dogs, const std::vector<std::string>& traits);
    Task<> SlideAway();
    const engine::JsonValue& Row() const;

    mutable std::shared_ptr<const Table> table_;
    mutable const engine::JsonValue* row_ = nullptr;  ///< in there
    bool acts_ = false;
    Holdings held_;
};

/// All of them, for the registry.
ComponentFamily TagFamily();

}  // namespace Scrumble

/// Stands below each tag.
#define DEFINE_TAG(Class) DEFINE_CLASS(Class)
