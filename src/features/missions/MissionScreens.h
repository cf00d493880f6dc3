#pragma once

#include <optional>
#include <string>

#include "model/tasks/FbEnterData.h"
#include "model/tasks/MissionData.h"

// The ways into the windows of chapters and dungeons. Each first fetches what its window shows.
namespace vuro::MissionData {

// What the chapter screen shows.
struct Screen {
    int curChap = 1, chapType = 1;
    std::string backWin;  // opened when the player leaves
};
Screen& screen();

void show(int chapter, int side, bool asNextChapter = false, std::optional<int> marked = {}, std::string backWin = {});
void showByMissionIndex(int mission, std::string backWin = {}, bool detailsOnly = false);
void showMaxHide();
void removeMissionInfoUIKey();

}  // namespace vuro::MissionData

namespace vuro::FbEnterData {

void show(int kind);

}  // namespace vuro::FbEnterData
