#include "audio/scene/AudioClickableCanvasElement.h"

#include "audio/AudioPlayHelper.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {

void AudioClickableCanvasElement::PlaySound(AudioAsset* asset)
{
    const auto* selectable = Object().Get<engine::Selectable>();
    if (asset && (!selectable || selectable->IsInteractable()))
        AudioPlayHelper::Play(asset);
}

}  // namespace Sonwick
