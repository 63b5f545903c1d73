/*
 * Gives the entity's body more weight, its own damping, gravity scale and material, and presses it
 * down at each physics step. SetHeavy works in both directions and does nothing without a body or
 * settings, or once the entity is destroyed.
 */
#include "game/yard/traits/Sleepy.h"

#include "engine/physics/Rigidbody.h"
#include "game/catalogue/ScrumbleExtensions.h"
#include "game/common/Settings.h"
#include "game/run/GameManager.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

void Sleepy::OnStart()
{
    SetHeavy(true);
}

void Sleepy::OnEnable()
{
    SetVFX(true);
    // At the first enabling OnStart is still to come and does this itself. Later ones have no
    // start, so it is done here.
    if (HasStarted())
        SetHeavy(true);
}

void Sleepy::OnDisable()
{
    SetVFX(false);
    SetHeavy(false);
}

void Sleepy::FixedUpdateTrait()
{
    if (const YardEntity* entity = ThisEntity(); entity && entity->Body())
        AddScaledForce(entity->Body(), {0, -moveForce * entity->Body()->Mass()});
}

void Sleepy::SetHeavy(bool heavy)
{
    YardEntity* entity = ThisEntity();
    engine::Rigidbody* body = entity ? entity->Body() : nullptr;
    const SettingsAsset* settings = Settings::Instance();
    if (!body || entity->IsDestroyed() || !settings)
        return;
    // Starting from the original mass keeps a repeated call from multiplying the scale in twice.
    if (heavy)
        body->SetMass(entity->OriginalMass() * settings->SleepyMassScale);
    else
        body->SetAutoMass(true);
    body->SetLinearDamping(heavy ? settings->SleepyLinearDrag : settings->DefaultLinearDrag);
    body->SetAngularDamping(heavy ? settings->SleepyAngularDrag : settings->DefaultAngularDrag);
    body->SetGravityScale(heavy ? settings->SleepyGravityScale : settings->DefaultGravityScale);
    // Without a material for sleepers, the entity gets the same one as when it wakes.
    if (const GameManager* manager = GameManager::Instance())
        entity->SetPhysicsMaterial(heavy && settings->SleepyMaterial ? *settings->SleepyMaterial
                                                                     : manager->TargetEntityMaterial());
}

}  // namespace Scrumble
