/*
 * Draws the picture of one Card and keeps it moving after that card, which it follows as an object
 * of its own. InitialiseVisuals has to come first: it sets parentCard, listens to the card's
 * events and asks for the pictures, and until then OnFrame does nothing. After that, OnFrame polls
 * the card for its state and side and trails its position, while the events start tweens for
 * hover, press, drag and selection. Turns and hops share shakeTween_ and sizes share scaleTween_,
 * so a new movement first brings the one before it to its end. Further components below the object
 * hear of the same events through TellParts.
 */
#include "game/cards/CardVisual.h"

#include <algorithm>
#include <utility>

#include "audio/AudioPlayHelper.h"
#include "engine/animation/Animator.h"
#include "engine/base/Curve.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/SortingLayers.h"
#include "foundation/helpers/LowerCase.h"
#include "game/cards/Card.h"
#include "game/cards/HorizontalCardHolder.h"
#include "game/cards/RandomJangleShine.h"
#include "game/cards/UISortedCardVisual.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Locator.h"
#include "game/interface/InputManager.h"
#include "game/run/Player.h"
#include "game/screens/widgets/OverlayMask.h"
#include "game/yard/traits/TraitTable.h"

namespace Scrumble {

using engine::Image;
using engine::Tween;

namespace {

/// How far the touch area of a covered card is drawn in at its right edge, by the number of cards.
constexpr float SelectionOffsetX[] = {0, 0, 0, 0, -55, -95, -120, -131, -142, -152};

void Show(const Ref<SceneObject>& object, bool shown)
{
    if (object)
        object->SetActive(shown);
}

/// What its traits put on the dog should be ready before it can be dropped.
void PrepareDress(const CardData& dog, const std::string& pack)
{
    // Traits without a row or without pictures add nothing. The whole address is put in lower
    // case: pack "Base", label "Pug" and look "Hat" give "base/overlay/pug_hat_standard".
    std::vector<std::string> pictures;
    for (const std::string& keyword : dog.Behaviours())
        if (const TraitRow* trait = TraitRow::Find(keyword); trait && trait->hasPictures)
            pictures.push_back(Tamsel::LowerCase(pack + "/overlay/" + Constants::PrefabToLabel(dog.BaseDogPrefab()) +
                                                 "_" + trait->look + "_standard"));
    if (!pictures.empty())
        AssetManager::PreparePictures(std::move(pictures));
}

}  // namespace

// Jangle may set swingPivot later on, and from then on sizes go to that child instead of the
// object.
SceneObject& CardVisual::ScalePivot() const
{
    return swingPivot ? *swingPivot : Object();
}

// A pivot apart from the object lets a tween turn or move the picture while Follow and Lean set
// the object's own position and rotation in each frame.
SceneObject& CardVisual::ShakePivot() const
{
    return swingPivot ? *swingPivot : shakeParent ? *shakeParent : Object();
}

engine::RectTransform* CardVisual::UITransform() const
{
    return Object().Rect();
}

// Arguments are handed on as they are, not forwarded, so a moved value is not used up by the first
// part. The picture leaves itself out, or it could be told by its own call again. With
// includeInactive, parts on switched-off objects hear it too, which matters for the state and the
// card but not for pointer events.
template <class Part, class... Params, class... Args>
void CardVisual::TellParts(bool includeInactive, void (Part::*method)(Params...), Args&&... args)
{
    for (Part* part : Object().GetAllInChildren<Part>(includeInactive))
        if (dynamic_cast<Component*>(part) != this)
            (part->*method)(args...);
}

// -- life

void CardVisual::OnCreate()
{
    canvas_ = Object().Get<engine::Canvas>();
    if (yardImage)
        dogAnimator_ = yardImage->Object().Get<engine::Animator>();
}

void CardVisual::OnStart()
{
    shine_ = Object().GetInChildren<RandomJangleShine>(true);
    if (failToDrawImage)
        failToDrawImage->Object().SetActive(parentCard && parentCard->NullDrawCardImage);
    // The size at rest, to which the end of a hover or a drag returns.
    initialScale_ = Object().LocalScale().x;
    if (visualShadow) {
        // The offset from the layout is kept as the drop of the shadow during a press. At rest the
        // shadow lies at zero, right behind the picture.
        shadowDistance_ = visualShadow->LocalPosition().XY();
        visualShadow->SetLocalPosition({});
    }
    // Otherwise the picture begins where it was placed and glides to its card through Follow.
    if (AppearOnCard && parentCard)
        Object().SetPosition(parentCard->Object().Position());
}

void CardVisual::InitialiseVisuals(Card& card)
{
    parentCard = &card;
    canvas_ = Object().Get<engine::Canvas>();
    Listen(card.PointerEnterEvent, &CardVisual::PointerEnter);
    Listen(card.PointerExitEvent, &CardVisual::PointerExit);
    Listen(card.BeginDragEvent, &CardVisual::BeginDrag);
    Listen(card.EndDragEvent, &CardVisual::EndDrag);
    Listen(card.PointerDownEvent, &CardVisual::PointerDown);
    Listen(card.PointerUpEvent, &CardVisual::PointerUp);
    Listen(card.SelectEvent, &CardVisual::Select);
    initialised_ = true;
    UpdateVisuals();
}

// The callbacks of a flip or jangle hold a bare `this`, so their tween must not outlive the
// picture.
void CardVisual::OnDestroy()
{
    shakeTween_.Stop();
    scaleTween_.Stop();
}

void CardVisual::OnFrame(float seconds)
{
    if (!initialised_ || !parentCard)
        return;
    // No event tells of a new state, so it is compared in each frame and passed on just once per
    // change.
    if (parentCard->visualState != currentVisualState_)
        SetVisualState(parentCard->visualState);

    ShowSide();
    // Cards move on while the game is paused.
    const float dt = engine::Time::Scale() == 0 ? engine::Time::UnscaledDelta() : seconds;
    Follow(dt);
    // During a jangle the object keeps its last angle while the pivot swings or hops. Following
    // goes on.
    if (!isJangling_)
        Lean(dt);
    NarrowSelectionArea();
    // Cancels the object's own scale for the dog: at 1.25 the pivot gets 0.8, and the product
    // stays 1. A scale of zero on one axis would divide by zero, so the pivot then keeps what it
    // had.
    const Vector3 scale = Object().LocalScale();
    if (dogPivot && scale.x != 0 && scale.y != 0 && scale.z != 0)
        dogPivot->SetLocalScale({1 / scale.x, 1 / scale.y, 1 / scale.z});
}

// Repeated in each frame, because isRevealed is a plain field that may change at any time. Corner
// and frame are hidden by colour, not by SetEnabled, since LoadLayer enables an image when its
// sprite arrives and would bring them back on a covered card.
void CardVisual::ShowSide()
{
    if (!parentCard)
        return;
    const bool revealed = parentCard->isRevealed;
    // One image serves both sides, so the face is kept in innerImageSprite while the back is
    // shown. With updateImage off, the image is left alone.
    if (innerImage && updateImage) {
        innerImage->sprite = revealed ? innerImageSprite : Cardback;
        innerImage->SetEnabled(innerImage->sprite != nullptr);  // a face that is still loading would be white
    }
    // The back has neither corner nor frame.
    for (const Ref<Image>& image : {cornerImage, innerBorder})
        if (image)
            image->color = revealed ? Color::White() : Color::Clear();
}

// The wish to flip waits until there is a card that lies face down, and is used up before the flip
// starts, so it happens once.
void CardVisual::OnLateFrame(float)
{
    if (!FlipOnStart || !parentCard || parentCard->isRevealed)
        return;
    FlipOnStart = false;
    FlipCard(true);
}

// Covers a share of the remaining way in each frame. At a speed of 30 and a frame of 1/60 second
// that is half of it; the clamp keeps a long frame from shooting past the target. A dragged card
// drops the arch of the hand, which would hold the picture away from the finger.
void CardVisual::Follow(float seconds)
{
    const bool dragging = parentCard->IsDragging();
    Vector3 target = parentCard->Object().Position();
    target.y += dragging ? 0 : curveYOffset_;
    const float share = std::clamp(seconds * (dragging ? draggingFollowSpeed : idleFollowSpeed), 0.0f, 1.0f);
    Object().SetPosition(Lerp(Object().Position(), target, share));
    // Card::EndDrag waits for the snapping to end before a dog is put down. Being near is enough,
    // as steps by a share of the rest may not reach the target exactly.
    if (isSnapping_ && Distance(Object().Position(), target) < snapThreshold)
        isSnapping_ = false;
}

// Turns the picture by how far it trails its card sideways, so it has to run after Follow. A lag
// of 0.5 with a rotationAmount of 20 aims at 10 degrees, reached gradually and never beyond 60 to
// either side. Height plays no part, so the arch of the hand does not tilt a card. While dragging,
// the lag is smoothed first, which evens out a jerky finger.
void CardVisual::Lean(float seconds)
{
    const Vector3 lag = Object().Position() - parentCard->Object().Position();
    movementDelta_ = Lerp(movementDelta_, lag, std::clamp(25 * seconds, 0.0f, 1.0f));
    const Vector3 source = parentCard->IsDragging() ? movementDelta_ : lag;
    rotationDelta_ = Lerp(rotationDelta_, source * rotationAmount, std::clamp(seconds * rotationSpeed, 0.0f, 1.0f));
    const Vector3 angles = Object().Rotation().EulerAngles();
    Object().SetRotation(Quaternion::Euler(angles.x, angles.y, std::clamp(rotationDelta_.x, -60.0f, 60.0f)));
}

// Neighbours cover the right side of a card, except for the last one, which keeps its full area.
// The table is read by the size of the hand: 3 cards give 0, 6 give -120, and from 9 on the last
// entry, -152, applies.
void CardVisual::NarrowSelectionArea()
{
    if (!parentCard->holder || !selectionArea || !selectionArea->Rect())
        return;
    const std::vector<Ref<Card>>& hand = parentCard->holder->Hand();
    const bool last = !hand.empty() && hand.back() == parentCard;
    const float inset = last ? 0 : SelectionOffsetX[std::min(hand.size(), std::size(SelectionOffsetX) - 1)];
    engine::RectTransform& area = *selectionArea->Rect();
    // Runs in each frame, so the offsets are written only when they differ.
    if (area.OffsetMax() != Vector2{inset, 0})
        area.SetOffsets(area.OffsetMin(), {inset, 0});
}

// Below 5 the row stays flat. From there the arch grows with the number: a curve value of 0.5, an
// influence of 0.1 and 6 others lift the card by 0.3. Without a card `others` is 0, so parentCard
// is not touched in that case. Follow adds the result to its target.
void CardVisual::HandPositioning()
{
    const int others = parentCard ? parentCard->SiblingAmount() : 0;
    curveYOffset_ = others >= 5 && curve.positioning ? curve.positioning->Evaluate(parentCard->NormalizedPosition()) *
                                                           curve.positioningInfluence * float(others)
                                                     : 0;
}

// -- pictures

void CardVisual::LoadLayer(const Ref<Image>& image, std::string address, std::function<void(Image&)> arrived)
{
    if (!image)
        return;
    // The number of the current redraw travels with the request, to be compared when the sprite
    // arrives.
    AssetManager::LoadAssetAsync<Sprite>(
        std::move(address), this,
        [this, image, redraw = redraws_, arrived = std::move(arrived)](std::shared_ptr<Sprite> sprite) {
            // An answer to an earlier redraw is dropped: one asked for at 3 that arrives at 4
            // would otherwise put an old picture over the new one.
            if (!image || redraw != redraws_)
                return;
            // A missing sprite switches the image off, yet `arrived` is still called, so the
            // callbacks must cope with an empty sprite.
            image->sprite = sprite;
            image->SetEnabled(sprite != nullptr);
            if (arrived)
                arrived(*image);
        });
}

void CardVisual::UpdateVisuals()
{
    if (!parentCard)
        return;
    Card& card = *parentCard;
    // Must come before the first LoadLayer, which notes this number. Requests still under way from
    // the last redraw become void.
    ++redraws_;
    if (cardTitle)
        cardTitle->SetText(card.Object().Name());
    const Player* player = Scrumble::Instance().Player();
    // Without a deck there is no back, and ShowSide then switches the image off for a covered
    // card.
    Cardback = player && player->deckAsset ? player->deckAsset->cardBack : nullptr;

    // LoadLayer has just put the face on the image, even if the card is covered. The face is
    // stored and ShowSide sets the side that belongs there.
    LoadLayer(innerImage, card.InnerImage(), [this](Image& image) {
        innerImageSprite = image.sprite;
        if (parentCard)
            parentCard->Object().SetLocalScale(0.98f);
        ShowSide();
    });
    if (innerFill)
        innerFill->Object().SetActive(true);
    LoadLayer(innerFill, card.InnerFill());
    LoadLayer(outerFill, card.OuterFill(), [](Image& image) { image.SetNativeSize(); });
    LoadLayer(innerBorder, card.InnerBorder());
    LoadLayer(outerBorder, card.OuterBorder());
    LoadLayer(cornerImage, card.Corner());
    // A card that is redrawn while its dog hangs over the yard goes on showing the dog.
    LoadLayer(yardImage, card.Yard(), [this](Image& image) {
        image.SetNativeSize();
        if (dogShadow)
            dogShadow->sprite = image.sprite;
        // LoadLayer has enabled the dog's image on arrival; this switches it off again unless the
        // card is in the yard.
        ApplyLook();
    });
    LoadLayer(miniImage, card.Mini(), [this](Image& image) {
        image.SetNativeSize();
        // Here too the enabling by LoadLayer is corrected: the small picture shows in the mini
        // state only.
        image.SetEnabled(parentCard && parentCard->miniState && image.sprite);
    });
    if (dogShadow)
        dogShadow->sprite = yardImage ? yardImage->sprite : nullptr;
    ApplyLook();

    // Works with the sprite that the image has at this moment and is skipped when there is none.
    // The card's own ImageComponent, which catches the touches, takes its size from it.
    if (innerImage && innerImage->sprite) {
        if (card.ImageComponent) {
            card.ImageComponent->sprite = innerImage->sprite;
            card.ImageComponent->SetNativeSize();
        }
        if (cardShadow) {
            cardShadow->sprite = innerImage->sprite;
            cardShadow->SetEnabled(false);
            cardShadow->Object().SetLocalScale(0.98f);
        }
    }
    if (card.VisualHandler && !card.VisualHandler->overlayID.empty())
        for (OverlayMask* mask : Object().GetAllInChildren<OverlayMask>(true))
            mask->SetOverlayId(card.VisualHandler->overlayID);
    const Player* owner = Scrumble::Instance().Player();
    if (const CardDataPtr data = card.EntityData(); owner && data && data->IsRealDog())
        PrepareDress(*data, owner->GetEntityPrefix(card));
    if (owner && dogAnimator_ && IsDog(&card))
        AssetManager::LoadAssetAsync<engine::AnimationSet>(owner->GetEntityPrefix(card) + "/grabAnimator", this,
                                                           [this](std::shared_ptr<engine::AnimationSet> clips) {
                                                               // The animator may be gone by the time the clips
                                                               // arrive.
                                                               if (dogAnimator_)
                                                                   dogAnimator_->SetClips(std::move(clips));
                                                           });
    // Parts on hidden objects are told as well, so that they are up to date when they are shown.
    TellParts(true, &ICardVisual::VisualiseCard, card);
    ShowSide();  // a card that is dealt must not show its face for a frame
    PlayDogDropAnimation();
}

// Card and dog exclude each other, and in the hidden state both are off. A card in its mini state
// hides the large picture although its state is still Card.
void CardVisual::ApplyLook()
{
    const bool asCard = currentVisualState_ == EntityVisualState::Card && !(parentCard && parentCard->miniState);
    const bool asDog = currentVisualState_ == EntityVisualState::Yard;
    Show(visualRoot, asCard);
    if (cardShadow)
        cardShadow->Object().SetActive(asCard);
    for (const Ref<Image>& image : {dogShadow, yardImage})
        if (image)
            image->SetEnabled(asDog && image->sprite);
    if (currentVisualState_ == EntityVisualState::Hidden)
        Show(cursorOverlay, false);
}

void CardVisual::SetVisualState(EntityVisualState state)
{
    currentVisualState_ = state;
    ApplyLook();
    // The drop plays once per stay in the yard. Only a return to the Card state arms it again;
    // being hidden in between does not.
    if (state == EntityVisualState::Card)
        dogDropAnimationPlayed_ = false;
    else if (state == EntityVisualState::Yard && !std::exchange(dogDropAnimationPlayed_, true))
        PlayDogDropAnimation();
    TellParts(true, &ICardVisual::SetVisualState, state);
}

// Does nothing until the clips have arrived. The state is named after the size, so a size of 5
// plays "5_ACTIVATE_Grab". Without such a state the animator is switched off, and a warning is
// logged only for sizes from ace to king.
void CardVisual::PlayDogDropAnimation()
{
    if (!dogAnimator_ || !dogAnimator_->Clips() || !parentCard || !parentCard->Data())
        return;
    const int size = Constants::PrefabToSize(parentCard->Data()->BaseDogPrefab());
    const bool isDog = size >= Constants::ACE_SIZE && size <= Constants::KING_SIZE;
    const std::string state = std::to_string(size) + "_ACTIVATE_Grab";
    const bool plays = isDog && dogAnimator_->HasState(state);
    dogAnimator_->SetEnabled(plays);
    if (plays)
        dogAnimator_->Play(state, 0);
    else if (isDog)
        Log::Warning("Missing animation state: " + state + " on " + dogAnimator_->Object().Name(), Id());
}

void CardVisual::SetCardTextOverride(std::string text)
{
    if (cardText)
        cardText->SetText(std::move(text));
}

// -- motion

void CardVisual::FinishShake()
{
    // The end of the first half of a flip starts the second.
    for (int i = 0; i < 3 && shakeTween_.IsRunning(); ++i)
        shakeTween_.Stop(true);
}

// Turns in two halves and swaps the side at 90 degrees, when the picture is seen edge-on. With a
// flipTime of 0.4 each half takes 0.2 seconds. Until that middle isRevealed still has its old
// value.
void CardVisual::FlipCard(bool isFaceUp)
{
    if (!parentCard || parentCard->isRevealed == isFaceUp)
        return;
    // Finished, not just dropped: the callbacks of a running flip or jangle still have to set
    // isRevealed and clear their flags.
    FinishShake();
    flipInProgress_ = true;
    shakeTween_ = Tween::Rotate(ShakePivot(), Vector3{0, 90, 0}, flipTime / 2).SetId(TweenerID).OnEnd([this, isFaceUp] {
        if (parentCard)
            parentCard->isRevealed = isFaceUp;
        // The second half takes over the same handle, so whoever calls FinishShake in between ends
        // it too.
        shakeTween_ = Tween::Rotate(ShakePivot(), Vector3{}, flipTime / 2).SetId(TweenerID).OnEnd([this] {
            flipInProgress_ = false;
        });
    });
}

void CardVisual::ScaleTo(float scale)
{
    scaleTween_.Stop(true);
    scaleTween_ = Tween::Scale(ScalePivot(), scale, scaleTransition).SetEase(scaleEase).SetId(TweenerID);
}

void CardVisual::ShrinkToMini()
{
    constexpr float kCardToMini = 1.8f;
    // Must be stopped before the size is set. Otherwise the stop inside ScaleTo would carry the
    // old tween to its end and overwrite the enlarged start.
    scaleTween_.Stop(true);
    // With an initialScale_ of 1 the picture jumps to 1.8 and shrinks back to 1.
    ScalePivot().SetLocalScale(initialScale_ * kCardToMini);
    ScaleTo(initialScale_);
}

// Shares its handle with the flip, so a card that is hovered while it turns is face up or down at
// once.
void CardVisual::PunchAngle(float degrees, float seconds, int vibrato)
{
    FinishShake();
    shakeTween_ = Tween::PunchRotation(ShakePivot(), {0, 0, degrees}, seconds, vibrato, 1).SetId(TweenerID);
}

void CardVisual::PointerEnter(Card& card)
{
    if (scaleAnimations)
        ScaleTo(scaleOnHover);
    PunchAngle(hoverPunchAngle, hoverTransition, 20);
    TellParts(false, &ICardVisualPointer::PointerEnter, card);
    const InputManager* input = InputManager::Instance();
    // The overlay stands in for a cursor, which only a gamepad needs.
    Show(cursorOverlay, input && input->IsControllerScheme());
}

void CardVisual::PointerExit(Card& card)
{
    // Card::EndDrag reports the exit before the end of the drag, with wasDragged still set. The
    // size is then left to EndDrag.
    if (!card.wasDragged)
        ScaleTo(initialScale_);
    TellParts(false, &ICardVisualPointer::PointerExit, card);
    Show(cursorOverlay, false);
}

void CardVisual::PointerDown(Card& card)
{
    // ForceCanvasNotOverride sets this; presses then change neither size nor shadow, and the parts
    // are not told.
    if (noSwapOverride_)
        return;
    if (scaleAnimations)
        ScaleTo(scaleOnSelect);
    if (visualShadow)
        visualShadow->SetLocalPosition(Vector3(shadowDistance_));
    TellParts(false, &ICardVisualSelect::PointerDown, card);
}

void CardVisual::PointerUp(Card& card, float pressTime)
{
    if (noSwapOverride_)
        return;
    // The same limit by which Card::PointerUp refuses to select.
    const bool longPress = pressTime > Card::CardSelectTimeThreshold;
    // A finger that has left gives the size at rest, a long press the hover size. A short press
    // keeps the pressed size, and if it selects the card, Select follows and goes on to the hover
    // size.
    if (scaleAnimations)
        ScaleTo(!card.IsHovering() ? initialScale_ : longPress ? scaleOnHover : scaleOnSelect);
    if (visualShadow)
        visualShadow->SetLocalPosition({});
    TellParts(false, &ICardVisualSelect::PointerUp, card, longPress);
}

void CardVisual::Select(Card&, bool state)
{
    if (!animateOnSelect)
        return;
    FinishShake();
    // Turned with the pivot, so a tilted card hops along its own upright axis. Deselecting gives a
    // hop of zero, which leaves only the turn.
    const Vector3 up = ShakePivot().LocalRotation() * Vector3{0, state ? selectPunchAmount : 0, 0};
    shakeTween_ = Tween::PunchPosition(ShakePivot(), up, scaleTransition, 10, 1).SetId(TweenerID);
    Tween::PunchRotation(ShakePivot(), {0, 0, hoverPunchAngle / 2}, hoverTransition, 20, 1).SetId(TweenerID);
    if (scaleAnimations)
        ScaleTo(scaleOnHover);
}

void CardVisual::BeginDrag(Card& card)
{
    if (scaleAnimations)
        ScaleTo(scaleOnSelect);
    TellParts(false, &ICardVisualDrag::BeginDrag, card);
    Show(cursorOverlay, false);
}

void CardVisual::EndDrag(Card& card, bool)
{
    if (card.flagAsDestroyed)
        return;
    ScaleTo(initialScale_);
    if (visualShadow)
        visualShadow->SetLocalPosition({});
    TellParts(false, &ICardVisualDrag::EndDrag, card);
}

// The sign of the direction mirrors the turn: an angle of 15 with -1 gives -15.
void CardVisual::Swap(float direction)
{
    if (swapAnimations)
        PunchAngle(swapRotationAngle * direction, swapTransition, swapVibrato);
}

void CardVisual::Jangle(bool isTag)
{
    if (shine_)
        shine_->PlayRandomShine();
    // While one jangle runs, further ones only shine: no new swing, no sound and no word to the
    // parts.
    if (isJangling_ || !parentCard)
        return;
    if (isTag) {
        // The first child becomes the pivot for good, so later sizes and shakes use it as well.
        if (!swingPivot && Object().ChildCount() > 0)
            swingPivot = &Object().Child(0);
        if (swingPivot) {
            FinishShake();
            // Set after FinishShake and cleared by the callback. A hover or flip that cuts the
            // swing short also runs that callback, so leaning resumes.
            isJangling_ = true;
            shakeTween_ = Tween::PunchRotation(*swingPivot, tagPunchRotation, tagPunchDuration, tagPunchVibrato,
                                               tagPunchElasticity)
                              .SetId(TweenerID)
                              .OnEnd([this] { isJangling_ = false; });
        } else {
            Log::Warning(Object().Name() + " is marked as Tag but has no SwingPivot child!", Id());
        }
        Sonwick::AudioPlayHelper::Play("sfx_tag_trigger_random", Object().Position());
    } else {
        FinishShake();
        isJangling_ = true;
        // The pivot hops, not the picture itself, which has to keep up with its card.
        shakeTween_ = Tween::PunchPosition(ShakePivot(), cardPunchPosition, cardPunchDuration, cardPunchVibrato,
                                           cardPunchElasticity)
                          .SetId(TweenerID)
                          .OnEnd([this] { isJangling_ = false; });
    }
    TellParts(false, &ICardVisualJangle::Jangle, *parentCard);
}

// -- sorting

void CardVisual::OverrideSorting(bool overrideSorting, const std::string& sortingLayerName, int sortingOrder)
{
    if (!canvas_)
        return;
    canvas_->overrideSorting = overrideSorting;
    // An empty name keeps the layer of the canvas, and an order of 0 keeps its order, so 0 cannot
    // be set this way.
    if (!sortingLayerName.empty())
        canvas_->sortingLayer = engine::SortingLayers::Find(sortingLayerName);
    if (sortingOrder != 0)
        canvas_->sortingOrder = sortingOrder;
    // This component has sortings of its own for rest, hover and drag, which must learn of the new
    // layer too.
    if (auto* sorted = Object().Get<UISortedCardVisual>()) {
        const int layer =
            overrideSorting ? engine::SortingLayers::Find(sortingLayerName) : UISortedCardVisual::kLayerBelow;
        sorted->defaultSorting = {overrideSorting, layer, sortingOrder};
        sorted->onHoverSorting.sortingLayer = sorted->onDragSorting.sortingLayer = layer;
        // A card already held by a finger takes on its drag sorting again, now with the new layer.
        if (parentCard && parentCard->IsDragging())
            sorted->BeginDrag(*parentCard);
    }
}

// Does not simply switch the override off: the card's own OverridesSorting decides. It also makes
// PointerDown and PointerUp ignore presses.
void CardVisual::ForceCanvasNotOverride()
{
    if (canvas_)
        canvas_->overrideSorting = parentCard && parentCard->OverridesSorting();
    noSwapOverride_ = true;
}

// Keeps the pictures in the order of their cards, which decides how siblings overlap.
void CardVisual::UpdateIndex()
{
    if (parentCard)
        Object().SetSiblingIndex(parentCard->ParentIndex());
}

// -- places

Vector3 CardVisual::GetSpawnPosition() const
{
    // The drawn dog comes first, as it may trail behind its card.
    return yardImage    ? yardImage->Object().Position()
           : parentCard ? parentCard->Object().Position()
                        : Object().Position();
}

Quaternion CardVisual::GetSpawnRotation() const
{
    // Follows the same preference as the position, and keeps only the turn within the plane. With
    // neither dog nor card it is 0.
    const float angle = yardImage ? yardImage->Object().Angle() : parentCard ? parentCard->Object().Angle() : 0;
    return Quaternion::Euler(0, 0, angle);
}

// Card::InputTargetPosition reads this, so the selection area decides where the pointer is sent.
Vector3 CardVisual::GetSelectionPosition() const
{
    return selectionArea ? selectionArea->Position() : Object().Position();
}

// The picture can be hit where its card is not, as it trails behind. The card judges whether the
// touch counts and answers through PointerEnterEvent, which leads back to PointerEnter here.
void CardVisual::OnPointerEnter(engine::PointerEvent& event)
{
    if (parentCard)
        parentCard->OnPointerEnter(event);
}

void CardVisual::OnPointerExit(engine::PointerEvent& event)
{
    if (parentCard)
        parentCard->OnPointerExit(event);
}

}  // namespace Scrumble
