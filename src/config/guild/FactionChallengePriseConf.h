#pragma once

#include <string_view>

#include "config/world/RowText.h"

// The prizes of the guild challenge: six a stage, for every ten members who have cleared it.
namespace vuro::FactionChallengePriseConf {

struct Row {
    int id = 0;
    int levelid = 0, taskid = 0;  // the stage, and the prize's number there
    int members = 0;              // who must have cleared it
    std::string_view name;
    RowText desc;
    std::string_view iconId = "icon_tiaozhan";
};

const Row* getDataById(int id);
const Row* getDataByKey(int stage, int number);

}  // namespace vuro::FactionChallengePriseConf
