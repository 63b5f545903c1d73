#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/cards/ICardVisual.h"

namespace engine {
class Text;
}

namespace Scrumble {

class Challenge;

/// How many cards a challenge still lasts: in the corner of its card, then on the small picture.
class ChallengeCount final : public Component, public ICardVisual {
public:
    Ref<engine::Text> onCard, onMini;  ///< set by the template

    void VisualiseCard(Card& card) override;
    void SetVisualState(EntityVisualState) override {}

protected:
    void OnLateFrame(float seconds) override;  // the card may turn small in this frame

private:
    Ref<Card> card_;
    Ref<Challenge> challenge_;
};

}  // namespace Scrumble
