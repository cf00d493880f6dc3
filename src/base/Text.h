#pragma once

#include <cstdarg>
#include <string>
#include <string_view>
#include <vector>

namespace vuro {

[[gnu::format(printf, 1, 2)]] std::string strformat(const char* format, ...);
std::string vstrformat(const char* format, va_list values);

std::string_view trim(std::string_view text);
std::string replaceAll(std::string_view text, std::string_view from, std::string_view to);
std::string toLower(std::string_view text);  // ASCII letters only

// Keeps empty pieces; an empty separator gives the text as one piece.
std::vector<std::string> split(std::string_view text, std::string_view separator);

}  // namespace vuro
