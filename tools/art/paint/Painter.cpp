/*
 * Walks a tree of layers and draws it with Cairo. paintLayer checks a layer's keys and sets its
 * place, clip and blend; then paintContent draws straight onto the given pen, or paintApart does
 * so on a separate sheet, filters the result and lays it down. Nested layers lead from
 * paintContent back to paintLayer. The save and restore in paintLayer bracket each layer, so the
 * methods below it may change transform, clip and source freely, but not leave a path behind,
 * since Cairo doesn't restore that.
 */
#include "art/paint/Painter.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "art/Job.h"
#include "art/figures/Figures.h"
#include "art/paint/Filters.h"
#include "art/paint/Shapes.h"
#include "base/Geometry.h"

namespace vuro::art {
namespace {

// A layer key in neither list is rejected by paintLayer, so a new one must be entered here. One in
// kFilterKeys also sends the layer through paintApart.
constexpr std::string_view kPlainKeys[] = {
    "rect", "inset", "radius",  "circle", "ellipse", "arc",    "star",   "path",   "ridge",  "text",  "size",
    "bold", "slant", "spacing", "fit",    "emoji",   "clouds", "layers", "fill",   "stroke", "width", "dash",
    "edge", "at",    "rotate",  "scale",  "clip",    "alpha",  "blend",  "figure", "center", "span"};
constexpr std::string_view kFilterKeys[] = {"blur",  "glow", "shadow",     "outline", "inner",
                                            "grain", "tint", "saturation", "mask"};

// "inside" paints only where the target already has something, "behind" only shows where it leaves
// room, and "erase" takes the target's opacity away.
constexpr std::pair<std::string_view, cairo_operator_t> kBlends[] = {
    {"", CAIRO_OPERATOR_OVER},           {"add", CAIRO_OPERATOR_ADD},         {"multiply", CAIRO_OPERATOR_MULTIPLY},
    {"screen", CAIRO_OPERATOR_SCREEN},   {"inside", CAIRO_OPERATOR_ATOP},     {"erase", CAIRO_OPERATOR_DEST_OUT},
    {"overlay", CAIRO_OPERATOR_OVERLAY}, {"behind", CAIRO_OPERATOR_DEST_OVER}};

using Pen = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;
Pen penFor(const Picture& picture) { return {cairo_create(picture.surface()), cairo_destroy}; }

bool isAmong(std::span<const std::string_view> keys, const Value& key) {
    return std::ranges::find(keys, key.toText()) != keys.end();
}

cairo_operator_t blendOf(const Value& layer) {
    for (const auto& [name, blend] : kBlends) {
        if (layer["blend"].toText() == name) return blend;
    }
    throw RecipeError("unknown blend \"" + layer["blend"].toText() + "\"");
}

// The paint covers the whole target, not just the source's area. With DEST_IN this matters: what
// lies outside the source is cleared too.
void combine(Picture& target, const Picture& source, cairo_operator_t blend, Vec2 offset = {}) {
    const Pen pen = penFor(target);
    cairo_set_operator(pen.get(), blend);
    cairo_set_source_surface(pen.get(), source.surface(), offset.x, offset.y);
    cairo_paint(pen.get());
}

// A single number serves for both directions. The default replaces a missing value, not a missing
// element of a table.
Vec2 pairOf(const Value& value, double otherwise) {
    if (value.isTable()) return {value[1].toNumber(), value[2].toNumber()};
    return {value.toNumber(otherwise), value.toNumber(otherwise)};
}

// How far a layer's filters reach beyond what it paints.
int marginOf(const Value& layer) {
    // Of the halos only the furthest counts; blur and outline width are added to it. A glow with
    // blur 10 and offset [3, 4] reaches 15, and with a layer blur of 2 and an outline of 3 the
    // margin is 22.
    double reach = 0;
    for (const char* key : {"glow", "shadow", "inner"}) {
        if (!layer.has(key)) continue;
        reach = std::max(reach, layer[key]["blur"].toNumber(4) + pairOf(layer[key]["offset"], 0).length());
    }
    return int(reach + layer["blur"].toNumber() + layer["outline"]["width"].toNumber(1)) + 2;
}

class Painter {
public:
    Painter(int width, int height, const Palette& palette) : width_(width), height_(height), palette_(palette) {}

    void paintLayer(cairo_t* pen, const Value& layer) const {
        bool isFiltered = false;
        for (const auto& field : layer.fields()) {
            // The keys are checked before the early return below, so a misspelt one is reported
            // even in an invisible layer.
            if (isAmong(kFilterKeys, field.key)) {
                isFiltered = true;
            } else if (!isAmong(kPlainKeys, field.key)) {
                throw RecipeError("a layer has no \"" + field.key.toText() + "\"");
            }
        }
        const Vec2 at = pairOf(layer["at"], 0), scale = pairOf(layer["scale"], 1);
        const double alpha = std::min(1., layer["alpha"].toNumber(1));
        // A scale of nearly 0 would give a matrix without an inverse, and that puts a Cairo pen
        // into a lasting error state.
        if (alpha <= 0 || std::abs(scale.x * scale.y) < 1e-6) return;

        cairo_save(pen);
        // In this order the content is scaled first, then turned, then moved, so "at" is measured
        // in the surrounding layer's units whatever the layer's own rotation and scale.
        cairo_translate(pen, at.x, at.y);
        cairo_rotate(pen, toRadians(float(layer["rotate"].toNumber())));
        cairo_scale(pen, scale.x, scale.y);
        // The clip is traced after the transforms and so moves with the layer. It stays on this
        // pen, so a layer painted apart is clipped when its finished sheet is laid down, halos
        // included.
        if (layer.has("clip")) {
            traceShape(pen, layer["clip"], width_, height_);
            cairo_clip(pen);
        }
        // A group that fades or blends must do so as one picture; otherwise overlapping layers
        // would show through each other. Without either, its layers go straight onto the target
        // and their own blends reach what is already there.
        const bool isGroup = layer.has("layers") && (alpha < 1 || layer.has("blend"));
        cairo_set_operator(pen, blendOf(layer));
        if (isFiltered || isGroup) {
            paintApart(pen, layer, alpha);
        } else {
            paintContent(pen, layer, alpha);
        }
        cairo_restore(pen);
    }

private:
    Color colorOf(const Value& value, const char* otherwise) const {
        return palette_.color(value.isNothing() ? otherwise : value.toText());
    }

    // A gradient that gives no places spans the current path.
    static cairo_pattern_t* gradientOf(cairo_t* pen, const Value& paint) {
        const auto number = [&](const char* key, int position) { return paint[key][position].toNumber(); };
        if (paint.has("linear")) {
            return cairo_pattern_create_linear(number("linear", 1), number("linear", 2), number("linear", 3),
                                               number("linear", 4));
        }
        if (paint["radial"].isTable()) {
            const double x = number("radial", 1), y = number("radial", 2);
            return cairo_pattern_create_radial(x, y, 0, x, y, number("radial", 3));
        }
        // The extents are those of the path now on the pen, so the shape must be traced before its
        // paint is set.
        double left = 0, top = 0, right = 0, bottom = 0;
        cairo_path_extents(pen, &left, &top, &right, &bottom);
        if (paint.has("across")) return cairo_pattern_create_linear(left, 0, right, 0);
        if (!paint.has("round")) return cairo_pattern_create_linear(0, top, 0, bottom);
        // A pattern's matrix leads from the pen's space to the pattern's, so this one maps the
        // path's box onto the unit circle, giving an ellipse. For a box from x = 10 to 50 the
        // factor is 0.05: 30 becomes 0 and 50 becomes 1. The lower limit of 0.01 prevents a
        // division by 0 for a flat path.
        cairo_pattern_t* gradient = cairo_pattern_create_radial(0, 0, 0, 0, 0, 1);
        cairo_matrix_t toUnit;
        cairo_matrix_init_scale(&toUnit, 2 / std::max(right - left, 0.01), 2 / std::max(bottom - top, 0.01));
        cairo_matrix_translate(&toUnit, -(left + right) / 2, -(top + bottom) / 2);
        cairo_pattern_set_matrix(gradient, &toUnit);
        return gradient;
    }

    void setPaint(cairo_t* pen, const Value& paint, double alpha) const {
        if (!paint.isTable()) {
            const Color color = colorOf(paint, "#FFFFFF");
            return cairo_set_source_rgba(pen, color.r / 255., color.g / 255., color.b / 255., color.a / 255. * alpha);
        }
        cairo_pattern_t* gradient = gradientOf(pen, paint);
        cairo_set_source(pen, gradient);
        // The pen holds its own reference, so the gradient lives on while the stops are added, and
        // nothing leaks if a stop throws.
        cairo_pattern_destroy(gradient);
        // The colours are the table's own items unless one of these keys is present; "across" and
        // "round" can thus hold the colours themselves.
        auto stops = paint.items();
        for (const char* key : {"stops", "across", "round"}) {
            if (paint.has(key)) stops = paint[key].items();
        }
        // This also keeps the division by size - 1 below from being one by 0.
        if (stops.size() < 2) throw RecipeError("a gradient needs two colours");
        for (size_t index = 0; index < stops.size(); ++index) {
            const std::string stop = stops[index].toText();
            const size_t mark = stop.find('@');
            const Color color = palette_.color(stop.substr(0, mark));
            const double place =
                mark == stop.npos ? double(index) / double(stops.size() - 1) : Value(stop.substr(mark + 1)).toNumber();
            cairo_pattern_add_color_stop_rgba(gradient, place, color.r / 255., color.g / 255., color.b / 255.,
                                              color.a / 255. * alpha);
        }
    }

    // Leaves the path in place, so that paintShape can fill or stroke it again.
    void stroke(cairo_t* pen, const Value& paint, double width, double alpha) const {
        setPaint(pen, paint, alpha);
        cairo_set_line_width(pen, width);
        cairo_set_line_cap(pen, CAIRO_LINE_CAP_ROUND);
        cairo_set_line_join(pen, CAIRO_LINE_JOIN_ROUND);
        cairo_stroke_preserve(pen);
    }

    void paintShape(cairo_t* pen, const Value& layer, double alpha) const {
        traceShape(pen, layer, width_, height_);
        // The edge is stroked at twice its width before the fill, which then covers the inner
        // half. An edge of 3 is drawn 6 wide, and 3 remain visible around an opaque fill.
        if (layer.has("edge")) stroke(pen, layer["edge"][1], 2 * layer["edge"][2].toNumber(1), alpha);
        // A layer with neither fill nor stroke is still filled, in setPaint's default colour.
        if (layer.has("fill") || !layer.has("stroke")) {
            setPaint(pen, layer["fill"], alpha);
            cairo_fill_preserve(pen);
        }
        if (layer.has("stroke")) {
            // The dashes are set after the edge is drawn, so they affect only the stroke. An empty
            // list means a solid line.
            std::vector<double> dashes;
            for (const Value& length : layer["dash"].items()) dashes.push_back(length.toNumber());
            cairo_set_dash(pen, dashes.data(), int(dashes.size()), 0);
            stroke(pen, layer["stroke"], layer["width"].toNumber(1), alpha);
        }
        // The path would survive cairo_restore and become part of the next layer's shape.
        cairo_new_path(pen);
    }

    static void paintEmoji(cairo_t* pen, const Value& layer, double alpha) {
        const Picture emoji = emojiPicture(layer["emoji"].toText());
        // The size is the height: an emoji 128 pixels high at size 48 is scaled by 0.375. Its
        // centre lies on the layer's origin.
        const double scale = layer["size"].toNumber(48) / emoji.height();
        cairo_scale(pen, scale, scale);
        cairo_set_source_surface(pen, emoji.surface(), -emoji.width() / 2., -emoji.height() / 2.);
        cairo_paint_with_alpha(pen, alpha);
    }

    // Drawn as large as it will be seen.
    void paintFigure(cairo_t* pen, const Value& layer, double alpha) const {
        cairo_matrix_t place;
        cairo_get_matrix(pen, &place);
        const double size = layer["size"].toNumber(72);
        const Value& center = layer["center"];
        // hypot gives the length of one unit of x on the sheet. At size 72 under a scale of 2 the
        // figure is rendered 144 pixels wide, and the cairo_scale below halves it in the layer's
        // units, so its pixels land one to one.
        const Shot shot{{float(center[1].toNumber()), float(center[2].toNumber(60)), float(center[3].toNumber())},
                        float(layer["span"].toNumber(150)),
                        std::max(1, int(std::lround(size * std::hypot(place.xx, place.yx))))};
        const Picture figure = figurePicture(layer["figure"], shot, palette_);
        cairo_scale(pen, size / figure.width(), size / figure.height());
        cairo_set_source_surface(pen, figure.surface(), -figure.width() / 2., -figure.height() / 2.);
        cairo_paint_with_alpha(pen, alpha);
    }

    // Wide clouds are worked out coarsely and enlarged, which nobody sees.
    void paintCloudsInShape(cairo_t* pen, const Value& layer, double alpha) const {
        const Value& given = layer["clouds"];
        const Vec2 puff = pairOf(given["size"], 64);
        // A puff 96 wide is computed in steps of 4, which leaves 24 noise pixels across it. Puffs
        // of 24 or less are computed at full detail.
        const Vec2 step{std::max(1.f, puff.x / 24), std::max(1.f, puff.y / 24)};
        traceShape(pen, layer, width_, height_);
        double left = 0, top = 0, right = 0, bottom = 0;
        cairo_path_extents(pen, &left, &top, &right, &bottom);
        cairo_clip(pen);
        // The spare cells keep the picture's soft border outside the shape. A shape 100 wide with
        // steps of 4 gets 28 cells, laid from -1 to 27 where 0 to 25 are needed.
        const Picture clouds =
            paintClouds(int((right - left) / step.x) + 3, int((bottom - top) / step.y) + 3,
                        {colorOf(layer["fill"], "#FFFFFF"), puff.x / step.x, puff.y / step.y,
                         float(given["from"].toNumber(0.4)), float(given["to"].toNumber(0.8)), given["seed"].toInt()});
        cairo_translate(pen, left, top);
        cairo_scale(pen, step.x, step.y);
        cairo_set_source_surface(pen, clouds.surface(), -1, -1);
        cairo_paint_with_alpha(pen, alpha);
    }

    // The first key found decides, so an emoji wins over a figure, and both over clouds and nested
    // layers.
    void paintContent(cairo_t* pen, const Value& layer, double alpha) const {
        if (layer.has("emoji")) return paintEmoji(pen, layer, alpha);
        if (layer.has("figure")) return paintFigure(pen, layer, alpha);
        if (layer.has("clouds")) return paintCloudsInShape(pen, layer, alpha);
        if (!layer.has("layers")) return paintShape(pen, layer, alpha);
        // The alpha can be left out, since it is 1 here: paintLayer sends fading groups to
        // paintApart, which passes 1.
        for (const Value& inner : layer["layers"].items()) paintLayer(pen, inner);
    }

    // Paints the layer on a sheet of its own, so that filters and blends see only it.
    void paintApart(cairo_t* pen, const Value& layer, double alpha) const {
        cairo_matrix_t place;
        cairo_get_matrix(pen, &place);
        // Each sheet has the full size and the pen's present matrix, so content and mask fall on
        // the same pixels as they would on the target.
        const auto sheetOf = [&](const Value& content, auto method, auto... arguments) {
            const Picture sheet(width_, height_);
            const Pen own = penFor(sheet);
            cairo_set_matrix(own.get(), &place);
            (this->*method)(own.get(), content, arguments...);
            return sheet;
        };
        // Painted at full alpha, because the layer's alpha is applied once, to the finished piece.
        Picture sheet = sheetOf(layer, &Painter::paintContent, 1.);
        // The mask is itself a layer, placed within this one's transform. Only its opacity
        // matters.
        if (layer.has("mask")) combine(sheet, sheetOf(layer["mask"], &Painter::paintLayer), CAIRO_OPERATOR_DEST_IN);
        // Filtering only the used part saves work, and the margin gives blur and halos room to
        // spread. Content from x = 100, 50 wide, with a margin of 10 is cut from 90 with a width
        // of 70.
        const Box used = sheet.usedBox();
        if (used.width == 0) return;
        const int margin = marginOf(layer);
        Picture piece =
            sheet.cut({used.x - margin, used.y - margin, used.width + 2 * margin, used.height + 2 * margin});
        applyFilters(piece, layer);
        // The piece is already in the sheet's pixels, so the layer's transform must not act a
        // second time. Clip and blend still hold.
        cairo_identity_matrix(pen);
        cairo_set_source_surface(pen, piece.surface(), used.x - margin, used.y - margin);
        cairo_paint_with_alpha(pen, alpha);
    }

    // The order matters, as each step works on the result of the one before: grain is softened by
    // the blur, the outline follows the blurred shape, the glow surrounds the outline, and the
    // shadow is cast by all of it.
    void applyFilters(Picture& piece, const Value& layer) const {
        if (layer.has("saturation")) saturate(piece, layer["saturation"].toNumber());
        if (layer.has("tint")) {
            combine(piece, Picture(piece.width(), piece.height(), colorOf(layer["tint"], "")), CAIRO_OPERATOR_ATOP);
        }
        if (const Value& inner = layer["inner"]; inner.isTable()) {
            // The blurred surroundings reach in over the shape's rim, and ATOP keeps only what
            // falls inside the shape.
            const Picture shade = surroundings(piece, colorOf(inner["color"], "#00000080"), inner["blur"].toNumber(4),
                                               inner["strength"].toNumber(1));
            combine(piece, shade, CAIRO_OPERATOR_ATOP, pairOf(inner["offset"], 0));
        }
        if (layer.has("grain")) addGrain(piece, layer["grain"].toNumber());
        if (layer.has("blur")) blur(piece, layer["blur"].toNumber());
        if (const Value& outline = layer["outline"]; outline.isTable()) {
            combine(piece, silhouette(piece, colorOf(outline["color"], "#000000"), outline["width"].toNumber(1), 0, 1),
                    CAIRO_OPERATOR_DEST_OVER);
        }
        // At a strength of 1.6 a blurred coverage of about 160 out of 255 already gives the full
        // colour, so the glow stays dense near the shape.
        addHalo(piece, layer["glow"], "#FFFFFF", 1.6);
        addHalo(piece, layer["shadow"], "#00000080", 1);
    }

    void addHalo(Picture& piece, const Value& halo, const char* usualColor, double usualStrength) const {
        if (!halo.isTable()) return;
        const Picture shape = silhouette(piece, colorOf(halo["color"], usualColor), 0, halo["blur"].toNumber(4),
                                         halo["strength"].toNumber(usualStrength));
        combine(piece, shape, CAIRO_OPERATOR_DEST_OVER, pairOf(halo["offset"], 0));
    }

    int width_, height_;
    // Held by reference, so the palette must outlive the painter.
    const Palette& palette_;
};

}  // namespace

Picture paint(const Value& layers, int width, int height, const Palette& palette) {
    const Picture picture(width, height);
    const Pen pen = penFor(picture);
    for (const Value& layer : layers.items()) Painter(width, height, palette).paintLayer(pen.get(), layer);
    // An error stays with the pen and turns later calls into no-ops, so one check at the end is
    // enough for this pen.
    if (const cairo_status_t status = cairo_status(pen.get())) throw RecipeError(cairo_status_to_string(status));
    return picture;
}

Picture paint(const Value& recipe, const Palette& palette) {
    // Fractions are rounded up, so 10.2 becomes 11 pixels. A missing size becomes 0, which the
    // Picture constructor rejects.
    const Vec2 size = pairOf(recipe["size"], 0);
    return paint(recipe["layers"], int(std::ceil(size.x)), int(std::ceil(size.y)), palette);
}

}  // namespace vuro::art
