#pragma once

#include <limits>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Renderer.h"

namespace engine {

class Font;

enum class TextAlign { Left, Center, Right };
enum class TextAnchor { Top, Middle, Bottom };

/// What decides where letters stand.
struct TextStyle {
    std::shared_ptr<Font> font;
    float size = 36;
    float smallestSize = 0;   ///< above 0 a text too big for its box shrinks, down to this
    float lineSpacing = 1;    ///< times the font's line height
    float letterSpacing = 0;  ///< added after each letter, in font sizes
    TextAlign align = TextAlign::Center;
    TextAnchor anchor = TextAnchor::Middle;
    bool wrap = true;      ///< breaks lines at the width of the box
    bool richText = true;  ///< whether tags count
    bool operator==(const TextStyle&) const = default;
};

/// What letters look like; may change every frame at no cost.
struct TextPaint {
    Color color;
    float outline = 0;  ///< reaches this far beyond the letters, in the units of the size
    Color outlineColor = Color::Black();
};

/// A text set in a box, kept until text, style or box change. It understands
///   <color=#RRGGBB> <color=#RRGGBBAA> <color=red> </color>   <size=40> <size=80%> </size>   <nobr> </nobr>   <br>
/// and passes over <b> and <i>. Everything else, like an unknown tag or a stray brace, is shown as it stands.
class TextLayout {
public:
    /// Cheap while nothing changed. The box is in the space that `Draw` leads out of, y upwards; a text that doesn't
    /// fit reaches beyond it.
    void Set(std::string_view text, const TextStyle& style, Rect box);

    /// The room that the text takes.
    Vector2 Size() const { return size_; }
    /// The font size in use, after shrinking.
    float FontSize() const { return fontSize_; }
    int LineCount() const { return int(lines_.size()); }
    /// Without tags.
    const std::string& PlainText() const { return plain_; }

    /// Letters after the first `visible` ones of the plain text are left out; -1 shows all.
    void Draw(Renderer& renderer, const DrawState& state, const Matrix4& place, const TextPaint& paint,
              int visible = -1) const;

    /// The lower end of the pen's place before this byte of the plain text, and the byte nearest to a point.
    Vector2 PenAt(int byte) const;
    int ByteAt(Vector2 point) const;

    /// The size of a text before it is shown: on as many lines as it needs when no line may be longer than `longest`.
    static Vector2 Measure(std::string_view text, const TextStyle& style,
                           float longest = std::numeric_limits<float>::infinity());

private:
    struct Letter {
        std::shared_ptr<const Font> font;
        std::uint32_t glyph = 0;
        int byte = 0;       ///< in the plain text
        float scale = 1;    ///< from a size tag
        float advance = 0;  ///< in font sizes, with the spacing; this and the offset are scaled already
        Vector2 offset, pen;
        Color color;
        bool hasColor = false;     ///< from a tag; others take the paint's
        bool isSpace = false;      ///< may vanish at the end of a line
        bool breakBefore = false;  ///< a line may begin here
        bool newLine = false;      ///< a line has to begin after it
    };
    struct Line {
        int first = 0, end = 0;  ///< letters
        float width = 0, left = 0, baseline = 0, scale = 1;
    };
    struct Parser;

    void ShapeText();
    /// Breaks lines for this font size. False when a word had to be broken, or the text is larger than the box.
    bool BreakLines(float fontSize);
    void Place();

    std::string text_, plain_;
    TextStyle style_;
    Rect box_;
    int fontRevision_ = -1;
    std::vector<Letter> letters_;
    std::vector<Line> lines_;
    Vector2 size_;
    float fontSize_ = 0;
};

}  // namespace engine
