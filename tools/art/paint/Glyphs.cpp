/*
 * Turns text into Cairo paths from FreeType outlines, and emoji into pictures from a font's colour
 * bitmaps. traceText splits the text and places the lines; traceLine measures a line with
 * lineWidth, then adds its glyphs one by one, and both take their steps from advanceOf so that
 * measure and drawing agree. Text glyphs are loaded unscaled, in font units, and the matrix in
 * traceLine brings them to pixels. The faces and the emoji cache exist once per thread.
 */
#include "art/paint/Glyphs.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <cstring>

#include "art/Job.h"
#include "base/Text.h"
#include "base/Utf8.h"

namespace vuro::art {
namespace {

constexpr double kMiddleAboveBaseline = 0.35, kLineHeight = 1.15;  // of the size

// FreeType's objects belong to one thread.
class Face {
public:
    explicit Face(const char* file) {
        if (FT_Init_FreeType(&library_) || FT_New_Face(library_, file, 0, &face_)) {
            throw RecipeError(std::string("can't open the font ") + file);
        }
        // A font of fixed bitmap sizes needs one of them selected before its glyphs can be loaded.
        if (face_->num_fixed_sizes > 0) FT_Select_Size(face_, 0);
    }
    Face(const Face&) = delete;
    // This releases the faces opened through the library as well, so face_ needs no call of its
    // own.
    ~Face() { FT_Done_FreeType(library_); }

    double unitsPerEm() const { return face_->units_per_EM; }
    FT_GlyphSlot load(char32_t character, int flags) {
        // Index 0 stands for a missing glyph. The slot returned belongs to the face and is
        // overwritten by the next load, so a caller must finish with one glyph before loading
        // another.
        const FT_UInt index = FT_Get_Char_Index(face_, character);
        if (index == 0 || FT_Load_Glyph(face_, index, flags)) {
            throw RecipeError(strformat("%s has no character U+%04X", face_->family_name, unsigned(character)));
        }
        return face_->glyph;
    }

private:
    FT_Library library_ = nullptr;
    FT_Face face_ = nullptr;
};

Face& textFace() {
    thread_local Face face(VURO_TEXT_FONT);
    return face;
}

void traceOutline(cairo_t* pen, FT_Outline& outline) {
    using Point = const FT_Vector*;
    static constexpr FT_Outline_Funcs kSteps{
        [](Point to, void* pen) {
            cairo_close_path(static_cast<cairo_t*>(pen));
            cairo_move_to(static_cast<cairo_t*>(pen), to->x, to->y);
            return 0;
        },
        [](Point to, void* pen) {
            cairo_line_to(static_cast<cairo_t*>(pen), to->x, to->y);
            return 0;
        },
        [](Point by, Point to, void* pen) {
            // Cairo knows only cubic curves, so both control points go two thirds of the way from
            // an end to the quadratic one. From x = 0 by 30 to 60 they are 20 and 40.
            double x = 0, y = 0;
            cairo_get_current_point(static_cast<cairo_t*>(pen), &x, &y);
            cairo_curve_to(static_cast<cairo_t*>(pen), (x + 2. * by->x) / 3, (y + 2. * by->y) / 3,
                           (to->x + 2. * by->x) / 3, (to->y + 2. * by->y) / 3, to->x, to->y);
            return 0;
        },
        [](Point first, Point second, Point to, void* pen) {
            cairo_curve_to(static_cast<cairo_t*>(pen), first->x, first->y, second->x, second->y, to->x, to->y);
            return 0;
        }};
    FT_Outline_Decompose(&outline, &kSteps, pen);
    // A contour is closed when the next one starts, which leaves the last one to close here.
    cairo_close_path(pen);
}

double advanceOf(FT_GlyphSlot glyph, const Lettering& lettering) {
    // Emboldening the outline doesn't change the slot's advance, so the extra width is added here.
    return glyph->advance.x * lettering.size / textFace().unitsPerEm() + lettering.bold + lettering.spacing;
}

void traceLine(cairo_t* pen, std::string_view line, double middle, const Lettering& lettering) {
    const double scale = lettering.size / textFace().unitsPerEm(), width = lineWidth(line, lettering);
    const double narrowing = lettering.fit > 0 && width > lettering.fit ? lettering.fit / width : 1;
    const double drop = kMiddleAboveBaseline * lettering.size + lettering.bold / 2;
    // The slant moves a point right in proportion to its height above the baseline. Starting
    // further left by the shift at the line's middle makes up for it.
    double x = -width / 2 - lettering.slant * drop;
    for (size_t at = 0; at < line.size();) {
        const FT_GlyphSlot glyph = textFace().load(utf8::next(line, at), FT_LOAD_NO_SCALE);
        FT_Outline_Embolden(&glyph->outline, FT_Pos(lettering.bold / scale));
        // The negative scale turns the font's upward y into Cairo's downward one. Narrowing
        // affects x only.
        const cairo_matrix_t place{scale * narrowing, 0, scale * lettering.slant, -scale, x * narrowing, middle + drop};
        cairo_save(pen);
        cairo_transform(pen, &place);
        traceOutline(pen, glyph->outline);
        cairo_restore(pen);
        x += advanceOf(glyph, lettering);
    }
}

}  // namespace

double lineWidth(std::string_view line, const Lettering& lettering) {
    // advanceOf adds a spacing after each character, but the last one has no gap behind it: three
    // characters spaced by 2 need 4, not 6.
    double width = -lettering.spacing;
    for (size_t at = 0; at < line.size();) {
        width += advanceOf(textFace().load(utf8::next(line, at), FT_LOAD_NO_SCALE), lettering);
    }
    return width;
}

void traceText(cairo_t* pen, std::string_view text, const Lettering& lettering) {
    const auto lines = split(text, "\n");
    const double step = lettering.size * kLineHeight;
    // Three lines of size 24 are 27.6 apart, with their middles at -27.6, 0 and 27.6.
    double middle = -step * double(lines.size() - 1) / 2;
    for (const std::string& line : lines) {
        traceLine(pen, line, middle, lettering);
        middle += step;
    }
}

Picture emojiPicture(std::string_view text) {
    thread_local Face face(VURO_EMOJI_FONT);
    // Copies of a Picture share their pixels, so painting into a returned picture would also
    // change the cached one.
    thread_local std::map<char32_t, Picture> known;
    if (text.empty()) throw RecipeError("the emoji is empty");
    size_t at = 0;
    const char32_t character = utf8::next(text, at);
    if (const auto found = known.find(character); found != known.end()) return found->second;

    const FT_Bitmap& bitmap = face.load(character, FT_LOAD_COLOR)->bitmap;
    // Only this mode has the four premultiplied bytes of Pixel. The single copy below also counts
    // on a bitmap without padding between its rows.
    if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) throw RecipeError("the emoji font has no colour bitmaps");
    Picture picture(int(bitmap.width), int(bitmap.rows));
    std::memcpy(picture.pixels().data(), bitmap.buffer, picture.pixels().size_bytes());
    return known.emplace(character, picture).first->second;
}

}  // namespace vuro::art
