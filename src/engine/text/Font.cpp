/*
 * Loads a typeface with FreeType, shapes text with HarfBuzz and draws letters as distance fields
 * on texture pages. Shape cuts a text into runs by the font that has the letters and returns glyph
 * numbers, each with its font; GetGlyph on that font then draws the glyph once and keeps it.
 * Shaped texts, glyphs, the current page and the HarfBuzz buffer all live in Face and change even
 * in const methods, without a lock, so calls that reach the same font must come one at a time.
 */
#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_TRUETYPE_TABLES_H
#include <hb-ft.h>
#include <hb.h>

#include <algorithm>
#include <unordered_map>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/draw/Texture.h"
#include "engine/text/DistanceField.h"
#include "engine/text/Utf8.h"

namespace engine {
namespace {

constexpr int kPixels = 48;       ///< size of letters on their page
// Must stay twice kPixels, because DistanceField halves the resolution and DrawGlyph then counts
// in kPixels.
constexpr int kDrawnPixels = 96;  ///< size at which they are drawn first, to measure distances in
constexpr int kPageSize = 1024;
constexpr std::size_t kMostShaped = 4096;  ///< texts with running numbers would fill the memory otherwise

// Lets Shape look up a string_view without building a string first.
struct TextHash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

}  // namespace

struct Font::Face {
    // FreeType reads the font from these bytes without copying them, so they must stay unchanged
    // as long as the face lives.
    std::string name, file;
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    hb_font_t* shaper = nullptr;
    hb_buffer_t* buffer = nullptr;

    std::vector<std::shared_ptr<Font>> fallbacks;
    int revision = 0;

    std::vector<std::unique_ptr<Glyph>> glyphs;
    std::shared_ptr<Texture> page;
    int penX = 0, penY = 0, rowHeight = 0;
    std::unordered_map<std::string, ShapedText, TextHash, std::equal_to<>> shaped;

    // Users go before what they use: the shaper doesn't own the face, and the face belongs to the
    // library. The checks matter because Load can give up halfway.
    ~Face()
    {
        if (buffer)
            hb_buffer_destroy(buffer);
        if (shaper)
            hb_font_destroy(shaper);
        if (face)
            FT_Done_Face(face);
        if (library)
            FT_Done_FreeType(library);
    }

    std::unique_ptr<Glyph> DrawGlyph(std::uint32_t id);
};

std::shared_ptr<Font> Font::Load(const std::string& path)
{
    auto own = std::make_unique<Face>();
    try {
        own->file = Files::Read(path);
    } catch (const FileError& error) {
        Log::Error(error.what());
        return nullptr;
    }
    own->name = path.substr(path.rfind('/') + 1);
    const auto* bytes = reinterpret_cast<const FT_Byte*>(own->file.data());
    if (FT_Init_FreeType(&own->library) ||
        FT_New_Memory_Face(own->library, bytes, FT_Long(own->file.size()), 0, &own->face) ||
        FT_Set_Pixel_Sizes(own->face, 0, kDrawnPixels)) {
        Log::Error(fmt::format("{}: not a usable font", path));
        return nullptr;
    }
    // HarfBuzz takes its scale from the face, so the pixel size must be set before. Positions then
    // come in 64ths of a pixel at kDrawnPixels.
    own->shaper = hb_ft_font_create(own->face, nullptr);
    // The same as in DrawGlyph, so that advances fit the unhinted shapes.
    hb_ft_font_set_load_flags(own->shaper, FT_LOAD_NO_HINTING);
    own->buffer = hb_buffer_create();
    own->glyphs.resize(std::size_t(own->face->num_glyphs));
    return std::shared_ptr<Font>(new Font(std::move(own)));
}

Font::Font(std::unique_ptr<Face> face) : face_(std::move(face)) {}
Font::~Font() = default;

void Font::SetFallbacks(std::vector<std::shared_ptr<Font>> fonts)
{
    // Done before the comparison, so that a list that differs only by nulls or this font itself
    // changes nothing.
    std::erase_if(fonts, [this](const auto& font) { return !font || font.get() == this; });
    if (fonts == face_->fallbacks)
        return;
    face_->fallbacks = std::move(fonts);
    // Kept texts hold bare pointers to fallbacks that may be gone now.
    face_->shaped.clear();
    ++face_->revision;
}

int Font::Revision() const
{
    return face_->revision;
}
const std::string& Font::Name() const
{
    return face_->name;
}
bool Font::Has(char32_t letter) const
{
    return FT_Get_Char_Index(face_->face, letter) != 0;
}
float Font::Ascent() const
{
    return float(face_->face->ascender) / float(face_->face->units_per_EM);
}
float Font::Descent() const
{
    return -float(face_->face->descender) / float(face_->face->units_per_EM);
}
float Font::LineHeight() const
{
    return float(face_->face->height) / float(face_->face->units_per_EM);
}
float Font::CapitalHeight() const
{
    const auto* table = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face_->face, FT_SFNT_OS2));
    // The table has this height only from version 2 on; otherwise 0.7 serves as an estimate.
    const bool isKnown = table && table->version >= 2 && table->sCapHeight > 0;
    return isKnown ? float(table->sCapHeight) / float(face_->face->units_per_EM) : 0.7f;
}
float Font::LongestOutline()
{
    // One pixel short of the field's reach: 7 / 48, about 0.146.
    return float(DistanceField::kSpread - 1) / kPixels;
}

const Font::ShapedText& Font::Shape(std::string_view text) const
{
    Face& own = *face_;
    if (const auto known = own.shaped.find(text); known != own.shaped.end())
        return known->second;
    // Drops all texts at once, and with them every reference returned earlier.
    if (own.shaped.size() >= kMostShaped)
        own.shaped.clear();
    ShapedText result;

    // Fallbacks are asked only for their own letters, not for their fallbacks, so two fonts may
    // name each other. When no font has the letter, this one shows its sign for missing letters.
    const auto fontOf = [&](char32_t letter) -> const Font* {
        if (Has(letter))
            return this;
        for (const auto& font : own.fallbacks)
            if (font->Has(letter))
                return font.get();
        return this;
    };
    std::size_t start = 0;
    while (start < text.size()) {
        // As far as one font goes.
        std::size_t end = start;
        const Font* font = fontOf(NextLetter(text, end));
        // `next` runs one letter ahead. On a change of font the loop stops before `end` follows,
        // so the run ends right before the foreign letter.
        for (std::size_t next = end; next < text.size(); end = next)
            if (fontOf(NextLetter(text, next)) != font)
                break;

        Face& face = *font->face_;
        hb_buffer_reset(face.buffer);
        // HarfBuzz gets the whole text and the range of the run: it sees the neighbours on both
        // sides, and clusters count from the start of the text, not of the run.
        hb_buffer_add_utf8(face.buffer, text.data(), int(text.size()), unsigned(start), int(end - start));
        hb_buffer_guess_segment_properties(face.buffer);
        hb_shape(face.shaper, face.buffer, nullptr, 0);
        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(face.buffer, &count);
        const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(face.buffer, &count);
        // From 64ths of a pixel to font sizes: 3072 is 48 pixels of 96, so 0.5.
        constexpr float unit = 1.0f / 64 / kDrawnPixels;
        for (unsigned i = 0; i < count; ++i) {
            const float advance = float(positions[i].x_advance) * unit;
            result.glyphs.push_back({font,
                                     infos[i].codepoint,
                                     int(infos[i].cluster),
                                     {float(positions[i].x_offset) * unit, float(positions[i].y_offset) * unit},
                                     advance});
            result.width += advance;
        }
        start = end;
    }
    return own.shaped.emplace(std::string(text), std::move(result)).first->second;
}

// Returns a glyph without a page when there is nothing to draw, loading fails or the letter is too
// large. GetGlyph keeps that result too, so it isn't tried again.
std::unique_ptr<Glyph> Font::Face::DrawGlyph(std::uint32_t id)
{
    auto glyph = std::make_unique<Glyph>();
    if (FT_Load_Glyph(face, id, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) ||
        FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) || face->glyph->bitmap.width == 0)
        return glyph;

    // Measured on the drawn letter: in the outlines, overlapping strokes would leave holes.
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    const DistanceField field =
        DistanceField::FromCoverage(bitmap.buffer, int(bitmap.width), int(bitmap.rows), bitmap.pitch);
    const int width = field.width, height = field.height;
    if (width >= kPageSize || height >= kPageSize)
        return glyph;
    // Letters stand in rows with a pixel between them. At penX 950 a width of 80 would end at
    // 1031, so a new row begins. This comes before the check of the height, which needs the new
    // penY.
    if (penX + width + 1 > kPageSize) {
        penX = 0;
        penY += rowHeight + 1;
        rowHeight = 0;
    }
    // A full page is only let go here; the glyphs on it keep it alive.
    if (!page || penY + height + 1 > kPageSize) {
        page = std::make_shared<Texture>(kPageSize, kPageSize,
                                         TextureOptions{.format = TextureFormat::Red, .keepPixels = true});
        penX = penY = rowHeight = 0;
    }
    page->Write(penX, penY, width, height, field.values.data());

    constexpr float em = 1.0f / kPixels, pixel = 1.0f / kPageSize;
    glyph->page = page;
    // The lower left corner, with y upwards. For a letter 70 pixels high that stands on the
    // baseline, the field is 51 high, and 35 + 8 - 51 puts its bottom at -8, just the margin.
    glyph->place = {(float(face->glyph->bitmap_left) / 2 - DistanceField::kSpread) * em,
                    (float(face->glyph->bitmap_top) / 2 + DistanceField::kSpread - float(height)) * em,
                    float(width) * em, float(height) * em};
    glyph->uv = {float(penX) * pixel, float(penY) * pixel, float(width) * pixel, float(height) * pixel};
    penX += width + 1;
    rowHeight = std::max(rowHeight, height);
    return glyph;
}

// The reference stays good as long as the font: the list never grows after Load, and each glyph
// has its own allocation.
const Glyph& Font::GetGlyph(std::uint32_t glyph) const
{
    static const Glyph none;
    if (glyph >= face_->glyphs.size())
        return none;
    std::unique_ptr<Glyph>& known = face_->glyphs[glyph];
    if (!known)
        known = face_->DrawGlyph(glyph);
    return *known;
}

void Font::Prepare(std::string_view letters)
{
    // Letters from a fallback land on that font's own page.
    for (const ShapedGlyph& glyph : Shape(letters).glyphs)
        glyph.font->GetGlyph(glyph.glyph);
}

}  // namespace engine
