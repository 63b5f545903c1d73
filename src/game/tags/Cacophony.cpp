/*
 * Pays bones for the dogs a completed bark has reached, and jangles even if there were none.
 */
#include "game/run/GameManager.h"
#include "game/tags/DogTag.h"
#include "game/yard/traits/Barky.h"

namespace Scrumble::DogTags {

/// 30 bones for every dog that a bark reaches.
class Cacophony final : public DogTag {
    void OnTagStart() override { Listen(Barky::OnBark, &Cacophony::OnBark); }
    void OnBark(Barky& barker)
    {
        if (!barker.BarkCompleted)
            return;
        Jangle();
        // Each dog is paid separately at its own position, so four dogs make four payments of 30.
        for (const Ref<YardEntity>& dog : Selection<Ref<YardEntity>>(barker.ObjectsBarkedAt).Dogs())
            GameManager::Instance()->GivePoints(30, dog->Object().Position());
    }
};

DEFINE_TAG(Cacophony)

}  // namespace Scrumble::DogTags
