#pragma once

#include "ui/page/UIManager.h"

namespace vuro {

// Opens a window through one of its members. One that lacks the member, such as a placeholder, is simply shown.
template <class... Values>
void openBy(std::string_view window, std::string_view member, const Values&... arguments) {
    if (Registry::instance().has(window, member)) {
        UIManager::callUIFunction(window, member, arguments...);
    } else {
        UIManager::showUI(window);
    }
}

// The same for later, as a table's action that takes anything.
template <class... Values>
auto opening(std::string_view window, std::string_view member, Values... arguments) {
    return [=](const auto&...) { openBy(window, member, arguments...); };
}

}  // namespace vuro
