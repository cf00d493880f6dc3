#pragma once

#include <algorithm>
#include <cctype>
#include <string_view>

namespace vuro {

// Only such a name from the server or the web may become part of a picture's path.
inline bool isPlainName(std::string_view name) {
    const auto isPlain = [](unsigned char c) { return c < 128 && (std::isalnum(c) || c == '_'); };
    return !name.empty() && std::ranges::all_of(name, isPlain);
}

}  // namespace vuro
