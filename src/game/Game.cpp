#include "game/Game.h"

#include "engine/app/Runtime.h"
#include "engine/view/SortingLayers.h"

namespace Scrumble {

void Begin(engine::Runtime&)
{
    engine::SortingLayers::Set({"Default", "Shop", "DogWash", "DeckPeek", "Highlight"});
}

}  // namespace Scrumble
