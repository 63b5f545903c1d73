/*
 * Keeps one child active and the others not. Each way of choosing ends in SetChildActive, which
 * remembers the index that stepping goes on from.
 */
#include "look/helpers/ChildActivator.h"

#include "engine/base/Random.h"
#include "engine/objects/SceneObject.h"

namespace Tamsel {

void ChildActivator::SetChildActive(int index)
{
    const int count = Object().ChildCount();
    for (int i = 0; i < count; ++i)
        Object().Child(i).SetActive(i == index);
    if (index >= 0 && index < count)
        activeChildIndex = index;
}

void ChildActivator::SetRandomChildActive()
{
    if (const int count = Object().ChildCount())
        SetChildActive(engine::Sparkle::RandomInt(0, count));
}

void ChildActivator::ActivateNextChild()
{
    // Without children the remainder would be a division by zero.
    if (const int count = Object().ChildCount())
        SetChildActive((activeChildIndex + 1) % count);
}

void ChildActivator::ActivatePreviousChild()
{
    if (const int count = Object().ChildCount())
        SetChildActive((count + activeChildIndex - 1) % count);
}

void ChildActivator::OnEnable()
{
    if (randomizeOnEnable)
        SetRandomChildActive();
    else
        SetChildActive(activeChildIndex);
}

}  // namespace Tamsel
