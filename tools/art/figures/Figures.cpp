/*
 * Writes everything a figure recipe asks for: a far and a near model, their textures, the clips,
 * the portraits and the models listed under "with". One palette, widened by the recipe's colours,
 * serves all of these and is handed on to the "with" models. The near figure is shaped first and
 * passes its swatches to the far one, so that one swatch texture fits both. A single picture of a
 * figure can also be drawn without writing files.
 */
#include "art/figures/Figures.h"

#include <cairo.h>

#include "art/figures/GltfWriter.h"
#include "art/kinds/Animations.h"
#include "art/paint/Painter.h"
#include "base/Text.h"

namespace vuro::art {
namespace {

constexpr int kSwatchWidth = 4, kSwatchHeight = 32;

std::string textOr(const Value& text, const char* otherwise) { return text.isNothing() ? otherwise : text.toText(); }

Palette withColors(Palette palette, const Value& colors) {
    for (const auto& [name, color] : colors.fields()) palette.define(name.toText(), color.toText());
    return palette;
}

// Hair has a sheen a little below its top.
Picture swatchTexture(const Figure& figure, const Palette& palette) {
    // Swatches that no colour uses stay white.
    Picture texture(Figure::kMaxSwatches * kSwatchWidth, kSwatchHeight, kWhite);
    const auto pixels = texture.pixels();
    for (int swatch = 0; const std::string& name : figure.swatches) {
        const Color color = palette.color(name);
        for (int y = 0; y < kSwatchHeight; ++y) {
            const float down = float(y) / (kSwatchHeight - 1);
            // The sheen peaks a fifth of the way down and is gone a seventh of the height above
            // and below that.
            const float sheen = name == "hair" ? std::max(0.f, 1 - std::abs(down - 0.2f) * 7) : 0;
            const auto shade = [&](uint8_t value) {
                // From 1.06 at the top to 0.89 at the bottom: 200 becomes 212 and 178. Bright
                // values stop at 255 instead of wrapping round. The added 18 lets even black hair
                // shine.
                return uint8_t(std::min(255.f, value * (1.06f - 0.17f * down + 0.25f * sheen) + 18 * sheen));
            };
            std::ranges::fill(pixels.subspan(y * texture.width() + swatch * kSwatchWidth, kSwatchWidth),
                              Pixel{shade(color.b), shade(color.g), shade(color.r), 255});
        }
        ++swatch;
    }
    // The pixels were written past cairo, which has to be told before it draws from the surface.
    cairo_surface_mark_dirty(texture.surface());
    return texture;
}

Shot::Shows shownBy(const Value& name) {
    if (name == "face") return Shot::Shows::Face;
    return name == "hair" ? Shot::Shows::Hair : Shot::Shows::All;
}

// On the map a figure looks up to the camera; in pictures it doesn't.
Figure standingAtEase(const Figure& figure, const Value& recipe) {
    // The first key of the idle motion serves as the pose, so that motion needs at least one.
    Pose atEase = makeMotion(figure, recipe, "idle").keys.front();
    if (const int head = figure.findBone("head"); head >= 0) atEase.turns[head] = {};
    return posed(figure, atEase);
}

void makePortraits(Job& job, const Figure& figure, const Value& recipe, const Palette& palette) {
    const auto size = float(recipe["size"].toNumber(1));
    const Picture swatches = swatchTexture(figure, palette);
    const auto draw = [&](const Figure& shown, const Value& view, const Value& wanted) {
        // Painted anew for each picture, because the mood is drawn right onto it.
        Picture face = paint(recipe["face"], palette);
        face.draw(paint(wanted["mood"], face.width(), face.height(), palette), 0, 0);
        // The figure already has its size, so the centre and span of the view must be scaled to
        // match. The side is in pixels and stays.
        const Shot shot{vec3Of(view["center"]) * size, float(view["span"].toNumber(100)) * size, view["side"].toInt(80),
                        shownBy(wanted["shows"])};
        Picture picture = paint(wanted["ground"], shot.side, shot.side, palette);
        picture.draw(portrait(shown, swatches, face, shot), 0, 0);
        return picture;
    };

    const Value& view = recipe["portrait"];
    for (const Value& wanted : view["pictures"].items())
        job.write(wanted["path"].toText(), draw(figure, view, wanted).png());
    for (const Value& skeleton : view["skeletons"].items()) {
        // Skeleton pieces show the figure at ease, the pictures above as it was shaped.
        const Figure standing = standingAtEase(figure, recipe);
        std::vector<Picture> pieces;
        for (const auto& image : skeleton["images"].fields()) pieces.push_back(draw(standing, skeleton, image.value));
        writeSkeleton(job, skeleton["path"].toText(), skeleton, pieces);
    }
}

void makeModel(Job& job, const std::string& path, const Value& recipe, const Palette& outerPalette) {
    // Keeps the final slash. Without a slash in the path, npos + 1 is 0 and the folder is empty.
    const std::string folder = path.substr(0, path.find_last_of('/') + 1);
    // The recipe's "colors" are defined last, after its own defaults and the colours from outside.
    const Palette palette = withColors(withColors(outerPalette, recipe["defaultColors"]), recipe["colors"]);
    const Figure near = shapeFigure(recipe, Distance::Near);
    // Colours of parts marked "near" are missing in the far figure. Starting from the near
    // swatches gives them a place in its texture all the same.
    const Figure figure = shapeFigure(recipe, Distance::Far, near.swatches);
    const MeshNames names{textOr(recipe["mesh"], "body"), textOr(recipe["texture"], "body.a16"),
                          textOr(recipe["faceTexture"], "face.a16")};
    const std::string nearFile = "near_" + fileName(path);
    job.write(path, modelFile(figure, names, nearFile));
    job.write(folder + nearFile, modelFile(near, {names.body}));

    job.write(folder + names.bodyTexture, swatchTexture(figure, palette).png());
    if (!figure.face.indices.empty()) job.write(folder + names.faceTexture, paint(recipe["face"], palette).png());
    // A dye is the same row of swatches in other colours, so the model's uvs fit it unchanged.
    for (const Value& dye : recipe["dyes"].items()) {
        job.write(folder + dye["texture"].toText(), swatchTexture(figure, withColors(palette, dye["colors"])).png());
    }

    for (const Value& clip : recipe["clips"].items()) {
        // A plain text names both the file and the motion, a table names them apart.
        const std::string file = (clip.isTable() ? clip["file"] : clip).toText(),
                          motion = (clip.isTable() ? clip["moves"] : clip).toText();
        // The bones don't depend on the distance, so a clip made from the far figure fits the near
        // one too.
        job.write(folder + file + ".c3b", clipFile(figure, makeMotion(figure, recipe, motion)));
    }

    if (recipe["portrait"].isTable()) makePortraits(job, near, recipe, palette);
    for (const Value& other : recipe["with"].items()) makeModel(job, other["path"].toText(), other, palette);
}

}  // namespace

void makeFigure(Job& job) { makeModel(job, job.path(), job.recipe(), job.palette()); }

Picture figurePicture(const Value& recipe, Shot shot, const Palette& outerPalette) {
    const auto size = float(recipe["size"].toNumber(1));
    // The scaling works on the function's own copy of the shot.
    shot.center = shot.center * size;
    shot.span *= size;
    const Palette palette = withColors(withColors(outerPalette, recipe["defaultColors"]), recipe["colors"]);
    const Figure standing = standingAtEase(shapeFigure(recipe, Distance::Near), recipe);
    return portrait(standing, swatchTexture(standing, palette), paint(recipe["face"], palette), shot);
}

}  // namespace vuro::art
