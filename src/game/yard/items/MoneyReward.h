#pragma once

#include "game/yard/items/NonDogEntity.h"

namespace Scrumble {

/// Pays money when it comes into the yard: more for every goal that was met.
class MoneyReward final : public NonDogEntity {
public:
    int Value() const;

    std::string ID() const override { return "money"; }
    std::string Title() const override { return "Money"; }
    std::string Description() const override { return "Receive $" + std::to_string(Value()); }

protected:
    void OnStart() override;
};

}  // namespace Scrumble
