#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/Rigidbody.h"
#include "engine/tweens/Tween.h"
#include "foundation/Events.h"
#include "foundation/collections/SafeList.h"
#include "foundation/input/IInputTarget.h"
#include "game/Engine.h"
#include "game/cards/ICardVisual.h"
#include "game/catalogue/ICardEntity.h"
#include "game/catalogue/Switch.h"
#include "game/effects/IParticleFollowTarget.h"
#include "game/interface/UIHighlight.h"
#include "game/unlocks/IUnlockable.h"
#include "game/yard/MergeOverride.h"
#include "game/yard/traits/Trait.h"

namespace Scrumble {

class Card;
template <class Pointer>
class Selection;
using Tamsel::IEventOrigin;

/// A body in the yard: a dog, a trainer item, a rock. It holds its own record, its traits and its exceptions from the
/// rules of merging, and notices whom it touches.
///
///     for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
///         if (entity && entity->TryGetTrait<Barky>()) ...
///
/// Bodies are made by `Spawning`. Switched off, it also sits on each card of a dog, and speaks for the dog that the
/// card will become; there it takes no part in the yard.
class YardEntity : public Component,
                   public ICardEntity,
                   public virtual IUnlockable,
                   public virtual Tamsel::IInputTarget,
                   public IParticleFollowTarget {
public:
    struct Events {
        struct EntityEvent : Tamsel::IEvent {
            Ref<YardEntity> Entity;
        };
        struct OnEntityModified : EntityEvent {};   ///< a trait came or went
        struct OnEntityDestroyed : EntityEvent {};  ///< it goes now
    };

    /// Younger bodies don't merge, in seconds.
    static constexpr float SPAWN_MERGE_DELAY = 0.1f;
    /// While it is set, only equal sizes merge. A match begins without it.
    static inline Switch NaturalMergesOnly;

    float TimeSinceSpawned = 0;
    bool isMerging = false;        ///< about to vanish in a merge
    bool IsSpawning = false;       ///< not complete yet
    bool CollideOverride = false;  ///< merges with nobody
    Ref<YardEntity> successor;     ///< who has taken its place, while it goes: ask `Latest`
    MergeOverride mergeOverride;

    // -- everybody in the yard, in the order of coming. A body leaves when it is really gone, at the end of the frame.

    /// May be walked while it changes.
    static const Tamsel::SafeList<Ref<YardEntity>>& ActiveEntities();
    static const std::vector<Ref<engine::Rigidbody>>& ActiveEntityBodies();
    /// Until the yard changes, every body of the scene is among them.
    static void TakeAllBodies();
    /// Whatever counts as a dog, without those that are about to vanish: merging, or replaced in this very frame.
    static Selection<Ref<YardEntity>> Dogs();
    /// All there are in the scene, also those on cards.
    static const std::vector<Ref<YardEntity>>& AllEntities();
    /// By the sizes that they had when somebody came or went last.
    static const std::vector<Ref<YardEntity>>& GetEntitiesBySize(int size);
    /// By the id of its record; null if there is none.
    static YardEntity* Find(int id);
    template <class T>
    static void GetEntities(std::vector<T*>& entities)
    {
        for (const Ref<YardEntity>& entity : ActiveEntities())
            if (T* found = dynamic_cast<T*>(entity.Get()))
                entities.push_back(found);
    }
    template <class T>
    static std::vector<T*> GetEntityComponents()
    {
        std::vector<T*> found;
        GetEntities<T>(found);
        return found;
    }
    /// Whether any fits.
    template <class T>
    static bool HasEntityComponent(const std::function<bool(T&)>& accept)
    {
        for (const Ref<YardEntity>& entity : ActiveEntities())
            if (T* found = dynamic_cast<T*>(entity.Get()); found && accept(*found))
                return true;
        return false;
    }

    /// Takes a new body into the yard, once it is complete.
    static void AddYardEntity(YardEntity& entity);
    /// At the end of the frame.
    static void DestroyYardEntity(YardEntity* entity);
    /// Brings the lists up to date if anybody came, went or changed.
    static void RefreshCache();
    /// And the switches of everything in the yard.
    static void ResetStatics();

    static YardEntity* SpawnEntity(Card& card, IEventOrigin* origin, std::optional<Vector3> position = {},
                                   std::optional<Quaternion> rotation = {}, bool AllowPreSpawn = true);
    static YardEntity* SpawnEntity(const CardDataPtr& data, IEventOrigin* origin, std::optional<Vector3> position = {},
                                   std::optional<Quaternion> rotation = {}, bool AllowPreSpawn = true);

    /// Itself, or whom it has become in this frame.
    YardEntity* Latest() { return successor ? successor->Latest() : this; }

    // -- the body

    EntityVisualState State() const { return state_; }
    void SetState(EntityVisualState state);
    /// Lies on the ground or on somebody else.
    bool IsGrounded() const { return isGrounded_; }
    engine::Rigidbody* Body() const { return body_.Get(); }
    float OriginalMass() const { return originalMass_; }
    Vector3 OriginalScale() const { return originalScale_; }
    /// Before its first hook: a template is twice as large as what it shows.
    void TakeShownSize();
    /// As everybody does whom the player drops, and for good.
    void FallSlowly();
    /// All of it, for good.
    void TurnRed();
    void SetPhysicsMaterial(engine::PhysicsMaterial material);

    /// Factors on its size, by the keyword of who wants them: 1.5 and 0.75, which cancel each other.
    const std::map<std::string, float>& ScaleModifiers() const { return scaleModifiers_; }
    void SetScaleModifier(const std::string& key, float multiplier);
    void RemoveScaleModifier(const std::string& key);

    // -- the record

    CardDataPtr EntityData() const override { return entityData_; }
    void SetEntityData(CardDataPtr data) { entityData_ = std::move(data); }
    /// A new record like its own, with all the traits that it has now.
    CardDataPtr CreateCopy() const;
    /// Hands the record to all of its components that keep something there.
    void LoadFrom(const CardData& snapshot);
    void SaveTo(CardData& snapshot);
    /// What it is only where it lies: how calm it is, how it fell, whether it is red. After a reading, it has its size
    /// at once.
    void RememberInYard(Memory& memory);

    std::string ID() const override;
    std::string UnlockID() const override;
    int SizeInternal() const override { return -1; }
    IEntityHolder* Holder() const override;
    bool IsType(std::type_index type) const override;

    // -- traits

    /// In the order of adding, also those that are switched off, but none that was taken from it. Take a copy before
    /// anything may change them.
    const std::vector<Ref<Trait>>& Behaviours() const { return *CollectTraits(); }
    std::vector<std::string> TraitKeywords() const;
    bool HasTrait(std::string_view keyword) const override { return TryGetTrait(keyword) != nullptr; }
    using ICardEntity::HasTrait;
    /// By its class, or null.
    template <class T>
    T* TryGetTrait() const
    {
        if (HasEnded())
            return nullptr;
        for (const Ref<Trait>& trait : Behaviours())
            if (T* found = dynamic_cast<T*>(trait.Get()))
                return found;
        return nullptr;
    }
    /// By exactly this keyword, or null.
    virtual Trait* TryGetTrait(std::string_view keyword) const;
    /// Appended to the list, if one is given. True if there is any, or the list wasn't empty.
    bool TryGetGoodTraits(std::vector<Trait*>* goodTraits = nullptr) const { return TryGetTraits(true, goodTraits); }
    bool TryGetBadTraits(std::vector<Trait*>* badTraits = nullptr) const { return TryGetTraits(false, badTraits); }
    /// It has fleas that are at work.
    bool HasFleas() const;

    // Whoever has just been replaced hands what it is given on to who has taken its place.

    /// The one that it has already, or a new one.
    template <class T>
    T& AddTrait()
    {
        if (successor)
            return successor->AddTrait<T>();
        if (T* present = TryGetTrait<T>())
            return *present;
        T& added = Object().Add<T>();
        TellTraitAdded(added);
        return added;
    }
    /// Null, and an error in the log, if there is no such trait.
    virtual Trait* AddTrait(std::string_view keyword, bool beginEnabled = true);
    void AddTrait(std::type_index trait) override;
    void RemoveTrait(Trait& trait);
    template <class T>
    void RemoveTrait()
    {
        if (T* trait = TryGetTrait<T>())
            RemoveTrait(*trait);
    }
    virtual bool RemoveTrait(std::string_view keyword);
    /// Told as one change, so that nobody answers to what is left in between. False if it has none of them.
    bool RemoveTraits(const std::vector<std::string>& keywords);

    // -- merging

    /// What comes out when it merges; null leaves that to the other one.
    virtual CardDataPtr GetMergeResult() const { return nullptr; }
    virtual bool CompareSize(const YardEntity& other) const;
    virtual bool CompareTraits(const YardEntity& other) const;
    /// Lets the two merge if they may.
    void TryMerge(YardEntity* otherEntity, Vector2 contactPoint);
    /// Its merge came to nothing: it may take part in another one, after so many seconds.
    void CancelMerge(float seconds = 0);

    // -- for the input and for effects

    Vector2 InputTargetPosition() const override;
    bool SetAsInputTarget() override;
    Vector3 ParticleFollowPosition() const override { return Object().Position(); }
    Quaternion ParticleFollowRotation() const override { return Object().Rotation(); }
    Tamsel::ListenerResponse OnUIHighlight(UIHighlight::HighlightData& highlight);

protected:
    // Whoever replaces one of these calls it.
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame(float seconds) override;
    void OnStep(float seconds) override;
    void OnContactBegin(const engine::Contact& contact) override;
    void OnContactStay(const engine::Contact& contact) override;
    void OnDestroy() override;

private:
    struct Lists;
    static Lists& GetLists();
    void OnSpawn();
    void TellTraitAdded(Trait& trait);
    void TellModified();
    void TakeOff(Trait& trait);
    std::shared_ptr<const std::vector<Ref<Trait>>> CollectTraits() const;
    bool TryGetTraits(bool good, std::vector<Trait*>* traits) const;
    void TestContact(const engine::Contact& contact, YardEntity* other);
    void ApplyCombinedScale();
    /// Round bodies would roll on for ever; fur gives way.
    void SlowRolling(float seconds);
    template <class Call>
    void ForActiveTraits(Call call);

    EntityVisualState state_ = EntityVisualState::Card;
    CardDataPtr entityData_;
    mutable std::shared_ptr<const std::vector<Ref<Trait>>> behaviours_;
    mutable std::size_t componentCount_ = 0;
    mutable int lastComponent_ = 0;
    bool isGrounded_ = false;
    bool isThrown_ = false;
    bool isRed_ = false;
    float groundedTimer_ = 0;
    float mergeDelay_ = 0;
    std::map<std::string, float> scaleModifiers_;
    engine::Tween scaleTween_;
    Vector3 originalScale_{1, 1, 1};
    float originalMass_ = 0;
    Ref<engine::Rigidbody> body_;
};

}  // namespace Scrumble
