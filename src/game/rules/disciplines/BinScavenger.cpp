#include "foundation/chance/Identifier.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/catalogue/CardData.h"
#include "game/rules/Discipline.h"

namespace Scrumble {

/// Three Fostered Rocks go into the draw pile.
class BinScavenger final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"Fostered", "Rock"}; }

    void OnStart() override { Run(&BinScavenger::Scavenge); }
    Task<> Scavenge()
    {
        constexpr int kRocks = 3;
        for (int i = 0; i < kRocks; ++i) {
            const auto rock = std::make_shared<CardData>(Tamsel::Identifier::RandomInt(), "discipline_rock", "Rock",
                                                         std::vector<std::string>{"Fostered"});
            if (NonPlayerCardManager* mover = NonPlayerCardManager::Instance())
                mover->ShowCardAndAddToDeck(rock, Object().Position());
            PlaySounds();
            co_await engine::RealMilliseconds(1000);
        }
        End();
    }
};

DEFINE_CLASS(BinScavenger)

}  // namespace Scrumble
