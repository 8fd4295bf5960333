/*
 * Loads a typeface, shapes text into glyphs with HarfBuzz and draws single glyphs with FreeType.
 * `Faces` holds the handles of both libraries and the file's bytes, which both read in place.
 * Lengths leave here as fractions of the text's size; only `Rasterize` deals in pixels. The const
 * methods share one shaping buffer, one cache and one FreeType face without a lock, so a font must
 * not be used from two threads at once.
 */
#include "engine/text/Font.h"

#include "engine/core/Assets.h"
#include "engine/text/Unicode.h"

#include <freetype/freetype.h>
#include <hb.h>

#include <atomic>

namespace engine {
namespace {

/// The text's size in the whole numbers that shaping works with.
constexpr float kShapingSize = 4096;
// Stands in for a font that has no "H" to measure.
constexpr float kUsualCapitalHeight = 0.7f;

/// Joined letters would leave the caret no place between them.
constexpr hb_feature_t kNoLigatures{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};

constexpr std::string_view kApostrophe = "’";
constexpr hb_feature_t kNarrow{HB_TAG('p', 'w', 'i', 'd'), 1, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};

// Atomic, so that fonts made on different threads still get different numbers. The first gets 1.
std::atomic<uint32_t> lastSerial;

float Fraction(hb_position_t length) {
    // 2048 gives 0.5, half the text's size.
    return static_cast<float>(length) / kShapingSize;
}

/// As in "Lumi’s".
bool HasApostropheInWord(std::string_view text, size_t offset) {
    // In "Lumi’s" the apostrophe is at byte 4 and "i" at byte 3. Just one byte is looked at, and
    // `isalpha` needs it unsigned. What follows the apostrophe doesn't matter.
    return offset > 0 && std::isalpha(static_cast<unsigned char>(text[offset - 1])) != 0 &&
           text.substr(offset).starts_with(kApostrophe);
}

} // namespace

/// HarfBuzz measures; FreeType is opened only when something is drawn.
struct Font::Faces {
    explicit Faces(std::string file) : bytes(std::move(file)) {
        // The blob doesn't copy, so `bytes` must stay unchanged for as long as the shaper lives.
        hb_blob_t* blob = hb_blob_create(bytes.data(), bytes.size(), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
        hb_face_t* face = hb_face_create(blob, 0);
        shaper = hb_font_create(face);
        hb_font_set_scale(shaper, kShapingSize, kShapingSize);
        // The font holds a reference to the face and the face one to the blob, so ours can go at
        // once.
        hb_face_destroy(face);
        hb_blob_destroy(blob);
    }

    ~Faces() {
        // Closes the face along with the library, and merely returns an error if the library was
        // never opened.
        FT_Done_FreeType(library);
        hb_buffer_destroy(buffer);
        hb_font_destroy(shaper);
    }

    // In shaping units, with y upwards: `height` is negative for an ordinary letter. Empty if the
    // font maps no glyph to the code point.
    std::optional<hb_glyph_extents_t> ExtentsOf(char32_t codePoint) const {
        hb_codepoint_t glyph = 0;
        if (!hb_font_get_nominal_glyph(shaper, codePoint, &glyph)) return std::nullopt;
        hb_glyph_extents_t extents{};
        hb_font_get_glyph_extents(shaper, glyph, &extents);
        return extents;
    }

    void Shape(std::string_view text, const hb_feature_t& feature, std::vector<Glyph>& glyphs) const {
        // Clearing also forgets direction and language, which is why they are set anew for each
        // run.
        hb_buffer_clear_contents(buffer);
        hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), 0, -1);
        hb_buffer_set_flags(buffer, HB_BUFFER_FLAG_REMOVE_DEFAULT_IGNORABLES);
        hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
        // Left to itself it would take the device's language, and with it other forms of some letters.
        hb_buffer_set_language(buffer, hb_language_from_string("und", -1));
        // Fills in only what is still unset, here the script, so it has to come after the
        // direction and the language.
        hb_buffer_guess_segment_properties(buffer);
        hb_shape(shaper, buffer, &feature, 1);

        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, nullptr);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
        glyphs.resize(hb_buffer_get_length(buffer));
        for (size_t i = 0; i < glyphs.size(); ++i) {
            const Vec2 offset{Fraction(places[i].x_offset), Fraction(places[i].y_offset)};
            // The cluster is a byte offset into `text`, since the buffer was filled from UTF-8.
            glyphs[i] = {infos[i].codepoint, infos[i].cluster, offset, Fraction(places[i].x_advance)};
        }
    }

    /// Null if FreeType can't read the file.
    FT_Face Rasterizer() {
        // The file is tried once: after a failure the library stays open and `rasterizer` null,
        // and later calls return that null at once.
        if (!library && FT_Init_FreeType(&library) == 0) {
            FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(bytes.data()), std::ssize(bytes), 0,
                               &rasterizer);
        }
        return rasterizer;
    }

    std::string bytes;
    hb_font_t* shaper = nullptr;
    hb_buffer_t* buffer = hb_buffer_create();
    FT_Library library = nullptr;
    FT_Face rasterizer = nullptr;
    std::unordered_map<char32_t, bool> has;
};

Result<Asset<Font>> Font::Load(Assets& assets, std::string_view name) {
    const std::string path = fmt::format("fonts/{}.otf", name);
    Result<std::string> bytes = assets.Read(path);
    if (!bytes) return bytes.Why();
    auto font = std::make_shared<const Font>(name, std::move(*bytes));
    // HarfBuzz reports no error for bytes it can't read but makes an empty face, so the glyphs are
    // counted.
    if (hb_face_get_glyph_count(hb_font_get_face(font->mFaces->shaper)) == 0) return Fail("{} is no font.", path);
    return font;
}

Font::Font(std::string_view name, std::string bytes)
    : mName(name), mSerial(++lastSerial), mFaces(std::make_unique<Faces>(std::move(bytes))) {}

Font::~Font() = default;

bool Font::Has(char32_t codePoint) const {
    // One lookup both finds an earlier answer and makes room for a new one.
    const auto [answer, isNew] = mFaces->has.try_emplace(codePoint);
    if (isNew) {
        const std::optional<hb_glyph_extents_t> extents = mFaces->ExtentsOf(codePoint);
        answer->second = extents && (IsBlank(codePoint) || (extents->width != 0 && extents->height != 0));
    }
    return answer->second;
}

float Font::CapitalHeight() const {
    return Has('H') ? Fraction(mFaces->ExtentsOf('H')->y_bearing) : kUsualCapitalHeight;
}

float Font::CapitalFoot() const {
    if (!Has('H')) return 0;
    const hb_glyph_extents_t extents = *mFaces->ExtentsOf('H');
    // `height` is negative, so this is the lower edge: 2700 and -3000 give -300, about -0.07 of
    // the text's size.
    return Fraction(extents.y_bearing + extents.height);
}

void Font::Shape(std::string_view text, std::vector<Glyph>& glyphs) const {
    mFaces->Shape(text, kNoLigatures, glyphs);
    // Chinese fonts have an apostrophe as wide as their other letters, and a narrow one besides.
    std::vector<Glyph> narrow;
    for (Glyph& glyph : glyphs) {
        // An advance of 1 is the full size of the text, so anything narrower is left alone.
        if (glyph.advance < 1 || !HasApostropheInWord(text, glyph.source)) continue;
        if (narrow.empty()) mFaces->Shape(kApostrophe, kNarrow, narrow);
        // Keeps its own source, for the narrow one was shaped alone and would point to byte 0.
        glyph = {narrow[0].id, glyph.source, narrow[0].offset, narrow[0].advance};
    }
}

Coverage Font::Rasterize(uint32_t glyph, int pixelSize) const {
    const FT_Face face = mFaces->Rasterizer();
    // A width of 0 means the same as the height. Each failure here yields an empty coverage.
    if (!face || FT_Set_Pixel_Sizes(face, 0, pixelSize) != 0) return {};
    if (FT_Load_Glyph(face, glyph, FT_LOAD_RENDER | FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};

    const FT_Bitmap& bitmap = face->glyph->bitmap;
    Coverage coverage{static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), face->glyph->bitmap_left,
                      face->glyph->bitmap_top};
    coverage.values.reserve(size_t{bitmap.width} * bitmap.rows);
    for (ptrdiff_t y = 0; y < coverage.height; ++y) {
        // Rows may be padded, so the step between them is the pitch and not the width.
        const uint8_t* row = bitmap.buffer + y * bitmap.pitch;
        coverage.values.insert(coverage.values.end(), row, row + coverage.width);
    }
    return coverage;
}

} // namespace engine
