/*
 * Renders one frame of a screen that mixes world sprites, a dashed line and a camera canvas with
 * text, a button and a masked list, and compares it with a stored picture. Disc paints the sprites
 * in memory and Place puts interface objects at fixed areas of their parent. The order matters:
 * the device comes before anything that draws, and the frame runs before the capture.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/app/Runtime.h"
#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Texture.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/ScrollView.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/RectTransform.h"
#include "engine/text/Font.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/Screen.h"
#include "engine/view/SpriteRenderer.h"
#include "support/PictureCheck.h"

using namespace engine;

namespace {

std::shared_ptr<const Sprite> Disc(int size, Color color)
{
    Picture picture(size, size);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            // How much of the pixel the disc covers, from the radius less the distance of the
            // pixel's centre. With size 130 the radius is 65: a centre 64.3 away gives 0.7, one
            // beyond 65 gives 0.
            const float edge = Clamp01(
                float(size) / 2 - std::hypot(float(x) + 0.5f - float(size) / 2, float(y) + 0.5f - float(size) / 2));
            const Color c = color.WithAlpha(edge);
            std::uint8_t* p = picture.At(x, y);
            // The colour is multiplied by the coverage as well, so the rim is stored with
            // premultiplied alpha.
            p[0] = std::uint8_t(c.r * edge * 255), p[1] = std::uint8_t(c.g * edge * 255);
            p[2] = std::uint8_t(c.b * edge * 255), p[3] = std::uint8_t(edge * 255);
        }
    return Sprite::Whole(std::make_shared<Texture>(std::move(picture)));
}

// With both anchors and the pivot at {0, 0}, the anchored position is simply the area's minimum
// corner and the size delta its full size.
SceneObject& Place(SceneObject& parent, const char* name, Rect area)
{
    SceneObject& object = parent.AddChild(name);
    RectTransform& rect = object.MakeRect();
    rect.SetAnchors({0, 0});
    rect.SetPivot({0, 0});
    rect.SetAnchoredPosition(area.Min());
    rect.SetSizeDelta(area.Size());
    return object;
}

}  // namespace

// Everything that a screen is made of at once: what goes wrong between the parts shows here.
TEST(SampleScreen, LooksAsItShould)
{
    const auto device = GraphicsDevice::CreateOffscreen();
    ASSERT_TRUE(device);
    Screen::SetSize(960, 540);
    Runtime runtime;
    runtime.world.Create("camera").Add<Camera>().background = Color::Hex(0xBDE7E2);
    const auto font = Font::Load("assets/fonts/Grandstander-ExtraBold.ttf");
    ASSERT_TRUE(font);

    // In the world: balls in a row, each in front of the one before, and a dashed line.
    for (int i = 0; i < 5; ++i) {
        SceneObject& ball = runtime.world.Create("ball");
        // All balls share one sorting order, so only the falling z decides which covers which.
        ball.SetPosition({-4 + float(i) * 0.8f, -2, float(-i)});
        SpriteRenderer& sprite = ball.Add<SpriteRenderer>();
        sprite.sprite = Disc(130, i % 2 ? Color::Hex(0xE88F42) : Color::Hex(0x5B8DE0));
        sprite.sortingOrder = 1;
    }
    LineRenderer& line = runtime.world.Create("line").Add<LineRenderer>();
    // Dash and gap repeat every 0.48, so the 9.8 units hold about 20 of them.
    line.points = {{-4.9f, 3.4f}, {4.9f, 3.4f}};
    line.dash = 0.27f;
    line.gap = 0.21f;
    line.width = 0.08f;

    SceneObject& canvas = runtime.world.Create("canvas");
    canvas.Add<Canvas>().space = Canvas::Space::Camera;
    // Above the 1 of the balls, so the interface covers them.
    canvas.Get<Canvas>()->sortingOrder = 2;
    canvas.Get<Canvas>()->Fit();

    // Areas are in canvas units, not pixels: this one reaches up to 820 + 200 = 1020 on a screen
    // 540 high.
    SceneObject& title = Place(canvas, "title", {60, 820, 1000, 200});
    Text& text = title.Add<Text>("Scrumble <color=#E0568A>160</color>");
    text.style = {.font = font, .size = 160, .align = TextAlign::Left};
    text.outline = 10;
    text.outlineColor = Color::Hex(0x2B1D33);
    SceneObject& small = Place(canvas, "small", {60, 720, 900, 60});
    small.Add<Text>("Two equal dogs that touch merge into one bigger dog.").style = {
        .font = font, .size = 30, .align = TextAlign::Left};
    small.Get<Text>()->color = Color::Hex(0x2B1D33);

    SceneObject& button = Place(canvas, "play", {1200, 120, 400, 140});
    button.Add<Image>().cornerRadius = 40;
    button.Get<Image>()->color = Color::Hex(0x79CF8C);
    button.Add<Button>();
    SceneObject& label = button.AddChild("label");
    label.Add<Text>("Play").style = {.font = font, .size = 92};
    label.Rect()->Stretch();

    // A list that is cut by its window, inside a group at half strength.
    SceneObject& window = Place(canvas, "window", {1200, 340, 500, 400});
    window.Add<Image>().cornerRadius = 30;
    window.Add<Mask>().showPicture = true;
    window.Add<CanvasGroup>().alpha = 0.8f;
    ScrollView& view = window.Add<ScrollView>();
    SceneObject& list = window.AddChild("list");
    // Spans the window's top edge. A size delta of 0 then means the window's full width, and the
    // list hangs down 900 from there.
    list.MakeRect().SetAnchors({0, 1}, {1, 1});
    list.Rect()->SetPivot({0.5f, 1});
    list.Rect()->SetSizeDelta({0, 900});
    for (int i = 0; i < 9; ++i) {
        // Row 0 lies at 800 to 890, just below the top of the list, and row 8 at 0 to 90.
        SceneObject& row = Place(list, "row", {20, 800 - float(i) * 100, 460, 90});
        row.Add<Image>().color = i % 2 ? Color::Hex(0xFFA6C1) : Color::Hex(0xFFD558);
        SceneObject& number = row.AddChild("number");
        number.Add<Text>("Row " + std::to_string(i)).style = {.font = font, .size = 50};
        number.Rect()->Stretch();
        number.Get<Text>()->color = Color::Black();
    }
    view.content = &list;
    // A list of 900 in a window of 400 leaves 500 to scroll. At 0.7 both edges of the window cut
    // through a row, so the picture shows the mask at work.
    view.SetNormalizedPosition({0, 0.7f});

    runtime.Frame(1.0 / 60);
    ExpectPicture(runtime.view->Capture(), "SampleScreen");
    // The size is shared state that outlives the test, so it is set back for those that follow.
    Screen::SetSize(1920, 1080);
}
