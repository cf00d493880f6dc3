/*
 * Offers two checks on the finished files. One collects the resource paths quoted in sources and
 * layouts, and lists those that exist neither in the output nor among the resources. The other
 * puts a caption under each chosen picture, packs them together and writes the sheet as a PNG.
 */
#include "art/Review.h"

#include <algorithm>
#include <filesystem>

#include "art/Job.h"
#include "art/paint/Atlas.h"
#include "art/paint/Painter.h"
#include "base/Text.h"

namespace vuro::art {
namespace {

// Only a complete path with a folder passes. One that is put together at run time, such as
// "img/%d.png", is left out, as it names no single file.
bool isWholeResourcePath(std::string_view text) {
    constexpr std::string_view kExtensions[] = {".png", ".jpg", ".mp3", ".wav", ".fnt", ".pg2", ".apg"};
    return text.find('/') != text.npos && !text.starts_with('/') && text.find_first_of("%{<: \n") == text.npos &&
           std::ranges::any_of(kExtensions, [&](auto extension) { return text.ends_with(extension); });
}

Picture labelled(const Picture& picture, const std::string& path) {
    constexpr int kLabelHeight = 18, kLeastWidth = 96;
    constexpr double kGreatestWidth = 1280;
    // Large pictures shrink and small ones keep their size: 2560 x 1000 becomes 1280 x 500, while
    // one 20 wide is centred in a cell of 96, at x = 38.
    const double scale = std::min(1., kGreatestWidth / picture.width());
    const int width = std::max(kLeastWidth, int(picture.width() * scale)), height = int(picture.height() * scale);
    // Narrow cells have room only for the file name, without folder and extension.
    const std::string label = width > 240 ? path : fileName(path.substr(0, path.rfind('.')));
    const Value caption = Value::table(
        {{"text", label}, {"size", 12}, {"fit", width}, {"at", Value::list({width / 2, height + kLabelHeight / 2})}});
    Picture cell = paint(Value::list({caption}), width, height + kLabelHeight, Palette());
    cell.draw(picture, int(width - picture.width() * scale) / 2, 0, scale);
    return cell;
}

}  // namespace

std::vector<std::string> missingResources(const std::string& sourceFolder, const std::string& outFolder) {
    std::map<std::string, std::string> namedIn;
    for (const std::string folder : {"src/", "res/layouts/"}) {
        for (const std::string& file : filesBelow(sourceFolder + "/" + folder)) {
            // Splitting at each quote also yields the code between the texts, which the path check
            // below sorts out.
            for (std::string text : split(readFile(sourceFolder + "/" + folder + file), "\"")) {
                if (text.ends_with('\\')) text.pop_back();  // a path quoted inside a text
                if (text.starts_with("res/")) text.erase(0, 4);
                // The first file that names a path is kept, so each path is listed once, and the
                // map sorts them.
                if (isWholeResourcePath(text)) namedIn.emplace(text, folder + file);
            }
        }
    }
    std::vector<std::string> missing;
    for (const auto& [path, file] : namedIn) {
        if (std::filesystem::exists(outFolder + "/" + path) || std::filesystem::exists(sourceFolder + "/res/" + path)) {
            continue;
        }
        missing.push_back(path + " (" + file + ")");
    }
    return missing;
}

void writeContactSheet(const std::string& outFolder, const std::vector<std::string>& words, const std::string& place) {
    std::vector<Picture> cells;
    for (const std::string& path : filesBelow(outFolder)) {
        // One matching word is enough. With no words nothing matches, and the call ends in the
        // error below.
        const bool isWanted = std::ranges::any_of(words, [&](auto& word) { return path.find(word) != path.npos; });
        if (!isWanted || !(path.ends_with(".png") || path.ends_with(".jpg"))) continue;
        cells.push_back(labelled(Picture::decode(readFile(outFolder + "/" + path)), path));
    }
    if (cells.empty()) throw RecipeError("no picture's path contains that");
    const Atlas atlas = pack(cells, 1500, 8);
    Picture sheet(atlas.picture.width(), atlas.picture.height(), Color::rgb(0x56605C));
    sheet.draw(atlas.picture, 0, 0);
    writeFile(place, sheet.png());
}

}  // namespace vuro::art
