#pragma once

#include <array>
#include <span>
#include <string_view>

#include "config/ItemAmount.h"
#include "config/SmallList.h"
#include "config/world/RowText.h"

namespace vuro {

// A stage of the chapter maps.
struct MissionRow {
    int index = 0;
    RowText name;
    std::string_view desc;
    int mtype = 2;  // see Func::judgeMissionType
    int shape = 1;  // number of the stage picture
    int energy = 5, exp = 0, monExp = 0, money = 0;
    int times = 0;  // fights a day; 0: no limit
    int eliteCondition = 0;
    std::array<int, 6> monsterGroup{};  // by position; 0: nobody
    SmallList<ItemAmount, 6> firstReward, rewards;

    int64_t expAt(int level) const;  // what it pays: at low levels less than `exp`, so that one fight is no level
};

namespace MissionEntryConf {

std::span<const MissionRow> data();
const MissionRow* getDataByIndex(int index);

}  // namespace MissionEntryConf

}  // namespace vuro
