/*
 * Follows a trail of after-images from its start to its return to the pool. The fixture gives the
 * effect a runner to copy, found through the trigger, and a template with five image renderers.
 * Frame first moves the world and then updates the manager, so a sample is taken from where the
 * runner is after that frame.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/app/Runtime.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/SceneObject.h"
#include "foundation/pools/TemplatePools.h"
#include "look/effects/AfterImage.h"
#include "look/effects/EffectManager.h"
#include "look/effects/EffectTrigger.h"
#include "look/masking/Masking.h"

using namespace Tamsel;
using engine::SceneObject;

namespace {

struct Runner final : engine::Component, IRenderer {
    engine::Visual* Renderer() const override { return Object().Get<engine::SpriteRenderer>(); }
};

struct AfterImageTest : testing::Test {
    AfterImageTest()
    {
        // The pool pointer is global while the pools belong to the fixture, so the destructor has
        // to clear it before they go.
        Pooling::manager = &pools;
        runner.Add<engine::SpriteRenderer>().sprite = std::make_shared<engine::Sprite>();
        trigger.SetData<IRenderer*>(&runner.Add<Runner>());
        effect.prefab = std::make_shared<engine::Template>("trail", [](SceneObject& object) {
            auto& trail = object.Add<AfterImage>();
            for (int i = 0; i < 5; ++i)
                trail.trailRenderers.emplace_back(&object.AddChild("image").Add<engine::SpriteRenderer>());
        });
    }
    ~AfterImageTest() override { Pooling::manager = nullptr; }
    // Throws if the effect hands back something other than an AfterImage.
    AfterImage& Start() { return dynamic_cast<AfterImage&>(*effect.ApplyEffect(&trigger, &manager)); }
    void Frame()
    {
        runtime.Frame(1.0 / 60);
        manager.Update();
    }
    // Counts the enabled renderers; the others are there but have no sample to show.
    static long Shown(const AfterImage& trail)
    {
        return std::ranges::count_if(trail.trailRenderers, [](const auto& image) { return image->IsEnabled(); });
    }

    engine::Runtime runtime{{.draws = false}};
    TemplatePools pools;
    EffectManager manager{&pools};
    SceneObject& runner = runtime.world.Create("runner");
    EffectTrigger trigger;
    AfterImageEffect effect;
};

}  // namespace

TEST_F(AfterImageTest, AJumpIsFilledUpToWhereThePictureIsNow)
{
    AfterImage& trail = Start();
    Frame();
    const std::size_t before = trail.TrailPoints().size();
    ASSERT_EQ(before, 1u);
    // Moving 3.5 in one frame adds four samples 0.875 apart, newest first: 3.5, 2.625, 1.75 and
    // 0.875, with the old one at 0 behind them.
    runner.SetPosition({3.5f, 0, 0});
    Frame();
    ASSERT_EQ(trail.TrailPoints().size(), before + 4);
    EXPECT_FLOAT_EQ(trail.TrailPoints()[0].Position().x, 3.5f);
    EXPECT_FLOAT_EQ(trail.TrailPoints()[3].Position().x, 3.5f / 4);
    // Five samples exist, at 0 to 4, so just 2, 3 and 4 find an image. The first image stands at
    // sample 2, at 1.75.
    EXPECT_EQ(Shown(trail), 3) << "the images show samples 2 to 6";
    EXPECT_FLOAT_EQ(trail.trailRenderers[0]->Object().Position().x, 3.5f / 2);
    EXPECT_FLOAT_EQ(trail.trailRenderers[0]->Object().Position().z, 0.5f);
    // At one sample a frame the list would grow to 85, but it is held at 50.
    for (int i = 0; i < 80; ++i)
        Frame();
    EXPECT_EQ(trail.TrailPoints().size(), 50u);
}

TEST_F(AfterImageTest, EndsOnceWithItsTimeOrItsPicture)
{
    effect.duration = 0.5f;
    // The case that destroys the runner has to come last, since both share it.
    for (const bool losesPicture : {false, true}) {
        AfterImage& trail = Start();
        Frame();
        EXPECT_EQ(manager.Active().size(), 1u);
        if (losesPicture)
            runner.DestroyNow();
        // Half a second is 30 frames, and one more leaves room for rounding. A lost picture ends
        // the trail in the very next frame.
        for (int i = 0; i < (losesPicture ? 1 : 31); ++i)
            Frame();
        EXPECT_TRUE(manager.Active().empty());
        EXPECT_FALSE(trail.Object().IsActive()) << "back in its pool";
        EXPECT_EQ(Shown(trail), 0);
        // Disposing once more must not destroy an object that the pool already has back.
        trail.Dispose();
        EXPECT_FALSE(trail.Object().IsDestroyed());
    }
    // Counts inactive objects too: the second round used the object of the first.
    EXPECT_EQ(runtime.world.FindAll<AfterImage>(true).size(), 1u);
}
