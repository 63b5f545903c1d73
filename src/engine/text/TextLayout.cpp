/*
 * Turns text with tags into placed letters and draws them as textured quads. Set runs only the
 * steps that a change calls for: ShapeText reads the tags and shapes word by word into letters_,
 * BreakLines cuts these into lines for one font size, and Place gives each letter its pen in the
 * box. Advances and offsets in letters_ are in font sizes, so several sizes can be tried without
 * shaping again. Draw, PenAt and ByteAt work on the finished result, and count bytes in plain_,
 * the text without its tags.
 */
#include "engine/text/TextLayout.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/text/Font.h"
#include "engine/text/Utf8.h"

namespace engine {
namespace {

// Must equal kPixels in Font.cpp, or outlines get the wrong width.
constexpr float kAtlasPixels = 48;  ///< of a letter on its page; outlines are told to the shader in these

// Changes `color` only when it returns true. Names match in lower case alone, which Parser::Read
// has already seen to.
bool ReadColor(std::string_view word, Color& color)
{
    if (word.starts_with('#')) {
        word.remove_prefix(1);
        unsigned value = 0;
        const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value, 16);
        // The whole word must be digits; a mere # fails here as well.
        if (error != std::errc() || end != word.data() + word.size())
            return false;
        // Six digits are red, green and blue, and eight add alpha at the end. Of three, each is
        // doubled: F80 gives 0xFF0000, 0x8800 and 0, so FF8800.
        if (word.size() == 6)
            color = Color::Hex(value);
        else if (word.size() == 8)
            color = Color::Hex(value >> 8, float(value & 255) / 255);
        else if (word.size() == 3)
            color = Color::Hex((value >> 8 & 15) * 0x110000 | (value >> 4 & 15) * 0x1100 | (value & 15) * 0x11);
        else
            return false;
        return true;
    }
    constexpr struct {
        std::string_view name;
        unsigned rgb;
    } names[] = {{"black", 0x000000}, {"white", 0xFFFFFF},  {"red", 0xFF0000},    {"green", 0x008000},
                 {"blue", 0x0000FF},  {"yellow", 0xFFFF00}, {"orange", 0xFFA500}, {"purple", 0x800080},
                 {"grey", 0x808080},  {"gray", 0x808080},   {"cyan", 0x00FFFF},   {"magenta", 0xFF00FF},
                 {"lime", 0x00FF00},  {"brown", 0xA52A2A}};
    for (const auto& [name, rgb] : names) {
        if (word == name) {
            color = Color::Hex(rgb);
            return true;
        }
    }
    return false;
}

/// Scripts without spaces, whose lines may break between any two letters.
bool BreaksAnywhere(char32_t c)
{
    // Korean syllables, from U+AC00 on, are left out: Korean puts spaces between words.
    return (c >= 0x2E80 && c < 0xA4D0) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFF00 && c < 0xFFEF) ||
           (c >= 0x20000 && c < 0x30000);
}
/// Signs that never begin a line in those scripts.
bool Closes(char32_t c)
{
    constexpr std::u32string_view signs =
        U"、。，．！？：；）」』】〉》〕ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ,.!?:;)]}%";
    return signs.find(c) != std::u32string_view::npos;
}

}  // namespace

/// Reads tags, and keeps what they say for the letters that follow.
struct TextLayout::Parser {
    // Sizes in tags are divided by this; ShapeText keeps it at 0.01 or more.
    float baseSize;
    // In both stacks the last entry holds, and a closing tag brings back the one before.
    std::vector<Color> colors;
    std::vector<float> scales;
    // How many <nobr> are open; lines may break freely only at 0.
    int unbroken = 0;

    /// Moves past a tag that is understood. `newLine` is set for <br>.
    bool Read(std::string_view text, std::size_t& at, bool& newLine)
    {
        // On every failure `at` stays where it is, and the caller shows the < as text.
        const std::size_t end = text.find('>', at);
        // A far > most likely belongs to something else, so a lone < in a sentence stays a plain
        // sign.
        if (end == std::string_view::npos || end - at > 48)
            return false;
        std::string tag(text.substr(at + 1, end - at - 1));
        for (char& c : tag)
            c = c >= 'A' && c <= 'Z' ? char(c + 32) : c;
        // So <color="red"> and <color=red> are the same.
        std::erase(tag, '"');
        if (!Apply(tag, newLine))
            return false;
        at = end + 1;
        return true;
    }

    bool Apply(std::string_view tag, bool& newLine)
    {
        // These change nothing about the letters, but are taken out of the text.
        if (tag == "b" || tag == "/b" || tag == "i" || tag == "/i")
            return true;
        if (tag == "br" || tag == "br/")
            return newLine = true;
        // Never zero after counting up, so this returns true.
        if (tag == "nobr")
            return ++unbroken;
        if (tag == "/nobr")
            return unbroken = std::max(unbroken - 1, 0), true;
        // A closing tag without an opening one is swallowed.
        if (tag == "/color")
            return colors.empty() ? true : (colors.pop_back(), true);
        if (tag == "/size")
            return scales.empty() ? true : (scales.pop_back(), true);
        if (tag.starts_with("color=")) {
            Color color;
            if (!ReadColor(tag.substr(6), color))
                return false;
            colors.push_back(color);
            return true;
        }
        if (tag.starts_with("size=")) {
            std::string_view word = tag.substr(5);
            const bool isShare = word.ends_with('%');
            if (isShare)
                word.remove_suffix(1);
            float value = 0;
            const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
            // Written as a negation so that "nan", which from_chars accepts, fails too.
            if (error != std::errc() || end != word.data() + word.size() || !(value > 0 && value < 10000))
                return false;
            // Always a share of the text's own size, not of an enclosing tag: 45 in a text of size
            // 30 is 1.5, and 50% inside 200% is 0.5. Such letters shrink along when the text is
            // made to fit.
            scales.push_back(isShare ? value / 100 : value / baseSize);
            return true;
        }
        return false;
    }
};

void TextLayout::ShapeText()
{
    plain_.clear();
    letters_.clear();
    Parser parser{std::max(style_.size, 0.01f), {}, {}};
    const std::string_view text = text_;

    // Between two tags lies a piece that looks the same all along. Words are shaped one by one: they come back in other
    // texts, and a line can only break between them.
    char32_t before = 0;
    // Whether a line may break before the next word; finishWord passes it to that word's first
    // letter.
    bool breakNext = false;
    std::size_t wordStart = 0;  // in the plain text
    // Shapes what plain_ gained since wordStart, with the color and size in force now, so it must
    // run before a tag changes them. With nothing new it leaves breakNext alone: the chance to
    // break after a space outlasts a tag, while a word cut by a tag gets no break inside.
    const auto finishWord = [&] {
        if (wordStart == plain_.size())
            return;
        const std::string_view word = std::string_view(plain_).substr(wordStart);
        const float scale = parser.scales.empty() ? 1 : parser.scales.back();
        bool isFirst = true;
        for (const Font::ShapedGlyph& glyph : style_.font->Shape(word).glyphs) {
            Letter letter;
            // Shape returns a bare pointer; from here on the letter keeps its font alive, even if
            // the fallbacks change.
            letter.font = glyph.font->shared_from_this();
            letter.glyph = glyph.glyph;
            // Shape counts from the start of the word, letters_ from the start of plain_.
            letter.byte = int(wordStart) + glyph.start;
            letter.scale = scale;
            letter.advance = (glyph.advance + style_.letterSpacing) * scale;
            letter.offset = glyph.offset * scale;
            letter.hasColor = !parser.colors.empty();
            if (letter.hasColor)
                letter.color = parser.colors.back();
            letter.breakBefore = isFirst && breakNext;
            letters_.push_back(std::move(letter));
            isFirst = false;
        }
        breakNext = false;
        wordStart = plain_.size();
    };
    // A line break is a letter too, with a byte of its own, so that PenAt and ByteAt can point to
    // it and an empty line gets its height from the letter's scale.
    const auto addNewLine = [&] {
        finishWord();
        Letter letter;
        letter.font = style_.font;
        letter.byte = int(plain_.size());
        letter.scale = parser.scales.empty() ? 1 : parser.scales.back();
        letter.isSpace = letter.newLine = true;
        letters_.push_back(letter);
        plain_ += '\n';
        wordStart = plain_.size();
        breakNext = false;
        before = '\n';
    };

    for (std::size_t at = 0; at < text.size();) {
        if (text[at] == '<' && style_.richText) {
            // The letters up to here look as they did before the tag.
            finishWord();
            bool newLine = false;
            if (parser.Read(text, at, newLine)) {
                if (newLine)
                    addNewLine();
                continue;
            }
        }
        const std::size_t start = at;
        const char32_t letter = NextLetter(text, at);
        // Makes "\r\n" a single break.
        if (letter == '\r')
            continue;
        if (letter == '\n') {
            addNewLine();
            continue;
        }
        // Inside <nobr> a space is a letter like others and becomes part of the word.
        const bool isSpace =
            (letter == ' ' || letter == '\t' || letter == 0x200B || letter == 0x3000) && !parser.unbroken;
        // In "日本。" a line may break before 本, but not before the full stop. After a line break
        // there is nothing left to break.
        const bool mayBreak = !parser.unbroken && before != 0 && before != '\n' && !Closes(letter) &&
                              (BreaksAnywhere(letter) || BreaksAnywhere(before));
        // The word so far ends here. A space is shaped as a word of its own, so that BreakLines
        // can leave it out at the end of a line.
        if (isSpace || mayBreak) {
            finishWord();
            breakNext = breakNext || mayBreak;
        }
        // A tab becomes a space, and U+200B leaves nothing but the chance to break. U+FFFD is
        // written out instead of copied, so that whatever bytes were read as that sign don't get
        // into plain_.
        if (letter == '\t' || letter == 0x200B)
            plain_ += letter == '\t' ? " " : "";
        else if (letter == 0xFFFD)
            plain_ += "\xEF\xBF\xBD";
        else
            plain_ += text.substr(start, at - start);
        if (isSpace) {
            finishWord();
            // Marks the space shaped just now. U+200B shaped nothing, so the last letter would be
            // one of the word before.
            if (!letters_.empty() && letter != 0x200B)
                letters_.back().isSpace = true;
            breakNext = true;
        } else if (letter == '-' && at < text.size() && !parser.unbroken && before > ' ') {
            // "-5" stays whole, "twenty-one" may break.
            finishWord();
            breakNext = !(text[at] >= '0' && text[at] <= '9');
        }
        before = letter;
    }
    finishWord();
}

// Fills each line as far as it goes, and tells whether the text fits the box without cutting a
// word. Every call starts anew from letters_, and fontSize_ keeps the size of the last call, which
// Place, Draw and the others then use.
bool TextLayout::BreakLines(float fontSize)
{
    fontSize_ = fontSize;
    lines_.clear();
    size_ = {};
    if (letters_.empty())
        return true;
    // A box as wide as the text was measured must hold it.
    const float longest =
        style_.wrap && box_.width > 0 ? box_.width / fontSize + 0.001f : std::numeric_limits<float>::infinity();
    // False once a word longer than a line had to be cut.
    bool isWhole = true;

    const int count = int(letters_.size());
    // lastBreak is the letter that could begin the next line, or -1 when the current line has no
    // such place yet.
    int first = 0, lastBreak = -1;
    float width = 0;
    const auto endLine = [&](int end) {
        Line line;
        line.first = first;
        line.end = end;
        line.scale = 0;
        // Spaces at the end, and the line break itself, don't count for the width, so that
        // centered and right-aligned lines go by their visible letters.
        int last = end;
        while (last > first && letters_[std::size_t(last) - 1].isSpace)
            --last;
        for (int i = first; i < end; ++i) {
            const Letter& letter = letters_[std::size_t(i)];
            // Spaces do count for the height.
            line.scale = std::max(line.scale, letter.scale);
            if (i < last)
                line.width += letter.advance * fontSize;
        }
        // The spacing behind the last letter isn't part of the line.
        if (last > first)
            line.width -= style_.letterSpacing * letters_[std::size_t(last) - 1].scale * fontSize;
        // Only the empty line after a final break has no letters to take a scale from.
        if (first == end)
            line.scale = 1;
        lines_.push_back(line);
        size_.x = std::max(size_.x, line.width);
        first = end;
        lastBreak = -1;
        width = 0;
    };
    for (int i = 0; i < count; ++i) {
        const Letter& letter = letters_[std::size_t(i)];
        if (letter.breakBefore && i > first)
            lastBreak = i;
        // Spaces may stick out of the box. Every line keeps at least one letter, however narrow
        // the box, or the loop would never end.
        if (!letter.isSpace && i > first && width + letter.advance > longest) {
            // With a break at 4 and no room for letter 7, the line ends before 4 and the loop goes
            // on at 4. Without a break the word is cut right here.
            const int at = lastBreak > first ? lastBreak : i;
            isWhole = isWhole && at == lastBreak;
            endLine(at);
            i = at - 1;  // measured again, now at the start of a line
            continue;
        }
        width += letter.advance;
        if (letter.newLine)
            endLine(i + 1);
    }
    // A text that ends in a line break has one more, empty line, where a caret can stand.
    if (first < count || letters_.back().newLine)
        endLine(count);

    const Font& font = *style_.font;
    // The first line is as high as its letters, the others add their line height. Place walks down
    // by the same lengths. With 0.9 up, 0.2 down and a line height of 1.2, two lines of size 30
    // take 33 + 36 = 69.
    size_.y = lines_.front().scale * (font.Ascent() + font.Descent()) * fontSize;
    for (std::size_t i = 1; i < lines_.size(); ++i)
        size_.y += lines_[i].scale * font.LineHeight() * style_.lineSpacing * fontSize;
    // A little slack for rounding. A size that cuts a word counts as too large, even if all lines
    // fit.
    return isWhole && size_.x <= box_.width + 0.01f * fontSize && size_.y <= box_.height + 0.01f * fontSize;
}

void TextLayout::Place()
{
    const Font& font = *style_.font;
    float top = box_.YMax();
    if (style_.anchor == TextAnchor::Middle && !lines_.empty()) {
        // Capitals and digits stand in the middle. Fonts leave more room above them than below, and a label would hang
        // too high on its button.
        const float above = lines_.front().scale * (font.Ascent() - font.CapitalHeight()) * fontSize_;
        const float below = lines_.front().scale * font.Descent() * fontSize_;
        // For a single line this puts the baseline half a capital's height below the center of the
        // box.
        top = box_.Center().y + (size_.y + above - below) / 2;
    }
    if (style_.anchor == TextAnchor::Bottom)
        top = box_.y + size_.y;

    float baseline = top;
    for (std::size_t i = 0; i < lines_.size(); ++i) {
        Line& line = lines_[i];
        baseline -= line.scale * fontSize_ * (i == 0 ? font.Ascent() : font.LineHeight() * style_.lineSpacing);
        line.baseline = baseline;
        line.left = box_.x;
        if (style_.align == TextAlign::Center)
            line.left = box_.Center().x - line.width / 2;
        else if (style_.align == TextAlign::Right)
            line.left = box_.XMax() - line.width;
        float pen = line.left;
        for (int k = line.first; k < line.end; ++k) {
            Letter& letter = letters_[std::size_t(k)];
            // Without the letter's own offset, which Draw adds, so that pens of a line all lie on
            // its baseline.
            letter.pen = {pen, baseline};
            pen += letter.advance * fontSize_;
        }
    }
}

void TextLayout::Set(std::string_view text, const TextStyle& style, Rect box)
{
    const int revision = style.font ? style.font->Revision() : 0;
    // The revision belongs here because new fallbacks can change the glyphs of an unchanged text.
    // If only the box differs, the shaped letters stay and just the lines are made again.
    const bool sameLetters = fontRevision_ == revision && text == text_ && style == style_;
    if (sameLetters && box == box_)
        return;
    box_ = box;
    if (!sameLetters) {
        text_ = text;
        style_ = style;
        fontRevision_ = revision;
        if (!style_.font) {
            plain_.clear();
            letters_.clear();
            lines_.clear();
            size_ = {};
            return;
        }
        ShapeText();
    }
    // Only the box changed, and without a font there are no letters to place.
    if (!style_.font)
        return;
    const float size = std::max(style_.size, 0.01f);
    // Looks for the largest size that fits by halving the range. From 10 to 40 it tries 25 first
    // and stops after 7 steps, when less than 0.25 is left. The smallest size is taken without a
    // test, so a long text can still stick out.
    if (!BreakLines(size) && style_.smallestSize > 0 && style_.smallestSize < size) {
        float fits = style_.smallestSize, tooLarge = size;
        for (int i = 0; i < 8 && tooLarge - fits > 0.25f; ++i) {
            const float middle = (fits + tooLarge) / 2;
            (BreakLines(middle) ? fits : tooLarge) = middle;
        }
        // The last size tried may have been too large, so the lines are made once more for the one
        // that fits.
        BreakLines(fits);
    }
    Place();
}

// `visible` is how many letters of plain_ to show, line breaks included; a negative number shows
// all. The layout stays that of the whole text, so nothing moves while a text appears bit by bit.
void TextLayout::Draw(Renderer& renderer, const DrawState& state, const Matrix4& place, const TextPaint& paint,
                      int visible) const
{
    if (!GraphicsDevice::Current() || paint.color.a <= 0)
        return;
    // Turns the number of letters into a byte, since letters_ knows only bytes.
    const int end = visible < 0 ? int(plain_.size()) : [&] {
        std::size_t at = 0;
        for (int i = 0; i < visible && at < plain_.size(); ++i)
            NextLetter(plain_, at);
        return int(at);
    }();

    // All outlines lie below all letters, or each would cover the letter before it.
    for (const bool isOutline : {true, false}) {
        if (isOutline && (paint.outline <= 0 || paint.outlineColor.a <= 0))
            continue;
        // Nearly always there is one page; a text in two scripts has more.
        for (std::size_t next = 0; next < letters_.size();) {
            // Takes as many letters as share a page and counts them, because AddQuads wants the
            // number beforehand. The loop that fills the corners must skip exactly the same
            // letters, or it would write past them or leave some unset.
            const std::size_t first = next;
            const Texture* page = nullptr;
            int count = 0;
            for (; next < letters_.size(); ++next) {
                const Letter& letter = letters_[next];
                if (letter.newLine || letter.byte >= end)
                    continue;
                const Texture* own = letter.font->GetGlyph(letter.glyph).page.get();
                // Spaces have no page and don't end a batch. The first letter from another page
                // stays for the next one.
                if (own && page && own != page)
                    break;
                page = own ? own : page;
                count += own ? 1 : 0;
            }
            if (!count)
                continue;
            DrawState pageState = state;
            pageState.texture = page;
            Vertex* corners = renderer.AddQuads(pageState, count, &Shader::Text()).data();
            for (std::size_t i = first; i < next; ++i) {
                const Letter& letter = letters_[i];
                if (letter.newLine || letter.byte >= end)
                    continue;
                const Glyph& glyph = letter.font->GetGlyph(letter.glyph);
                if (!glyph.page)
                    continue;
                const float size = fontSize_ * letter.scale;
                Color color = paint.color;
                // A color from a tag replaces the paint's, but still fades with it.
                if (letter.hasColor)
                    color = letter.color.WithAlpha(letter.color.a * paint.color.a);
                if (isOutline)
                    color = paint.outlineColor.WithAlpha(paint.outlineColor.a * color.a);
                // From the text's units to font sizes to pixels on the page: 3 at size 30 is 0.1,
                // so 4.8. A width of 6 would be 9.6, but stops at 7, where the distance field
                // ends.
                const float reach =
                    isOutline ? std::min(paint.outline / size, Font::LongestOutline()) * kAtlasPixels : 0;
                const std::uint32_t packed = PackColor(color);
                const Vector2 low = letter.pen + letter.offset * fontSize_ + glyph.place.Min() * size;
                const Vector2 high = low + glyph.place.Size() * size;
                // From the lower left corner by way of the upper left; uvs must keep the same
                // order.
                const Vector2 positions[] = {low, {low.x, high.y}, high, {high.x, low.y}};
                const Rect& uv = glyph.uv;
                // Rows of a page run downwards while y goes up, so the low corners take the far
                // end of the rectangle.
                const Vector2 uvs[] = {{uv.x, uv.YMax()}, {uv.x, uv.y}, {uv.XMax(), uv.y}, {uv.XMax(), uv.YMax()}};
                for (int k = 0; k < 4; ++k) {
                    corners[k].position = place.Point(positions[k]).XY();
                    corners[k].uv = uvs[k];
                    corners[k].color = packed;
                    corners[k].extra = {reach, 0};
                }
                corners += 4;
            }
        }
    }
}

// Gives the lower end of a caret: the pen, moved down by the descent.
Vector2 TextLayout::PenAt(int byte) const
{
    const float down = style_.font ? style_.font->Descent() * fontSize_ : 0;
    // Without letters there is no line to go by, so the caret stands in the middle of the height,
    // on the side that the text would start from.
    if (letters_.empty())
        return {style_.align == TextAlign::Left    ? box_.x
                : style_.align == TextAlign::Right ? box_.XMax()
                                                   : box_.Center().x,
                box_.Center().y - down};
    // A byte inside a ligature leads to the letter after it.
    for (const Letter& letter : letters_)
        if (letter.byte >= byte)
            return letter.pen - Vector2{0, down};
    // Past the end the caret stands behind the last letter, or after a final line break at the
    // start of the empty last line.
    const Letter& last = letters_.back();
    if (last.newLine)
        return Vector2{lines_.back().left, lines_.back().baseline - down};
    return last.pen + Vector2{last.advance * fontSize_, -down};
}

int TextLayout::ByteAt(Vector2 point) const
{
    if (lines_.empty())
        return 0;
    const float reach = style_.font->Descent() * fontSize_;
    // Lines go from top to bottom, and the first whose lower end is not above the point is taken.
    // So a point over the text finds the first line, and one below it the last.
    const Line* line = &lines_.back();
    for (const Line& candidate : lines_) {
        if (point.y >= candidate.baseline - reach) {
            line = &candidate;
            break;
        }
    }
    for (int i = line->first; i < line->end; ++i) {
        const Letter& letter = letters_[std::size_t(i)];
        // The left half of a letter means the place before it, the right half the place after.
        // Right of a line that ends in a break, the answer is the break's own byte.
        if (letter.newLine || point.x < letter.pen.x + letter.advance * fontSize_ / 2)
            return letter.byte;
    }
    // On a wrapped line this is its last letter, mostly a space, since the byte after it would
    // already put the caret on the next line.
    return line->end < int(letters_.size()) ? letters_[std::size_t(line->end) - 1].byte : int(plain_.size());
}

// Lays the text out in a box of its own. An infinite `longest` turns wrapping off, and without a
// smallest size the box's height of 0 can't make the text shrink.
Vector2 TextLayout::Measure(std::string_view text, const TextStyle& style, float longest)
{
    TextStyle natural = style;
    natural.smallestSize = 0;
    natural.wrap = style.wrap && std::isfinite(longest);
    TextLayout layout;
    layout.Set(text, natural, {0, 0, natural.wrap ? longest : 0, 0});
    return layout.Size();
}

}  // namespace engine
