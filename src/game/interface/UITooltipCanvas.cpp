/*
 * Shows rows of words beside what is hovered: a card, an interface element or a yard entity. Hover
 * events choose the target through BeginAt, which drops the old rows; then rows are made, sorted
 * and measured, and the column is placed. OnFrame renews rows whose words have changed, keeps them
 * invisible until the target rests, follows it and clears what is left behind. hoverTarget_ is
 * where the rows stand, targetObject_ and targetCard_ are what they explain; for an interface
 * element these two stay null.
 */
#include "game/interface/UITooltipCanvas.h"

#include <algorithm>
#include <utility>

#include "engine/app/Runtime.h"
#include "engine/base/Time.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/ScrollView.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "engine/view/Camera.h"
#include "game/cards/Card.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/DeckAsset.h"
#include "game/catalogue/TooltipItem.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/Build.h"
#include "game/interface/InputManager.h"
#include "game/interface/UITooltipItem.h"
#include "game/run/Player.h"
#include "game/unlocks/Decks.h"

namespace Scrumble {

using EventState = InputEvents::EventState;

namespace {

constexpr float kSpacing = 10, kEdge = 14;  ///< between rows, and around them
constexpr float kSideTab = 50, kTopTab = 40;

/// How far the rectangle reaches beyond the screen, over all corners.
float DistanceOffScreen(const Rect& rect, const Rect& screen)
{
    const auto beyond = [](float from, float to, float low, float high) {
        // Two corners lie on each side, so a rectangle 3 units over the left edge counts 6.
        return 2 * (std::max(0.0f, low - from) + std::max(0.0f, to - high));
    };
    return beyond(rect.x, rect.x + rect.width, screen.x, screen.x + screen.width) +
           beyond(rect.y, rect.y + rect.height, screen.y, screen.y + screen.height);
}

/// The low edge wins when there is too little room.
float ShiftInto(float from, float size, float low, float high)
{
    return from < low ? low - from : std::min(0.0f, high - (from + size));
}

std::vector<const ITooltipItem*> ItemsOf(const SceneObject& object)
{
    const std::vector<ITooltipItem*> items = object.GetAll<ITooltipItem>();
    return {items.begin(), items.end()};
}

// UpdateWords compares this string with the one kept in words_, to notice that an id or a
// description has changed.
std::string WordsOf(const std::vector<const ITooltipItem*>& items)
{
    std::string words;
    for (const ITooltipItem* item : items)
        words += item->ID() + item->Description();
    return words;
}

}  // namespace

UITooltipCanvas& AddTooltips(SceneObject& frame)
{
    // Static, so the template outlives this call: the canvas gets only its bare address and spawns
    // rows from it later.
    static const auto row = std::make_shared<Template>("Tooltip", BuildTooltipRow);

    SceneObject& root = Build::Box(frame, "Tooltips", {0, 0, 1920, 1080});
    // The rows must not catch the pointer, or they could come between it and what they explain.
    Build::Layer(root, {.lock = "", .layer = "Highlight", .order = 20}).hitTesting = false;
    auto& tooltips = root.Add<UITooltipCanvas>();
    tooltips.tooltipRowTemplate = row.get();
    SceneObject& panel = Build::Box(root, "Panel", {});
    tooltips.tooltipItemParent = &panel;
    tooltips.tooltipCanvasGroup = &panel.Add<engine::CanvasGroup>();
    // The rows end beside the finger and begin above it, where it doesn't hide them.
    tooltips.mouseTracker = &Build::Box(root, "Pointer", Build::Area::Around({}, {240, 120})).Add<UIObject>();
    tooltips.tab = &Build::Box(root, "Size", {}).Add<engine::Image>();
    tooltips.tab->catchesTouches = false;
    tooltips.tab->SetEnabled(false);
    return tooltips;
}

void UITooltipCanvas::OnStart()
{
    Scrumble::Instance().Tooltips = this;
    Listen(InputManager::onCardHover, &UITooltipCanvas::OnCardHover);
    Listen(InputManager::onCardDrag, &UITooltipCanvas::OnCardDrag);
    Listen(InputManager::onUIElementHover, &UITooltipCanvas::OnUIElementHover);
    Listen(InputManager::onYardEntityHover, &UITooltipCanvas::OnYardEntityHover);
    Listen(GameEvents::OnGameStateChanged, &UITooltipCanvas::OnGameStateChanged);
    GameEvents::AddListener(this, &UITooltipCanvas::OnPanelChanged);
    GameEvents::AddListener(this, &UITooltipCanvas::OnGameStarted);
}

void UITooltipCanvas::OnGameStarted(Tamsel::Game::Event::GameStarted&)
{
    Listen(GameEvents::ActiveShop, &UITooltipCanvas::Clear);
    GameEvents::AddListener(this, &UITooltipCanvas::OnEntityDestroyed);
    GameEvents::AddListener(this, &UITooltipCanvas::OnCardRemoved);
}

// -- what is explained

void UITooltipCanvas::ClearRows()
{
    // The targets are left alone, so UpdateWords can fill the column again at the same place. A
    // reference is empty if its row has been destroyed elsewhere.
    for (const Ref<UITooltipItem>& row : tooltipUIInstances)
        if (row)
            row->Object().Destroy();
    tooltipUIInstances.clear();
    if (tab)
        tab->SetEnabled(false);
}

void UITooltipCanvas::Clear()
{
    // hoverTarget_ stays set. It is the empty list of rows that keeps UpdateWords and IsLeftBehind
    // from acting on it.
    ClearRows();
    targetCard_ = nullptr;
    targetObject_ = nullptr;
}

void UITooltipCanvas::BeginAt(IUIElement* target)
{
    // Clear comes first because it empties targetCard_ and targetObject_; callers set theirs after
    // this call. StartStabilityWait comes last because it reads hoverTarget_.
    Clear();
    hoverTarget_ = target;
    shownAt_ = engine::Time::Real();
    StartStabilityWait();
}

void UITooltipCanvas::SetCanvasState(bool active)
{
    Object().SetActive(active);
}

void UITooltipCanvas::ShowTooltips(Card& card)
{
    const Card* dragged = InputManager::DraggingCard();
    // During a drag only the dragged card is explained. A card that is already shown keeps its
    // rows, and no new wait hides them.
    if ((dragged && dragged != &card) || targetCard_ == &card)
        return;
    BeginAt(&card);
    targetCard_ = &card;
    // A card without items of its own is explained by the keywords of its behaviour; those without
    // a tooltip are skipped.
    std::vector<const ITooltipItem*> items = ItemsOf(card.Object());
    if (items.empty())
        for (const std::string& keyword : card.BehaviourKeywords())
            if (const TooltipItem* item = Constants::GetTooltip(keyword))
                items.push_back(item);
    ShowTooltips(card.Object(), items);
}

void UITooltipCanvas::ShowTooltips(IUIElement& element)
{
    const ITooltipItem* item = element.TooltipItem();
    if (!item || InputManager::DraggingCard())
        return;
    // Compares with the top row only. If it explains the same item already, nothing is rebuilt or
    // hidden.
    if (!tooltipUIInstances.empty() && tooltipUIInstances.front() && tooltipUIInstances.front()->id == item->ID())
        return;
    BeginAt(&element);
    Explain(*item);
}

// Shared by the first showing and by UpdateWords, so it leaves the targets and the stability wait
// as they are.
void UITooltipCanvas::Explain(const ITooltipItem& item)
{
    words_ = WordsOf({&item});
    CreateTooltip(&item);
    SortTooltipInstances();
}

void UITooltipCanvas::ShowTooltips(YardEntity& entity)
{
    if (InputManager::DraggingCard())
        return;
    // The rows stand at the pointer and not at the entity, which also spares them the stability
    // wait.
    BeginAt(mouseTracker.Get());
    ShowTooltips(entity.Object(), ItemsOf(entity.Object()));
}

void UITooltipCanvas::ShowTooltips(SceneObject& mainObject, const std::vector<const ITooltipItem*>& tooltipItems)
{
    targetObject_ = &mainObject;
    // Taken from the object and not from the list, because UpdateWords asks the object again. A
    // card explained by its keywords alone would otherwise seem changed and lose its rows in the
    // next frame.
    words_ = WordsOf(ItemsOf(mainObject));
    std::vector<std::string> ids;
    for (const ITooltipItem* item : tooltipItems)
        ids.push_back(item->ID());
    for (const ITooltipItem* item : tooltipItems) {
        UITooltipItem* row = CreateTooltip(item);
        // An item whose tooltip is disabled has no row, yet its id is among those handed to the
        // other rows.
        if (!row)
            continue;
        row->UseSubstitutions(ids);
        if (const auto* judge = dynamic_cast<const ITooltipValidator*>(item))
            row->SetEnabled(judge->Validate(tooltipItems) == ITooltipValidator::ValidationState::Enabled);
    }
    // With nothing to explain, the object's own tab is shown alone. A null sprite leaves it off.
    if (const auto* sized = tooltipItems.empty() ? mainObject.Get<ITooltipTabSprite>() : nullptr; sized && tab) {
        tab->sprite = sized->TabSoloSprite();
        tab->SetEnabled(tab->sprite != nullptr);
        tab->SetNativeSize();
    }
    SortTooltipInstances();
}

/// A number counts on while it is read, and a dog may get another trait.
void UITooltipCanvas::UpdateWords()
{
    if (const Ref<SceneObject> target = targetObject_) {
        if (WordsOf(ItemsOf(*target)) == words_)
            return;
        // ClearRows and not BeginAt: the target is the same, so the rows change in place without a
        // new wait.
        ClearRows();
        ShowTooltips(*target, ItemsOf(*target));
        return;
    }
    const ITooltipItem* item = hoverTarget_ && !tooltipUIInstances.empty() ? hoverTarget_->TooltipItem() : nullptr;
    if (!item || WordsOf({item}) == words_)
        return;
    ClearRows();
    Explain(*item);
}

// -- rows

UITooltipItem& UITooltipCanvas::AddRow()
{
    // The template must carry a UITooltipItem, as the pointer is dereferenced unchecked. The
    // result refers to the component and not to a slot of the list, so it stays valid when the
    // list grows.
    SceneObject& object = engine::World::Current().Spawn(*tooltipRowTemplate, tooltipItemParent.Get());
    auto& row = *object.Get<UITooltipItem>();
    tooltipUIInstances.emplace_back(&row);
    return row;
}

UITooltipItem* UITooltipCanvas::CreateTooltip(const ITooltipItem* item)
{
    if (!item || !item->TooltipEnabled())
        return nullptr;
    const std::string id = item->ID();
    for (const Ref<UITooltipItem>& row : tooltipUIInstances)
        if (row && row->id == id)
            return row.Get();
    // The row has to be in the list with its id before its keywords are followed. Two items that
    // name each other would otherwise make rows without end.
    UITooltipItem& row = AddRow();
    row.SetTooltip(*item);
    if (const auto* owner = dynamic_cast<const ICardComponentKeywords*>(item)) {
        // Keywords sort below their owner in the order they are named. With a priority of 5 and
        // three keywords, the second of which has no row, the first gets 4 and the third gets 3.
        // An item that names itself keeps its own priority.
        int priority = row.Priority;
        for (const std::string& keyword : owner->Keywords())
            if (UITooltipItem* explained = CreateTooltipFromID(keyword); explained && explained != &row)
                explained->Priority = --priority;
    }
    return &row;
}

UITooltipItem* UITooltipCanvas::CreateTooltip(const std::string& title, const std::string& description, SpritePtr icon)
{
    // Here the title plays the part of the id, so asking twice for the same title gives the same
    // row.
    for (const Ref<UITooltipItem>& row : tooltipUIInstances)
        if (row && row->id == title)
            return row.Get();
    UITooltipItem& row = AddRow();
    row.SetTooltip(title, description, std::move(icon));
    return &row;
}

UITooltipItem* UITooltipCanvas::CreateTooltipFromID(std::string_view id)
{
    // The first match wins: a deck, then a trait, then any other component. If nothing matches,
    // CreateTooltip gets null and returns null.
    if (const DeckAssetPtr deck = Decks::Find(id))
        return CreateTooltip(deck.get());
    const auto isMeant = [id](const CardComponentData& data) { return data.Equals(id); };
    if (const CardComponentData* trait = Constants::FindComponentData<Trait>(isMeant))
        return CreateTooltip(Constants::GetComponentOfType<Trait>(trait->id));
    return CreateTooltip(Constants::FindComponentData(isMeant));
}

void UITooltipCanvas::SortTooltipInstances()
{
    // Everything below dereferences the rows unchecked, so the empty references go first.
    std::erase_if(tooltipUIInstances, [](const Ref<UITooltipItem>& row) { return !row; });
    // Of two that matter as much, the newer one stands above.
    std::ranges::reverse(tooltipUIInstances);
    // The comparison needs a copy of the order, since the list itself is moved about during the
    // sort. Rows A, B, C with priorities 1, 2, 1 are reversed to C, B, A and end as B, C, A. A
    // second call on the same rows would swap A and C, so the callers build new rows before each
    // one.
    std::ranges::sort(tooltipUIInstances, [order = std::vector(tooltipUIInstances)](const auto& a, const auto& b) {
        if (a->Priority != b->Priority)
            return a->Priority > b->Priority;
        return std::ranges::find(order, a) < std::ranges::find(order, b);
    });

    const auto hasTab = [this](TabSide side) {
        return std::ranges::any_of(tooltipUIInstances,
                                   [side](const Ref<UITooltipItem>& row) { return row->TabSide == side; });
    };
    // A side on which some row has its tab gets a wider margin.
    const float left = hasTab(TabSide::Left) ? kSideTab : kEdge, right = hasTab(TabSide::Right) ? kSideTab : kEdge;
    float width = 0, y = hasTab(TabSide::Top) ? kTopTab : kEdge;
    for (const Ref<UITooltipItem>& row : tooltipUIInstances) {
        const Vector2 size = row->Size();
        // Positions are those of the centres, with y running downwards from the top. Without tabs,
        // rows of 300 by 100 and 260 by 60 land at (164, -64) and (144, -154), and the column
        // measures 328 by 198.
        row->Object().Rect()->SetAnchoredPosition({left + size.x / 2, -y - size.y / 2});
        width = std::max(width, size.x);
        y += size.y + kSpacing;
    }
    // The last spacing is taken off again. Even without rows the height stays above zero, which
    // UpdateTooltipPosition relies on when it divides by it.
    size_ = {left + width + right, y - kSpacing + kEdge};
    tooltipItemParent->Rect()->SetSizeDelta(size_);
    UpdateTooltipPosition();
}

// -- place

void UITooltipCanvas::StartStabilityWait()
{
    // The pointer's own tracker is never waited for, as it would seldom rest. A count of -1 means
    // that no centre has been measured yet.
    waitingForStability_ = hoverTarget_ != mouseTracker;
    stableFrames_ = -1;
    tooltipCanvasGroup->alpha = waitingForStability_ ? 0 : 1;
}

/// A card that flies would drag its rows along.
void UITooltipCanvas::WaitForStability()
{
    if (!hoverTarget_ || !hoverTarget_->UITransform()) {
        waitingForStability_ = false;
        return;
    }
    const Vector2 center = TargetBounds().Center();
    // Only the step since the last frame counts. With three required frames the first call merely
    // notes the centre, and the rows appear at the fourth if no step was too long; a longer one
    // starts the count again at 0.
    const bool steady = stableFrames_ >= 0 && (center - lastCenter_).Length() <= stabilityThreshold;
    stableFrames_ = steady ? stableFrames_ + 1 : 0;
    lastCenter_ = center;
    if (stableFrames_ < requiredStableFrames)
        return;
    waitingForStability_ = false;
    UpdateTooltipPosition();
    tooltipCanvasGroup->alpha = 1;
}

Rect UITooltipCanvas::TargetBounds() const
{
    // hoverTarget_ must be set; both callers check it. Without a transform the bounds are an empty
    // rectangle.
    const engine::RectTransform* target = hoverTarget_->UITransform();
    return target ? target->WorldBounds() : Rect();
}

void UITooltipCanvas::UpdateTooltipPosition(Corner corner)
{
    const engine::Camera* camera = engine::Camera::Main();
    if (!hoverTarget_ || !camera || !tooltipItemParent)
        return;
    const Rect target = TargetBounds();
    const Vector2 offset = hoverTarget_->TooltipPositionOffset();
    const float left = target.x - touchOffset.x - offset.x, right = target.x + target.width + touchOffset.x;
    const float bottom = target.y - touchOffset.y - offset.y, top = target.y + target.height + touchOffset.y;

    // Turns the column's units into those of the world. In a view 10 high, a column of 1200 at a
    // scale of 0.01 would be 12 high and is shrunk to 10/12.
    const float whole = tooltipItemParent->Parent()->WorldScale().x;
    // With many traits the column is higher than the screen.
    tooltipItemParent->SetLocalScale(std::min(1.0f, camera->ViewRect().height / (size_.y * whole)));
    // Read after the local scale is set, so the shrinking is included.
    const Vector2 size = size_ * tooltipItemParent->WorldScale().x;
    const auto put = [&](Rect place) {
        const Vector2 center = place.Center();
        tooltipItemParent->SetPosition({center.x, center.y, tooltipItemParent->Position().z});
    };
    const auto at = [&](float x, float y) { return Rect{x, y, size.x, size.y}; };
    // A corner that was asked for is used as it is, without a shift into the screen, and onRight_
    // keeps its value.
    if (corner != Corner::Valid) {
        const bool isLeft = corner == Corner::BottomLeft || corner == Corner::TopLeft;
        const bool isTop = corner == Corner::TopLeft || corner == Corner::TopRight;
        put(at(isLeft ? left - size.x : right, isTop ? top - size.y : bottom));
        return;
    }

    const Rect screen = camera->ViewRect();
    constexpr float kPixel = 11.06f / 1080;
    Rect place = at(left - size.x, top - size.y);
    const float offLeft = DistanceOffScreen(place, screen);
    const Rect other = at(right, top - size.y);
    // The left is the first choice. The right is taken only if the left sticks out, and by at
    // least kPixel more than the right would; if both stick out equally, the rows stay on the
    // left.
    const bool onRight = offLeft > 0 && offLeft - kPixel >= DistanceOffScreen(other, screen);
    if (onRight)
        place = other;
    // The exchange stands first in the condition, so the new side is stored even during a wait.
    if (std::exchange(onRight_, onRight) != onRight && !waitingForStability_)
        StartStabilityWait();  // a card that flies on would make its rows jump over it
    place.x += ShiftInto(place.x, size.x, screen.x, screen.x + screen.width);
    place.y += ShiftInto(place.y, size.y, screen.y, screen.y + screen.height);
    put(place);
    // The tab sits at the target's upper left corner, wherever the rows went.
    if (tab && tab->IsEnabled())
        tab->Object().SetPosition({left, top, tab->Object().Position().z});
}

void UITooltipCanvas::ClearFor(const Card& card)
{
    if (targetCard_ == &card)
        Clear();
}

/// Words may outlast their touch. They go once another place is pointed at, or when what they explain is scrolled away.
bool UITooltipCanvas::IsLeftBehind() const
{
    const InputManager* input = InputManager::Instance();
    const auto* target = dynamic_cast<const Component*>(hoverTarget_.Get());
    // With a gamepad, or with rows at the pointer, the end of the hover clears them, so there is
    // nothing to look for here.
    if (tooltipUIInstances.empty() || !target || hoverTarget_ == mouseTracker || !input || input->IsControllerScheme())
        return false;
    const bool isWheelTurned = engine::Runtime::Current().devices.Pointer().Wheel() != Vector2();
    // Any turn of the wheel counts once the target lies in a scroll view, even before the list has
    // picked up speed.
    if (const auto* list = target->Object().GetInParents<engine::ScrollView>();
        list && (isWheelTurned || list->Velocity() != Vector2()))
        return true;
    const SceneObject* below = input->PointerEnter();
    const engine::PointerEvent& pointer = input->Pointer();
    const bool isNewer = pointer.clickTime >= shownAt_;  // a thumb may have rested there before
    // A touch on empty ground counts as another place too, since below is null then.
    return isNewer && pointer.clickPossible && !(below && below->IsChildOf(target->Object()));
}

void UITooltipCanvas::OnFrame(float)
{
    const InputManager* input = InputManager::Instance();
    // The tracker moves before anything is placed; rows that stand at it would otherwise trail the
    // pointer by a frame.
    if (auto* tracker = dynamic_cast<Component*>(mouseTracker.Get()); tracker && input)
        tracker->Object().SetPosition(Vector3(input->WorldPosition()));
    UpdateWords();
    if (waitingForStability_)
        WaitForStability();
    UpdateTooltipPosition();
    if (IsLeftBehind())
        Clear();
    // Needed besides the hover events: a card can change its look, be flagged as destroyed or be
    // dragged over a drop zone without an exit.
    if (targetCard_ && (targetCard_->visualState != EntityVisualState::Card || targetCard_->flagAsDestroyed ||
                        targetCard_->DraggingOverDropZone()))
        Clear();
}

// -- what happens

/// A finger that lifts leaves the words it was shown. A gamepad takes them along with its focus.
static bool StayBehind(bool remainOnSelect)
{
    const InputManager* input = InputManager::Instance();
    return remainOnSelect && !(input && input->IsControllerScheme());
}

void UITooltipCanvas::OnCardHover(Card* card, EventState state)
{
    // An exit during a drag is ignored, and the end of the drag clears instead. An exit that names
    // no card always counts as one that leaves nothing behind.
    if (state == EventState::Enter) {
        if (card)
            ShowTooltips(*card);
    } else if (!InputManager::DraggingCard() && !StayBehind(card && card->tooltipRemainsOnSelect)) {
        Clear();
    }
}

void UITooltipCanvas::OnCardDrag(Card*, EventState state)
{
    if (state == EventState::Exit)
        Clear();
}

void UITooltipCanvas::OnUIElementHover(IUIElement* element, EventState state)
{
    if (state == EventState::Enter) {
        // The exit below clears only for the element the rows stand by. If the next element is
        // entered before the old one is left, the late exit doesn't take away the new words.
        if (element)
            ShowTooltips(*element);
    } else if (element && hoverTarget_ == element && !InputManager::DraggingCard() &&
               !StayBehind(element->TooltipRemainsOnSelect())) {
        Clear();
    }
}

void UITooltipCanvas::OnYardEntityHover(YardEntity* entity, EventState state)
{
    // No StayBehind here: outside a drag, the words go with the hover, after a finger too.
    if (state == EventState::Enter) {
        if (entity)
            ShowTooltips(*entity);
    } else if (!InputManager::DraggingCard()) {
        Clear();
    }
}

void UITooltipCanvas::OnGameStateChanged()
{
    if (!Scrumble::Instance().IsActive())
        Clear();
}

void UITooltipCanvas::OnEntityDestroyed(YardEntity::Events::OnEntityDestroyed& event)
{
    // Compares objects, because targetObject_ is set for cards and entities alike. The end of any
    // other entity leaves the rows alone.
    if (event.Entity && targetObject_ == &event.Entity->Object())
        Clear();
}

void UITooltipCanvas::OnCardRemoved(CardEvents::RemoveCard& event)
{
    // The object is reached through Component; if the card is null or no Component, the event is
    // ignored.
    const auto* card = dynamic_cast<const Component*>(event.card.Get());
    if (card && targetObject_ == &card->Object())
        Clear();
}

}  // namespace Scrumble
