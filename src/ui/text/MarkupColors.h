#pragma once

#include <string_view>

// The colours of the markup, as the "0xRRGGBBAA" that goes into a colour tag.
namespace vuro {

struct NamedColor {
    std::string_view name, value;
};

// For "#red". No name is the beginning of another.
inline constexpr NamedColor tblColorName[] = {
    {"black", "0x000000ff"},      {"blue", "0x008be4ff"},   {"brown", "0x9b7f61ff"},    {"bucolor", "0x34547Aff"},
    {"coral", "0xcc3e03ff"},      {"gray", "0x808080ff"},   {"green", "0x00ad25ff"},    {"itemcolor", "0x61FF32FF"},
    {"morebrown", "0x804a23ff"},  {"notice", "0x0F3C8CFF"}, {"numcolor", "0x61FF32FF"}, {"orange", "0xffa500ff"},
    {"queuecolor", "0xff7531ff"}, {"red", "0xff0000ff"},    {"white", "0xffffffff"},    {"yellow", "0xffff00ff"},
};

struct NumberedColor {
    int id;
    std::string_view value;
};

// For the second number of "<20|01>".
inline constexpr NumberedColor tblColorNumber[] = {
    {0, "0xffffffff"},  {1, "0x61FF32FF"},  {2, "0x32D5FFFF"},  {3, "0xFE54FCFF"},  {4, "0xED8221FF"},
    {5, "0xffcd00ff"},  {6, "0xff0000ff"},  {7, "0xcc3e03ff"},  {8, "0x319a33FF"},  {9, "0x630c00FF"},
    {10, "0x3a4bb6FF"}, {11, "0xf75321FF"}, {12, "0x957000ff"}, {13, "0xe42121ff"}, {14, "0xca30b6ff"},
    {50, "0x1D293Dff"}, {51, "0xff0000ff"}, {52, "0x630c00ff"}, {53, "0xe42121ff"},
};

}  // namespace vuro
