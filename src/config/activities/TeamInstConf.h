/*
 * Generates one table of stage goals at compile time from two lists of texts, then finds a goal by
 * instance and step together. Steps count from 1.
 */
#pragma once

#include <iterator>
#include <string_view>
#include <utility>

#include "config/Table.h"

// The goal of every stage of a team instance.
namespace vuro::TeamInstConf {

struct Row {
    int inst = 0, step = 0;
    std::string_view desc;
};

// Instances 6 to 8, and again as 9 to 11.
inline constexpr std::string_view kBattles[3][5] = {
    {"来自曜穹台的挑战", "守台人意图阻止你上曜穹台", "打败不死鬼神", "挑战哪吒", "打败千年神猪"},
    {"打败李靖", "打败雷震子", "打败杨戬", "闯过玉虚宫门", "打败元始天尊"},
    {"击退商军先锋", "夺回粮草", "破解十绝阵", "打败妲己", "接受姜子牙的考验"},
};

// Instances 13 to 25.
inline constexpr std::string_view kDuels[] = {"挑战酒肉和尚", "挑战九纹龙", "挑战青面兽", "挑战赤发鬼", "挑战黑旋风",
                                              "挑战小李广",   "挑战行者",   "挑战浪子",   "挑战豹子头", "挑战入云龙",
                                              "挑战玉麒麟",   "挑战及时雨", "挑战智多星"};

// Six instances with five stages each; the rows after these belong to the duels.
inline constexpr int kBattleStages = 6 * 5;

inline constexpr auto kRows = Table::make<kBattleStages + std::size(kDuels)>([](int i) {
    if (i >= kBattleStages) return Row{13 + i - kBattleStages, 1, kDuels[i - kBattleStages]};
    // Row 17 becomes instance 9, step 3, and takes kBattles[0][2], the same text as step 3 of
    // instance 6.
    return Row{6 + i / 5, 1 + i % 5, kBattles[i / 5 % 3][i % 5]};
});

// Ordered by instance first, then by step. The duels have only step 1, and there is no instance
// 12.
inline constexpr auto kKey = [](const Row& row) { return std::pair(row.inst, row.step); };
static_assert(Table::isSorted(kRows, kKey));

constexpr const Row* getTeamInstByStep(int instance, int step) {
    return Table::find(kRows, std::pair(instance, step), kKey);
}

}  // namespace vuro::TeamInstConf
