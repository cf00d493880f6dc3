#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "config/SmallList.h"
#include "config/Table.h"

// Advice after a defeat in the tower.
namespace vuro::TowerChallengeLoseConfig {

struct Row {
    int index = 0;
    int level = 0;  // the floor
    std::string_view title, tips;
    std::string_view iconName;  // without ".png"
    std::string_view goType;    // link key
    int starNumber = 0, lv = 0;
    int isClose = 0;  // 1: never offered
};

inline constexpr Row kPets{0, 0, "召唤兽", "培养召唤兽，让它替你分担伤害", "godui/tisheng/zhs", "ui_StarGeneralUI_1_3",
                           5};
inline constexpr Row kLevels{0, 0, "提升等级", "到野外历练一番再来", "godui/tisheng/zj", "ui_GuaJiUI", 4, 0, 1};
inline constexpr Row kSouls{0, 0, "器魂", "提升器魂，装备更有威力", "godui/tisheng/qh", "ui_QiHunUI", 3, 30};
inline constexpr Row kGear{0, 0, "领取装备", "等级礼包里有更好的装备", "godui/tisheng/zb", "ui_RewardUI_6", 5};
inline constexpr Row kSkills{0, 0, "技能", "提升职业技能，出手更有威力", "godui/tisheng/jn", "ui_SkillsUI", 4};

inline constexpr int kFloors = 10;

inline constexpr auto kRows = [] {
    SmallList<Row, 40> rows;
    for (int floor = 1; floor <= kFloors; ++floor) {
        const auto add = [&](Row row) {
            row.index = static_cast<int>(rows.size()) + 1;
            row.level = floor;
            rows.push_back(row);
        };
        if (floor <= 3) add(kPets), add(kLevels), add(kSouls);
        if (floor >= 3) add(kSkills);
        if (floor == 1 || floor > 3) add(kGear);
    }
    return rows;
}();

inline std::span<const Row> data() { return {kRows.begin(), kRows.end()}; }

inline std::vector<const Row*> getDataByLevel(int floor) {
    return Table::select(kRows, [floor](const Row& row) { return row.level == floor && row.isClose == 0; });
}

}  // namespace vuro::TowerChallengeLoseConfig
