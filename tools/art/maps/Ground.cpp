/*
 * Paints a map's ground on one canvas and cuts that into tiles and a small overview. The recipe's
 * grounds are laid from the lowest up, each with its scattered things, then come the marks of flat
 * props and at last the shadows of upright ones. Later paint covers earlier paint, so this order
 * decides what is seen. The painter keeps references to the job and the map, which must outlive
 * it.
 */
#include "art/maps/Ground.h"

#include <utility>

#include "art/Noise.h"
#include "art/maps/Coat.h"
#include "art/paint/Painter.h"
#include "engine/map/MapFormat.h"

namespace vuro::art {
namespace {

MapFile readMap(Job& job) {
    const std::string path = job.recipe()["map"].toText();
    try {
        MapFile map = parseMap(job.read(path), job.read(kPropKindsPath));
        if (map.ground.squares.empty()) throw MapError("there is no [ground]");
        // Map and recipe must name each other, because the tiles are written to paths that the
        // map's ground supplies.
        if (map.ground.picture != job.path()) throw MapError("it names another picture");
        return map;
    } catch (const MapError& error) {
        throw RecipeError(path + ", " + error.what());
    }
}

class GroundPainter {
public:
    GroundPainter(Job& job, const MapFile& map)
        : job_(job), map_(map), canvas_(int(map.size.width), int(map.size.height), kBlack) {}

    void paintGrounds() {
        const auto& names = map_.ground.names;
        const auto grounds = job_.recipe()["grounds"].items();
        // Checked before any painting: each ground the map names needs a recipe. The reverse is
        // allowed, and recipes the map doesn't use are skipped below.
        for (const std::string& name : names) {
            if (std::ranges::none_of(grounds, [&](const Value& ground) { return ground["name"].toText() == name; }))
                throw RecipeError("unknown ground \"" + name + "\"");
        }
        // The recipe's order decides which ground lies on top, not the map's. The first one in use
        // fills the whole map, so that soft borders of later grounds blend into it and not into
        // the black canvas.
        for (bool isLowest = true; const Value& ground : grounds) {
            const auto name = std::ranges::find(names, ground["name"].toText());
            if (name == names.end()) continue;
            Field distance =
                std::exchange(isLowest, false)
                    ? Field::everywhere(map_.size)
                    : Field::distanceTo(map_.ground, uint8_t(name - names.begin()), ground["round"].toNumber());
            distance.roughen(float(ground["rough"].toNumber()), ++seed_);
            paintCoat(canvas_, ground, distance, job_.palette());
            for (const Value& things : ground["scatter"].items()) scatter(things, distance);
            // Comes after the scattering, so that things in the cleared part fade together with
            // the ground.
            if (ground.has("clear")) clear(ground["clear"], distance);
        }
    }

    // Flat props, or else the shadows of upright ones, which fall the same way whether these are flipped or not.
    void paintMarks(bool flat) {
        std::map<std::pair<std::string, bool>, Picture> pictures;
        for (const MapProp& prop : map_.props) {
            const Value& mark = job_.recipe()["marks"][prop.kind];
            // A flat prop without a mark is an error, while an upright one without a mark just
            // casts no shadow.
            if (prop.flat && mark.isNothing()) throw RecipeError("no mark for the flat prop \"" + prop.kind + "\"");
            if (prop.flat != flat || mark.isNothing()) continue;
            // Each kind is painted once, and once more if flat props of it are flipped. For
            // shadows the second part stays false.
            const std::pair key(prop.kind, flat && prop.flipped);
            if (!pictures.contains(key)) pictures.emplace(key, paintAroundMiddle(mark, key.second));
            // The foot is measured from the map's lower border, but rows count from the top: on a
            // canvas 1000 high, a foot at 200 lands on row 800.
            stamp(pictures.at(key), int(prop.foot.x), canvas_.height() - int(prop.foot.y));
        }
    }

    void write() const {
        constexpr int kSide = MapGround::kTileSide, kScale = MapGround::kOverviewScale;
        const int width = canvas_.width(), height = canvas_.height();
        // Tiles are numbered row by row from the top left. Those at the right and lower borders
        // may be smaller.
        for (int number = 0, y = 0; y < height; y += kSide) {
            for (int x = 0; x < width; x += kSide) {
                write(map_.ground.tilePath(number++),
                      canvas_.cut({x, y, std::min(kSide, width - x), std::min(kSide, height - y)}));
            }
        }
        Picture overview(width / kScale, height / kScale);
        overview.draw(canvas_, 0, 0, 1. / kScale);
        write(map_.ground.overviewPath(), overview);
    }

private:
    void write(const std::string& path, const Picture& picture) const {
        // JPEG can't hold opacity, so cleared ground needs tiles in PNG.
        job_.write(path, path.ends_with(".jpg") ? picture.jpeg() : picture.png());
    }

    Picture paintAroundMiddle(const Value& recipe, bool flipped = false) const {
        const int width = recipe["size"][1].toInt(), height = recipe["size"][2].toInt();
        // Moves the origin to the middle, so that a scale of -1 mirrors the layers in place.
        const Value group = Value::table({{"at", Value::list({width / 2, height / 2})},
                                          {"scale", Value::list({flipped ? -1 : 1, 1})},
                                          {"layers", recipe["layers"]}});
        return paint(Value::list({group}), width, height, job_.palette());
    }

    void stamp(const Picture& picture, int x, int y) {
        canvas_.draw(picture, x - picture.width() / 2, y - picture.height() / 2);
    }

    // Lets the map's background show through. The cliff under the upper border stays.
    void clear(const Value& recipe, const Field& distance) {
        // A span of at least 1 keeps the division below from failing when "to" is absent or no
        // greater than "from".
        const float from = float(recipe["from"].toNumber()),
                    span = std::max(float(recipe["to"].toNumber()) - from, 1.f);
        const int cliff = std::max(recipe["cliff"].toInt(), 0);
        Pixel* pixel = canvas_.pixels().data();
        for (int y = 0; y < canvas_.height(); ++y) {
            for (int x = 0; x < canvas_.width(); ++x, ++pixel) {
                // The distance counts from the nearer of this pixel and the one `cliff` rows
                // higher. With a cliff of 40, a pixel 30 rows under the upper border looks back to
                // a point outside and so is kept.
                const float inside = std::min(distance.at(x, y), distance.at(x, std::max(y - cliff, 0)));
                const float kept = 1 - std::clamp((inside - from) / span, 0.f, 1.f);
                // Colours are stored multiplied by their opacity, so all four channels shrink
                // together.
                for (uint8_t* channel : {&pixel->b, &pixel->g, &pixel->r, &pixel->a})
                    *channel = uint8_t(*channel * kept);
            }
        }
    }

    // One try in each square of a grid, from the top down, so that nearer things cover farther ones.
    void scatter(const Value& things, const Field& distance) {
        std::vector<Picture> pictures;
        for (const Value& recipe : things["pictures"].items()) pictures.push_back(paintAroundMiddle(recipe));
        // Steps of ten keep the draws seed + 0 to seed + 2 apart from those of the next scatter.
        const int every = things["every"].toInt(), seed = seed_ += 10;
        // With an `every` of 0 the loops below would never end.
        if (pictures.empty() || every < 1) throw RecipeError("a scatter needs \"pictures\" and \"every\"");
        const double from = things["from"].toNumber(8), to = things["to"].toNumber(1e9);
        const double clumps = things["clumps"].toNumber();
        for (int top = 0; top < canvas_.height(); top += every) {
            for (int left = 0; left < canvas_.width(); left += every) {
                const auto chance = [&](int which, size_t count) {
                    return int(randomAt(left, top, seed + which) * count);
                };
                // The last squares of the grid may reach over the canvas, so the spot is held
                // inside it.
                const int x = std::min(left + chance(0, every), canvas_.width() - 1);
                const int y = std::min(top + chance(1, every), canvas_.height() - 1);
                const float inside = distance.at(x, y);
                if (inside < from || inside > to || cloudNoise(x / 170.f, y / 120.f, seed, 2) < clumps) continue;
                stamp(pictures[chance(2, pictures.size())], x, y);
            }
        }
    }

    Job& job_;
    const MapFile& map_;
    Picture canvas_;
    // Grows with each painted ground and each scatter, so inserting one changes the random look of
    // those after it.
    int seed_ = 0;
};

}  // namespace

void makeGround(Job& job) {
    const MapFile map = readMap(job);
    GroundPainter painter(job, map);
    painter.paintGrounds();
    painter.paintMarks(true);
    painter.paintMarks(false);
    painter.write();
}

}  // namespace vuro::art
