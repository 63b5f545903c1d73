/*
 * Turns each deck shuffle event into a flat payment of 5, announced by a jangle; it keeps no
 * state.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle pays $5.
class TaxReturn final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &TaxReturn::OnShuffle); }

    void OnShuffle()
    {
        Jangle();
        PayMoney(5);
    }
};

DEFINE_TAG(TaxReturn)

}  // namespace Scrumble::DogTags
