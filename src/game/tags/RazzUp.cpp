#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// When a Zoomy dog plays again, a dog in your hand becomes Zoomy.
class RazzUp final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnZoomyReplay, &RazzUp::OnReplay); }

    void OnReplay()
    {
        const auto calm = HandCards().Dogs().Without(Constants::Traits::Zoomy);
        if (!calm.empty())
            EditInHand(*calm[0], [](CardData& record) { record.AddBehaviour(Constants::Traits::Zoomy); });
    }
};

DEFINE_TAG(RazzUp)

}  // namespace Scrumble::DogTags
