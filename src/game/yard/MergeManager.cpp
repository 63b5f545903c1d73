/*
 * Collects pairs of bodies that are to merge and applies them together in a later physics step,
 * while also keeping the run's total score and showing the backs of returned cards.
 * RegisterMergeCandidate marks both parents with isMerging, which keeps them out of any second
 * pair until OnStep has applied the merge or cancelled it. Waiting pairs can be saved by the names
 * of their bodies and are registered anew on loading. The total follows the score through a
 * listener and grows only by its gains.
 */
#include "game/yard/MergeManager.h"

#include <array>

#include "engine/objects/World.h"
#include "engine/particles/ParticleSystem.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Locator.h"
#include "game/common/Settings.h"
#include "game/common/SharedVariables.h"
#include "game/run/EntitySnapshot.h"
#include "game/yard/MergeEvent.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

namespace {

// Indexed by size: 5 gives 60, 13 gives 1000. Index 0 is a filler, and sizes outside the table
// give 0 points.
constexpr std::array kPoints{0, 10, 20, 30, 40, 60, 90, 120, 150, 190, 240, 290, 340, 1000};
constexpr double kCardBackPause = 0.01;
constexpr float kRestAfterFailure = 1;

}  // namespace

MergeManager::MergeManager()
    : playerMoney(SharedVariables::Int("money")),
      playerscore(SharedVariables::Int("score")),
      totalPlayerScore(SharedVariables::Int("totalPlayerScore"))
{
}

void MergeManager::OnCreate()
{
    instance_ = this;
    // Taken over before listening, so that points from earlier are not counted as a gain.
    OldScore = playerscore;
    totalPlayerScore = 0;  // every run has a yard of its own
    Listen(playerscore, &MergeManager::AddToScoreTotal);
}

void MergeManager::OnStart()
{
    GameEvents::PlayerDeckLoaded.AddListener(this, &MergeManager::OnDeckLoaded, true);
}

int MergeManager::GetMergePoints(int size)
{
    return size > 0 && size < int(kPoints.size()) ? kPoints[std::size_t(size)] : 0;
}

void MergeManager::AddToScoreTotal(int newScore)
{
    // Only gains count. From 100 to 150 the total grows by 50; when the score then falls to 0 the
    // total stays, and the next gain is measured from 0.
    if (newScore > OldScore)
        totalPlayerScore = totalPlayerScore + newScore - OldScore;
    OldScore = newScore;
}

void MergeManager::OnDeckLoaded(DeckAssetPtr deck)
{
    if (deck)
        cardBackingSprite = deck->cardBack;
}

void MergeManager::RegisterMergeCandidate(YardEntity* a, YardEntity* b, Vector2 point)
{
    if (!a || !b || a == b || a->isMerging || b->isMerging || a->IsDestroyed() || b->IsDestroyed())
        return;
    // The body with the lower id comes first, whichever of the two reported the contact.
    if (b->Id() < a->Id())
        std::swap(a, b);
    pendingMerges_.push_back(std::make_shared<MergeEvent>(*a, *b, Vector3(point)));
    a->isMerging = b->isMerging = true;
}

std::vector<MergeSnapshot> MergeManager::SavePending() const
{
    std::vector<MergeSnapshot> merges;
    // Pairs that have lost a parent are left out.
    for (const MergeEventPtr& merge : pendingMerges_)
        if (merge->EntityA && merge->EntityB)
            merges.push_back({merge->EntityA->EntityData()->IDName(),
                              merge->EntityB->EntityData()->IDName(),
                              {merge->TouchPoint.x, merge->TouchPoint.y}});
    return merges;
}

void MergeManager::LoadPending(const std::vector<MergeSnapshot>& merges)
{
    // A name that finds no body gives null, which RegisterMergeCandidate turns away.
    for (const MergeSnapshot& merge : merges)
        RegisterMergeCandidate(YardEntity::Find(merge.first), YardEntity::Find(merge.second),
                               {merge.place[0], merge.place[1]});
}

void MergeManager::OnStep(float)
{
    // While paused the pairs stay in the list and their parents stay marked.
    if (pendingMerges_.empty() || Scrumble::Instance().IsPaused())
        return;
    // Taken out first: whatever goes wrong with one, none is applied twice.
    const std::vector<MergeEventPtr> merges = std::exchange(pendingMerges_, {});
    for (const MergeEventPtr& merge : merges) {
        // Held separately, so that both can still be examined after ApplyMerge.
        const Ref<YardEntity> parents[] = {merge->EntityA, merge->EntityB};
        bool applied = false;
        Tamsel::Attempt("MergeManager.ApplyMerge", [&] { applied = merge->ApplyMerge(); });
        if (applied)
            continue;
        // If one parent is gone, the survivor is released with 0; if both are still there, each
        // gets kRestAfterFailure.
        const bool partnerLeft = !parents[0] || !parents[1] || parents[0]->IsDestroyed() || parents[1]->IsDestroyed();
        for (const Ref<YardEntity>& parent : parents)
            if (parent && !parent->IsDestroyed())
                parent->CancelMerge(partnerLeft ? 0 : kRestAfterFailure);
    }
}

// -- backs of cards

void MergeManager::PlayReturnParticles(int count, Vector2 position)
{
    // A negative count must become 0 before the cast, or it would turn into a huge unsigned size.
    if (Settings::VFXEnabled())
        Run(PlayReturnParticles(std::vector<Vector2>(std::size_t(std::max(count, 0)), position)));
}

// Takes its places by value, since the coroutine still reads them after each pause.
Task<void> MergeManager::PlayReturnParticles(std::vector<Vector2> locations)
{
    if (Settings::VFXEnabled()) {
        for (const Vector2 location : locations) {
            SpawnCardBack(location);
            co_await engine::Seconds(kCardBackPause);
        }
    }
    // Reached with effects switched off too, so the request does not stay open.
    CardReturnParticleLocations.clear();
    cardReturnTriggered = false;
}

void MergeManager::SpawnCardBack(Vector2 position)
{
    if (!CardSpawnParticle)
        return;
    World::Current().Spawn(*CardSpawnParticle, &Object(), [&](SceneObject& object) {
        object.SetPosition(Vector3(position));
        if (auto* particles = object.GetInChildren<engine::ParticleSystem>(true); particles && cardBackingSprite)
            particles->sprites = {cardBackingSprite};
    });
}

}  // namespace Scrumble
