#include <cstdlib>

#include "engine/base/Random.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/ShopType.h"
#include "game/interface/InputManager.h"
#include "game/shops/CardShop.h"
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

    void HangTags(int count)
    {
        const std::vector<CardComponentData>& tags = Constants::GetComponentsOfType<DogTag>();
        while (Collar().HandCount() < count) {
            const CardComponentData& tag = Any(tags);
            const auto isSame = [&](const Ref<Card>& card) { return tag.Equals(*card->Data()); };
            if (std::ranges::any_of(Collar().cardsInHand, isSame))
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
    bool Act()
    {
        if (Instance().GameOver())
            return false;
        if (Shop* shop = GameEvents::ActiveShop.Current().Get())
            Use(*shop);
        else if (!Instance().IsPaused() && !match_.player().Hand().empty())
            Play();
        match_.Advance(0.7);
        return true;
    }
    /// Whether he could throw a card since the last time.
    bool HasPlayed() { return std::exchange(hasPlayed_, false); }

private:
    TagHand& Collar() const { return *match_.player().tagHolder; }
    template <class T>
    static const T& Any(const std::vector<T>& list)
    {
        return list[std::size_t(engine::Sparkle::RandomInt(0, int(list.size())))];
    }

    void Play()
    {
        hasPlayed_ = true;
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
        if (card.Data()->Behaviours().size() < 4)
            card.Data()->AddBehaviour(Any(Constants::Traits::AllBehaviourKeys()));
        NonPlayerCardManager::Instance()->AutoPlayFromHand(&card, nullptr, 0.2f);
    }
    void Use(Shop& shop)
    {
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
            InputManager::onUIElementHover.Enter(tub->playerCardSelection.Get());
            card->EndDragEvent(*card, true);
        } else if (auto* pets = dynamic_cast<CardShop*>(&shop)) {
            match_.player().AddMoney(20);
            pets->BuyCard(card.Get());
            if (TagShop* tags = pets->TagShop(); tags && tags->HandCount() > 0)
                tags->BuyTag(Any(tags->cardsInHand).Get());
            pets->ReRollShop();
        }
    }

    TestMatch& match_;
    bool hasPlayed_ = false;
};

}  // namespace

/// Random rows of five tags, while every card of the hand is thrown into the yard with one more trait, tags come and
/// go, shops are visited, and the run is left and continued. TAG_ROWS=200 plays as many rows; the first lines of a
/// failure name the tags.
TEST(TagSoak, NoRowOfTagsBreaksTheGame)
{
    const char* first = std::getenv("TAG_FIRST_ROW");
    const char* wanted = std::getenv("TAG_ROWS");
    const int from = first ? std::atoi(first) : 0;
    for (int row = from; row < from + (wanted ? std::atoi(wanted) : 2); ++row) {
        TestMatch match({.items = true,
                         .difficulty = IDeck::Difficulty::Hard,
                         .seed = 100 + row,
                         .effects = row % 2 == 1,
                         .frame = row % 3 == 1 ? 1.0 / 15 : 1.0 / 60});
        Tester tester(match);
        const auto name = [&] { return "row " + std::to_string(row) + ": " + tester.names; };
        tester.HangTags(5);
        bool goesOn = true;
        for (int part = 0; part < 3 && goesOn; ++part) {
            for (int i = 0; i < 30 && goesOn; ++i)
                goesOn = tester.Act();
            EXPECT_TRUE(tester.HasPlayed() || !goesOn) << "nothing can be played any more, " << name();
            match.Leave();
            EXPECT_EQ(Locks(), 0) << name();
            goesOn = goesOn && match.Continue();
        }
        if (testing::Test::HasFailure()) {
            ADD_FAILURE() << name();
            break;
        }
    }
}
