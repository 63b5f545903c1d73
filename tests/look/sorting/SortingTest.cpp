/*
 * Checks how the things in a group are sorted by the height of its root, either by their depth or
 * by the sorting order of their pictures. UpdateSorting keeps a container of what is below its
 * target, and its request writes the new values to it. That happens at once in Init, later at the
 * chosen rate, or in turns while a SortingBatcher above hands out the updates. The tests move
 * roots, run frames and look at the children.
 */
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/SpriteRenderer.h"
#include "look/sorting/SortingBatcher.h"

using namespace Tamsel;
using engine::SceneObject;

namespace {

class HeightSorting : public testing::Test {
protected:
    /// A group with a number of children, which isn't sorted yet.
    SceneObject& Group(float y, float z, int children)
    {
        SceneObject& root = runtime.world.Create("group");
        root.SetPosition({1, y, z});
        for (int i = 0; i < children; ++i)
            root.AddChild("child").Add<engine::SpriteRenderer>();
        return root;
    }
    static float DepthOf(SceneObject& root, int child) { return root.Child(child).Position().z; }
    static int OrderOf(SceneObject& root, int child)
    {
        return root.Child(child).Get<engine::SpriteRenderer>()->sortingOrder;
    }

    engine::Runtime runtime{{.draws = false}};
};

}  // namespace

TEST_F(HeightSorting, MovesLowerThingsToTheFront)
{
    SceneObject& root = Group(2.5f, 1, 3);
    const auto request = std::make_shared<SortingRequestZDepth>();
    request->offsetPerItem = 0.01f;
    UpdateSorting& sorting = root.Add<UpdateSorting>();
    // Init sorts once even with Never. The first child gets 1.25 and the next offsetPerItem more,
    // and the height of the children stays as it was.
    sorting.Init(SortingUpdate::Never, request);
    EXPECT_FLOAT_EQ(DepthOf(root, 0), 1.25f);
    EXPECT_FLOAT_EQ(DepthOf(root, 1), 1.26f);
    EXPECT_FLOAT_EQ(root.Child(1).Position().y, 2.5f);

    // What is gone leaves no gap.
    root.Child(1).DestroyNow();
    // Nothing sorts again by itself here, so the request is called directly. The third child is
    // now child 1 and takes over the 1.26.
    request->UpdateRenderers(sorting);
    EXPECT_FLOAT_EQ(DepthOf(root, 1), 1.26f);
}

TEST_F(HeightSorting, GathersWhatItIsFor)
{
    using Types = SortedObjectContainer;
    SceneObject& root = Group(0, 0, 2);
    // That makes two children and one grandchild with a picture each, while the root has none.
    root.Child(0).AddChild("below").Add<engine::SpriteRenderer>();
    // Without Nested only the direct children count, and an object counts once for each kind asked
    // for: two transforms and two pictures make 4. Nested also reaches the grandchild, so there
    // are 3 pictures.
    const struct {
        unsigned types;
        bool nested;
        std::size_t expected;
    } cases[] = {{Types::Transforms, false, 2},
                 {Types::Transforms, true, 4},  // with the root
                 {Types::Renderers, true, 3},
                 {Types::Transforms | Types::Renderers | Types::ShapeRenderers, false, 4},
                 {Types::None, true, 0}};
    for (const auto& c : cases) {
        SortedObjectContainer group;
        group.SortedTypes = c.types;
        group.Nested = c.nested;
        group.BuildFromTransform(&root);
        EXPECT_EQ(group.All().size(), c.expected) << c.types << ' ' << c.nested;
    }
}

TEST_F(HeightSorting, SetsTheOrderOfPictures)
{
    // The order is the height times -10 as a whole number: 1.25 gives -12.5 and ends at -12, -0.05
    // gives 0.5 and ends at 0. Lower things get the higher numbers, and each further child gets
    // offsetPerItem more.
    const std::pair<float, int> cases[] = {{1.25f, -12}, {-0.05f, 0}, {-3, 30}};
    for (const auto& [height, order] : cases) {
        SceneObject& root = Group(height, 0, 2);
        const auto request = std::make_shared<SortingRequestSortingOrder>();
        request->offsetPerItem = 1;
        root.Add<UpdateSorting>().Init(SortingUpdate::Never, request);
        EXPECT_EQ(OrderOf(root, 0), order);
        EXPECT_EQ(OrderOf(root, 1), order + 1);
    }
}

TEST_F(HeightSorting, FollowsTwiceASecondUnlessToldOtherwise)
{
    SceneObject& root = Group(0, 0, 1);
    UpdateSorting& sorting = root.Add<UpdateSorting>();
    sorting.targetTransform = &root;
    sorting.RebuildSortedContainer();
    // Lets the first second pass, so that sorting at the start isn't counted below.
    runtime.Advance(1.01);

    int changes = 0;
    for (int frame = 0; frame < 60; ++frame) {
        root.SetPosition({0, float(frame), 0});
        // Read after the root has moved and before the frame runs, so that only a change made by
        // sorting counts. The height is a new one in nearly every frame, which makes each sorting
        // show.
        const float before = DepthOf(root, 0);
        runtime.Frame(1.0 / 60);
        changes += DepthOf(root, 0) != before;
    }
    EXPECT_EQ(changes, 2);
}

TEST_F(HeightSorting, IsSpreadOverFramesByABatcher)
{
    SceneObject& all = runtime.world.Create("all");
    std::vector<SceneObject*> roots;
    for (int i = 0; i < 5; ++i) {
        SceneObject& root = Group(0, 0, 1);
        root.SetParent(&all);
        const auto request = std::make_shared<SortingRequestZDepth>();
        request->updateRate = SortingUpdate::Always;
        // Added disabled, so that the request is in place before the component is first enabled.
        root.AddDisabled<UpdateSorting>().activeSortingRequest = request;
        root.Get<UpdateSorting>()->SetEnabled(true);
        root.Get<UpdateSorting>()->targetTransform = &root;
        root.Get<UpdateSorting>()->RebuildSortedContainer();
        roots.push_back(&root);
    }
    // Two groups get their turn in a frame, although each request asks for Always. Five groups
    // therefore need three frames: 2, 4 and then 5.
    SortingBatcher& batcher = all.Add<SortingBatcher>(2);
    const auto sorted = [&] {
        int count = 0;
        for (SceneObject* root : roots)
            count += DepthOf(*root, 0) != 0;
        return count;
    };
    // At this height a sorted child has a depth other than 0, while one still waiting for its turn
    // is at 0.
    for (SceneObject* root : roots)
        root->SetPosition({0, 10, 0});
    for (const int expected : {2, 4, 5}) {
        runtime.Frame(1.0 / 60);
        EXPECT_EQ(sorted(), expected);
    }

    // Without their batcher they look after themselves again.
    batcher.DestroyNow();
    // Back to a depth of 0, so that earlier sorting isn't counted again.
    for (SceneObject* root : roots)
        root->Child(0).SetLocalPosition({});
    // With the batcher two frames would reach four groups at most, so all five show that each
    // updates itself.
    runtime.Frame(1.0 / 60);
    runtime.Frame(1.0 / 60);
    EXPECT_EQ(sorted(), 5);
}
