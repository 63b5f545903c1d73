/*
 * Turns the first touch of a living dog into one effect, noting it beforehand, or destroys the
 * item without effect while BlockTrainers is set.
 */
#include "game/yard/Trainer.h"

#include "engine/physics/Contact.h"
#include "game/yard/Dog.h"

namespace Scrumble {

void Trainer::OnContactBegin(const engine::Contact& contact)
{
    auto* other = contact.object.Get<YardEntity>();
    if (Triggered || IsDestroyed() || !IsDog(other) || other->IsDestroyed())
        return;
    if (BlockTrainers) {
        DestroyYardEntity(this);
        return;
    }
    Triggered = true;
    OnDogCollisionEnter(*other);
}

}  // namespace Scrumble
