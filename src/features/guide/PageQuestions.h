/*
 * Puts questions to windows by name and reads their answers.
 */
#pragma once

#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"

// The tables name the tutorial's windows, so it knows them by name alone.
namespace vuro::Guide {

template <class... Values>
Value ask(std::string_view window, std::string_view question, const Values&... arguments) {
    return UIManager::call(window, question, {Value(arguments)...}, false);
}

// Compares with an exact boolean, as denies does, so an answer that equals neither true nor false
// makes both return false, and !affirms isn't the same as denies.
template <class... Values>
bool affirms(std::string_view window, std::string_view question, const Values&... arguments) {
    return ask(window, question, arguments...) == Value(true);
}

template <class... Values>
bool denies(std::string_view window, std::string_view question, const Values&... arguments) {
    return ask(window, question, arguments...) == Value(false);
}

inline BasePage* shownPage(std::string_view name) { return dynamic_cast<BasePage*>(UIManager::getShowUI(name)); }

}  // namespace vuro::Guide
