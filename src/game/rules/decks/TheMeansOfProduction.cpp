/*
 * Turns each shuffle of the player's deck into a supply of one dog and, if the collar has room,
 * one tag. OnGameContinue gathers the tags that may be given, leaving out locked ones, those about
 * shops and those already held. The held tags also steer the dogs, since their keywords are the
 * first source of traits.
 */
#include <algorithm>

#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/Locator.h"
#include "game/rules/DeckBehaviour.h"
#include "game/run/Player.h"
#include "game/tags/DogTag.h"

namespace Scrumble {

/// There is nothing to buy. Each shuffle brings a new dog and a new tag instead.
class TheMeansOfProduction final : public DeckBehaviour {
public:
    void OnGameContinue() override
    {
        for (DogTag* tag : Constants::GetAllOfType<DogTag>())
            if (IsUseful(*tag) && !Has(*tag))
                availableTags_.push_back(tag);
        // GiveTag draws from this list without checking it, so it must not run with an empty one;
        // in that case no dogs are made either.
        if (!availableTags_.empty())
            Listen(GameEvents::OnPlayerDeckShuffle, &TheMeansOfProduction::OnShuffle);
    }

private:
    static bool IsUseful(const DogTag& tag)
    {
        const std::vector<std::string> keywords = tag.Keywords();
        const auto isAboutShops = [&](const char* word) { return std::ranges::count(keywords, word) > 0; };
        return tag.Rarity() != Tamsel::Rarity::Locked &&
               std::ranges::none_of(std::vector{"Sell", "$", "Shop", "Refund"}, isAboutShops);
    }
    static bool Has(const DogTag& tag)
    {
        return std::ranges::any_of(ThePlayer().TagCards(), [&](const Ref<Card>& card) {
            return card && card->Data()->BaseComponent() == tag.ID();
        });
    }

    void OnShuffle()
    {
        // The dog comes first, so its traits follow the tags held before this shuffle adds
        // another.
        MakeDog();
        GiveTag();
    }
    static void MakeDog()
    {
        const int size = Instance().RandomInt(Constants::ACE_SIZE, Constants::TEN_SIZE);
        const CardDataPtr dog = CardData::ForDog(size);
        dog->AddBehaviour(TraitsForDog());
        if (NonPlayerCardManager* mover = NonPlayerCardManager::Instance())
            mover->CenterAndAddToDeck(dog, {}, false, 0.5f);
        dog->DebugLogCard("Means Of Prodded Dog Into Hand ", "#000dff");
    }
    /// Those that the tags are about, or else some good ones.
    static std::vector<std::string> TraitsForDog()
    {
        const std::vector<std::string>& all = Constants::Traits::AllBehaviourKeys();
        std::vector<std::string> traits;
        // Keywords that are not behaviours are passed over and repeats count once: tags with
        // Crated, $ and Crated give just Crated.
        for (const Ref<Card>& card : ThePlayer().TagCards())
            if (const DogTag* tag = card ? card->Object().Get<DogTag>() : nullptr)
                for (const std::string& keyword : tag->Keywords())
                    if (std::ranges::count(all, keyword) && !std::ranges::count(traits, keyword))
                        traits.push_back(keyword);
        if (!traits.empty())
            return traits;

        std::vector<std::string> good = Constants::Traits::GoodBehaviourKeys();
        std::erase(good, Constants::Traits::Fostered);
        // One to three turns, as the upper bound is left out; each pick leaves the list so that it
        // can't come twice.
        for (int left = Instance().RandomInt(1, 4); left > 0; --left) {
            traits.push_back(Instance().RandomItem(good));
            std::erase(good, traits.back());
        }
        return traits;
    }
    void GiveTag()
    {
        constexpr int kTries = 5;
        TagHand& collar = *ThePlayer().tagHolder;
        if (!collar.HasRoom())
            return;
        Ref<DogTag> tag;
        // The list isn't shortened as tags are given, so held ones can come up. A held one is
        // drawn again, but the fifth draw is taken even so, which ends the loop when every tag is
        // held.
        for (int i = 0; i < kTries && (!tag || Has(*tag)); ++i)
            tag = Instance().RandomItem(availableTags_);
        collar.AddCardToHand(CardData::ForTag(*tag));
    }

    std::vector<Ref<DogTag>> availableTags_;
};

DEFINE_CLASS(TheMeansOfProduction)

}  // namespace Scrumble
