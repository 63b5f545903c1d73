/*
 * Runs the life of whatever lies in the yard and keeps the shared lists of it. The lists are
 * derived from `known`: creating, enabling and disabling mark them as changed for RefreshCache,
 * while a new state or a destruction rebuilds them at once. AddYardEntity brings an entity into
 * the yard and then tells its traits; from there frames and steps drive the active traits, the
 * rolling and the timers. Contacts go through TestContact to TryMerge, which hands a fitting pair
 * to the MergeManager. Changes of traits are written into the card data and announced by an event.
 */
#include "game/yard/YardEntity.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/view/SpriteRenderer.h"
#include "foundation/helpers/LowerCase.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/Memory.h"
#include "game/catalogue/Selection.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/InputManager.h"
#include "game/run/GameManager.h"
#include "game/run/ISnapshotTarget.h"
#include "game/yard/Dog.h"
#include "game/yard/DogSpawner.h"
#include "game/yard/MergeManager.h"
#include "game/yard/Spawning.h"
#include "game/yard/YardDogAnimator.h"
#include "game/yard/items/Leish.h"
#include "game/yard/overflow/DogOverflowingZone.h"
#include "game/yard/overflow/EntityThresholdTracker.h"
#include "game/yard/traits/Barky.h"
#include "game/yard/traits/Digs.h"
#include "game/yard/traits/Fleas.h"
#include "game/yard/traits/Pack.h"
#include "game/yard/traits/Zoomy.h"

namespace Scrumble {

using Tamsel::LowerCase;

namespace {

constexpr float kLowestPlace = -30;
// Contacts aren't necessarily reported in each step, so an entity counts as grounded for about
// four steps after the last one.
constexpr float kGroundedFor = 4 * engine::Time::kStep;
constexpr float kShownScale = 0.5f;  // templates are twice as large as what they show
constexpr float kResizeSeconds = 0.3f;
constexpr char kFloorTag[] = "YardFloor";

bool Approximately(float a, float b)
{
    // The tolerance grows with the larger value, to 1.5e-6 around 1.5. The tiny lower limit is for
    // two zeros, whose difference of 0 would otherwise not be below a tolerance of 0.
    return std::abs(b - a) <
           std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

template <class List, class T>
bool Contains(const List& list, const T& item)
{
    return std::find(list.begin(), list.end(), item) != list.end();
}

}  // namespace

// -- everybody in the yard

struct YardEntity::Lists {
    std::vector<Ref<YardEntity>> known;  // in the order of creation
    // Active objects in whatever state; the lists below take only those whose state is Yard.
    std::vector<Ref<YardEntity>> all;
    Tamsel::SafeList<Ref<YardEntity>> active;
    std::vector<Ref<engine::Rigidbody>> bodies;
    std::map<int, std::vector<Ref<YardEntity>>> bySize;
    // Set when `known` or the activity of an object has changed and the other lists haven't caught
    // up.
    bool changed = false;

    void Rebuild()
    {
        changed = false;
        all.clear();
        bodies.clear();
        // Only the groups are emptied, and the keys stay. A reference from GetEntitiesBySize
        // therefore still points to a vector, though its contents change with each rebuild.
        for (auto& [size, entities] : bySize)
            entities.clear();
        std::vector<Ref<YardEntity>> inYard;
        for (const Ref<YardEntity>& entity : known) {
            if (!entity || !entity->Object().IsActive())
                continue;
            all.push_back(entity);
            if (entity->state_ != EntityVisualState::Yard)
                continue;
            inYard.push_back(entity);
            bySize[entity->Size()].push_back(entity);
            if (entity->body_)
                bodies.push_back(entity->body_);
        }
        // Gathered apart and handed over in one go, so `active` isn't half filled while the
        // entities are asked for their size.
        active.Assign(std::move(inYard));
    }
};

YardEntity::Lists& YardEntity::GetLists()
{
    // Not deleted, so entities that are destroyed while the program ends still find their lists.
    static Lists* lists = new Lists;
    return *lists;
}

const Tamsel::SafeList<Ref<YardEntity>>& YardEntity::ActiveEntities()
{
    return GetLists().active;
}

const std::vector<Ref<engine::Rigidbody>>& YardEntity::ActiveEntityBodies()
{
    return GetLists().bodies;
}

// Replaces the bodies of the yard's entities with those found in the world. This lasts until the
// next Rebuild, which puts the narrower list back.
void YardEntity::TakeAllBodies()
{
    const std::vector<engine::Rigidbody*> all = World::Current().FindAll<engine::Rigidbody>();
    GetLists().bodies.assign(all.begin(), all.end());
}

Selection<Ref<YardEntity>> YardEntity::Dogs()
{
    Selection<Ref<YardEntity>> dogs;
    // The list can still hold someone who is about to go, hence the checks. The result is a copy
    // and stays as it is when the lists are rebuilt.
    for (const Ref<YardEntity>& entity : ActiveEntities())
        if (entity && !entity->IsDestroyed() && !entity->isMerging && IsDog(entity.Get()))
            dogs.push_back(entity);
    return dogs;
}

const std::vector<Ref<YardEntity>>& YardEntity::AllEntities()
{
    return GetLists().all;
}

const std::vector<Ref<YardEntity>>& YardEntity::GetEntitiesBySize(int size)
{
    // Gives the reference something to point to for a size that nobody has had, without adding a
    // key to the map.
    static const std::vector<Ref<YardEntity>> none;
    const auto& bySize = GetLists().bySize;
    const auto found = bySize.find(size);
    return found == bySize.end() ? none : found->second;
}

// Looks only among those in the yard; entities without card data are passed over. Null if nobody
// has the id.
YardEntity* YardEntity::Find(int id)
{
    for (const Ref<YardEntity>& entity : ActiveEntities())
        if (entity && entity->EntityData() && entity->EntityData()->IDName() == id)
            return entity.Get();
    return nullptr;
}

void YardEntity::AddYardEntity(YardEntity& entity)
{
    // Comes first because it rebuilds the lists: when OnSpawn tells the traits at the end, they
    // already find the entity among the active ones.
    entity.SetState(EntityVisualState::Yard);
    GameEvents::AddListener(&entity, &YardEntity::OnUIHighlight);
    // The listener was added only now, so a highlight that is already on has to be applied by
    // hand.
    if (UIHighlight::HighlightData highlight = UIHighlight::ActiveHighlight(); highlight.enabled)
        entity.OnUIHighlight(highlight);
    if (GameManager* manager = GameManager::Instance()) {
        entity.SetPhysicsMaterial(manager->TargetEntityMaterial());
        if (IRaycaster::LockActive("physics"))
            manager->UpdateInteraction();  // whoever comes while the yard stands still does so too
    }
    entity.Object().Add<EntityThresholdTracker>();
    entity.OnSpawn();
}

void YardEntity::DestroyYardEntity(YardEntity* entity)
{
    if (entity)
        entity->Object().Destroy();
}

void YardEntity::RefreshCache()
{
    // However many entities were created, enabled or disabled since the last call, this makes one
    // rebuild of it.
    if (Lists& lists = GetLists(); lists.changed)
        lists.Rebuild();
}

void YardEntity::ResetStatics()
{
    // These switches are static and outlive the entities, so they keep their values until they are
    // put back here.
    Digs::overrideDig = false;
    NaturalMergesOnly = Trainer::BlockTrainers = Switch();
    Leish::ShortLeashActive = Leish::LongLeashActive = Barky::AdditionalBark = Pack::ShepherdActive = Switch();
    Zoomy::OverrideZoomAction.Clear();
    DogOverflowingZone::SetOverflowDisabled(false);
    Lists& lists = GetLists();
    // Only empty references go; entities that still exist stay known and are sorted in again by
    // the rebuild.
    std::erase_if(lists.known, [](const Ref<YardEntity>& entity) { return !entity; });
    lists.Rebuild();
}

YardEntity* YardEntity::SpawnEntity(Card& card, IEventOrigin* origin, std::optional<Vector3> position,
                                    std::optional<Quaternion> rotation, bool AllowPreSpawn)
{
    return Spawning::SpawnEntity(card.Data(), origin, position, rotation, AllowPreSpawn);
}

YardEntity* YardEntity::SpawnEntity(const CardDataPtr& data, IEventOrigin* origin, std::optional<Vector3> position,
                                    std::optional<Quaternion> rotation, bool AllowPreSpawn)
{
    return Spawning::SpawnEntity(data, origin, position, rotation, AllowPreSpawn);
}

// -- life

void YardEntity::OnCreate()
{
    body_ = Object().Get<engine::Rigidbody>();
    // Without a body the original mass is 0.
    originalMass_ = body_ ? body_->Mass() : 0;
    Lists& lists = GetLists();
    lists.known.emplace_back(this);
    // The entity isn't in the other lists yet. It gets there with the next rebuild, and into the
    // active ones once its state is Yard.
    lists.changed = true;
}

void YardEntity::OnEnable()
{
    GetLists().changed = true;
}

void YardEntity::OnDisable()
{
    GetLists().changed = true;
}

void YardEntity::OnDestroy()
{
    Lists& lists = GetLists();
    // Taken out and rebuilt before the event is posted, so that listeners no longer meet this
    // entity in the lists.
    std::erase(lists.known, Ref<YardEntity>(this));
    lists.Rebuild();
    Events::OnEntityDestroyed event;
    event.Entity = this;
    GameEvents::Post(std::move(event));
}

void YardEntity::SetState(EntityVisualState state)
{
    state_ = state;
    // Rebuilt at once and not just marked, since callers such as AddYardEntity go on to code that
    // reads the lists.
    GetLists().Rebuild();
}

void YardEntity::OnSpawn()
{
    IsSpawning = false;
    // Unlike the updates, this also reaches traits that are disabled or already triggered.
    const auto traits = CollectTraits();
    for (const Ref<Trait>& trait : *traits)
        if (trait)
            trait->OnEntitySpawned();
}

template <class Call>
void YardEntity::ForActiveTraits(Call call)
{
    const auto traits = CollectTraits();  // stays as it is while a trait adds or removes some
    // The conditions are tested right before each call, so a trait that an earlier one has just
    // disabled or triggered is skipped in the same round.
    for (const Ref<Trait>& trait : *traits)
        if (trait && trait->IsEnabled() && !trait->triggered)
            call(*trait);
}

void YardEntity::OnFrame(float)
{
    // Catches whoever has got out of the yard and would fall on and on. It stands before the pause
    // check and so works during a pause too.
    if (Object().Position().y < kLowestPlace)
        Object().Destroy();
    if (!Instance().IsPaused())
        ForActiveTraits([](Trait& trait) { trait.UpdateTrait(); });
}

void YardEntity::OnStep(float seconds)
{
    if (Instance().IsPaused())
        return;
    TimeSinceSpawned += seconds;
    // OnContactStay keeps refilling the timer; once contacts cease it runs down, and the step
    // after that clears the flag.
    if (groundedTimer_ > 0)
        groundedTimer_ -= seconds;
    else
        isGrounded_ = false;
    if (isGrounded_)
        SlowRolling(seconds);
    // Acts just once, when a delay set by CancelMerge runs out. With no delay running, isMerging
    // is left alone, so a flag set for another reason isn't cleared here.
    if (mergeDelay_ > 0 && (mergeDelay_ -= seconds) <= 0)
        isMerging = false;
    ForActiveTraits([](Trait& trait) { trait.FixedUpdateTrait(); });
}

// -- the body

void YardEntity::SlowRolling(float seconds)
{
    // Below the second one it may fall asleep, which a change would put off.
    constexpr float kLoss = 300, kSlowest = 4;  // degrees
    // A missing or sleeping body counts as not spinning, which also keeps the line below from
    // using a null body.
    const float spin = body_ && body_->IsAwake() ? body_->AngularVelocity() : 0;
    // A spin of -100 loses 6 in a step of 0.02 seconds and becomes -94: the size shrinks and the
    // sign is kept. The lower limit of 0 stops a slow spin from turning into one the other way.
    if (std::abs(spin) > kSlowest)
        body_->SetAngularVelocity(std::copysign(std::max(std::abs(spin) - kLoss * seconds, 0.0f), spin));
}

void YardEntity::FallSlowly()
{
    // Set even without a body, because RememberInYard saves it and calls this method again after
    // loading.
    isThrown_ = true;
    if (!body_)
        return;
    if (const DogSpawner* spawner = DogSpawner::Instance()) {
        body_->SetIncludeLayers(spawner->includedLayers);
        body_->SetExcludeLayers(spawner->excludedLayers);
    }
    body_->SetGravityScale(Spawning::kThrownGravity);
    // The damping is halved from its present value, so a second call on the same body would leave
    // a quarter. Call it once for each body.
    body_->SetLinearDamping(body_->LinearDamping() / 2);
    body_->SetAngularDamping(body_->AngularDamping() / 2);
}

void YardEntity::TakeShownSize()
{
    // Remembered before it is overwritten, as ApplyCombinedScale computes from it. A second call
    // would take the shown 0.5 for the original.
    originalScale_ = Object().LocalScale();
    Object().SetLocalScale(kShownScale);
}

void YardEntity::TurnRed()
{
    // Saved by RememberInYard, which colours the parts again after loading.
    isRed_ = true;
    for (auto* part : Object().GetAllInChildren<engine::SpriteRenderer>(true))
        part->color = Color{1, 0, 0, 1};
}

void YardEntity::SetPhysicsMaterial(engine::PhysicsMaterial material)
{
    if (HasEnded())
        return;
    if (body_)
        body_->SetMaterial(material);
    for (engine::Collider* collider : Object().GetAllInChildren<engine::Collider>(true))
        collider->SetMaterial(material);
}

void YardEntity::SetScaleModifier(const std::string& key, float multiplier)
{
    // A key holds one factor: setting it again replaces the old one and doesn't add to it.
    scaleModifiers_[key] = multiplier;
    ApplyCombinedScale();
}

void YardEntity::RemoveScaleModifier(const std::string& key)
{
    // An unknown key changes nothing and starts no tween.
    if (scaleModifiers_.erase(key))
        ApplyCombinedScale();
}

void YardEntity::ApplyCombinedScale()
{
    const auto wants = [&](float factor) {
        return std::any_of(scaleModifiers_.begin(), scaleModifiers_.end(),
                           [&](const auto& modifier) { return Approximately(modifier.second, factor); });
    };
    // Factors aren't multiplied. Two of 1.5 still give 1.5, 1.5 together with 0.75 gives 1, and
    // other values have no effect on the size.
    const bool large = wants(1.5f), small = wants(0.75f);
    const float factor = large == small ? 1 : large ? 1.5f : 0.75f;
    // The old tween has to end first, or two of them would pull at the same scale.
    scaleTween_.Stop();
    if (auto* animator = Object().Get<YardDogAnimator>())
        animator->ChangeSizeAnimator(factor);
    // The target starts from the original scale and not from the present one, so repeated changes
    // don't pile up. An enlarged dog ends at 0.5 * 1.5 = 0.75 of its original scale.
    scaleTween_ = engine::Tween::Scale(Object(), originalScale_ * (kShownScale * factor), kResizeSeconds);
}

// -- the record

CardDataPtr YardEntity::CreateCopy() const
{
    // Needs card data; there is no check for null here.
    const CardDataPtr copy = entityData_->Copy();
    copy->OwnComponentValues();
    std::vector<std::string> keywords = copy->Behaviours();
    // Adds the traits that the entity has now to those in its data, leaving out keywords that are
    // already listed.
    for (const Ref<Trait>& trait : Behaviours())
        if (trait && !Contains(keywords, trait->Keyword()))
            keywords.push_back(trait->Keyword());
    copy->SetBehaviours(keywords);
    return copy;
}

std::vector<std::string> YardEntity::TraitKeywords() const
{
    std::vector<std::string> keywords;
    for (const Ref<Trait>& trait : Behaviours())
        if (trait)
            keywords.push_back(trait->Keyword());
    return keywords;
}

void YardEntity::LoadFrom(const CardData& snapshot)
{
    for (auto* target : Object().GetAll<ISnapshotTarget>())
        target->LoadFrom(snapshot);
}

void YardEntity::SaveTo(CardData& snapshot)
{
    for (auto* target : Object().GetAll<ISnapshotTarget>())
        target->SaveTo(snapshot);
}

// Serves both saving and loading: the same calls on `memory` write the values or fill them in, and
// what follows the return is for loading alone. The order of the traits and the names has to be
// the same both ways.
void YardEntity::RememberInYard(Memory& memory)
{
    const auto traits = CollectTraits();
    for (const Ref<Trait>& trait : *traits)
        if (trait)
            trait->RememberInYard(memory);
    // When loading this starts as false and gets its value from the memory in the next line.
    bool isAtRest = memory.Writes() && body_ && body_->IsAtRest();
    memory("thrown", isThrown_)("atRest", isAtRest)("red", isRed_);
    if (memory.Writes())
        return;
    scaleTween_.Stop(true);
    // The flags alone don't change the body or the sprites, so the methods that set them are run
    // again.
    if (isThrown_)
        FallSlowly();
    if (isRed_)
        TurnRed();
    // Comes after FallSlowly, so that nothing here touches the body once it has been put to rest.
    if (isAtRest && body_)
        body_->SetAtRest();
}

std::string YardEntity::ID() const
{
    return entityData_ ? entityData_->BaseComponent() : std::string();
}

std::string YardEntity::UnlockID() const
{
    return entityData_ ? "entity." + LowerCase(entityData_->Image()) : "entity";
}

IEntityHolder* YardEntity::Holder() const
{
    return DogSpawner::Instance();
}

bool YardEntity::IsType(std::type_index type) const
{
    return TypeRules::IsType(*this, type);
}

// -- traits

std::shared_ptr<const std::vector<Ref<Trait>>> YardEntity::CollectTraits() const
{
    const auto& components = Object().Components();
    const int last = components.empty() ? 0 : components.back()->Id();
    if (!behaviours_ || componentCount_ != components.size() || lastComponent_ != last) {
        auto traits = std::make_shared<std::vector<Ref<Trait>>>();
        // A trait waiting for its destruction is still among the components but no longer counts.
        for (const auto& component : components)
            if (auto* trait = dynamic_cast<Trait*>(component.get()); trait && !trait->QueuedForDestruction())
                traits->emplace_back(trait);
        behaviours_ = std::move(traits);
        componentCount_ = components.size();
        lastComponent_ = last;
    }
    return behaviours_;
}

Trait* YardEntity::TryGetTrait(std::string_view keyword) const
{
    if (!HasEnded())
        for (const Ref<Trait>& trait : Behaviours())
            if (trait && trait->Keyword() == keyword)
                return trait.Get();
    return nullptr;
}

// With a null list this is just a question, answered at the first match. Otherwise matches are
// appended, and the result tells whether the list holds anything, so pass in an empty one.
bool YardEntity::TryGetTraits(bool good, std::vector<Trait*>* traits) const
{
    for (const Ref<Trait>& trait : Behaviours()) {
        if (!trait || trait->IsGoodBehaviour() != good)
            continue;
        if (!traits)
            return true;
        traits->push_back(trait.Get());
    }
    return traits && !traits->empty();
}

bool YardEntity::HasFleas() const
{
    const Fleas* fleas = TryGetTrait<Fleas>();
    // A disabled trait doesn't count here, though TryGetTrait finds it.
    return fleas && fleas->IsEnabled();
}

void YardEntity::TellTraitAdded(Trait& trait)
{
    // Written into the data before the trait and the listeners are told, so they find the keyword
    // there.
    if (entityData_)
        entityData_->AddBehaviour(trait.Keyword());
    trait.OnTraitAdded();
    TellModified();
}

Trait* YardEntity::AddTrait(std::string_view keyword, bool beginEnabled)
{
    // An entity that has a successor passes the trait on to it, and so on down the chain, so the
    // effect isn't lost with the old one.
    if (successor)
        return successor->AddTrait(keyword, beginEnabled);
    // A trait isn't added twice. The one present is returned as it is: beginEnabled has no
    // influence on it, and no event is posted.
    if (Trait* present = TryGetTrait(keyword))
        return present;
    Trait* added = Trait::AddTraitFromKeyword(Object(), keyword, beginEnabled);
    if (!added) {
        Log::Error("There is no trait called \"" + std::string(keyword) + "\"");
        return nullptr;
    }
    if (entityData_)
        entityData_->AddBehaviour(std::string(keyword));
    TellModified();
    return added;
}

void YardEntity::AddTrait(std::type_index trait)
{
    const std::string_view keyword = Trait::KeywordOf(trait);
    // A type without a keyword is ignored.
    if (!keyword.empty())
        AddTrait(keyword, true);
}

void YardEntity::RemoveTrait(Trait& trait)
{
    TakeOff(trait);
    TellModified();
}

// Posts no event, so that RemoveTraits can take off several traits and announce them once.
void YardEntity::TakeOff(Trait& trait)
{
    if (entityData_)
        entityData_->RemoveBehaviour(trait.Keyword());
    trait.OnTraitRemoved();
    // The trait may remain among the components for a while, with number and last id unchanged, so
    // the stored list is dropped by hand.
    behaviours_ = nullptr;
}

bool YardEntity::RemoveTrait(std::string_view keyword)
{
    // The reference passed on comes from the entity's own traits; an unknown keyword changes
    // nothing and posts no event.
    Trait* trait = TryGetTrait(keyword);
    if (!trait)
        return false;
    RemoveTrait(*trait);
    return true;
}

bool YardEntity::RemoveTraits(const std::vector<std::string>& keywords)
{
    bool had = false;
    for (const std::string& keyword : keywords)
        if (Trait* trait = TryGetTrait(keyword)) {
            TakeOff(*trait);
            had = true;
        }
    if (had)
        TellModified();
    return had;
}

void YardEntity::TellModified()
{
    Events::OnEntityModified event;
    event.Entity = this;
    GameEvents::Post(std::move(event));
}

// -- merging

void YardEntity::OnContactBegin(const engine::Contact& contact)
{
    TestContact(contact, contact.object.Get<YardEntity>());
}

void YardEntity::OnContactStay(const engine::Contact& contact)
{
    YardEntity* other = contact.object.Get<YardEntity>();
    // Another entity or the floor counts as ground, a wall doesn't: someone sliding down a wall
    // isn't grounded.
    if ((other && other != this) || contact.object.tag == kFloorTag) {
        isGrounded_ = true;
        groundedTimer_ = kGroundedFor;
    }
    // Tested again while the contact lasts, since two dogs may have touched before both were old
    // enough or while one had a merge delay. Without this they would lie side by side unmerged.
    TestContact(contact, other);
}

void YardEntity::TestContact(const engine::Contact& contact, YardEntity* other)
{
    // A sum of steps can lie a little below the time that they stand for.
    constexpr float kOldEnough = SPAWN_MERGE_DELAY - engine::Time::kStep / 10;
    // The conditions hold for both sides: a dog that has just come isn't merged, however long the
    // other has been there.
    if (!other || isMerging || other->isMerging || CollideOverride || other->CollideOverride ||
        TimeSinceSpawned < kOldEnough || other->TimeSinceSpawned < kOldEnough)
        return;
    // The namespace is needed because the member IsType hides the free function.
    if (Scrumble::IsType<Dog>(this) && IsSameType(other, this))
        TryMerge(other, contact.point);
}

void YardEntity::TryMerge(YardEntity* otherEntity, Vector2 contactPoint)
{
    // Doesn't rely on the checks of TestContact, so a direct call with null, with the entity
    // itself or with someone already merging does nothing.
    if (!otherEntity || otherEntity == this || isMerging || otherEntity->isMerging || IsDestroyed() ||
        otherEntity->IsDestroyed())
        return;
    // One reason is enough: a fitting size, a fitting trait, or force on either side. Force also
    // works while NaturalMergesOnly is set, as that is only looked at in the two comparisons.
    if (!CompareSize(*otherEntity) && !CompareTraits(*otherEntity) && !mergeOverride.forceMerge &&
        !otherEntity->mergeOverride.forceMerge)
        return;
    // An exception from an announcement is logged here and doesn't travel on into the contact
    // callback. The pair isn't registered in that case.
    try {
        GameEvents::OnEntityAboutToMerge(this);
        GameEvents::OnEntityAboutToMerge(otherEntity);
        if (MergeManager* manager = MergeManager::Instance())
            manager->RegisterMergeCandidate(this, otherEntity, contactPoint);
    } catch (...) {
        Tamsel::ReportingExtensions::LogCurrentException("YardEntity.TryMerge");
    }
}

void YardEntity::CancelMerge(float seconds)
{
    // CancelMerge(2) bars merges for two seconds by raising isMerging, which also keeps the entity
    // out of Dogs(); OnStep lowers it again. With 0 or less, merging is allowed at once.
    mergeDelay_ = seconds;
    isMerging = seconds > 0;
}

bool YardEntity::CompareSize(const YardEntity& other) const
{
    const int size = Size(), otherSize = other.Size();
    const bool equal = size == otherSize;
    // The override lists are ignored here, both those that allow and those that forbid.
    if (NaturalMergesOnly)
        return equal;
    // Permission from either side is enough and goes before exclusions: a size 2 that allows 3
    // fits a size 3, whichever of the two is asked. Without it, sizes must be equal, and an
    // exclusion on one side is enough to refuse.
    if (Contains(mergeOverride.additionalValidSizes, otherSize) ||
        Contains(other.mergeOverride.additionalValidSizes, size))
        return true;
    return equal && !Contains(mergeOverride.excludedSizes, otherSize) &&
           !Contains(other.mergeOverride.excludedSizes, size);
}

bool YardEntity::CompareTraits(const YardEntity& other) const
{
    if (NaturalMergesOnly)
        return false;
    const auto hasAny = [](const YardEntity& entity, const std::vector<std::string>& keywords) {
        return std::any_of(keywords.begin(), keywords.end(),
                           [&](const std::string& keyword) { return entity.TryGetTrait(keyword) != nullptr; });
    };
    // Each side's list is held against the traits of the other, so the answer doesn't depend on
    // who is asked.
    return hasAny(other, mergeOverride.additionalTraits) || hasAny(*this, other.mergeOverride.additionalTraits);
}

// -- for the input and for effects

Vector2 YardEntity::InputTargetPosition() const
{
    return Object().Position().XY();
}

bool YardEntity::SetAsInputTarget()
{
    // Without an input manager nothing moves, but the answer is still true.
    if (InputManager* input = InputManager::Instance())
        input->MovePointerTo(&Object());
    return true;
}

Tamsel::ListenerResponse YardEntity::OnUIHighlight(UIHighlight::HighlightData& highlight)
{
    if (HasEnded())
        return Tamsel::ListenerResponse::Continue;
    const std::string id = entityData_ ? std::to_string(entityData_->IDName()) : std::string();
    const auto& lit = highlight.highlightedComponents;
    // Dimmed if a highlight is on and names neither the object nor its card id. Once the highlight
    // is off this is false, and the loop below writes 0, which takes the dimming away.
    const bool dimmed = highlight.enabled && !lit.count(Object().Name()) && !lit.count(id);
    for (auto* renderer : Object().GetAllInChildren<engine::SpriteRenderer>(true)) {
        renderer->properties.SetFloat("_Dimmed", dimmed ? 1.0f : 0.0f);
        renderer->properties.SetColor("_DimmedFill", Constants::GetColour("global/challenge_d_purple"));
    }
    return Tamsel::ListenerResponse::Continue;
}

}  // namespace Scrumble
