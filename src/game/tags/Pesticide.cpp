#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs you draw swap Fleas for Extra Good.
class Pesticide final : public DogTag {
    void OnTagStart() override { ListenToDraws(&Pesticide::OnDraw); }

    /// Also the Fleas that it is just catching.
    void OnDraw(Card& card)
    {
        AnswerLater(ToGive, [this, drawn = Ref(&card)] {
            const CardDataPtr later = drawn ? Promise::AsItWillBe(drawn->Data()) : nullptr;
            if (later && later->HasTrait(Constants::Traits::Fleas))
                Treat(*drawn);
        });
    }
    void Treat(Card& card)
    {
        const auto hadFleas = std::make_shared<bool>();
        EditInHand(
            card,
            [hadFleas](CardData& record) {
                *hadFleas = record.HasTrait(Constants::Traits::Fleas);
                if (!*hadFleas)
                    return;
                record.RemoveBehaviour(Constants::Traits::Fleas);
                record.AddBehaviour(Constants::Traits::ExtraGood);
            },
            [this, hadFleas] {
                if (*hadFleas)
                    Jangle();
            });
    }
};

DEFINE_TAG(Pesticide)

}  // namespace Scrumble::DogTags
