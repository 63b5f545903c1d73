/*
 * Listens for merges and, when two 5s went in and a dog came out, swaps that dog for a copy of its
 * record set to size 4, then promotes one random dog in the yard.
 */
#include "game/run/GameManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Two 5s make a 4, and another dog is promoted.
class Ouroboros final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &Ouroboros::BiteTail); }

    void BiteTail(const MergeEventPtr& merge)
    {
        const Dog* six = merge->ResultingDog();
        // A single 5 among the parents is not enough, nor is a merge without a resulting dog.
        if (merge->Parents().Sized(5).size() < 2 || !six)
            return;
        Jangle();
        const CardDataPtr four = six->EntityData()->Copy();
        four->SetSize(4);
        merge->ReplaceResult(four, GameManager::Instance());
        // It may be the 4.
        const auto dogs = BornDogs().Sized(Constants::ACE_SIZE, Constants::QUEEN_SIZE);
        // Kings are outside the range, so with nobody from Ace to Queen the promotion is skipped.
        if (const Ref<YardEntity> dog = dogs.Random())
            Promote(*dog);
    }
};

DEFINE_TAG(Ouroboros)

}  // namespace Scrumble::DogTags
