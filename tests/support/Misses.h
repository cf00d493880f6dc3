#pragma once

#include <algorithm>
#include <string>

#include "ui/page/PlaceholderPage.h"
#include "ui/page/UIManager.h"

namespace vuro {

// A log line about a call, a message, a widget or a picture that nothing answers to. A placeholder may lack any member.
inline bool tellsOfAMiss(const std::string& line) {
    for (const std::string_view call : {":callUIFunction(", ":getModuleTable(", ":getUIInstance("}) {
        const size_t at = line.find(call), begin = at + call.size();
        if (at == line.npos) continue;
        const std::string name = line.substr(begin, line.find_first_of(",)", begin) - begin);
        return !dynamic_cast<PlaceholderPage*>(UIManager::getUIInstance(name));
    }
    constexpr std::string_view kWords[] = {" function nil", " cmd function( ", " not find", " Not Find", " not exist!"};
    return std::ranges::any_of(kWords, [&](std::string_view words) { return line.find(words) != line.npos; });
}

}  // namespace vuro
