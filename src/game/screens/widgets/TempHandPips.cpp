/*
 * Switches on as many pips as "handsRemaining" says, from the front: 3 hands light pips 0 to 2.
 */
#include "game/screens/widgets/TempHandPips.h"

#include "engine/objects/SceneObject.h"
#include "game/common/SharedVariables.h"

namespace Scrumble {

void TempHandPips::OnFrame(float)
{
    const int hands = SharedVariables::Int("handsRemaining");
    for (int i = 0; i < int(HandPips.size()); ++i)
        if (SceneObject* pip = HandPips[std::size_t(i)].Get())
            pip->SetActive(i < hands);
}

}  // namespace Scrumble
