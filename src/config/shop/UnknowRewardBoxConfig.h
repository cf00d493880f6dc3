#pragma once

#include <string_view>
#include <vector>

#include "config/Table.h"

// What the mystery box holds.
namespace vuro::UnknowRewardBoxConfig {

struct Reward {
    int id, type;  // of the item
    std::string_view name;
    std::string_view iconName;  // without ".png"
    std::string_view description;
};

struct Row : Reward {
    int index;
    int count;  // entries of this kind
};

inline constexpr Row data[] = {
    {{60923, 4, "高级技能书", "itemsIcon/2000129", "记载着一门高深的召唤兽技能。"}, 1, 4},
    {{18009, 13, "神兽魂魄碎片", "itemsIcon/2000074", "集齐之后可以唤醒沉睡的神兽。"}, 2, 7},
    {{10011, 17, "金币", "itemsIcon/2000053", "三界通行的钱币。"}, 3, 4},
    {{780, 11, "坐骑培养符", "itemsIcon/2002113", "可以让坐骑更加强健。"}, 4, 2},
    {{781, 11, "坐骑培养灵符", "itemsIcon/2002114", "灵气充盈，培养坐骑的效果更好。"}, 5, 2},
    {{880, 19, "法器精魄", "itemsIcon/2002110", "温养法器所需的精魄。"}, 6, 2},
    {{881, 19, "法器灵魄", "itemsIcon/2002111", "精魄中的上品，能让法器脱胎换骨。"}, 7, 2},
    {{60924, 51, "升星石", "itemsIcon/2000130", "蕴含星辰之力，用于装备升星。"}, 8, 2},
};
static_assert(Table::isNumbered(data, &Row::index));

// Every kind as often as the box holds it.
inline std::vector<Reward> getReward() {
    std::vector<Reward> entries;
    for (const Row& row : data) entries.insert(entries.end(), static_cast<size_t>(row.count), row);
    return entries;
}

}  // namespace vuro::UnknowRewardBoxConfig
