#include <fmt/core.h>
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/Material.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/RenderTarget.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Shapes.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "support/PictureCheck.h"

namespace engine {
namespace {

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};

/// A picture of 100 by 100, seen so that a unit is a pixel and the origin is the lower left corner.
class Drawing : public testing::Test {
protected:
    void SetUp() override { ASSERT_TRUE(device_); }

    void Begin(Color clear = Color::Black())
    {
        renderer.Begin(target, clear);
        renderer.SetView(Matrix4::Ortho(0, 100, 0, 100, -1, 1));
    }
    /// A plain rectangle without soft edges.
    void Box(DrawState state, Rect area, Color color)
    {
        DrawTexture(renderer, state, *white, {}, area, {0, 0, 1, 1}, color);
    }
    std::string At(int x, int y) const
    {
        const Picture picture = target.Read();
        const std::uint8_t* p = picture.At(x, 99 - y);
        return fmt::format("{:02x}{:02x}{:02x}", p[0], p[1], p[2]);
    }

private:
    std::unique_ptr<GraphicsDevice> device_ = GraphicsDevice::CreateOffscreen();

protected:
    std::shared_ptr<Texture> white = std::make_shared<Texture>(Picture(1, 1, Color::White()));
    RenderTarget target{100, 100};
    Renderer renderer;
};

TEST_F(Drawing, SortsByLayerThenOrderThenDepthThenCall)
{
    struct Case {
        const char* why;
        DrawState below, above;
    };
    const Case cases[] = {
        {"layer", {.layer = -1, .order = 5}, {.layer = 0, .order = -5}},
        {"order", {.order = -3, .z = -100}, {.order = 2, .z = 100}},
        {"depth", {.z = 100}, {.z = -0.5f}},
        {"call", {}, {}},
    };
    for (const Case& c : cases) {
        for (const bool belowFirst : {true, false}) {
            if (!belowFirst && std::string(c.why) == "call")
                continue;
            SCOPED_TRACE(c.why);
            Begin();
            if (belowFirst)
                Box(c.below, {10, 10, 50, 50}, kRed);
            Box(c.above, {30, 30, 50, 50}, kGreen);
            if (!belowFirst)
                Box(c.below, {10, 10, 50, 50}, kRed);
            renderer.End();
            EXPECT_EQ(At(20, 20), "ff0000");
            EXPECT_EQ(At(40, 40), "00ff00");
        }
    }
}

TEST_F(Drawing, JoinsWhatLooksAlikeWithoutChangingThePicture)
{
    const auto other = std::make_shared<Texture>(Picture(1, 1, Color::White()));
    Begin();
    // Cards side by side, each with a sign of another texture on it.
    for (int i = 0; i < 8; ++i) {
        const float x = float(i) * 12;
        Box({}, {x, 0, 11, 20}, kRed);
        DrawTexture(renderer, {}, *other, {}, {x + 2, 5, 5, 5}, {0, 0, 1, 1}, kGreen);
    }
    // One that lies over a sign must not join the cards below.
    Box({}, {0, 0, 5, 20}, kBlue);
    renderer.End();
    EXPECT_EQ(renderer.LastFrame().calls, 3);
    EXPECT_EQ(At(3, 7), "0000ff");
    EXPECT_EQ(At(15, 7), "00ff00");
    EXPECT_EQ(At(12, 2), "ff0000");
}

TEST_F(Drawing, BlendsPremultipliedColors)
{
    Begin(kBlue);
    Box({}, {0, 0, 100, 100}, kRed.WithAlpha(0.5f));
    renderer.End();
    EXPECT_EQ(At(50, 50), "80007f");
}

TEST_F(Drawing, MasksCutWhateverTheOrder)
{
    Begin();
    const int outer = renderer.BeginMask();
    Box({}, {0, 0, 50, 100}, Color::White());
    renderer.EndMask();
    const int inner = renderer.BeginMask(outer);
    Box({}, {0, 0, 100, 50}, Color::White());
    Box({}, {0, 60, 100, 10}, Color::White().WithAlpha(0.4f));  // too thin to count
    renderer.EndMask();
    Box({.order = 1, .mask = inner}, {0, 0, 100, 100}, kRed);
    Box({.order = 0, .mask = outer}, {0, 0, 100, 100}, kGreen);
    Box({.order = 2, .mask = outer}, {0, 0, 10, 10}, kBlue);
    Box({.order = 3}, {90, 90, 10, 10}, kBlue);
    renderer.End();
    EXPECT_EQ(At(25, 25), "ff0000");
    EXPECT_EQ(At(25, 65), "00ff00");
    EXPECT_EQ(At(75, 25), "000000");
    EXPECT_EQ(At(5, 5), "0000ff");
    EXPECT_EQ(At(95, 95), "0000ff");
}

TEST_F(Drawing, MaterialsCanWriteAndAskTheStencil)
{
    Material writes, inside, outside;
    writes.SetInt("_Stencil", 1);
    writes.SetInt("_StencilComp", 8);
    writes.SetInt("_StencilOp", 2);
    inside.SetInt("_Stencil", 1);
    inside.SetInt("_StencilComp", 3);
    outside.SetInt("_Stencil", 1);
    outside.SetInt("_StencilComp", 6);
    Begin();
    Box({.material = &writes}, {20, 20, 60, 60}, kBlue);
    Box({.order = 1, .material = &inside}, {0, 0, 50, 100}, kRed);
    Box({.order = 1, .material = &outside}, {50, 0, 50, 100}, kGreen);
    renderer.End();
    EXPECT_EQ(At(30, 50), "ff0000");
    EXPECT_EQ(At(10, 50), "000000");
    EXPECT_EQ(At(70, 50), "0000ff");
    EXPECT_EQ(At(90, 50), "00ff00");
}

TEST_F(Drawing, DimmingOneOfManyKeepsThemInOneCall)
{
    Material plain, dimmed;
    dimmed.SetFloat("_Dimmed", 1);
    dimmed.SetColor("_DimmedFill", kBlue);
    PropertyBlock lit;
    lit.SetFloat("_Dimmed", 0);
    Begin();
    Box({.material = &plain}, {0, 0, 30, 100}, kRed);
    Box({.material = &dimmed}, {30, 0, 30, 100}, kRed);
    Box({.material = &dimmed, .block = &lit}, {60, 0, 30, 100}, kRed);
    renderer.End();
    EXPECT_EQ(renderer.LastFrame().calls, 1);
    EXPECT_EQ(At(15, 50), "ff0000");
    EXPECT_EQ(At(45, 50), "61009e");
    EXPECT_EQ(At(75, 50), "ff0000");
}

TEST_F(Drawing, ShadersReadValuesOfBlockMaterialAndGlobalInThisOrder)
{
    const Shader& shader = Shader::Define("test", R"(
        uniform vec4 _Fill;
        uniform vec4 _Colors[3];
        uniform int _BRIGHT;
        void main() { result = _BRIGHT == 1 ? _Colors[2] : _Fill; })");
    Material material(shader), bare(shader), bright(shader);
    const Color colors[] = {kRed, kRed, Color::White()};
    GlobalShaderValues().SetColor("_Fill", kGreen);
    material.SetColor("_Fill", kRed);
    bright.SetColors("_Colors", colors);
    bright.EnableKeyword("_BRIGHT");
    PropertyBlock block;
    block.SetColor("_Fill", kBlue);
    Begin();
    Box({.material = &bare}, {0, 0, 25, 100}, Color::White());
    Box({.material = &material}, {25, 0, 25, 100}, Color::White());
    Box({.material = &material, .block = &block}, {50, 0, 25, 100}, Color::White());
    Box({.material = &bright}, {75, 0, 25, 100}, Color::White());
    renderer.End();
    GlobalShaderValues().Clear();
    EXPECT_EQ(At(10, 50), "00ff00");
    EXPECT_EQ(At(35, 50), "ff0000");
    EXPECT_EQ(At(60, 50), "0000ff");
    EXPECT_EQ(At(85, 50), "ffffff");
}

TEST_F(Drawing, PalettesGiveSpritesTheirColors)
{
    const auto palettes =
        std::make_shared<Texture>(4, 2, TextureOptions{.filter = TextureFilter::Nearest, .layers = 2});
    palettes->SetPixel(3, 0, kRed, 1);
    palettes->SetPixel(3, 1, kGreen, 1);
    GlobalShaderValues().SetTexture("_paletteTexArray", palettes);
    GlobalShaderValues().SetInt("_offsetStyleIndex", 1);
    Material dark(Shader::Palette());
    dark.SetInt("_forceIndex", 3);
    Material light = dark;
    light.SetFloat("_lightValue", 0.6f);
    Begin();
    Box({.material = &dark}, {0, 0, 50, 100}, Color::White());
    Box({.material = &light}, {50, 0, 50, 100}, Color::White());
    renderer.End();
    GlobalShaderValues().Clear();
    EXPECT_EQ(At(25, 50), "ff0000");
    EXPECT_EQ(At(75, 50), "00ff00");
}

TEST_F(Drawing, SmallPicturesKeepTheirAverageColor)
{
    Picture stripes(400, 400, Color::Black());
    for (int y = 0; y < 400; ++y)
        for (int x = 0; x < 400; x += 4)
            stripes.At(x, y)[0] = stripes.At(x + 1, y)[0] = 255;
    const auto texture = std::make_shared<Texture>(std::move(stripes), TextureOptions{.mipmaps = true});
    Begin();
    DrawTexture(renderer, {}, *texture, {}, {0, 0, 100, 100}, {0, 0, 1, 1}, Color::White());
    renderer.End();
    const Picture picture = target.Read();
    for (const int x : {20, 33, 71})
        EXPECT_NEAR(picture.At(x, 50)[0], 128, 24);
}

TEST_F(Drawing, FinalPassRunsOverTheWholePicture)
{
    renderer.SetFinalPass(std::make_shared<Material>(Shader::Monochrome()));
    Begin();
    Box({}, {0, 0, 100, 30}, kRed);
    renderer.End();
    EXPECT_EQ(At(50, 10), "4c4c4c");
    EXPECT_EQ(At(50, 90), "000000");
}

TEST_F(Drawing, ViewsLieAboveThoseBeforeAndStayInTheirPart)
{
    Begin();
    Box({.layer = 50}, {0, 0, 100, 100}, kRed);
    renderer.SetView(Matrix4::Ortho(0, 1, 0, 1, -1, 1), {0, 0.5f, 0.5f, 0.5f});
    Box({}, {-1, -1, 5, 5}, kGreen);
    renderer.End();
    EXPECT_EQ(At(25, 75), "00ff00");
    EXPECT_EQ(At(25, 25), "ff0000");
    EXPECT_EQ(At(75, 75), "ff0000");
}

/// Four colours in the corners of a page with a strange neighbour.
std::shared_ptr<Sprite> Trimmed()
{
    Picture page(32, 32, {1, 0, 1, 1});
    for (int y = 8; y < 24; ++y)
        for (int x = 8; x < 24; ++x) {
            const Color c = y < 16 ? (x < 16 ? kRed : kGreen) : (x < 16 ? kBlue : Color::White());
            for (int k = 0; k < 4; ++k)
                page.At(x, y)[k] = std::uint8_t((&c.r)[k] * 255);
        }
    auto sprite = std::make_shared<Sprite>();
    sprite->page = std::make_shared<Texture>(std::move(page), TextureOptions{.filter = TextureFilter::Nearest});
    sprite->pixels = {8, 8, 16, 16};
    sprite->trim = {0, 4};
    sprite->full = {20, 20};
    sprite->pivot = {0, 0};
    return sprite;
}

TEST_F(Drawing, SpritesStandWhereTheirWholeDrawingWould)
{
    const auto sprite = Trimmed();
    Begin();
    DrawSprite(renderer, {}, *sprite, Matrix4::Place({10, 10}, {}, {2, 2, 1}), Color::White());
    DrawStretched(renderer, {}, *sprite, {}, {60, 10, 40, 40}, Color::White());
    renderer.End();
    for (const int left : {10, 60}) {
        EXPECT_EQ(At(left + 1, 40), "ff0000");
        EXPECT_EQ(At(left + 30, 40), "00ff00");
        EXPECT_EQ(At(left + 1, 11), "0000ff");
        EXPECT_EQ(At(left + 30, 11), "ffffff");
        EXPECT_EQ(At(left + 33, 11), "000000");
        EXPECT_EQ(At(left + 1, 43), "000000");
    }
}

TEST_F(Drawing, SlicedTiledAndFilledPicturesKeepToTheirDrawing)
{
    const auto sprite = Trimmed();
    sprite->border = {4, 4, 4, 4};
    Begin();
    DrawSliced(renderer, {}, *sprite, {}, {0, 0, 50, 50}, Color::White());
    DrawTiled(renderer, {}, *sprite, {}, {0, 50, 50, 50}, Color::White());
    DrawFilled(renderer, {}, *sprite, {}, {50, 0, 50, 50}, Color::White(), {FillMethod::Radial360, 0.25f});
    DrawFilled(renderer, {}, *sprite, {}, {50, 50, 50, 50}, Color::White(), {FillMethod::Horizontal, 0.3f, 1});
    renderer.End();
    ExpectPicture(target.Read(), "sliced-tiled-filled");
}

TEST_F(Drawing, LinesAndAreasHaveSmoothEdges)
{
    const Matrix4 place = Matrix4::Place({}, {}, {2, 2, 1});
    const Vector2 zigzag[] = {{5, 5}, {20, 15}, {8, 18}, {8, 18}, {25, 25}};
    const Vector2 star[] = {{35, 5},  {37, 11}, {45, 11}, {39, 15}, {41, 22},
                            {35, 18}, {29, 22}, {31, 15}, {25, 11}, {33, 11}};
    const LinePoint tail[] = {{{5, 45}, kRed, 6}, {{15, 40}, kGreen, 3}, {{25, 45}, kBlue.WithAlpha(0), 0}};
    Begin(Color::White());
    DrawPolyline(renderer, {}, place, zigzag, 4, Color::Black().WithAlpha(0.5f));
    DrawPolygon(renderer, {}, place, star, kRed);
    DrawPolyline(renderer, {}, place, tail);
    DrawRectangle(renderer, {}, place, {30, 28, 16, 8}, kBlue, 3);
    DrawRing(renderer, {}, place, {35, 43}, 4, 1, Color::Black());
    DrawDisc(renderer, {}, place, {44, 43}, 3, kGreen);
    renderer.End();
    ExpectPicture(target.Read(), "shapes");
}

TEST_F(Drawing, LeavesOutWhatIsStillBeingRead)
{
    const std::string file = testing::TempDir() + "background.png";
    ASSERT_TRUE(Picture(1000, 1000, kGreen).WritePng(file));
    const auto draw = [&](const Texture& texture) {
        Begin();
        Box({}, {0, 0, 50, 100}, kRed);
        DrawTexture(renderer, {}, texture, {}, {50, 0, 50, 100}, {0, 0, 1, 1}, Color::White());
        renderer.End();
        return renderer.LastFrame().missing;
    };
    // A picture that has to show everything waits.
    EXPECT_EQ(draw(*Texture::FromFile(file)), 0);
    EXPECT_EQ(At(75, 50), "00ff00");

    Texture::ReadInBackground(true);
    const auto texture = Texture::FromFile(file);
    int frames = 0;
    for (; draw(*texture) > 0; ++frames) {
        ASSERT_EQ(At(25, 50) + At(75, 50), "ff0000000000");
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    Texture::ReadInBackground(false);
    EXPECT_GE(frames, 3) << "it is handed to the driver in parts";
    EXPECT_EQ(At(25, 50) + At(75, 50), "ff000000ff00");
}

TEST(DrawingWithoutDevice, KeepsTexturesAndDrawsNothing)
{
    const auto texture = std::make_shared<Texture>(2, 2, TextureOptions{.keepPixels = true});
    texture->SetPixel(1, 1, kGreen);
    Renderer renderer;
    RenderTarget target(10, 10);
    renderer.Begin(target, kRed);
    renderer.SetView({});
    DrawTexture(renderer, {}, *texture, {}, {0, 0, 1, 1}, {0, 0, 1, 1}, kRed);
    DrawDisc(renderer, {}, {}, {}, 1, kRed);
    renderer.End();
    EXPECT_EQ(renderer.LastFrame().items, 2);

    // A device that comes later gets what was written before.
    const auto device = GraphicsDevice::CreateOffscreen();
    Renderer real;
    real.Begin(target, kRed);
    real.SetView({});
    DrawTexture(real, {}, *texture, {}, {-1, -1, 2, 2}, {0.8f, 0.8f, 0, 0}, Color::White());
    real.End();
    EXPECT_EQ(target.Read().At(5, 5)[1], 255);
}

TEST(Textures, AreWrittenInPartsAndReadBack)
{
    for (const bool withDevice : {false, true}) {
        const auto device = withDevice ? GraphicsDevice::CreateOffscreen() : nullptr;
        Texture texture(4, 4, {.layers = 2});
        texture.Handle();
        const std::uint8_t bytes[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16};
        texture.Write(3, 3, 2, 2, bytes, 1);
        texture.Write(-1, -1, 2, 2, bytes, 1);
        EXPECT_EQ(texture.Read(1).At(3, 3)[0], 1);
        EXPECT_EQ(texture.Read(1).At(0, 0)[0], 13);
        EXPECT_EQ(texture.Read(0).At(3, 3)[0], 0);
        EXPECT_FALSE(texture.WriteLayer(0, Texture(3, 4)));
    }
}

TEST(Pictures, BrokenFilesAreEmpty)
{
    const std::uint8_t bytes[] = {0x89, 'P', 'N', 'G', 0, 0};
    EXPECT_TRUE(Picture::DecodePng(bytes, sizeof bytes, "broken").Empty());
    EXPECT_TRUE(Picture::ReadPng("nowhere.png").Empty());
}

TEST(Materials, CopiesAreIndependent)
{
    Material one(Shader::Palette());
    one.SetFloat("_lightValue", 1);
    one.SetFloat("_Unknown", 5);
    Material two = one;
    two.SetFloat("_lightValue", 2);
    EXPECT_EQ(one.GetFloat("_lightValue"), 1);

    Material matching(Shader::Palette());
    matching.CopyMatchingPropertiesFrom(two);
    EXPECT_EQ(matching.GetFloat("_lightValue"), 2);
    EXPECT_FALSE(matching.Has("_Unknown"));
}

}  // namespace
}  // namespace engine
