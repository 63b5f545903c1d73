/*
 * Keeps a running total of what is spent in a pet shop and settles it when the active shop becomes
 * null. The total lives in the settings' unlocks rather than in the tag, so each step reads and
 * writes it there.
 */
#include "engine/base/Log.h"
#include "game/common/Settings.h"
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
        // Works on a local copy: a differing value read from memory is logged but doesn't replace
        // the stored total.
        memory("swindler", spent);
        if (spent != Spent())
            Log::Info("something sneaky is happening here", Id());
    }

    void OnTagStart() override
    {
        SetSpent(0);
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
            // The shop's own figure replaces whatever total stood before.
            SetSpent(pets->ActiveShopSpend);
        } else if (!shop && Spent() > 0) {
            if (Instance().Player()->Money() == 0)
                PayBack();
            // Comes after PayBack, which still reads the total.
            SetSpent(0);
        }
    }
    void PayBack()
    {
        Jangle();
        // Exactly 100 isn't enough; 101 is.
        if (Spent() > 100)
            Achievements::Unlock(Achievements::ACH_SWINDLE);
        PayMoney(Spent());
    }
    /// Kept with the unlocks, so that it can't be won by loading.
    static int Spent() { return Settings::Instance()->unlocks.Swindled(); }
    static void SetSpent(int amount) { Settings::Instance()->unlocks.SetSwindled(amount); }
};

DEFINE_TAG(TheSwindler)

}  // namespace Scrumble::DogTags
