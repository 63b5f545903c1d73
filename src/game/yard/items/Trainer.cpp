#include "game/yard/items/Trainer.h"

#include "audio/AudioPlayHelper.h"
#include "engine/physics/Contact.h"
#include "game/catalogue/Tooltips.h"
#include "game/yard/Dog.h"

namespace Scrumble {

SpritePtr Trainer::TooltipOuter() const
{
    return Tooltips::GetSprite("trainer_" + ArtName());
}

void Trainer::OnContactBegin(const engine::Contact& contact)
{
    auto* other = contact.object.Get<YardEntity>();
    if (Triggered || IsDestroyed() || !IsDog(other) || other->IsDestroyed())
        return;
    if (!BlockTrainers) {
        Triggered = true;
        if (trainerSFX)
            Sonwick::AudioPlayHelper::Play(trainerSFX.Get(), Object().Position());
        OnDogCollisionEnter(*other);
    }
    DestroyYardEntity(this);
}

}  // namespace Scrumble
