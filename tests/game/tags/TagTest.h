/*
 * Lets a test state in one line what a tag has done, by writing the difference between two
 * snapshots of points, money, yard, hand, deck and collar as text. Changes() reports and at the
 * same time renews the snapshot. Helpers that prepare, such as Fill() and Clear(), therefore end
 * with it, while those that act, such as Merge() and Shuffle(), leave the difference for the test
 * to read. Put() turns words such as "3:Cool" into dogs and Describe() turns them back, so that a
 * row and its result look alike. Play() runs whole tables this way and sells the tags afterwards.
 */
#pragma once

#include <fmt/format.h>

#include <functional>
#include <map>
#include <optional>
#include <sstream>
#include <string>

#include "engine/physics/BoxCollider.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/common/ShopType.h"
#include "game/shops/Shop.h"
#include "game/tags/DogTag.h"
#include "game/yard/YardTest.h"
#include "game/yard/overflow/DogOverflowingZone.h"

/// A match in which a tag hangs on the collar, and what the player sees of it. Dogs are written by their rank, with
/// their traits behind it; "_" stands for a blank. A rock is a "Rock".
///
///     Hold("AdoptionDay");
///     Fill("7 A A:Cool");
///     Shuffle();
///     EXPECT_EQ(Changes(), "yard -7 -A -A:Cool, hand +7:Fostered +A:Fostered +A:Cool,Fostered");
class TagTest : public YardTest {
protected:
    TagTest()
    {
        // An EXPECT, as ASSERT cannot be used in a constructor. Once the first hand is there,
        // Changes() takes it up together with the deck and the money, so that a test begins with
        // nothing to report.
        EXPECT_TRUE(match.WaitFor([this] { return player().HandCount() >= 3; }));
        Changes();
    }

    Scrumble::Player& player() const { return match.player(); }
    Scrumble::PlayerCardsHand& hand() const { return *player().cardHolder; }
    Scrumble::TagHand& collar() const { return *player().tagHolder; }

    /// By the name of its class.
    Scrumble::DogTag& Hold(const std::string& name)
    {
        // Searches by the type name in C++. The collar shows the registered name, which can
        // differ: Hold("UnoReverse") reads "Reverse" there.
        Scrumble::Card* card =
            collar().AddCardToHand(Scrumble::CardData::ForTag(*Scrumble::Constants::FindOfType<Scrumble::DogTag>(
                [&](const Scrumble::DogTag& tag) { return engine::TypeName(tag) == name; })));
        // Entered into the snapshot at once, so that the hanging itself is not reported. What the
        // tag does in the frame that follows still is.
        collar_[card->Id()] = card->Data()->BaseComponent();
        match.Frame();
        return *card->Object().Get<Scrumble::DogTag>();
    }
    void Sell(Scrumble::DogTag& tag)
    {
        collar().SellCard(*tag.Object().Get<Scrumble::Card>());
        match.Frame();
    }

    /// What a tag does, in a line: {"CEO", "3:Cool", Promoted(), "yard -3:Cool +5:Cool"}. Or several on one collar, in
    /// this order: "MobBoss PugLife".
    struct Row {
        // Only a pointer, so the text has to live until Play() has returned.
        const char* tag;
        const char* yard;
        std::function<void()> happens;
        // Compared as a whole, with its order; empty means that nothing may change.
        std::string changes;
    };
    void Play(const std::vector<Row>& rows)
    {
        for (const Row& row : rows) {
            SCOPED_TRACE(std::string(row.tag) + " in " + row.yard);
            // The yard is filled before the tags hang, so what a tag does to the dogs right on its
            // arrival belongs to the changes of the row.
            Fill(row.yard);
            std::vector<Scrumble::Ref<Scrumble::DogTag>> tags;
            std::istringstream names(row.tag);
            for (std::string name; names >> name;)
                tags.emplace_back(&Hold(name));
            row.happens();
            EXPECT_EQ(Changes(), row.changes);
            // A tag that has used itself up is gone by now, and its Ref says so; only the others
            // are sold.
            for (const Scrumble::Ref<Scrumble::DogTag>& tag : tags)
                if (tag)
                    Sell(*tag);
            Clear();
        }
    }
    // What can happen in a row.
    std::function<void()> Merged(const char* a, const char* b, int times = 1)
    {
        // Copies the two pointers and not the text behind them, so pass literals.
        return [=, this] {
            for (int i = 0; i < times; ++i)
                Merge(a, b);
        };
    }
    std::function<void()> Touched(const char* a, const char* b)
    {
        return [=, this] { Touch(a, b); };
    }
    std::function<void()> Shuffled()
    {
        return [this] { Shuffle(); };
    }
    std::function<void()> Waited(double seconds = 0.1)
    {
        return [=, this] { match.Advance(seconds); };
    }
    std::function<void()> Drawn(int size, Traits traits)
    {
        return [=, this] { Draw(size, traits); };
    }
    std::function<void()> Played(int size, Traits traits)
    {
        return [=, this] { Play(size, traits); };
    }
    /// The first dog of the yard.
    std::function<void()> Promoted()
    {
        return [this] {
            Scrumble::Spawning::PromoteYardEntity(Scrumble::YardEntity::Dogs()[0].Get(), nullptr);
            match.Frame();
        };
    }
    /// By that tag itself: what it did shows right after.
    std::function<void()> Sold()
    {
        return [this] { Sell(*collar().cardsInHand.back()->Object().Get<Scrumble::DogTag>()); };
    }

    // -- what can happen

    /// They lie side by side and don't merge by themselves.
    std::vector<Scrumble::Ref<Scrumble::YardEntity>> Fill(const std::string& dogs)
    {
        // The new dogs go into the snapshot, and only what happens to them later is reported.
        // Merge() and Touch() use Put() directly, so theirs do show if they are still there.
        const std::vector<Scrumble::Ref<Scrumble::YardEntity>> filled = Put(dogs);
        Changes();
        return filled;
    }
    /// An empty yard, and a hand of three.
    void Clear()
    {
        // Only trims the hand; one with fewer than three cards is not filled up.
        while (hand().HandCount() > 3)
            hand().RemoveCardFromHand(hand().cardsInHand.back().Get());
        for (const auto& dog : Scrumble::YardEntity::ActiveEntities())
            Scrumble::YardEntity::DestroyYardEntity(dog.Get());
        match.Frame();
        Changes();
    }
    void Merge(const std::string& a, const std::string& b)
    {
        const std::vector<Scrumble::Ref<Scrumble::YardEntity>> dogs = Put(a + " " + b);
        // Registers the pair without asking whether they may merge, unlike Touch(). A tag that
        // allows unequal pairs can therefore be tested only with the latter.
        Scrumble::MergeManager::Instance()->RegisterMergeCandidate(dogs[0].Get(), dogs[1].Get(), {});
        match.Advance(0.05);
        // The dog that comes out of the merge has not gone through Put(). It gets the same mark
        // here, or it could merge with a neighbour when Merged() repeats.
        for (const auto& dog : Scrumble::YardEntity::Dogs())
            dog->CollideOverride = true;
    }
    /// They merge if they may.
    void Touch(const std::string& a, const std::string& b)
    {
        const std::vector<Scrumble::Ref<Scrumble::YardEntity>> dogs = Put(a + " " + b);
        match.Advance(0.05);
        // If they may not merge, both stay and are reported: "2" and "4" under Oodles give
        // "+2:Royal +4".
        dogs[0]->TryMerge(dogs[1].Get(), {});
        match.Advance(0.05);
    }
    void Shuffle()
    {
        // A new one begins only when the last one is over.
        if (shuffle_)
            match.WaitFor([this] { return shuffle_->IsDone(); });
        shuffle_ = hand().AwaitDeckShuffle();
        match.Advance(0.1);
    }
    /// Somebody rests above the line, on a shelf, until the warning shows.
    Scrumble::YardEntity& Overflow()
    {
        Scrumble::SceneObject& shelf = match.runtime.world.Create("shelf");
        shelf.tag = "YardFloor";
        shelf.SetPosition({0, 3});
        shelf.Add<engine::BoxCollider>(Scrumble::Vector2{9, 1});
        Scrumble::YardEntity& dog = *Fill("3")[0];
        dog.Object().SetPosition({0, 4.5f});
        const auto& zone = *match.runtime.world.Find<Scrumble::DogOverflowingZone>();
        // An EXPECT again, as ASSERT needs a function that returns nothing.
        EXPECT_TRUE(match.WaitFor([&] { return zone.WarningActive; }, 4));
        return dog;
    }
    /// Leaves the run and goes on with what was saved.
    void Continue()
    {
        // Tags, cards and dogs held from before belong to the run that is left; get them anew
        // through collar(), hand() and YardEntity.
        match.Leave();
        // A failed ASSERT ends only this helper, and the test goes on after it.
        ASSERT_TRUE(match.Continue());
        ASSERT_TRUE(match.WaitFor([this] { return player().HandCount() >= 3; }));
        Changes();
    }
    /// From the top of the draw pile.
    void Draw(int size, const Traits& traits)
    {
        const Scrumble::CardDataPtr record = Scrumble::CardData::ForDog(size, traits);
        // Laid on the draw pile first, so that DrawCard() finds this very record there.
        hand().AddCardToDraw(record);
        hand().DrawCard(record);
        match.Advance(1.7);
    }
    /// As by the player's own hand.
    Scrumble::CardDataPtr Play(int size, const Traits& traits)
    {
        const Scrumble::CardDataPtr record = Scrumble::CardData::ForDog(size, traits);
        Scrumble::Card* card = hand().AddCardToHand(record);
        match.Frame();
        // The card's arrival in the hand is dropped here, so that playing it reads "hand -7" and
        // not as if it had never been there.
        Changes();
        Scrumble::NonPlayerCardManager::Instance()->AutoPlayFromHand(card, &player(), 0.1f);
        match.Advance(0.3);
        return record;
    }
    /// Opens it and goes in.
    void Visit(Scrumble::ShopType type)
    {
        match.manager().LoadShop(type);
        ASSERT_TRUE(match.WaitFor([] { return bool(Scrumble::GameEvents::ActiveShop.Current()); }));
        match.Frame();
    }
    void LeaveShop()
    {
        EXPECT_TRUE(Scrumble::Shop::CloseShop());
        ASSERT_TRUE(match.WaitFor([this] { return !match.manager().InShop(); }));
    }
    void NewHand()
    {
        // Draws no card, but tags still take it for a new hand; the rows built on it expect the
        // hand to stay as it was.
        hand().DrawCardAmount(0);
        match.Frame();
    }

    /// Since the last call, place by place.
    std::string Changes()
    {
        std::string text;
        const auto add = [&](const std::string& part) { text += (text.empty() ? "" : ", ") + part; };
        // Always writes the sign: from 20 to 120 is "points +100". An equal number is left out.
        const auto count = [&](const char* what, int& old, int now) {
            if (now != old)
                add(fmt::format("{} {:+}", what, now - old));
            old = now;
        };
        count("points", points_, Total());
        count("money", money_, player().Money());
        Place yard, hand, deck, collar;
        for (const auto& dog : Scrumble::YardEntity::ActiveEntities())
            if (dog)
                yard[dog->Object().Id()] = Describe(*dog->EntityData());
        for (const auto& card : player().Deck())
            deck[card->IDName()] = Describe(*card);
        for (const auto& card : player().Hand()) {
            hand[card->Id()] = Describe(*card->Data());
            // The deck also lists the cards in the hand, so they are struck out here and each is
            // counted in one place. A 7 that is played therefore reads "hand -7, deck +7".
            deck.erase(card->ID());
        }
        for (const auto& card : player().TagCards())
            collar[card->Id()] = card->Data()->BaseComponent();
        // The order of this list, after points and money, is the order in which expected texts
        // have to be written.
        for (auto& [name, old, now] : {std::tuple{"yard", &yard_, &yard},
                                       {"hand", &hand_, &hand},
                                       {"deck", &deck_, &deck},
                                       {"collar", &collar_, &collar}}) {
            const std::string difference = Difference(*old, *now);
            if (!difference.empty())
                add(name + difference);
            *old = std::move(*now);
        }
        return text;
    }

private:
    using Place = std::map<int, std::string>;

    using YardTest::Put;
    // This overload would hide the one of YardTest that takes a size and a place, hence the using
    // line above.
    static std::vector<Scrumble::Ref<Scrumble::YardEntity>> Put(const std::string& dogs)
    {
        std::vector<Scrumble::Ref<Scrumble::YardEntity>> all;
        std::istringstream words(dogs);
        for (std::string word; words >> word;) {
            std::istringstream parts(word);
            std::string rank;
            std::getline(parts, rank, ':');
            Traits traits = rank == "Rock" ? Traits{rank} : Traits();
            // "3:Cool,Extra_Good" gives the rank 3 and the traits "Cool" and "Extra Good". Words
            // end at a space, so a trait of two words needs the underscore.
            for (std::string trait; std::getline(parts, trait, ',');) {
                std::ranges::replace(trait, '_', ' ');
                traits.push_back(trait);
            }
            // The first dog lies at -4.5, the second at -3.4, the ninth at 4.3. Each call begins
            // on the left again, even if dogs of an earlier call lie there.
            const float x = -4.5f + 1.1f * float(all.size());
            // A rock has no rank that could be turned into a size, so its card is built by hand,
            // with "Rock" as its first trait.
            if (rank == "Rock")
                all.emplace_back(Scrumble::Spawning::SpawnEntity(
                    std::make_shared<Scrumble::CardData>(-1, "discipline_rock", "Rock", traits),
                    Scrumble::Vector3{x, -1}));
            else
                all.emplace_back(&Put(Scrumble::Constants::ImageToSize(rank), x, -1, traits));
            all.back()->CollideOverride = true;
        }
        return all;
    }
    static std::string Describe(const Scrumble::CardData& card)
    {
        const std::string& rank = card.Image();
        return card.Behaviours().empty() ? rank : fmt::format("{}:{}", rank, fmt::join(card.Behaviours(), ","));
    }
    static std::string Difference(const Place& old, const Place& now)
    {
        // Compares by id, so two equal dogs remain two, and one replaced by its like shows as "-5
        // +5". Losses come first, then arrivals and alterations mixed, in the order of their ids.
        std::string text;
        for (const auto& [id, what] : old)
            if (!now.contains(id))
                text += " -" + what;
        for (const auto& [id, what] : now)
            if (!old.contains(id))
                text += " +" + what;
            else if (old.at(id) != what)
                text += " " + old.at(id) + ">" + what;
        return text;
    }

    std::optional<Scrumble::Task<void>> shuffle_;
    // What Changes() saw last. Besides it only Hold() writes here, for the collar.
    int points_ = 0, money_ = 0;
    Place yard_, hand_, deck_, collar_;
};
