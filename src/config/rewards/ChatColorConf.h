#pragma once

#include <array>
#include <span>
#include <string_view>

// The colours of the codes "#cc000" and up, in each style of display.
namespace vuro::ChatColorConf {

inline constexpr int kStyles = 8;

struct Row {
    std::string_view ckey;
    std::array<std::string_view, kStyles> c;  // c1 to c8, as "0xRRGGBBAA"
    std::array<bool, kStyles> shadow;

    // Styles count from 1; any other has no colour.
    constexpr std::string_view color(int style) const { return isStyle(style) ? c[style - 1] : std::string_view(); }
    constexpr bool hasShadow(int style) const { return isStyle(style) && shadow[style - 1]; }
    static constexpr bool isStyle(int style) { return style >= 1 && style <= kStyles; }
};

std::span<const Row> getInfo();
const Row* getInfoByKey(std::string_view code);

}  // namespace vuro::ChatColorConf
