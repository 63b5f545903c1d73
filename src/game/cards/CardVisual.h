#pragma once

#include <functional>
#include <string>

#include "engine/interface/PointerEvent.h"
#include "engine/tweens/Tween.h"
#include "game/Engine.h"
#include "game/cards/ICardVisual.h"
#include "game/interface/IUIElement.h"

namespace engine {
class Animator;
class Canvas;
class Curve;
class Image;
class Text;
}  // namespace engine

namespace Scrumble {

class Card;
class RandomJangleShine;

/// The offsets that bend a hand of cards into an arc.
struct CurveParameters {
    std::shared_ptr<const engine::Curve> positioning;  ///< over the place in the row, 0 to 1
    float positioningInfluence = 0.1f;
};

/// What the player sees of a card: a picture that chases the card, leans into the motion, and turns into the dog while
/// the card is held over the yard.
class CardVisual : public engine::Component,
                   public engine::IPointerEnter,
                   public engine::IPointerExit,
                   public IUIElement,
                   public ICardVisual {
public:
    /// The id of every tween of a card's picture.
    static constexpr int TweenerID = 888;

    // -- parts, set by the template; all of them may be missing
    Ref<SceneObject> visualRoot;  ///< everything of the card, and nothing of the dog
    Ref<engine::Image> outerFill, outerBorder, innerFill, innerImage, innerBorder, cardShadow, cornerImage;
    Ref<engine::Image> yardImage, dogShadow, miniImage, failToDrawImage;
    Ref<SceneObject> dogPivot;  ///< holds the dog, and keeps its size while the card grows
    Ref<engine::Text> cardTitle, cardText;
    Ref<SceneObject> visualShadow;  ///< its place in the template is the one that it has while the card is pressed
    Ref<SceneObject> shakeParent;
    Ref<SceneObject> swingPivot;  ///< where a tag hangs
    Ref<SceneObject> cursorOverlay;
    Ref<SceneObject> selectionArea;  ///< catches the touches; less wide where the next card covers this one

    // -- settings
    bool FlipOnStart = true;
    bool AppearOnCard = true;
    bool updateImage = true;
    float flipTime = 1;
    float draggingFollowSpeed = 15;
    float idleFollowSpeed = 5;
    float rotationAmount = 20;
    float rotationSpeed = 20;
    bool scaleAnimations = true;
    float scaleOnHover = 1.15f;
    float scaleOnSelect = 1.25f;
    float scaleTransition = 0.15f;
    engine::Ease scaleEase = engine::Ease::OutBack;
    bool animateOnSelect = true;
    float selectPunchAmount = 20;
    float hoverPunchAngle = 5;
    float hoverTransition = 0.15f;
    bool swapAnimations = true;
    float swapRotationAngle = 30;
    float swapTransition = 0.15f;
    int swapVibrato = 5;
    CurveParameters curve;
    Vector3 tagPunchRotation{0, 0, 15};
    float tagPunchDuration = 0.5f;
    int tagPunchVibrato = 2;
    float tagPunchElasticity = 0.3f;
    Vector3 cardPunchPosition{0, 15, 0};
    float cardPunchDuration = 0.5f;
    int cardPunchVibrato = 10;
    float cardPunchElasticity = 0.5f;
    float snapThreshold = 0.2f;

    // -- state
    Ref<Card> parentCard;
    SpritePtr Cardback, innerImageSprite;

    engine::Canvas* Canvas() const { return canvas_.Get(); }
    SceneObject& ScalePivot() const;
    SceneObject& ShakePivot() const;
    bool IsSnapping() const { return isSnapping_; }
    bool IsJangling() const { return isJangling_; }
    bool IsFlipping() const { return flipInProgress_; }

    virtual void InitialiseVisuals(Card& card);
    /// Draws everything anew from the addresses of the card.
    void UpdateVisuals();
    /// From the size of the card to that of the small picture.
    void ShrinkToMini();
    void FlipCard(bool isFaceUp);
    void OverrideSorting(bool overrideSorting, const std::string& sortingLayerName, int sortingOrder);
    /// Back to the sorting of the card. From then on it doesn't react to presses.
    void ForceCanvasNotOverride();
    /// Another card changed places with it, from the left (1) or from the right (-1).
    void Swap(float direction);
    void UpdateIndex();
    /// The feedback of an effect.
    void Jangle(bool isTag);
    void SnapToCardPosition() { isSnapping_ = true; }
    Vector3 GetSpawnPosition() const;  ///< where the dog hangs
    Quaternion GetSpawnRotation() const;
    Vector3 GetSelectionPosition() const;
    void SetCardTextOverride(std::string text);
    void HandPositioning();

    void VisualiseCard(Card& card) override {}
    void SetVisualState(EntityVisualState state) override;
    engine::RectTransform* UITransform() const override;
    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float seconds) override;
    void OnLateFrame(float seconds) override;
    void OnDestroy() override;

private:
    void PointerEnter(Card& card);
    void PointerExit(Card& card);
    void BeginDrag(Card& card);
    void EndDrag(Card& card, bool isPutDown);
    void PointerDown(Card& card);
    void PointerUp(Card& card, float pressTime);
    void Select(Card& card, bool state);

    void Follow(float seconds);
    void Lean(float seconds);
    void NarrowSelectionArea();
    void LoadLayer(const Ref<engine::Image>& image, std::string address,
                   std::function<void(engine::Image&)> arrived = {});
    void ApplyLook();
    void ShowSide();
    /// Ends the running punch or flip at its goal; the next one would carry on from halfway otherwise.
    void FinishShake();
    void PlayDogDropAnimation();
    void ScaleTo(float scale);
    void PunchAngle(float degrees, float seconds, int vibrato);
    template <class Part, class... Params, class... Args>
    void TellParts(bool includeInactive, void (Part::*method)(Params...), Args&&... args);

    bool initialised_ = false;
    int redraws_ = 0;  ///< pictures that were asked for by an older one come too late
    Ref<engine::Canvas> canvas_;
    Ref<engine::Animator> dogAnimator_;
    Ref<RandomJangleShine> shine_;
    Vector3 rotationDelta_, movementDelta_;
    Vector2 shadowDistance_;
    float curveYOffset_ = 0;
    float initialScale_ = 1;
    bool flipInProgress_ = false;
    bool isJangling_ = false;
    bool isSnapping_ = false;
    bool noSwapOverride_ = false;
    bool dogDropAnimationPlayed_ = false;
    EntityVisualState currentVisualState_ = EntityVisualState::Card;
    engine::Tween shakeTween_, scaleTween_;
};

}  // namespace Scrumble
