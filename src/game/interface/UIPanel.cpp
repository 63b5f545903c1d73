/*
 * Manages the open panels as a stack whose top one is in front. `ShowByID` finds a panel or has
 * `Create` load and spawn it; `SetActive` then puts the former front panel to sleep, pushes the
 * new one and activates it. Closing the front panel takes it off and wakes the one below. The base
 * panel stands outside the stack and takes its place when that is empty. These containers are
 * shared by all panels and hold references that can be empty, so their readers have to check for
 * null.
 */
#include "game/interface/UIPanel.h"

#include <algorithm>
#include <map>

#include "engine/base/Log.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/EventSystem.h"
#include "engine/objects/World.h"
#include "foundation/helpers/LowerCase.h"
#include "game/catalogue/AssetManager.h"
#include "game/common/GameEvents.h"
#include "game/effects/ScrumbleHaptics.h"
#include "game/interface/InputManager.h"
#include "game/screens/ShopPanel.h"
#include "game/screens/guide/GuideManager.h"

namespace Scrumble {

namespace {

std::vector<Ref<UIPanel>> stack;  // bottom first
std::map<std::string, Ref<UIPanel>, std::less<>> instances;
Ref<UIPanel> basePanel;
/// Asked for, but not there yet: a second tap waits for the same panel.
std::map<std::string, Task<Ref<UIPanel>>> underWay;
std::map<std::string, std::vector<std::string>> pictures;  // that panels need at once

}  // namespace

// -- the stack

const std::vector<Ref<UIPanel>>& UIPanel::ActivePanelStack()
{
    return stack;
}

UIPanel* UIPanel::ActivePanel()
{
    return stack.empty() ? nullptr : stack.back().Get();
}

bool UIPanel::ActivePanelLocked()
{
    const UIPanel* panel = ActivePanel();
    return panel && panel->Locked();
}

int UIPanel::ActivePanelPriority()
{
    const UIPanel* panel = ActivePanel();
    return panel ? panel->Priority() : -1;
}

SceneObject* UIPanel::ActivePanelHoveredElement()
{
    const UIPanel* panel = ActivePanel();
    if (panel && panel->hoveredElementOnActivate)
        return panel->hoveredElementOnActivate.Get();
    return basePanel ? basePanel->hoveredElementOnActivate.Get() : nullptr;
}

UIPanel* UIPanel::BasePanel()
{
    return basePanel.Get();
}

void UIPanel::SetBasePanel(UIPanel* panel)
{
    basePanel = panel;
}

void UIPanel::PushWithoutActivation(UIPanel& panel)
{
    if (panel.Active())
        return;
    if (ActivePanel())
        panel.Sleep();
    // At the bottom, so that the panel in front stays there. `OnOpen` and `OnActivated` aren't run
    // here; the panel gets `OnWake` when those above it have closed.
    stack.insert(stack.begin(), &panel);
}

std::string UIPanel::IDOf(std::string_view className)
{
    return Tamsel::LowerCase(className);
}

void UIPanel::AddInstance(UIPanel& panel, const std::string& className)
{
    Ref<UIPanel>& entry = instances[IDOf(className)];
    if (entry)
        Log::Error("UIPanel.AddPanelInstance - Panel " + className + " already exists", panel.Id());
    // The later panel takes the entry over, even when the earlier one is still there.
    entry = &panel;
}

bool UIPanel::GetPanel(std::string_view panelID, UIPanel*& panel)
{
    const auto found = instances.find(panelID);
    panel = found == instances.end() ? nullptr : found->second.Get();
    return panel != nullptr;
}

void UIPanel::SetPictures(std::string panelID, std::vector<std::string> addresses)
{
    pictures[std::move(panelID)] = std::move(addresses);
}

Task<Ref<UIPanel>> UIPanel::Create(std::string panelID)
{
    const std::shared_ptr<Template> source = co_await AssetManager::LoadAssetAsync<Template>("uipanel/" + panelID);
    if (!source)
        co_return nullptr;
    if (const auto needed = pictures.find(panelID); needed != pictures.end()) {
        co_await AssetManager::PreparePictures(needed->second);
        engine::World::Current().Prototype(*source);  // making it twice in one frame would be felt
        co_await engine::NextFrame();
    }
    // The priority is read from the prototype, so that a panel which may not open isn't spawned.
    // It is compared after the loading, since another panel may have come to the front meanwhile.
    const Ref<UIPanel> model = engine::World::Current().Prototype(*source).Get<UIPanel>();
    if (!model || model->Priority() < ActivePanelPriority())
        co_return nullptr;
    UIPanel* panel = engine::World::Current().Spawn(*source).Get<UIPanel>();
    instances[panelID] = panel;
    co_return panel;
}

Task<Ref<UIPanel>> UIPanel::ShowByID(std::string panelID)
{
    if (ActivePanelLocked())
        co_return nullptr;
    if (UIPanel* panel = nullptr; GetPanel(panelID, panel)) {
        if (panel->Priority() < ActivePanelPriority())
            co_return nullptr;
        panel->SetActive(true);
        co_return panel;
    }
    const Ref<UIPanel> front = ActivePanel();
    Task<Ref<UIPanel>>& latest = underWay[panelID];
    // A finished task is replaced, so that a failed attempt can be repeated; one still running is
    // shared.
    if (latest.IsDone())
        latest = Create(panelID);
    const Ref<UIPanel> panel = co_await latest;
    if (!panel) {
        if (front == ActivePanel())  // or else something more important has opened meanwhile
            Log::Error("Panel " + panelID + " could not be instantiated");
        co_return nullptr;
    }
    // Of two callers that waited for the same task, the second finds the panel already open and
    // changes nothing.
    panel->SetActive(true);
    co_return panel;
}

void UIPanel::ToggleAllActivePanels(bool active)
{
    // A copy, from the top down, because what is called here may change the stack.
    const std::vector<Ref<UIPanel>> panels(stack.rbegin(), stack.rend());
    for (const Ref<UIPanel>& panel : panels)
        if (panel)
            active ? panel->OnWake() : panel->Sleep();
}

void UIPanel::ExitAllPanels()
{
    while (UIPanel* panel = ActivePanel()) {
        // A lock isn't asked about here, in contrast to `ExitActivePanel`.
        if (panel->IgnoreExitRequests())
            return;
        panel->SetActive(false);
        if (panel == ActivePanel())
            return;  // it has opened again while it closed
    }
}

bool UIPanel::ExitActivePanel()
{
    UIPanel* panel = ActivePanel();
    if (!panel || panel->Locked() || panel->IgnoreExitRequests())
        return false;
    panel->SetActive(false);
    return true;
}

Task<void> UIPanel::ClearTheWay()
{
    const auto hasToWait = [] { return ActivePanelLocked() || GuideManager::ActiveGuideEvent(); };
    // Closes one panel at a time and waits again before the next, as closing may bring up a lock
    // or a guide event. With two ordinary panels over the shop it closes both and stops there; it
    // also stops when the front one can't be closed.
    do {
        while (hasToWait())
            co_await GameEvents::GameplayYield();
    } while (!dynamic_cast<ShopPanel*>(ActivePanel()) && ExitActivePanel());
}

void UIPanel::Init()
{
    Initialise();
    basePanel = nullptr;
}

void UIPanel::Initialise()
{
    stack.clear();
    instances.clear();
    underWay.clear();
}

void UIPanel::PostFront(bool opened)
{
    // Whoever goes back in the moment in which it comes hasn't seen it yet, and meant something else.
    constexpr double kReaction = 0.25;
    const UIPanel* panel = ActivePanel();
    engine::EventSystem::EndDoubleClicks(opened && panel && panel->ComesUnasked() ? kReaction : 0);
    GameEvents::Post(PanelChanged(ActivePanel(), opened));
}

// -- one panel

bool UIPanel::Active() const
{
    return std::any_of(stack.begin(), stack.end(), [this](const Ref<UIPanel>& panel) { return panel == this; });
}

void UIPanel::SetActive(bool active)
{
    if (active == Active())
        return;
    if (active) {
        if (UIPanel* before = ActivePanel())
            before->Sleep();
        else if (basePanel)
            basePanel->Sleep();
        // Pushed before `Activate`, so that `ActivePanel` already gives this panel while `OnOpen`
        // runs.
        stack.push_back(this);
        Activate();
        PostFront(true);
        return;
    }

    OnDeactivated();
    OnClose();
    // A panel that was covered, or that opened another while it closed, is taken out without
    // waking the one below or posting a change, since it isn't the one in front.
    if (ActivePanel() != this) {
        std::erase_if(stack, [this](const Ref<UIPanel>& panel) { return !panel || panel == this; });
        return;
    }
    stack.pop_back();
    // When the game ends, the one below goes too.
    if (UIPanel* next = stack.empty() ? basePanel.Get() : ActivePanel(); next && !next->IsDestroyed())
        next->OnWake();
    PostFront(false);
}

void UIPanel::TellElements(bool active)
{
    // A copy, because an element may change the list while it is told.
    const std::vector<Ref<IUIPanelElement>> elements = panelElements;
    for (const Ref<IUIPanelElement>& element : elements)
        if (element)
            element->OnPanelStateChange(active);
}

void UIPanel::Activate()
{
    // A panel that is opened anew doesn't go back to where the input was in its last showing.
    leftAt_ = nullptr;
    OnOpen();
    OnActivated();
    TellElements(true);
}

void UIPanel::Sleep()
{
    const InputManager* input = InputManager::Instance();
    // Focus outside this panel leaves the earlier place as it was. It is noted before `OnSleep`,
    // which may move the focus.
    if (input && input->HasFocus() && input->Focus()->IsChildOf(Object()))
        leftAt_ = input->Focus();
    OnSleep();
    TellElements(false);
}

void UIPanel::OnActivated()
{
    Object().SetActive(true);
    if (UIHighlight* highlight = UIHighlight::Instance())
        highlight->PushHighlight(*this);
}

void UIPanel::OnDeactivated()
{
    Object().SetActive(false);
    if (UIHighlight* highlight = UIHighlight::Instance())
        highlight->PopHighlight(*this);
}

/// Its first element may be there only now.
void UIPanel::DelayedEnable()
{
    // Another panel may have opened during the delay, and would lose the pointer to this one.
    if (ActivePanel() == this)
        SetAsInputTarget();
}

/// A gamepad comes back to where it was.
bool UIPanel::SetAsInputTarget()
{
    InputManager* input = InputManager::Instance();
    const bool isThere = input && leftAt_ && leftAt_->IsActive();
    return (isThere && input->MovePointerTo(leftAt_.Get())) || UIContainer::SetAsInputTarget();
}

void UIPanel::Hide()
{
    // Does nothing to a panel that is covered or closed.
    if (ActivePanel() == this)
        SetActive(false);
}

bool UIPanel::HighlightActive() const
{
    return ActivePanel() == this;
}

Task<void> UIPanel::WaitForDeactivation()
{
    // Being covered by another panel doesn't end the wait, as `Active` looks through the whole
    // stack.
    while (Active())
        co_await GameEvents::MetaYield();
}

bool UIPanel::TryGetPanelElement(std::string_view id, IUIPanelElement*& element) const
{
    element = nullptr;
    for (const Ref<IUIPanelElement>& candidate : panelElements) {
        // The name belongs to the object, so the element is cast to its component to reach it; the
        // first match wins.
        const auto* component = dynamic_cast<const Component*>(candidate.Get());
        if (component && component->Object().Name() == id) {
            element = candidate.Get();
            return true;
        }
    }
    return false;
}

engine::Canvas* UIPanel::Canvas() const
{
    return Object().Get<engine::Canvas>();
}

void UIPanel::TriggerSelectionHaptic()
{
    ScrumbleHaptics::Select();
}

}  // namespace Scrumble
