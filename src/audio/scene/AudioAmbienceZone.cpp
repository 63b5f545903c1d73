/*
 * Gives a sound a strength read from a map on the ground. OnFrame looks up the value at the
 * player's position and keeps it in now_, and GetX hands it as the intensity to whoever asks the
 * zone as a provider. The event is made once in OnCreate, then played and stopped as the zone is
 * enabled and disabled.
 */
#include "audio/scene/AudioAmbienceZone.h"

#include <fmt/format.h>

#include <algorithm>

#include "audio/AudioManager.h"
#include "engine/base/Log.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {

void AudioAmbienceZone::OnCreate()
{
    if (BottomLeft && TopRight) {
        const engine::Vector3 size = TopRight->Position() - BottomLeft->Position();
        if (size.x <= 0)
            engine::Log::Error("_worldWidth is less than zero!", Id());
        if (size.z <= 0)
            engine::Log::Error("_worldHeight is less than zero!", Id());
    }
    if (Sound)
        event_ = AudioEvent(Sound.Get(), this, this);
}

void AudioAmbienceZone::OnEnable()
{
    event_.Play({}, nullptr, PlayCenter.Get());
}

void AudioAmbienceZone::OnFrame(float)
{
    const AudioManager* manager = AudioManager::Instance();
    // Without a manager or a player the last value stays.
    if (manager && manager->PlayerTransform)
        now_ = GetValue(manager->PlayerTransform->Position());
}

float AudioAmbienceZone::GetValue(engine::Vector3 place) const
{
    if (MapWidth <= 0 || FalloffMap.empty() || !BottomLeft || !TopRight)
        return 0;
    const int height = int(FalloffMap.size()) / MapWidth;
    const engine::Vector3 from = BottomLeft->Position(), to = TopRight->Position();
    // Turns a coordinate into a cell: with 10 cells from 0 to 100, 37 gives the share 0.37 and
    // cell 3. Places outside are clamped to the border, and a share of 1 would give cell 10, so it
    // is held at 9. The test of end against start avoids a division by zero.
    const auto index = [](float at, float start, float end, int count) {
        const float share = end > start ? engine::Clamp01((at - start) / (end - start)) : at > start ? 1.0f : 0.0f;
        return std::min(int(share * float(count)), count - 1);
    };
    const int column = index(place.x, from.x, to.x, MapWidth), row = index(place.z, from.z, to.z, height);
    const float value = FalloffMap[std::size_t(row * MapWidth + column)];
    if (DebugMode)
        engine::Log::Info(fmt::format("[{}, {}] val: {}", column, row, value), Id());
    return value;
}

bool AudioAmbienceZone::GetX(XAxisType type, float& x)
{
    x = type == XAxisType::Intensity ? now_ : 0;
    return type == XAxisType::Intensity;
}

}  // namespace Sonwick
