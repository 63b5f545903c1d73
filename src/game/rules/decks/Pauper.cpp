#include "game/rules/DeckBehaviour.h"
#include "game/run/Player.h"

namespace Scrumble {

/// The tag shop has plain tags only.
class Pauper final : public DeckBehaviour {
public:
    void OnGameContinue() override { ThePlayer().PauperMode = true; }
};

DEFINE_CLASS(Pauper)

}  // namespace Scrumble
