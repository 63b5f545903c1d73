/*
 * Scales the entity by a modifier kept under the trait's keyword, and settles what is seen when
 * Miniature and Royal meet. SetVFX then hides both single looks in favour of the pair, and brings
 * the other one back when this one goes.
 */
#include "game/yard/traits/SizeTrait.h"

#include "game/yard/YardEntity.h"
#include "game/yard/traits/Miniature.h"
#include "game/yard/traits/Royal.h"

namespace Scrumble {

namespace {

constexpr char kPair[] = "miniature_royal";

template <class T>
T* Find(const YardEntity* entity)
{
    T* trait = entity ? entity->TryGetTrait<T>() : nullptr;
    // A trait that is disabled or about to go does not count as an opposite.
    return trait && !trait->QueuedForDestruction() && trait->IsEnabled() ? trait : nullptr;
}

}  // namespace

SizeTrait* Miniature::Opposite() const
{
    return Find<Royal>(ThisEntity());
}

SizeTrait* Royal::Opposite() const
{
    return Find<Miniature>(ThisEntity());
}

bool SizeTrait::SetVFX(bool active)
{
    const bool shown = Trait::SetVFX(active);
    if (!VFX())
        return shown;
    SizeTrait* opposite = Opposite();
    // The pair needs this look on and an opposite. It has to be settled here, because the look
    // itself is switched off further down.
    if (SceneObject* pair = FindVFXObject(kPair))
        pair->SetActive(VFX()->IsActiveSelf() && opposite);
    if (!opposite)
        return shown;
    if (VFX()->IsActiveSelf()) {
        VFX()->SetActive(false);
        opposite->UpdateVFX();
    } else if (!active) {
        opposite->ShowAlone();
    }
    return shown;
}

void SizeTrait::UpdateVFX()
{
    if (SceneObject* own = VFX())
        own->SetActive(false);
}

void SizeTrait::ShowAlone()
{
    // The base version is called directly, since the one above would turn to the opposite again.
    Trait::SetVFX(true);
}

void SizeTrait::OnStart()
{
    if (YardEntity* entity = ThisEntity())
        entity->SetScaleModifier(Keyword(), Factor());
}

void SizeTrait::OnEnable()
{
    if (YardEntity* entity = ThisEntity())
        entity->SetScaleModifier(Keyword(), Factor());
    SetVFX(true);
}

void SizeTrait::OnDisable()
{
    SetVFX(false);
    if (YardEntity* entity = ThisEntity(); entity && !entity->IsDestroyed())
        entity->RemoveScaleModifier(Keyword());
}

}  // namespace Scrumble
