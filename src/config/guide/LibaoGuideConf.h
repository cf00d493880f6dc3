#pragma once

#include <string_view>

#include "config/SmallList.h"
#include "config/Table.h"

// Gift packs that the quick-use pop-up points to after a level-up.
namespace vuro::LibaoGuideConf {

struct Row {
    int index;
    SmallList<int, 5> level;
    std::string_view title, desc, icon;
    std::string_view openurl;  // link key
};

inline constexpr Row data[] = {
    {1, {20, 30, 40, 50, 60}, "领取升级礼包", "领取升级礼包，提升战力", "res/itemsIcon/2000116.png", "ui_RewardUI_6"},
};
static_assert(Table::isNumbered(data, &Row::index));

constexpr const Row* getInfo(int index) { return Table::numbered(data, index); }

}  // namespace vuro::LibaoGuideConf
