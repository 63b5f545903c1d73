/*
 * Keeps the starting volume between 0 and 1; loading one rebuilds the object, which resets the
 * current value too.
 */
#include "audio/assets/AudioVolume.h"

#include "engine/base/Math.h"
#include "engine/json/Fields.h"

namespace Sonwick {

AudioVolume::AudioVolume(float initial) : initial_(engine::Clamp01(initial)), now_(initial_) {}

void AudioVolume::Describe(engine::Fields& f)
{
    f(
        "_initialVolume", [&] { return initial_; }, [&](float value) { *this = AudioVolume(value); });
}

}  // namespace Sonwick
