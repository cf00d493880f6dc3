/*
 * Turns a layer into a cairo path without painting it. traceShape empties the path, then runs the
 * first entry of kShapes whose key the layer holds, or traces an inset box if it holds none. The
 * tracers read their numbers from the layer and append to the path, counting on that empty start.
 * A wrong count of numbers or malformed path text throws RecipeError, which can leave the path
 * half built.
 */
#include "art/paint/Shapes.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>
#include <numbers>

#include "art/Job.h"
#include "art/Noise.h"

namespace vuro::art {
namespace {

constexpr double kPi = std::numbers::pi, kDegree = kPi / 180;

template <size_t Count>
std::array<double, Count> numbers(const Value& layer, std::string_view key) {
    const auto items = layer[key].items();
    // The exact count keeps the transform below in bounds and fills every slot: a fifth number for
    // "rect" would land past the array.
    if (items.size() != Count) throw RecipeError(valueToString("\"", key, "\" takes ", Count, " numbers"));
    std::array<double, Count> result;
    std::ranges::transform(items, result.begin(), [](const Value& item) { return item.toNumber(); });
    return result;
}

// A negative radius bites the corners out.
void traceBox(cairo_t* pen, double x, double y, double width, double height, double radius) {
    // The radius is held to half the shorter side, so arcs can't overlap: 30 on a 100 by 40 box
    // becomes 20. Bites are centred on the corners themselves, hence in = 0.
    const double size = std::min({std::abs(radius), width / 2, height / 2}), in = radius < 0 ? 0 : size;
    const double corners[][2] = {
        {x + width - in, y + height - in}, {x + in, y + height - in}, {x + in, y + in}, {x + width - in, y + in}};
    // Starts at the bottom right and goes clockwise on screen, as y grows downwards. Cairo joins
    // each arc to the one before with a straight line, which makes the sides.
    for (int corner = 0; corner < 4; ++corner) {
        const auto [cx, cy] = corners[corner];
        const double start = corner * kPi / 2;
        if (radius < 0) {
            cairo_arc_negative(pen, cx, cy, size, start + 1.5 * kPi, start + kPi);
        } else {
            cairo_arc(pen, cx, cy, size, start, start + kPi / 2);
        }
    }
    cairo_close_path(pen);
}

void traceEllipse(cairo_t* pen, double x, double y, double across, double down) {
    // A zero scale would put the pen in an error state, and cairo then ignores later drawing.
    if (across <= 0 || down <= 0) return;
    cairo_save(pen);
    cairo_translate(pen, x, y);
    cairo_scale(pen, across, down);
    cairo_arc(pen, 0, 0, 1, 0, 2 * kPi);
    cairo_close_path(pen);
    // Undoes the scaling only: the path keeps its stretched points, and a later stroke keeps an
    // even width.
    cairo_restore(pen);
}

void traceStar(cairo_t* pen, const Value& layer) {
    const auto [x, y, outer, inner, points] = numbers<5>(layer, "star");
    for (int corner = 0; corner < 2 * points; ++corner) {
        // Corner 0 points straight up; 5 points give 10 corners 36 degrees apart, the odd ones on
        // the inner radius.
        const double radius = corner % 2 ? inner : outer, angle = corner * kPi / points;
        cairo_line_to(pen, x + radius * std::sin(angle), y - radius * std::cos(angle));
    }
    cairo_close_path(pen);
}

// SVG's commands M, L, H, V, Q, C and Z; small letters count from the current point.
void tracePath(cairo_t* pen, const Value& layer) {
    const std::string text = layer["path"].toText();
    const char* at = text.c_str();
    const auto skipBlanks = [&] {
        while (*at == ' ' || *at == ',') ++at;
        return *at;
    };
    for (char command = 0; skipBlanks();) {
        // Without a new letter the last command repeats, so "L 1 1 2 2" draws two lines. After Z
        // the command is 0, and loose numbers throw.
        if (std::isalpha(uint8_t(*at))) command = *at++;
        double x = 0, y = 0;
        // Taken once per command, so all small-letter points of one curve count from its start,
        // not from each other.
        cairo_get_current_point(pen, &x, &y);
        const auto read = [&](double current) {
            skipBlanks();
            char* end = nullptr;
            const double number = std::strtod(at, &end);
            if (end == at) throw RecipeError("a number is missing in the path \"" + text + "\"");
            at = end;
            return std::islower(command) ? current + number : number;
        };
        const auto point = [&] { return std::array{read(x), read(y)}; };
        switch (std::toupper(command)) {
            case 'M': {
                const auto to = point();
                cairo_move_to(pen, to[0], to[1]);
                command = command == 'M' ? 'L' : 'l';
                break;
            }
            case 'L': {
                const auto to = point();
                cairo_line_to(pen, to[0], to[1]);
                break;
            }
            case 'H': cairo_line_to(pen, read(x), y); break;
            case 'V': cairo_line_to(pen, x, read(y)); break;
            case 'Q': {
                const auto by = point(), to = point();
                // Cairo has only cubic curves, so each control point lies two thirds of the way
                // from an end to the quadratic one: from 0 to 90 with control 30, they are 20 and
                // 50.
                cairo_curve_to(pen, (x + 2 * by[0]) / 3, (y + 2 * by[1]) / 3, (to[0] + 2 * by[0]) / 3,
                               (to[1] + 2 * by[1]) / 3, to[0], to[1]);
                break;
            }
            case 'C': {
                const auto first = point(), second = point(), to = point();
                cairo_curve_to(pen, first[0], first[1], second[0], second[1], to[0], to[1]);
                break;
            }
            case 'Z':
                cairo_close_path(pen);
                command = 0;
                break;
            default: throw RecipeError("unknown command in the path \"" + text + "\"");
        }
    }
}

// A range of mountains on the line y = base: one rough bell for each peak [x, height, half width].
void traceRidge(cairo_t* pen, const Value& layer) {
    const Value& ridge = layer["ridge"];
    const double base = ridge["base"].toNumber(), rough = ridge["rough"].toNumber(0.25);
    const int seed = ridge["seed"].toInt();
    double left = 1e9, right = -1e9;
    for (const Value& peak : ridge["peaks"].items()) {
        // At 2.2 half widths a bell is down to about 0.3% of its height, so the ends meet the base
        // almost without a step.
        left = std::min(left, peak[1].toNumber() - 2.2 * peak[3].toNumber());
        right = std::max(right, peak[1].toNumber() + 2.2 * peak[3].toNumber());
    }
    cairo_move_to(pen, left, base);
    for (double x = left; x <= right; x += 1.5) {
        const double warped = x + 90 * rough * (cloudNoise(float(x) / 45, 9, seed, 3) - 0.5);
        double height = 0;
        for (const Value& peak : ridge["peaks"].items()) {
            const double distance = std::abs(warped - peak[1].toNumber()) / peak[3].toNumber();
            // The highest bell wins instead of the sum: 60 and 40 at the same x give 60.
            height = std::max(height, peak[2].toNumber() * std::exp(-std::pow(distance, 2.2)));
        }
        cairo_line_to(pen, x, base - height * (1 + rough * (cloudNoise(float(x) / 38, 0, seed, 5) - 0.5)));
    }
    cairo_line_to(pen, right, base);
    cairo_close_path(pen);
}

struct Shape {
    std::string_view key;
    void (*trace)(cairo_t*, const Value& layer);
};
constexpr Shape kShapes[] = {
    {"rect",
     [](cairo_t* pen, const Value& layer) {
         const auto [x, y, width, height] = numbers<4>(layer, "rect");
         traceBox(pen, x, y, width, height, layer["radius"].toNumber());
     }},
    {"circle",
     [](cairo_t* pen, const Value& layer) {
         const auto [x, y, radius] = numbers<3>(layer, "circle");
         traceEllipse(pen, x, y, radius, radius);
     }},
    {"ellipse",
     [](cairo_t* pen, const Value& layer) {
         const auto [x, y, across, down] = numbers<4>(layer, "ellipse");
         traceEllipse(pen, x, y, across, down);
     }},
    {"arc",
     [](cairo_t* pen, const Value& layer) {
         const auto [x, y, radius, from, to] = numbers<5>(layer, "arc");
         // Angles run clockwise from the right. Cairo adds full turns to an end below the start,
         // so 270 to 90 passes through 0.
         cairo_arc(pen, x, y, radius, from * kDegree, to * kDegree);
     }},
    {"star", traceStar},
    {"path", tracePath},
    {"ridge", traceRidge},
    {"text", [](cairo_t* pen, const Value& layer) { traceText(pen, layer["text"].toText(), letteringOf(layer)); }},
};

}  // namespace

Lettering letteringOf(const Value& layer) {
    return {layer["size"].toNumber(24), layer["bold"].toNumber(), layer["slant"].toNumber(),
            layer["spacing"].toNumber(), layer["fit"].toNumber()};
}

void traceShape(cairo_t* pen, const Value& layer, double pictureWidth, double pictureHeight) {
    cairo_new_path(pen);
    for (const Shape& shape : kShapes) {
        if (!layer[shape.key].isNothing()) return shape.trace(pen, layer);
    }
    const double inset = layer["inset"].toNumber();
    // An inset of 10 on a picture 200 wide gives x = 10 and width 180.
    traceBox(pen, inset, inset, pictureWidth - 2 * inset, pictureHeight - 2 * inset, layer["radius"].toNumber());
}

}  // namespace vuro::art
