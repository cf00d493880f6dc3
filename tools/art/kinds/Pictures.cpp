/*
 * Paints recipes into image files: single pictures, map backgrounds cut into tiles, bitmap fonts
 * and sprite sheets. Fonts and sheets paint each glyph or frame by itself, pack them all into one
 * .png and write a text description whose entries follow the packing order.
 */
#include "art/kinds/Pictures.h"

#include <cmath>

#include "art/paint/Atlas.h"
#include "art/paint/Painter.h"
#include "art/paint/Shapes.h"
#include "base/Text.h"
#include "base/Utf8.h"

namespace vuro::art {
namespace {

// The ampersand has to go first, or the one in "&lt;" would be escaped again.
std::string xmlText(std::string_view text) { return replaceAll(replaceAll(text, "&", "&amp;"), "<", "&lt;"); }

}  // namespace

void makePicture(Job& job) {
    const Picture picture = paint(job.recipe(), job.palette());
    job.write(job.path(), job.path().ends_with(".jpg") ? picture.jpeg() : picture.png());
}

void makeTiles(Job& job) {
    constexpr int kSide = 256;
    const Picture picture = paint(job.recipe(), job.palette());
    const std::string extension = job.path().substr(job.path().rfind('.'));
    // Tiles are numbered row by row from the top left. Those at the right and bottom edges keep
    // the full 256 pixels, though the picture covers only part of them: 600 by 300 gives three
    // columns and two rows, _000 to _005.
    for (int number = 0, y = 0; y < picture.height(); y += kSide) {
        for (int x = 0; x < picture.width(); x += kSide) {
            Picture tile(kSide, kSide);
            tile.draw(picture, -x, -y);
            job.write(job.pathWithExtension("") + strformat("_%03d", number++) + extension,
                      extension == ".jpg" ? tile.jpeg() : tile.png());
        }
    }
}

void makeFont(Job& job) {
    const std::string characters = job.recipe()["characters"].toText();
    Value style = job.recipe()["style"];
    const Lettering lettering = letteringOf(style);
    // Each glyph gets the same height. Size 30 with padding 4 gives 36 + 8 = 44, and a line height
    // of 40 further down.
    const int padding = job.recipe()["padding"].toInt(4), height = int(lettering.size * 1.2) + 2 * padding;
    const int tracking = int(std::ceil(style["edge"][2].toNumber()));

    std::vector<Picture> glyphs;
    std::vector<char32_t> codes;
    for (size_t at = 0; at < characters.size();) {
        std::string character;
        // utf8::next moves `at` past one whole character, however many bytes it has. A character
        // listed twice gets two entries.
        utf8::append(character, codes.emplace_back(utf8::next(characters, at)));
        const int width = int(std::ceil(lineWidth(character, lettering))) + 2 * padding;
        // The style is reused, so text and place are set anew for each glyph, in the middle of its
        // cell.
        style.set("text", character).set("at", Value::list({width / 2., height / 2.}));
        glyphs.push_back(paint(Value::list({style}), width, height, job.palette()));
    }
    const Atlas atlas = pack(glyphs);
    const std::string page = job.pathWithExtension(".png");
    std::string text = strformat(
        "info face=\"Vuro\" size=%d unicode=1 padding=0,0,0,0 spacing=0,0\n"
        "common lineHeight=%d base=%d scaleW=%d scaleH=%d pages=1\npage id=0 file=\"%s\"\nchars count=%zu\n",
        int(lettering.size), height - padding, int(lettering.size), atlas.picture.width(), atlas.picture.height(),
        fileName(page).c_str(), codes.size());
    for (size_t at = 0; at < codes.size(); ++at) {
        const Box box = atlas.boxes[at];
        // The offsets let the padding overlap the neighbours, and the advance leaves it out. A box
        // 26 wide with padding 4 and tracking 2 advances by 26 - 8 + 2 = 20, so the padding adds
        // no gap between letters.
        text += strformat("char id=%u x=%d y=%d width=%d height=%d xoffset=%d yoffset=%d xadvance=%d page=0\n",
                          unsigned(codes[at]), box.x, box.y, box.width, box.height, -padding, -padding / 2,
                          box.width - 2 * padding + tracking);
    }
    job.write(job.path(), text);
    job.write(page, atlas.picture.png());
}

void makeSheet(Job& job) {
    const auto frames = job.recipe()["frames"].items();
    std::vector<Picture> pictures;
    for (const Value& frame : frames) pictures.push_back(paint(frame, job.palette()));
    const Atlas atlas = pack(pictures);
    const std::string page = job.pathWithExtension(".png");
    std::string text =
        "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\"><dict>\n<key>frames</key><dict>\n";
    // Frames are packed untrimmed, so the offset is 0 and the source size equals the box. The
    // names are the keys by which a frame is looked up, so they should differ.
    for (size_t at = 0; at < frames.size(); ++at) {
        const Box box = atlas.boxes[at];
        text += strformat(
            "<key>%s</key><dict><key>frame</key><string>{{%d,%d},{%d,%d}}</string>"
            "<key>offset</key><string>{0,0}</string><key>rotated</key><false/>"
            "<key>sourceSize</key><string>{%d,%d}</string></dict>\n",
            xmlText(frames[at]["name"].toText()).c_str(), box.x, box.y, box.width, box.height, box.width, box.height);
    }
    text +=
        "</dict>\n<key>metadata</key><dict><key>format</key><integer>2</integer><key>textureFileName</key><string>" +
        xmlText(fileName(page)) + "</string></dict>\n</dict></plist>\n";
    job.write(job.path(), text);
    job.write(page, atlas.picture.png());
}

}  // namespace vuro::art
