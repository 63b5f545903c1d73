#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"
#include "foundation/Events.h"
#include "foundation/Game.h"
#include "game/Engine.h"
#include "game/catalogue/CardEvents.h"
#include "game/interface/InputEvents.h"
#include "game/interface/UIPanel.h"
#include "game/yard/YardEntity.h"

namespace engine {
class CanvasGroup;
}

namespace Scrumble {

class Card;
class UITooltipItem;

/// Explains what the pointer is over: a card, a dog in the yard, a piece of interface. Each of its items gets a row,
/// and so does every keyword that those name. The rows stand beside the thing, and always wholly on the screen.
class UITooltipCanvas final : public engine::Component {
public:
    enum class Corner { Valid = 0, BottomLeft = 1, TopLeft = 2, TopRight = 3, BottomRight = 4 };

    // -- set by the scene
    Ref<SceneObject> tooltipItemParent;
    Ref<engine::CanvasGroup> tooltipCanvasGroup;
    Ref<engine::Image> tab;        ///< the size of a dog that has nothing to say
    Ref<IUIElement> mouseTracker;  ///< follows the pointer, and stands for whatever is in the yard
    Ref<Template> tooltipRowTemplate;

    std::vector<Ref<UITooltipItem>> tooltipUIInstances;  ///< in the order in which they are seen
    Vector2 touchOffset{-0.05f, 0.05f};                  ///< in the world
    float stabilityThreshold = 0.02f;                    ///< what moves less from frame to frame stands still
    int requiredStableFrames = 3;

    void ShowTooltips(Card& card);
    void ShowTooltips(IUIElement& element);
    void ShowTooltips(YardEntity& entity);
    void ShowTooltips(SceneObject& mainObject, const std::vector<const ITooltipItem*>& tooltipItems);

    /// The row of an item, also one that is there already. Null for an item without.
    UITooltipItem* CreateTooltip(const ITooltipItem* item);
    UITooltipItem* CreateTooltip(const std::string& title, const std::string& description, SpritePtr icon);
    /// For a deck, a trait or any other keyword; null if nothing is called so.
    UITooltipItem* CreateTooltipFromID(std::string_view id);

    /// Clears what this card has shown, and leaves what another one shows by now.
    void ClearFor(const Card& card);
    /// The card whose words are shown; null once they are gone.
    const Card* ExplainedCard() const { return targetCard_.Get(); }
    void SetHoverTarget(IUIElement* target) { hoverTarget_ = target; }
    void UpdateTooltipPosition(Corner corner = Corner::Valid);
    void Clear();
    /// Hides and shows everything as it is.
    void SetCanvasState(bool active);

private:
    void OnStart() override;
    void OnFrame(float seconds) override;

    void OnCardHover(Card* card, InputEvents::EventState state);
    void OnCardDrag(Card* card, InputEvents::EventState state);
    void OnUIElementHover(IUIElement* element, InputEvents::EventState state);
    void OnYardEntityHover(YardEntity* entity, InputEvents::EventState state);
    void OnPanelChanged(UIPanel::PanelChanged&) { Clear(); }
    void OnGameStateChanged();
    void OnGameStarted(Tamsel::Game::Event::GameStarted&);
    void OnEntityDestroyed(YardEntity::Events::OnEntityDestroyed& event);
    void OnCardRemoved(CardEvents::RemoveCard& event);

    UITooltipItem& AddRow();
    void BeginAt(IUIElement* target);
    void Explain(const ITooltipItem& item);
    void UpdateWords();
    void ClearRows();
    void SortTooltipInstances();
    void StartStabilityWait();
    void WaitForStability();
    Rect TargetBounds() const;
    bool IsLeftBehind() const;

    Ref<IUIElement> hoverTarget_;
    Ref<SceneObject> targetObject_;
    Ref<Card> targetCard_;
    double shownAt_ = 0;    ///< real time
    std::string words_;     ///< of the target, to see when it has something else to say
    bool onRight_ = false;  ///< of what they explain
    bool waitingForStability_ = false;
    int stableFrames_ = -1;  ///< -1: nothing to compare with yet
    Vector2 lastCenter_;
    Vector2 size_;  ///< of all rows together, with their tabs
};

/// Adds it to a screen, above everything else there.
UITooltipCanvas& AddTooltips(SceneObject& frame);

}  // namespace Scrumble
