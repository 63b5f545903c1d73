/*
 * Swings objects by a sine of the time elapsed, each from its own phase if wanted. The list and
 * the phases are set up once, at creation.
 */
#include "look/effects/SimpleSway.h"

#include <cmath>
#include <numbers>

#include "engine/base/Random.h"
#include "engine/objects/SceneObject.h"

namespace Tamsel {

void SimpleSway::OnCreate()
{
    if (AffectAllChildren) {
        swayingObjects.clear();
        for (int i = 0; i < Object().ChildCount(); ++i)
            swayingObjects.emplace_back(&Object().Child(i));
    }
    if (!randomOffsetPerObject)
        return;
    offsets.resize(swayingObjects.size());
    for (float& offset : offsets)
        offset = engine::Sparkle::RandomFloat(0, 2 * std::numbers::pi_v<float>);
}

void SimpleSway::OnFrame(float seconds)
{
    timeElapsed += seconds * speed;
    for (std::size_t i = 0; i < swayingObjects.size(); ++i) {
        // Objects without a phase of their own, such as those added later, swing in step from 0.
        const float ahead = randomOffsetPerObject && i < offsets.size() ? offsets[i] : 0;
        // The angle is replaced, not added to: an amount of 3 at a sine of 0.5 gives 1.5 degrees.
        if (swayingObjects[i])
            swayingObjects[i]->SetAngle(swayAmount * std::sin(timeElapsed + ahead));
    }
}

}  // namespace Tamsel
