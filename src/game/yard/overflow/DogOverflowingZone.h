#pragma once

#include <memory>
#include <vector>

#include "audio/AudioEvent.h"
#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "foundation/Events.h"
#include "game/Engine.h"

namespace Sonwick {
class AudioAsset;
class SoundCue;
}  // namespace Sonwick

namespace Scrumble {

class OverflowFlag;
class YardEntity;

/// The top of the yard, where nobody may rest: after a moment of grace a countdown runs, and then the run is lost. Its
/// object is a trigger.
class DogOverflowingZone final : public Component {
public:
    /// The run is about to be lost. Listeners may take their time, and call it off.
    struct BeforeOverflow : Tamsel::IEvent {
        bool overflowIsValid = true;
    };

    /// While the game is paused, over or being left, or when it was switched off.
    static bool OverflowDisabled();
    static void SetOverflowDisabled(bool disabled) { overflowDisabled_ = disabled; }

    // -- set by the template; seconds
    float graceBeforeCountdown = 2;
    float allowedTime = 5;
    int DogsAllowedInZone = 0;  ///< resting there at the same time
    Ref<SceneObject> scrollingLine;
    Ref<Sonwick::AudioAsset> overflowActivate, overflowDeactivate;
    Ref<Sonwick::SoundCue> overflowCountdownTick;

    bool WarningActive = false;
    int dogsInZone = 0;  ///< also those that fall through it

    /// Everybody with a part of the body in the zone.
    std::vector<Ref<YardEntity>> OverflowingDogs() const;
    float GameOverTimer() const { return gameOverTimer_; }  ///< how much of the countdown has run
    void AddOverflowFlag(OverflowFlag& flag);
    void BeginAnew();
    Task<void> TestGameOver();

protected:
    void OnStart() override;
    void OnStep(float seconds) override;
    void OnFrame(float seconds) override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    struct Question;
    struct Entry {
        Ref<YardEntity> entity;
        int colliders = 0;
    };

    int CountResting() const;
    void CalmDown(float seconds);
    void CountDown(float seconds);
    void SetWarningUIActive(bool value);

    static inline bool overflowDisabled_ = false;
    std::vector<Entry> inZone_;
    Ref<OverflowFlag> warningFlag_;
    Sonwick::AudioEvent alarm_;
    float graceTimer_ = 0;
    float gameOverTimer_ = 0;
    bool gracePeriodPassed_ = false;
    int remainingCache_ = 5;
    bool awaitingGameOverTest_ = false;
};

}  // namespace Scrumble
