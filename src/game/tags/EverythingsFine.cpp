/*
 * Raises the overflow zone's allowance while the tag is there and jangles when the zone's warning
 * comes on. OnTagStart finds the zone that OnFrame then polls; without one, both do nothing.
 */
#include "engine/objects/World.h"
#include "game/tags/DogTag.h"
#include "game/yard/overflow/DogOverflowingZone.h"

namespace Scrumble::DogTags {

/// One dog may rest above the line.
class EverythingsFine final : public DogTag {
    void OnTagStart() override
    {
        zone_ = World::Current().Find<DogOverflowingZone>();
        if (!zone_)
            return;
        zone_->DogsAllowedInZone = 1;
        // Holds its own reference and tests it, as the zone may be gone by then.
        AtEnd([zone = zone_] {
            if (zone)
                zone->DogsAllowedInZone = 0;
        });
    }

    void OnFrame(float) override
    {
        if (!zone_ || Instance().IsPaused() || zone_->WarningActive == warning_)
            return;
        // Keeps the last state seen, so a warning jangles once when it starts and not on every
        // frame.
        warning_ = zone_->WarningActive;
        if (warning_)
            Jangle();
    }

    Ref<DogOverflowingZone> zone_;
    bool warning_ = false;
};

DEFINE_TAG(EverythingsFine)

}  // namespace Scrumble::DogTags
