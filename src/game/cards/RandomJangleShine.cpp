#include "game/cards/RandomJangleShine.h"

namespace Scrumble {

void RandomJangleShine::PlayRandomShine() {}

}  // namespace Scrumble
