#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"

// The team dungeons, one row for each difficulty.
namespace vuro::ZdfbConf {

struct Row {
    int id, difficulty;
    int level;  // the least that may enter
    std::string_view name, desc;
    SmallList<int, 10> rewards;  // item id, count, item id, count …
};

std::span<const Row> getData();
const Row* getInfo(int id, int difficulty);

}  // namespace vuro::ZdfbConf
