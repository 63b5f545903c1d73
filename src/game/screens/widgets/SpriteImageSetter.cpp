/*
 * Shows the sprite that the index variable holds under spriteID, at creation and when the index
 * changes. Scrolling only moves the index; the picture then follows through the listener.
 */
#include "game/screens/widgets/SpriteImageSetter.h"

#include "audio/AudioPlayHelper.h"
#include "game/catalogue/IndexVariable.h"

namespace Scrumble {

void SpriteImageSetter::OnCreate()
{
    if (!spriteIndexVariable)
        return;
    ShowChosen();
    // SetSprite is overloaded, so the typed pointer picks the int version.
    void (SpriteImageSetter::*follow)(int) = &SpriteImageSetter::SetSprite;
    Listen(spriteIndexVariable->Cell(), follow);
}

void SpriteImageSetter::ShowChosen()
{
    // If there is no such sprite, the last picture stays.
    if (SpritePtr sprite; spriteIndexVariable->TryGetTargetItem(spriteID, sprite))
        SetSprite(sprite);
}

void SpriteImageSetter::SetSprite(SpritePtr sprite)
{
    if (image)
        image->sprite = std::move(sprite);
}

void SpriteImageSetter::SetSprite(int)
{
    ShowChosen();
    // Only a collar index has a sound to play here.
    const auto* collar = dynamic_cast<const CollarIndexVariable*>(spriteIndexVariable.get());
    if (!playsSound || !collar || collar->TryGetAudioAsset().empty())
        return;
    Sonwick::AudioPlayHelper::Play(collar->TryGetAudioAsset());
}

void SpriteImageSetter::OnScroll(engine::PointerEvent& event)
{
    const float turned = useYAxis ? event.scroll.y : event.scroll.x;
    if (!ignoreScroll && spriteIndexVariable && turned != 0)
        spriteIndexVariable->IncrementWrapped(turned > 0 ? 1 : -1);
}

}  // namespace Scrumble
