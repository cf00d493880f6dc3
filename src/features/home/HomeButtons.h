#pragma once

#include <span>
#include <string_view>

namespace vuro {

// A button of the home screen that leads to a feature.
struct HomeButton {
    enum class Set { None, First, More };  // of the function row

    std::string_view btnname, title;
    std::string_view window;  // none: the client doesn't offer the feature, and the button stays hidden
    Set set = Set::None;
    int openFun = 0;        // the id under which the server opens it; 0: open from the start
    std::string_view link;  // opens the window in place of its name
};

std::span<const HomeButton> homeButtons();
const HomeButton* findHomeButton(std::string_view name);

void tellNotOpen(std::string_view title);

}  // namespace vuro
