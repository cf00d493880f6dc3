/*
 * Finds, measures and draws single characters with FreeType. A character is searched through a
 * chain of faces once and the resulting Shape is kept. Measures need only that Shape, while
 * glyph() goes on to rasterize() and keeps the texture under a key made of character and style. An
 * image comes from a scaled outline or from a shrunken colour picture, and is then blurred if
 * asked. All of this shares one State without a lock, so calls must not overlap between threads.
 */
#include "engine/text/Font.h"

#include <ft2build.h>

#include <array>
#include <unordered_map>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_STROKER_H

#include "base/Guard.h"
#include "base/Utf8.h"
#include "engine/io/Files.h"

namespace vuro::Font {
namespace {

// The limits let each measure, counted in eighths, fit its field of the key in glyph(): 512 * 8 =
// 4096 fits 16 bits and 31 * 8 = 248 fits 8 bits. An effect of 32 would give 256 and spill into
// the neighbouring field.
constexpr float kMaxPixelSize = 512, kMaxEffectPixels = 31;
constexpr size_t kGlyphsKept = 8192;
constexpr char32_t kFirstEmoji = 0x1F000;

// Each face is the first of its files that opens; a font among the resources takes the place of the system's.
enum FaceId { kMainFace, kSymbolFace, kEmojiFace, kFaceCount };
constexpr std::array<std::array<const char*, 2>, kFaceCount> kFaceFiles{{
    {"font/hwxs.ttf", "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc"},
    {"font/symbols.ttf", "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"},
    {"font/emoji.ttf", "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf"},
}};

// Where a character's shape is found. Without a face it is a blank.
struct Shape {
    FT_Face face = nullptr;
    FT_UInt index = 0;
    float advance = 0;  // at size 1
};

struct State {
    FT_Library library = nullptr;
    // An empty optional means not tried yet and a null face means tried in vain, so a missing font
    // is searched for and reported once only.
    std::array<std::optional<FT_Face>, kFaceCount> faces;  // opened when first needed
    std::unordered_map<char32_t, Shape> shapes;
    std::unordered_map<uint64_t, Glyph> glyphs;
    size_t glyphLimit = kGlyphsKept;
};

State& state() {
    // Never deleted, so it stays usable for whatever still runs while the program's static objects
    // are destroyed.
    static auto& instance = *new State;
    return instance;
}

FT_Face openFace(FaceId id) {
    if (!state().library && FT_Init_FreeType(&state().library) != 0) return nullptr;
    for (const char* path : kFaceFiles[id]) {
        const auto place = Files::find(path);
        FT_Face face = nullptr;
        if (!place || FT_New_Face(state().library, place->c_str(), 0, &face) != 0) continue;
        // A face of fixed bitmaps can't be scaled to a size; one of its strikes has to be selected
        // before glyphs are loaded.
        if (!FT_IS_SCALABLE(face)) FT_Select_Size(face, 0);
        return face;
    }
    // Only the main face is reported. Without the others, findShape() goes on to the next face or
    // to a substitute.
    if (id == kMainFace) reportError("the font", "no Chinese font is installed (fonts-wqy-microhei)");
    return nullptr;
}

FT_Face faceOf(FaceId id) {
    auto& face = state().faces[id];
    if (!face) face = openFace(id);
    return *face;
}

std::optional<Shape> shapeIn(FaceId id, char32_t character) {
    const FT_Face face = faceOf(id);
    const FT_UInt index = face ? FT_Get_Char_Index(face, character) : 0;
    // Index 0 is FreeType's glyph for missing characters, so it counts as not found and the next
    // face gets its turn.
    if (index == 0) return {};
    if (!FT_IS_SCALABLE(face)) return Shape{face, index, 1.2f};
    FT_Fixed units = 0;
    // Unscaled advances are in font units. Divided by the units per em they hold for size 1: 1024
    // units of 2048 give 0.5.
    FT_Get_Advance(face, index, FT_LOAD_NO_SCALE, &units);
    return Shape{face, index, float(units) / face->units_per_EM};
}

// A character that no face has is replaced by the replacement character, that one by a question
// mark, and that one by a blank of half the size, which ends the recursion. Tabs are blanks as
// wide as the size; invisible characters take no room.
Shape findShape(char32_t character) {
    if (character == '\t') return {.advance = 1};
    if (utf8::isInvisible(character)) return {};
    const bool emoji = character >= kFirstEmoji;
    for (const FaceId id : {kMainFace, emoji ? kEmojiFace : kSymbolFace, emoji ? kSymbolFace : kEmojiFace}) {
        if (const auto shape = shapeIn(id, character)) return *shape;
    }
    if (character == '?') return {.advance = 0.5f};
    return findShape(character == utf8::kReplacement ? U'?' : utf8::kReplacement);
}

// The reference stays valid while further characters are added, since a rehash doesn't move the
// elements of an unordered_map and nothing erases them.
const Shape& shapeOf(char32_t character) {
    const auto [entry, isNew] = state().shapes.try_emplace(character);
    if (isNew) entry->second = findShape(character);
    return entry->second;
}

// NaN fails the comparison too and becomes 0, so the conversions to integers that follow get a
// value in range.
float limited(float value, float most) { return value > 0 ? std::min(value, most) : 0; }

GlyphImage rasterizeOutline(const Shape& shape, float size, float outline) {
    FT_Glyph glyph = nullptr;
    // FreeType counts in 64ths of a point, and at 72 dpi a point is a pixel: size 20 is passed as
    // 1280.
    if (FT_Set_Char_Size(shape.face, 0, std::lround(size * 64), 72, 72) != 0 ||
        FT_Load_Glyph(shape.face, shape.index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) != 0 ||
        FT_Get_Glyph(shape.face->glyph, &glyph) != 0) {
        return {};
    }
    if (FT_Stroker stroker = nullptr; outline > 0 && FT_Stroker_New(state().library, &stroker) == 0) {
        FT_Stroker_Set(stroker, std::lround(outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        // Replaces the glyph by its outer border, which is filled when rendered: the whole shape
        // grown by `outline`, not a hollow ring. If no stroker can be made, the shape stays as it
        // was.
        FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    GlyphImage result;
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        const FT_Bitmap& bitmap = drawn->bitmap;
        result.image = Image(int(bitmap.width), int(bitmap.rows), kWhite);
        // FreeType gives the top edge above the baseline, whereas the offset is that of the bottom
        // edge: a top of 15 with 18 rows gives -3. Only alpha is filled in below, so that the
        // white image can be tinted while drawing.
        result.offset = Vec2(drawn->left, drawn->top - result.image.height);
        for (int y = 0; y < result.image.height; ++y) {
            for (int x = 0; x < result.image.width; ++x) result.image.at(x, y).a = bitmap.buffer[y * bitmap.pitch + x];
        }
    }
    // The conversion above has put the bitmap in the place of the glyph it freed, or left that
    // glyph alone on failure, so there is one to free either way.
    FT_Done_Glyph(glyph);
    return result;
}

// The mean of a block of premultiplied BGRA pixels.
Color meanColor(const FT_Bitmap& bitmap, int left, int top, int right, int bottom) {
    int sum[4] = {}, count = 0;
    // At least one pixel is read even if the block is empty, as happens when the picture is
    // enlarged.
    for (int y = top; y < std::max(bottom, top + 1); ++y) {
        for (int x = left; x < std::max(right, left + 1); ++x, ++count) {
            for (int channel = 0; channel < 4; ++channel)
                sum[channel] += bitmap.buffer[y * bitmap.pitch + x * 4 + channel];
        }
    }
    // Dividing by the summed alpha undoes the premultiplication, so clear pixels thin the result
    // without darkening it: an opaque red pixel and a clear one give red 255 with alpha 127. A
    // block without alpha would divide by zero.
    if (sum[3] == 0) return kTransparent;
    const auto plain = [&](int channel) {
        return uint8_t(std::min<int64_t>(255, sum[channel] * int64_t(255) / sum[3]));
    };
    return {plain(2), plain(1), plain(0), uint8_t(sum[3] / count)};
}

// Colour emoji come in one large size.
GlyphImage rasterizePicture(const Shape& shape, float size) {
    if (FT_Load_Glyph(shape.face, shape.index, FT_LOAD_COLOR) != 0) return {};
    const FT_Bitmap& bitmap = shape.face->glyph->bitmap;
    const int fromWidth = int(bitmap.width), fromHeight = int(bitmap.rows);
    // meanColor() reads four bytes for each pixel, so other pixel formats must not get there.
    if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA || fromWidth == 0 || fromHeight == 0) return {};

    // Size 20 with an advance of 1.2 gives a width of 24; the height keeps the bitmap's
    // proportions, so 100 by 50 becomes 24 by 12. The picture starts 4 pixels below the baseline.
    const int width = std::max(1, int(size * shape.advance)), height = std::max(1, width * fromHeight / fromWidth);
    GlyphImage result{Image(width, height), Vec2(0, -std::round(size * 0.2f)), true};
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // The right edge of one block is computed just like the left edge of the next, so a
            // shrunken picture uses every source pixel once.
            result.image.at(x, y) = meanColor(bitmap, x * fromWidth / width, y * fromHeight / height,
                                              (x + 1) * fromWidth / width, (y + 1) * fromHeight / height);
        }
    }
    return result;
}

// Blurs along the rows and swaps the axes, so that two calls blur both ways.
Image blurredAndTransposed(const Image& image, int radius) {
    Image result(image.height, image.width + 2 * radius, kWhite);
    for (int y = 0; y < image.height; ++y) {
        for (int x = -radius; x < image.width + radius; ++x) {
            // The weights fall off evenly from the middle and add up to (radius + 1) squared: for
            // radius 2, 1 + 2 + 3 + 2 + 1 = 9. Solid areas thus keep their alpha, and pixels
            // beyond the image count as clear.
            int sum = 0;
            for (int from = std::max(0, x - radius); from <= std::min(image.width - 1, x + radius); ++from) {
                sum += image.at(from, y).a * (radius + 1 - std::abs(from - x));
            }
            result.at(y, x + radius).a = uint8_t(sum / ((radius + 1) * (radius + 1)));
        }
    }
    return result;
}

}  // namespace

float advance(char32_t character, float size) { return std::round(shapeOf(character).advance * size); }

float width(std::string_view line, float size) {
    float sum = 0;
    for (size_t at = 0; at < line.size();) sum += advance(utf8::next(line, at), size);
    return sum;
}

// Fixed shares of the size, so that layouts hold with any face.
float lineHeight(float size) { return std::round(size * 1.2f); }
// Size 20 has lines of 24 units, with the baseline 5 above the bottom.
float baseline(float size) { return std::round(size * 0.26f); }

GlyphImage rasterize(char32_t character, const GlyphStyle& style) {
    const Shape& shape = shapeOf(character);
    const float size = limited(style.size, kMaxPixelSize);
    if (!shape.face || size < 1) return {};
    GlyphImage result = FT_IS_SCALABLE(shape.face)
                            ? rasterizeOutline(shape, size, limited(style.outline, kMaxEffectPixels))
                            : rasterizePicture(shape, size);
    if (const int radius = int(std::lround(limited(style.blur, kMaxEffectPixels))); radius && !result.image.empty()) {
        result.image = blurredAndTransposed(blurredAndTransposed(result.image, radius), radius);
        // Both passes together add a margin of `radius` on every side, so the lower left corner
        // moves out by as much.
        result.offset -= Vec2(radius, radius);
    }
    return result;
}

Glyph glyph(char32_t character, const GlyphStyle& style) {
    const auto eighths = [](float value, float most) { return uint64_t(limited(value, most) * 8); };
    // From the top: character, size, outline, blur. Sizes 20.25 and 20.3 both make 162 eighths and
    // share the image that was drawn first.
    const uint64_t key = uint64_t(character) << 32 | eighths(style.size, kMaxPixelSize) << 16 |
                         eighths(style.outline, kMaxEffectPixels) << 8 | eighths(style.blur, kMaxEffectPixels);
    auto& glyphs = state().glyphs;
    if (const auto found = glyphs.find(key); found != glyphs.end()) return found->second;

    // Sweeping comes before the insertion, as the new entry isn't held by anyone yet and would be
    // swept away. Blanks are kept as well, with a null texture, which saves rasterizing them
    // again.
    if (glyphs.size() >= state().glyphLimit) removeUnusedGlyphs();
    auto [image, offset, colored] = rasterize(character, style);
    return glyphs[key] = {image.empty() ? nullptr : std::make_shared<Texture>(std::move(image)), offset, colored};
}

void removeUnusedGlyphs() {
    // A count of 1 is the cache's own reference. The limit then rises above what is still in use,
    // so that a full cache isn't swept at every new glyph: if 5000 stay, the next sweep comes at
    // 13192.
    std::erase_if(state().glyphs, [](const auto& entry) { return entry.second.texture.use_count() <= 1; });
    state().glyphLimit = state().glyphs.size() + kGlyphsKept;
}

}  // namespace vuro::Font
