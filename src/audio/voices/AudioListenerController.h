#pragma once

#include <vector>

#include "engine/base/Math.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"

namespace Sonwick {

class AudioPlayer;

/// The ear of the player. It also switches sounds that never move on and off by their distance, if that is wanted.
class AudioListenerController final : public engine::Component {
public:
    void Initialize(bool followMainCamera, float cullingDistance = 0, int cullingSize = 0);
    void UpdateListener();

    void RegisterStaticAudioPlayer(AudioPlayer& player);
    void DeregisterStaticAudioPlayer(const AudioPlayer& player);

    /// With the new place, in this order, when it leapt within one frame.
    engine::Event<engine::Vector3> OnMovingTooFast1, OnMovingTooFast2;
    /// From where rays are cast that measure the surroundings.
    engine::Ref<engine::SceneObject> RandomPointsCenter;

private:
    struct Place {
        engine::Ref<AudioPlayer> player;
        engine::Vector3 position;  ///< taken once
    };
    bool IsHeard(const Place& place) const;

    bool followMainCamera_ = false;
    engine::Vector3 lastPosition_;
    float cullingDistance_ = 0;
    std::size_t cullingSize_ = 0;
    std::vector<Place> players_;
};

}  // namespace Sonwick
