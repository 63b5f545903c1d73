#pragma once

#include <memory>
#include <vector>

#include "foundation/Events.h"
#include "game/Engine.h"
#include "game/catalogue/ICardEntity.h"

namespace Scrumble {

class Dog;
class MergeStar;
class YardEntity;
template <class Pointer>
class Selection;

/// Two bodies become one. Listeners of `GameEvents::OnPreMerge` may change what it pays and what comes out; those of
/// `GameEvents::OnMerge` find the result, and may replace it or add more.
class MergeEvent final : public Tamsel::IEvent, public std::enable_shared_from_this<MergeEvent> {
public:
    MergeEvent(YardEntity& a, YardEntity& b, Vector3 point);
    ~MergeEvent() override;

    Ref<YardEntity> EntityA;  ///< the larger one
    Ref<YardEntity> EntityB;
    CardDataPtr MergeResultData;
    std::vector<Ref<YardEntity>> ResultingEntities;  ///< the main one first, unless it was replaced
    Ref<Tamsel::IEventOrigin> Origin;
    int Points = 0;
    int Money = 0;
    Vector2 TouchPoint;
    Ref<SceneObject> ResultingEntity;  ///< the object of the main one

    /// The two that merge: `if (merge->Parents().With("Cool").empty())`.
    Selection<Ref<YardEntity>> Parents() const;
    /// The main result, or whom it has become, if it is a dog; or null. A tag may have taken it in this moment: others
    /// still find it, but can't promote, replace or take it any more.
    Dog* ResultingDog() const;
    /// All that came out of it, as it is by now.
    Selection<Ref<YardEntity>> Results() const;

    /// Does it: pays, spawns the result, ends the two. False if nothing came of it, and both go on living.
    bool ApplyMerge();

    void SetResultingEntity(YardEntity& result);
    void AddSecondaryResultingEntity(YardEntity& result);
    void RemoveResultingEntity(YardEntity& entity);
    /// Another body comes out instead, in the same place. If there is none for the record, or the first one was
    /// taken, all stays as it is.
    YardEntity* ReplaceResult(const CardDataPtr& record, Tamsel::IEventOrigin* origin);

private:
    template <class T>
    bool AnyHas() const;
    void FindResult();
    int SetPay();  ///< answers how many show dogs are paid for
    void Merge(int showdogs);
    void Celebrate(const YardEntity& result);
    void Surround(const YardEntity& result);  ///< with the rays of the star

    Ref<MergeStar> star_;
};

}  // namespace Scrumble
