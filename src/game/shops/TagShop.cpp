#include "game/shops/TagShop.h"

#include "foundation/reporting/ReportingExtensions.h"
#include "game/common/GameEvents.h"

namespace Scrumble {

void TagShop::ReRollTagShop()
{
    try {
        GameEvents::OnRerollShop.Invoke(this);
    } catch (...) {
        Tamsel::ReportingExtensions::LogCurrentException("OnRerollShop");
    }
}

}  // namespace Scrumble
