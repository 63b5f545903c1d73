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
    void Open(ShopType type) { open_ = type; }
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

private:
    struct Visit {
        ShopType type;
        CardDataPtr item;
        PromisePtr promise;  ///< that the item lies there; null once the shop has given something
    };
    /// Shops of a kind open in the order in which they were asked for.
    std::vector<Visit>::iterator Current();
    std::vector<Visit>::const_iterator Current() const { return const_cast<ShopsInPlay*>(this)->Current(); }

    std::vector<Visit> visits_;
    std::optional<ShopType> open_;
};

}  // namespace Scrumble
