#pragma once

#include <algorithm>
#include <array>
#include <iterator>
#include <string_view>
#include <vector>

#include "config/ItemAmount.h"
#include "config/SmallList.h"
#include "config/Table.h"

// The cards from which the treasure and purgatory dungeons are entered. A card's id is its position.
namespace vuro::FbEnterConf {

struct Row {
    std::string_view name;
    int groupType, level, energy;
    std::array<int, 6> fbArr;  // its tiers in FbMissionConf, the easiest first
    std::string_view desc;     // the days on which it is open
    int avatarid;
    std::string_view bgurl;
    std::string_view desc2 = "", btnDisabled = "newui/fb/fb_gray.png";
    SmallList<ItemAmount, 1> rewards = {{1000, 1}};
};

constexpr std::array<int, 6> tiersFrom(int first) {
    return {first, first + 1, first + 2, first + 3, first + 4, first + 5};
}

inline constexpr Row data[] = {
    {"龙宫", 1, 36, 20, tiersFrom(1), "星期一、三、五、日开启", 1063, "newui/fb/fbenterbg_2.png"},
    {"仙宫", 1, 36, 20, tiersFrom(7), "星期二、四、六、日开启", 1059, "newui/fb/fbenterbg_1.png"},
    {"万剑冢", 2, 25, 20, tiersFrom(13), "全天开启", 118, "newui/fb/fbenterbg_3.png"},
    {"飞仙涯", 2, 25, 20, tiersFrom(19), "全天开启", 120, "newui/fb/fbenterbg_4.png"},
    {"不死山", 2, 25, 20, tiersFrom(25), "全天开启", 1049, "newui/fb/fbenterbg_5.png"},
    {"仙宫", 3, 36, 0, tiersFrom(1), "全天开启", 1055, "newui/fb/fbenterbg_1.png"},
    {"龙宫", 3, 36, 0, tiersFrom(7), "全天开启", 1063, "newui/fb/fbenterbg_2.png"},
};

constexpr const Row* getFbEnterInfo(int id) { return Table::numbered(data, id); }
constexpr int getFbEnterNum(int groupType) {
    return static_cast<int>(std::ranges::count(data, groupType, &Row::groupType));
}

inline std::vector<int> getFbEnterIdList(int groupType) {
    std::vector<int> ids;
    for (int id = 1; id <= std::ssize(data); ++id) {
        if (getFbEnterInfo(id)->groupType == groupType) ids.push_back(id);
    }
    return ids;
}

}  // namespace vuro::FbEnterConf
