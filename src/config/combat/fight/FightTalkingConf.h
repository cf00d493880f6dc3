#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"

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

const FightTalkingRow* getInfo(int index);
std::span<const FightTalkingRow> getInfoByGroup(int group);  // empty for a silent group

}  // namespace FightTalkingConf

}  // namespace vuro
