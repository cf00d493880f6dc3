#pragma once

#include <span>
#include <string_view>

namespace vuro {

// A button of the home screen that leads to a feature.
struct HomeButton {
    enum class Set { None, First, More };  // of the function row

    std::string_view btnname, title, window;
    Set set = Set::None;
    int openFun = 0;  // the id under which the server opens it; 0: open from the start
    int openLevel = 0;
};

std::span<const HomeButton> homeButtons();
const HomeButton* findHomeButton(std::string_view name);

// The server has opened it, and the player has its level.
bool CheckOpenInfo(std::string_view buttonName);

// Opens the button's window, or says that there is none yet.
void pressHomeButton(std::string_view buttonName);

// A tap selects the tab; on the selected one, and in a battle, it opens the window.
void btnTaskClick();
void btnTeamClick();

void tellNotOpen(std::string_view title);

}  // namespace vuro
