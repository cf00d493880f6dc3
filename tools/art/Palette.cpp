/*
 * Turns a text into a colour in two steps: a name or hex digits give the base, and the changes
 * behind it are applied from left to right.
 */
#include "art/Palette.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "art/Job.h"

namespace vuro::art {

Color Palette::plain(std::string_view text) const {
    const auto named = colors_.find(text);
    // Names are resolved only once, so a definition must itself be hex digits, not another name or
    // a colour with changes.
    const std::string_view hex = named == colors_.end() ? text : named->second;
    uint32_t bits = 0;
    if (!hex.starts_with('#') || (hex.size() != 7 && hex.size() != 9) ||
        std::from_chars(hex.begin() + 1, hex.end(), bits, 16).ptr != hex.end()) {
        throw RecipeError("unknown colour \"" + std::string(text) + "\"");
    }
    return hex.size() == 7 ? Color::rgb(bits) : Color::rgba(bits);
}

Color Palette::color(std::string_view text) const {
    // The first of these signs ends the name, so a name that contains one can't be found.
    const size_t nameLength = std::min(text.find_first_of("+-/"), text.size());
    Color color = plain(text.substr(0, nameLength));
    for (const char* at = text.begin() + nameLength; at != text.end();) {
        const char change = *at;
        double amount = 0;
        const auto [end, error] = std::from_chars(at + 1, text.end(), amount);
        if (error != std::errc()) throw RecipeError("bad colour \"" + std::string(text) + "\"");
        at = end;
        amount = std::clamp(amount, 0., 1.);
        if (change == '/') {
            color.a = uint8_t(std::lround(color.a * amount));
            continue;
        }
        // "#808080-0.5/0.5" darkens each channel from 128 to 64 and then takes the opacity from
        // 255 to 128, rounded from 127.5.
        for (uint8_t* channel : {&color.r, &color.g, &color.b}) {
            *channel = uint8_t(std::lround(std::lerp(*channel, change == '+' ? 255 : 0, amount)));
        }
    }
    return color;
}

std::string Palette::definitionsUsedBy(std::string_view text) const {
    std::string used;
    for (const auto& [name, color] : colors_) {
        // A name within a longer word counts too: "red" is found in "bored", which merely adds a
        // definition.
        if (text.find(name) != std::string_view::npos) used += name + color;
    }
    return used;
}

}  // namespace vuro::art
