/*
 * Renders two cards into an offscreen picture of 192 by 108 and checks their finishes by material
 * keywords and by pixels. One card starts with two stray keywords that ShaderCode has to replace,
 * the other paints two underlay colours side by side. A log hook gathers what is logged meanwhile,
 * so a complaint fails the test even when the pixels look right.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "engine/view/View.h"
#include "game/cards/ShaderCode.h"
#include "game/yard/traits/TraitUnderlay.h"

using namespace Scrumble;

// Special looks that no card wears yet: they have to work when one does.
TEST(CardFinish, IsDrawn)
{
    const auto device = engine::GraphicsDevice::CreateOffscreen();
    ASSERT_TRUE(device);
    engine::Screen::SetSize(192, 108);
    std::vector<std::string> errors;
    const int hook = engine::Log::AddHook([&](const engine::LogLine& line) { errors.push_back(line.text); });
    {
        // The runtime has a scope of its own, so that lines logged while it shuts down still reach
        // the hook, which is removed afterwards.
        engine::Runtime runtime;
        runtime.world.Create("camera").Add<engine::Camera>();
        SceneObject& canvas = runtime.world.Create("canvas");
        canvas.Add<engine::Canvas>().space = engine::Canvas::Space::Camera;
        canvas.Get<engine::Canvas>()->Fit();
        engine::Picture pixel(1, 1);
        std::fill_n(pixel.At(0, 0), 4, std::uint8_t(255));
        const SpritePtr white = engine::Sprite::Whole(std::make_shared<engine::Texture>(std::move(pixel)));
        const auto add = [&](float x) -> engine::Image& {
            SceneObject& object = canvas.AddChild("card");
            object.MakeRect().SetSizeDelta({600, 600});
            object.Rect()->SetAnchoredPosition({x, 0});
            return object.Add<engine::Image>(white);
        };
        engine::Image& special = add(-500);
        // ElementsAre below holds a single matcher, so both of these must be gone after the frames
        // and exactly one of the three listed keywords set.
        special.OwnMaterial().EnableKeyword("_EDITION_OLD");
        special.OwnMaterial().EnableKeyword("_EDITION_OLDER");
        special.Object().Add<ShaderCode>();

        engine::Image& sheets = add(500);
        auto& underlay = sheets.Object().Add<TraitUnderlay>();
        underlay.underlayImage = &sheets;
        underlay.colors[0] = Color::Hex(0xFF0000);
        underlay.colors[1] = Color::Hex(0x0000FF);
        runtime.Frame(1.0 / 60);
        // Set after the first frame, in which the components have run once; the second frame draws
        // with these values.
        sheets.OwnMaterial().SetInt("_RectCount", 2);
        sheets.OwnMaterial().SetColors("_Colors", underlay.colors);
        sheets.OwnMaterial().SetVector("_Area", {0, 1, 0, 0});
        runtime.Frame(1.0 / 60);

        EXPECT_THAT(
            special.OwnMaterial().EnabledKeywords(),
            testing::ElementsAre(testing::AnyOf("_EDITION_REGULAR", "_EDITION_POLYCHROME", "_EDITION_NEGATIVE")));
        const engine::Picture picture = runtime.view->Capture();
        // Both points lie in the right half of the picture, where the second card is: red is
        // channel 0, blue is channel 2.
        const std::uint8_t *left = picture.At(130, 54), *right = picture.At(160, 54);
        EXPECT_GT(left[0], 200);
        EXPECT_GT(right[2], 200);
    }
    engine::Log::RemoveHook(hook);
    EXPECT_THAT(errors, testing::IsEmpty());
}
