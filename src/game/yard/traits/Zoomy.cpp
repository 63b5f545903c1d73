/*
 * Counts how long the dog has been out of the detector's reach and, past a threshold, plays a copy
 * of it as a card and destroys the original. Physics steps drive the count, TryZoom decides
 * whether it may act, and StandardZoom does the work unless an override takes its place.
 */
#include "game/yard/traits/Zoomy.h"

#include "audio/AudioPlayHelper.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/objects/World.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/run/GameManager.h"
#include "game/yard/TopDogDetector.h"
#include "game/yard/YardEntity.h"
#include "game/yard/overflow/DogOverflowingZone.h"

namespace Scrumble {

namespace {

constexpr char kSound[] = "sfx_trait_zoomy_random";

}  // namespace

void Zoomy::OnTraitAdded()
{
    Trait::OnTraitAdded();
    RememberPlace();  // it may have to go before it starts
}

void Zoomy::OnStart()
{
    RememberPlace();  // with fleas, that is when they are gone
}

void Zoomy::RememberPlace()
{
    playPosition_ = Object().Position();
    // Keeps the dog's x and z but takes the zone's height: a dog at (2, -3, 0) with the zone at y
    // 5 gives (2, 5, 0).
    if (const auto* zone = engine::World::Current().Find<DogOverflowingZone>())
        playPosition_.y = zone->Object().Position().y;
    else
        Log::Warning("Zoomy: Could not find DogOverflowingZone.");
}

void Zoomy::FixedUpdateTrait()
{
    const YardEntity* entity = ThisEntity();
    if (!entity)
        return;
    const TopDogDetector* detector = TopDogDetector::Instance();
    if (detector && detector->IsHit(*entity)) {
        // Only unbroken time counts: after 0.9 seconds buried, a single hit starts it from 0.
        buriedTime_ = 0;
        return;
    }
    buriedTime_ += engine::Time::Delta();
    if (buriedTime_ >= buriedThreshold && !isZooming_)
        TryZoom();
}

void Zoomy::TryZoom()
{
    const YardEntity* entity = ThisEntity();
    const GameManager* manager = GameManager::Instance();
    // Leaves isZooming_ unset, so a dog still buried tries again on the next step, such as after
    // the shop.
    if (!entity || entity->IsDestroyed() || (manager && manager->InShop()))
        return;
    // Set before acting, so later steps can't start a second zoom.
    isZooming_ = true;
    // An override replaces everything in StandardZoom, including the copy and the destruction.
    if (OverrideZoomAction.Count() > 0)
        OverrideZoomAction(*this);
    else
        StandardZoom();
}

void Zoomy::StandardZoom()
{
    YardEntity* entity = ThisEntity();
    NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
    if (!entity || !mover)
        return;
    const Vector3 place = Object().Position();
    Card* card = mover->PlayCard(entity->CreateCopy(), place, playPosition_, this);
    if (Sonwick::AudioPlayHelper::Find(kSound))
        Sonwick::AudioPlayHelper::Play(kSound, place);
    OnZoom(card);
    // Last, so that OnZoom runs before the dog is told to go.
    Object().Destroy();
}

Vector3 Zoomy::ParticleFollowPosition() const
{
    return VFX() ? VFX()->Position() : Object().Position();
}

}  // namespace Scrumble
