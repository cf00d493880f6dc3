/*
 * Maps a chat colour code to eight colours, one for each display style, and to flags that say in
 * which styles the text has a shadow. A caller finds the row by its code with getInfoByKey(), then
 * asks it for color() and hasShadow() with a style from 1 to 8. The table is constant and its
 * texts are literals, so the views handed out stay valid.
 */
#pragma once

#include <array>
#include <span>
#include <string_view>

#include "config/Table.h"

// The colours of the codes "#cc000" and up, in each style of display.
namespace vuro::ChatColorConf {

inline constexpr int kStyles = 8;

struct Row {
    std::string_view ckey;
    // Text rather than a number, with upper and lower case digits mixed, so parse it instead of
    // comparing strings. "0x964819FF" is red 0x96, green 0x48, blue 0x19, fully opaque.
    std::array<std::string_view, kStyles> c;  // c1 to c8, as "0xRRGGBBAA"
    // Zero-based like c: shadow[0] belongs to style 1.
    std::array<bool, kStyles> shadow;

    // Styles count from 1; any other has no colour.
    constexpr std::string_view color(int style) const { return isStyle(style) ? c[style - 1] : std::string_view(); }
    // The range check comes first, so style 0 or 9 gives false and doesn't index outside the
    // array.
    constexpr bool hasShadow(int style) const { return isStyle(style) && shadow[style - 1]; }
    static constexpr bool isStyle(int style) { return style >= 1 && style <= kStyles; }
};

// {true} fills just the first element of shadow and the rest become false: "#cc001" has a shadow
// in style 1 and none in styles 2 to 8. {false} leaves all eight without one.
inline constexpr Row kRows[] = {
    {"#cc000",
     {"0xFFFFFFFF", "0x964819FF", "0xFFFFFFFF", "0xFFFFFFFF", "0xFFFFFFFF", "0x964819FF", "0xFFFFFFFF", "0x964819FF"},
     {false}},
    {"#cc001",
     {"0x61FF32FF", "0x319a33FF", "0x61FF32FF", "0x61FF32FF", "0x61FF32FF", "0xca30b6FF", "0x61FF32FF", "0x95FA59FF"},
     {true}},
    {"#cc002",
     {"0x61FF32FF", "0x319a33FF", "0x61FF32FF", "0x61FF32FF", "0x61FF32FF", "0xca30b6FF", "0x61FF32FF", "0x95FA59FF"},
     {true}},
    {"#cc003",
     {"0x32D5FFFF", "0x90F3FFFF", "0x32D5FFFF", "0x32D5FFFF", "0x32D5FFFF", "0x319a33FF", "0x32D5FFFF", "0x90F3FFFF"},
     {true}},
    {"#cc004",
     {"0xF5AF28FF", "0xA10297FF", "0xCFD3FFFF", "0x95FA59FF", "0xFFAAE9FF", "0xff0000FF", "0xCFD3FFFF", "0xFFAAE9FF"},
     {true}},
    {"#cc005",
     {"0x61FF32FF", "0x319a33FF", "0x61FF32FF", "0x61FF32FF", "0x61FF32FF", "0xca30b6FF", "0x61FF32FF", "0x95FA59FF"},
     {true}},
    {"#cc006",
     {"0x32D5FFFF", "0x90F3FFFF", "0x32D5FFFF", "0x32D5FFFF", "0x32D5FFFF", "0x319a33FF", "0x32D5FFFF", "0x90F3FFFF"},
     {true}},
    {"#cc007",
     {"0xF5AF28FF", "0xFFAAE9FF", "0xCFD3FFFF", "0xCFD3FFFF", "0xCFD3FFFF", "0xff0000FF", "0xCFD3FFFF", "0xFFAAE9FF"},
     {true}},
    {"#cc008",
     {"0xFFFFFFFF", "0x964819FF", "0xFFFFFFFF", "0xFFFFFFFF", "0xFFFFFFFF", "0x1D293DFF", "0xFFFFFFFF", "0x964819FF"},
     {true}},
    {"#cc009",
     {"0x32D5FFFF", "0x90F3FFFF", "0x32D5FFFF", "0x32D5FFFF", "0x32D5FFFF", "0x319a33FF", "0x32D5FFFF", "0x90F3FFFF"},
     {true}},
    {"#cc010",
     {"0x32D5FFFF", "0x90F3FFFF", "0x32D5FFFF", "0x32D5FFFF", "0x32D5FFFF", "0x319a33FF", "0x32D5FFFF", "0x90F3FFFF"},
     {true}},
    {"#cc011",
     {"0xF5AF28FF", "0xFFAAE9FF", "0xCFD3FFFF", "0xCFD3FFFF", "0xCFD3FFFF", "0xff0000FF", "0xCFD3FFFF", "0xFFAAE9FF"},
     {true}},
    {"#cc012",
     {"0x61FF32FF", "0x319a33FF", "0x61FF32FF", "0x61FF32FF", "0x61FF32FF", "0xca30b6FF", "0x61FF32FF", "0x95FA59FF"},
     {true}},
    {"#cc013",
     {"0xFFFFFFFF", "0xFFFFFFFF", "0xFFFFFFFF", "0xFFFFFFFF", "0xFFFFFFFF", "0xFFFFFFFF", "0xFFFFFFFF", "0xFFFFFFFF"},
     {true}},
    {"#cc014",
     {"0x61FF32FF", "0x319a33FF", "0x61FF32FF", "0x61FF32FF", "0x61FF32FF", "0xca30b6FF", "0x61FF32FF", "0x288703FF"},
     {true}},
    {"#cc015",
     {"0x32D5FFFF", "0x452FB2FF", "0x32D5FFFF", "0x32D5FFFF", "0x32D5FFFF", "0x319a33FF", "0x32D5FFFF", "0x452FB2FF"},
     {true}},
    {"#cc016",
     {"0xF5AF28FF", "0xA10297FF", "0xCFD3FFFF", "0xCFD3FFFF", "0xCFD3FFFF", "0xff0000FF", "0xCFD3FFFF", "0xA10297FF"},
     {true}},
    {"#cc017",
     {"0xED8221FF", "0xDE5008FF", "0xED8221FF", "0xED8221FF", "0xED8221FF", "0xDE5008FF", "0xED8221FF", "0xDE5008FF"},
     {true}},
    {"#cc018",
     {"0xED8221FF", "0xDE5008FF", "0xED8221FF", "0xED8221FF", "0xED8221FF", "0xDE5008FF", "0xED8221FF", "0xDE5008FF"},
     {true}},
    {"#cc019",
     {"0xF5AF28FF", "0xA10297FF", "0xCFD3FFFF", "0xCFD3FFFF", "0xCFD3FFFF", "0xff0000FF", "0xCFD3FFFF", "0xFFAAE9FF"},
     {true}},
    {"#cc100",
     {"0xF7FF6AFF", "0xFAFFA1FF", "0xF7FF6AFF", "0xF7FF6AFF", "0xF7FF6AFF", "0x1D293DFF", "0xF7FF6AFF", "0xFAFFA1FF"},
     {true}},
};
// Codes compare as text, which agrees with their numeric order only while all have three digits:
// "#cc019" comes before "#cc100", but a "#cc20" would come after it.
static_assert(Table::isSorted(kRows, &Row::ckey));

constexpr std::span<const Row> getInfo() { return kRows; }

// The code is passed whole, with its "#cc". The row of "#cc004" answers color(3) with
// "0xCFD3FFFF".
constexpr const Row* getInfoByKey(std::string_view code) { return Table::find(kRows, code, &Row::ckey); }

}  // namespace vuro::ChatColorConf
