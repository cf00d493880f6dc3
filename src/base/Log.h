#pragma once

#include <string>
#include <string_view>

#include "base/Value.h"

namespace vuro {

// Every line gets the time, is cut at 8000 bytes and goes to the console, the collector and, when one is set, the
// log file. Any thread may log. Outside text is only ever a value, never the format.
void cclog(std::string_view line);
[[gnu::format(printf, 1, 2)]] void cclogf(const char* format, ...);

// Joins its arguments into one line; an empty line is not written.
template <class... Parts>
void cclogex(const Parts&... parts) {
    if (const std::string line = valueToString(parts...); !line.empty()) cclog(line);
}

namespace Log {

inline constexpr size_t kMaxLineBytes = 8000;

// The newest lines as one text, for error reports.
std::string collected();
void clearCollected();

void setFile(std::string path);  // empty: no file
void setConsole(bool on);

// From now on this text is masked wherever it stands in a line. The values of fields with telling names ("sess",
// "password", "token" …) are masked in any case.
void addSecret(std::string_view secret);
std::string masked(std::string_view line);

}  // namespace Log

}  // namespace vuro
