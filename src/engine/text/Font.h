#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Texture;

/// A letter on a page of letters, as a distance field. Lengths are in font sizes: times 30 for a text of size 30.
struct Glyph {
    std::shared_ptr<const Texture> page;  ///< null for a space
    Rect place;                           ///< around the pen, with the margin for outlines
    Rect uv;
};

/// A typeface from a file. Its letters are drawn when they are first needed and serve every size.
class Font : public std::enable_shared_from_this<Font> {
public:
    /// Null, and a line in the log, when the file is missing or broken.
    static std::shared_ptr<Font> Load(const std::string& path);
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    /// Asked in this order for letters that this font lacks.
    void SetFallbacks(std::vector<std::shared_ptr<Font>> fonts);
    /// Grows with every change of the fallbacks, so that texts know when to be set anew.
    int Revision() const;

    const std::string& Name() const;
    bool Has(char32_t letter) const;
    /// In font sizes; descent is positive.
    float Ascent() const;
    float Descent() const;
    float LineHeight() const;
    float CapitalHeight() const;

    /// Draws these letters ahead, so that the first text with them doesn't hold up a frame.
    void Prepare(std::string_view letters);

    struct ShapedGlyph {
        const Font* font = nullptr;
        std::uint32_t glyph = 0;
        int start = 0;   ///< byte of the text that it begins with
        Vector2 offset;  ///< from the pen, in font sizes
        float advance = 0;
    };
    struct ShapedText {
        std::vector<ShapedGlyph> glyphs;
        float width = 0;
    };
    /// A piece of text without line breaks, kept for the next time. Valid until the next call.
    const ShapedText& Shape(std::string_view text) const;
    /// Draws it when it is asked for the first time.
    const Glyph& GetGlyph(std::uint32_t glyph) const;

    /// How far outlines can reach, in font sizes.
    static float LongestOutline();

private:
    struct Face;
    explicit Font(std::unique_ptr<Face> face);

    std::unique_ptr<Face> face_;
};

}  // namespace engine
