#pragma once

#include <map>
#include <string>
#include <string_view>

#include "base/Color.h"

namespace vuro::art {

class Palette {
public:
    void define(const std::string& name, const std::string& color) { colors_[name] = color; }

    // "#RRGGBB", "#RRGGBBAA" or a name, then any of "+0.2" (lighter), "-0.2" (darker), "/0.5" (opacity).
    // Throws for anything else.
    Color color(std::string_view text) const;

    // The definitions whose names occur in the text, so that a changed colour redraws only its users.
    std::string definitionsUsedBy(std::string_view text) const;

private:
    Color plain(std::string_view text) const;

    std::map<std::string, std::string, std::less<>> colors_;
};

}  // namespace vuro::art
