/*
 * Declares the card part that holds the colours and sizes of the sheets and reacts to the card's
 * pointer, select and drag events. The public fields are its settings, read at the moment of each
 * event or frame, so they can be changed at any time. It needs VisualiseCard before it sends any
 * colours.
 */
#pragma once

#include <array>
#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/tweens/Tween.h"
#include "game/Engine.h"
#include "game/cards/ICardVisual.h"

namespace engine {
class Shader;
}

namespace Scrumble {

class ITooltipItem;

/// Coloured sheets that peep out behind a card, one for each thing that it can explain. They grow under the finger.
class TraitUnderlay final : public Component,
                            public ICardVisual,
                            public ICardVisualPointer,
                            public ICardVisualSelect,
                            public ICardVisualDrag {
public:
    // The shader writes this number out as 10, for its array and its clamp, so the two must change
    // together.
    static constexpr int kMostSheets = 10;

    Ref<engine::Image> underlayImage;
    bool scaleAnimations = true;
    float scaleOnHover = 1.15f, scaleOnSelect = 1.15f;
    float scaleTransition = 0.15f;  ///< seconds
    engine::Ease scaleEase = engine::Ease::OutBack;
    // Only their number is used here; the pointers are neither followed nor owned.
    std::vector<const ITooltipItem*> validTraits;  ///< without any, it doesn't react to the pointer
    // From left to right; those past the current count aren't drawn.
    std::array<Color, kMostSheets> colors;

    TraitUnderlay() { colors.fill(Color::Clear()); }

    void VisualiseCard(Card& card) override;
    void SetVisualState(EntityVisualState state) override;
    void PointerEnter(Card& card) override;
    void PointerExit(Card& card) override;
    void PointerUp(Card& card, bool longPress) override;
    void PointerDown(Card& card) override;
    void BeginDrag(Card& card) override;
    void EndDrag(Card& card) override;

    static const engine::Shader& UnderlayShader();

private:
    void OnStart() override;
    void OnFrame(float seconds) override;
    // Ends the tween along with the object that it scales.
    void OnDestroy() override { tween_.Stop(); }
    void SetCount(std::size_t count);
    void Grow(float scale);

    Ref<Card> parentCard_;
    float initialScale_ = 1;
    engine::Tween tween_;
};

}  // namespace Scrumble
