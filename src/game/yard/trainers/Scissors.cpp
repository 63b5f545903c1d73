#include "game/shops/DeckPeekManager.h"
#include "game/yard/items/DeckTool.h"

namespace Scrumble {

/// Cuts a card out of the run.
class Scissors final : public DeckTool {
    std::string ArtName() const override { return "trim"; }
    const char* BackgroundKey() const override { return "global/d_green"; }
    const char* BorderKey() const override { return "global/l_lime"; }
    Task<> Choose() override { return DeckPeekManager::OpenForCutSelect(); }
};

DEFINE_CLASS(Scissors)

}  // namespace Scrumble
