#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>

#include "base/Signal.h"
#include "base/Value.h"
#include "features/home/Home.h"

namespace vuro {

// How much of the home screen a kind of map leaves.
enum class HomeLayout {
    Whole,
    WholeWithHero,
    WithoutTasks,
    Instance,         // without the buttons at the top
    TrackedInstance,  // and without the tasks: a tracker stands in their place
    Battle,           // head and chat
};

// What the home screen is told to show. It is kept whether or not the screen exists, until the next login.
struct HomeState {
    HomeLayout layout = HomeLayout::Whole;
    int mapType = 0;
    bool inFight = false;
    bool pinched = false;  // all but the head is folded away
    bool headShown = true, tasksShown = true, teamShown = true;

    // As the player has arranged them, which another role's login ends.
    bool rowUnfolded = true, mapButtonsUnfolded = true, tasksUnfolded = true;
    bool bIconShow = true;  // the first of the function row's two sets
    Home::Tab taskTabSel = Home::Tab::Task;

    std::map<std::string, int, std::less<>> openLevels;  // by button
    std::set<std::string, std::less<>> shownSingles;     // the widgets that are hidden until something asks for them
    std::map<std::string, std::string> taskPanelLines;   // markup above the tasks, by what it tells of
    std::optional<int> openBtnIcon;
    int openIconPosIndex = 1;  // its column in the second row of shortcuts

    int petBody = 0, petLevel = 0;
    std::string petName;
    bool petHasPoints = false;

    Value myQiHunInfo = Value::table();
    std::function<void()> buyAddVitalityCallFun;
};

const HomeState& homeState();
void changeHome(const std::function<void(HomeState&)>& change);
Signal<>& homeChanged();

}  // namespace vuro
