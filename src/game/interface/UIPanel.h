#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/TypeName.h"
#include "game/interface/IRaycaster.h"
#include "game/interface/IUIPanelElement.h"
#include "game/interface/UIContainer.h"
#include "game/interface/UIHighlight.h"

namespace engine {
class Canvas;
}

namespace Scrumble {

/// A panel only opens over others of its own priority or a lower one. Over a postcard nothing opens: without it, the
/// run would never end.
constexpr int kPriorityOfShops = 1, kPriorityOfScreens = 2, kPriorityOfPostcards = 10;

/// A screen or popup. The open ones form a stack, of which only the top one is awake; behind them sleeps the base
/// panel.
///
///     UIPanel::ShowPanel<SettingsPanel>();            // from the template "uipanel/settingspanel", made once
///     UIPanel::ShowPanel<UIPanel>("postcard_win");    // from "uipanel/postcard_win"
class UIPanel : public UIContainer, public UIHighlight::IHighlighter, public IRaycaster {
public:
    // -- what every panel says of itself
    std::string ID() const override = 0;
    /// Whether the rest of the screen is dimmed behind it.
    bool EnableHighlight() const override = 0;

    /// Posted whenever another panel comes to the front.
    struct PanelChanged : Tamsel::IMetaEvent {
        PanelChanged(UIPanel* panel, bool opened) : panel(panel), opened(opened) {}
        Ref<UIPanel> panel;  ///< the new one; null when none is open
        bool opened;         ///< just now; else it was there, and another one has closed
    };

    std::vector<Ref<IUIPanelElement>> panelElements;
    bool keepOnTop = false;
    int priority = 0;

    // -- the stack

    static const std::vector<Ref<UIPanel>>& ActivePanelStack();  ///< bottom first
    static UIPanel* ActivePanel();
    static bool ActivePanelLocked();
    static int ActivePanelPriority();  ///< -1 when none is open
    static SceneObject* ActivePanelHoveredElement();
    static UIPanel* BasePanel();
    static void SetBasePanel(UIPanel* panel);
    /// What `Start` of the menu does: it lies on the stack, below whatever is open, without being activated.
    static void PushWithoutActivation(UIPanel& panel);

    template <class T>
    static void AddBasePanel(T& panel)
    {
        SetBasePanel(&panel);
        AddPanelInstance(panel);
    }
    template <class T>
    static void AddPanelInstance(T& panel)
    {
        AddInstance(panel, NameOf<T>());
    }
    static bool GetPanel(std::string_view panelID, UIPanel*& panel);
    template <class T>
    static bool GetPanel(T*& panel)
    {
        UIPanel* found = nullptr;
        const bool exists = GetPanel(IDOf<T>(), found);
        panel = dynamic_cast<T*>(found);
        return exists;
    }
    /// The same in one word: null when there is none.
    template <class T>
    static T* GetPanel()
    {
        T* panel = nullptr;
        GetPanel(panel);
        return panel;
    }

    /// Pictures that get ready before this panel is made.
    static void SetPictures(std::string panelID, std::vector<std::string> addresses);

    /// Makes a panel from its template without opening it. Null if there is none, or if its priority is below that of
    /// the panel in front.
    template <class T>
    static Task<Ref<T>> CreatePanel(std::string panelID = IDOf<T>())
    {
        const Ref<UIPanel> panel = co_await Create(std::move(panelID));
        co_return Ref<T>(dynamic_cast<T*>(panel.Get()));
    }
    /// Opens a panel, and makes it first if need be. Null if the one in front is locked or more important.
    template <class T>
    static Task<Ref<T>> ShowPanel(std::string panelID = IDOf<T>())
    {
        const Ref<UIPanel> panel = co_await ShowByID(std::move(panelID));
        co_return Ref<T>(dynamic_cast<T*>(panel.Get()));
    }
    template <class T>
    static Task<Ref<T>> TogglePanel()
    {
        if (UIPanel* panel = nullptr; GetPanel(IDOf<T>(), panel)) {
            panel->SetActive(!panel->Active());
            co_return Ref<T>(dynamic_cast<T*>(panel));
        }
        co_return co_await ShowPanel<T>();
    }

    static void ToggleAllActivePanels(bool active);
    static void ExitAllPanels();
    /// The way back: false if there is nothing that may be closed.
    static bool ExitActivePanel();
    /// For whoever comes by itself: closes what the player has open, and waits for a tip and for what can't be closed.
    /// A shop stays open below.
    static Task<void> ClearTheWay();

    static void Init();        ///< at the start of the program
    static void Initialise();  ///< at the start of the game manager

    // -- one panel

    /// On the stack, in front or asleep.
    bool Active() const;
    void SetActive(bool active);
    void Activate();
    void Deactivate() { OnDeactivated(); }
    void Sleep();
    void Wake() { OnWake(); }
    /// Ends once the panel is closed.
    Task<void> WaitForDeactivation();
    bool TryGetPanelElement(std::string_view id, IUIPanelElement*& element) const;
    engine::Canvas* Canvas() const;
    void HideAllPanels() { ExitAllPanels(); }
    void TriggerSelectionHaptic();

    virtual bool Locked() const { return keepOnTop; }
    int Priority() const override { return priority; }
    std::string RaycasterID() const override { return "ui"; }
    virtual bool IgnoreExitRequests() const { return false; }
    /// While it is in front, the shop below it can't be closed: options, glossary, deck peek.
    virtual bool KeepsShopOpen() const { return false; }
    /// It opens in the middle of something else, and not because the player has just asked for it.
    virtual bool ComesUnasked() const { return false; }
    void EnterHighlight(UIHighlight::HighlightData& data) override {}
    void ExitHighlight(UIHighlight::HighlightData& data) override {}
    bool HighlightActive() const override;
    /// What every opening begins anew, and what ends with it. Neither belongs into the calls below: a panel that sleeps
    /// behind another one and wakes again is still the one that was left.
    virtual void OnOpen() {}
    virtual void OnClose() {}
    virtual void OnActivated();
    virtual void OnWake() { OnActivated(); }
    virtual void OnDeactivated();
    virtual void OnSleep() { OnDeactivated(); }
    void DelayedEnable() override;
    bool SetAsInputTarget() override;
    void Show() override { SetActive(true); }
    void Hide() override;

protected:
    void TellElements(bool active);
    /// What lies below it wakes up.
    void OnDestroy() override { SetActive(false); }

private:
    template <class T>
    static std::string NameOf()
    {
        return engine::TypeName(typeid(T));
    }
    template <class T>
    static std::string IDOf()
    {
        return IDOf(NameOf<T>());
    }
    static std::string IDOf(std::string_view className);
    static void AddInstance(UIPanel& panel, const std::string& className);
    static Task<Ref<UIPanel>> Create(std::string panelID);
    static Task<Ref<UIPanel>> ShowByID(std::string panelID);
    static void PostFront(bool opened);

    Ref<SceneObject> leftAt_;  ///< what had the focus when another panel opened above it
};

}  // namespace Scrumble
