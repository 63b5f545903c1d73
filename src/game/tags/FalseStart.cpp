#include "game/run/GameManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Zoomy dogs you draw play themselves. Every Zoomy dog played pays 100 bones.
class FalseStart final : public DogTag {
    void OnTagStart() override
    {
        ListenToDraws(&FalseStart::OnDraw);
        Listen(GameEvents::OnCardPlayed, &FalseStart::OnPlay);
        Listen(GameEvents::OnZoomyReplay, &FalseStart::OnReplay);
        // Those that were about to play themselves when the run was left.
        for (const Ref<Card>& card : HandCards())
            if (std::ranges::count(started_, std::to_string(card->ID())) > 0)
                PlayByItself(this, card);
    }
    void Remember(Memory& memory) override { memory("False Start", started_); }

    void OnDraw(Card& card)
    {
        if (!IsZoomyDog(&card))
            return;
        if (const std::string id = std::to_string(card.ID()); std::ranges::count(started_, id) == 0)
            started_.push_back(id);
        PlayByItself(this, &card);
    }
    void OnPlay(Ref<Card> card)
    {
        if (card)
            std::erase(started_, std::to_string(card->ID()));
        if (IsZoomyDog(card.Get()))
            Reward(card->Object().Position());
    }
    void OnReplay(Ref<YardEntity> dog)
    {
        if (IsZoomyDog(dog.Get()))
            Reward(dog->Object().Position());
    }

    static bool IsZoomyDog(const ICardEntity* entity)
    {
        return IsDog(entity) && entity->HasTrait(Constants::Traits::Zoomy);
    }
    void Reward(Vector3 place)
    {
        GameManager::Instance()->GivePoints(100, place);
        Jangle();
    }

    /// What has begun goes on after the tag has left.
    static Task<> PlayByItself(Ref<FalseStart> self, Ref<Card> card)
    {
        co_await GameEvents::GameplaySeconds(0.3);
        while (Instance().IsPaused())
            co_await GameEvents::GameplayYield();
        if (card && std::ranges::count(HandCards(), card) > 0)
            NonPlayerCardManager::Instance()->AutoPlayFromHand(card.Get(), self.Get(), 0.75f);
    }

    std::vector<std::string> started_;  ///< ids of all that it sends off, until they are played
};

DEFINE_TAG(FalseStart)

}  // namespace Scrumble::DogTags
