#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"
#include "config/Table.h"

namespace vuro {

// A line that is spoken in the fights against one group of monsters.
struct FightTalkingRow {
    enum Trigger {
        kRound = 1,  // {round}
        kSkillUsed,  // {position, skill}
        kHeadcount,  // {fighters on the other side}
        kLowHealth,  // {position, share of full health in hundredths of a per cent}
    };

    int index = 0;
    int group = 0;
    int mtype = kRound;
    SmallList<int, 2> param;  // positions count from 0
    int side = 1;             // 0: the player speaks; 1: the enemies at `pos`
    SmallList<int, 4> pos;    // positions count from 1
    std::string_view desc;
};

namespace FightTalkingConf {

using enum FightTalkingRow::Trigger;

inline constexpr FightTalkingRow kRows[] = {
    {6, 553, kRound, {2}, 1, {3}, "不要欺负我们老大！"},
    {7, 553, kRound, {3}, 1, {4}, "老大顶住，我去搬救兵！"},
    {8, 553, kRound, {1}, 1, {2}, "我发现作为一个老大站位好像太靠前了！"},
    {9, 554, kRound, {1}, 1, {2}, "小的们，把这几个不长眼的拿下！"},
    {10, 554, kLowHealth, {3, 5000}, 1, {3}, "女王大人，我觉得我们打不过！"},
    {11, 555, kRound, {1}, 1, {1}, "好冷……借你们的骨头生一堆火吧。"},
    {12, 555, kLowHealth, {1, 5000}, 1, {1}, "欲火焚身！走火入魔！我要你们葬送在火焰里！"},
    {13, 556, kRound, {1}, 1, {2}, "此山是我开，此树是我栽！"},
    {14, 556, kRound, {2}, 1, {4, 6}, "要想从此过，留下买路财！"},
    {15, 556, kLowHealth, {1, 3000}, 1, {2}, "饶命饶命，山和树都归你了！"},
    {16, 559, kRound, {1}, 1, {4}, "来将通名，我枪下不挑无名之辈。"},
    {17, 559, kLowHealth, {4, 5000}, 1, {4}, "飞枪封喉，小命不留！"},
    {18, 579, kRound, {1}, 1, {2}, "道友请留步！"},
    {19, 579, kLowHealth, {1, 3000}, 1, {2}, "今日不宜斗法，贫道改日再来。"},
    {20, 580, kRound, {1}, 0, {}, "光天化日，哪来的妖怪！"},
    {21, 580, kSkillUsed, {1, 1005}, 1, {2}, "尝尝我的三昧真火！"},
};
static_assert(Table::isSorted(kRows, &FightTalkingRow::index) &&
              std::ranges::is_sorted(kRows, {}, &FightTalkingRow::group));

constexpr const FightTalkingRow* getInfo(int index) { return Table::find(kRows, index, &FightTalkingRow::index); }

// Empty for a silent group.
constexpr std::span<const FightTalkingRow> getInfoByGroup(int group) {
    return Table::findAll(kRows, group, &FightTalkingRow::group);
}

}  // namespace FightTalkingConf

}  // namespace vuro
