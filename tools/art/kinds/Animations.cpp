/*
 * Turns recipes into sprite animations and skeletons for the client. Both ways paint their pieces,
 * pack them into one page and write JSON that names the page and each piece's box on it. Boxes are
 * matched to pieces by position alone, so the order of the pieces must stay the same from painting
 * to writing.
 */
#include "art/kinds/Animations.h"

#include "art/paint/Atlas.h"
#include "art/paint/Painter.h"
#include "base/Json.h"

namespace vuro::art {
namespace {

Value listOf(Box box) { return Value::list({box.x, box.y, box.width, box.height}); }

}  // namespace

void makeAnimation(Job& job) {
    const Value& recipe = job.recipe();
    const int width = recipe["size"][1].toInt(), height = recipe["size"][2].toInt();
    const int originX = recipe["origin"][1].toInt(width / 2), originY = recipe["origin"][2].toInt(height / 2);
    if (recipe["frames"].length() == 0) throw RecipeError("an animation needs frames");

    std::vector<Picture> pieces;
    std::vector<Value> frames;
    for (Value layer : recipe["frames"].items()) {
        Value& frame = frames.emplace_back();
        // These two keys belong to the frame's description, so they are moved there and cleared
        // before the layer is painted.
        for (const char* key : {"units", "attack"}) {
            frame.set(key, layer[key]);
            layer.set(key, {});
        }
        // Wrapping the layer puts the recipe's coordinates relative to the origin.
        const Value placed = Value::table({{"at", Value::list({originX, originY})}, {"layers", Value::list({layer})}});
        const Picture whole = paint(Value::list({placed}), width, height, job.palette());
        Box used = whole.usedBox();
        // An empty frame keeps one pixel, so that it still has a piece to pack and a box.
        if (used.width == 0) used = {0, 0, 1, 1};
        pieces.push_back(whole.cut(used));
        // From the origin to the centre of the cut piece, with y upwards. With the origin at (50,
        // 40), a used box at (60, 10) of 20 by 30 gives (20, 15).
        frame.set("offset", Value::list({used.x + used.width / 2. - originX, originY - used.y - used.height / 2.}));
    }
    const Atlas atlas = pack(pieces);
    Value described = Value::list();
    for (size_t at = 0; at < frames.size(); ++at) described.append(frames[at].set("rect", listOf(atlas.boxes[at])));

    const std::string page = job.pathWithExtension(".png");
    job.write(page, atlas.picture.png());
    job.write(job.path(), toJson(Value::table({{"image", fileName(page)},
                                               {"size", recipe["size"]},
                                               {"delay", recipe["delay"].toNumber(0.07)},
                                               {"frames", described}})));
}

void makeSkeleton(Job& job) {
    std::vector<Picture> pieces;
    // Painted in the order of fields(), by which writeSkeleton pairs names with boxes.
    for (const auto& image : job.recipe()["images"].fields()) pieces.push_back(paint(image.value, job.palette()));
    writeSkeleton(job, job.path(), job.recipe(), pieces);
}

void writeSkeleton(Job& job, const std::string& path, const Value& recipe, const std::vector<Picture>& pieces) {
    const auto images = recipe["images"].fields();
    const Atlas atlas = pack(pieces);
    Value regions = Value::table();
    for (size_t at = 0; at < images.size(); ++at) regions.set(images[at].key, listOf(atlas.boxes[at]));

    const std::string stem = path.substr(0, path.find_last_of('.')), page = stem + ".png";
    job.write(page, atlas.picture.png());
    job.write(stem + ".atlas", toJson(Value::table({{"image", fileName(page)}, {"regions", regions}})));
    job.write(path, toJson(Value::table({{"bones", recipe["bones"]}, {"animations", recipe["animations"]}})));
}

}  // namespace vuro::art
