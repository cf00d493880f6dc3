#pragma once

#include <optional>
#include <string_view>

namespace vuro {

// For readers that take a text apart from its front.
inline bool skip(std::string_view& text, std::string_view start) {
    if (!text.starts_with(start)) return false;
    text.remove_prefix(start.size());
    return true;
}

// What stands before `end`, which goes too. Without an `end` the text stays whole.
inline std::optional<std::string_view> takeUntil(std::string_view& text, std::string_view end) {
    const size_t at = text.find(end);
    if (at == text.npos) return std::nullopt;
    const std::string_view taken = text.substr(0, at);
    text.remove_prefix(at + end.size());
    return taken;
}

}  // namespace vuro
