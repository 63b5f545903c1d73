/*
 * Plays long random matches to find states that the tests of single tags don't reach. A Tester
 * does one thing after the other: Act() plays like a person, while Stir() sets off events without
 * waiting for their end. The first test leaves and continues the run between parts and looks for
 * locks left behind and for a game that is stuck. The second saves in the midst of things, lets
 * the run come to rest, then continues from the save and compares the Belongings of both. Numbers
 * come from the seed of the row, so that a failing row can be played again.
 */
#include <fmt/format.h>
#include <fmt/ranges.h>

#include <cstdlib>
#include <set>

#include "engine/base/Random.h"
#include "engine/interface/Selectable.h"
#include "game/CardCheck.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/ShopType.h"
#include "game/effects/ParticleManager.h"
#include "game/interface/InputManager.h"
#include "game/rules/Challenge.h"
#include "game/rules/Discipline.h"
#include "game/shops/CardShop.h"
#include "game/shops/DeckPeekHand.h"
#include "game/shops/DeckPeekManager.h"
#include "game/shops/DisciplinePopup.h"
#include "game/shops/DogWash.h"
#include "game/shops/RewardPopup.h"
#include "game/shops/TagShop.h"
#include "game/tags/DogTag.h"
#include "game/yard/YardTest.h"

using namespace Scrumble;

namespace {

/// Somebody who tries out everything. What he does depends on the seed of the match alone.
class Tester {
public:
    explicit Tester(TestMatch& match) : match_(match) {}

    std::string names;  ///< of all tags he had
    // HangTags() never picks these, and Stir() sells those that came another way.
    std::set<std::string> avoided;

    void HangTags(int count)
    {
        const std::vector<CardComponentData>& tags = Constants::GetComponentsOfType<DogTag>();
        // A tag that is avoided or already held is drawn again. So there must be at least as many
        // other tags as asked for, or the loop doesn't end.
        while (Collar().HandCount() < count) {
            const CardComponentData& tag = Any(tags);
            const auto isSame = [&](const Ref<Card>& card) { return tag.Equals(*card->Data()); };
            if (avoided.contains(tag.id) || std::ranges::any_of(Collar().cardsInHand, isSame))
                continue;
            names += tag.id + ", ";
            Collar().AddCardToHand(CardData::ForTag(tag));
        }
    }
    void SellTag()
    {
        if (Collar().HandCount() > 0)
            Collar().SellCard(*Any(Collar().cardsInHand));
    }
    /// One thing after the other. False once the run is over.
    bool Act(double seconds = 0.7)
    {
        if (Instance().GameOver())
            return false;
        // The order matters: a choice of cards comes before an open shop, and both before play.
        // The upper bound of RandomInt is excluded, so in three of four cases he picks a card,
        // otherwise he gives it up.
        if (MustChooseCard())
            ChooseCard(engine::Sparkle::RandomInt(0, 4) != 0);
        else if (Shop* shop = GameEvents::ActiveShop.Current().Get())
            Use(*shop);
        else if (!Instance().IsPaused() && !match_.player().Hand().empty())
            Play();
        // Time passes even if there was nothing to do, for instance in a pause. Otherwise the game
        // could never get out of it.
        match_.Advance(seconds);
        return true;
    }
    /// Lets happen what tags answer to, without waiting for what comes of it.
    void Stir()
    {
        using engine::Sparkle;
        PlayerCardsHand& hand = *match_.player().cardHolder;
        const std::string trait = Any(Constants::Traits::AllBehaviourKeys());
        // In a pause it is always 9, which leads to Act() below. Otherwise 0 and 1 sell, 2 hangs
        // tags, 3 shuffles, 4 and 5 spawn twins, 6 to 8 draw a card and 9 acts. A draw that isn't
        // possible also ends in Act().
        const int kind = Instance().IsPaused() ? 9 : Sparkle::RandomInt(0, 10);
        // Shops sell them, too.
        for (const Ref<Card>& card : std::vector(Collar().cardsInHand))
            if (avoided.contains(card->Data()->BaseComponent()))
                Collar().SellCard(*card);
        if (kind < 2) {
            SellTag();
        } else if (kind == 2) {
            HangTags(5);
        } else if (kind == 3) {
            hand.AwaitDeckShuffle();
        } else if (kind < 6) {
            const int size = Sparkle::RandomInt(1, 9);
            YardEntity* twins[2] = {};
            // Twins of the same size and trait are ready to merge. The distance of the pointer
            // from the start of the array is 0 or 1, which places them at -0.5 and 0.5.
            for (YardEntity*& twin : twins)
                twin = Spawning::SpawnEntity(CardData::ForDog(size, {trait}), Vector3{&twin - twins - 0.5f, 0, 0});
            // Spawning may give nothing, and a merge needs both.
            if (twins[0] && twins[1])
                MergeManager::Instance()->RegisterMergeCandidate(twins[0], twins[1], {});
        } else if (kind < 9 && !hand.DrawPile.empty() && !hand.HandIsFull()) {
            // The trait has to be on the card before it is drawn, so that tags which answer to the
            // draw see it.
            hand.DrawPile.front()->AddBehaviour(trait);
            hand.DrawCard(0);
        } else {
            Act(0);
        }
    }
    /// Room for more.
    static void ClearYard()
    {
        // Challenges stay, as they belong to the run and not to the crowd of dogs.
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
            if (entity && !dynamic_cast<Challenge*>(entity.Get()))
                entity->Object().Destroy();
    }
    static bool MustChooseCard() { return DeckPeekManager::IsCutting() || DeckPeekManager::IsPromoting(); }
    /// For scissors or a ribbon; or he gives it up.
    static void ChooseCard(bool any)
    {
        // The panel is used without a check, so ask MustChooseCard() first, as both callers do.
        auto& panel = *UIPanel::GetPanel<DeckPeekManager>();
        const std::vector<Ref<Card>>& cards = panel.drawPeekHand->Hand();
        if (!panel.exitButton->IsInteractable())
            return;  // he has chosen
        if (any && !cards.empty())
            panel.Pick(*Any(cards));
        else
            panel.SetActive(false);
    }
    /// Whether he could throw a card since the last time.
    bool HasPlayed() { return std::exchange(hasPlayed_, false); }

private:
    TagHand& Collar() const { return *match_.player().tagHolder; }
    template <class T>
    static const T& Any(const std::vector<T>& list)
    {
        // The list must not be empty. The upper bound is excluded: a list of three gives 0, 1 or
        // 2.
        return list[std::size_t(engine::Sparkle::RandomInt(0, int(list.size())))];
    }

    void Play()
    {
        // Set before the choice below, so opening a shop or trading tags counts as well. What it
        // proves is that the game let him act.
        hasPlayed_ = true;
        // Three of the twelve numbers do something else, the other nine throw a card.
        switch (engine::Sparkle::RandomInt(0, 12)) {
            case 0:
                match_.manager().LoadShop(ShopType(engine::Sparkle::RandomInt(0, 4)));
                return;
            case 1:
                SellTag();
                return;
            case 2:
                HangTags(5);
                return;
            default:
                break;
        }
        Card& card = *match_.player().Hand()[0];
        // The trait goes onto the card's own data and stays with it, so a card thrown often
        // collects them. Four is where this stops.
        if (card.Data()->Behaviours().size() < 4)
            card.Data()->AddBehaviour(Any(Constants::Traits::AllBehaviourKeys()));
        NonPlayerCardManager::Instance()->AutoPlayFromHand(&card, nullptr, 0.2f);
    }
    void Use(Shop& shop)
    {
        // An empty shop is left whenever it allows that, a stocked one in one of four cases.
        // Returning here also keeps an empty list from Any() below.
        if (shop.HandCount() == 0 || engine::Sparkle::RandomInt(0, 4) == 0) {
            if (shop.AllowCloseShop())
                Shop::CloseShop();
            return;
        }
        const Ref<Card> card = Any(shop.cardsInHand);
        if (auto* disciplines = dynamic_cast<DisciplinePopup*>(&shop)) {
            disciplines->SelectCardIndex(0);
        } else if (auto* reward = dynamic_cast<RewardPopup*>(&shop)) {
            card->Object().Get<DogTag>() ? reward->SelectTag(*card) : reward->SelectDog(*card);
        } else if (auto* tub = dynamic_cast<DogWash*>(&shop)) {
            // Stands in for dragging a card into the tub: the pointer enters the field first, then
            // the drag ends. The order counts, as the end of the drag needs to know where the
            // pointer is.
            InputManager::onUIElementHover.Enter(tub->playerCardSelection.Get());
            card->EndDragEvent(*card, true);
        } else if (auto* pets = dynamic_cast<CardShop*>(&shop)) {
            // Keeps him from running dry, so that buying goes on through a long match.
            match_.player().AddMoney(20);
            pets->BuyCard(card.Get());
            // The pet shop may come without a tag shop, or its pegboard may be empty by now.
            if (TagShop* tags = pets->TagShop(); tags && tags->HandCount() > 0)
                tags->BuyTag(Any(tags->cardsInHand).Get());
            pets->ReRollShop();
        }
    }

    TestMatch& match_;
    bool hasPlayed_ = false;
};

/// From TAG_FIRST_ROW on, as many as TAG_ROWS says.
template <class Play>
void PlayRows(int usual, Play play)
{
    const char* first = std::getenv("TAG_FIRST_ROW");
    const char* wanted = std::getenv("TAG_ROWS");
    const int from = first ? std::atoi(first) : 0;
    // With TAG_FIRST_ROW=7 and TAG_ROWS=3 these are rows 7, 8 and 9. The first failure ends the
    // loop, so that its messages are the last ones.
    for (int row = from; row < from + (wanted ? std::atoi(wanted) : usual) && !testing::Test::HasFailure(); ++row)
        play(row);
}

/// What stays with the player, whatever he plays next.
struct Belongings {
    std::string money;
    int merges;  ///< of which each pays
    std::vector<std::string> tags, cards;

    // Traits and cards are sorted, because a continued run may hold them in another order. Tags
    // aren't, as their order changes what they do.
    explicit Belongings(const Player& player)
        : money(fmt::format("${}, {} goals", player.Money(), player.TotalGoalsFinished())),
          merges(player.TotalDogsMerged())
    {
        for (const CardDataPtr& tag : player.AllTags())
            tags.push_back(tag->BaseComponent());
        for (const CardDataPtr& card : player.Deck()) {
            std::vector<std::string> traits = card->Behaviours();
            std::ranges::sort(traits);
            cards.push_back(fmt::format("{}:{}", card->BaseDogPrefab(), fmt::join(traits, ",")));
        }
        std::ranges::sort(cards);
    }
};

}  // namespace

/// Random rows of five tags, while every card of the hand is thrown into the yard with one more trait, tags come and
/// go, shops are visited, and the run is left and continued. TAG_ROWS=200 plays as many rows; the first lines of a
/// failure name the tags.
TEST(TagSoak, NoRowOfTagsBreaksTheGame)
{
    PlayRows(2, [](int row) {
        // The row alone sets the match up. Row 0 has seed 100, no effects and 60 frames a second,
        // row 1 has seed 101, effects and only 15. So the two usual rows already differ in both.
        TestMatch match({.items = true,
                         .difficulty = IDeck::Difficulty::Hard,
                         .seed = 100 + row,
                         .effects = row % 2 == 1,
                         .frame = row % 3 == 1 ? 1.0 / 15 : 1.0 / 60});
        Tester tester(match);
        const auto name = [&] { return "row " + std::to_string(row) + ": " + tester.names; };
        tester.HangTags(5);
        bool goesOn = true;
        // Up to three parts of thirty acts, each followed by leaving and continuing. A run that is
        // over, or can't be continued, ends the loop.
        for (int part = 0; part < 3 && goesOn; ++part) {
            for (int i = 0; i < 30 && goesOn; ++i)
                goesOn = tester.Act();
            // HasPlayed() clears its mark when read, so each part has to show anew that the game
            // still lets him play.
            EXPECT_TRUE(tester.HasPlayed() || !goesOn) << "nothing can be played any more, " << name();
            match.Leave();
            EXPECT_EQ(Locks(), 0) << name();
            goesOn = goesOn && match.Continue();
        }
        if (testing::Test::HasFailure())
            ADD_FAILURE() << name();
    });
}

/// At any moment, a run that is left and continued has what it would have had, and each card lies in one place.
TEST(TagSoak, NothingIsLostOrDoubled)
{
    PlayRows(1, [](int row) {
        // The match doesn't start by itself, because the deck is chosen below: each row takes the
        // next one and begins again after the last.
        TestMatch match({.starts = false,
                         .items = true,
                         .difficulty = IDeck::Difficulty::Hard,
                         .seed = 100 + row,
                         .effects = row % 2 == 1});
        const std::vector<DeckAssetPtr>& decks = Decks::All();
        match.manager().SetDifficulty(IDeck::Difficulty::Hard);
        const DeckAsset& deck = *decks[std::size_t(row) % decks.size()];
        match.manager().NewMatchWithDeck(deck);
        Player& player = match.player();
        ASSERT_TRUE(match.WaitFor([&] { return player.IsActive(); }));
        Tester tester(match);
        // A continued run may differ by these: they give a card each time they start, forget who was played last, or
        // bring any trainer, perhaps a leash.
        tester.avoided = {"Best For Last", "Hidden Pill", "Long Leash", "Prescription", "Thinks It's People"};
        // Looks after each frame, so a card that is doubled or missing for a single frame is
        // caught as well.
        CardCheck cards;
        const auto frame = [&] {
            match.Frame();
            EXPECT_EQ(cards.Look(player), "");
        };
        const auto rest = [&] {
            // The run is at rest after 240 frames in a row without a pending promise. One promise
            // starts the count again, and after 900 frames it ends in any case.
            for (int quiet = 0, i = 0; i < 15 * 60 && quiet < 4 * 60; ++i) {
                // Nobody merges, so that both runs see the same.
                for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
                    if (entity)
                        entity->CollideOverride = true;
                // Shops are closed and choices given up in both runs, as either would keep the run
                // from settling or bring something new.
                if (GameEvents::ActiveShop.Current())
                    Shop::CloseShop();
                if (Tester::MustChooseCard())
                    Tester::ChooseCard(false);
                frame();
                quiet = Promise::All().empty() ? quiet + 1 : 0;
            }
            return Belongings(player);
        };
        tester.HangTags(5);
        for (int step = 0; step < 40 && !Instance().GameOver(); ++step) {
            SCOPED_TRACE(fmt::format("row {}, step {}: {}", row, step, tester.names));
            tester.Stir();
            // Between 15 and 149 frames, so that the save often falls into the middle of
            // something.
            for (int frames = engine::Sparkle::RandomInt(15, 150); frames > 0; --frames)
                frame();
            // States that can't be compared are skipped: a merge under way, an avoided tag, a
            // pause, a hand about to be dealt. Steps with an even number just stir on, so that
            // events pile up.
            const bool isMerging = std::ranges::any_of(
                YardEntity::Dogs(), [](const Ref<YardEntity>& dog) { return dog && dog->isMerging; });
            const bool hasAvoided = std::ranges::any_of(player.AllTags(), [&](const CardDataPtr& tag) {
                return tester.avoided.contains(tag->BaseComponent());
            });
            if (step % 2 == 0 || isMerging || hasAvoided || Instance().IsPaused() ||
                player.cardHolder->IsAwaitingNewHand())
                continue;
            player.SaveSnapshot();
            // The text is kept here because the run first plays on. It is put back before
            // continuing, so that the second run starts from this very moment.
            const std::string saved = engine::Files::Read(GameSnapshot::AutosaveFilePath());
            const int hands = player.HandsPlayed();
            // A discipline takes whom chance gives it.
            const auto isFlying = [](const Card& card) {
                // A card is in flight if a pending promise belongs to the entity that carries its
                // data.
                return std::ranges::any_of(Promise::All(), [&](const PromisePtr& promise) {
                    return promise->entity && promise->entity->cardData == card.Data();
                });
            };
            Card* discipline = nullptr;
            const bool isPunished = NonPlayerCardManager::Instance()->TryFindTemporaryCard(
                [&](const Card& card) { return card.Object().Get<Discipline>() && isFlying(card); }, discipline);
            const Belongings playedOn = rest();
            // What a new hand brings is chance.
            const bool isSameHand = player.HandsPlayed() == hands;
            if (Instance().GameOver())
                break;
            match.Leave();
            engine::Files::Delete(GameSnapshot::AutosaveFilePath());
            engine::Files::WriteNew(GameSnapshot::AutosaveFilePath(), saved);
            ASSERT_TRUE(match.Continue());
            const Belongings continued = rest();
            // The cards are comparable only if neither run has dealt a new hand since the save and
            // no discipline was in flight. Otherwise chance may have made the difference.
            if (isSameHand && !isPunished && player.HandsPlayed() == hands) {
                // Each merge pays, so the money can only be expected to agree if both runs had the
                // same number of them.
                if (continued.merges == playedOn.merges)
                    EXPECT_EQ(continued.money, playedOn.money);
                // One of its challenges takes a tag away for a while, and in the continued run perhaps another.
                if (&deck != decks.back().get())
                    EXPECT_EQ(continued.tags, playedOn.tags);
                EXPECT_EQ(continued.cards, playedOn.cards);
            }
            Tester::ClearYard();
        }
    });
}
