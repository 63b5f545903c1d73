#pragma once

#include "audio/AudioAsset.h"
#include "engine/objects/Component.h"

namespace Sonwick {

/// The thump of a body that lands or is bumped into. Harder blows are louder.
class PhysicsAudioPlayer final : public engine::Component {
public:
    engine::Ref<AudioAsset> onBodies, onYard, onYardReduced;  ///< what it lands on
    engine::Ref<AudioAsset> sleepy, crated;
    engine::Ref<engine::SceneObject> sleepyObject, cratedObject;  ///< seen while the body sounds like that
    float pitch = 1;                                              ///< small ones patter

    static void ResetStatics();

protected:
    void OnContactBegin(const engine::Contact& contact) override;

private:
    void Play(AudioAsset* asset, float volume) const;
};

}  // namespace Sonwick
