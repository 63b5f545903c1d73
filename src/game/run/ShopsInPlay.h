#pragma once

#include <optional>
#include <vector>

#include "game/run/EntitySnapshot.h"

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
    /// The open one has given something, so it doesn't come again.
    void Use();
    void Close();
    void Clear();

    std::vector<EntitySnapshot> Items() const;

private:
    struct Visit {
        ShopType type;
        EntitySnapshot item;
        bool isUsed = false;
    };
    /// Shops of a kind open in the order in which they were asked for.
    std::vector<Visit>::iterator Current();

    std::vector<Visit> visits_;
    std::optional<ShopType> open_;
};

}  // namespace Scrumble
