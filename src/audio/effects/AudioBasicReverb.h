#pragma once

#include <array>
#include <memory>
#include <vector>

#include "audio/AudioAsset.h"
#include "audio/effects/ReverbOutput.h"
#include "engine/physics/Space.h"

namespace Sonwick {

/// One value for each name of `kNames`. Levels are in hundredths of a decibel, times in seconds but for the echo's
/// (milliseconds), the rest in hertz or percent.
struct ReverbValues {
    static constexpr std::array kNames = {"DryLevel",     "Room",         "RoomHF",       "RoomLF",  "DecayTime",
                                          "DecayHFRatio", "Reflections",  "ReflectDelay", "Reverb",  "ReverbDelay",
                                          "HFReference",  "LFReference",  "Diffusion",    "Density", "EchoDelay",
                                          "EchoDecay",    "EchoChannels", "EchoDry",      "EchoWet"};
    std::array<float, kNames.size()> values{};

    /// Without a room.
    static constexpr std::array<float, kNames.size()> kNeutral = {
        0, -10000, 0, 0, 1, 0.5f, -10000, 0.02f, 0, 0.04f, 5000, 250, 100, 100, 500, 0, 0, 1, 0};
};

class BasicReverbConfig final : public AudioAsset {
public:
    ReverbValues Values{
        {-200, -225, -500, -430, 0.95f, 0.55f, -1200, 0.03f, -230, 0.02f, 4800, 280, 50, 60, 500, 0, 0, 1, 0}};
    void Describe(engine::Fields& f) override;
};

class BasicReverbZone;

/// Glides to the room that the player is in.
class AudioBasicReverb final : public engine::Component {
public:
    bool Bypass = false;
    ReverbValues Now;

    void EnterReverbZone(BasicReverbZone& zone);
    void ExitReverbZone(const BasicReverbZone& zone);
    void UpdateReverb(float seconds);

private:
    std::vector<engine::Ref<BasicReverbZone>> zones_;
    ReverbOutput output_;
};

/// A room: while the player's collider is in this object's trigger, it sounds like this.
class BasicReverbZone final : public engine::Component {
public:
    std::shared_ptr<BasicReverbConfig> Config;
    int Priority = 0;  ///< the lowest number matters most; equal ones are blended
    bool InZone = false;

private:
    void OnStart() override;
    void OnDisable() override { Leave(); }
    void Enter(engine::SpaceCollider& other);
    void Exit(engine::SpaceCollider& other);
    void Leave();
};

/// Whether it stands on the object that the audio manager knows as the player.
bool IsPlayer(const engine::SpaceCollider& collider);

}  // namespace Sonwick
