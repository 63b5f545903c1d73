#pragma once

#include "game/run/ISnapshotTarget.h"
#include "game/yard/items/TrainerCard.h"

namespace Scrumble {

enum class ShopType : int;

/// A trainer item that opens a shop as soon as it is in the yard.
class ShopItem : public TrainerCard {
public:
    std::string UnlockID() const override { return "base"; }

private:
    virtual ShopType Shop() const = 0;
    /// False if the shop stays closed.
    virtual bool PayEntry() { return true; }
    void OnFrame(float seconds) override;
};

class OpenDogWash final : public ShopItem {
public:
    std::string ID() const override { return "dogwash"; }

private:
    std::string ArtName() const override { return "dog_wash"; }
    ShopType Shop() const override;
};

class OpenPetShop final : public ShopItem, public ISnapshotTarget {
public:
    std::string ID() const override { return "petshop"; }
    /// Also what the door costs, where it does.
    std::string Description() const override;

private:
    bool hasPaid_ = false;  ///< before the run was left

    std::string ArtName() const override { return "pet_shop"; }
    ShopType Shop() const override;
    bool PayEntry() override;
    void Remember(Memory& memory) override;
};

}  // namespace Scrumble
