#include "engine/base/Log.h"
#include "game/common/Settings.h"
#include "game/common/ShopType.h"
#include "game/run/Player.h"
#include "game/shops/CardShop.h"
#include "game/tags/DogTag.h"
#include "game/unlocks/Achievements.h"

namespace Scrumble::DogTags {

/// Leave the pet shop with $0 to get back all you spent there.
class TheSwindler final : public DogTag {
    void Remember(Memory& memory) override
    {
        int spent = Spent();
        memory("swindler", spent);
        if (spent != Spent())
            Log::Info("something sneaky is happening here", Id());

        // A visit that has given something ends when the run is left.
        const Player& player = *Instance().Player();
        const bool ends = wasInPetShop_ && player.Money() == 0 && !player.shops.OpensAgain(ShopType::PetShop);
        int owed = memory.Writes() && ends ? Spent() : 0;
        memory("swindlerowed", owed);
        owed_ = memory.Writes() ? owed_ : owed;
    }

    void OnTagStart() override
    {
        SetSpent(0);
        if (const int owed = std::exchange(owed_, 0); owed > 0)
            AnswerLater(ToTake, [this, owed] { PayBack(owed); });  // others that answer to it only start now
        Listen(GameEvents::OnMoneySpent, &TheSwindler::OnSpent);
        GameEvents::ActiveShop.AddListener(this, &TheSwindler::OnShop, true);
    }
    void OnSpent(int amount)
    {
        if (GameEvents::ActiveCardShop())
            SetSpent(Spent() + amount);
    }
    void OnShop(Ref<Shop> shop)
    {
        if (const auto* pets = dynamic_cast<CardShop*>(shop.Get())) {
            wasInPetShop_ = true;
            SetSpent(pets->ActiveShopSpend);
        } else if (!shop && std::exchange(wasInPetShop_, false) && Spent() > 0) {
            if (Instance().Player()->Money() == 0)
                PayBack(Spent());
            SetSpent(0);
        }
    }
    void PayBack(int spent)
    {
        Jangle();
        if (spent > 100)
            Achievements::Unlock(Achievements::ACH_SWINDLE);
        PayMoney(spent);
    }
    /// Kept with the unlocks, so that it can't be won by loading.
    static int Spent() { return Settings::Instance()->unlocks.Swindled(); }
    static void SetSpent(int amount) { Settings::Instance()->unlocks.SetSwindled(amount); }

    int owed_ = 0;  ///< for a visit in which the run was left
    bool wasInPetShop_ = false;
};

DEFINE_TAG(TheSwindler)

}  // namespace Scrumble::DogTags
