#pragma once

#include <span>
#include <string_view>

namespace vuro {

// An order that a team's leader can put over a fighter.
struct FightCtrlRow {
    int index = 0;
    std::string_view desc;  // shown and sent
    int mtype = 0;          // 0 about an enemy, 1 about a fighter of the own side
};

namespace FightCtrlConf {

const FightCtrlRow* getInfo(int index);
std::span<const FightCtrlRow> getInfoByType(int type);
inline int getCountByType(int type) { return int(getInfoByType(type).size()); }

}  // namespace FightCtrlConf

}  // namespace vuro
