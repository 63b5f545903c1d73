/*
 * Checks how marked-up text becomes plain text, lines, sizes and cursor places, and finally how it
 * looks when drawn. Most tests set a text on a TextLayout with the fixture's style and ask the
 * layout for the outcome; some measure without a layout. Widths are mostly derived from measured
 * words, not written down, so that they follow the font. The last test renders into an offscreen
 * target and compares the picture with a stored one.
 */
#include <gtest/gtest.h>

#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/RenderTarget.h"
#include "engine/text/Font.h"
#include "engine/text/TextLayout.h"
#include "support/PictureCheck.h"

namespace engine {
namespace {

class Texts : public testing::Test {
protected:
    // A fatal failure here keeps the test body from running with a null font.
    void SetUp() override { ASSERT_TRUE(font); }

    // Puts a bar wherever the pen height changes from one byte to the next. A space at a break
    // stays with the line before, hence "dogs for 10 |bones".
    std::string Lines(std::string_view text, float width)
    {
        TextLayout layout;
        layout.Set(text, style, {0, 0, width, 1000});
        std::string lines;
        float y = -1;
        for (int i = 0; i < int(layout.PlainText().size()); ++i) {
            if (const float at = layout.PenAt(i).y; at != y && i > 0)
                lines += '|';
            y = layout.PenAt(i).y;
            lines += layout.PlainText()[std::size_t(i)];
        }
        return lines;
    }

    // Must stand before the style, whose initializer copies it: members are initialized in the
    // order of their declaration.
    std::shared_ptr<Font> font = Font::Load("assets/fonts/Grandstander-ExtraBold.ttf");
    TextStyle style{.font = font, .size = 30};
};

TEST_F(Texts, UnderstandTheirTagsAndShowAllOthers)
{
    // Known tags vanish and <br> becomes a line break. What can't be understood stays as typed:
    // unknown names, a bad colour, a negative size, a tag without its end. Closing tags of known
    // names vanish even if nothing was opened.
    const struct {
        const char *text, *plain;
    } cases[] = {
        {"<color=#FF0000>Red</color> and <color=blue>blue</color>", "Red and blue"},
        {"<b>bold</b> <i>slanted</i> <nobr>10 $</nobr> <size=50%>small</size>", "bold slanted 10 $ small"},
        {"a<br>b", "a\nb"},
        {"1 < 2 > 0 <unknown> </div> <color=nocolor>x <size=-3>",
         "1 < 2 > 0 <unknown> </div> <color=nocolor>x <size=-3>"},
        {"</color></size></nobr>{0} } {", "{0} } {"},
        {"<color=#12345", "<color=#12345"},
        {"<", "<"},
        {"\xC3(", "\xEF\xBF\xBD("},
        {"", ""},
    };
    for (const auto& [text, plain] : cases) {
        TextLayout layout;
        layout.Set(text, style, {0, 0, 500, 100});
        EXPECT_EQ(layout.PlainText(), plain);
    }
    style.richText = false;
    TextLayout layout;
    layout.Set("<b>typed</b>", style, {0, 0, 500, 100});
    EXPECT_EQ(layout.PlainText(), "<b>typed</b>");
}

TEST_F(Texts, BreakOnlyWhereTheyMay)
{
    // Two percent of slack keeps rounding from breaking the line early, while "bones" still
    // doesn't fit.
    const float width = TextLayout::Measure("dogs for 10", style).x * 1.02f;
    EXPECT_EQ(Lines("dogs for 10 bones", width), "dogs for 10 |bones");
    // A no-break space ties "10" to "bones", so both move down together.
    EXPECT_EQ(Lines("dogs for 10\u00A0bones", width), "dogs for |10\u00A0bones");
    EXPECT_EQ(Lines("dogs for <nobr>10 bones</nobr>", width), "dogs for |10 bones");
    EXPECT_EQ(Lines("dogs f<color=red>or 10</color> bones", width), "dogs for 10 |bones");
    // A word wider than the box is split between letters: eight fit, four are left.
    EXPECT_EQ(Lines("woofwoofwoof", TextLayout::Measure("woofwoof", style).x), "woofwoof|woof");
    style.wrap = false;
    EXPECT_EQ(Lines("dogs for 10 bones", width), "dogs for 10 bones");
}

TEST_F(Texts, ShrinkUntilTheyFitTheirBox)
{
    TextLayout layout;
    style.smallestSize = 10;
    layout.Set("Labrador", style, {0, 0, 80, 40});
    EXPECT_LT(layout.FontSize(), 30);
    EXPECT_GT(layout.FontSize(), 10);
    EXPECT_EQ(layout.LineCount(), 1);
    EXPECT_LE(layout.Size().x, 81);
    // The same layout starts again from the 30 of the style, not from the size it shrank to
    // before.
    layout.Set("Ace", style, {0, 0, 80, 40});
    EXPECT_EQ(layout.FontSize(), 30);
    // Shrinking stops at the smallest size even though the text still doesn't fit.
    layout.Set("Far too long for any box of this size, whatever one does", style, {0, 0, 20, 20});
    EXPECT_NEAR(layout.FontSize(), 10, 0.3f);
}

TEST_F(Texts, MeasureWhatTheyTakeWhenShown)
{
    const Vector2 one = TextLayout::Measure("Ace", style), two = TextLayout::Measure("Ace\nAce", style);
    EXPECT_EQ(one.x, two.x);
    // The line height is given per unit of font size, so one more line adds it 30 times.
    EXPECT_NEAR(two.y - one.y, font->LineHeight() * 30, 0.01f);
    EXPECT_GT(TextLayout::Measure("Ace", style, 10).y, one.y);
    // One letter at its normal width and one at twice that make three widths.
    EXPECT_NEAR(TextLayout::Measure("A<size=200%>A</size>", style).x, TextLayout::Measure("A", style).x * 3, 0.01f);
}

TEST_F(Texts, TakeMissingLettersFromFallbacks)
{
    const auto nunito = Font::Load("assets/fonts/Nunito-ExtraBold.ttf");
    ASSERT_TRUE(nunito);
    // Without these two conditions the fallback would have nothing to do and the test would prove
    // nothing.
    ASSERT_FALSE(font->Has(U'Ж'));
    ASSERT_TRUE(nunito->Has(U'Ж'));
    TextLayout layout;
    layout.Set("AЖ", style, {0, 0, 500, 50});
    const float without = layout.Size().x;
    font->SetFallbacks({nunito});
    // The text has to be set again: the layout takes up the new fallback when it shapes the text.
    layout.Set("AЖ", style, {0, 0, 500, 50});
    EXPECT_NE(layout.Size().x, without);
    EXPECT_EQ(font->Shape("AЖ").glyphs.back().font, nunito.get());
}

TEST_F(Texts, FindThePlaceOfTheCursor)
{
    TextLayout layout;
    style.align = TextAlign::Left;
    layout.Set("One\nTwo", style, {0, 0, 500, 100});
    // Byte 3 is the end of the first line, 4 the start of the second and 7 the place after the
    // last letter. The nudge takes the point off the exact border between two letters.
    for (const int byte : {0, 2, 3, 4, 6, 7})
        EXPECT_EQ(layout.ByteAt(layout.PenAt(byte) + Vector2{0.1f, 10}), byte);
}

TEST_F(Texts, AreSharpAtEverySize)
{
    const auto device = GraphicsDevice::CreateOffscreen();
    ASSERT_TRUE(device);
    RenderTarget target(640, 400);
    Renderer renderer;
    renderer.Begin(target, Color::Hex(0x7FB069));
    // The view is as large as the target, so one unit is one pixel and the sizes below are pixel
    // sizes.
    renderer.SetView(Matrix4::Ortho(0, 640, 0, 400, -1, 1));
    TextLayout large, small, tiny;
    style.size = 160;
    large.Set("Bark!", style, {0, 200, 640, 200});
    large.Draw(renderer, {}, {}, {.color = Color::Hex(0xFFF4DC), .outline = 12, .outlineColor = Color::Hex(0x33203B)});
    style.size = 30;
    style.wrap = true;
    small.Set("Merge two <color=#FFC845>Labradors</color> for\n<size=150%>68</size> points & 9.5 bones", style,
              {0, 70, 640, 130});
    small.Draw(renderer, {}, {}, {.color = Color::White(), .outline = 4, .outlineColor = Color::Hex(0x33203B)});
    style.size = 18;
    tiny.Set("The quick brown fox jumps over the lazy dog.", style, {0, 10, 640, 50});
    tiny.Draw(renderer, {}, {}, {.color = Color::Hex(0x33203B)});
    renderer.End();
    ExpectPicture(target.Read(), "text");
}

}  // namespace
}  // namespace engine
