#include "engine/render/StandIn.h"

#include "base/Utf8.h"
#include "engine/text/Font.h"
#include "engine/text/TextLayout.h"

namespace vuro {
namespace {

constexpr int kSide = 64, kMargin = 3;
constexpr float kTextSize = 12;
constexpr Color kGround = Color::rgb(0x4A3F55), kBorder = Color::rgb(0xD070C0);

void stamp(Image& image, const Font::GlyphImage& glyph, int penX, int baselineY) {
    const int left = penX + int(glyph.offset.x), top = baselineY - int(glyph.offset.y) - glyph.image.height;
    for (int y = std::max(0, -top); y < std::min(glyph.image.height, kSide - top); ++y) {
        for (int x = std::max(0, -left); x < std::min(glyph.image.width, kSide - left); ++x) {
            Color& pixel = image.at(left + x, top + y);
            const int cover = glyph.image.at(x, y).a;
            for (uint8_t* channel : {&pixel.r, &pixel.g, &pixel.b}) *channel += uint8_t((255 - *channel) * cover / 255);
        }
    }
}

}  // namespace

Image drawStandIn(std::string_view path) {
    Image image(kSide, kSide, kGround);
    for (int i = 0; i < kSide; ++i) {
        image.at(i, 0) = image.at(i, kSide - 1) = image.at(0, i) = image.at(kSide - 1, i) = kBorder;
    }

    std::string_view name = path.substr(path.rfind('/') + 1);
    name = utf8::firstCharacters(name.substr(0, name.rfind('.')), 32);
    const auto lines = wrapText(name, kTextSize, kSide - 2 * kMargin);
    const int lineHeight = int(Font::lineHeight(kTextSize));
    int bottom = std::max(0, kSide - int(lines.size()) * lineHeight) / 2;
    for (const TextLine& line : lines) {
        bottom += lineHeight;
        int pen = (kSide - int(line.width)) / 2;
        for (size_t at = 0; at < line.text.size();) {
            const char32_t character = utf8::next(line.text, at);
            stamp(image, Font::rasterize(character, {kTextSize}), pen, bottom - int(Font::baseline(kTextSize)));
            pen += int(Font::advance(character, kTextSize));
        }
    }
    return image;
}

}  // namespace vuro
