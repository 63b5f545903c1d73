/*
 * Gives a deck tool its picture name and colour keys, and leaves the choice to the promote
 * selection of DeckPeekManager, whose task it returns.
 */
#include "game/shops/DeckPeekManager.h"
#include "game/yard/items/DeckTool.h"

namespace Scrumble {

/// A dog of one size more.
class Ribbon final : public DeckTool {
    std::string ArtName() const override { return "style"; }
    const char* BackgroundKey() const override { return "global/d_purple"; }
    const char* BorderKey() const override { return "global/d_yellow"; }
    Task<> Choose() override { return DeckPeekManager::OpenForPromoteSelect(); }
};

DEFINE_CLASS(Ribbon)

}  // namespace Scrumble
