/*
 * Carries out the merge of two bodies, from working out the result to ending the parents.
 * `ApplyMerge` sets the pay, lets listeners change it, has `Merge` spawn the result and hand out
 * the pay, tells the listeners again and destroys the parents last, so that their traits can be
 * read all the way through. Results are kept as they were spawned, and `Latest` is asked whenever
 * someone wants to know what they are now. `star_` links the two visits to `Surround`, before and
 * after the second round of listeners.
 */
#include "game/yard/MergeEvent.h"

#include <fmt/core.h>

#include "audio/AudioPlayHelper.h"
#include "audio/assets/AudioPicker.h"
#include "engine/base/Log.h"
#include "engine/physics/Collider.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/Selection.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/ScrumblePlatform.h"
#include "game/common/Settings.h"
#include "game/effects/ParticleManager.h"
#include "game/effects/ScrumbleHaptics.h"
#include "game/effects/ScrumbleParticle.h"
#include "game/run/GameManager.h"
#include "game/run/Player.h"
#include "game/yard/Dog.h"
#include "game/yard/MergeManager.h"
#include "game/yard/MergeStar.h"
#include "game/yard/YardDogAnimator.h"
#include "game/yard/traits/Digs.h"
#include "game/yard/traits/ExtraGood.h"
#include "game/yard/traits/Fleas.h"
#include "game/yard/traits/Friendly.h"
#include "game/yard/traits/Showdog.h"
#include "game/yard/traits/Stinky.h"

namespace Scrumble {

using Tamsel::Attempt;

namespace {

void Count(const char* statistic, int amount)
{
    if (IScrumblePlatform* platform = Instance().Platform())
        platform->IncrementStat(statistic, amount, false);
}

bool IsAlive(const Ref<YardEntity>& entity)
{
    // A body can be marked as destroyed while the reference to it still holds.
    return entity && !entity->IsDestroyed();
}

}  // namespace

MergeEvent::MergeEvent(YardEntity& a, YardEntity& b, Vector3 point)
    : EntityA(&a), EntityB(&b), Origin(MergeManager::Instance()), TouchPoint(point.XY())
{
    FindResult();
}

MergeEvent::~MergeEvent() = default;

void MergeEvent::FindResult()
{
    // The larger one becomes `EntityA`, and equal ones keep their order. Its merge result counts;
    // the other is asked only if it has none.
    if (EntityA->Size() < EntityB->Size())
        std::swap(EntityA, EntityB);
    MergeResultData = EntityA->GetMergeResult();
    if (!MergeResultData)
        MergeResultData = EntityB->GetMergeResult();
}

template <class T>
bool MergeEvent::AnyHas() const
{
    return (EntityA && EntityA->TryGetTrait<T>()) || (EntityB && EntityB->TryGetTrait<T>());
}

Selection<Ref<YardEntity>> MergeEvent::Parents() const
{
    return Selection<Ref<YardEntity>>(std::vector{EntityA, EntityB});
}

Dog* MergeEvent::ResultingDog() const
{
    auto* result = ResultingEntity ? ResultingEntity->Get<YardEntity>() : nullptr;
    return result ? dynamic_cast<Dog*>(result->Latest()) : nullptr;
}

Selection<Ref<YardEntity>> MergeEvent::Results() const
{
    Selection<Ref<YardEntity>> results;
    for (const Ref<YardEntity>& entity : ResultingEntities)
        if (entity)
            results.emplace_back(entity->Latest());
    return results;
}

bool MergeEvent::ApplyMerge()
{
    if (!IsAlive(EntityA) || !IsAlive(EntityB))
        return false;
    FindResult();  // sizes may have changed since
    if (!MergeResultData) {
        Log::Error(
            fmt::format("MergeEvent - could not generate merge result from {} / {}", EntityA->Name(), EntityB->Name()));
        return false;
    }
    // Listeners may exchange the two; these are the ones that end.
    const Ref<YardEntity> parents[] = {EntityA, EntityB};
    // Comes before `OnPreMerge`, so that listeners find the pay and can change it. The number of
    // show dogs is kept because those listeners may exchange the parents.
    const int showdogs = SetPay();
    // The event must be owned by a shared pointer. This one also keeps it alive while listeners
    // run.
    const MergeEventPtr self = shared_from_this();
    Attempt("==== MergeManager.ApplyMerge.PreMerge ===", [&] { GameEvents::OnPreMerge(self); });
    Attempt("==== MergeManager.ApplyMerge - Merge Function ===", [&] { Merge(showdogs); });
    Attempt("==== MergeManager.ApplyMerge.OnMerge ===", [&] { GameEvents::OnMerge(self); });
    // A second time after `Celebrate`, since listeners may have replaced the dog, made it grow or
    // changed the points.
    if (const Dog* dog = ResultingDog())  // as large as others have made it
        Attempt("==== MergeManager.ApplyMerge.Surround ===", [&] { Surround(*dog); });
    for (const Ref<YardEntity>& parent : parents)
        YardEntity::DestroyYardEntity(parent.Get());
    return true;
}

int MergeEvent::SetPay()
{
    Points = MergeManager::GetMergePoints(EntityA->Size()) + MergeManager::GetMergePoints(EntityB->Size());
    // Multiplied once, even if both parents have the trait.
    if (AnyHas<ExtraGood>()) {
        Points *= Settings::General::ExtraGoodMultiplier();
        Count("STAT_EXTRAGOOD_BONES", Points);
    }
    const Player* player = Instance().Player();
    Money = player ? player->MergeMoneyBaseline : 1;
    int showdogs = 0;
    bool stinks = false;
    for (const Ref<YardEntity>& parent : {EntityA, EntityB}) {
        showdogs += parent->TryGetTrait<Showdog>() != nullptr;
        // Each parent is judged by itself: fleas on one don't make up for a stinky other.
        stinks = stinks || (parent->TryGetTrait<Stinky>() && !parent->TryGetTrait<Fleas>());
    }
    Money += showdogs * Showdog::MergeBonus();
    // Has to come last, so that it also wipes out the bonus for show dogs.
    if (stinks)
        Points = Money = 0;
    return showdogs;
}

void MergeEvent::Merge(int showdogs)
{
    const Vector3 place(TouchPoint);
    YardEntity* result = YardEntity::SpawnEntity(MergeResultData, Origin.Get(), Vector3(TouchPoint, 100), {}, false);
    if (result) {
        SetResultingEntity(*result);
        // Other results are spawned and paid for as well, but get no star, sound or bark.
        if (IsDog(result))
            Celebrate(*result);
    }
    GameManager* manager = GameManager::Instance();
    if (manager && Points > 0)
        manager->GivePoints(Points, place);
    if (manager && Money > 0) {
        manager->GiveMoney(Money, place);
        // Counted only when money was really paid: two show dogs in a merge that stinks add
        // nothing here.
        if (showdogs > 0)
            Count("STAT_SHOWDOG_MONEY", showdogs * Showdog::MergeBonus());
    }
    Count("STAT_MERGES", 1);
    if (AnyHas<Friendly>())
        Count("STAT_MERGES_FRIENDLY", 1);
    if (EntityA && EntityB && EntityA->Size() == Constants::KING_SIZE && EntityB->Size() == Constants::KING_SIZE)
        if (IScrumblePlatform* platform = Instance().Platform())
            platform->UnlockAchievement("ACH_MERGE_KINGS");
    ScrumbleHaptics::Merge(*this);
}

void MergeEvent::Celebrate(const YardEntity& result)
{
    using Star = ParticleManager::MergeStarType;
    const Vector3 place = result.Object().Position();
    const int size = result.Size();
    if (ParticleManager* particles = Instance().Particles()) {
        // Sizes up to 3 get A, 4 and 5 get B, larger ones C.
        const Star type = size > 5 ? Star::TypeC : size > 3 ? Star::TypeB : Star::TypeA;
        const ScrumbleParticle* effect = particles->SpawnMergeStar(Vector3(TouchPoint), type);
        star_ = effect ? effect->Object().Get<MergeStar>() : nullptr;
    }
    Surround(result);

    const auto play = [&](const Ref<Sonwick::AudioAsset>& sound) {
        if (sound)
            Sonwick::AudioPlayHelper::Play(sound.Get(), place);
    };
    if (const MergeManager* manager = MergeManager::Instance()) {
        // The sound for the size plays in addition to the one for a trait. Of the traits only the
        // first match is heard, so a friendly show dog sounds friendly.
        if (manager->mergeDogsSFX)
            play(manager->mergeDogsSFX->Pick(size));
        if (AnyHas<Friendly>())
            play(manager->mergeFriendlyDogsSFX);
        else if (AnyHas<ExtraGood>())
            play(manager->mergeExtraGoodDogsSFX);
        else if (AnyHas<Showdog>())
            play(manager->mergeShowDogsSFX);
        else if (AnyHas<Digs>())
            play(manager->mergeDigDogsSFX);
    }
    if (const auto* dog = dynamic_cast<const Dog*>(&result))
        play(dog->dogBarkSFX);
}

void MergeEvent::Surround(const YardEntity& result)
{
    const auto* body = result.Object().Get<engine::Collider>();
    const Player* player = Instance().Player();
    // Without a collider the star is fitted to a height of 1, and it gets 0 points if there is no
    // player or the player isn't paid in points. `star_` is empty if no particles were there to
    // make it.
    if (star_)
        star_->Fit(body ? body->Bounds().height : 1,
                   player && player->PaysPoints() ? player->PointsThatCount(Points) : 0);
    if (auto* animator = result.Object().Get<YardDogAnimator>())
        animator->Appear();
}

void MergeEvent::SetResultingEntity(YardEntity& result)
{
    ResultingEntity = &result.Object();
    ResultingEntities.emplace_back(&result);
}

void MergeEvent::AddSecondaryResultingEntity(YardEntity& result)
{
    ResultingEntities.emplace_back(&result);
}

void MergeEvent::RemoveResultingEntity(YardEntity& entity)
{
    // The main result is forgotten only if it is this one; the list loses it in either case.
    if (ResultingEntity == &entity.Object())
        ResultingEntity = nullptr;
    std::erase(ResultingEntities, Ref<YardEntity>(&entity));
}

YardEntity* MergeEvent::ReplaceResult(const CardDataPtr& record, IEventOrigin* origin)
{
    auto* first = ResultingEntity ? ResultingEntity->Get<YardEntity>() : nullptr;
    YardEntity* old = first ? first->Latest() : nullptr;
    // The new body is spawned before the old one is touched, so that a failure leaves the event
    // unchanged.
    YardEntity* result =
        old && !old->IsDestroyed() ? Spawning::SpawnEntity(record, origin, old->Object().Position()) : nullptr;
    if (!result)
        return nullptr;
    // The list holds the body as it was first entered, not what it has become, so `first` has to
    // be removed and not `old`.
    RemoveResultingEntity(*first);
    SetResultingEntity(*result);
    YardEntity::DestroyYardEntity(old);
    // Tells others who took its place: the deferred check in `KingInstance::OnCreate` passes over
    // a King that has a successor.
    old->successor = result;
    return result;
}

}  // namespace Scrumble
