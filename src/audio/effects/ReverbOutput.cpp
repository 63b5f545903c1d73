/*
 * Puts a reverb and an echo on the mixer's master group and forwards named values to them. `Set`
 * stores a value in the mixer and, if the name is a known one, also in the matching field of an
 * effect. Without a runtime the effects still take values, but are attached to no mixer.
 */
#include "audio/effects/ReverbOutput.h"

#include "engine/app/Runtime.h"

namespace Sonwick {

namespace {

using Reverb = engine::ReverbFilter;

// Pointers to members let one loop serve all reverb values; a name has to match exactly, case
// included.
constexpr std::pair<std::string_view, std::atomic<float> Reverb::*> kValues[] = {
    {"DryLevel", &Reverb::dryLevel},       {"Room", &Reverb::room},
    {"RoomHF", &Reverb::roomHF},           {"RoomLF", &Reverb::roomLF},
    {"HFReference", &Reverb::hfReference}, {"LFReference", &Reverb::lfReference},
    {"DecayTime", &Reverb::decayTime},     {"DecayHFRatio", &Reverb::decayHFRatio},
    {"Reflections", &Reverb::reflections}, {"ReflectDelay", &Reverb::reflectDelay},
    {"Reverb", &Reverb::reverb},           {"ReverbDelay", &Reverb::reverbDelay},
    {"Diffusion", &Reverb::diffusion},     {"Density", &Reverb::density},
};

}  // namespace

ReverbOutput::ReverbOutput()
{
    echo_->wet = 0;
    if (engine::Runtime::Exists())
        engine::Runtime::Current().mixer.Master().SetFilters({reverb_, echo_});
}

ReverbOutput::~ReverbOutput()
{
    // The runtime may already be gone when this object is destroyed.
    if (engine::Runtime::Exists())
        engine::Runtime::Current().mixer.Master().SetFilters({});
}

void ReverbOutput::Set(std::string_view name, float value)
{
    if (engine::Runtime::Exists()) {
        engine::SoundMixer& mixer = engine::Runtime::Current().mixer;
        // A name the mixer doesn't take is added to it with this value.
        if (!mixer.SetValue(name, value))
            mixer.AddValue(std::string(name), value);
    }
    for (const auto& [known, member] : kValues)
        if (name == known)
            (*reverb_).*member = value;
    // Milliseconds become seconds here: 250 is stored as 0.25.
    if (name == "EchoDelay")
        echo_->delay = value / 1000;
    else if (name == "EchoDecay")
        echo_->decay = value;
    else if (name == "EchoDry")
        echo_->dry = value;
    else if (name == "EchoWet")
        echo_->wet = value;
}

}  // namespace Sonwick
