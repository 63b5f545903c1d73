#include "game/shops/CardShop.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// With a Showdog of 9 or more in the yard, the pet shop often sells Jacks, Queens and Kings, in turn.
class PrettyPrivelige final : public DogTag {
    static constexpr float kChance = 0.8f;

    void OnTagStart() override { Listen(&PrettyPrivelige::OnRoll); }

    ListenerResponse OnRoll(ShopRollEvent& roll)
    {
        if (!dynamic_cast<CardShop*>(roll.Shop.Get()) || Instance().RandomValue() > kChance)
            return ListenerResponse::Continue;
        if (Dogs().With(Constants::Traits::Showdog).Sized(9, Constants::KING_SIZE).empty())
            return ListenerResponse::Continue;
        Jangle();
        roll.Result = CardData::ForDog(size_);
        size_ = size_ == Constants::KING_SIZE ? Constants::JACK_SIZE : size_ + 1;
        return ListenerResponse::EventUpdated;
    }

    int size_ = Constants::JACK_SIZE;  // of the next one
};

DEFINE_TAG(PrettyPrivelige)

}  // namespace Scrumble::DogTags
