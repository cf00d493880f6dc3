#pragma once

#include <algorithm>
#include <string>

namespace vuro {

// A log line about a call, a message, a widget or a picture that nothing answers to.
inline bool tellsOfAMiss(const std::string& line) {
    constexpr std::string_view kWords[] = {":callUIFunction(", ":getModuleTable(", ":getUIInstance(", " function nil",
                                           " cmd function( ",  " not find",        " Not Find",       " not exist!"};
    return std::ranges::any_of(kWords, [&](std::string_view words) { return line.find(words) != line.npos; });
}

}  // namespace vuro
