/*
 * Has the deck shuffled, waits for it, and only then looks for the largest dog, so the search sees
 * the deck as it stands afterwards. That dog's card becomes Fostered, is removed from play and
 * goes to the card mover. With no dog, hand or mover the discipline just ends.
 */
#include <algorithm>

#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Memory.h"
#include "game/common/Locator.h"
#include "game/rules/Discipline.h"
#include "game/run/CardToBe.h"
#include "game/run/Player.h"

namespace Scrumble {

/// The deck is shuffled, and its largest dog leaves it for the yard.
class RunAway final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"Shuffle", "Fostered"}; }

    void Remember(Memory& memory) override { memory("shuffled", shuffled_); }
    void OnStart() override { Run(&RunAway::Escape); }
    Task<> Escape()
    {
        const Ref<PlayerCardsHand> hand = Scrumble::Instance().Player()->cardHolder;
        // Set before the wait and remembered, so a state saved during the shuffle doesn't shuffle
        // again when Escape next runs.
        if (hand && !std::exchange(shuffled_, true))
            co_await hand->AwaitDeckShuffle();
        const auto dogs = CardToBe::InDeck().Dogs();
        const auto largest = std::ranges::max_element(dogs, {}, [](const CardToBe& dog) { return dog->Size(); });
        NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
        if (hand && mover && largest != dogs.end()) {
            const CardDataPtr record = *largest;
            record->AddBehaviour("Fostered");
            hand->RemoveCardFromPlay(record);
            mover->PlayCard(record, NonPlayerCardManager::DeckRevealPositionClose(), mover->CenterFocusPosition(),
                            nullptr);
            PlaySounds();
        }
        End();
    }

    bool shuffled_ = false;
};

DEFINE_CLASS(RunAway)

}  // namespace Scrumble
