#include <set>

#include "game/tags/DogTag.h"
#include "game/yard/traits/Digs.h"

namespace Scrumble::DogTags {

/// Digs dogs dig twice.
class DigDeep final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnDigCalled, &DigDeep::DigAgain); }

    void DigAgain(Ref<Digs> digs)
    {
        // The second dig is told as well.
        if (!digs || !done_.insert(digs->Id()).second)
            return;
        digs->ForceDig();
        Jangle();
    }

    std::set<int> done_;
};

DEFINE_TAG(DigDeep)

}  // namespace Scrumble::DogTags
