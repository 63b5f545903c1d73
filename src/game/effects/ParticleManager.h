#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "foundation/ISerializableInterface.h"
#include "foundation/pools/ObjectPool.h"
#include "game/Engine.h"

namespace engine {
class Collider;
}

namespace Scrumble {

class IParticleFollowTarget;
class ParticleEndPoint;
class ScrumbleParticle;

/// Makes every effect of the yard. Points and money fly to their counter and are paid when they arrive; what is lost on
/// the way is paid when the effect ends.
class ParticleManager final : public Component {
public:
    enum class MergeStarType { TypeA = 0, TypeB = 1, TypeC = 2 };

    // Both pay, also while effects are switched off. A negative amount is taken off at once.
    /// Those that fly bring whole tens; the rest isn't paid.
    void SpawnPoints(int amount, Vector3 position, std::vector<Ref<ScrumbleParticle>>* particles = nullptr);
    void SpawnMoney(int amount, Vector3 position, Tamsel::IEventOrigin* origin);

    // These give nothing while effects are switched off.
    ScrumbleParticle* SpawnDiscard(int amount, Vector3 position);
    void SpawnShuffle(int amount, Vector3 position);
    ScrumbleParticle* SpawnMergeStar(Vector3 position, MergeStarType type);

    /// Null when there is no effect of this id. Call `Play` on it.
    ScrumbleParticle* SpawnParticle(std::string_view id, Vector3 position);
    ScrumbleParticle* SpawnParticle(Template& source, Vector3 position);
    ScrumbleParticle* SpawnFollowingParticle(std::string_view id, IParticleFollowTarget& target);

    /// Bursts of points that are still on their way.
    static int ActiveParticlesCount();

    /// The templates need a `ScrumbleParticle`.
    void AddPool(std::string id, Ref<Template> source);
    ScrumbleParticle* Get(std::string_view id);
    /// One that stands in a scene already is used like the others of its id.
    void AddExistingParticle(ScrumbleParticle& particle);
    void RemoveExistingParticle(ScrumbleParticle& particle);
    /// Back into its pool. False, and destroyed, if it has none.
    bool Release(ScrumbleParticle& particle);

    /// Ends all effects without paying what is still on its way: the run is over.
    void Clear();

    void AddEndPoint(ParticleEndPoint& endPoint);
    void RemoveEndPoint(ParticleEndPoint& endPoint);
    ParticleEndPoint* TryGetEndPoint(std::string_view id) const;
    engine::Collider* TryGetEndCollider(std::string_view id) const;

private:
    using Pool = Tamsel::Pooling::ObjectPool<Ref<ScrumbleParticle>>;

    Pool* FindPool(std::string_view id);
    Vector3 At(Vector3 position) const;
    void PayPoints(int denomination, int count, Vector3 position, std::vector<Ref<ScrumbleParticle>>* particles);
    Task<void> Shuffle(int amount, Vector3 position);

    std::map<std::string, std::unique_ptr<Pool>, std::less<>> pools_;
    std::vector<Ref<ScrumbleParticle>> activeParticles_;
    std::vector<Ref<ParticleEndPoint>> endPoints_;
};

}  // namespace Scrumble
