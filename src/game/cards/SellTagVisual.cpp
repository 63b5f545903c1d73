/*
 * Puts a price label on the picture of a tag and sells the tag when the label is pressed or a
 * gamepad button is used over the tag. OnStart finds the card and its collar and subscribes to
 * input and card events, which all end in SetVisibility. That one method keeps isActive_, the
 * touches, the price and the tooltip in step, and SellTag relies on isActive_ before it hands the
 * card to TagHand::SellCard.
 */
#include "game/cards/SellTagVisual.h"

#include "engine/interface/Canvas.h"
#include "engine/interface/EventSystem.h"
#include "engine/interface/Graphic.h"
#include "foundation/helpers/ObjectExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/cards/PriceFace.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ConstantsShopOdds.h"
#include "game/common/Locator.h"
#include "game/common/Settings.h"
#include "game/interface/Build.h"
#include "game/interface/InputManager.h"
#include "game/interface/UIButton.h"
#include "game/interface/UITooltipCanvas.h"
#include "game/interface/gamepad/ControllerListener.h"
#include "game/run/GameManager.h"

namespace Scrumble {

void AddSellLabel(SceneObject& picture)
{
    constexpr Vector2 kPlace{-56, 74};  // beside the wall
    constexpr float kScale = 0.84f;
    SceneObject& object = Build::Box(picture, "Sell", Build::Area::Around(kPlace, {116, 64}));
    object.SetLocalScale(kScale);
    // Added disabled and enabled last, because OnStart uses canvasGroup and canvas at once through
    // SetVisibility.
    auto& sell = object.AddDisabled<SellTagVisual>();
    sell.canvasGroup = &object.Add<engine::CanvasGroup>();
    const PriceFace face = BuildPriceFace(object, true);
    sell.canvas = face.canvas;
    object.GetInChildren<engine::Image>(true)->touchMargin = 20;  // lower than a fingertip, with room around it
    face.button->onClick.Add([&sell] { sell.SellTag(); });
    sell.canvasGroup->alpha = 0;
    sell.Listen(object.Add<ControllerListener>().Bind("button_secondary").onActionStarted,
                &SellTagVisual::SellHoveredTag);
    sell.SetEnabled(true);
}

void SellTagVisual::OnStart()
{
    const auto* visual = Object().GetInParents<CardVisual>(true);
    // The card is known only through the visual above this object. If its holder is not a TagHand,
    // the label stays hidden and listens to nothing.
    card_ = visual ? visual->parentCard : Ref<Card>();
    hand_ = card_ ? dynamic_cast<TagHand*>(card_->holder.Get()) : nullptr;
    // isActive_ is false already, so this only switches off the group and its touches and returns
    // before the tween and the tooltips.
    SetVisibility(false);
    if (!hand_)
        return;
    Listen(InputManager::onUIElementHover, &SellTagVisual::OnElementTouched);
    Listen(InputManager::onCardHover, &SellTagVisual::OnCardTouched);
    Listen(InputManager::onInputCleared, &SellTagVisual::HideOutsideShops);
    // Holds a Ref instead of the bare pointer, as the card may raise the event after the label is
    // gone.
    card_->AlertEvent.Add([self = Ref(this)](Card&, bool shown) {
        if (self)
            self->SetVisibility(shown);
    });
    Listen(card_->PointerUpEvent, &SellTagVisual::OnPointerUp);
    Listen(card_->PointerEnterEvent, &SellTagVisual::OnPointerEnter);
    Listen(card_->PointerExitEvent, &SellTagVisual::OnPointerExit);

    constexpr float kInterface = 3.6f;  // between the collar and the edge of the frame: price, money, challenge
    card_->SetTooltipPositionOffset({kInterface, 0});
}

void SellTagVisual::ShowPrice()
{
    const int value = Constants::ShopOdds::Costs::GetSellValue(*card_->Data());
    auto& button = *Object().Get<UIButton>();
    Object().GetInChildren<engine::Text>(true)->SetText("$" + std::to_string(value));
    // All three states get the same colour, so hovering or pressing does not hide what the colour
    // says about the price. The transition below brings it onto the face.
    if (const SettingsAsset* settings = Settings::Instance())
        button.normalState.color = button.highlightedState.color = button.pressedState.color =
            settings->GetPriceColor(value);
    button.TransitionTo(button.normalState);
}

void SellTagVisual::SellTag()
{
    // A hidden label sells nothing, which also holds for the gamepad button that comes through
    // SellHoveredTag.
    if (!hand_ || !card_ || !isActive_)
        return;
    InputManager* input = InputManager::Instance();
    // Must happen before the sale: TagHand::RemoveCardFromHand passes the focus on to the next tag
    // only if the card itself has it, not its label.
    if (input && input->IsControllerScheme() && input->Focus() == &Object())
        input->MovePointerTo(&card_->Object());  // what takes its place has the focus then
    hand_->SellCard(*card_);
    engine::EventSystem::EndDoubleClicks();  // the next tag moves up below the finger
}

void SellTagVisual::SellHoveredTag()
{
    const InputManager* input = InputManager::Instance();
    if (card_ && input && input->IsControllerScheme() && input->HoveredComponent<Card>() == card_.Get())
        SellTag();
}

void SellTagVisual::SetVisibility(std::optional<bool> active)
{
    const bool was = isActive_;
    // No value means toggle. Group and touches are set even if nothing changed; the tween, the
    // price and the tooltip follow only a real change, so showing it twice does not punch twice or
    // read the price again.
    isActive_ = active.value_or(!isActive_);
    Tamsel::ObjectExtensions::EnableGroup(*canvasGroup, isActive_);
    canvas->hitTesting = isActive_;
    if (isActive_ == was)
        return;
    punch_.Stop(true);
    if (isActive_) {
        ShowPrice();
        punch_ = engine::Tween::PunchRotation(Object(), {0, 0, 15}, 0.5f, 2, 0.3f);
    } else if (UITooltipCanvas* tooltips = Scrumble::Instance().Tooltips.Get(); tooltips && card_) {
        tooltips->ClearFor(*card_);
    }
}

void SellTagVisual::OnPointerUp(Card&, float)
{
    // Shows and never toggles, so a second tap on the same tag leaves the label up.
    SetVisibility(true);
}

void SellTagVisual::OnPointerEnter(Card&)
{
    if (const InputManager* input = InputManager::Instance(); input && input->IsControllerScheme())
        SetVisibility(true);
}

void SellTagVisual::OnPointerExit(Card&)
{
    const InputManager* input = InputManager::Instance();
    if (input && input->IsControllerScheme() && input->Focus() != &Object())  // or it is on its way here
        SetVisibility(false);
}

void SellTagVisual::OnCardTouched(Card* card, InputEvents::EventState state)
{
    // Only entering another card counts; the label's own card and exits leave it alone.
    if (card != card_.Get() && state == InputEvents::EventState::Enter)
        HideOutsideShops();
}

void SellTagVisual::OnElementTouched(IUIElement* element, InputEvents::EventState state)
{
    if (state != InputEvents::EventState::Enter || !card_)
        return;
    const auto* component = dynamic_cast<const engine::Component*>(element);
    // What holds the tag is touched along with it.
    if (component && !card_->Object().IsChildOf(component->Object()) && component != card_->cardVisual.Get())
        HideOutsideShops();
}

void SellTagVisual::HideOutsideShops()
{
    // Inside a shop the label stays through other touches. A gamepad pointer that leaves the card
    // still hides it there, as OnPointerExit does not come through here.
    if (isActive_ && !GameManager::Instance()->InShop())
        SetVisibility(false);
}

}  // namespace Scrumble
