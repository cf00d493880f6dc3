#pragma once

#include <algorithm>
#include <cctype>
#include <string_view>

namespace vuro {

// Not empty, and only Latin letters, digits and `signs`. No other text from outside may become part of a path.
inline bool isPlainName(std::string_view name, std::string_view signs = "_") {
    const auto isPlain = [signs](unsigned char byte) {
        return byte < 0x80 && (std::isalnum(byte) || signs.find(char(byte)) != signs.npos);
    };
    return !name.empty() && std::ranges::all_of(name, isPlain);
}

}  // namespace vuro
