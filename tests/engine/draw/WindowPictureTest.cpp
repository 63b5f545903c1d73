#include <GLES3/gl3.h>
#include <gtest/gtest.h>

#include "engine/app/Window.h"
#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/RenderTarget.h"
#include "engine/draw/Texture.h"

namespace engine {
namespace {

TEST(DrawingInWindow, StandsUprightBetweenBars)
{
    const auto window = Window::Open("test", 200, 100);
    ASSERT_TRUE(window);
    const auto device = GraphicsDevice::CreateForWindow();
    ASSERT_TRUE(device);
    RenderTarget target(50, 50);
    Renderer renderer;
    renderer.Begin(target, {0, 0, 1, 1});
    renderer.SetView({});
    DrawTexture(renderer, {}, *std::make_shared<Texture>(Picture(1, 1, Color::White())), {}, {-1, 0, 2, 1},
                {0, 0, 1, 1}, {1, 0, 0, 1});
    renderer.End();
    device->Present(target, 200, 100);

    const auto at = [](int x, int y) {
        std::uint8_t p[4];
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, p);
        return Color{float(p[0]) / 255, float(p[1]) / 255, float(p[2]) / 255, 1};
    };
    EXPECT_EQ(at(100, 80), (Color{1, 0, 0, 1}));
    EXPECT_EQ(at(100, 20), (Color{0, 0, 1, 1}));
    EXPECT_EQ(at(20, 80), Color::Black());
}

}  // namespace
}  // namespace engine
