/*
 * Formats, trims, replaces, lower-cases and splits text. The results are new strings, except from
 * trim, which gives a view into its source and so must not outlive it.
 */
#include "base/Text.h"

#include <algorithm>
#include <cstdio>

namespace vuro {

std::string strformat(const char* format, ...) {
    va_list values;
    va_start(values, format);
    std::string text = vstrformat(format, values);
    va_end(values);
    return text;
}

std::string vstrformat(const char* format, va_list values) {
    // Measuring uses up a va_list, so it gets a copy and the original serves the second pass.
    va_list measured;
    va_copy(measured, values);
    const int length = std::vsnprintf(nullptr, 0, format, measured);
    va_end(measured);
    // A format error gives a negative length and thus an empty text.
    std::string text(static_cast<size_t>(std::max(length, 0)), '\0');
    std::vsnprintf(text.data(), text.size() + 1, format, values);
    return text;
}

std::string_view trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f", wideSpace = "　";
    // Blanks and wide spaces may alternate, so each round strips the blanks and then one wide
    // space, until neither is left. The wide space has several bytes and can't join the byte set
    // above.
    for (;;) {
        const size_t first = text.find_first_not_of(blanks);
        if (first == std::string_view::npos) return {};
        text = text.substr(first, text.find_last_not_of(blanks) - first + 1);
        if (text.starts_with(wideSpace)) {
            text.remove_prefix(wideSpace.size());
        } else if (text.ends_with(wideSpace)) {
            text.remove_suffix(wideSpace.size());
        } else {
            return text;
        }
    }
}

std::string replaceAll(std::string_view text, std::string_view from, std::string_view to) {
    std::string result;
    // An empty `from` would be found forever. Replaced text isn't searched again: "aa" to "a"
    // turns "aaa" into "aa".
    for (size_t at; !from.empty() && (at = text.find(from)) != std::string_view::npos;) {
        result.append(text.substr(0, at)).append(to);
        text.remove_prefix(at + from.size());
    }
    return result.append(text);
}

std::string toLower(std::string_view text) {
    std::string lower(text);
    for (char& letter : lower) {
        if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
    }
    return lower;
}

std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    for (size_t at; !separator.empty() && (at = text.find(separator)) != std::string_view::npos;) {
        pieces.emplace_back(text.substr(0, at));
        text.remove_prefix(at + separator.size());
    }
    pieces.emplace_back(text);
    return pieces;
}

}  // namespace vuro
