/*
 * Checks the components that fill a slot from an ID: pictures, game components, tooltips and the
 * frame that marks the focus. Each test has a match that is not started, which supplies the world
 * and the catalogue. A loader takes its first ID from the name of its object and, for pictures,
 * from its parent too, so the tests name their objects with care. Pictures arrive later, hence the
 * time that passes before a sprite is compared.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"
#include "foundation/localisation/Localisation.h"
#include "game/TestMatch.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/interface/InputManager.h"
#include "game/interface/UILoadComponent.h"
#include "game/interface/UILoadImage.h"
#include "game/interface/UIShowInputHighlight.h"
#include "game/interface/UIShowTooltip.h"

using namespace Scrumble;
using engine::Image;

namespace {

// Builds a named parent and a named child with an image in the current world, so a TestMatch must
// exist before the call.
SceneObject& Slot(const char* row, const char* name)
{
    SceneObject& parent = World::Current().Create(row);
    parent.MakeRect();
    SceneObject& slot = parent.AddChild(name);
    slot.MakeRect();
    slot.Add<Image>();
    return slot;
}

}  // namespace

TEST(Loaders, ShowWhatTheirObjectIsNamedAfter)
{
    TestMatch match({.starts = false});
    SceneObject& slot = Slot("group1", "A");
    auto& loader = slot.AddDisabled<UILoadImage>();
    // {0} becomes the object's name and {1} its parent's, here group1 and A. The key is set while
    // the loader is disabled, because enabling it starts the search.
    loader.imageAssetKey = "entities/dogs/{1}/yard/{0}/standard";
    loader.SetEnabled(true);
    match.Advance(0.5);
    const auto& image = *slot.Get<Image>();
    EXPECT_EQ(image.sprite, engine::Assets::LoadNow<Sprite>("entities/dogs/group1/yard/A/standard"));

    // A locked one has another picture, or none. Of two wishes the later one counts.
    const auto* king = Constants::FindOfType<IComponentID>("keyword.king.title.group2");
    ASSERT_TRUE(king);
    loader.lockedComponentImageKey = "icons/eye";
    loader.imageAssetKey = "entities/dogs/{1}/yard/2/standard";
    // Asks for the ordinary picture first and for the locked component right after it, with no
    // frame between. The eye has to win whichever request ends first.
    loader.PreloadAssets();
    loader.SetComponentID(king);
    match.Advance(0.5);
    EXPECT_EQ(image.sprite, engine::Assets::LoadNow<Sprite>("icons/eye"));
    // Without a picture for the locked state the image is switched off rather than left with the
    // old sprite.
    loader.lockedComponentImageKey.clear();
    loader.PreloadAssets();
    EXPECT_FALSE(image.IsEnabled());
}

TEST(Loaders, FindTheirComponentAndItsPictures)
{
    TestMatch match({.starts = false});
    SceneObject& slot = Slot("row", "Tro_phy");
    auto& loader = slot.AddDisabled<UILoadComponent>();
    int told = 0;
    // Both calls raise the same count: what matters is that the loader reports once, not whether
    // the component is locked.
    loader.onLocked.Add([&] { ++told; });
    loader.onUnlocked.Add([&] { ++told; });
    loader.SetEnabled(true);
    EXPECT_EQ(told, 1);
    // An unknown ID calls neither, so the count stays at 1.
    loader.SetComponent("nobody");
    EXPECT_EQ(told, 1);

    loader.SetComponent("trophy");
    Image& image = *slot.Get<Image>();
    loader.SetEntityYardSprite(image);
    match.Advance(0.5);
    EXPECT_TRUE(image.sprite);
    EXPECT_TRUE(image.IsEnabled());
}

TEST(Loaders, ATooltipStaysUntilAnotherOneIsFound)
{
    TestMatch match({.starts = false});
    auto& tooltip = Slot("row", "Slot").Add<UIShowTooltip>();
    tooltip.SetTooltipID("goodtraits");
    const ITooltipItem* found = tooltip.TooltipItem();
    ASSERT_TRUE(found);
    Tamsel::LocalisationManager::RecordMisses(nullptr);
    // An ID that is not found leaves the last item in place, while the empty one below clears it.
    tooltip.SetTooltipID("nobody");
    EXPECT_EQ(tooltip.TooltipItem(), found);
    tooltip.SetTooltipID("badtraits");
    EXPECT_NE(tooltip.TooltipItem(), found);
    tooltip.SetTooltipID("");
    EXPECT_FALSE(tooltip.TooltipItem());
}

TEST(Loaders, AHighlightFollowsTheFocusOfAGamepad)
{
    TestMatch match({.starts = false});
    InputManager& input = *InputManager::Instance();
    SceneObject& slot = Slot("row", "Slot");
    slot.SetPosition({2, 1, 0});
    auto& button = slot.Add<UILoadComponent>();
    SceneObject& frame = World::Current().Create("frame");
    auto& highlight = slot.Add<UIShowInputHighlight>();
    highlight.target = &button;
    highlight.highlighter = &frame;
    highlight.snapToTargetTransform = true;
    match.Frame();
    EXPECT_FALSE(frame.IsActive()) << "a finger needs none";

    // The scheme is set by hand, without a gamepad event, and the highlighter is updated directly,
    // so no frame has to pass.
    input.SetInputScheme(input.controllerInputInstance.Get());
    input.SetInputTarget(&button);
    highlight.UpdateHighlighter();
    EXPECT_TRUE(frame.IsActive());
    EXPECT_EQ(frame.Position(), Vector3(2, 1, 0));
    // The focus is still on the button, which is the single target but not in the list.
    highlight.targetList = {World::Current().Find<GameManager>()};
    highlight.UpdateHighlighter();
    EXPECT_FALSE(frame.IsActive());
}
