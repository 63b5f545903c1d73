#include "foundation/helpers/ListExtensions.h"
#include "game/shops/CardShop.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Every fourth restock of the pet shop promotes a dog in your deck.
class TrainingMontage final : public DogTag {
    void OnTagStart() override { GameEvents::OnRerollShop.AddListener(this, &TrainingMontage::OnRestocked, true); }

    void OnRestocked(Ref<Shop> shop)
    {
        if (!dynamic_cast<CardShop*>(shop.Get()) || ++restocks_ < 4)
            return;
        restocks_ = 0;
        // A Queen stays one.
        const CardDataPtr dog =
            Tamsel::ListExtensions::Random(Deck().Dogs().Sized(Constants::ACE_SIZE, Constants::QUEEN_SIZE));
        if (!dog)
            return;
        Jangle();
        PromoteInDeck(dog);
    }

    int restocks_ = 0;
};

DEFINE_TAG(TrainingMontage)

}  // namespace Scrumble::DogTags
