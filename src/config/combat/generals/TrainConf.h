#pragma once

#include <string_view>

#include "config/SmallList.h"

// The training chapters and the bosses of their stages.
namespace vuro {

struct TrainTotalRow {
    std::string_view name;
    int mapid = 0;
    SmallList<int, 5> list;  // bosses, in order
    std::string_view desc = "逐一战胜各路高手，为星将点亮星图。";
};

namespace TrainTotalConf {
const TrainTotalRow* getInfo(int chapter);
}

struct TrainIndexRow {
    int id = 0;
    std::string_view name;
    int icon = 0;  // a body, or a hero's icon
    SmallList<std::string_view, 1> desc;
    int openlevel = id - 941;
};

namespace TrainIndexConf {
const TrainIndexRow* getInfo(int boss);
}

}  // namespace vuro
