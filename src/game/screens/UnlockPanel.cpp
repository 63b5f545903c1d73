/*
 * Fills and builds the panel that is shown when something has been unlocked. ShowUnlock opens it,
 * has ShowUnlockable fill it, starts the guide's remark for that unlock and waits until the panel
 * is closed. BuildUnlock has to run before any of this, since ShowUnlockable relies on the
 * background, wheel slices, tag places and deck place that it stores in the panel.
 */
#include "game/screens/UnlockPanel.h"

#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Locator.h"
#include "game/interface/Build.h"
#include "game/interface/IUIComponentRenderer.h"
#include "game/interface/InputManager.h"
#include "game/interface/UIShowTooltip.h"
#include "game/screens/DeckChoiceInstance.h"
#include "game/screens/DeckChoiceScreen.h"
#include "game/screens/garden/Garden.h"
#include "game/screens/glossary/UITagObject.h"
#include "game/screens/guide/GuideManager.h"
#include "game/unlocks/UnlockAsset.h"

namespace Scrumble {

Task<void> UnlockPanel::ShowUnlock(std::string unlockID)
{
    co_await ShowUnlock(IUnlockable::TryGetUnlock(unlockID));
}

Task<void> UnlockPanel::ShowUnlock(IUnlockable* unlock)
{
    if (!unlock)
        co_return;
    const Ref<UnlockPanel> panel = co_await ShowPanel<UnlockPanel>();
    if (!panel)
        co_return;  // something more important is open
    panel->ShowUnlockable(*unlock);
    const auto* talked = dynamic_cast<const IUnlockableWithBark*>(unlock);
    // Kept in a local, so that the event that was played can be cancelled once the panel is gone.
    // It stays null for an unlock without a bark.
    const std::shared_ptr<GuideEvent> remark = talked ? GuideEvent::Find(talked->GuideEventID()) : nullptr;
    if (GuideManager* guide = Instance().GuideManager.Get())
        guide->PlayGuideEvent(remark);
    co_await panel->WaitForDeactivation();
    if (remark)
        remark->cancellation.Cancel();
}

void UnlockPanel::ShowUnlockable(IUnlockable& mainUnlock)
{
    // The defaults are set anew on each call, so that the colours of an earlier unlock do not
    // stay. A deck changes the background alone and keeps the default wheel.
    std::string title = defaultTitleKey;
    SetWheelColors(defaultWheelColors);
    background->color = defaultBackgroundColor;
    if (const auto* group = dynamic_cast<const UnlockAsset*>(&mainUnlock)) {
        if (!group->wheelColors.empty())
            SetWheelColors(group->wheelColors);
        background->color = group->backgroundColor;
        title = group->localisedStringKey;
    } else if (const auto* deck = dynamic_cast<const DeckAsset*>(&mainUnlock)) {
        background->color = deck->PrimaryColor();
    }
    if (std::string text; !title.empty() && Instance().TryGetLocalisedString(title, text))
        Build::ChangeWords(*buttonTitle, title);

    // All places are hidden first, because the loop below shows only those it fills.
    for (const Ref<UIObject>& renderer : dogTagRenderers)
        renderer->Hide();
    deckRenderer->Hide();
    std::vector<IUnlockable*> unlocks;
    IUnlockableGroup::GetNestedUnlockables(mainUnlock, unlocks);
    // The first entry alone decides where the tags go: below the deck, or higher up if it is no
    // deck.
    const bool deckFirst = !unlocks.empty() && dynamic_cast<DeckAsset*>(unlocks.front());
    tagParent->SetPosition((deckFirst ? tagParentPositionA : tagParentPositionB)->Position());
    std::size_t tags = 0;
    for (const IUnlockable* unlock : unlocks) {
        const bool isDeck = dynamic_cast<const DeckAsset*>(unlock);
        // Skipping instead of stopping lets a later deck still be shown. With three places a
        // fourth tag is left out, while several decks share one renderer and the last one stays.
        if (!isDeck && tags >= dogTagRenderers.size())
            continue;
        const Ref<UIObject>& renderer = isDeck ? deckRenderer : dogTagRenderers[tags++];
        renderer->Show();
        IUIComponentRenderer::SetComponentID(*renderer, unlock);
    }
}

// The colours must not be empty, as the index is taken modulo their number. They repeat around the
// wheel: with two of them, slice 0 gets the first, slice 1 the second and slice 2 the first again.
void UnlockPanel::SetWheelColors(const std::vector<Color>& colors)
{
    for (std::size_t i = 0; i < wheelSlices.size(); ++i)
        wheelSlices[i]->color = colors[i % colors.size()];
}

void UnlockPanel::OnFrame(float seconds)
{
    // Scaled by the frame time, so that the speed does not hang on the frame rate. At 5 degrees
    // per second a full turn takes 72 seconds.
    wheelRotation->SetLocalAngle(wheelRotation->LocalAngle() + wheelRotationSpeed * seconds);
}

void UnlockPanel::OnPointerEnter(engine::PointerEvent&)
{
    InputManager::onUIElementHover.Enter(this);
}

void UnlockPanel::OnPointerExit(engine::PointerEvent&)
{
    InputManager::onUIElementHover.Exit(this);
}

static void AddWheel(SceneObject& screen, UnlockPanel& panel)
{
    constexpr int kSlices = 28;
    SceneObject& wheel = Build::Box(screen, "Wheel", Build::Area::Around({960, 440}, {}));
    panel.wheelRotation = &wheel;
    for (int i = 0; i < kSlices; ++i) {
        engine::Image& slice = Build::Picture(wheel, "unlock/slice", Vector2{});
        // Each slice is anchored at the hub and pivots on the middle of its left edge, so that
        // turning it fans it outward. Slice 7 of 28 stands at 90 degrees.
        slice.GetRect().SetAnchors({0.5f, 0.5f});
        slice.GetRect().SetPivot({0, 0.5f});
        slice.GetRect().SetAnchoredPosition({});
        slice.Object().SetLocalAngle(float(i) * 360 / kSlices);
        panel.wheelSlices.push_back(&slice);
    }
}

void BuildUnlock(SceneObject& root)
{
    SceneObject& screen = Build::Screen(root, {.lock = "ui", .layer = "Highlight", .order = kOrderOfPanels});
    auto& panel = root.Add<UnlockPanel>();
    panel.priority = kPriorityOfScreens;
    panel.defaultWheelColors = {Build::kCream.WithAlpha(0.42f), Color::Clear()};
    panel.defaultBackgroundColor = Build::kYellow;
    panel.defaultTitleKey = "ui.unlock.title";
    panel.background = &Build::Shade(screen, panel.defaultBackgroundColor);
    AddWheel(screen, panel);

    engine::Image& back = AddTurnedBack(screen, {960, 428}, 1.68f);
    SceneObject& deck = back.Object();
    auto& picture = deck.Add<DeckChoiceInstance>();
    picture.ignoreTooltips = true;
    picture.backImage = &back;
    panel.deckRenderer = &deck.Add<UIObject>();

    // Boxes without a size serve as mere positions. ShowUnlockable moves the tag parent to one of
    // the first two.
    const auto place = [&](const char* name, float y) -> SceneObject& {
        return Build::Box(screen, name, Build::Area::Around({960, y}, {}));
    };
    panel.tagParentPositionA = &place("BelowDeck", 798);
    panel.tagParentPositionB = &place("WithoutDeck", 470);
    panel.tagParent = &place("Tags", 798);
    for (int i = -1; i <= 1; ++i) {
        UITagObject& tag = AddTagTile(*panel.tagParent, "Tag", {float(i) * 236, 0}, 1.04f / 0.6f);
        tag.newOverlay = nullptr;  // all of them are new here
        // As if the flea on the left belonged to it, so that its words open to the right.
        constexpr float kFlea = 1000;
        const Vector2 size = tag.Object().Rect()->Size();
        tag.Object().Get<UIShowTooltip>()->uiTransformOverride =
            &Build::Box(tag.Object(), "WithFlea", {-kFlea, 0, kFlea + size.x, size.y});
        panel.dogTagRenderers.push_back(&tag);
    }

    SceneObject& title = Build::Headline(screen, Build::Area::Around({960, 104}, {1500, 130}), panel.defaultTitleKey);
    title.SetLocalAngle(4);
    panel.buttonTitle = &title;
    UIButton& close = Build::Button(screen, "UnlockClose", {750, 908, 420, 140}, "green", "ui.unlock.close", 72);
    // Hiding the panel is what ends the wait in ShowUnlock.
    panel.Listen(close.onClick, &UnlockPanel::Hide);
    panel.hoveredElementOnActivate = &close.Object();  // the words of a tag would cover it
}

}  // namespace Scrumble
