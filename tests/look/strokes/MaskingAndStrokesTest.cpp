/*
 * Checks masks, strokes, the grey overlay and custom render passes, partly in captured pictures
 * and partly in shader values without drawing. For pictures, the offscreen device and the screen
 * size come before the runtime; then a camera and discs are placed, a frame runs and the view is
 * captured. A change shows only after another frame, so each capture has a frame of its own before
 * it.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/app/Runtime.h"
#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Texture.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "look/masking/Masking.h"
#include "look/strokes/CustomRenderPass.h"
#include "look/strokes/MonochromeOverlayFeature.h"
#include "look/strokes/StrokeMesh.h"
#include "support/PictureCheck.h"

using namespace Tamsel;
using engine::Color;

namespace {

/// White discs, two of them beside each other on one page.
std::shared_ptr<engine::Sprite> Disc(int size)
{
    engine::Picture page(size * 2, size);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size * 2; ++x) {
            // The remainder starts over in the second half of the page, which gives the second
            // disc its own centre. Distances are taken from the middle of a pixel.
            const float half = float(size) / 2;
            const float distance = std::hypot(float(x % size) + 0.5f - half, float(y) + 0.5f - half);
            // The edge fades over one pixel: at a size of 300, a distance of 149.5 from the centre
            // gives 0.5 and so 127. All four channels get this value, so the colour fades together
            // with the alpha.
            std::fill_n(page.At(x, y), 4, std::uint8_t(engine::Clamp01(half - distance) * 255));
        }
    auto sprite = engine::Sprite::Whole(std::make_shared<engine::Texture>(std::move(page)));
    // The sprite is just the left disc. Its neighbour on the page must not show up, even where
    // something reads close to the edge.
    sprite->pixels = {0, 0, float(size), float(size)};
    sprite->full = {float(size), float(size)};
    return sprite;
}

}  // namespace

TEST(MaskingAndStrokes, LookAsTheyShould)
{
    const auto device = engine::GraphicsDevice::CreateOffscreen();
    ASSERT_TRUE(device);
    engine::Screen::SetSize(480, 270);
    engine::Runtime runtime;
    runtime.world.Create("camera").Add<engine::Camera>().background = Color::Hex(0xBDE7E2);
    const auto disc = Disc(300);
    const auto place = [&](float x, float y, unsigned color) -> engine::SpriteRenderer& {
        engine::SceneObject& object = runtime.world.Create("disc");
        object.SetPosition({x, y, 0});
        auto& picture = object.Add<engine::SpriteRenderer>();
        picture.sprite = disc;
        picture.color = Color::Hex(color);
        return picture;
    };

    // Above: one disc seen only inside of another, and one only outside.
    engine::Visual* masks[] = {&place(-6, 2.5f, 0x5B8DE0), &place(2, 2.5f, 0x5B8DE0)};
    // The empty entry has to be passed over.
    engine::Visual* outside[] = {&place(3.5f, 2.5f, 0xE88F42), nullptr};
    // The number ties masks and pictures together: both masks share 3, and the pictures that are
    // shown inside or outside use the same 3.
    Masking::SetAsMask(masks, 3);
    Masking::ShowInsideMask(place(-4.5f, 2.5f, 0xE88F42), 3);
    Masking::ShowOutsideMask(outside, 3);

    // Below: lines inside the edge, in units of the world and of the screen, and none.
    const std::pair<float, ThicknessSpace> strokes[] = {
        {0.3f, ThicknessSpace::World}, {2, ThicknessSpace::Pixels}, {0, ThicknessSpace::World}};
    float x = -6;
    for (const auto& [thickness, space] : strokes) {
        auto& stroke = place(x, -2.5f, 0xFFD558).Object().Add<StrokeMesh>();
        stroke.SetThickness(thickness);
        stroke.SetThicknessSpace(space);
        stroke.SetColor(Color::Hex(0x2B1D33));
        x += 4;
    }
    runtime.Frame(1.0 / 60);
    ExpectPicture(runtime.view->Capture(), "masks-and-strokes");

    auto& grey = runtime.world.Create("grey").Add<MonochromeOverlayFeature>();
    runtime.Frame(1.0 / 60);
    const engine::Picture greyPicture = runtime.view->Capture();
    // This points into greyPicture, which therefore has to stay until the check is done. The
    // background has different red and blue, 0xBD and 0xE2, so equal ones mean that the overlay
    // has made it grey.
    const std::uint8_t* corner = greyPicture.At(0, 0);
    EXPECT_EQ(corner[0], corner[2]);
    grey.SetEnabled(false);
    runtime.Frame(1.0 / 60);
    const engine::Picture colourful = runtime.view->Capture();
    EXPECT_NE(colourful.At(0, 0)[0], colourful.At(0, 0)[2]);
}

namespace {

/// Fills the view with one colour.
struct Flood final : CustomRenderPass<CustomRenderPassSettings> {
    void Execute(engine::Renderer& renderer, const engine::Camera& camera) override
    {
        const engine::Rect view = camera.ViewRect();
        const std::span<engine::Vertex> corners = renderer.AddQuads({}, 1);
        // The corners go around the edge of the view; in a crossed order the quad would not fill
        // it.
        const engine::Vector2 places[] = {view.Min(), {view.x, view.YMax()}, view.Max(), {view.XMax(), view.y}};
        for (int i = 0; i < 4; ++i)
            corners[i] = {places[i], {}, engine::PackColor(Color::Hex(0x00FF00))};
    }
};

}  // namespace

TEST(CustomRenderPass, DrawsBelowOrAboveWhatTheCameraShows)
{
    const auto device = engine::GraphicsDevice::CreateOffscreen();
    ASSERT_TRUE(device);
    engine::Screen::SetSize(64, 36);
    engine::Runtime runtime;
    runtime.world.Create("camera").Add<engine::Camera>().background = Color::Hex(0x0000FF);
    // The red disc fills the middle and leaves the corner to the blue background, so one pixel of
    // each is enough to tell what lies above what.
    auto& disc = runtime.world.Create("disc").Add<engine::SpriteRenderer>();
    disc.sprite = Disc(600);
    disc.color = Color::Hex(0xFF0000);
    disc.sortingLayer = -5;

    const auto colours = [&] {
        runtime.Frame(1.0 / 60);
        const engine::Picture picture = runtime.view->Capture();
        const auto name = [&](int x, int y) {
            const std::uint8_t* pixel = picture.At(x, y);
            // The first strong channel names the pixel; one with neither strong red nor strong
            // green counts as blue.
            return pixel[0] > 200 ? 'r' : pixel[1] > 200 ? 'g' : 'b';
        };
        return std::string{name(0, 0), name(32, 18)};  // at the edge and in the middle
    };
    EXPECT_EQ(colours(), "br");
    CustomRenderFeature<Flood, CustomRenderPassSettings> flood("flood");
    flood.Create(*runtime.view);
    // Without another setting the pass draws above the background but below the disc, even though
    // that is on layer -5.
    EXPECT_EQ(colours(), "gr");
    // A changed moment counts from the next frame on, without another Create. The pass now covers
    // the disc as well.
    flood.Settings.RenderPassEvent = engine::ViewPass::Moment::AfterLast;
    EXPECT_EQ(colours(), "gg");
    flood.Remove();
    EXPECT_EQ(colours(), "br");

    CustomRenderPassSettings settings;
    // Combined flags keep no order, so the order of the tags is the one that LightModeShaderTags
    // gives them.
    settings.LightMode = CustomRenderPassSettings::DepthOnly | CustomRenderPassSettings::DepthNormals;
    EXPECT_EQ(settings.LightModeShaderTags(), (std::vector<std::string>{"DepthNormals", "DepthOnly"}));
}

TEST(MaskingAndStrokes, LeaveAloneWhatTheyWereNotTold)
{
    engine::Runtime runtime{{.draws = false}};
    auto& picture = runtime.world.Create("picture").Add<engine::SpriteRenderer>();
    Masking::ShowInsideMask(picture, 2);
    // This changes the comparison and leaves the number 2 from before. DisableMasking keeps the
    // number too and sets only the comparison, to 8.
    Masking::EnableMasking(picture, Masking::StencilComparison::Less);
    EXPECT_EQ(picture.OwnMaterial().GetInt(Masking::Stencil), 2);
    Masking::DisableMasking(picture);
    EXPECT_EQ(picture.OwnMaterial().GetInt(Masking::Stencil), 2);
    EXPECT_EQ(picture.OwnMaterial().GetInt(Masking::StencilComp), 8);

    auto& stroke = picture.Object().Add<StrokeMesh>();
    // A negative thickness becomes 0, and it reaches the properties at once, without a frame.
    stroke.SetThickness(-2);
    EXPECT_EQ(picture.properties.GetFloat(StrokeMesh::propThickness), 0);
}
