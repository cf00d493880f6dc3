#pragma once

#include <span>
#include <string_view>

namespace vuro {

// A stage of the chapter maps, as far as its node and the lists of item sources show it.
struct MissionRow {
    int index = 0;
    std::string_view name;
    int mtype = 2;  // see Func::judgeMissionType
    int shape = 1;  // number of the stage picture
};

namespace MissionEntryConf {

std::span<const MissionRow> data();
const MissionRow* getDataByIndex(int index);

}  // namespace MissionEntryConf

}  // namespace vuro
