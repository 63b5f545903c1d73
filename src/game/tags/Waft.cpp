#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle makes a dog in your deck Stinky and adds a copy of it.
class Waft final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &Waft::OnShuffle); }

    void OnShuffle()
    {
        const CardDataPtr dog = DrawAndDiscard().Dogs().Without(Constants::Traits::Digs).Random();
        if (!dog)
            return;
        const CardDataPtr twin = dog->Copy();
        twin->AddBehaviour(Constants::Traits::Stinky);
        // It comes from here, also if the tag is sold meanwhile.
        const auto promise = Promise::ToCome(twin, Pile::Draw);
        GiveTraitsInDeck(dog, {Constants::Traits::Stinky}, [promise, place = Object().Position()] {
            NonPlayerCardManager::Instance()->ShowCardAndAddToDeck(promise->record, place);
        });
    }
};

DEFINE_TAG(Waft)

}  // namespace Scrumble::DogTags
