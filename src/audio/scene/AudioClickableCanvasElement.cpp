/*
 * Plays the sound given for a pointer event, or nothing without one.
 */
#include "audio/scene/AudioClickableCanvasElement.h"

#include "audio/AudioPlayHelper.h"

namespace Sonwick {

void AudioClickableCanvasElement::PlaySound(AudioAsset* asset)
{
    if (asset)
        AudioPlayHelper::Play(asset);
}

}  // namespace Sonwick
