#pragma once

#include <optional>
#include <vector>

#include "game/run/Promise.h"

namespace Scrumble {

enum class ShopType : int;

/// The items of the yard whose shops are open or wait for their turn. When the run is saved meanwhile, the item is
/// saved instead of its shop, which it opens again.
class ShopsInPlay {
public:
    /// The item asks for its shop.
    void Add(ShopType type, YardEntity& item);
    void Open(ShopType type);
    /// What the open one puts on offer now. Where it lay open already when the run was left, it has the same again.
    CardDataPtr Offer(CardDataPtr card);
    bool IsOpen(ShopType type) const { return open_ == type; }
    /// It is open, and a run that is saved now and continued has it open again.
    bool OpensAgain(ShopType type) const;
    /// It has been announced. If the run is left now, it opens again, but isn't a new one.
    void MarkAsOpened();
    /// Whether the open one was open already before the run was left: nobody pays for that twice.
    bool WasOpenBefore() const;
    /// The open one has given something, so it doesn't come again.
    void Use();
    void Close();
    void Clear();

    void Describe(Fields& f);

private:
    /// Of the open shop, as long as it has given nothing.
    struct Offers {
        int shop = -1;
        std::vector<CardDataPtr> cards;

        void Describe(Fields& f);
    };
    struct Visit {
        ShopType type;
        CardDataPtr item;
        PromisePtr promise;  ///< that the item lies there; null once the shop has given something
    };
    void ForgetOffers();
    /// Shops of a kind open in the order in which they were asked for.
    std::vector<Visit>::iterator Current();
    std::vector<Visit>::const_iterator Current() const { return const_cast<ShopsInPlay*>(this)->Current(); }

    std::vector<Visit> visits_;
    std::optional<ShopType> open_;
    Offers offers_, offersBefore_;  ///< the latter from a saved run, until that shop has them again
};

}  // namespace Scrumble
