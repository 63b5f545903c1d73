/*
 * Gives the passive effects on the collar a common life cycle and a set of helpers for choosing,
 * rewarding and changing cards and dogs. OnStart switches a tag on and lets it set up its
 * listeners through OnTagStart; HandleTagDestroy takes all of that back once, and acts_ tells the
 * two states apart. Between them, events lead to the helpers, which pick targets from yard, hand,
 * deck or collar and act on them. Work that ends later comes in two kinds: static helpers go on
 * without the tag, while EditInHand and AnswerLater hold it by Ref and ask whether it is there
 * before they act.
 */
#include "game/tags/DogTag.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <set>

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/TypeName.h"
#include "engine/objects/World.h"
#include "game/cards/CardVisual.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/ConstantsTags.h"
#include "game/catalogue/DeckAsset.h"
#include "game/catalogue/Table.h"
#include "game/common/Afterwards.h"
#include "game/rules/disciplines/Rock.h"
#include "game/run/GameManager.h"
#include "game/run/Player.h"
#include "game/shops/TagShop.h"
#include "game/unlocks/Unlocks.h"
#include "game/yard/overflow/DogOverflowingZone.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble {

using Tamsel::ListenerResponse;

namespace DogTags {
// Tags.def is read twice with a different TAG: here it declares one function for each class, in
// TagFamily it calls them. So both follow the same list and order.
#define TAG(Class) ComponentClass Class##_Class();
#include "game/tags/Tags.def"
#undef TAG
}  // namespace DogTags

ComponentFamily TagFamily()
{
    return ComponentFamily::Of<DogTag>({
#define TAG(Class) DogTags::Class##_Class(),
#include "game/tags/Tags.def"
#undef TAG
    });
}

namespace {
constexpr double kPause = 0.2;  // between cards of the deck that are shown one after the other
}

// -- who it is

const engine::JsonValue& DogTag::Row() const
{
    // Looked up once, under the name of the actual class, so renaming a class means renaming its
    // row. table_ keeps the table loaded, as row_ points into it and would dangle without it.
    if (!row_) {
        table_ = engine::Assets::LoadNow<Table>("tables/tags");
        row_ = &table_->values[engine::TypeName(*this)];
    }
    return *row_;
}

std::string DogTag::ID() const
{
    return Row()["id"].AsText();
}

std::string DogTag::IconAddress() const
{
    return Row()["icon"].AsText();
}

std::string DogTag::RarityShapeAddress() const
{
    return Constants::Tags::RarityShapeAddress(Rarity());
}

Tamsel::Rarity DogTag::Rarity() const
{
    const auto& rarities = Tamsel::Rarity::Defined();
    const auto found = rarities.find(Row()["rarity"].AsText());
    // A rarity that the table spells in an unknown way counts as Locked instead of failing.
    return found == rarities.end() ? Tamsel::Rarity::Locked : found->second;
}

std::vector<std::string> DogTag::Keywords() const
{
    std::vector<std::string> keywords;
    for (const engine::JsonValue& keyword : Row()["keywords"])
        keywords.push_back(keyword.AsText());
    return keywords;
}

bool DogTag::IsUnlocked() const
{
    const IUnlockableGroup* group = IUnlockableGroup::TryGetUnlockGroup(*this);
    // A tag that belongs to no unlock group is available from the start.
    return !group || group->IsUnlocked();
}

bool DogTag::IsSeen() const
{
    // Without a group there is nothing to discover, so such a tag counts as seen.
    return !IUnlockableGroup::TryGetUnlockGroup(*this) || IUnlockable::IsSeen();
}

void DogTag::GetTagsByRarity(Tamsel::Rarity rarity, std::vector<CardComponentData>& tags)
{
    std::ranges::copy_if(Constants::GetComponentsOfType<DogTag>(), std::back_inserter(tags),
                         [&](const CardComponentData& tag) { return tag.rarity == rarity; });
}

void DogTag::GetAllRarities(std::vector<Tamsel::Rarity>& rarities)
{
    // Keeps the order in which the rarities first turn up. What the caller had in the list already
    // isn't added again.
    for (const CardComponentData& tag : Constants::GetComponentsOfType<DogTag>())
        if (std::ranges::count(rarities, tag.rarity) == 0)
            rarities.push_back(tag.rarity);
}

std::string DogTag::DescriptionWith(std::string_view counterKey, int number) const
{
    return DescriptionWith(counterKey, std::to_string(number));
}

std::string DogTag::DescriptionWith(std::string_view counterKey, const std::string& word) const
{
    // The catalogue asks an example without a card, for the key of the text.
    if (!Object().Get<Card>())
        return DogTag::Description();
    return Instance().GetLocalisedString(DogTag::Description()) + "\n" +
           Instance().GetLocalisedString(counterKey, {word});
}

// -- its life on the collar

void DogTag::OnStart()
{
    // Set before OnTagStart, so that a tag that ends while it is still starting is cleaned up like
    // any other.
    acts_ = true;
    if (auto* card = Object().Get<Card>())
        card->tooltipRemainsOnSelect = true;
    OnTagStart();
}

void DogTag::HandleTagDestroy()
{
    // Only the first call after OnStart gets past here. OnDestroy calls this again for a tag that
    // has ended already, and also for one that was never switched on; neither may reach
    // OnTagDestroy.
    if (!std::exchange(acts_, false))
        return;
    // A tag that throws here must not keep the steps below from running, or its switches would
    // stay held and its listeners would go on answering.
    try {
        OnTagDestroy();
    } catch (...) {
        Log::CurrentException(engine::TypeName(*this) + ".OnTagDestroy", Id());
    }
    held_.Release();
    // Its card goes at the end of the frame; steps and events may still come before.
    UnlistenAll();
    SetEnabled(false);
}

void DogTag::DestroyTag()
{
    // isLeaving doubles as the guard: a second call while the card slides finds it set and starts
    // no second slide. It also marks the card for others that ask whether it is on its way out.
    if (!std::exchange(Object().Get<Card>()->isLeaving, true))
        SlideAway();
}

Task<> DogTag::SlideAway()
{
    // The wait, the slide and the second wait take half a second each, which makes the 1.5 s.
    // acts_ stays true all the while, so the tag still answers to events.
    co_await engine::RealMilliseconds(500);
    co_await engine::Tween::MoveX(Object(), Object().Position().x - 3, 0.5f).Finished();
    co_await engine::RealMilliseconds(500);
    FinishDestroyTag();
}

void DogTag::FinishDestroyTag()
{
    // Goes by the record of the card, so the card must still be there when this is called.
    Instance().Player()->tagHolder->RemoveTagFromDeck(Object().Get<Card>()->Data());
}

// -- whom it can choose from

PlayerCardsHand& DogTag::Hand()
{
    return *Instance().Player()->cardHolder;
}

Selection<Ref<YardEntity>> DogTag::DogsInSight()
{
    Selection<Ref<YardEntity>> dogs;
    // Goes through the active entities itself instead of asking Dogs(), which is narrower. One
    // with a successor has been replaced, and would be counted beside its replacement.
    for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
        if (IsDog(entity.Get()) && !entity->successor)
            dogs.push_back(entity);
    return dogs;
}

Selection<Ref<YardEntity>> DogTag::Rocks()
{
    Selection<Ref<YardEntity>> rocks;
    for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
        if (entity && !entity->IsDestroyed() && IsType<Rock>(entity.Get()))
            rocks.push_back(entity);
    return rocks;
}

Selection<Ref<Card>> DogTag::HandCards()
{
    const auto stays = [](const Card& card) { return !card.isLeaving; };
    // A card that is being discarded or sent off can still be in the hand's list. Choosing it
    // would spend an effect on a card that is about to go.
    return Selection<Ref<Card>>(Instance().Player()->Hand()).Where(stays);
}

Selection<Ref<Card>> DogTag::Collar()
{
    return Selection<Ref<Card>>(Instance().Player()->TagCards());
}

Selection<CardDataPtr> DogTag::TrainerCards()
{
    const auto deck = engine::Assets::LoadNow<DeckAsset>("Decks/Trainers");
    // If the deck can't be loaded the selection is empty, and GiveTrainerCard then returns false.
    return deck ? Selection<CardDataPtr>(deck->Cards().Items()) : Selection<CardDataPtr>();
}

bool DogTag::IsCombo() const
{
    const auto* card = Object().Get<Card>();
    // On its own card a tag finds its own id as the base component. As a power of a combo it sits
    // on a card whose base is another tag, so the two differ. Without a card it is no combo.
    return card && card->Data()->BaseComponent() != ID();
}

float DogTag::PlayLine()
{
    const auto* overflow = engine::World::Current().Find<DogOverflowingZone>();
    // One unit below the overflow zone, so a zone at height 4 gives 3. Without a zone the line is
    // at 0.
    return overflow ? overflow->Object().Position().y - 1 : 0;
}

// -- what it can do

void DogTag::Jangle(bool withSound)
{
    // An example from the catalogue has no card, and a card may have no visual; then nothing
    // shakes, and callers needn't check.
    if (const auto* card = Object().Get<Card>(); card && card->cardVisual)
        card->cardVisual->Jangle(withSound);
}

void DogTag::PayPoints(int amount)
{
    GameManager::Instance()->GivePoints(amount, Object().Position(), this);
}

void DogTag::PayMoney(int amount)
{
    GameManager::Instance()->GiveMoney(amount, Object().Position(), this);
}

void DogTag::GiveCard(const CardDataPtr& record, Vector3 from)
{
    // If the hand hands back no card there is nothing to place, so the position is only set on one
    // that exists.
    if (Card* card = Hand().AddCardToHand(record))
        card->appearAtPosition = from;
}

void DogTag::TakeToHand(YardEntity& dog)
{
    // The copy and the position are taken before the dog is destroyed. It is the copy that becomes
    // Fostered, not the dog's own record.
    const CardDataPtr record = dog.CreateCopy();
    record->AddBehaviour(Constants::Traits::Fostered);
    GiveCard(record, dog.Object().Position());
    YardEntity::DestroyYardEntity(&dog);
}

bool DogTag::GiveTrainerCard(std::string_view keyword, bool fostered)
{
    const Selection<CardDataPtr> cards = TrainerCards().With(keyword);
    if (cards.empty())
        return false;
    // The cards in the selection belong to the loaded deck asset. Adding Fostered to one of them
    // instead of to a copy would change it for each later use.
    const CardDataPtr record = cards.front()->Copy();
    if (fostered)
        record->AddBehaviour(Constants::Traits::Fostered);
    GiveCard(record);
    // True means that a card was found, not that the hand had room for it.
    return true;
}

void DogTag::ThrowThree(const CardData& record, float scatter)
{
    const Rect area = Instance().DropArea();
    // Fractions of the width of the drop area: with x = -5 and a width of 10 the cards aim at -4,
    // 0 and 4. The scatter is added afterwards, so it can carry an outer card past the edge if it
    // is larger than the margin of a tenth.
    for (const float across : {0.1f, 0.5f, 0.9f}) {
        const CardDataPtr copy = record.Copy();
        copy->AddBehaviour(Constants::Traits::Fleas);
        Vector3 end{area.x + across * area.width, area.y, 0};
        end.x += engine::Sparkle::RandomFloat(-scatter, scatter);
        end.y += engine::Sparkle::RandomFloat(-scatter, scatter);
        Pack::PlayTemporaryPackCard(copy, this, end, Object().Position());
    }
}

void DogTag::GiveTraitsInDeck(const CardDataPtr& record, std::vector<std::string> traits, std::function<void()> then)
{
    NonPlayerCardManager::Instance()->AddTraitToCardInDeckEffect(record, NonPlayerCardManager::DeckPosition(),
                                                                 NonPlayerCardManager::DeckRevealPositionFar(),
                                                                 std::move(traits), std::move(then));
}

// Both parameters are taken by value, since the coroutine goes on after its caller has returned
// and references would dangle.
Task<> DogTag::GiveTraitsInDeck(Selection<CardToBe> cards, std::vector<std::string> traits)
{
    constexpr float kRadius = 3, kArc = 60;  // degrees
    // The arc is split among the gaps between the cards: five cards get steps of 15 degrees and
    // stand at -30, -15, 0, 15 and 30. A single card has no gap, which would divide by zero, so it
    // stands at 0, right on the reveal position.
    const float step = cards.size() > 1 ? kArc / float(cards.size() - 1) : 0;
    const float first = cards.size() > 1 ? -kArc / 2 : 0;
    std::vector<PromisePtr> promises;
    // The promises are made before the first wait, so the changes are on record from the moment of
    // the call, though the player sees them later.
    for (const CardDataPtr& record : cards)
        promises.push_back(Promise::ToChange(record, [traits](CardData& changed) { changed.AddBehaviour(traits); }));
    co_await GameEvents::GameplaySeconds(kPause);
    NonPlayerCardManager::OneByOne(
        std::move(promises), kPause, [traits, step, angle = first](const CardDataPtr& record) mutable {
            // Uses the current angle and moves on to the next; the lambda is mutable to keep it
            // between calls. At 30 degrees the card ends about 0.4 to the right of the reveal
            // position and 1.5 below it.
            const float radians = std::exchange(angle, angle + step) * engine::kRadians;
            const Vector3 end = NonPlayerCardManager::DeckRevealPositionFar() +
                                Vector3{kRadius * (1 - std::cos(radians)), -kRadius * std::sin(radians), 0};
            NonPlayerCardManager::Instance()->AddTraitToCardInDeckEffect(record, NonPlayerCardManager::DeckPosition(),
                                                                         end, traits);
        });
}

void DogTag::RemoveTraitInDeck(const CardDataPtr& record, const std::string& trait)
{
    NonPlayerCardManager::Instance()->RemoveTraitToCardInDeckEffect(
        record, NonPlayerCardManager::DeckPosition(), NonPlayerCardManager::DeckRevealPositionFar(), trait);
}

void DogTag::PromoteDeckDogsWithDelay()
{
    std::set<int> promoted;
    for (const Ref<Card>& card : HandCards().Dogs().Sized(Constants::ACE_SIZE, Constants::QUEEN_SIZE)) {
        // Remembers the dogs promoted in the hand, because the deck can list the same ones. The
        // insert in the loop below fails for those ids, so no dog gets promoted twice.
        promoted.insert(card->ID());
        NonPlayerCardManager::Instance()->ModifyCardDataInHand(card, [](CardData& dog) { dog.Promote(); });
    }
    std::vector<PromisePtr> promises;
    for (const CardDataPtr& record : Deck().Dogs().Sized(Constants::ACE_SIZE, Constants::QUEEN_SIZE))
        if (promoted.insert(record->IDName()).second)
            promises.push_back(Promise::ToChange(record, [](CardData& dog) { dog.Promote(Constants::QUEEN_SIZE); }));
    // The hand was changed without a limit, but here the default limit of PromoteInDeck holds: a
    // Queen in the deck stays a Queen. Each record is checked again when its turn comes.
    NonPlayerCardManager::OneByOne(std::move(promises), 0.1, [](const CardDataPtr& dog) { PromoteInDeck(dog); });
}

void DogTag::PromoteInDeck(const CardDataPtr& record, int largest)
{
    // It may have left since it was chosen, as a Fostered one does when it is played.
    if (!IsDog(record.get()) || record->Size() >= largest ||
        std::ranges::count(Instance().Player()->Deck(), record) == 0)
        return;
    // Only whether the lookup succeeds matters; the record it finds isn't used.
    if (CardDataPtr here; !Hand().TryFindCardData(record->IDName(), here)) {
        record->Promote(largest);  // it is just flying to the yard, and mustn't be held up
        return;
    }
    NonPlayerCardManager::Instance()->PromoteCardInDeckEffect(record, NonPlayerCardManager::DeckPosition(),
                                                              NonPlayerCardManager::DeckRevealPositionFar(), largest);
}

void DogTag::PromoteAfterwards(const std::vector<Ref<YardEntity>>& dogs, int size, bool jangles)
{
    AnswerLater([this, dogs, size, jangles] {
        for (const Ref<YardEntity>& dog : dogs) {
            // Between the event and this answer a dog may have been replaced by another entity, so
            // the one that stands for it now is promoted. One that is merging is left to its
            // merge.
            YardEntity* latest = dog ? dog->Latest() : nullptr;
            // Size 0 means the next size up and sets no limit. With a given size of 5, a dog that
            // is 5 or larger by now is skipped, or it could shrink or be promoted for nothing.
            if (!latest || latest->isMerging || (size > 0 && latest->Size() >= size))
                continue;
            // Promote gives null if nothing came of it, as for a King, and then the tag stays
            // still.
            if (Promote(*latest, size) && jangles)
                Jangle();
        }
    });
}

void DogTag::EditInHand(Card& card, std::function<void(CardData&)> edit, std::function<void()> then)
{
    // Both callbacks ask twice: the Ref tells whether the object still exists, and acts_ whether
    // the tag has ended while its object waits for the end of the frame. The card's own move goes
    // on either way, only without the change.
    NonPlayerCardManager::Instance()->ModifyCardDataInHand(
        &card,
        [self = Ref(this), edit = std::move(edit)](CardData& record) {
            if (self && self->acts_)
                edit(record);
        },
        [self = Ref(this), then = std::move(then)] {
            if (self && self->acts_ && then)
                then();
        });
}

void DogTag::GrantCards(const std::vector<CardDataPtr>& records)
{
    // The callback captures nothing of the tag, so the cards still arrive after it has left.
    NonPlayerCardManager::Instance()->BringOneByOne(records, Pile::Draw, kPause, [](const CardDataPtr& record) {
        NonPlayerCardManager::Instance()->CenterAndAddToDeck(record, {}, false, 0.5f);
    });
}

bool DogTag::IsPlayedByHand(const Spawning::SpawnEventBase& spawn)
{
    return spawn.Origin == Ref<IEventOrigin>(Instance().Player());
}

void DogTag::AnswerLater(std::function<void()> answer)
{
    // Holds a Ref because the answer often captures a plain pointer to the tag, which must not be
    // used once it is gone. Unlike EditInHand it doesn't ask for acts_, so a tag that was sold in
    // this very moment still answers.
    Afterwards::Do([self = Ref(this), answer = std::move(answer)] {
        if (self)
            answer();
    });
}

void DogTag::Inherit(std::string trait)
{
    Keep(GameEvents::OnMerge.AddListener([this, trait](const MergeEventPtr& merge) {
        Dog* dog = merge->ResultingDog();
        // A merge can end without a dog, and the parents may lack the trait. Both are ruled out
        // before the jangle, so that the tag never shakes for nothing.
        if (!dog || merge->Parents().With(trait).empty())
            return;
        Jangle();
        dog->AddTrait(trait);
    }));
}

void DogTag::SpreadByMerging(int size, std::string trait)
{
    Keep(GameEvents::OnMerge.AddListener([this, size, trait](const MergeEventPtr& merge) {
        if (merge->Parents().Sized(size).empty())
            return;
        Jangle();
        auto candidates = Dogs().Where(
            [&](const YardEntity& dog) { return !dog.HasTrait(trait) || !dog.HasTrait(Constants::Traits::Fleas); });
        // The new dog counts twice.
        const auto results = merge->Results();
        // The results are added without the filter above. With three other candidates and a new
        // dog that passed the filter too, the list has five entries, and the new dog is drawn two
        // times in five.
        candidates.insert(candidates.end(), results.begin(), results.end());
        if (const Ref<YardEntity> dog = candidates.Random())
            dog->AddTrait(trait);
    }));
}

void DogTag::GiveEvery(std::function<bool(const ICardEntity&)> suits, std::vector<std::string> traits)
{
    GiveTraits(Dogs().Where(suits), traits);
    // Comes last because it moves both arguments away, which GiveTraits still needs.
    GiveNewOnes(std::move(suits), std::move(traits));
}

void DogTag::GiveNewOnes(std::function<bool(const ICardEntity&)> suits, std::vector<std::string> traits)
{
    // Changes the record before the dog is made from it, so the dog arrives with the traits. IsDog
    // is asked first, so suits only ever gets to see dogs here. Both listeners capture their own
    // copies, as they outlive this call.
    Keep(GameEvents::AddListener<Spawning::PreSpawnEvent>([this, suits, traits](Spawning::PreSpawnEvent& spawn) {
        if (IsDog(spawn.CardData.get()) && suits(*spawn.CardData)) {
            Jangle();
            spawn.CardData->AddBehaviour(traits);
        }
        // Lets the other listeners have their turn; this one only adds to the card and doesn't
        // claim the event.
        return ListenerResponse::Continue;
    }));
    Keep(GameEvents::OnMerge.AddListener([this, suits, traits](const MergeEventPtr& merge) {
        // A merged dog is judged by what it has become, not by its parents. This is why a merge
        // can give the traits even if neither parent suited.
        GiveTraits(merge->Results().Dogs().Where(suits), traits);
    }));
}

void DogTag::GiveTraits(const Selection<Ref<YardEntity>>& dogs, const std::vector<std::string>& traits)
{
    for (const Ref<YardEntity>& dog : dogs) {
        // Once for each dog, however many traits it gets, and not at all if the selection is
        // empty.
        Jangle();
        for (const std::string& trait : traits)
            dog->AddTrait(trait);
    }
}

std::string DogTag::RandomNewTrait(const ICardEntity& entity, const std::vector<std::string>& traits)
{
    std::vector<std::string> missing;
    for (const std::string& trait : traits)
        if (!entity.HasTrait(trait))
            missing.push_back(trait);
    return Instance().RandomItem(missing);
}

const DogTag* DogTag::RandomTag(const std::function<bool(const DogTag&)>& fits)
{
    // Collects the ids that are out of the question: tags that are away for now, those on the
    // collar and those that an open tag shop shows. The draw is then made among the rest, so a tag
    // that is taken never uses up a try.
    std::set<std::string> taken;
    for (const CardDataPtr& away : Instance().Player()->absentTags)
        taken.insert(away->BaseComponent());
    std::vector<Ref<Card>> cards = Collar();
    if (const TagShop* shop = GameEvents::ActiveTagShop())  // or the player could buy the same one beside it
        cards.insert(cards.end(), shop->cardsInHand.begin(), shop->cardsInHand.end());
    for (const Ref<Card>& card : cards)
        if (card)
            taken.insert(card->Data()->BaseComponent());
    return Instance().RandomItem(
        Constants::FindAllOfType<DogTag>([&](const DogTag& tag) { return fits(tag) && !taken.contains(tag.ID()); }));
}

void DogTag::GiveTag(const IComponentID& tag)
{
    TagHand& collar = *Instance().Player()->tagHolder;
    // On a full collar nothing happens and the caller isn't told; GiveRandomTag asks for room
    // itself, so that it can report it.
    if (collar.HasRoom())
        collar.AddCardToHand(CardData::ForTag(tag));
}

bool DogTag::GiveRandomTag(const std::function<bool(const DogTag&)>& fits)
{
    // Room comes first: on a full collar no tag is drawn at all, so the run's chance isn't used
    // for a tag that couldn't be given.
    const DogTag* tag = Instance().Player()->tagHolder->HasRoom() ? RandomTag(fits) : nullptr;
    if (tag)
        GiveTag(*tag);
    return tag != nullptr;
}

}  // namespace Scrumble
