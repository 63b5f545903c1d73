#pragma once

#include <memory>
#include <vector>

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "foundation/Events.h"
#include "game/Engine.h"
#include "game/common/GameEvents.h"

namespace Sonwick {
class AudioAsset;
class AudioPicker;
}  // namespace Sonwick

namespace Scrumble {

struct MergeSnapshot;

/// Carries out the merges of each physics step, all together in the next one.
class MergeManager final : public Component, public IEventOrigin {
public:
    MergeManager();
    static MergeManager* Instance() { return instance_.Get(); }

    // -- set by the scene
    Ref<Template> CardSpawnParticle;         ///< the back of a card
    Ref<Template> MergeStarAnimator;         ///< the star where the yard is cleared
    Ref<Sonwick::AudioPicker> mergeDogsSFX;  ///< by the size of the new dog
    Ref<Sonwick::AudioAsset> mergeFriendlyDogsSFX, mergeExtraGoodDogsSFX, mergeShowDogsSFX, mergeDigDogsSFX;

    Shared<int>& playerMoney;
    Shared<int>& playerscore;       ///< towards the current goal
    Shared<int>& totalPlayerScore;  ///< of the run
    int OldScore = 0;               ///< the score that is counted in the total already
    SpritePtr cardBackingSprite;
    std::vector<Vector2> CardReturnParticleLocations;
    bool cardReturnTriggered = false;

    /// Asks for a merge, whatever the sizes. Refused if one of them is gone or takes part in another one.
    void RegisterMergeCandidate(YardEntity* a, YardEntity* b, Vector2 point);
    /// Some wait for the next step, or for a shop to close.
    bool HasPending() const { return !pendingMerges_.empty(); }
    std::vector<MergeSnapshot> SavePending() const;
    void LoadPending(const std::vector<MergeSnapshot>& merges);
    /// For each parent of this size.
    static int GetMergePoints(int size);
    void AddToScoreTotal(int newScore);

    // Backs of cards, one after another.
    void PlayReturnParticles(int count, Vector2 position);
    Task<void> PlayReturnParticles(std::vector<Vector2> locations);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnStep(float seconds) override;

private:
    void OnDeckLoaded(DeckAssetPtr deck);
    void SpawnCardBack(Vector2 position);

    static inline Ref<MergeManager> instance_;
    std::vector<MergeEventPtr> pendingMerges_;
};

}  // namespace Scrumble
