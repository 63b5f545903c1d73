/*
 * Lists the trainer item classes and carries out an item's single use. The first contact with a
 * dog marks the item as triggered, shows its use and calls the subclass's OnDogCollisionEnter;
 * then the item is destroyed.
 */
#include "game/yard/items/Trainer.h"

#include "audio/AudioPlayHelper.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Contact.h"
#include "engine/tweens/Tween.h"
#include "engine/view/SpriteRenderer.h"
#include "foundation/helpers/LowerCase.h"
#include "game/catalogue/Tooltips.h"
#include "game/yard/Dog.h"
#include "game/yard/items/Leish.h"
#include "game/yard/items/MoneyReward.h"
#include "game/yard/items/ShopItems.h"

namespace Scrumble {

// The same list is read twice: here it declares one function per class, below it calls them to
// fill the family.
#define CLASS(Class) ComponentClass Class##_Class();
#include "game/yard/trainers.def"
#undef CLASS

ComponentFamily TrainerItemFamily()
{
    return ComponentFamily::Of<NonDogEntity>({
        // Random picks go by this order.
        ComponentClass::Of<MoneyReward>(),
        ComponentClass::Of<Leish>(),
        ComponentClass::Of<OpenDogWash>(),
        ComponentClass::Of<OpenPetShop>(),
#define CLASS(Class) Class##_Class(),
#include "game/yard/trainers.def"
#undef CLASS
    });
}

SpritePtr TrainerCard::TooltipOuter() const
{
    return Tooltips::GetSprite("trainer_" + ArtName());
}

std::string Trainer::ID() const
{
    // typeid sees the class of the actual object, so renaming a subclass that has no ID() of its
    // own changes its id.
    return Tamsel::LowerCase(engine::TypeName(typeid(*this)));
}

void Trainer::ShowUse()
{
    constexpr float kSeconds = 0.2f;
    const auto* look = Object().GetInChildren<engine::SpriteRenderer>();
    if (!look || !Object().Parent())
        return;
    const SceneObject& from = look->Object();
    // A sibling rather than a child, so the picture outlives the item, which goes at the end of
    // the frame.
    SceneObject& picture = Object().Parent()->AddChild("UsedItem");
    picture.SetPosition(from.Position());
    picture.SetRotation(from.Rotation());
    // Includes the item's own scale, which the new parent doesn't supply: 0.5 on an item scaled
    // 1.5 gives 0.75.
    picture.SetLocalScale(from.LocalScale() * Object().LocalScale().x);
    auto& shown = picture.Add<engine::SpriteRenderer>();
    shown.sprite = look->sprite;
    shown.sortingLayer = look->sortingLayer;
    shown.sortingOrder = look->sortingOrder + 1;
    // Up and over, as if it were shaken out over the dog.
    engine::Tween::Move(picture, picture.Position() + Vector3{0, 0.35f, 0}, kSeconds);
    engine::Tween::RotateBy(picture, 35, kSeconds).SetEase(engine::Ease::OutBack);
    engine::Tween::Scale(picture, picture.LocalScale() * 1.25f, kSeconds);
    // The callbacks hold references to the picture and its renderer, so it is destroyed only when
    // the fade ends.
    engine::Tween::Value(picture, 1.0f, 0.0f, kSeconds, [&shown](float alpha) { shown.color.a = alpha; })
        .SetEase(engine::Ease::InQuad)
        .OnEnd([&picture] { picture.Destroy(); });
}

void Trainer::OnContactBegin(const engine::Contact& contact)
{
    auto* other = contact.object.Get<YardEntity>();
    if (Triggered || IsDestroyed() || !IsDog(other) || other->IsDestroyed())
        return;
    if (!BlockTrainers) {
        // Set before the effect: the body stays until the frame ends, and another dog touching it
        // must not use it again.
        Triggered = true;
        if (trainerSFX)
            Sonwick::AudioPlayHelper::Play(trainerSFX.Get(), Object().Position());
        ShowUse();
        OnDogCollisionEnter(*other);
    }
    // Reached when trainers are blocked too: the item is then spent without sound or effect.
    DestroyYardEntity(this);
}

}  // namespace Scrumble
