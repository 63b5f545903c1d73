#include "game/run/Player.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle pays as many bones as you have dollars.
class PayToWin final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &PayToWin::OnShuffle); }

    void OnShuffle()
    {
        Jangle();
        PayPoints(Instance().Player()->Money());
    }
};

DEFINE_TAG(PayToWin)

}  // namespace Scrumble::DogTags
