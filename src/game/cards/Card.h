#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/interface/PointerEvent.h"
#include "engine/objects/Component.h"
#include "foundation/input/IInputTarget.h"
#include "game/Engine.h"
#include "game/cards/ICardVisual.h"
#include "game/catalogue/ICardEntity.h"
#include "game/effects/IParticleFollowTarget.h"
#include "game/interface/IUIElement.h"
#include "game/interface/UIHighlight.h"
#include "game/interface/UISelectable.h"

namespace engine {
class Canvas;
}

namespace Scrumble {

class CardDropZone;
class CardVisual;
class HorizontalCardHolder;
class ICardImageResource;
class VisualCardsHandler;

/// A card on the screen: it sits in a slot of its row, carries what its keywords stand for as (switched-off)
/// components, and turns touches into hover, press, drag and selection. What the player sees is its `CardVisual`, which
/// chases it.
///
///     card.SetData(record);                                 // before its first frame
///     card.SelectEvent.Add([](Card& card, bool selected) { ... });
class Card : public engine::Component,
             public engine::ISelect,
             public engine::IDeselect,
             public engine::IDrag,
             public engine::IBeginDrag,
             public engine::IEndDrag,
             public engine::IPointerEnter,
             public engine::IPointerExit,
             public engine::IPointerUp,
             public engine::IPointerDown,
             public engine::IMove,
             public IUIElement,
             public ICardEntity,
             public UIHighlight::IHighlightTags,
             public Tamsel::IInputTargetVerification,
             public IParticleFollowTarget {
public:
    /// The longest press that is still a click, in seconds.
    static constexpr float CardSelectTimeThreshold = 0.2f;

    // -- set by the template
    Ref<Template> DogPrefab;
    Ref<Template> cardVisualPrefab;
    bool findImageComponent = true;
    bool instantiateVisual = true;
    bool clickSelectable = false;
    bool canDragFromSelect = false;  ///< a gamepad picks it up by selecting it
    bool tooltipRemainsOnSelect = false;
    bool NoOffset = false;  ///< dragged by its middle, wherever it was touched

    // -- set by whoever makes the card
    Ref<HorizontalCardHolder> holder;
    Ref<VisualCardsHandler> VisualHandler;  ///< parent of the picture; none: the canvas
    bool NullDrawCardImage = false;         ///< marks the picture as a card that found no place
    bool ignorePositionReset = false;       ///< it flies by itself, and has no place in its row any more
    bool forceStartUnrevealed = false;
    bool DropZoneNeeded = true;  ///< a dragged card is kept inside the drop zone of its row
    Vector3 appearAtPosition;    ///< where the picture appears first, unless it is 0
    bool enableDogTagComponents = true;

    // -- state
    CardDataPtr data;  ///< change it with `SetData`
    Ref<engine::Canvas> canvas;
    Ref<engine::Image> ImageComponent;
    Ref<CardVisual> cardVisual;
    Vector3 offset;  ///< from the card to the finger
    bool selected = false;
    bool played = false;
    double pointerDownTime = 0, pointerUpTime = 0;
    bool miniState = false;
    bool isRevealed = false;
    bool wasDragged = false;
    bool isLeaving = false;        ///< on its way from the hand to the discard pile, or off the collar
    bool flagAsDestroyed = false;  ///< on its way out; touches don't count any more
    Ref<CardDropZone> releasedDropZone;
    EntityVisualState visualState = EntityVisualState::Card;

    Event<Card&> PointerEnterEvent, PointerExitEvent, PointerDownEvent, BeginDragEvent;
    Event<Card&, float> PointerUpEvent;  ///< and for how long it was pressed
    Event<Card&, bool> EndDragEvent;     ///< and whether the finger put it down, or something cut in
    Event<Card&, bool> SelectEvent;
    Event<Card&, bool> AlertEvent;

    // -- the record
    const CardDataPtr& Data() const { return data; }
    void SetData(CardDataPtr record);
    int ID() const;
    std::string ImagePath() const;
    /// Takes over a change of the record with the same id.
    void UpdateData(CardDataPtr changed);
    const std::vector<std::string>& BehaviourKeywords() const;

    CardDataPtr EntityData() const override { return data; }
    int SizeInternal() const override;
    IEntityHolder* Holder() const override;
    bool IsType(std::type_index type) const override;
    void AddTrait(std::type_index trait) override;
    using ICardEntity::AddTrait;

    // -- state
    bool IsHovering() const { return interactionState_ != UIElementState::None; }
    bool IsDragging() const { return interactionState_ == UIElementState::Drag; }
    UIElementState InteractionState() const { return interactionState_; }
    bool InteractionStateLocked() const { return interactionStateLocked_; }
    void SetInteractionStateLocked(bool locked) { interactionStateLocked_ = locked; }
    void SetInteractionState(UIElementState state, bool locked = false);
    void UnlockInteractionState();
    /// Looks hovered until it is taken back, whatever the pointer does.
    void ForceHover(bool active);
    void SetVisualState(EntityVisualState state);
    void Deselect();
    /// Lets go of it, and puts it back into its slot.
    void ResetState();
    void SetEnableInputFocus(bool enabled) { enableInputFocus_ = enabled; }
    bool EnableInputFocus() const override { return enableInputFocus_; }
    std::vector<std::string> HighlightIDs() const override { return highlightIDs_; }
    void SetHighlightIDs(std::vector<std::string> ids) { highlightIDs_ = std::move(ids); }

    // -- pictures by address; an empty one means none
    std::string InnerFill() const;
    std::string InnerImage() const;
    std::string Yard() const;
    std::string Corner() const;
    std::string OuterFill() const;
    std::string InnerBorder() const;
    std::string OuterBorder() const;
    std::string Mini() const;
    bool InnerVisualsEnabled() const { return !miniState; }

    void FlipCard(bool isFaceUp);
    /// For good: a new card would turn itself up again.
    void TurnFaceDown();
    void SetToMiniState(bool active);
    void OverrideSorting(bool overrideSorting, std::string sortingLayerName, int sortingOrder);
    bool OverridesSorting() const { return overrideSorting_; }
    Vector3 ParticleFollowPosition() const override;
    Quaternion ParticleFollowRotation() const override;

    // -- place in the row. 0 outside a slot.
    int SiblingAmount() const;  ///< the others
    int ParentIndex() const;
    float NormalizedPosition() const;  ///< 0 to 1

    // -- drop zones
    Scrumble::CardDropZone* CardDropZone() const;  ///< that of its row, or null
    Scrumble::CardDropZone* ReleasedDropZone() const { return releasedDropZone.Get(); }
    bool DraggingOverDropZone() const;
    Vector3 GetNearestDropZonePoint(float ratio = 1) const;
    void SnapToDropZone();

    // -- play
    /// Sends it into the yard. Once in its life.
    void PlayCard();
    void TryBuyCard() {}
    void TryPeekSelectCard();
    void PlaySound(std::string_view name);
    void PlayTraitReleaseSound();

    // -- interface
    engine::RectTransform* UITransform() const override;
    bool TooltipRemainsOnSelect() const override { return tooltipRemainsOnSelect; }
    Vector2 TooltipPositionOffset() const override { return tooltipPositionOffset_; }
    void SetTooltipPositionOffset(Vector2 offset) { tooltipPositionOffset_ = offset; }
    Vector2 InputTargetPosition() const override;
    bool SetAsInputTarget() override;
    bool VerifyMove() override { return IsThere() && !played && !isLeaving; }
    bool LockCursor() const override;

    // -- what the interface tells it
    void OnSelect(engine::PointerEvent* event) override;
    void OnDeselect(engine::PointerEvent* event) override;
    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;
    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent& event) override;
    void OnBeginDrag(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent& event) override;
    void OnEndDrag(engine::PointerEvent& event) override;
    SceneObject* OnMove(engine::MoveDirection direction) override;
    /// A release. Without a selection to set, a click changes it.
    void PointerUp(std::optional<bool> setSelection = {});
    Task<void> EndDrag(bool isPutDown);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float seconds) override;
    void OnLateFrame(float seconds) override;
    void OnFocus(bool focused) override;
    void OnDestroy() override;

private:
    /// Neither hidden nor on its way out.
    bool IsThere() const;
    /// And not locked: a finger may begin something with it.
    bool TakesInput() const;
    void FindImageResource();
    void BindDog(const CardDataPtr& record);

    Ref<ICardImageResource> imageResource_;
    std::vector<std::string> highlightIDs_;
    UIElementState interactionState_ = UIElementState::None;
    bool interactionStateLocked_ = false;
    Vector3 heldAt_;  ///< where the finger has it
    bool enableInputFocus_ = true;
    Vector2 tooltipPositionOffset_;
    bool overrideSorting_ = false;
    std::string sortingLayerName_;
    int sortingOrder_ = 0;
};

}  // namespace Scrumble
