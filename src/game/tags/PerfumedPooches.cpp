/*
 * On a shuffle, takes the price from the player's money and then promotes a random Showdog, or
 * shows the refusal at the tag if the money is short.
 */
#include "game/run/Player.h"
#include "game/shops/FailToBuyFeedback.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle costs $10 and promotes a Showdog up to 9 in the yard.
class PerfumedPooches final : public DogTag {
    static constexpr int kPrice = 10;

    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &PerfumedPooches::BuyPerfume); }

    void BuyPerfume()
    {
        Player& player = *Instance().Player();
        // Exactly $10 is enough and leaves 0.
        if (player.Money() < kPrice) {
            FailToBuyFeedback::Refuse(Object().Position());
            return;
        }
        player.SetMoney(player.Money() - kPrice);
        Jangle();
        // The price is already paid here, whether or not a Showdog is found.
        if (const Ref<YardEntity> dog = Dogs().With(Constants::Traits::Showdog).Sized(Constants::ACE_SIZE, 9).Random())
            Promote(*dog);
    }
};

DEFINE_TAG(PerfumedPooches)

}  // namespace Scrumble::DogTags
