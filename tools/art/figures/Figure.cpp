/*
 * Builds a figure from a recipe: bones plus two triangle surfaces, body and face. The bones are
 * read first, because the parts look them up by name. The parts are then walked as a tree, each
 * handing place, bone, colour and roundness down to its members. The numbers of a shape become
 * rings of points, which are moved into the model, given smooth normals and joined into triangles.
 * A body colour gets its swatch on first use, so the order of the parts decides the layout of the
 * texture.
 */
#include "art/figures/Figure.h"

#include <algorithm>

#include "art/Job.h"

namespace vuro::art {
namespace {

// Positions count from 1. `otherwise` stands in for an entry that the recipe leaves out.
float numberAt(const Value& list, int position, float otherwise = 0) {
    return float(list[position].toNumber(otherwise));
}
float sinOf(float degrees) { return std::sin(toRadians(degrees)); }
float cosOf(float degrees) { return std::cos(toRadians(degrees)); }

// Azimuth 0 is the front, polar 0 the top.
Vec3 onSphere(float azimuth, float polar) {
    // Azimuth 90 with polar 90 gives (1, 0, 0), which is the figure's left.
    return {sinOf(polar) * sinOf(azimuth), cosOf(polar), sinOf(polar) * cosOf(azimuth)};
}

// What a part takes over from the groups around it.
struct Setting {
    Transform3 place;
    // True after an odd number of mirrorings.
    bool mirrored = false;
    std::string bone = "root", color;
    // The direction in which a section's width is measured, in the part's own space before
    // `place`.
    Vec3 across{1, 0, 0};
    // 0 leaves the choice to the shape. Caps and locks have a fixed number and don't ask.
    int sides = 0;
    int fineness = 1;  // multiplies the sides and the rings
};

// Every shape is a stack of rings with equally many points. A ring's colour reaches to the next ring.
struct Ring {
    std::vector<Vec3> points;
    std::string bone, color;
};
using Rings = std::vector<Ring>;

struct Section {
    Vec3 center;
    // Measured from the centre: a width of 8 makes a tube 16 across.
    float width = 0, depth = 0;
    std::string bone, color;
};

// Puts a section on a curve between each two. The curve leaves a section no steeper than its shorter side allows, so
// that a hem doesn't bend the robe above it. Where the bone changes, the stretch stays straight.
std::vector<Section> rounded(const std::vector<Section>& sections) {
    std::vector<Section> result{sections.front()};
    for (size_t i = 0; i + 1 < sections.size(); ++i) {
        // At either end the section stands in for its missing neighbour. That gap is 0, and bend()
        // then adds nothing.
        const Section &before = sections[i > 0 ? i - 1 : 0], &from = sections[i], &to = sections[i + 1],
                      &after = sections[std::min(i + 2, sections.size() - 1)];
        const auto gap = [](const Section& a, const Section& b) { return (a.center - b.center).length(); };
        const float span = gap(from, to), back = gap(before, from), ahead = gap(to, after);
        // Half the step, pulled by how much the neighbouring steps differ from it. With equal gaps
        // this comes to (9 from + 9 to - before - after) / 16: widths 0, 10, 10, 0 give 11.25
        // between the two tens.
        const auto middle = [&](auto member) {
            const auto step = to.*member - from.*member;
            const auto bend = [&](auto otherStep, float otherSpan) {
                if (otherSpan == 0) return step * 0.f;
                // The neighbour's step is stretched to this span first, so that unequal gaps can
                // be compared. A neighbour a quarter as long as the span counts a quarter as much.
                return (otherStep * (span / otherSpan) - step) * (std::min(1.f, otherSpan / span) / 16);
            };
            return from.*member + step * 0.5f + bend(from.*member - before.*member, back) -
                   bend(after.*member - to.*member, ahead);
        };
        if (span > 0 && from.bone == to.bone) {
            // The curve can swing below zero: widths 10, 0, 0, 10 give -1.25 in the middle, which
            // would turn the ring over.
            result.push_back({middle(&Section::center), std::max(0.f, middle(&Section::width)),
                              std::max(0.f, middle(&Section::depth)), from.bone, from.color});
        }
        result.push_back(to);
    }
    return result;
}

Rings tube(std::vector<Section> sections, Vec3 across, int sides, int fineness) {
    // Has to come before rounded(), which takes a first section for granted.
    if (sections.size() < 2) throw RecipeError("a tube needs two sections");
    // Each pass adds up to one section per stretch: 3 become 5, then 9.
    if (fineness > 1) sections = rounded(rounded(sections));
    sides *= fineness;
    Rings rings;
    for (size_t i = 0; i < sections.size(); ++i) {
        const Section& section = sections[i];
        // From the neighbour before to the one after, so that a ring at a bend shares the angle
        // between both stretches. If these two lie in one place, the line from the first to the
        // last section serves instead.
        Vec3 along = sections[std::min(i + 1, sections.size() - 1)].center - sections[i > 0 ? i - 1 : 0].center;
        if (along.length() == 0) along = sections.back().center - sections.front().center;
        // For a tube that runs down, with `across` (1, 0, 0), deep is (0, 0, 1) and wide (1, 0,
        // 0). Side 0 is then in front and the next ones go to the left, the order in which
        // forEachTriangle() faces outwards. `across` must not run along the tube, or nothing is
        // square to both.
        const Vec3 deep = along.cross(across).unit(), wide = deep.cross(along).unit();
        Ring& ring = rings.emplace_back(Ring{{}, section.bone, section.color});
        for (int side = 0; side < sides; ++side) {
            const float angle = 360.f * side / sides;
            ring.points.push_back(section.center + wide * (section.width * sinOf(angle)) +
                                  deep * (section.depth * cosOf(angle)));
        }
    }
    // All points of a lid lie on the centre, so it closes the end like a fan and needs no
    // triangles of its own kind.
    const auto lid = [&](const Section& end) { return Ring{std::vector(sides, end.center), end.bone, end.color}; };
    // An end without width needs no lid. The last section's colour shows on its lid alone, since a
    // ring colours the stretch after it.
    if (sections.front().width > 0) rings.insert(rings.begin(), lid(sections.front()));
    if (sections.back().width > 0) rings.push_back(lid(sections.back()));
    return rings;
}

// [x, y, z, radius or two, then "@bone" or a colour, which hold from there on]
Rings tubeOf(const Value& rows, const Setting& setting) {
    std::vector<Section> sections;
    // Kept outside the loop, because bone and colour hold until a row names others.
    Section section{.bone = setting.bone, .color = setting.color};
    float widest = 0;
    for (const Value& row : rows.items()) {
        section.center = vec3Of(row);
        section.width = numberAt(row, 4);
        // The fifth entry may already be a word, and then the depth equals the width.
        section.depth = row[5].isNumber() ? numberAt(row, 5) : section.width;
        for (const Value& word : row.items()) {
            if (!word.isText()) continue;
            const std::string text = word.toText();
            (text.starts_with('@') ? section.bone : section.color) = text.substr(text.starts_with('@'));
        }
        widest = std::max({widest, section.width, section.depth});
        sections.push_back(section);
    }
    // A widest radius of 3 gives 4 sides, 8 gives 6 and 20 gives 10, all doubled in a near figure.
    // Scales in the recipe don't count here.
    return tube(sections, setting.across,
                setting.sides ? setting.sides
                : widest < 4  ? 4
                : widest < 12 ? 6
                              : 10,
                setting.fineness);
}

// [from x, y, z, to x, y, z, half width, half thickness]: an ear, a feather, a blade
Rings leafOf(const Value& numbers, const Setting& setting) {
    const Vec3 from = vec3Of(numbers), to = vec3Of(numbers, 4);
    const float width = numberAt(numbers, 7), depth = numberAt(numbers, 8, width / 3);
    // Without girth at both ends the leaf runs out in points, and tube() adds no lids.
    const auto section = [&](float share, float girth) {
        return Section{from + (to - from) * share, width * girth, depth * girth, setting.bone, setting.color};
    };
    return tube({section(0, 0), section(0.25f, 0.9f), section(0.65f, 0.9f), section(1, 0)}, setting.across,
                setting.sides ? setting.sides : 4, setting.fineness);
}

// [x, y, z, radius or three]
Rings ballOf(const Value& numbers, const Setting& setting) {
    const float radius = numberAt(numbers, 4);
    const Vec3 center = vec3Of(numbers), radii(radius, numberAt(numbers, 5, radius), numberAt(numbers, 6, radius));
    const float largest = std::max({radii.x, radii.y, radii.z});
    const int sides = setting.fineness * (setting.sides ? setting.sides : largest < 7 ? 6 : largest < 16 ? 8 : 12);
    // A radius of 10 gives 8 sides and 5 steps, in a near figure 16 and 10.
    const int steps = sides * 2 / 3;
    Rings rings;
    for (int step = 0; step <= steps; ++step) {
        Ring& ring = rings.emplace_back(Ring{{}, setting.bone, setting.color});
        for (int side = 0; side < sides; ++side) {
            // The poles are set outright, so that all points of their rings coincide and isPoint()
            // finds them.
            const Vec3 way =
                step % steps == 0 ? Vec3(0, step ? -1 : 1, 0) : onSphere(360.f * side / sides, 180.f * step / steps);
            ring.points.push_back(center + way.times(radii));
        }
    }
    return rings;
}

// [radius, then how many degrees it reaches down in front, at the sides and behind]: hair, a helmet
Rings capOf(const Value& numbers, const Setting& setting) {
    const int sides = 14 * setting.fineness, steps = 5 * setting.fineness;
    const float radius = numberAt(numbers, 1), side = numberAt(numbers, 3);
    Rings rings;
    for (int step = 0; step <= steps + 1; ++step) {
        Ring& ring = rings.emplace_back(Ring{{}, setting.bone, setting.color});
        for (int column = 0; column < sides; ++column) {
            const float azimuth = 360.f * column / sides, forward = cosOf(azimuth);
            // Front or back counts in full up to about 40 degrees from the middle and fades
            // towards the sides. With 60 in front and 100 at the side, azimuth 60 has a share of
            // 0.65 and reaches down 74 degrees.
            const float reach =
                side + (numberAt(numbers, forward > 0 ? 2 : 4) - side) * std::min(1.f, 1.3f * std::abs(forward));
            // One ring more than the steps: it repeats the edge at three quarters of the radius,
            // which gives the edge a thickness.
            const bool tuckedIn = step > steps;
            ring.points.push_back(onSphere(azimuth, reach * std::min(step, steps) / steps) *
                                  (radius * (tuckedIn ? 0.75f : 1)));
        }
    }
    return rings;
}

// [radius, from azimuth, polar, to azimuth, polar, half width]: a strand that lies on a cap
Rings lockOf(const Value& numbers, const Setting& setting) {
    const float radius = numberAt(numbers, 1), width = numberAt(numbers, 6);
    const Vec2 from(numberAt(numbers, 2), numberAt(numbers, 3)), to(numberAt(numbers, 4), numberAt(numbers, 5));
    std::vector<Section> sections;
    for (const auto& [share, girth] : {std::pair(0.f, 0.f), {0.35f, 1.f}, {0.7f, 0.9f}, {1.f, 0.f}}) {
        const Vec2 at = from + (to - from) * share;
        // The root sinks 2 below the radius, to come out from under a cap of the same size.
        sections.push_back({onSphere(at.x, at.y) * (radius - (share == 0 ? 2 : 0)), width * girth, 3.4f * girth,
                            setting.bone, setting.color});
    }
    const float azimuth = (from.x + to.x) / 2;
    // `across` follows the azimuth at the middle of the lock, so that the strand lies flat instead
    // of on its edge.
    return tube(sections, {cosOf(azimuth), 0, -sinOf(azimuth)}, 4, setting.fineness);
}

struct Shape {
    const char* name;
    Rings (*make)(const Value&, const Setting&);
};
// The names are keys of a part. A new shape needs a maker and an entry here.
constexpr Shape kShapes[] = {{"tube", tubeOf}, {"leaf", leafOf}, {"ball", ballOf}, {"cap", capOf}, {"lock", lockOf}};

// Calls `triangle` with three (ring, point) pairs, anticlockwise seen from outside, for all that have an area.
template <class Triangle>
void forEachTriangle(const Rings& rings, Triangle triangle) {
    using Corner = std::pair<size_t, size_t>;
    // The cross product is twice the area. Beside a point ring, one of the two triangles between
    // neighbouring sides has none and drops out here.
    const auto offer = [&](Corner a, Corner b, Corner c) {
        const Vec3 origin = rings[a.first].points[a.second];
        const Vec3 area = (rings[b.first].points[b.second] - origin).cross(rings[c.first].points[c.second] - origin);
        if (area.length() > 1e-4f) triangle(std::array{a, b, c}, area.unit());
    };
    const size_t sides = rings[0].points.size();
    for (size_t ring = 0; ring + 1 < rings.size(); ++ring) {
        for (size_t side = 0; side < sides; ++side) {
            const size_t next = (side + 1) % sides;
            // Both triangles start in the earlier ring, from whose first corner addShape() takes
            // the colour.
            offer({ring, side}, {ring + 1, side}, {ring + 1, next});
            offer({ring, side}, {ring + 1, next}, {ring, next});
        }
    }
}

bool isPoint(const Ring& ring) { return (ring.points[0] - ring.points[1]).length() < 1e-4f; }

// Adds up the normals around each point, every triangle counting the same whatever its size. The
// sums still have to be brought to length 1. A point ring gathers all of them at side 0, so that
// its tip has one normal.
std::vector<std::vector<Vec3>> smoothNormals(const Rings& rings) {
    std::vector normals(rings.size(), std::vector<Vec3>(rings[0].points.size()));
    forEachTriangle(rings, [&](const auto& corners, Vec3 normal) {
        for (const auto& [ring, side] : corners) {
            Vec3& sum = normals[ring][isPoint(rings[ring]) ? 0 : side];
            sum = sum + normal;
        }
    });
    return normals;
}

class Shaper {
public:
    Shaper(const Value& recipe, Distance distance, std::vector<std::string> swatches) {
        figure_.swatches = std::move(swatches);
        const auto size = float(recipe["size"].toNumber(1));
        // Bone 0 has no parent. Every other bone needs a parent that is already in the list, so
        // "moreBones" can hang on "bones".
        figure_.bones.push_back({"root"});
        for (const auto& [name, bone] : recipe["bones"].fields()) addBone(name.toText(), bone, size);
        for (const auto& [name, bone] : recipe["moreBones"].fields()) addBone(name.toText(), bone, size);
        const Setting whole{.place = Transform3::of({}, {}, {size, size, size}),
                            .fineness = distance == Distance::Near ? 2 : 1};
        for (const Value& part : recipe["parts"].items()) addPart(part, whole);
    }

    Figure take() { return std::move(figure_); }

private:
    // A name without a final L, like "head", comes back as it is, so both sides share that bone.
    static std::string otherSide(std::string bone) {
        if (bone.ends_with('L')) bone.back() = 'R';
        return bone;
    }

    int boneNamed(const std::string& name) const {
        const int bone = figure_.findBone(name);
        if (bone < 0) throw RecipeError("there is no bone \"" + name + "\"");
        return bone;
    }

    // [parent, x, y, z, and the angles by which the game turns what hangs on it]. A left bone brings its right twin.
    void addBone(const std::string& name, const Value& row, float size) {
        const Vec3 place = vec3Of(row, 2) * size;
        const std::string parent = row[1].toText();
        figure_.bones.push_back({name, boneNamed(parent), place, Quaternion::ofAngles(vec3Of(row, 5)).inverse()});
        // The twin's parent is the twin of the parent, if that has one: what hangs on armL gets a
        // twin on armR. The row's angles go to the left bone alone.
        if (name.ends_with('L'))
            figure_.bones.push_back({otherSide(name), boneNamed(otherSide(parent)), place.times({-1, 1, 1})});
    }

    // The setting is a copy, so a part's changes reach its members but not its neighbours.
    void addPart(const Value& part, Setting setting) {
        if (part.isList()) {
            for (const Value& member : part.items()) addPart(member, setting);
            return;
        }
        if (part["near"].isTruthy() && setting.fineness == 1) return;
        // Made before the part's own place is added, so it is mirrored in the space around the
        // part: at x 10, the twin stands at -10. Without clearing "mirror" the twin would make
        // twins without end.
        if (part["mirror"].isTruthy()) {
            Setting twin = setting;
            twin.place = setting.place * Transform3::of({}, {}, {-1, 1, 1});
            twin.mirrored = !twin.mirrored;
            addPart(Value(part).set("mirror", {}), twin);
        }
        const Value& scale = part["scale"];
        const Vec3 factors = scale.isTable() ? vec3Of(scale) : Vec3(1, 1, 1) * float(scale.toNumber(1));
        setting.place =
            setting.place * Transform3::of(vec3Of(part["at"]), Quaternion::ofAngles(vec3Of(part["turn"])), factors);
        if (part.has("bone")) setting.bone = part["bone"].toText();
        if (part.has("color")) setting.color = part["color"].toText();
        if (part.has("across")) setting.across = vec3Of(part["across"]);
        // 0 keeps the shape's own choice. A near figure doubles the number later, up to 128.
        setting.sides = std::clamp(part["sides"].toInt(setting.sides), 0, 64);
        if (setting.sides > 0 && setting.sides < 3) throw RecipeError("a shape needs three sides");

        for (const Shape& shape : kShapes) {
            // One part can hold several shapes. "face" counts for these and isn't handed to the
            // members.
            if (part.has(shape.name)) addShape(shape.make(part[shape.name], setting), setting, part["face"].isTruthy());
        }
        for (const Value& member : part["parts"].items()) addPart(member, setting);
    }

    float swatchOf(const std::string& color) {
        auto& swatches = figure_.swatches;
        const size_t index = std::ranges::find(swatches, color) - swatches.begin();
        if (index == swatches.size()) swatches.push_back(color);
        if (index >= Figure::kMaxSwatches) throw RecipeError("the figure has too many colours");
        // The half aims at the middle of the swatch, away from its neighbours: swatch 3 gives 3.5
        // / 32 = 0.109.
        return (index + 0.5f) / Figure::kMaxSwatches;
    }

    // "skirt*" is skirtL on the left, skirtR on the right and their parent between them.
    int boneAt(std::string name, Vec3 position, bool mirrored) const {
        // A star needs no mirroring, because the position is already the one in the model.
        if (!name.ends_with('*')) return boneNamed(mirrored ? otherSide(name) : name);
        name.back() = position.x < 0 ? 'R' : 'L';
        return std::abs(position.x) < 0.01f ? figure_.bones[boneNamed(name)].parent : boneNamed(name);
    }

    static bool isBehind(Vec3 position, const Box3& box) { return position.z < (box.min.z + box.max.z) / 2 - 0.01f; }

    // A face is seen from the front. The back of the head takes the colour of the picture's rim: of one point there, or
    // a triangle between several would show the whole face again.
    static Vec2 faceUv(Vec3 position, const Box3& box, bool onBack) {
        if (onBack) return {0.5f, 0.01f};
        const Vec3 half = (box.max - box.min) * 0.5f, offset = position - box.min - half;
        Vec2 way(offset.x / half.x, -offset.y / half.y);
        // Triangles across the edge of the face have some corners behind the middle. These go to
        // the rim, and the 0.01 prevents a division by 0 right behind the centre.
        if (isBehind(position, box)) way = way / std::max(way.length(), 0.01f);
        return Vec2(0.5f, 0.5f) + way * 0.49f;
    }

    void addShape(Rings rings, const Setting& setting, bool isFace) {
        Box3 box;
        for (Ring& ring : rings) {
            // Mirroring turns triangles inside out. Reversing the points of each ring makes them
            // face outwards again.
            if (setting.mirrored) std::ranges::reverse(ring.points);
            for (Vec3& point : ring.points) box.include(point = setting.place.apply(point));
        }
        // Taken from the points in their final place, since uneven scales would bend normals made
        // earlier.
        const auto normals = smoothNormals(rings);
        Surface& surface = isFace ? figure_.face : figure_.body;
        // Triangles share a vertex only if colour and back agree too, as both decide its uv. Where
        // colours meet, a point is made twice with the same normal: a sharp edge in colour, but no
        // crease.
        std::map<std::tuple<size_t, size_t, std::string, bool>, uint16_t> made;
        forEachTriangle(rings, [&](const auto& corners, Vec3) {
            const std::string& color = rings[corners[0].first].color;
            const bool onBack = isFace && std::ranges::all_of(corners, [&](const auto& corner) {
                                    return isBehind(rings[corner.first].points[corner.second], box);
                                });
            for (auto [ring, side] : corners) {
                if (isPoint(rings[ring])) side = 0;
                const auto [entry, isNew] = made.try_emplace({ring, side, color, onBack}, surface.vertices.size());
                surface.indices.push_back(entry->second);
                if (!isNew) continue;
                const Vec3 position = rings[ring].points[side];
                // 0 at the top of the shape, 1 at its bottom. Heights below 1 count as 1, so that
                // a flat shape doesn't divide by 0.
                const float down = (box.max.y - position.y) / std::max(box.max.y - box.min.y, 1.f);
                const Vec2 uv = isFace ? faceUv(position, box, onBack) : Vec2(swatchOf(color), 0.03f + 0.94f * down);
                // A face leans to the light, or its chin would lie in shadow like a beard.
                const Vec3 normal = normals[ring][side].unit() + Vec3(0, isFace ? 0.4f : 0, 0);
                surface.vertices.push_back(
                    {position, normal.unit(), uv, boneAt(rings[ring].bone, position, setting.mirrored)});
            }
        });
        // Indices have 16 bits and run on through all shapes of a surface. Past that they wrap
        // round, and the throw keeps such a figure from being returned.
        if (surface.vertices.size() >= UINT16_MAX) throw RecipeError("the figure has too many vertices");
    }

    Figure figure_;
};

}  // namespace

int Figure::findBone(std::string_view name) const {
    const auto found = std::ranges::find(bones, name, &Joint::name);
    return found == bones.end() ? -1 : int(found - bones.begin());
}

Figure shapeFigure(const Value& recipe, Distance distance, std::vector<std::string> swatches) {
    return Shaper(recipe, distance, std::move(swatches)).take();
}

Vec3 vec3Of(const Value& list, int first) {
    return {numberAt(list, first), numberAt(list, first + 1), numberAt(list, first + 2)};
}

}  // namespace vuro::art
