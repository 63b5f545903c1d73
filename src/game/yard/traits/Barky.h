#pragma once

#include <vector>

#include "engine/events/Event.h"
#include "game/catalogue/Switch.h"
#include "game/yard/traits/Trait.h"

namespace Scrumble {
class SettingsAsset;

/// Barks once, and everybody around is pushed away.
class Barky final : public Trait {
public:
    /// After every bark.
    static inline Event<Barky&> OnBark;
    /// While it is set, each may bark once more.
    static inline Switch AdditionalBark;

    float barkAdditionalForce = 0;
    float barkAdditionalRadius = 0;
    float barkCooldown = 1;  ///< seconds in the yard before the bark
    bool BarkCompleted = false;
    std::vector<Ref<YardEntity>> ObjectsBarkedAt;  ///< by the last bark

    /// Barks now, in any case.
    void BarkOverride() { Bark(); }

    void UpdateTrait() override;

protected:
    void Remember(Memory& memory) override;
    void OnStart() override;
    void OnLateFrame(float seconds) override;
    void OnContactBegin(const engine::Contact& contact) override;
    void OnContactStay(const engine::Contact& contact) override;
    void OnContactEnd(const engine::Contact& contact) override;

private:
    void OnEntityAboutToMerge(Ref<YardEntity> entity);
    void Bark();
    void Push(const SettingsAsset& settings);

    double lastBarkTime_ = 0;
    bool grounded_ = false;
    bool additionalBarkUsed_ = false;
};

}  // namespace Scrumble
