/*
 * Checks how the helpers of a card holder work out spacing, grid rows, navigation links and the
 * area for drops. For the first three, ShelfWorld builds a holder with plain cards, and a test
 * adds one helper, calls UpdateBehaviour by hand and reads the result off the layout or the
 * neighbours. No frame is run in between, and the runtimes don't draw.
 */
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/interface/Layout.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/RectTransform.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/HolderNavigationOverride.h"
#include "game/cards/HolderSpacingOverride.h"

namespace Scrumble {

namespace {

class Shelf final : public Holder {
    void AddEntity(ICardEntity&) override {}
    void RemoveEntity(ICardEntity&) override {}
};

struct ShelfWorld {
    ShelfWorld(int cards, Vector2 size, Vector2 room) : shelf(runtime.world.Create("shelf"))
    {
        shelf.MakeRect().SetSizeDelta(room);
        holder = &shelf.Add<Shelf>();
        for (int i = 0; i < cards; ++i) {
            SceneObject& object = shelf.AddChild("card");
            object.MakeRect().SetSizeDelta(size);
            object.SetLocalPosition({float(i) * 10, 0});
            object.Add<engine::Selectable>();
            auto& card = object.Add<Card>();
            card.instantiateVisual = false;
            holder->cardsInHand.emplace_back(&card);
        }
    }
    engine::Selectable* Neighbour(int card, engine::MoveDirection direction) const
    {
        return SelectableOf(card)->neighbours[std::size_t(direction)].Get();
    }
    engine::Selectable* SelectableOf(int card) const
    {
        return holder->cardsInHand[std::size_t(card)]->Object().Get<engine::Selectable>();
    }

    // Has to stand before shelf: members are initialised in the order of their declaration, and
    // shelf is created in this world.
    engine::Runtime runtime{{.draws = false}};
    SceneObject& shelf;
    Shelf* holder = nullptr;
};

}  // namespace

TEST(HolderSpacing, FillsALineAndOverlapsWhenItIsTooShort)
{
    struct Case {
        int cards;
        float spacing;
    };
    // Cards are 196 wide in a line of 1000. Five take 980 and leave 20 for four gaps, 5 apiece;
    // six take 1176, which is 176 too wide, so that five gaps become -35.2. One card has no gap.
    for (const Case& c : {Case{1, 0}, {5, 5}, {6, -35.2f}}) {
        ShelfWorld world(c.cards, {196, 276}, {1000, 276});
        auto& line = world.shelf.Add<engine::LinearLayout>();
        world.shelf.Add<HolderSpacingOverride>().UpdateBehaviour(*world.holder);
        EXPECT_NEAR(line.spacing, c.spacing, 0.001f) << c.cards << " cards";
    }
}

TEST(HolderSpacing, ChoosesTheRowsOfAGrid)
{
    ShelfWorld world(10, {100, 150}, {600, 400});
    auto& grid = world.shelf.Add<engine::GridLayout>();
    auto& spacing = world.shelf.Add<HolderSpacingOverride>();
    spacing.UpdateBehaviour(*world.holder);
    // Two rows of five need 540 by 310 with gaps of 10 and fit into 600 by 400. One row would be
    // 1090 wide, three rows 470 high.
    EXPECT_EQ(grid.rows, 2);
    EXPECT_EQ(grid.spacing, (Vector2{10, 10}));

    // Two columns of five rows would overlap, so that fewer rows are taken, the most that fit.
    spacing.gridPreference = HolderSpacingOverride::GridPreference::PreferRows;
    spacing.UpdateBehaviour(*world.holder);
    EXPECT_EQ(grid.rows, 2);

    spacing.maxCardPerRow = 1;
    spacing.maximumRows = 4;
    spacing.UpdateBehaviour(*world.holder);
    EXPECT_EQ(grid.rows, 4) << "nothing fits: as many as allowed";
}

TEST(HolderNavigation, LinksCardsAndLeavesAtTheEnds)
{
    using engine::MoveDirection;
    ShelfWorld world(3, {10, 10}, {100, 100});
    auto& outside = world.runtime.world.Create("outside").Add<engine::Selectable>();
    auto& links = world.shelf.Add<HolderNavigationOverride>();
    links.explicitRightTarget = links.explicitUpTarget = &outside;

    links.UpdateBehaviour(*world.holder);
    EXPECT_EQ(world.Neighbour(1, MoveDirection::Left), world.SelectableOf(0));
    EXPECT_EQ(world.Neighbour(1, MoveDirection::Right), world.SelectableOf(2));
    EXPECT_EQ(world.Neighbour(2, MoveDirection::Right), &outside);

    // Emptied so that links left from the horizontal layout can't pass for vertical ones.
    for (int i = 0; i < 3; ++i)
        world.SelectableOf(i)->neighbours = {};
    world.holder->orientation = Holder::OrientationType::Vertical;
    links.UpdateBehaviour(*world.holder);
    EXPECT_EQ(world.Neighbour(1, MoveDirection::Down), world.SelectableOf(0)) << "the first card lies at the bottom";
    EXPECT_EQ(world.Neighbour(2, MoveDirection::Up), &outside);
}

TEST(DropZone, KeepsACardInsideItsArea)
{
    engine::Runtime runtime({.draws = false});
    SceneObject& object = runtime.world.Create("zone");
    object.MakeRect().SetSizeDelta({200, 100});
    auto& zone = object.Add<CardDropZone>();
    zone.padding = {10, 20};
    zone.validAreaYOffset = 5;
    // The zone spans -100 to 100 by -50 to 50. Padding takes 10 and 20 off either side and the
    // offset lifts the rest by 5, so y runs from -25 to 35.
    EXPECT_EQ(zone.GetValidPlayArea(), (Rect{-90, -25, 180, 60}));
    EXPECT_EQ(zone.ClampToValidArea({500, 0}), (Vector2{90, 0}));
    // The factor shrinks the area about its middle (0, 5), not about the origin: half extents of
    // 90 and 30 become 45 and 15, so y ends at 5 + 15 = 20.
    EXPECT_EQ(zone.ClampToValidArea({500, 100}, 0.5f), (Vector2{45, 20}));

    SceneObject& area = runtime.world.Create("area");
    area.MakeRect().SetSizeDelta({4, 2});
    area.SetPosition({10, 10});
    zone.playArea = &area;
    // A separate play area counts as it is, from 8 to 12 by 9 to 11, without padding or offset.
    EXPECT_EQ(zone.ClampToValidArea({0, 0}), (Vector2{8, 9}));
    // Twice 150 is more than the width of 200, so the left bound would lie to the right of the
    // right one.
    zone.padding = {150, 0};
    zone.playArea = nullptr;
    EXPECT_EQ(zone.ClampToValidArea({50, 0}).x, 0) << "nothing is left but the middle";
}

}  // namespace Scrumble
