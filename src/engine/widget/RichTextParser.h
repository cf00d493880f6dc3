#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "base/Color.h"
#include "base/Geometry.h"

// The markup of RichText2:
//
//   <color=0xRRGGBBAA> (or 0xRRGGBB, or "decimal")   <size=24>   <shadow>   <u>   <link="value">   <func='JSON'>
//   <img="path" NAME="name" w="32" h="32">           <em4="number,frames,seconds[,tag,1]">
//
// Each kind nests on its own stack, until its closing tag or the end. Stray closings are ignored; what is no known,
// well-formed tag shows as text. &lt; &gt; &amp; and &#35; stand for < > & and #, in texts and in a link's value.
// Any bytes may come in: what lies beyond the limits below is dropped.
namespace vuro::richtext {

inline constexpr size_t kMaxBytes = 32 * 1024, kMaxTagBytes = 2048, kMaxPieces = 2048, kMaxPictures = 256;
inline constexpr float kMinFontSize = 6, kMaxFontSize = 128, kMaxPictureSide = 1024;
inline constexpr int kMaxFrames = 100;

struct Style {
    std::optional<Color> color;
    std::optional<float> size;
    bool shadow = false, underline = false;
    std::optional<std::string> link;
};

struct Text {
    std::string text;  // valid UTF-8, without line feeds
};
struct LineBreak {};
struct Picture {
    std::string path;  // a resource's; empty where the markup named anything else
    std::string name;
    Size size;  // 0: the picture's own
};
struct Emoticon {
    int number = 0, frames = 1;
    double secondsPerFrame = 0;
    std::optional<int64_t> tag;
};

struct Piece {
    std::variant<Text, LineBreak, Picture, Emoticon> content;
    Style style;
};

std::vector<Piece> parse(std::string_view markup);

}  // namespace vuro::richtext
