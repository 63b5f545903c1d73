/*
 * Takes over the zoom of Zoomy dogs. A dog up to 9 is copied into a new deck record and removed
 * from the yard, while a temporary card shows the record, changes it and carries it to the discard
 * pile. The callbacks hold a Ref to the tag and the promises, not the dog, which is gone by then.
 */
#include "game/tags/DogTag.h"
#include "game/yard/traits/Zoomy.h"

namespace Scrumble::DogTags {

/// Buried Zoomy dogs up to 9 go back to your deck, promoted and Fostered.
class Overstimulated final : public DogTag {
    void OnTagStart() override { Listen(Zoomy::OverrideZoomAction, &Overstimulated::OnZoom); }

    void OnZoom(Zoomy& zoomy)
    {
        YardEntity* dog = zoomy.ThisEntity();
        // A 9 still qualifies and comes back as a 10; bigger dogs zoom as usual.
        if (!dog || dog->Size() > 9) {
            zoomy.StandardZoom();
            return;
        }
        Jangle();
        const CardDataPtr record = dog->CreateCopy();
        Hand().AddCardToDeckAsset(record);
        const auto promise = Promise::ToChange(record, &CoolOff);
        NonPlayerCardManager::Instance()->ShowCard(
            record, this, dog->Object().Position(), Object().Position() - Vector3{2, 0, 0}, 0.6f,
            [self = Ref(this), promise, arrival = Promise::ToCome(record, Pile::Discard)](Card& card) {
                promise->Keep();
                SendToPile(card, self, arrival);
            });
        // Comes last, because the copy and the card's starting position are read from the dog.
        YardEntity::DestroyYardEntity(dog);
    }
    static void CoolOff(CardData& record)
    {
        record.AddBehaviour(Constants::Traits::Fostered);
        record.Promote();
    }
    /// Also after the tag was sold.
    static void SendToPile(Card& card, const Ref<Overstimulated>& self, const PromisePtr& arrival)
    {
        NonPlayerCardManager::Instance()->DiscardCardFromHand(
            &card, self.Get(), card.Object().Position(),
            [arrival](Card& arrived) {
                arrival->Keep();
                // Just the card shown on the way goes; its record was added to the deck in OnZoom.
                NonPlayerCardManager::Instance()->DestroyTemporaryCard(&arrived);
            },
            1.5f);
    }
};

DEFINE_TAG(Overstimulated)

}  // namespace Scrumble::DogTags
