/*
 * Opens the glossary without a run and checks its pages, its tag tiles and what it remembers
 * between openings. Open() waits for the panel to reach the front and then lets two more seconds
 * pass, so that the page can build its tiles. The tests hold on to panel, page and tile references
 * while the glossary is closed and opened again, so they depend on the same objects coming back.
 * Closing it must leave no locks behind.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>

#include "engine/interface/Canvas.h"
#include "engine/objects/World.h"
#include "game/TestMatch.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/interface/UIButton.h"
#include "game/interface/UIShowTooltip.h"
#include "game/screens/SettingsPanel.h"
#include "game/screens/glossary/GlossaryPanel.h"
#include "game/screens/glossary/UIDogCollectionPageView.h"
#include "game/screens/glossary/UITagCollectionScrollView.h"
#include "game/screens/glossary/UITagObject.h"
#include "game/screens/glossary/UIUnlockCollection.h"
#include "game/tags/DogTag.h"

using namespace Scrumble;

namespace {

class Glossary : public testing::Test {
protected:
    GlossaryPanel& Open(int page = 0)
    {
        GlossaryPanel::ShowAtPage(page);
        EXPECT_TRUE(match.WaitFor([] { return FrontPanel() == "glossary"; }));
        match.Advance(2);
        return *UIPanel::GetPanel<GlossaryPanel>();
    }
    /// Its place among the pages.
    static int PageOf(const GlossaryPanel& panel)
    {
        // A result of -1 means that no page is active; if several were, the first would count.
        for (std::size_t i = 0; i < panel.subPanels.size(); ++i)
            if (panel.subPanels[i]->Object().IsActive())
                return int(i);
        return -1;
    }

    TestMatch match{{.starts = false}};
};

}  // namespace

TEST_F(Glossary, HasEveryTagOnceHoweverOftenItIsOpened)
{
    GlossaryPanel& panel = Open();
    const auto& view = dynamic_cast<const UITagCollectionScrollView&>(*panel.subPanels[0]);
    const auto tags = Constants::GetAllOfType<DogTag>();
    EXPECT_EQ(view.tagInstances.size(), tags.size());

    // Left in the middle of building, the page goes on where it stopped.
    panel.GoToSubPanel(2);
    panel.GoToSubPanel(0);
    UIPanel::ExitActivePanel();
    EXPECT_EQ(Locks(), 0);
    Open();
    EXPECT_EQ(view.tagInstances.size(), tags.size());
}

TEST_F(Glossary, TagsAreNewUntilTheyAreLookedAt)
{
    const auto* panel = &Open();
    const auto& view = dynamic_cast<const UITagCollectionScrollView&>(*panel->subPanels[0]);
    const auto tileOf = [&](const char* id) -> UITagObject& {
        // The tile's object carries the tag's id as its name. A missing id throws, as a reference
        // cannot stand for nothing.
        for (const Ref<UITagObject>& tile : view.tagInstances)
            if (tile->Object().Name() == id)
                return *tile;
        throw std::runtime_error(id);
    };
    UITagObject& tile = tileOf("Bargain Hunter");  // comes with Mall Dogs
    EXPECT_FALSE(tile.IsUnlocked());
    EXPECT_FALSE(tile.icon->IsEnabled());
    EXPECT_EQ(tile.Object().Get<UIShowTooltip>()->TooltipItem(), nullptr);
    UIPanel::ExitActivePanel();

    // The same tile, built while locked, has to show the unlock after the next opening.
    match.manager().settings->AddUnlock("unlock.play1");
    Open();
    EXPECT_TRUE(tile.icon->IsEnabled());
    EXPECT_TRUE(tile.newOverlay->IsEnabled());
    ASSERT_TRUE(tile.Object().Get<UIShowTooltip>()->TooltipItem());
    engine::PointerEvent finger;
    // Pointing at the tile is what counts as looking: the mark goes at once and stays away after
    // reopening.
    tile.OnPointerEnter(finger);
    EXPECT_FALSE(tile.newOverlay->IsEnabled());
    UIPanel::ExitActivePanel();
    Open();
    EXPECT_FALSE(tile.newOverlay->IsEnabled());
}

TEST_F(Glossary, PagesGoRound)
{
    GlossaryPanel& panel = Open(2);
    EXPECT_EQ(PageOf(panel), 2);
    // Of four pages, two steps on from 2 pass 3 and end at 0, and one step back from 0 gives 3.
    panel.NextSubPanel();
    panel.NextSubPanel();
    EXPECT_EQ(PageOf(panel), 0);
    panel.LastSubPanel();
    EXPECT_EQ(PageOf(panel), 3);
    match.Advance(1);
    const auto& unlocks = *panel.subPanels[3]->Object().Get<UIUnlockCollection>();
    EXPECT_EQ(unlocks.entries.size(), Decks::All().size() - 1) << "everybody has the first one";
    UIPanel::ExitActivePanel();
    // Open() asks for page 0, so the page that was left last is not kept.
    EXPECT_EQ(PageOf(Open()), 0);

    // What lies over it for a moment turns no pages, and brings back no other dogs.
    panel.GoToSubPanel(1);
    match.Advance(0.5);
    auto& dogs = *panel.subPanels[1]->Object().Get<UIDogCollectionPageView>();
    // Swapped away from the group it opened with, so that a reset would be noticed.
    dogs.SwapActiveGroup();
    const std::string pack = dogs.activeGroup;
    SettingsPanel::Toggle();
    match.Advance(0.5);
    ASSERT_EQ(FrontPanel(), "SettingsPanel");
    EXPECT_FALSE(engine::CanvasGroup::IsInteractable(dogs.Object()));
    SettingsPanel::Toggle();
    match.Advance(0.5);
    EXPECT_EQ(PageOf(panel), 1);
    EXPECT_EQ(dogs.activeGroup, pack);
    EXPECT_TRUE(engine::CanvasGroup::IsInteractable(dogs.Object()));
}
