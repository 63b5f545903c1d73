#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Buying a tag makes 2 dogs in your deck Sleepy.
class Slippers final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnTagPurchased, &Slippers::OnPurchase); }

    void OnPurchase()
    {
        const auto chosen = DrawAndDiscard().Dogs().Without(Constants::Traits::Sleepy).Random(2);
        if (chosen.empty())
            return;
        GiveTraitsInDeck(chosen, {Constants::Traits::Sleepy});
        constexpr float kPause = 0.2f;  // before each of them comes out of the deck
        CallAfter(kPause * float(chosen.size()), [this] { Jangle(); });
    }
};

DEFINE_TAG(Slippers)

}  // namespace Scrumble::DogTags
