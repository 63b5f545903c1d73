#include "game/common/Settings.h"
#include "game/run/GameManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Everything in the yard is bouncy.
class BouncyCastle final : public DogTag {
    void OnTagStart() override
    {
        if (!IsCombo())
            Object().Get<Card>()->tooltipRemainsOnSelect = false;  // its words go with the pointer
        GameManager::Instance()->SetTargetEntityMaterial(Bouncy());
        AtEnd([] {
            // Somebody else may have chosen another one.
            if (GameManager* manager = GameManager::Instance(); manager && manager->TargetEntityMaterial() == Bouncy())
                manager->SetTargetEntityMaterial({});
        });
    }
    static engine::PhysicsMaterial Bouncy() { return Settings::Instance()->BouncyCastleMaterial; }
};

DEFINE_TAG(BouncyCastle)

}  // namespace Scrumble::DogTags
