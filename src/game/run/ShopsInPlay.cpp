#include "game/run/ShopsInPlay.h"

#include <algorithm>

#include "game/catalogue/CardData.h"
#include "game/catalogue/Memory.h"
#include "game/common/ShopType.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

namespace {

constexpr char kOpened[] = "shopopened";

}  // namespace

void ShopsInPlay::Add(ShopType type, YardEntity& item)
{
    const EntitySnapshot saved(item);
    visits_.push_back({type, saved.cardData, Promise::ToLieInYard(saved)});
}

std::vector<ShopsInPlay::Visit>::iterator ShopsInPlay::Current()
{
    return open_ ? std::ranges::find(visits_, *open_, &Visit::type) : visits_.end();
}

bool ShopsInPlay::OpensAgain(ShopType type) const
{
    const auto visit = std::ranges::find(visits_, type, &Visit::type);
    return open_ == type && visit != visits_.end() && visit->promise;
}

void ShopsInPlay::MarkAsOpened()
{
    bool opened = true;
    if (const auto visit = Current(); visit != visits_.end())
        Memory::WriteTo (*visit->item)(kOpened, opened);
}

bool ShopsInPlay::WasOpenBefore() const
{
    bool opened = false;
    if (const auto visit = Current(); visit != visits_.end())
        Memory::ReadFrom (*visit->item)(kOpened, opened);
    return opened;
}

void ShopsInPlay::Use()
{
    if (const auto visit = Current(); visit != visits_.end())
        visit->promise = nullptr;
}

void ShopsInPlay::Close()
{
    if (const auto visit = Current(); visit != visits_.end())
        visits_.erase(visit);
    open_.reset();
}

void ShopsInPlay::Clear()
{
    visits_.clear();
    open_.reset();
}

}  // namespace Scrumble
