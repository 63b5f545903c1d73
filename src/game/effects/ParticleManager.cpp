/*
 * Hands out effects from one pool per id and lets points and money arrive with their particles. A
 * pay-out takes an effect, attaches a callback for particles that reach the end collider and
 * another for when the effect ends, and then plays it; between them the two callbacks pay the full
 * count. If effects are off or none can be made, the amount is paid at once, so the result for the
 * player doesn't hang on the picture. End points register themselves and are looked up by id at
 * each spawn. Clear drops the callbacks first, which is what cancels payments still under way.
 */
#include "game/effects/ParticleManager.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Locator.h"
#include "game/common/Settings.h"
#include "game/effects/IParticleFollowTarget.h"
#include "game/effects/ParticleEndPoint.h"
#include "game/effects/ScrumbleHaptics.h"
#include "game/effects/ScrumbleParticle.h"
#include "game/run/Player.h"
#include "game/run/Promise.h"
#include "game/screens/garden/Garden.h"
#include "game/screens/widgets/OverlayMask.h"

namespace Scrumble {

namespace {

// Given to each pool as its last argument, the limit of effects it keeps for reuse.
constexpr int kMostIdle = 50;
constexpr float kBetween = 0.05f;  // seconds from one particle of a pay-out to the next

PlayerStats& Stats()
{
    return Instance().Player()->Stats();
}

/// In front of a dimmed screen and the shops on it, but behind the panels: time may stand still while one is open.
void FlyInFront(ScrumbleParticle& effect)
{
    if (Instance().IsPaused())
        effect.SetSorting("Highlight", kOrderOfPanels - 1);
    else
        effect.SetSorting("Default", kOrderOfParticles);
}

}  // namespace

// --- Pools

void ParticleManager::AddPool(std::string id, Ref<Template> source)
{
    // Effects of one id are gathered under a child of that name and numbered by how many stand
    // there already: "coin-0", "coin-1". Adding an id again replaces its pool.
    const Ref<SceneObject> parent = &Object().AddChild(id);
    const auto create = [id, source, parent]() -> Ref<ScrumbleParticle> {
        if (!source)
            return {};  // there are only those that were placed by hand
        const std::string name = id + "-" + std::to_string(parent->ChildCount());
        // The new object is switched off while it is being spawned, as it may show itself only
        // once the pool hands it out.
        SceneObject& object = World::Current().Spawn(*source, parent.Get(), [&](SceneObject& effect) {
            effect.SetName(name);
            effect.SetActive(false);
        });
        return Ref<ScrumbleParticle>(object.Get<ScrumbleParticle>());
    };
    pools_[id] = std::make_unique<Pool>(
        create,
        [id](Ref<ScrumbleParticle>& effect) {
            // A pool without a template yields null when its placed effects are used up, and that
            // null passes through here.
            if (!effect)
                return;
            effect->OnGet(id);
            effect->Object().SetActive(true);
        },
        [](Ref<ScrumbleParticle>& effect) {
            // The reverse of handing out: OnGet runs before the object is switched on, and
            // OnRelease before it is switched off.
            effect->OnRelease();
            effect->Object().SetActive(false);
        },
        [](Ref<ScrumbleParticle>& effect) { effect->Object().Destroy(); }, true, 10, kMostIdle);
}

ParticleManager::Pool* ParticleManager::FindPool(std::string_view id)
{
    const auto found = pools_.find(id);
    return found == pools_.end() ? nullptr : found->second.get();
}

// Null for an unknown id, and also for a known one whose pool has no template and nothing idle.
// Callers must check.
ScrumbleParticle* ParticleManager::Get(std::string_view id)
{
    Pool* pool = FindPool(id);
    return pool ? pool->Get().Get() : nullptr;
}

void ParticleManager::AddExistingParticle(ScrumbleParticle& particle)
{
    // The first placed effect of an unknown id opens a pool with no template, so the lookup below
    // finds one in either case.
    if (!FindPool(particle.id))
        AddPool(particle.id, nullptr);
    FindPool(particle.id)->Add(&particle);
}

void ParticleManager::RemoveExistingParticle(ScrumbleParticle& particle)
{
    if (Pool* pool = FindPool(particle.id))
        pool->Remove(&particle);
}

bool ParticleManager::Release(ScrumbleParticle& particle)
{
    if (Pool* pool = FindPool(particle.id)) {
        pool->Release(&particle);
        return true;
    }
    // Without a pool for its id nobody could reuse the effect. After a false result the caller
    // must not touch it again.
    particle.Object().Destroy();
    return false;
}

void ParticleManager::Clear()
{
    for (ScrumbleParticle* effect : Object().GetAllInChildren<ScrumbleParticle>()) {
        // The callbacks go before the effect is stopped; otherwise ending it could pay the
        // remainder of a run that is over.
        effect->OnEnterTrigger = nullptr;
        effect->OnDestroyedWithHits = nullptr;
        effect->StopAndRelease();
    }
    // With the callbacks gone nothing else would take these bursts off the list. Stopping the
    // routines also ends a shuffle that is still throwing cards.
    activeParticles_.clear();
    StopRoutines();
}

// --- Pay-outs

Vector3 ParticleManager::At(Vector3 position) const
{
    // Pay-outs start at the depth of the manager itself, whatever depth the caller's position has.
    return {position.x, position.y, Object().Position().z};
}

// Counts bursts, not single particles, and skips references whose effect no longer exists. Coins
// are never on this list.
int ParticleManager::ActiveParticlesCount()
{
    const ParticleManager* manager = Instance().Particles();
    return manager ? int(std::count_if(manager->activeParticles_.begin(), manager->activeParticles_.end(),
                                       [](const auto& effect) { return bool(effect); }))
                   : 0;
}

void ParticleManager::SpawnPoints(int amount, Vector3 position, std::vector<Ref<ScrumbleParticle>>* particles)
{
    if (amount < 0) {
        // A loss goes straight to the score and doesn't pass through AddPoints.
        Stats().score += amount;
        return;
    }
    if (!Settings::VFXEnabled()) {
        Instance().Player()->AddPoints(amount);
        return;
    }
    // Splits the amount into as few particles as possible, largest first: 25370 becomes 2 of
    // 10000, 5 of 1000, 3 of 100 and 7 of 10. Amounts above 99999 just get more of the largest.
    for (int denomination = 10000, rest = amount; denomination >= 10; denomination /= 10) {
        if (rest >= denomination)
            PayPoints(denomination, rest / denomination, position, particles);
        rest %= denomination;
    }
}

// Sends all particles of one denomination as a single burst. Its callbacks and its end must be in
// place before Play.
void ParticleManager::PayPoints(int denomination, int count, Vector3 position,
                                std::vector<Ref<ScrumbleParticle>>* particles)
{
    ScrumbleParticle* effect = SpawnParticle("points" + std::to_string(denomination), At(position));
    engine::ParticleSystem* system = effect ? effect->ParticleSystem() : nullptr;
    if (!system) {
        // Nothing can fly, so they are paid here.
        Instance().Player()->AddPoints(count * denomination);
        return;
    }
    if (particles)
        particles->push_back(effect);
    activeParticles_.push_back(effect);

    // Whoever hears of the points may save the run, so they are no longer on their way by then.
    const auto pay = [denomination, promise = Promise::ToPay(count * denomination, 0)](int hits) {
        promise->points -= hits * denomination;
        Instance().Player()->AddPoints(hits * denomination);
    };
    // Seven tens start with a promise of 70; when one lands, the promise drops to 60 and 10 points
    // are paid.
    effect->OnEnterTrigger = [pay](int hits) {
        pay(hits);
        ScrumbleHaptics::BoneParticle();
    };
    const Ref<ScrumbleParticle> self = effect;
    // Here hits is the total that arrived, so with 5 of 7 tens landed the other 20 points are paid
    // now. The burst leaves the list before that, so whoever hears of the points no longer finds
    // it counted.
    effect->OnDestroyedWithHits = [this, self, pay, count](int hits) {
        std::erase(activeParticles_, self);
        if (hits < count)
            pay(count - hits);
    };
    system->end = TryGetEndCollider("points");
    // The particles leave one after another: 9 of them take 0.4 seconds from first to last.
    effect->SetBurst({.cycles = count, .interval = kBetween});
    effect->Play();
}

void ParticleManager::SpawnMoney(int amount, Vector3 position, Tamsel::IEventOrigin* origin)
{
    if (amount == 0)
        return;
    // Only a gain can fly. A loss takes the same direct way as a gain without effects.
    ScrumbleParticle* effect = amount > 0 && Settings::VFXEnabled() ? SpawnParticle("coin", At(position)) : nullptr;
    if (!effect || !effect->ParticleSystem()) {
        Instance().Player()->CreditMoney(amount, origin);
        return;
    }
    // The coins land after this method has returned, so the callbacks keep a reference to the
    // origin instead of the bare pointer.
    const Ref<Tamsel::IEventOrigin> payer = origin;
    effect->origin = payer;
    const auto pay = [payer, promise = Promise::ToPay(0, amount, Player::IsHeard(origin))](int hits) {
        promise->money -= hits;
        Instance().Player()->CreditMoney(hits, payer.Get());
    };
    effect->OnEnterTrigger = [pay](int hits) {
        pay(hits);
        ScrumbleHaptics::CoinParticle();
    };
    // One coin stands for one unit of money, so the coins that didn't arrive are also the sum
    // still owed.
    effect->OnDestroyedWithHits = [pay, amount](int hits) {
        if (hits < amount)
            pay(amount - hits);
    };
    // Over a dimmed screen coins stay bright.
    if (auto* mask = effect->Object().Get<OverlayMask>())
        mask->SetOverlayId(Instance().IsPaused() ? "Money" : "particle");
    // Set at every spawn, since a reused coin may last have flown while the game was in the other
    // state.
    FlyInFront(*effect);
    effect->ParticleSystem()->end = TryGetEndCollider("coin");
    effect->SetBurst({.cycles = amount, .interval = kBetween});
    effect->Play();
}

// --- Effects of cards and merges

ScrumbleParticle* ParticleManager::SpawnDiscard(int amount, Vector3 position)
{
    // An effect without a particle system is returned as it is, neither coloured nor played.
    ScrumbleParticle* effect = Settings::VFXEnabled() ? SpawnParticle("discard", At(position)) : nullptr;
    engine::ParticleSystem* system = effect ? effect->ParticleSystem() : nullptr;
    if (!system)
        return effect;
    const DeckAsset& deck = *Instance().Player()->deckAsset;
    if (deck.cardParticle)
        system->sprites = {deck.cardParticle};
    else
        system->color = deck.PrimaryColor();
    system->end = TryGetEndCollider("discard");
    FlyInFront(*effect);
    effect->SetBurst({.cycles = amount, .interval = kBetween});
    effect->Play();
    return effect;
}

void ParticleManager::SpawnShuffle(int amount, Vector3 position)
{
    if (Settings::VFXEnabled())
        Run(&ParticleManager::Shuffle, amount, position);
}

// Throws one card every 0.01 seconds. It takes its arguments by value because they must outlast
// the waits between cards.
Task<void> ParticleManager::Shuffle(int amount, Vector3 position)
{
    for (int i = 0; i < amount; ++i) {
        if (ScrumbleParticle* effect = SpawnParticle("shuffle", {position.x, position.y, 0})) {
            const SpritePtr back = Instance().Player()->deckAsset->cardBack;
            // The pooled effect gets the back of the current deck each time, as it may still show
            // that of an earlier one.
            if (back && effect->ParticleSystem())
                effect->ParticleSystem()->sprites = {back};
            effect->Play();
        }
        co_await engine::Seconds(0.01);
    }
}

ScrumbleParticle* ParticleManager::SpawnMergeStar(Vector3 position, MergeStarType type)
{
    ScrumbleParticle* effect = Settings::VFXEnabled() ? SpawnParticle("merge", position) : nullptr;
    if (!effect)
        return nullptr;
    constexpr const char* kStates[] = {"MergeA", "MergeB", "MergeC"};
    // The state restarts at time 0, so a reused star doesn't continue where it stopped. The index
    // is clamped: a type beyond the last plays "MergeC".
    if (auto* animator = effect->Object().Get<engine::Animator>())
        animator->Play(kStates[std::clamp(int(type), 0, 2)], 0.0f);
    return effect;
}

ScrumbleParticle* ParticleManager::SpawnParticle(std::string_view id, Vector3 position)
{
    ScrumbleParticle* effect = Get(id);
    if (effect)
        effect->Object().SetPosition(position);
    return effect;
}

// This one is spawned afresh rather than taken from a pool. As a child of the manager it is still
// reached by Clear. The result is null if the template has no ScrumbleParticle.
ScrumbleParticle* ParticleManager::SpawnParticle(Template& source, Vector3 position)
{
    SceneObject& object = World::Current().Spawn(source, &Object(), [&](SceneObject& effect) {
        effect.SetPosition(position);
        effect.SetRotation({});
    });
    return object.Get<ScrumbleParticle>();
}

ScrumbleParticle* ParticleManager::SpawnFollowingParticle(std::string_view id, IParticleFollowTarget& target)
{
    // Starts at the target's position, so that it doesn't appear elsewhere before it begins to
    // follow.
    ScrumbleParticle* effect = SpawnParticle(id, target.ParticleFollowPosition());
    if (effect)
        effect->followTarget = &target;
    return effect;
}

// --- Where they fly to

void ParticleManager::AddEndPoint(ParticleEndPoint& endPoint)
{
    endPoints_.push_back(&endPoint);
}

void ParticleManager::RemoveEndPoint(ParticleEndPoint& endPoint)
{
    std::erase(endPoints_, Ref<ParticleEndPoint>(&endPoint));
}

ParticleEndPoint* ParticleManager::TryGetEndPoint(std::string_view id) const
{
    // If several points share an id, the one registered first wins. Those that no longer exist are
    // passed over.
    for (const Ref<ParticleEndPoint>& endPoint : endPoints_)
        if (endPoint && endPoint->ID == id)
            return endPoint.Get();
    return nullptr;
}

engine::Collider* ParticleManager::TryGetEndCollider(std::string_view id) const
{
    const ParticleEndPoint* endPoint = TryGetEndPoint(id);
    return endPoint ? endPoint->Collider.Get() : nullptr;
}

}  // namespace Scrumble
